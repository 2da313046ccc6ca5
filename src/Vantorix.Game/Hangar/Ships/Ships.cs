namespace Vantorix.Game;

/// <summary>The stored state of each ship, numbered from 1.</summary>
public static class Ships
{
    /// <summary>Every player owns the first three ships.</summary>
    public const int AlwaysOwned = 3;

    internal const int FirstMerged = 11;
    const int EvolveToMerge = 2;

    /// <summary>The limit and power levels required for evolving, by current stage.</summary>
    public static readonly (int Limit, int Power)[] EvolveRequirements = [(4, 10), (6, 20), (8, 30)];

    /// <summary>The two ships that form each merged ship, from ship 11.</summary>
    [ByShip(from: FirstMerged)]
    static readonly (int, int)[] MergedFrom = [(3, 7), (2, 8), (4, 6), (5, 9)];

    /// <summary>Whether the player owns the ship permanently. Use this for buying, upgrading and unlocking.</summary>
    public static bool IsOwned(int ship) => DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(ship)) == 1;

    /// <summary>Whether the ship is owned or borrowed. Use this for flying.</summary>
    public static bool IsAvailable(int ship) => IsOwned(ship) || RentedShip.Current == ship;

    /// <summary>Returns the ship if it is owned, or the first one if it is only borrowed.</summary>
    public static int OwnOrFirst(int ship) => IsOwned(ship) ? ship : 1;

    /// <summary>
    /// Unlocks the ship. Everything that grants ships must call this, so that new ones are announced.
    /// </summary>
    public static void Own(int ship)
    {
        string key = UpgradeWP.GetSpaceShipPrefsNew(ship);
        if (DecodeData.Get(key) == 1)
            return;
        DecodeData.Set(key, 1);
        UIShipUnlocked.ShowWhenIdle(ship);
    }

    /// <summary>Returns the power level, from 0 to 40.</summary>
    public static int Power(int ship) =>
        Math.Clamp(DecodeData.Get(SaveKeys.POWER_UP_SHIP2 + ship), 0, GameNumbers.POWER);

    /// <summary>
    /// Returns the limit level, from 0 to 8: how far the weapon can rise above the usual maximum in a battle.
    /// </summary>
    public static int Limit(int ship) =>
        Math.Clamp(DecodeData.Get(SaveKeys.LIMIT_POWER2 + ship), 0, GameNumbers.LIMIT_POWER);

    /// <summary>Returns the level that counts in a battle. A borrowed ship comes with upgrades.</summary>
    public static int BattlePower(int ship) =>
        RentedShip.Current == ship ? Math.Max(Power(ship), RentedShip.Power) : Power(ship);

    /// <inheritdoc cref="BattlePower"/>
    public static int BattleLimit(int ship) =>
        PlayerController.RentedShipNumber == ship ? Math.Max(Limit(ship), RentedShip.Limit) : Limit(ship);

    /// <summary>Skin 0 is the ship itself.</summary>
    public static bool IsPromoted(int ship, int skin = 0) =>
        DecodeData.Get($"{SaveKeys.PROMOTION_SHIP}{ship}{skin}") == 1;

    public static void Promote(int ship, int skin) => DecodeData.Set($"{SaveKeys.PROMOTION_SHIP}{ship}{skin}", 1);

    /// <summary>Returns the highest power level that the ship can reach, which is higher once it is promoted.</summary>
    public static int MaxPower(int ship) =>
        Power(ship) > GameNumbers.PROMOTION_POWER || IsPromoted(ship) ? GameNumbers.POWER : GameNumbers.PROMOTION_POWER;

    public static (int Limit, int Power) NextEvolveRequirement(int ship) =>
        EvolveRequirements[Math.Min(ItemManager.GetShipUnlockEvolve(ship), EvolveRequirements.Length - 1)];

    public static bool CanEvolve(int ship) =>
        IsOwned(ship)
        && ItemManager.GetShipUnlockEvolve(ship) < EvolveRequirements.Length
        && Limit(ship) >= NextEvolveRequirement(ship).Limit
        && Power(ship) >= NextEvolveRequirement(ship).Power
        && Purchase.HasStones(ShipPrices.Evolve(ship));

    public static bool IsMerged(int ship) => ship >= FirstMerged;

    /// <summary>Returns the ships that must be ready before this one can be bought.</summary>
    public static int[] Requires(int ship)
    {
        if (IsMerged(ship))
        {
            (int first, int second) = MergedFrom[ship - FirstMerged];
            return [first, second];
        }
        return ship > 1 ? [ship - 1] : [];
    }

    /// <summary>Whether the required ship is ready. The parts of a merged ship must have evolved, too.</summary>
    public static bool IsReadyFor(int ship, int required) =>
        IsOwned(required) && (!IsMerged(ship) || ItemManager.GetShipUnlockEvolve(required) >= EvolveToMerge);
}
