namespace Vantorix.Protocol;

/// <summary>What has been done since the last one, summed up. The server adds it to what all others have told, and keeps nobody's name with it.</summary>
public sealed class FareRequest() : ARBaseRequest(ARRequestType.HOW_PLAYERS_FARE)
{
    public const int Stars = 5;

    /// <summary>It is told until the server has heard it, and counts once.</summary>
    public string number = "";

    public int minutes, battles, videos;

    /// <summary>How often the game was given one star, two stars and so on.</summary>
    public int[] stars = new int[Stars];

    public List<LevelFare> levels = [];

    /// <summary>What features tell of themselves, and how often.</summary>
    public Dictionary<string, int> events = [];
}

/// <summary>How a campaign level went at one difficulty.</summary>
public sealed class LevelFare
{
    public int level, difficulty, tries, wins;

    /// <summary>First wins, and the tries that all of them together have taken.</summary>
    public int firstWins, triesOfFirstWins;

    /// <summary>Defeats by wave, from the first on.</summary>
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
