namespace Vantorix.Game;

/// <summary>What the campaign's bosses drop.</summary>
public static class BossRewards
{
    /// <summary>By boss, starting with boss 1.</summary>
    static readonly int[] StoneKinds =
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

    /// <summary>Returns the type of the evolve stone that a boss carries.</summary>
    public static int GetStoneKind(int boss) => StoneKinds[Math.Clamp(boss, 1, StoneKinds.Length) - 1];
}
