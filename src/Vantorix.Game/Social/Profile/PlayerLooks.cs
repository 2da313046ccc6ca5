namespace Vantorix.Game;

/// <summary>
/// Reads the ships and drones in a public profile. The first ten ships are packed into one number, with a digit for
/// each, and so are the ten drones. The leftmost digit is ship or drone 1. Later ships have a list of their own.
/// </summary>
static class PlayerLooks
{
    /// <summary>How many ships, and how many drones, are packed into a number.</summary>
    internal const int PackedCount = 10;

    /// <summary>The digit of a golden ship.</summary>
    internal const int GoldenLook = 9;

    public static bool HasShip(PlayerProfile profile, int ship) => GetShipLook(profile, ship) > 0;

    /// <summary>Returns the colours of a ship's best skin.</summary>
    public static string? GetShipPalette(PlayerProfile profile, int ship) => GetPalette(GetShipLook(profile, ship));

    /// <summary>
    /// Returns the digit for a ship: 0 if the player does not own it, 9 if it is golden, otherwise the number of its
    /// best skin plus 1.
    /// </summary>
    internal static int GetShipLook(PlayerProfile profile, int ship) =>
        ship <= PackedCount
            ? GetDigit(profile.ShipLookDigits, ship)
            : profile.NewShipLooks.ElementAtOrDefault(ship - PackedCount - 1);

    public static int GetEvolveStage(PlayerProfile profile, int ship) =>
        profile.EvolveLevels.ElementAtOrDefault(ship - 1);

    public static int GetCostume(PlayerProfile profile, int ship) => profile.ShipCostumes.ElementAtOrDefault(ship - 1);

    public static bool HasDrone(PlayerProfile profile, int drone) =>
        drone <= PackedCount && GetDigit(profile.OwnedDroneDigits, drone) > 0;

    static string? GetPalette(int look) => look == GoldenLook ? "golden" : ShipLooks.GetPalette(look - 1);

    /// <summary>Returns the ship that the player shows to others, and its skin.</summary>
    public static (int Ship, int Skin) GetShownShip(PlayerProfile profile) =>
        profile.FavouriteShip is > 0 and <= GameNumbers.ShipCount
            ? (profile.FavouriteShip, Math.Clamp(profile.FavouriteShipSkin, 0, ShipSkinController.SkinCount - 1))
            : (Math.Clamp(profile.BestShipIndex, 0, PackedCount - 1) + 1, 0);

    /// <param name="number">Position of the digit from the left, counted from 1.</param>
    static int GetDigit(long digits, int number) => (int)(digits / (long)Math.Pow(10, PackedCount - number) % 10);
}
