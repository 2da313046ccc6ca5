namespace Vantorix.Game;

/// <summary>
/// Draws the pack of the day. Packs that the player has outgrown or partly owns are less likely, or left out.
/// </summary>
public static class SalePackOdds
{
    const int BaseWeight = 10;
    const int LastShip = 10;

    /// <summary>Packs are drawn this many times as often as doubled crystals.</summary>
    const int OtherDaysPerCrystalDay = 12;

    static readonly SalePackType[] Candidates =
    [
        SalePackType.Ship6,
        SalePackType.LegendaryPack,
        SalePackType.Ship4,
        SalePackType.FourShips,
        SalePackType.KingPack,
        SalePackType.Ship5,
        SalePackType.MillionairePack,
        SalePackType.OfferPack,
        SalePackType.Ship8,
        SalePackType.TwoShips,
        SalePackType.MythicalPack,
        SalePackType.Ship9,
        SalePackType.Ship7,
        SalePackType.DroneTickets,
        SalePackType.UltraPack,
        SalePackType.DoubledCrystals,
        SalePackType.SmallGoldPack,
        SalePackType.LargeGoldPack,
        .. Enumerable.Range((int)SalePackType.StonePack1, 10).Select(static pack => (SalePackType)pack),
    ];

    /// <summary>Packs with a single ship. They are offered before the campaign level EndLevel.</summary>
    static readonly Dictionary<SalePackType, (int EndLevel, int Ship)> SingleShipPacks = new()
    {
        [SalePackType.Ship4] = (EndLevel: 20, Ship: 4),
        [SalePackType.Ship5] = (EndLevel: 30, Ship: 5),
        [SalePackType.Ship6] = (EndLevel: 40, Ship: 6),
        [SalePackType.Ship7] = (EndLevel: 50, Ship: 7),
        [SalePackType.Ship8] = (EndLevel: 81, Ship: 8),
        [SalePackType.Ship9] = (EndLevel: int.MaxValue, Ship: 9),
    };

    public static SalePackType PickPack()
    {
        int[] weights = [.. Candidates.Select(GetWeight)];
        int roll = GameRandom.Range(0, weights.Sum());
        int index = 0;
        while (roll >= weights[index])
        {
            roll -= weights[index];
            index++;
        }
        return Candidates[index];
    }

    /// <summary>Returns how likely a pack is to be drawn, compared with the other packs.</summary>
    public static int GetWeight(SalePackType pack) =>
        pack switch
        {
            SalePackType.FourShips => CalculateReducedWeight(
                (Ship: 4, Reduction: 1),
                (Ship: 5, Reduction: 2),
                (Ship: 6, Reduction: 4),
                (Ship: 7, Reduction: 8)
            ),
            SalePackType.TwoShips => CalculateReducedWeight((Ship: 8, Reduction: 4), (Ship: 9, Reduction: 8)),
            // This pack contains ship 7. Owners of a later ship need it less.
            SalePackType.UltraPack when OwnsShip(7) => 0,
            SalePackType.UltraPack when OwnsSameOrLater(8) => BaseWeight / 2,
            SalePackType.DoubledCrystals => WeightOfDoubledCrystals,
            _ => IsOutgrownShip(pack) ? 0 : BaseWeight,
        };

    static int WeightOfDoubledCrystals =>
        Candidates.Where(static pack => pack != SalePackType.DoubledCrystals).Sum(GetWeight) / OtherDaysPerCrystalDay;

    /// <summary>Reduces the usual weight for each of these ships that the player owns.</summary>
    static int CalculateReducedWeight(params (int Ship, int Reduction)[] shipsInPack)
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
