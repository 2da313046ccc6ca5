using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>The waves of a match. The leader's game generates them, and all players fly the same ones.</summary>
public sealed record MatchWaves(
    [property: JsonPropertyName("match")] string MatchId,
    [property: JsonPropertyName("waves")] MatchWave[] Waves
)
{
    /// <summary>Key of the waves among the room's values.</summary>
    public const string Key = "level";
}

/// <summary>
/// A wave or boss of a match. Waves and most bosses come from the campaign. The other bosses, called stand-ins, do not
/// appear there.
/// </summary>
/// <param name="CampaignLevel">Campaign level of the wave or boss. Stand-ins have numbers from 600.</param>
/// <param name="WaveOrDifficulty">Wave of that level, or difficulty of the boss.</param>
/// <param name="StandInPosition">
/// The campaign level of a boss that comes as early as this stand-in: 4 for the first boss of the match, 8 for the
/// second, and so on. 0 for all others. The game does not read it.
/// </param>
/// <param name="StandInSpeedFactor">Speed factor of the stand-in; 0 for all others.</param>
public sealed record MatchWave(
    [property: JsonPropertyName("L")] int CampaignLevel,
    [property: JsonPropertyName("W")] int WaveOrDifficulty,
    [property: JsonPropertyName("B")] bool IsBoss = false,
    [property: JsonPropertyName("H")] float BossHealth = 0,
    [property: JsonPropertyName("O")] int StandInPosition = 0,
    [property: JsonPropertyName("S")] float StandInSpeedFactor = 0
)
{
    const int MaxWaveCount = 100;
    const float MaxBossHealth = 1_000_000;
    const float MaxSpeedFactor = 100;

    /// <summary>Validates waves that another player's game has generated.</summary>
    public static bool AreValid([NotNullWhen(true)] MatchWave?[]? waves) =>
        waves is { Length: > 0 and <= MaxWaveCount } && Array.TrueForAll(waves, IsValid);

    static bool IsValid(MatchWave? wave) =>
        wave
            is {
                CampaignLevel: > 0,
                WaveOrDifficulty: > 0,
                BossHealth: >= 0 and <= MaxBossHealth,
                StandInSpeedFactor: >= 0 and <= MaxSpeedFactor
            }
        && (!wave.IsBoss || wave.BossHealth > 0);
}
