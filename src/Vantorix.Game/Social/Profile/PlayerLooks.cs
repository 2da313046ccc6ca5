namespace Vantorix.Game;

/// <summary>
/// Reads the ships and drones in a public profile, which are packed as decimal digits: one for each, starting with the
/// first.
/// </summary>
static class PlayerLooks
{
    const int Digits = 10;
    const int Golden = 9;

    /// <summary>
    /// Returns 0 for a ship that is not owned, 9 for a golden one, otherwise 1 plus the number of its best skin.
    /// </summary>
    public static int LookOfShip(User user, int ship) =>
        ship <= Digits ? Digit(user.listSpaceShip, ship) : user.ns.ElementAtOrDefault(ship - Digits - 1);

    public static bool HasDrone(User user, int drone) => Digit(user.listMiniShip, drone) > 0;

    public static string? PaletteOf(int look) => look == Golden ? "golden" : ShipLooks.PaletteOf(look - 1);

    /// <summary>Returns the ship that the player shows to others, and its skin.</summary>
    public static (int Ship, int Skin) ShownShip(User user) =>
        user.fvShip is > 0 and <= GameNumbers.MAX_SHIP
            ? (user.fvShip, Math.Clamp(user.fvShipSkin, 0, MGShipSkinController.SkinCount - 1))
            : (Math.Clamp(user.h, 0, Digits - 1) + 1, 0);

    static int Digit(long digits, int number) => (int)(digits / (long)Math.Pow(10, Digits - number) % 10);
}
