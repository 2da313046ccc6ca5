namespace Vantorix.Game;

/// <summary>
/// The prices of ships and their upgrades. Buttons and red dots both use them, so that they always agree.
/// </summary>
public static class ShipPrices
{
    /// <summary>
    /// The price of the next level, by ship and power level, ten levels a line. The last row is for all ships from 10
    /// on. Some levels also cost evolve stones.
    /// </summary>
    static readonly ShipTable<Price[]> PowerLevelPrices =
    [
        // Ship 1
        [
            .. CreatePricesInThousandGold(1, 1, 2, 3, 4, 5, 6, 7, 8, 9),
            .. CreatePricesInThousandGold(10, 11, 12, 14),
            .. CreatePricesInCrystals(10, 11, 12, 13, 14, 15),
            .. CreatePricesInCrystals(16, 17, 18, 19, 20, 21, 22, 23, 24, 25),
            .. RepeatAfterPromotion(new(Crystals: 25)),
        ],
        // Ship 2
        [
            .. CreatePricesInThousandGold(1, 1, 2, 2, 3, 3, 4, 4, 5, 5),
            .. CreatePricesInThousandGold(6, 6, 7, 7, 8, 8, 9, 9, 10, 10),
            .. CreatePricesInThousandGold(11, 11, 12, 12, 13, 13, 14, 14, 15, 15),
            .. RepeatAfterPromotion(new(Gold: 20000)),
        ],
        // Ship 3
        [
            .. CreatePricesInThousandGold(1, 2, 2, 3, 3, 4, 4, 5, 5, 6),
            .. CreatePricesInThousandGold(6, 7, 7, 8, 8, 9, 9, 10, 10, 11),
            .. CreatePricesInThousandGold(11, 11, 12, 12, 13, 13, 14, 14, 15, 15),
            .. RepeatAfterPromotion(new(Gold: 20000)),
        ],
        // Ship 4
        [
            .. CreatePricesInThousandGold(2, 3, 3, 4, 4, 5, 6, 7, 8, 9),
            .. CreatePricesInThousandGold(9, 10, 10, 11, 12, 13, 13, 14, 15, 16),
            .. CreatePricesInThousandGold(16, 17, 18, 19, 19, 20, 20, 21, 22, 23),
            .. RepeatAfterPromotion(new(Gold: 25000)),
        ],
        // Ship 5
        [
            .. CreatePricesInThousandGold(2, 3, 4, 5, 6, 7, 8, 9, 10, 11),
            .. CreatePricesInThousandGold(12, 13, 14, 15, 16, 17, 18, 19, 20, 21),
            .. CreatePricesInThousandGold(22, 23, 24, 25, 26, 27, 28, 29, 30, 31),
            .. RepeatAfterPromotion(new(Gold: 30000)),
        ],
        // Ship 6
        [
            .. CreatePricesInThousandGold(3, 4, 5, 6, 7, 8, 10, 11, 12, 13),
            .. CreatePricesInThousandGold(15, 16, 17, 18, 20, 21, 22, 23, 25, 26),
            .. CreatePricesInThousandGold(27, 28, 30, 31, 32, 33, 35, 36, 37, 38),
            .. RepeatAfterPromotion(new(Gold: 40000)),
        ],
        // Ship 7
        [
            .. CreatePricesInThousandGold(3, 4, 6, 7, 9, 10, 12, 13, 15, 16),
            .. CreatePricesInThousandGold(18, 19, 21, 22, 25, 26, 27, 28, 30, 31),
            .. CreatePricesInThousandGold(32, 33, 35, 36, 38, 39, 41, 42, 45, 46),
            .. RepeatAfterPromotion(new(Gold: 50000)),
        ],
        // Ship 8
        [
            .. CreatePricesInThousandGold(4, 5, 7, 8, 10, 11, 13, 15, 17, 18),
            .. CreatePricesInThousandGold(20, 22, 24, 25, 27, 29, 31, 32, 34, 36),
            .. CreatePricesInThousandGold(37, 38, 40, 42, 44, 45, 47, 49, 51, 52),
            .. RepeatAfterPromotion(new(Gold: 60000)),
        ],
        // Ship 9
        [
            .. CreatePricesInThousandGold(5, 7, 9, 12, 14, 16, 19, 22, 27, 35),
            .. CreatePricesInThousandGold(40, 45, 50, 55),
            .. CreatePricesInCrystals(20, 25, 25, 30, 30, 35),
            .. CreatePricesInCrystals(35, 40, 40, 45, 45, 50, 50, 55, 55, 60),
            .. RepeatAfterPromotion(new(Crystals: 60)),
        ],
        // Ship 10 and later
        [
            .. CreatePricesInPieces(1, 2, 2, 3, 3, 4, 4, 5, 5, 6),
            .. CreatePricesInPieces(6, 7, 7, 8, 8, 9, 9, 10, 10, 11),
            .. CreatePricesInPieces(11, 12, 12, 13, 13, 14, 14, 15, 15, 16),
            .. RepeatAfterPromotion(new(Pieces: 10)),
        ],
    ];

