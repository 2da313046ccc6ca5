using System.Diagnostics.CodeAnalysis;

namespace Vantorix.Protocol;

/// <summary>The waves that all of a match fly, as the leader's game has drawn them.</summary>
/// <param name="match">Which match it belongs to.</param>
public sealed record MatchLevel(string match, PvPLevelData[] waves)
{
    /// <summary>Under this name it stands in the room.</summary>
    public const string Key = "level";
}

/// <param name="L">A campaign level, or its boss.</param>
/// <param name="W">The wave of that level, or how hard the boss is.</param>
/// <param name="B">Whether it is a boss.</param>
/// <param name="H">The boss's health.</param>
/// <param name="O">The place of a boss that stands in for another.</param>
/// <param name="S">How fast that one is.</param>
public sealed record PvPLevelData(int L, int W, bool B = false, float H = 0, int O = 0, float S = 0)
{
    const int Most = 100;

    /// <summary>What another game has drawn must not harm those who fly it.</summary>
    public static bool AreSound([NotNullWhen(true)] PvPLevelData?[]? waves) =>
        waves is { Length: > 0 and <= Most } && Array.TrueForAll(waves, static wave => wave is { L: > 0, W: > 0, H: >= 0 and <= Most * Most * Most, S: >= 0 and <= Most } && (!wave.B || wave.H > 0));
}
