namespace Vantorix.Game;

/// <summary>
/// Chooses the pack that is on sale today: a fixed one on each of the first days, and a random one after that.
/// </summary>
public static class SalePackSchedule
{
    /// <summary>
    /// The sale has a fixed pack on each day before this one. Only days on which the player plays count.
    /// </summary>
    const int FirstDayWithRandomPack = 10;
    const int MaxPackPicks = 100;
    const int DaysWithoutRepetition = 3;

    /// <summary>Players whose best ship is not better than this get packs with ships one after another.</summary>
    const int LastShipWithFurtherPack = 8;

    /// <summary>The packs with a ship, and the number of that ship.</summary>
    static readonly (int Ship, SalePackType Pack)[] ShipPacks =
    [
        (4, SalePackType.Ship4),
        (5, SalePackType.Ship5),
        (6, SalePackType.Ship6),
        (7, SalePackType.Ship7),
        (8, SalePackType.Ship8),
        (9, SalePackType.Ship9),
    ];

    /// <summary>The pack that was chosen last since the start of the game.</summary>
    public static SalePackType TodaysPack;

    /// <summary>
    /// Returns the fixed pack of one of the first days. For owners of its ship, some days have another pack. If they
    /// own that one as well, <see cref="SaleOfTheDay"/> replaces it.
    /// </summary>
    static SalePackType GetFirstDaysPack(int day) =>
        day switch
        {
            <= 1 when Ships.IsOwned(5) => SalePackType.Ship6,
            <= 1 when Ships.IsOwned(6) => SalePackType.Ship7,
            <= 1 => SalePackType.Ship5,
            2 => SalePackType.OfferPack,
            3 => SalePackType.StonePack4,
            4 when Ships.IsOwned(8) => SalePackType.Ship9,
            4 when Ships.IsOwned(9) => SalePackType.DroneTickets,
            4 => SalePackType.Ship8,
            5 => SalePackType.StonePack7,
            6 => SalePackType.LegendaryPack,
            7 => SalePackType.StonePack1,
            8 => SalePackType.KingPack,
            _ => SalePackType.StonePack9,
        };

    /// <summary>Chooses the pack and stores it.</summary>
    public static SalePackType ChooseTodaysPack()
    {
        int day = OfferCounters.GetSaleDay();
        TodaysPack = day < FirstDayWithRandomPack ? GetFirstDaysPack(day) : PickPack(day);
        PlayerValues.SetPlain(SaveKeys.DailySalePack + day, (int)TodaysPack);
        return TodaysPack;
    }

    /// <summary>
    /// Returns a random pack that may be on sale on this day. Players without the best ships get the ships one after
    /// another, whenever that is a pack with a ship.
    /// </summary>
    static SalePackType PickPack(int day)
    {
        // The last pack is kept if it may be on sale again. It usually may not, because it was on sale the day before.
        SalePackType pack = TodaysPack;
        for (int tries = 0; tries < MaxPackPicks && !CanOffer(pack, day); tries++)
            pack = SalePackOdds.PickPack();
        bool isShipPack = Array.Exists(ShipPacks, row => row.Pack == pack);
        if (isShipPack && PlayerHangar.GetBestUnmergedShip() <= LastShipWithFurtherPack)
            return TakeNextShipPack() ?? pack;
        return pack;
    }

    /// <summary>
    /// Returns whether a pack may be on sale: it is not one of those that never are, and was not on sale in the last
    /// three days.
    /// </summary>
    static bool CanOffer(SalePackType pack, int today)
    {
        for (int day = today - DaysWithoutRepetition; day < today; day++)
        {
            if (PlayerValues.GetPlain(SaveKeys.DailySalePack + day) == (int)pack)
                return false;
        }
        return pack
            is not (
                SalePackType.FourShips
                or SalePackType.DoubledGold
                or SalePackType.DoubledCrystals
                or SalePackType.SmallGoldPack
                or SalePackType.LargeGoldPack
                or SalePackType.Ship4
            );
    }

    /// <summary>
    /// Returns the pack with the next better ship, and marks it as offered. Null if all of them have been offered.
    /// </summary>
    static SalePackType? TakeNextShipPack()
    {
        int bestShip = PlayerHangar.GetBestUnmergedShip();
        foreach ((int ship, SalePackType pack) in ShipPacks)
        {
            string offeredKey = SaveKeys.ShipPackShown + ship;
            if (ship <= bestShip || PlayerValues.GetPlain(offeredKey) == 1)
                continue;
            PlayerValues.SetPlain(offeredKey, 1);
            return pack;
        }
        return null;
    }
}
