namespace Vantorix.Game;

/// <summary>
/// The stored state and the prices of the drones, which are numbered from 1. A drone and each of its skins have levels
/// of their own. At the first maximum level, a promotion allows more of them. Where a method asks for a skin, 0 is the
/// drone itself.
/// </summary>
public static class Drones
{
    public const int SkinCount = 4;

    const int GoldPerTicket = 1000;

    /// <summary>
    /// Upgrade prices by drone and level. The player pays as many pieces, or as many tickets with some gold for each.
    /// </summary>
    [ByDrone]
    static readonly int[][] UpgradePrices =
    [
        [2, 2, 2, 2, 3, 3, 3, 3, 3, 3, 4, 4, 4, 4, 4],
        [3, 3, 3, 3, 3, 3, 4, 4, 4, 4, 4, 5, 5, 5, 5],
        [3, 3, 3, 4, 4, 4, 4, 5, 5, 5, 5, 6, 6, 6, 6],
        [4, 4, 4, 5, 5, 5, 5, 6, 6, 6, 6, 7, 7, 7, 7],
        [4, 5, 5, 5, 6, 6, 7, 7, 7, 8, 8, 8, 9, 9, 9],
        [5, 5, 6, 6, 7, 7, 8, 8, 9, 9, 9, 9, 10, 10, 10],
        [5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 15, 15, 15, 15],
        [6, 7, 9, 10, 12, 13, 15, 16, 18, 19, 20, 20, 20, 20, 20],
        [6, 8, 10, 12, 14, 16, 18, 20, 22, 24, 25, 25, 25, 25, 25],
        [7, 9, 12, 14, 17, 19, 22, 24, 27, 29, 30, 30, 30, 30, 30],
    ];

    /// <summary>Upgrade prices of the skins by drone and level, in tickets with some gold for each.</summary>
    [ByDrone]
    static readonly int[][] SkinUpgradePrices =
    [
        [2, 2, 2, 2, 3, 3, 3, 3, 4, 4, 5, 5, 5],
        [3, 3, 3, 4, 4, 4, 5, 5, 5, 6, 6, 6, 6],
        [4, 4, 4, 5, 5, 6, 6, 7, 7, 8, 8, 8, 9],
        [5, 6, 6, 7, 7, 8, 8, 9, 9, 10, 10, 10, 11],
        [6, 7, 8, 8, 9, 10, 11, 11, 12, 13, 13, 13, 14],
        [7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 16, 17, 17],
        [8, 10, 12, 14, 16, 18, 20, 22, 24, 26, 28, 28, 28],
        [9, 12, 15, 18, 21, 24, 27, 30, 33, 36, 38, 38, 38],
        [10, 14, 18, 22, 26, 30, 34, 38, 42, 46, 50, 50, 50],
        [11, 16, 21, 26, 31, 36, 41, 46, 51, 56, 60, 60, 60],
    ];

    /// <summary>What each drone costs in gold, besides its tickets.</summary>
    [ByDrone]
    static readonly int[] GoldPrices = [2000, 5000, 10000, 17000, 26000, 37000, 50000, 70000, 100000, 150000];

    /// <summary>Damage bonus in percent at skin level 10, by skin and drone.</summary>
    [ByDrone(isAcross: true)]
    static readonly int[][] SkinDamagePercents =
    [
        [100, 100, 90, 90, 80, 80, 70, 70, 60, 50],
        [50, 50, 45, 45, 40, 40, 35, 35, 30, 25],
        [130, 130, 110, 110, 100, 100, 85, 85, 75, 65],
        [40, 40, 35, 35, 30, 30, 25, 25, 20, 15],
    ];

    /// <summary>The orbs that a promotion costs, by skin.</summary>
    static readonly int[] PromotionPrices = [20, 10, 15, 20, 25];

    public static bool IsOwned(int drone) => ProtectedData.Get(SaveKeys.DroneOwned + drone) == 1;

