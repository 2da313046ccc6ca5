using System.Diagnostics.CodeAnalysis;

namespace Vantorix.Protocol;

/// <summary>The waves of a match. The leader's game generates them, and all players fly the same ones.</summary>
/// <param name="match">Id of the match.</param>
public sealed record MatchLevel(string match, PvPLevelData[] waves)
{
    /// <summary>Key of the level among the room's values.</summary>
    public const string Key = "level";
}

/// <param name="L">Campaign level of the wave or boss. Stand-in bosses have numbers from 600.</param>
/// <param name="W">Wave of that level, or difficulty of the boss.</param>
/// <param name="B">Whether this is a boss.</param>
/// <param name="H">Health of the boss.</param>
/// <param name="O">Position of a stand-in boss among the bosses of the match, times four; 0 for all others.</param>
/// <param name="S">Speed factor of a stand-in boss; 0 for all others.</param>
public sealed record PvPLevelData(int L, int W, bool B = false, float H = 0, int O = 0, float S = 0)
{
    const int Most = 100;

    /// <summary>Validates waves that another player's game has generated.</summary>
    public static bool AreSound([NotNullWhen(true)] PvPLevelData?[]? waves) =>
        waves is { Length: > 0 and <= Most }
        && Array.TrueForAll(
            waves,
            static wave =>
                wave is { L: > 0, W: > 0, H: >= 0 and <= Most * Most * Most, S: >= 0 and <= Most }
                && (!wave.B || wave.H > 0)
        );
}
