namespace Vantorix.Game;

/// <summary>One of the balls that guard ship 10.</summary>
[Unbuilt("the rig of ship 10")]
public partial class BallProtectShip10 : Component
{
    public bool isEvolve;
    public float dmg;
}
