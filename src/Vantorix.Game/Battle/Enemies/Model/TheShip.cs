namespace Vantorix.Game;

/// <summary>The player's ship as its enemies see it: it may be missing.</summary>
static class TheShip
{
    public static PlayerController? Controls => PlayerController.Instance;

    public static Player? Body => Player.Instance;

    public static Transform? Transform => Controls is { } ship ? ship.Transform : null;

    /// <summary>Its number less one; -1 without a ship.</summary>
    public static int Kind => Controls?.typeBull ?? -1;
}
