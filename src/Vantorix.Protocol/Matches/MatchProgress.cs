using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// Progress of a player in a match, reported by his game every second and whenever something changes.
/// </summary>
/// <param name="SequenceNumber">Reports that arrive out of order are ignored.</param>
/// <param name="SecondsFlown">Seconds since the start of the match, up to the loss of the last ship.</param>
/// <param name="Wing">Super wing that was just activated; 0 again after a few seconds.</param>
/// <param name="Drone">Drone that was just activated; 0 again after a few seconds.</param>
/// <param name="Skill">Skill that affects the opponents, as the number of the skin that has it; 0 for none.</param>
/// <param name="IsSkillFrequent">Whether the skill is used more often than usual.</param>
/// <param name="IsGoldenGaugeFull">Whether the gauge of a golden ship is full.</param>
/// <param name="Costume">Costume worn over the skin; 0 for none.</param>
public sealed record MatchProgress(
    [property: JsonPropertyName("n")] int SequenceNumber,
    [property: JsonPropertyName("match")] string MatchId,
    [property: JsonPropertyName("wave")] int Wave,
    [property: JsonPropertyName("second")] double SecondsInWave,
    [property: JsonPropertyName("flown")] double SecondsFlown,
    [property: JsonPropertyName("lives")] int ShipsLeft,
    [property: JsonPropertyName("ship")] int Ship = 0,
    [property: JsonPropertyName("skin")] int Skin = 0,
    [property: JsonPropertyName("evolve")] int EvolveLevel = 0,
    [property: JsonPropertyName("wing")] int Wing = 0,
    [property: JsonPropertyName("drone")] int Drone = 0,
    [property: JsonPropertyName("skill")] int Skill = 0,
    [property: JsonPropertyName("isQuick")] bool IsSkillFrequent = false,
    [property: JsonPropertyName("isGolden")] bool IsGoldenGaugeFull = false,
    [property: JsonPropertyName("costume")] int Costume = 0
)
{
    /// <summary>Key of the progress among the player's values.</summary>
    public const string Key = "run";
}
