namespace Vantorix.Game;

/// <summary>
/// A card of the daily challenge: the kind of reward, the price and daily number of turns, and the ships it allows.
/// </summary>
/// <param name="FirstShip">The first of three consecutive ships.</param>
public sealed record DailyChallenge(TypeChallenge Kind, Price Price, int Turns, int FirstShip, TypeRewardAll Prize)
{
    const int ShipsPerCard = 3;

    /// <summary>In the order of the cards.</summary>
    public static readonly DailyChallenge[] All =
    [
        new(TypeChallenge.Gold, new(Gold: 5000), 2, 1, TypeRewardAll.GOLD),
        new(TypeChallenge.Crystal, new(Crystals: 2), 2, 4, TypeRewardAll.CRYSTAL),
        new(TypeChallenge.Ticket, new(Crystals: 2), 2, 4, TypeRewardAll.TICKET_MINISHIP),
        new(TypeChallenge.Stone, new(Crystals: 3), 2, 6, TypeRewardAll.RANDOM_EVOLVE_STONE),
        new(TypeChallenge.Piece, new(Crystals: 3), 1, 8, TypeRewardAll.PIECE),
    ];

    /// <summary>Links the payment for the current battle to its rewards.</summary>
    public static string Token { get; set; } = "";

    public static DailyChallenge Of(TypeChallenge kind) => All[(int)kind];

    public string Title => "title_daily_" + Kind.ToString().ToLowerInvariant();

    public int[] Ships => [.. Enumerable.Range(FirstShip, ShipsPerCard)];

    /// <summary>
    /// Whether the ship can be drawn. On the card with the first ships, the player does not have to own them.
    /// </summary>
    public bool Allows(int ship) => FirstShip == 1 || Vantorix.Game.Ships.IsAvailable(ship);

    /// <summary>
    /// Whether the next turn costs nothing, because it is already paid for or the first of several on this day.
    /// </summary>
    public bool IsFree => Turns > 1 && Left == Turns || IsPaid;

    /// <summary>
    /// Whether the next turn is already paid for, for example with a video. Valid until it is played or the day ends.
    /// </summary>
    public bool IsPaid
    {
        get => DecodeData.Get("PaidDailyChallenge" + Kind) == 1;
        set => DecodeData.Set("PaidDailyChallenge" + Kind, value ? 1 : 0);
    }

    /// <summary>Whether the player can choose a difficulty. The cards for stones and pieces have only one.</summary>
    public bool HasDifficulties => Kind < TypeChallenge.Stone;

    public int Left
    {
        get => DecodeData.Get("TurnDailyChallenge" + Kind, Turns);
        set => DecodeData.Set("TurnDailyChallenge" + Kind, value);
    }

    /// <summary>Number of difficulties that were won.</summary>
    public int Passed
    {
        get => MGEncryptedData.GetInt("PassDifficultDailyChallenge" + Kind);
        set => MGEncryptedData.SetInt("PassDifficultDailyChallenge" + Kind, value);
    }

    /// <summary>Whether a battle has ever dropped the reward of this card.</summary>
    public bool HasDropped
    {
        get => MGEncryptedData.GetBool("FirstTimeDrop" + Kind);
        set => MGEncryptedData.SetBool("FirstTimeDrop" + Kind, value);
    }

    /// <summary>
    /// Draws a ship, or returns 0 if none is available. The last one is only drawn if there is no other.
    /// </summary>
    public int DrawShip()
    {
        int[] allowed = [.. Ships.Where(Allows)];
        return allowed.Length == 0 ? 0 : allowed[Rng.Range(0, Math.Max(1, allowed.Length - 1))];
    }
}