    /// <summary>
    /// The price of the next level, by ship and limit level. The last row is for all ships from 10 on. Every level also
    /// costs evolve stones.
    /// </summary>
    static readonly ShipTable<Price[]> LimitLevelPrices =
    [
        [.. CreatePricesInThousandGold(1, 3, 6, 20, 50), .. CreatePricesInCrystals(50, 70, 100)],
        CreatePricesInThousandGold(1, 2, 4, 10, 30, 60, 90, 120),
        CreatePricesInThousandGold(1, 2, 5, 15, 35, 70, 100, 140),
        CreatePricesInThousandGold(2, 3, 6, 20, 40, 80, 120, 160),
        CreatePricesInThousandGold(2, 4, 7, 25, 50, 100, 150, 200),
        CreatePricesInThousandGold(3, 5, 8, 30, 60, 120, 160, 240),
        CreatePricesInThousandGold(3, 6, 9, 40, 80, 160, 240, 320),
        CreatePricesInThousandGold(4, 7, 10, 50, 100, 200, 300, 400),
        [.. CreatePricesInThousandGold(5, 10, 20, 60, 150), .. CreatePricesInCrystals(100, 140, 200)],
        CreatePricesInPieces(1, 3, 5, 10, 20, 40, 60, 80),
    ];

    /// <summary>
    /// The evolve stones that some power levels cost in addition. After the promotion, every level does.
    /// </summary>
    static readonly Dictionary<int, int> StonesByPowerLevel = new()
    {
        [4] = 1,
        [9] = 2,
        [14] = 4,
        [19] = 8,
        [24] = 16,
    };

    const int StonesAfterPromotion = 10;

    /// <summary>The price of each ship. Every player owns the first three.</summary>
    [ByShip]
    static readonly ShipTable<Price> PricesByShip =
    [
        default,
        default,
        default,
        new(Gold: 20000),
        new(Gold: 35000),
        new(Gold: 70000),
        new(Gold: 120000),
        new(Crystals: 150),
        new(Crystals: 320),
        new(Pieces: GameNumbers.PiecesForShip10),
        new(Crystals: 500, Pieces: 50),
        new(Crystals: 800, Pieces: 65),
        new(Crystals: 1200, Pieces: 80),
        new(Crystals: 1600, Pieces: 100),
    ];

    /// <summary>The orbs that a promotion costs, by ship. It allows a power level above 30.</summary>
    [ByShip]
    static readonly ShipTable<int> PromotionOrbs = [20, 20, 20, 25, 30, 35, 40, 45, 50, 60, 70, 70, 70, 80];

    /// <summary>Stones required for the three evolve stages. Each row is a ship, ship 1 first.</summary>
    [ByShip]
    static readonly ShipTable<int[]> StonesByEvolveStage =
    [
        [80, 120, 200],
        [40, 60, 100],
        [40, 60, 100],
        [60, 90, 150],
        [60, 90, 150],
        [80, 120, 200],
        [100, 150, 250],
        [120, 180, 300],
        [160, 240, 400],
        [200, 300, 500],
        [200, 300, 500],
        [200, 300, 500],
        [200, 300, 500],
        [200, 300, 500],
        [250, 350, 600],
        [200, 300, 500],
        [200, 300, 500],
        [200, 300, 500],
        [200, 300, 500],
        [200, 300, 500],
    ];

    // For the tables above: prices of successive levels.

    static Price[] CreatePricesInThousandGold(params int[] thousands) =>
        [.. thousands.Select(static amount => new Price(Gold: 1000 * amount))];

    static Price[] CreatePricesInCrystals(params int[] amounts) =>
        [.. amounts.Select(static amount => new Price(Crystals: amount))];

    static Price[] CreatePricesInPieces(params int[] amounts) =>
        [.. amounts.Select(static amount => new Price(Pieces: amount))];

    /// <summary>All levels after the promotion cost the same.</summary>
    static IEnumerable<Price> RepeatAfterPromotion(Price price) =>
        Enumerable.Repeat(price, GameNumbers.MaxShipPowerLevel - GameNumbers.MaxShipPowerLevelBeforePromotion);

    static Price[] GetPrices(ShipTable<Price[]> table, int ship) => table[Math.Min(ship, table.Count)];

    /// <summary>
    /// Returns the kind of evolve stones that the ship needs. A merged ship uses that of one of its two parts.
    /// </summary>
    public static int GetStoneKind(int ship) =>
        Ships.IsMerged(ship) ? FleetTables.MergedShipStoneKinds[ship - Ships.FirstMergedShip] : ship;

    /// <summary>Returns the price from this power level to the next.</summary>
    public static Price GetNextPowerLevelPrice(int ship, int power)
    {
        int stones =
            power >= GameNumbers.MaxShipPowerLevelBeforePromotion
                ? StonesAfterPromotion
                : StonesByPowerLevel.GetValueOrDefault(power);
        return GetPrices(PowerLevelPrices, ship)[power] with { Stones = stones, StoneKind = GetStoneKind(ship) };
    }

    /// <summary>Returns the price from this limit level to the next.</summary>
    public static Price GetNextLimitLevelPrice(int ship, int limit) =>
        GetPrices(LimitLevelPrices, ship)[limit] with
        {
            Stones = limit + 1,
            StoneKind = GetStoneKind(ship),
        };

    public static Price GetShipPrice(int ship) => PricesByShip[ship];

    /// <summary>Returns the number of stones for evolving from this stage.</summary>
    public static int GetEvolveStones(int ship, int stage)
    {
        int[] stonesByStage = StonesByEvolveStage[ship];
        return stonesByStage[Math.Min(stage, stonesByStage.Length - 1)];
    }

    /// <summary>Returns the price of the next evolve stage.</summary>
    public static Price GetNextEvolveStagePrice(int ship) =>
        new(Stones: GetEvolveStones(ship, PlayerHangar.GetEvolveStage(ship)), StoneKind: GetStoneKind(ship));

    public static Price GetPromotionPrice(int ship) => new(Orbs: PromotionOrbs[ship]);
}
