using System.Numerics;

namespace Vantorix.Game;

/// <summary>What others call of the ships whose weapons are not built yet.</summary>
public partial class PlayerController
{
    public static bool ship6_noFrags;

    [Unbuilt("ship 13")]
    public void Fire13_Sub(bool isLeft, Transform bullet) { }

    [Unbuilt("ship 6")]
    public void Bull6_InjectedExplode(Vector2 pos, bool isMiniBoss) { }

    [Unbuilt("ship 10")]
    public void Evolve10_FireChainEMP(Vector2 pos, float duration) { }
}
