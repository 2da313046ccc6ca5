namespace Vantorix.Game;

/// <summary>
/// A card of the daily challenge: the kind of reward, the price and daily number of turns, and the ships it allows.
/// </summary>
/// <param name="FirstShip">The first of three consecutive ships.</param>
/// <param name="FirstLevel">The first campaign level from which the waves are taken.</param>
/// <param name="NebulaNumber">The background of the battle.</param>
/// <param name="TypicalLevel">
/// Campaign level of the players who would try it on the lowest difficulty, for tests and benchmarks.
/// </param>
/// <param name="HasDifficulties">Whether the player can choose a difficulty.</param>
/// <param name="BossRewardRolls">
/// The highest roll, from 0 to 9, with which a boss drops the reward. With a higher one, it drops gold instead. The
/// first number is for the early waves, the second for the later ones.
/// </param>
public sealed record DailyChallenge(
    ChallengePrize Kind,
    Price Price,
    int TurnsPerDay,
    int FirstShip,
    RewardType PrizeId,
    int FirstLevel,
    int NebulaNumber,
    int TypicalLevel,
    bool HasDifficulties = true,
    (int Early, int Late) BossRewardRolls = default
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
            BossRewardRolls: (3, 5)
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
            BossRewardRolls: (3, 5)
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
            BossRewardRolls: (2, 4)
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
            BossRewardRolls: (2, 4)
        ),
    ];

    /// <summary>Links the payment for the current battle to its rewards.</summary>
    public static string PaymentToken { get; set; } = "";

    public static DailyChallenge Of(ChallengePrize kind) => All[(int)kind];

    /// <summary>
    /// Whether enemies drop the prize as a single item. Gold and evolve stones have drops of their own instead.
    /// </summary>
    public bool IsPrizeItem => Kind is not (ChallengePrize.Gold or ChallengePrize.Stone);

    public string TitleKey => "title_daily_" + Kind.ToString().ToLowerInvariant();

    public int[] Ships => [.. Enumerable.Range(FirstShip, ShipsPerCard)];

    /// <summary>
    /// Whether the ship can be drawn. On the card with the first ships, the player does not have to own them.
    /// </summary>
    public bool CanPickShip(int ship) => FirstShip == 1 || Vantorix.Game.Ships.IsAvailable(ship);

    /// <summary>
    /// Whether the next turn costs nothing, because it is already paid for or the first of several on this day.
    /// </summary>
    public bool IsNextTurnFree => IsNextTurnPaid || (TurnsPerDay > 1 && TurnsLeft == TurnsPerDay);

    /// <summary>
    /// Whether the next turn is already paid for, for example by a free reward. Valid until it is played or the day
    /// ends.
    /// </summary>
    public bool IsNextTurnPaid
    {
        get => ProtectedData.Get("PaidDailyChallenge" + Kind) == 1;
        set => ProtectedData.Set("PaidDailyChallenge" + Kind, value ? 1 : 0);
    }

    public int TurnsLeft
    {
        get => ProtectedData.Get("TurnDailyChallenge" + Kind, TurnsPerDay);
        set => ProtectedData.Set("TurnDailyChallenge" + Kind, value);
    }

    /// <summary>Number of difficulties that were won.</summary>
    public int PassedDifficulties
    {
        get => SaveData.GetInt("PassDifficultDailyChallenge" + Kind);
        set => SaveData.SetInt("PassDifficultDailyChallenge" + Kind, value);
    }

    /// <summary>Whether a battle has ever dropped the reward of this card.</summary>
    public bool HasEverDroppedPrize
    {
        get => SaveData.GetBool("FirstTimeDrop" + Kind);
        set => SaveData.SetBool("FirstTimeDrop" + Kind, value);
    }

    /// <summary>
    /// Draws a ship, or returns 0 if none is available. The last one is only drawn if there is no other.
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
