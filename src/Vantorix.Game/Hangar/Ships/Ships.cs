namespace Vantorix.Game;

/// <summary>What is stored of each ship, by its number from 1.</summary>
public static class Ships
{
    /// <summary>Everybody has the first three.</summary>
    public const int AlwaysOwned = 3;

    internal const int FirstMerged = 11;
    const int EvolveToMerge = 2;

    /// <summary>What an evolve stage takes, by the stage that the ship has.</summary>
    public static readonly (int Limit, int Power)[] EvolveNeeds = [(4, 10), (6, 20), (8, 30)];

    /// <summary>The two ships that a merged one is made of, ship 11 first.</summary>
    [ByShip(from: FirstMerged)]
    static readonly (int, int)[] MergedFrom = [(3, 7), (2, 8), (4, 6), (5, 9)];

    /// <summary>For good. What sells, raises or opens something asks this.</summary>
    public static bool IsOwned(int ship) => DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(ship)) == 1;

    /// <summary>Owned or lent. What flies asks this.</summary>
    public static bool CanFly(int ship) => IsOwned(ship) || RentedShip.Current == ship;

    /// <summary>The first one in place of a ship that is only lent.</summary>
    public static int OwnOrFirst(int ship) => IsOwned(ship) ? ship : 1;

    /// <summary>Every way to a ship ends here.</summary>
    public static void Own(int ship)
    {
        string key = UpgradeWP.GetSpaceShipPrefsNew(ship);
        if (DecodeData.Get(key) == 1)
            return;
        DecodeData.Set(key, 1);
        UIShipUnlocked.Expect(ship);
    }

    /// <summary>0 to 40.</summary>
    public static int Power(int ship) => Math.Clamp(DecodeData.Get(GAMESTATE.POWER_UP_SHIP2 + ship), 0, GameNumbers.POWER);

    /// <summary>0 to 8: how far above the usual cap the weapon can rise in a battle.</summary>
    public static int Limit(int ship) => Math.Clamp(DecodeData.Get(GAMESTATE.LIMIT_POWER2 + ship), 0, GameNumbers.LIMIT_POWER);

    /// <summary>In a battle: a ship that is lent comes with upgrades.</summary>
    public static int FlownPower(int ship) => RentedShip.Current == ship ? Math.Max(Power(ship), RentedShip.Power) : Power(ship);

    /// <inheritdoc cref="FlownPower"/>
    public static int FlownLimit(int ship) => PlayerController.LentShip == ship ? Math.Max(Limit(ship), RentedShip.Limit) : Limit(ship);

    /// <summary>Skin 0 is the ship itself.</summary>
    public static bool IsPromoted(int ship, int skin = 0) => DecodeData.Get($"{GAMESTATE.PROMOTION_SHIP}{ship}{skin}") == 1;

    public static void Promote(int ship, int skin) => DecodeData.Set($"{GAMESTATE.PROMOTION_SHIP}{ship}{skin}", 1);

    /// <summary>Where its power ends for now: only a promoted ship goes on.</summary>
    public static int MostPower(int ship) => Power(ship) > GameNumbers.PROMOTION_POWER || IsPromoted(ship) ? GameNumbers.POWER : GameNumbers.PROMOTION_POWER;

    public static (int Limit, int Power) NeedsToEvolve(int ship) => EvolveNeeds[Math.Min(ItemManager.GetShipUnlockEvolve(ship), EvolveNeeds.Length - 1)];

    public static bool CanEvolve(int ship) =>
        IsOwned(ship) && ItemManager.GetShipUnlockEvolve(ship) < EvolveNeeds.Length && Limit(ship) >= NeedsToEvolve(ship).Limit
        && Power(ship) >= NeedsToEvolve(ship).Power && Purchase.HasStones(ShipPrices.Evolve(ship));

    public static bool IsMerged(int ship) => ship >= FirstMerged;

    /// <summary>The ships that must be ready before this one can be had.</summary>
    public static int[] Requires(int ship) => IsMerged(ship) ? [MergedFrom[ship - FirstMerged].Item1, MergedFrom[ship - FirstMerged].Item2] : ship > 1 ? [ship - 1] : [];

    /// <summary>A merged ship is made of evolved ones.</summary>
    public static bool IsReadyFor(int ship, int required) => IsOwned(required) && (!IsMerged(ship) || ItemManager.GetShipUnlockEvolve(required) >= EvolveToMerge);
}
