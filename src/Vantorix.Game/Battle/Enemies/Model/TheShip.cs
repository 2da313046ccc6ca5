namespace Vantorix.Game;

/// <summary>Access to the player's ship for enemies. All members allow for a missing ship.</summary>
static class TheShip
{
    public static PlayerController? Controller => PlayerController.Instance;

    public static PlayerShip? Player => PlayerShip.Instance;

    /// <summary>The weapon of the current ship, which also knows what else distinguishes that ship.</summary>
    public static ShipWeapon? Weapon => Controller?.Weapons.Current;

    public static Transform? Transform => Controller is { } ship ? ship.Transform : null;

    /// <summary>The number of the current ship; 0 without a ship.</summary>
    public static int Number => Controller?.CurrentShip ?? 0;
}
