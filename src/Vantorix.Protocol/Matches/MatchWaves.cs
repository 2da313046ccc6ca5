using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>The waves of a match. The leader's game generates them, and all players fly the same ones.</summary>
/// <param name="MatchId">Id of the match.</param>
public sealed record MatchWaves(
    [property: JsonPropertyName("match")] string MatchId,
    [property: JsonPropertyName("waves")] MatchWave[] Waves
)
{
    /// <summary>Key of the level among the room's values.</summary>
    public const string Key = "level";
}

/// <param name="CampaignLevel">Campaign level of the wave or boss. Stand-in bosses have numbers from 600.</param>
/// <param name="WaveOrDifficulty">Wave of that level, or difficulty of the boss.</param>
/// <param name="IsBoss">Whether this is a boss.</param>
/// <param name="BossHp">Health of the boss.</param>
/// <param name="StandInPosition">Position of a stand-in boss among the bosses of the match, times four; 0 for all others.</param>
/// <param name="StandInSpeedFactor">Speed factor of a stand-in boss; 0 for all others.</param>
public sealed record MatchWave(
    [property: JsonPropertyName("L")] int CampaignLevel,
    [property: JsonPropertyName("W")] int WaveOrDifficulty,
    [property: JsonPropertyName("B")] bool IsBoss = false,
    [property: JsonPropertyName("H")] float BossHp = 0,
    [property: JsonPropertyName("O")] int StandInPosition = 0,
    [property: JsonPropertyName("S")] float StandInSpeedFactor = 0
)
{
    const int MaxWaveCount = 100;

    /// <summary>Validates waves that another player's game has generated.</summary>
    public static bool AreValid([NotNullWhen(true)] MatchWave?[]? waves) =>
        waves is { Length: > 0 and <= MaxWaveCount }
        && Array.TrueForAll(
            waves,
            static wave =>
                wave
                    is {
                        CampaignLevel: > 0,
                        WaveOrDifficulty: > 0,
                        BossHp: >= 0 and <= MaxWaveCount * MaxWaveCount * MaxWaveCount,
                        StandInSpeedFactor: >= 0 and <= MaxWaveCount
                    }
                && (!wave.IsBoss || wave.BossHp > 0)
        );
}
