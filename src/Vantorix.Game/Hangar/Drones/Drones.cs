namespace Vantorix.Game;

/// <summary>
/// The stored state and the prices of the drones, which are numbered from 1. A drone and each of its skins have levels
/// of their own, up to a maximum that a promotion raises. Where a method asks for a skin, 0 is the drone itself.
/// </summary>
public static class Drones
{
    public const int SkinCount = 4;

    const int GoldPerTicket = 1000;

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
        return inPieces ? new(Pieces: amount) : new(DroneKind.Of(drone).GoldPrice, Tickets: amount);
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
        DroneKind kind = DroneKind.Of(drone);
        int amount = (skin == 0 ? kind.UpgradePrices : kind.SkinUpgradePrices)[level];
        return inPieces ? new(Pieces: amount) : new(amount * GoldPerTicket, Tickets: amount);
    }

    /// <summary>Returns the damage bonus in battle that the player's skin brings, in percent.</summary>
    public static float GetOwnDamageBonusPercent(int drone, int skin) =>
        GetDamageBonusPercent(drone, skin, PlayerHangar.GetDroneSkinLevel(drone, skin));

    /// <summary>
    /// Returns the damage bonus of a skin at any level. A new skin has 30% of the bonus in the table, and each level
    /// adds 7%.
    /// </summary>
    public static float GetDamageBonusPercent(int drone, int skin, int level) =>
        skin is < 1 or > SkinCount ? 0 : DroneKind.Of(drone).SkinDamagePercents[skin - 1] * (0.3f + 0.07f * level);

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
