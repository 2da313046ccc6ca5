namespace Vantorix.Game;

/// <summary>
/// The stored state of each ship, numbered from 1. A ship has two levels that can be upgraded: its power level raises
/// the damage, and its limit level how far pickups can strengthen its weapon in a battle.
/// </summary>
public static class Ships
{
    /// <summary>Every player owns the first three ships.</summary>
    public const int StarterShipCount = 3;

    internal const int FirstMergedShip = 11;
    internal const int LastNormalShip = FirstMergedShip - 1;
    const int EvolveStageForMerging = 2;

    /// <summary>The limit and power levels required for evolving, by current stage.</summary>
    public static readonly (int Limit, int Power)[] EvolveRequirements = [(4, 10), (6, 20), (8, 30)];

    /// <summary>The two ships that form each merged ship, from ship 11.</summary>
    [ByShip(from: FirstMergedShip)]
    static readonly (int First, int Second)[] MergedFrom = [(3, 7), (2, 8), (4, 6), (5, 9)];

    /// <summary>Returns the save key that stores whether the ship is owned.</summary>
    public static string GetOwnedKey(int ship) => "SpaceShipDC" + ship;

    /// <summary>
    /// Whether the player owns the ship permanently. Use this for buying, upgrading and unlocking. A save may contain
    /// ships of a newer version, in which the player has continued on another device.
    /// </summary>
    public static bool IsOwned(int ship) => ship <= GameNumbers.ShipCount && ProtectedData.Get(GetOwnedKey(ship)) == 1;

    /// <summary>Whether the ship is owned or borrowed. Use this for flying.</summary>
    public static bool IsAvailable(int ship) => IsOwned(ship) || RentedShip.CurrentShip == ship;

    /// <summary>
    /// Whether this merged ship replaces its two parts in battles when the player collects both. The player can switch
    /// it off in the hangar.
    /// </summary>
    public static bool IsMergingEnabled(int ship) =>
        PlayerValues.GetProtected(SaveKeys.IsShipMergingEnabled + ship, 1) == 1;

    public static void SetMergingEnabled(int ship, bool isEnabled) =>
        PlayerValues.SetProtected(SaveKeys.IsShipMergingEnabled + ship, isEnabled ? 1 : 0);

    /// <summary>Returns the ship if it is owned, or the first one if it is only borrowed.</summary>
    public static int GetOwnedOrFirst(int ship) => IsOwned(ship) ? ship : 1;

    /// <summary>
    /// Unlocks the ship. Everything that grants ships must call this, so that new ones are announced.
    /// </summary>
    public static void Unlock(int ship)
    {
        string key = GetOwnedKey(ship);
        if (ProtectedData.Get(key) == 1)
            return;
        ProtectedData.Set(key, 1);
        ShipUnlockedPopup.ShowWhenIdle(ship);
    }

    /// <summary>Returns the power level, from 0 to 40.</summary>
    public static int GetPowerLevel(int ship) =>
        Math.Clamp(ProtectedData.Get(SaveKeys.ShipPowerLevel + ship), 0, GameNumbers.MaxShipPowerLevel);

    /// <summary>Returns the limit level, from 0 to 8.</summary>
    public static int GetLimitLevel(int ship) =>
        Math.Clamp(ProtectedData.Get(SaveKeys.ShipLimitLevel + ship), 0, GameNumbers.MaxShipLimitLevel);

    /// <summary>Returns the power level that counts in a battle. A borrowed ship comes with upgrades.</summary>
    public static int GetBattlePowerLevel(int ship) =>
        RentedShip.CurrentShip == ship ? Math.Max(GetPowerLevel(ship), RentedShip.PowerLevel) : GetPowerLevel(ship);

    /// <summary>
    /// Returns the limit level that counts in a battle. A borrowed ship comes with upgrades. As this is called during
    /// the whole battle, they stay even if the rental ends meanwhile.
    /// </summary>
    public static int GetBattleLimitLevel(int ship) =>
        PlayerController.RentedShipNumber == ship
            ? Math.Max(GetLimitLevel(ship), RentedShip.LimitLevel)
            : GetLimitLevel(ship);

    /// <summary>
    /// Whether the ship or one of its skins can be upgraded beyond the first maximum level. Skin 0 is the ship itself.
    /// </summary>
    public static bool IsPromoted(int ship, int skin = 0) =>
        ProtectedData.Get($"{SaveKeys.ShipSkinPromoted}{ship}{skin}") == 1;

    public static void Promote(int ship, int skin) => ProtectedData.Set($"{SaveKeys.ShipSkinPromoted}{ship}{skin}", 1);

    /// <summary>Returns the highest power level that the ship can reach now. A promotion raises it.</summary>
    public static int GetMaxPowerLevel(int ship) =>
        GetPowerLevel(ship) > GameNumbers.MaxShipPowerLevelBeforePromotion || IsPromoted(ship)
            ? GameNumbers.MaxShipPowerLevel
            : GameNumbers.MaxShipPowerLevelBeforePromotion;

    public static (int Limit, int Power) GetNextEvolveRequirement(int ship) =>
        EvolveRequirements[Math.Min(PlayerHangar.GetEvolveStage(ship), EvolveRequirements.Length - 1)];

    public static bool CanEvolve(int ship) =>
        IsOwned(ship)
        && PlayerHangar.GetEvolveStage(ship) < EvolveRequirements.Length
        && GetLimitLevel(ship) >= GetNextEvolveRequirement(ship).Limit
        && GetPowerLevel(ship) >= GetNextEvolveRequirement(ship).Power
        && Purchase.HasStones(ShipPrices.GetNextEvolveStagePrice(ship));

    public static bool IsMerged(int ship) => ship >= FirstMergedShip;

    /// <summary>Returns the two ships that form a merged one.</summary>
    public static (int First, int Second) GetParts(int mergedShip) => MergedFrom[mergedShip - FirstMergedShip];

    /// <summary>Returns the ships that must be ready before this one can be bought.</summary>
    public static int[] GetRequiredShips(int ship)
    {
        if (IsMerged(ship))
        {
            (int first, int second) = GetParts(ship);
            return [first, second];
        }
        return ship > 1 ? [ship - 1] : [];
    }

    /// <summary>Whether the required ship is ready. The parts of a merged ship must have evolved, too.</summary>
    public static bool IsReadyFor(int ship, int required) =>
        IsOwned(required) && (!IsMerged(ship) || PlayerHangar.GetEvolveStage(required) >= EvolveStageForMerging);
}
