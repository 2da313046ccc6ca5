namespace Vantorix.Game;

/// <summary>Which levels of a planet grant evolve stones.</summary>
public static class PlanetStones
{
    public static readonly List<int> FirstKindLevels = [1, 5, 9];
    public static readonly List<int> SecondKindLevels = [3, 7];

    /// <summary>The chance that the last level of a planet drops a stone of the first kind.</summary>
    public static float LastLevelChance = 0.5f;
}
