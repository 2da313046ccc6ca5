namespace Vantorix.Game;

/// <summary>Access to the player's ship for enemies. All members allow for a missing ship.</summary>
static class TheShip
{
    public static PlayerController? Controls => PlayerController.Instance;

    public static Player? Body => Player.Instance;

    public static Transform? Transform => Controls is { } ship ? ship.Transform : null;

    /// <summary>The ship's number minus one; -1 without a ship.</summary>
    public static int Kind => Controls?.typeBull ?? -1;
}
