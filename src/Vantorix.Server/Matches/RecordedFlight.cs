using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// A match recorded by the game's own bot. Simulated players replay such flights. Each is stored as a line of text with
/// the values below, such as "0.40 0.31 12 greedy 2@20 *2@27 /5@64".
/// </summary>
/// <param name="Quality">Share of the other flights that it beats if every player has three ships.</param>
/// <param name="QualityWithOneShip">Share of the other flights that it beats if every player has one ship.</param>
/// <param name="Level">Campaign level of a player who owns the ships with which it was flown.</param>
/// <param name="Skill">Name of the skill with which the bot flew.</param>
/// <param name="Steps">Everything that happened, in this order.</param>
sealed record RecordedFlight(
    double Quality,
    double QualityWithOneShip,
    int Level,
    string Skill,
    RecordedFlight.Step[] Steps
)
{
    public enum StepKind
    {
        /// <summary>A wave began. Its number is the value. In the text, 7@112 is wave 7 after 112 seconds.</summary>
        NewWave,

        /// <summary>A ship was lost. The value is the number of ships that were left, as in *2@130.</summary>
        LostShip,

        /// <summary>The player changed to another ship. Its number is the value, as in /5@64.</summary>
        NewShip,
    }

    public readonly record struct Step(StepKind Kind, int Value, double Second);

    const char LostShipMark = '*';
    const char NewShipMark = '/';

    static readonly RecordedFlight[] All = ReadAll();

    /// <summary>
    /// Flight of a new player's very first opponent. He leads for a while, then loses ship after ship, so that the
    /// match is decided after little more than a minute.
    /// </summary>
    public static readonly RecordedFlight FirstOpponent = Parse("0 0 12 script 2@14 3@29 *2@36 4@47 *1@55 *0@66");

    /// <summary>Returns the flights recorded with the ships of a player who has reached about this level.</summary>
    public static IEnumerable<RecordedFlight> FindByLevel(int level)
    {
        int nearestLevel = All.MinBy(flight => Math.Abs(flight.Level - level))!.Level;
        return All.Where(flight => flight.Level == nearestLevel);
    }

    /// <summary>Returns a flight of about the wanted quality, sometimes better and sometimes worse.</summary>
    public static RecordedFlight PickByQuality(double quality, int level, int ships)
    {
        const double StandardDeviation = 0.12;
        // Flights whose qualities differ by less are equally likely.
        const double Tolerance = 0.05;
        // A normally distributed random number.
        double normal =
            Math.Sqrt(-2 * Math.Log(1 - Machine.Random.NextDouble()))
            * Math.Cos(2 * Math.PI * Machine.Random.NextDouble());
        double wantedQuality = Math.Clamp(quality + StandardDeviation * normal, 0, 1);
        return FindByLevel(level)
            .Where(flight => flight.IsLongEnough(ships))
            .MinBy(flight =>
                Math.Abs(flight.GetQuality(ships) - wantedQuality) + Tolerance * Machine.Random.NextDouble()
            )!;
    }

    double GetQuality(int ships) => ships == 1 ? QualityWithOneShip : Quality;

    /// <summary>
    /// Whether a match against this flight would last long enough. With a single ship, the first loss ends the match.
    /// </summary>
    bool IsLongEnough(int ships)
    {
        const double MinSeconds = 40;
        int firstLoss = Array.FindIndex(Steps, static step => step.Kind == StepKind.LostShip);
        return ships > 1 || firstLoss < 0 || Steps[firstLoss].Second >= MinSeconds;
    }

    /// <summary>
    /// Returns the share of recorded flights that end behind a player with this progress. If he has lost all ships, the
    /// others still have some time to overtake him.
    /// </summary>
    public static double CalculateQuality(MatchProgress progress, int ships, int level)
    {
        double matchEnd = progress.SecondsFlown + (progress.ShipsLeft > 0 ? 0 : MatchRules.SecondsToOvertake);
        bool IsBehind(RecordedFlight flight)
        {
            RankedPlayer player = new(Number: 1, Team: 0, progress);
            RankedPlayer opponent = new(Number: 2, Team: 1, flight.GetProgress(matchEnd, ships, progress));
            return MatchRules.Judge([player, opponent], matchEnd).Ranking[0] == player.Number;
        }
        return FindByLevel(level).Average(flight => IsBehind(flight) ? 1.0 : 0);
    }

    static RecordedFlight[] ReadAll()
    {
        using StreamReader text = new(typeof(RecordedFlight).Assembly.GetManifestResourceStream("Flights.txt")!);
        return [.. text.ReadToEnd().Split('\n').Where(static line => line.Length > 0 && line[0] != '#').Select(Parse)];
    }

    static double ParseNumber(string word) => double.Parse(word, CultureInfo.InvariantCulture);

    public static RecordedFlight Parse(string line)
    {
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new(
            Quality: ParseNumber(words[0]),
            QualityWithOneShip: ParseNumber(words[1]),
            Level: (int)ParseNumber(words[2]),
            Skill: words[3],
            Steps: [.. words.Skip(4).Select(ParseStep)]
        );
    }

    static Step ParseStep(string word)
    {
        StepKind kind = word[0] switch
        {
            LostShipMark => StepKind.LostShip,
            NewShipMark => StepKind.NewShip,
            _ => StepKind.NewWave,
        };
        string[] valueAndSecond = word.TrimStart(LostShipMark, NewShipMark).Split('@');
        return new(kind, (int)ParseNumber(valueAndSecond[0]), ParseNumber(valueAndSecond[1]));
    }

    public override string ToString()
    {
        string steps = string.Join(' ', Steps.Select(FormatStep));
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{Quality:0.00} {QualityWithOneShip:0.00} {Level} {Skill} {steps}"
        );
    }

    static string FormatStep(Step step)
    {
        string mark = step.Kind switch
        {
            StepKind.LostShip => LostShipMark.ToString(),
            StepKind.NewShip => NewShipMark.ToString(),
            _ => "",
        };
        return string.Create(CultureInfo.InvariantCulture, $"{mark}{step.Value}@{step.Second}");
    }

    /// <summary>Returns how far the flight is at that second, as a player's game would report it.</summary>
    /// <param name="ships">Number of ships that every player has in this match.</param>
    /// <param name="basis">
    /// What this flight does not know is copied from here. Usually this is the player's last report.
    /// </param>
    public MatchProgress GetProgress(double second, int ships, MatchProgress basis)
    {
        int wave = 1;
        double waveStart = 0;
        int shipsLeft = ships;
        int currentShip = basis.Ship;
        double secondsFlown = second;
        foreach (Step step in Steps)
        {
            if (step.Second > second || shipsLeft <= 0)
                break;
            switch (step.Kind)
            {
                case StepKind.LostShip:
                    shipsLeft--;
                    if (shipsLeft <= 0)
                        secondsFlown = step.Second;
                    break;
                case StepKind.NewShip:
                    currentShip = step.Value;
                    break;
                case StepKind.NewWave:
                    wave = step.Value;
                    waveStart = step.Second;
                    break;
            }
        }
        return basis with
        {
            SequenceNumber = basis.SequenceNumber + 1,
            Wave = wave,
            SecondsInWave = Math.Round(secondsFlown - waveStart, 2),
            SecondsFlown = Math.Round(secondsFlown, 2),
            ShipsLeft = shipsLeft,
            Ship = currentShip,
        };
    }
}
