namespace Vantorix.Game;

[Unbuilt("the roguelite mode")]
public partial class UniverseXManager : Component
{
    public static UniverseXManager? instance;

    /// <summary>Hit points that one lethal hit costs.</summary>
    public int WaveDamageEvaluate = 1;
}
