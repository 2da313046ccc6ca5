namespace Vantorix.Game;

/// <summary>One possible content of a chest slot.</summary>
/// <param name="Percent">The chance to get it.</param>
/// <param name="MinAmount">The smallest amount. All others are multiples of it.</param>
/// <param name="MaxAmount">The largest amount. 0 if there is only one.</param>
public readonly record struct ChestItem(float Percent, RewardType Id, int MinAmount = 1, int MaxAmount = 0)
{
    public int PickAmount() => MinAmount * GameRandom.Range(1, Math.Max(MinAmount, MaxAmount) / MinAmount + 1);

    public string AmountText =>
        MaxAmount > MinAmount
            ? $"{Rewards.FormatAmount(Id, MinAmount, "")}–{FormatNumber(MaxAmount)}"
            : Rewards.FormatAmount(Id, MinAmount, "");
}

/// <summary>
/// The possible contents of each chest at each level. The draw and the pages that show the odds use the same table.
/// </summary>
public static class ChestOdds
{
    public const int MaxLevel = 10;

    /// <summary>The chance of each kind of stone at the first level.</summary>
    static readonly float[] FirstLevelStonePercents = [15, 14, 13, 12, 11, 9, 8, 7, 6, 5];

    /// <summary>The chance of every kind of stone at the last level.</summary>
    const float LastLevelStonePercent = 10;

    static readonly ChestItem[] Boosters =
    [
        .. new[]
        {
            RewardType.PowerBooster,
            RewardType.SuperBooster,
            RewardType.Shield,
            RewardType.Bomb,
            RewardType.ExtraLife,
        }.Select(static id => new ChestItem(20, id)),
    ];

    static bool OwnsPilot => PilotManager.CountOwned() > 0;

    public static float GetGoldPercent(ChestType kind, int level) =>
        (kind == ChestType.NormalChest ? 60 : 50) - 2 * (level - 1);

    public static float GetKeyPercent(int level) => 9 + level;

    /// <summary>
    /// Returns the chance of each kind of stone in percent. Low kinds are likelier at first; at the highest level all
    /// are equal.
    /// </summary>
    public static float GetStonePercent(int kind, int level)
    {
        float first = FirstLevelStonePercents[kind - 1];
        return first + (LastLevelStonePercent - first) * (level - 1) / (MaxLevel - 1);
    }

    /// <summary>
    /// Returns the slots of a chest, each with its possible contents. The player gets one item from each.
    /// </summary>
    public static IReadOnlyList<ChestItem[]> GetSlots(ChestType kind, int normalLevel, int epicLevel) =>
        kind switch
        {
            ChestType.NormalChest =>
            [
                Boosters,
                CreateFirstShips(normalLevel, epicLevel, isEpic: false),
                CreateGoldOrPiece(kind, normalLevel),
            ],
            ChestType.EpicChest =>
            [
                Boosters,
                CreateFirstShips(normalLevel, epicLevel, isEpic: true),
                CreateGoldOrPiece(kind, epicLevel),
                CreateLaterShips(epicLevel),
                CreateEpicExtras(),
            ],
            _ => [],
        };

    /// <summary>Returns the slots of a mythical chest: five equal ones, and one that sometimes holds a key.</summary>
    public static IReadOnlyList<ChestItem[]> GetMythicalSlots(int level) =>
        [.. Enumerable.Repeat(CreateMythicalItems(level), 5), [new(GetKeyPercent(level), RewardType.GoldenKey)]];

    static RewardType GetShip(int ship) => RewardType.ExtraShip4 + (ship - 4);

    /// <summary>Returns a ship or, once the chest has reached a certain level, an evolve stone instead.</summary>
    static ChestItem CreateShipOrStone(int chestLevel, int ship, int stoneFromLevel, int stoneKind) =>
        new(20, chestLevel >= stoneFromLevel ? StoneStock.GetReward(stoneKind) : GetShip(ship));

    static ChestItem[] CreateFirstShips(int normalLevel, int epicLevel, bool isEpic)
    {
        // As soon as one of the two chests has reached level 2, both contain a stone instead of the first ship.
        int levelForFirstShip = Math.Max(normalLevel, epicLevel);
        return isEpic
            ?
            [
                CreateShipOrStone(levelForFirstShip, ship: 4, stoneFromLevel: 2, stoneKind: 1),
                CreateShipOrStone(epicLevel, ship: 5, stoneFromLevel: 4, stoneKind: 3),
                CreateShipOrStone(epicLevel, ship: 6, stoneFromLevel: 6, stoneKind: 5),
                CreateShipOrStone(epicLevel, ship: 7, stoneFromLevel: 8, stoneKind: 7),
                CreateShipOrStone(epicLevel, ship: 8, stoneFromLevel: 10, stoneKind: 9),
            ]
            :
            [
                CreateShipOrStone(levelForFirstShip, ship: 4, stoneFromLevel: 2, stoneKind: 1),
                CreateShipOrStone(normalLevel, ship: 5, stoneFromLevel: 4, stoneKind: 2),
                CreateShipOrStone(normalLevel, ship: 6, stoneFromLevel: 6, stoneKind: 3),
                CreateShipOrStone(normalLevel, ship: 7, stoneFromLevel: 8, stoneKind: 4),
                CreateShipOrStone(normalLevel, ship: 8, stoneFromLevel: 10, stoneKind: 5),
            ];
    }

    static ChestItem[] CreateLaterShips(int epicLevel) =>
        [
            CreateShipOrStone(epicLevel, ship: 6, stoneFromLevel: 3, stoneKind: 2),
            CreateShipOrStone(epicLevel, ship: 7, stoneFromLevel: 5, stoneKind: 4),
            CreateShipOrStone(epicLevel, ship: 8, stoneFromLevel: 7, stoneKind: 6),
            CreateShipOrStone(epicLevel, ship: 9, stoneFromLevel: 9, stoneKind: 8),
            CreateShipOrStone(epicLevel, ship: 10, stoneFromLevel: 10, stoneKind: 10),
        ];

    static ChestItem[] CreateGoldOrPiece(ChestType kind, int level) =>
        [
            new(GetGoldPercent(kind, level), RewardType.Gold, MinAmount: 1000, MaxAmount: 4000),
            new(100 - GetGoldPercent(kind, level), RewardType.ShipPiece),
        ];

    static ChestItem[] CreateEpicExtras() =>
        [
            new(40, RewardType.Crystal, MinAmount: 1, MaxAmount: 4),
            new(OwnsPilot ? 10 : 20, RewardType.Crystal, MinAmount: 2),
            .. OwnsPilot ? new ChestItem[] { new(10, RewardType.PilotRecharge) } : [],
            new(20, RewardType.GoldenKeyPiece),
            new(20, RewardType.ShipPiece),
        ];

    static ChestItem[] CreateMythicalItems(int level)
    {
        const float StonePercent = 65;

        // A player with a pilot gets a recharge instead of every third drone ticket.
        const float TicketPercent = 10;
        float rechargePercent = OwnsPilot ? TicketPercent / 3 : 0;
        return
        [
            new(TicketPercent - rechargePercent, RewardType.DroneTicket),
            new(rechargePercent, RewardType.PilotRecharge),
            new(10, RewardType.ShipPiece),
            new(15, RewardType.GoldenKeyPiece),
            .. Enumerable
                .Range(1, FirstLevelStonePercents.Length)
                .Select(kind => new ChestItem(
                    GetStonePercent(kind, level) * StonePercent / 100,
                    StoneStock.GetReward(kind)
                )),
        ];
    }
}
