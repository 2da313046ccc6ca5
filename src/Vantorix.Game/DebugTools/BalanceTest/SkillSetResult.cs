using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>Results of the balance test for one set of skills.</summary>
public sealed record SkillSetResult(
    [property: JsonPropertyName("activeSkills")] int[] ActiveSkills,
    [property: JsonPropertyName("passiveSkills")] int[] PassiveSkills
)
{
    [JsonPropertyName("guns")]
    public List<WeaponResult> WeaponResults { get; } = [];

    [JsonPropertyName("timeouts")]
    public int TimeoutCount { get; set; }

    public override string ToString()
    {
        string durations = string.Join(
            '\t',
            WeaponResults.Select(static weapon => WeaponResult.FormatSeconds(weapon.TotalSeconds))
        );
        string total = WeaponResult.FormatSeconds(WeaponResults.Sum(static weapon => weapon.TotalSeconds));
        string timeoutLine = TimeoutCount > 0 ? $"\nTimeouts: {TimeoutCount}" : "";
        return $"{string.Join("\n\n", WeaponResults)}\n\nGuns dur: \t{durations}\nTotal: {total}{timeoutLine}";
    }
}

/// <summary>Results of a run with one weapon, and the skills that the ship had at its end.</summary>
public sealed record WeaponResult([property: JsonPropertyName("gun")] int WeaponNumber)
{
    [JsonPropertyName("waves")]
    public List<WaveResult> WaveResults { get; } = [];

    [JsonPropertyName("aSkills")]
    public TestedSkill[] ActiveSkills { get; set; } = [];

    [JsonPropertyName("pSkills")]
    public TestedSkill[] PassiveSkills { get; set; } = [];

    [JsonPropertyName("hits")]
    public int HitCount { get; set; }

    internal float TotalSeconds => WaveResults.Sum(static wave => wave.Seconds);

    internal static string FormatSeconds(float value) => value.ToString("0.00", CultureInfo.InvariantCulture);

    public override string ToString() =>
        $"Gun {WeaponNumber}: {FormatSeconds(TotalSeconds)}\n"
        + $"  {string.Join("\n  ", WaveResults)}\n"
        + $"Hits: {HitCount}\n"
        + "Skills:\n"
        + $"  Active: {string.Join(", ", ActiveSkills)}\n"
        + $"  Passive: {string.Join(", ", PassiveSkills)}";
}

/// <param name="Number">The number of the wave.</param>
/// <param name="Seconds">Duration in seconds of game time.</param>
/// <param name="ChosenSkills">Skills that the bot has chosen during the wave. Empty if there were none.</param>
public sealed record WaveResult(
    [property: JsonPropertyName("index")] int Number,
    [property: JsonPropertyName("name")] string Name,
    [property: JsonPropertyName("dur")] float Seconds,
    [property: JsonPropertyName("skill")] string ChosenSkills
)
{
    public override string ToString() =>
        $"Wave {Number}: {Name}, {WeaponResult.FormatSeconds(Seconds)}{(ChosenSkills == "" ? "" : ", " + ChosenSkills)}";
}

public sealed record TestedSkill(
    [property: JsonPropertyName("name")] string Name,
    [property: JsonPropertyName("level")] int Level
)
{
    public override string ToString() => $"{Name} ({Level})";
}
