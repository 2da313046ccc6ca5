using System.Globalization;

namespace Vantorix.Server;

/// <summary>A survival race that the game's own bot has flown: when each wave began, and when its only ship was lost.</summary>
/// <param name="Rank">The share of those with human failings that it outlives.</param>
/// <param name="Waves">The seconds at which the second wave and all later ones began.</param>
sealed record RaceFlight(double Rank, string Skill, double Falls, double[] Waves)
{
    /// <summary>So much of a field flies about like the player for whom it is drawn; the rest is as good and as bad as flights are.</summary>
    const double Likeness = 0.35;

    /// <summary>One in so many is hardly to be beaten.</summary>
    const int Masters = 30;

    /// <summary>Seconds after which even the best of them fail: nobody shall have to wait for one who never does.</summary>
    const int FailsFrom = 340, FailsBy = 410;

    /// <summary>In the master league everybody is only lent what he owns, and flies so much shorter.</summary>
    const double InMasterLeague = 0.8;

    public static readonly RaceFlight[] All = Read();

    static readonly RaceFlight[] Humans = [.. All.Where(static flight => flight.IsHuman)], Best = [.. All.Where(static flight => !flight.IsHuman)];

    public bool IsHuman => Skill != "perfect";

    public int WaveAt(double second) => 1 + Waves.Count(begun => begun <= second);

    static RaceFlight Near(double rank) => Humans.MinBy(flight => Math.Abs(flight.Rank - rank) + 0.04 * Random.Shared.NextDouble())!;

    /// <summary>Somebody for the field of a player who flies like that.</summary>
    public static RaceFlight For(double form, bool isMaster = false)
    {
        RaceFlight flight = Random.Shared.Next(Masters) == 0 ? Random.Shared.GetItems(Best, 1)[0] : Near(Random.Shared.NextDouble() * (1 - Likeness) + form * Likeness);
        return flight with { Falls = Math.Min(flight.Falls, Random.Shared.Next(FailsFrom, FailsBy)) * (isMaster ? InMasterLeague : 1) };
    }

    public static double RankOf(double second) => RankAmong(Humans, second);

    /// <summary>The share of flights that end sooner.</summary>
    public static double RankAmong(IReadOnlyCollection<RaceFlight> flights, double second) => flights.Count(flight => flight.Falls < second) / (double)flights.Count;

    static double Number(string word) => double.Parse(word, CultureInfo.InvariantCulture);

    static RaceFlight[] Read()
    {
        using StreamReader text = new(typeof(RaceFlight).Assembly.GetManifestResourceStream("RaceFlights.txt")!);
        return [.. text.ReadToEnd().Split('\n').Where(static line => line.Length > 0 && line[0] != '#').Select(Parse)];
    }

    public static RaceFlight Parse(string line)
    {
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new(Number(words[0]), words[1], Number(words[2]), [.. words[3..].Select(Number)]);
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Rank:0.00} {Skill} {Falls:0.0} {string.Join(' ', Waves.Select(static second => second.ToString("0.0", CultureInfo.InvariantCulture)))}");
}