    /// <summary>Whether the drone can be bought. Each one requires the one before it.</summary>
    public static bool IsOffered(int drone) => drone == 1 || IsOwned(drone - 1);

    public static string GetName(int drone, int skin) => Localize("txt_drone" + drone) + (skin > 0 ? " S" + skin : "");

    public static bool HasSkin(int drone, int skin) => skin == 0 || PlayerHangar.IsDroneSkinOwned(drone, skin);

    /// <summary>Whether the drone or skin can be upgraded beyond the first maximum level.</summary>
    public static bool IsPromoted(int drone, int skin) =>
        ProtectedData.Get($"{SaveKeys.DroneSkinPromoted}{drone}{skin}") == 1;

    public static void Promote(int drone, int skin) =>
        ProtectedData.Set($"{SaveKeys.DroneSkinPromoted}{drone}{skin}", 1);

    public static int GetLevel(int drone, int skin) =>
        skin == 0 ? PlayerHangar.GetDroneLevel(drone) : PlayerHangar.GetDroneSkinLevel(drone, skin);

    public static int GetMaxLevel(int drone, int skin) =>
        IsPromoted(drone, skin) ? GetPromotedMaxLevel(skin) : GameNumbers.MaxSkinLevelBeforePromotion;

    public static int GetPromotedMaxLevel(int skin) => skin == 0 ? GameNumbers.MaxDroneLevel : GameNumbers.MaxSkinLevel;

    public static Price GetPrice(int drone, bool inPieces)
    {
        int amount = 10 * drone;
        return inPieces ? new(Pieces: amount) : new(GoldPrices[drone - 1], Tickets: amount);
    }

    /// <summary>
    /// Returns the price of the next level of the drone or skin, or of its promotion. Returns null at the last level.
    /// </summary>
    public static Price? GetNextUpgradePrice(int drone, int skin, bool inPieces = false)
    {
        int level = GetLevel(drone, skin);
        if (level >= GetPromotedMaxLevel(skin))
            return null;
        if (level >= GetMaxLevel(drone, skin))
            return new Price(Orbs: PromotionPrices[skin]);
        int[][] costs = skin == 0 ? UpgradePrices : SkinUpgradePrices;
        int amount = costs[drone - 1][level];
        return inPieces ? new(Pieces: amount) : new(amount * GoldPerTicket, Tickets: amount);
    }

    /// <summary>Returns the damage bonus in battle that the player's skin brings, in percent.</summary>
    public static float GetDamageBonusPercent(int drone, int skin) =>
        GetDamageBonusPercent(drone, skin, PlayerHangar.GetDroneSkinLevel(drone, skin));

    /// <summary>A new skin has 30% of the bonus in the table, and each level adds 7%.</summary>
    public static float GetDamageBonusPercent(int drone, int skin, int level) =>
        skin is < 1 or > SkinCount ? 0 : SkinDamagePercents[skin - 1][drone - 1] * (0.3f + 0.07f * level);

    /// <summary>
    /// Whether the player can afford to upgrade the drone or one of its skins. Prices in pieces do not count, because
    /// the player may want those for a ship.
    /// </summary>
    public static bool CanUpgrade(int drone) =>
        IsOwned(drone)
        && Enumerable
            .Range(0, SkinCount + 1)
            .Any(skin => HasSkin(drone, skin) && CanPay(GetNextUpgradePrice(drone, skin)));

    public static bool HasRedDot(int drone)
    {
        if (IsOwned(drone))
            return CanUpgrade(drone) || CanPay(GetNextUpgradePrice(drone, 0, inPieces: true));
        return IsOffered(drone)
            && (CanPay(GetPrice(drone, inPieces: false)) || CanPay(GetPrice(drone, inPieces: true)));
    }

    static bool CanPay(Price? price) => price is { } cost && Purchase.CanAfford(cost);
}
