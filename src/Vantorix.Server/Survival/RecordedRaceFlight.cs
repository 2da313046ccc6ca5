using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// A survival race recorded by the game's own bot: when each wave began, and when the bot lost its only ship. Simulated
/// players replay such flights.
/// </summary>
/// <param name="Quality">Share of the <see cref="HumanFlights"/> that end before this one.</param>
/// <param name="Skill">Name of the skill with which the bot flew.</param>
/// <param name="WaveStartSeconds">Seconds at which the second wave and all later ones began.</param>
sealed record RecordedRaceFlight(double Quality, string Skill, double DefeatSecond, double[] WaveStartSeconds)
{
    /// <summary>
    /// How much the form of the real player counts when a flight is chosen for his opponent, from 0 to 1. The rest is
    /// random.
    /// </summary>
    const double FormWeight = 0.35;

    /// <summary>One simulated player in this many is nearly unbeatable.</summary>
    const int MasterOdds = 30;

    // Even the best flights end between these seconds, so that nobody has to wait for a player who is never defeated.
    const int EarliestEnd = 340;
    const int LatestEnd = 410;

    /// <summary>
    /// Factor for the length of flights in the master league, where players find only equipment that they own.
    /// </summary>
    const double MasterLeagueFactor = 0.8;

    public static readonly RecordedRaceFlight[] All = ReadAll();

    /// <summary>Flights in which the bot has made mistakes, as people do.</summary>
    static readonly RecordedRaceFlight[] HumanFlights = [.. All.Where(static flight => flight.IsHuman)];
    static readonly RecordedRaceFlight[] PerfectFlights = [.. All.Where(static flight => !flight.IsHuman)];

    public bool IsHuman => Skill != "perfect";

    public int GetWave(double second) => 1 + WaveStartSeconds.Count(start => start <= second);

    /// <summary>Returns a flight for one of the opponents of a real player.</summary>
    /// <param name="form">Average quality of the real player's latest flights, from 0 to 1.</param>
    /// <param name="isMaster">Whether the race belongs to the master league.</param>
    public static RecordedRaceFlight PickForOpponent(double form, bool isMaster = false)
    {
        bool isNearlyUnbeatable = Machine.Random.Next(MasterOdds) == 0;
        RecordedRaceFlight flight = isNearlyUnbeatable
            ? Machine.Random.GetItems(PerfectFlights, 1)[0]
            : PickByQuality((1 - FormWeight) * Machine.Random.NextDouble() + FormWeight * form);
        double defeatSecond = Math.Min(flight.DefeatSecond, Machine.Random.Next(EarliestEnd, LatestEnd));
        return flight with { DefeatSecond = defeatSecond * (isMaster ? MasterLeagueFactor : 1) };
    }

    static RecordedRaceFlight PickByQuality(double quality)
    {
        // Flights whose qualities differ by less are equally likely.
        const double Tolerance = 0.04;
        return HumanFlights.MinBy(flight =>
            Math.Abs(flight.Quality - quality) + Tolerance * Machine.Random.NextDouble()
        )!;
    }

    /// <summary>Returns how well a player has flown who has lasted this long, from 0 to 1.</summary>
    public static double CalculateQuality(double second) => CalculateBeatenShare(HumanFlights, second);

    /// <summary>Returns the share of flights that end before this second.</summary>
    public static double CalculateBeatenShare(IReadOnlyCollection<RecordedRaceFlight> flights, double second) =>
        flights.Count(flight => flight.DefeatSecond < second) / (double)flights.Count;

    static double ParseNumber(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    static RecordedRaceFlight[] ReadAll()
    {
        using StreamReader text = new(
            typeof(RecordedRaceFlight).Assembly.GetManifestResourceStream("RaceFlights.txt")!
        );
        return [.. text.ReadToEnd().Split('\n').Where(static line => line.Length > 0 && line[0] != '#').Select(Parse)];
    }

    public static RecordedRaceFlight Parse(string line)
    {
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new(
            Quality: ParseNumber(words[0]),
            Skill: words[1],
            DefeatSecond: ParseNumber(words[2]),
            WaveStartSeconds: [.. words.Skip(3).Select(ParseNumber)]
        );
    }

    public override string ToString()
    {
        IEnumerable<string> waveStarts = WaveStartSeconds.Select(static second =>
            second.ToString("0.0", CultureInfo.InvariantCulture)
        );
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{Quality:0.00} {Skill} {DefeatSecond:0.0} {string.Join(' ', waveStarts)}"
        );
    }
}
