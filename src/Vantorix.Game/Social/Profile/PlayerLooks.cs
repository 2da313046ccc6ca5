namespace Vantorix.Game;

/// <summary>
/// Reads the ships and drones in a public profile. The first ten ships are digits of one number, and so are the ten
/// drones. The leftmost digit is ship or drone 1.
/// </summary>
static class PlayerLooks
{
    const int PackedShipCount = 10;
    const int GoldenLook = 9;

    /// <summary>
    /// Returns 0 for a ship that the player does not own, 9 for a golden one, otherwise the number of its best skin
    /// plus 1.
    /// </summary>
    public static int LookOfShip(PlayerProfile user, int ship) =>
        ship <= PackedShipCount
            ? DigitOf(user.ShipLookDigits, ship)
            : user.NewShipLooks.ElementAtOrDefault(ship - PackedShipCount - 1);

    public static bool HasDrone(PlayerProfile user, int drone) => DigitOf(user.OwnedDroneDigits, drone) > 0;

    public static string? PaletteOf(int look) => look == GoldenLook ? "golden" : ShipLooks.PaletteOf(look - 1);

    /// <summary>Returns the ship that the player shows to others, and its skin.</summary>
    public static (int Ship, int Skin) ShownShip(PlayerProfile user) =>
        user.FavouriteShip is > 0 and <= GameNumbers.ShipCount
            ? (user.FavouriteShip, Math.Clamp(user.FavouriteShipSkin, 0, ShipSkinController.SkinCount - 1))
            : (Math.Clamp(user.BestShipIndex, 0, PackedShipCount - 1) + 1, 0);

    static int DigitOf(long digits, int number) => (int)(digits / (long)Math.Pow(10, PackedShipCount - number) % 10);
}
