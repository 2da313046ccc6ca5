namespace Vantorix.Game;

/// <summary>
/// A card of the daily challenge: its prize, the price and daily number of turns, and the ships it allows.
/// </summary>
/// <param name="FirstShip">The first of three consecutive ships. One of them is drawn for each battle.</param>
/// <param name="PrizeItem">The reward that the player gets when an enemy drops the prize.</param>
/// <param name="FirstLevel">The first campaign level from which the waves are taken.</param>
/// <param name="NebulaNumber">The background of the battle.</param>
/// <param name="TypicalLevel">
/// Campaign level of the players who would try it on the lowest difficulty, for tests and benchmarks.
/// </param>
/// <param name="HasDifficulties">Whether the player can choose a difficulty.</param>
/// <param name="BossPrizePercent">
/// The chance that each of the two bosses drops the prize. Otherwise, it drops gold. If gold is the prize, there is
/// nothing to decide.
/// </param>
public sealed record DailyChallenge(
    ChallengePrize Prize,
    Price Price,
    int TurnsPerDay,
    int FirstShip,
    RewardType PrizeItem,
    int FirstLevel,
    int NebulaNumber,
    int TypicalLevel,
    bool HasDifficulties = true,
    (int FirstBoss, int LastBoss) BossPrizePercent = default
)
{
    const int ShipsPerCard = 3;

    /// <summary>In the order of the cards.</summary>
    public static readonly DailyChallenge[] All =
    [
        new(
            ChallengePrize.Gold,
            new(Gold: 5000),
            TurnsPerDay: 2,
            FirstShip: 1,
            RewardType.Gold,
            FirstLevel: 1,
            NebulaNumber: 7,
            TypicalLevel: 20
        ),
        new(
            ChallengePrize.Crystal,
            new(Crystals: 2),
            TurnsPerDay: 2,
            FirstShip: 4,
            RewardType.Crystal,
            FirstLevel: 9,
            NebulaNumber: 3,
            TypicalLevel: 40,
            BossPrizePercent: (40, 60)
        ),
        new(
            ChallengePrize.Ticket,
            new(Crystals: 2),
            TurnsPerDay: 2,
            FirstShip: 4,
            RewardType.DroneTicket,
            FirstLevel: 10,
            NebulaNumber: 2,
            TypicalLevel: 44,
            BossPrizePercent: (40, 60)
        ),
        new(
            ChallengePrize.Stone,
            new(Crystals: 3),
            TurnsPerDay: 2,
            FirstShip: 6,
            RewardType.RandomEvolveStone,
            FirstLevel: 33,
            NebulaNumber: 6,
            TypicalLevel: 62,
            HasDifficulties: false,
            BossPrizePercent: (30, 50)
        ),
        new(
            ChallengePrize.Piece,
            new(Crystals: 3),
            TurnsPerDay: 1,
            FirstShip: 8,
            RewardType.ShipPiece,
            FirstLevel: 49,
            NebulaNumber: 8,
            TypicalLevel: 80,
            HasDifficulties: false,
            BossPrizePercent: (30, 50)
        ),
    ];

    public static DailyChallenge Of(ChallengePrize prize) => All[(int)prize];

    /// <summary>
    /// Whether enemies drop the prize as a single item. Gold and evolve stones have drops of their own instead.
    /// </summary>
    public bool DropsSingleItems => Prize is not (ChallengePrize.Gold or ChallengePrize.Stone);

    public string TitleKey => "daily_challenge_" + Prize;

    public int[] Ships => [.. Enumerable.Range(FirstShip, ShipsPerCard)];

    /// <summary>
    /// Whether the ship can be drawn. On the card with the first ships, the player does not have to own them.
    /// </summary>
    public bool CanPickShip(int ship) => FirstShip == 1 || Vantorix.Game.Ships.IsAvailable(ship);

    /// <summary>
    /// Whether the next turn costs nothing. Cards with several turns a day give the first one away, and the others can
    /// be taken as a free reward.
    /// </summary>
    public bool IsNextTurnFree => HasFreeTurnLeft || (TurnsPerDay > 1 && TurnsLeft == TurnsPerDay);

    /// <summary>
    /// Whether the player has a free turn left: one taken as a free reward, or returned because its battle never began.
    /// Valid until the day ends.
    /// </summary>
    public bool HasFreeTurnLeft
    {
        get => ProtectedData.Get("PaidDailyChallenge" + Prize) == 1;
        set => ProtectedData.Set("PaidDailyChallenge" + Prize, value ? 1 : 0);
    }

    public int TurnsLeft
    {
        get => ProtectedData.Get("TurnDailyChallenge" + Prize, TurnsPerDay);
        set => ProtectedData.Set("TurnDailyChallenge" + Prize, value);
    }

    /// <summary>Number of difficulties that were won.</summary>
    public int PassedDifficulties
    {
        get => SaveData.GetInt("PassDifficultDailyChallenge" + Prize);
        set => SaveData.SetInt("PassDifficultDailyChallenge" + Prize, value);
    }

    /// <summary>Whether any battle has dropped the prize of this card.</summary>
    public bool HasEverDroppedPrize
    {
        get => SaveData.GetBool("FirstTimeDrop" + Prize);
        set => SaveData.SetBool("FirstTimeDrop" + Prize, value);
    }

    /// <summary>
    /// Draws a ship, or returns 0 if none is available. The last one, which is the strongest, is only drawn if there is
    /// no other.
    /// </summary>
    public int PickShip()
    {
        int[] candidates = [.. Ships.Where(CanPickShip)];
        if (candidates.Length == 0)
            return 0;
        int pickableCount = Math.Max(1, candidates.Length - 1);
        return candidates[GameRandom.Range(0, pickableCount)];
    }
}
