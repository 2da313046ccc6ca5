using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Results of the balance test for one set of skills. The names of the properties appear in the result files.
/// </summary>
public sealed record UXAT_Result(int[] activeSkills, int[] passiveSkills)
{
    public List<UXAT_Gun> guns { get; } = [];
    public int timeouts { get; set; }

    public override string ToString()
    {
        string durations = string.Join('\t', guns.Select(static gun => UXAT_Gun.Seconds(gun.Duration)));
        string total = UXAT_Gun.Seconds(guns.Sum(static gun => gun.Duration));
        string timeoutLine = timeouts > 0 ? $"\nTimeouts: {timeouts}" : "";
        return $"{string.Join("\n\n", guns)}\n\nGuns dur: \t{durations}\nTotal: {total}{timeoutLine}";
    }
}

/// <summary>Results of a run with one weapon.</summary>
public sealed record UXAT_Gun(int gun)
{
    public List<UXAT_Wave> waves { get; } = [];
    public UXAT_Skill[] aSkills { get; set; } = [];
    public UXAT_Skill[] pSkills { get; set; } = [];
    public int hits { get; set; }

    internal float Duration => waves.Sum(static wave => wave.dur);

    internal static string Seconds(float value) => value.ToString("0.00", CultureInfo.InvariantCulture);

    public override string ToString() =>
        $"Gun {gun}: {Seconds(Duration)}\n"
        + $"  {string.Join("\n  ", waves)}\n"
        + $"Hits: {hits}\n"
        + "Skills:\n"
        + $"  Active: {string.Join(", ", aSkills)}\n"
        + $"  Passive: {string.Join(", ", pSkills)}";
}

/// <param name="dur">Duration in seconds of game time.</param>
/// <param name="skill">Cards taken during the wave.</param>
public sealed record UXAT_Wave(int index, string name, float dur, string skill)
{
    public override string ToString() =>
        $"Wave {index}: {name}, {UXAT_Gun.Seconds(dur)}{(skill == "" ? "" : ", " + skill)}";
}

public sealed record UXAT_Skill(string name, int level)
{
    public override string ToString() => $"{name} ({level})";
}
