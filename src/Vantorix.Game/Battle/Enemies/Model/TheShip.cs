namespace Vantorix.Game;

/// <summary>Access to the player's ship for enemies. All members allow for a missing ship.</summary>
static class TheShip
{
    public static PlayerController? Controller => PlayerController.Instance;

    public static PlayerShip? Player => PlayerShip.Instance;

    public static Transform? Transform => Controller is { } ship ? ship.Transform : null;

    /// <summary>The current ship, as in <see cref="ShipIndex"/>; -1 without a ship.</summary>
    public static int Index => Controller?.CurrentShipIndex ?? -1;
}
