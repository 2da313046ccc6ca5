namespace Vantorix.Protocol;

/// <summary>
/// Play statistics since the previous report. The server adds them to the totals of all players, and does not store
/// whose they are.
/// </summary>
public sealed class FareRequest() : ARBaseRequest(ARRequestType.HOW_PLAYERS_FARE)
{
    public const int Stars = 5;

    /// <summary>Unique id of the report. It is resent until acknowledged, and counted once.</summary>
    public string number = "";

    public int minutes;
    public int battles;
    public int videos;

    /// <summary>How often the game was rated with one star, two stars and so on.</summary>
    public int[] stars = new int[Stars];

    public List<LevelFare> levels = [];

    /// <summary>Counts of analytics events by name.</summary>
    public Dictionary<string, int> events = [];
}

/// <summary>Statistics of a campaign level at one difficulty.</summary>
public sealed class LevelFare
{
    public int level;
    public int difficulty;
    public int tries;
    public int wins;

    /// <summary>Number of first wins, and the total of tries that they took.</summary>
    public int firstWins;
    public int triesOfFirstWins;

    /// <summary>Defeats by wave, first wave first.</summary>
    public int[] ends = [];

    public void Add(LevelFare other)
    {
        tries += other.tries;
        wins += other.wins;
        firstWins += other.firstWins;
        triesOfFirstWins += other.triesOfFirstWins;
        for (int wave = 0; wave < other.ends.Length; wave++)
            Lose(wave, other.ends[wave]);
    }

    public void Lose(int wave, int times = 1)
    {
        if (wave >= ends.Length)
            Array.Resize(ref ends, wave + 1);
        ends[wave] += times;
    }
}
