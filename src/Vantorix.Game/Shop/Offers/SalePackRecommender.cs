namespace Vantorix.Game;

/// <summary>
/// Draws the pack of the day. Packs that the player has outgrown or partly owns are less likely, or left out.
/// </summary>
public static class SalePackRecommender
{
    const int BaseWeight = 10;
    const int LastShip = 10;

    /// <summary>Average number of days with a pack for each day with doubled crystals.</summary>
    const int OtherDaysPerCrystalDay = 12;

    static readonly SalePackType[] Candidates =
    [
        SalePackType.ArrangeShip,
        SalePackType.LegendaryPack,
        SalePackType.FlowShip,
        SalePackType.GunPack,
        SalePackType.KingPack,
        SalePackType.LaserShip,
        SalePackType.MillionairePack,
        SalePackType.OfferPack,
        SalePackType.PirateKing,
        SalePackType.SuperShip,
        SalePackType.MythicalPack,
        SalePackType.Terminator,
        SalePackType.ThroughShip,
        SalePackType.DroneTicket,
        SalePackType.UltraPack,
        SalePackType.X2InappCrystal,
        SalePackType.GoldPack1,
        SalePackType.GoldPack2,
        .. Enumerable.Range((int)SalePackType.PackStone1, 10).Select(static pack => (SalePackType)pack),
    ];

    /// <summary>Packs with a single ship. From the end level on, they are no longer offered.</summary>
    static readonly Dictionary<SalePackType, (int EndLevel, int Ship)> SingleShipPacks = new()
    {
        [SalePackType.FlowShip] = (20, 4),
        [SalePackType.LaserShip] = (30, 5),
        [SalePackType.ArrangeShip] = (40, 6),
        [SalePackType.ThroughShip] = (50, 7),
        [SalePackType.PirateKing] = (81, 8),
        [SalePackType.Terminator] = (int.MaxValue, 9),
    };

    public static SalePackType DrawPack()
    {
        int[] weights = [.. Candidates.Select(WeightOf)];
        int draw = GameRandom.Range(0, weights.Sum());
        int index = 0;
        while (draw >= weights[index])
        {
            draw -= weights[index];
            index++;
        }
        return Candidates[index];
    }

    /// <summary>Returns how likely a pack is to be drawn.</summary>
    public static int WeightOf(SalePackType pack) =>
        pack switch
        {
            SalePackType.GunPack => ReducedWeight((4, 1), (5, 2), (6, 4), (7, 8)),
            SalePackType.SuperShip => ReducedWeight((8, 4), (9, 8)),
            SalePackType.UltraPack when OwnsShip(7) => 0,
            SalePackType.UltraPack when OwnsSameOrLater(8) => BaseWeight / 2,
            SalePackType.X2InappCrystal => Candidates
                .Where(static other => other != SalePackType.X2InappCrystal)
                .Sum(WeightOf) / OtherDaysPerCrystalDay,
            _ => IsOutgrownShip(pack) ? 0 : BaseWeight,
        };

    /// <summary>Reduces the usual weight for each of these ships that the player owns.</summary>
    static int ReducedWeight(params (int Ship, int Reduction)[] shipsInPack)
    {
        int reduction = shipsInPack.Where(static entry => OwnsShip(entry.Ship)).Sum(static entry => entry.Reduction);
        return Math.Max(0, BaseWeight - reduction);
    }

    static bool IsOutgrownShip(SalePackType pack) =>
        SingleShipPacks.TryGetValue(pack, out (int EndLevel, int Ship) offer)
        && (ProtectedData.Get(SaveKeys.CampaignLevel) >= offer.EndLevel || OwnsSameOrLater(offer.Ship));

    static bool OwnsSameOrLater(int ship) => Enumerable.Range(ship, LastShip + 1 - ship).Any(OwnsShip);

    static bool OwnsShip(int ship) => Ships.IsOwned(ship);
}
