namespace Vantorix.Game;

/// <summary>
/// The prices of ships and their upgrades. Buttons and red dots both use them, so that they always agree.
/// </summary>
public static class ShipPrices
{
    const int FirstShipPaidInPieces = 10;

    /// <summary>From this power level on, ships 1 and 9 cost crystals instead of gold.</summary>
    const int CrystalPowerLevel = 14;

    /// <summary>From this limit level on, ships 1 and 9 cost crystals instead of gold.</summary>
    const int CrystalLimitLevel = 5;

    /// <summary>
    /// The price of the next level, by ship and power level: in gold, in crystals for the high levels of ships 1 and 9,
    /// and in pieces in the last row, which is for all ships from 10 on.
    /// </summary>
    static readonly int[][] PowerLevelCosts =
    [
        [
            1000,
            1000,
            2000,
            3000,
            4000,
            5000,
            6000,
            7000,
            8000,
            9000,
            10000,
            11000,
            12000,
            14000,
            10,
            11,
            12,
            13,
            14,
            15,
            16,
            17,
            18,
            19,
            20,
            21,
            22,
            23,
            24,
            25,
            .. CostsAfterPromotion(25),
        ],
        [
            1000,
            1000,
            2000,
            2000,
            3000,
            3000,
            4000,
            4000,
            5000,
            5000,
            6000,
            6000,
            7000,
            7000,
            8000,
            8000,
            9000,
            9000,
            10000,
            10000,
            11000,
            11000,
            12000,
            12000,
            13000,
            13000,
            14000,
            14000,
            15000,
            15000,
            .. CostsAfterPromotion(20000),
        ],
        [
            1000,
            2000,
            2000,
            3000,
            3000,
            4000,
            4000,
            5000,
            5000,
            6000,
            6000,
            7000,
            7000,
            8000,
            8000,
            9000,
            9000,
            10000,
            10000,
            11000,
            11000,
            11000,
            12000,
            12000,
            13000,
            13000,
            14000,
            14000,
            15000,
            15000,
            .. CostsAfterPromotion(20000),
        ],
        [
            2000,
            3000,
            3000,
            4000,
            4000,
            5000,
            6000,
            7000,
            8000,
            9000,
            9000,
            10000,
            10000,
            11000,
            12000,
            13000,
            13000,
            14000,
            15000,
            16000,
            16000,
            17000,
            18000,
            19000,
            19000,
            20000,
            20000,
            21000,
            22000,
            23000,
            .. CostsAfterPromotion(25000),
        ],
        [.. Enumerable.Range(2, 30).Select(static thousands => thousands * 1000), .. CostsAfterPromotion(30000)],
        [
            3000,
            4000,
            5000,
            6000,
            7000,
            8000,
            10000,
            11000,
            12000,
            13000,
            15000,
            16000,
            17000,
            18000,
            20000,
            21000,
            22000,
            23000,
            25000,
            26000,
            27000,
            28000,
            30000,
            31000,
            32000,
            33000,
            35000,
            36000,
            37000,
            38000,
            .. CostsAfterPromotion(40000),
        ],
        [
            3000,
            4000,
            6000,
            7000,
            9000,
            10000,
            12000,
            13000,
            15000,
            16000,
            18000,
            19000,
            21000,
            22000,
            25000,
            26000,
            27000,
            28000,
            30000,
            31000,
            32000,
            33000,
            35000,
            36000,
            38000,
            39000,
            41000,
            42000,
            45000,
            46000,
            .. CostsAfterPromotion(50000),
        ],
        [
            4000,
            5000,
            7000,
            8000,
            10000,
            11000,
            13000,
            15000,
            17000,
            18000,
            20000,
            22000,
            24000,
            25000,
            27000,
            29000,
            31000,
            32000,
            34000,
            36000,
            37000,
            38000,
            40000,
            42000,
            44000,
            45000,
            47000,
            49000,
            51000,
            52000,
            .. CostsAfterPromotion(60000),
        ],
        [
            5000,
            7000,
            9000,
            12000,
            14000,
            16000,
            19000,
            22000,
            27000,
            35000,
            40000,
            45000,
            50000,
            55000,
            20,
            25,
            25,
            30,
            30,
            35,
            35,
            40,
            40,
            45,
            45,
            50,
            50,
            55,
            55,
            60,
            .. CostsAfterPromotion(60),
        ],
        [.. Enumerable.Range(0, 30).Select(static level => (level + 3) / 2), .. CostsAfterPromotion(10)],
    ];

