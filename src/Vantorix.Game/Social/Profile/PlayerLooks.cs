namespace Vantorix.Game;

/// <summary>Reads the digits of a player's record: one for each ship or drone, the first one in front.</summary>
static class PlayerLooks
{
    const int Digits = 10, Golden = 9;

    /// <summary>0 not owned, 1 as it was built, one more for each skin, 9 golden.</summary>
    public static int OfShip(User user, int ship) => ship <= Digits ? Digit(user.listSpaceShip, ship) : user.ns.ElementAtOrDefault(ship - Digits - 1);

    public static bool HasDrone(User user, int drone) => Digit(user.listMiniShip, drone) > 0;

    public static string? PaletteOf(int look) => look == Golden ? "golden" : ShipLooks.PaletteOf(look - 1);

    /// <summary>The ship that he shows to others, and its skin.</summary>
    public static (int Ship, int Skin) Shown(User user) => user.fvShip is > 0 and <= GameNumbers.MAX_SHIP
        ? (user.fvShip, Math.Clamp(user.fvShipSkin, 0, MGShipSkinController.SkinCount - 1))
        : (Math.Clamp(user.h, 0, Digits - 1) + 1, 0);

    static int Digit(long digits, int number) => (int)(digits / (long)Math.Pow(10, Digits - number) % 10);
}
