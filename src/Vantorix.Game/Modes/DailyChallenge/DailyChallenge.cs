namespace Vantorix.Game;

/// <summary>A card of the daily challenge: what it pays in, what a turn costs, how many a day has, and which ships may fly it.</summary>
/// <param name="FirstShip">The first of three.</param>
public sealed record DailyChallenge(TypeChallenge Kind, Price Price, int Turns, int FirstShip, TypeRewardAll Prize)
{
    const int ShipsEach = 3;

    /// <summary>In the order of the cards.</summary>
    public static readonly DailyChallenge[] All =
    [
        new(TypeChallenge.Gold, new(Gold: 5000), 2, 1, TypeRewardAll.GOLD),
        new(TypeChallenge.Crystal, new(Crystals: 2), 2, 4, TypeRewardAll.CRYSTAL),
        new(TypeChallenge.Ticket, new(Crystals: 2), 2, 4, TypeRewardAll.TICKET_MINISHIP),
        new(TypeChallenge.Stone, new(Crystals: 3), 2, 6, TypeRewardAll.RANDOM_EVOLVE_STONE),
        new(TypeChallenge.Piece, new(Crystals: 3), 1, 8, TypeRewardAll.PIECE),
    ];

    /// <summary>Ties what the running battle cost to what it brings.</summary>
    public static string Token { get; set; } = "";

    public static DailyChallenge Of(TypeChallenge kind) => All[(int)kind];

    public string Title => "title_daily_" + Kind.ToString().ToLowerInvariant();

    public int[] Ships => [.. Enumerable.Range(FirstShip, ShipsEach)];

    /// <summary>The first ships are lent to whoever does not own them.</summary>
    public bool Allows(int ship) => FirstShip == 1 || Vantorix.Game.Ships.CanFly(ship);

    /// <summary>A day's first turn is free where there is a second one.</summary>
    public bool IsFree => Turns > 1 && Left == Turns || IsPaid;

    /// <summary>The next turn was paid for otherwise. It stays so until it is flown, or the day ends.</summary>
    public bool IsPaid
    {
        get => DecodeData.Get("PaidDailyChallenge" + Kind) == 1;
        set => DecodeData.Set("PaidDailyChallenge" + Kind, value ? 1 : 0);
    }

    /// <summary>Stones and pieces are flown at one difficulty.</summary>
    public bool HasDifficulties => Kind < TypeChallenge.Stone;

    public int Left
    {
        get => DecodeData.Get("TurnDailyChallenge" + Kind, Turns);
        set => DecodeData.Set("TurnDailyChallenge" + Kind, value);
    }

    /// <summary>The difficulties that were won.</summary>
    public int Passed
    {
        get => MGEncryptedData.GetInt("PassDifficultDailyChallenge" + Kind);
        set => MGEncryptedData.SetInt("PassDifficultDailyChallenge" + Kind, value);
    }

    /// <summary>Any allowed ship but the last, which only comes when it is the only one; 0 for none.</summary>
    public int DrawShip()
    {
        int[] allowed = [.. Ships.Where(Allows)];
        return allowed.Length == 0 ? 0 : allowed[Rng.Range(0, Math.Max(1, allowed.Length - 1))];
    }
}