    /// <summary>The same by ship and limit level.</summary>
    static readonly int[][] LimitLevelCosts =
    [
        [1000, 3000, 6000, 20000, 50000, 50, 70, 100],
        [1000, 2000, 4000, 10000, 30000, 60000, 90000, 120000],
        [1000, 2000, 5000, 15000, 35000, 70000, 100000, 140000],
        [2000, 3000, 6000, 20000, 40000, 80000, 120000, 160000],
        [2000, 4000, 7000, 25000, 50000, 100000, 150000, 200000],
        [3000, 5000, 8000, 30000, 60000, 120000, 160000, 240000],
        [3000, 6000, 9000, 40000, 80000, 160000, 240000, 320000],
        [4000, 7000, 10000, 50000, 100000, 200000, 300000, 400000],
        [5000, 10000, 20000, 60000, 150000, 100, 140, 200],
        [1, 3, 5, 10, 20, 40, 60, 80],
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

    [ByShip]
    static readonly Price[] ShipCosts =
    [
        default,
        default,
        default,
        new(20000),
        new(35000),
        new(70000),
        new(120000),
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
    static readonly int[] PromotionOrbs = [20, 20, 20, 25, 30, 35, 40, 45, 50, 60, 70, 70, 70, 80];

    /// <summary>All levels after the promotion cost the same.</summary>
    static int[] CostsAfterPromotion(int price) =>
        [.. Enumerable.Repeat(price, GameNumbers.MaxShipPower - GameNumbers.MaxShipPowerBeforePromotion)];

    static int[] CostsOfShip(int[][] costs, int ship) => costs[Math.Min(ship, costs.Length) - 1];

    /// <summary>
    /// Returns the kind of evolve stones that the ship needs. A merged ship uses that of one of its two parts.
    /// </summary>
    public static int StoneKind(int ship) =>
        Ships.IsMerged(ship) ? GameState.MergedShipStoneKinds[ship - Ships.FirstMergedShip] : ship;

    /// <summary>Returns the price from this power level to the next.</summary>
    public static Price NextPowerLevel(int ship, int power)
    {
        int cost = CostsOfShip(PowerLevelCosts, ship)[power];
        int stones =
            power >= GameNumbers.MaxShipPowerBeforePromotion
                ? StonesAfterPromotion
                : StonesByPowerLevel.GetValueOrDefault(power);
        return ToPrice(ship, cost, power >= CrystalPowerLevel) with { Stones = stones, StoneKind = StoneKind(ship) };
    }

    /// <summary>Returns the price from this limit level to the next.</summary>
    public static Price NextLimitLevel(int ship, int limit)
    {
        int cost = CostsOfShip(LimitLevelCosts, ship)[limit];
        return ToPrice(ship, cost, limit >= CrystalLimitLevel) with { Stones = limit + 1, StoneKind = StoneKind(ship) };
    }

    static Price ToPrice(int ship, int cost, bool isHighLevel)
    {
        if (ship >= FirstShipPaidInPieces)
            return new(Pieces: cost);
        bool costsCrystals = isHighLevel && ship is 1 or 9;
        return costsCrystals ? new(Crystals: cost) : new(cost);
    }

    public static Price Ship(int ship) => ShipCosts[ship - 1];

    /// <summary>Returns the number of stones for evolving from this stage.</summary>
    public static int EvolveStones(int ship, int stage)
    {
        int stageCount = Ships.EvolveRequirements.Length;
        return StoneStock.StonesByEvolveStage[(ship - 1) * stageCount + Math.Min(stage, stageCount - 1)];
    }

    /// <summary>Returns the price of the next evolve stage.</summary>
    public static Price NextEvolveStage(int ship) =>
        new(Stones: EvolveStones(ship, PlayerHangar.GetEvolveStage(ship)), StoneKind: StoneKind(ship));

    public static Price Promotion(int ship) => new(Orbs: PromotionOrbs[ship - 1]);
}
