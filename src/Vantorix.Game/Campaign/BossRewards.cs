namespace Vantorix.Game;

/// <summary>What the campaign's bosses drop.</summary>
public static class BossRewards
{
    /// <summary>The type of the evolve stone that each boss carries, starting with boss 1.</summary>
    public static readonly int[] StoneKindsByBoss =
    [
        .. GetNumbersBetween(1, 4),
        .. GetNumbersBetween(1, 5),
        .. GetNumbersBetween(1, 6),
        .. GetNumbersBetween(1, 7),
        .. GetNumbersBetween(5, 9),
        .. GetNumbersBetween(6, 10),
        .. GetNumbersBetween(7, 10),
        .. GetNumbersBetween(8, 10),
        .. Enumerable.Repeat(10, 6),
    ];

    static IEnumerable<int> GetNumbersBetween(int first, int last) => Enumerable.Range(first, last - first + 1);

    /// <summary>Medals for each boss, starting with boss 1.</summary>
    public static readonly int[] MedalsByBoss = [.. Enumerable.Range(0, 45).Select(boss => 10 + 2 * boss)];
}
