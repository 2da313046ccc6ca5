namespace Vantorix.Game;

/// <summary>The eight flight patterns of mini waves, with ten enemies each.</summary>
static class MiniWavePaths
{
    const int EnemyCount = 10;
    const int HalfCount = EnemyCount / 2;

    /// <summary>The first wave in which enemies may come from below or from the sides.</summary>
    const int FirstWarnedWave = 9;
    const float WarningSeconds = 1.3f;

    /// <param name="Weight">How often the pattern is drawn, compared with the others.</param>
    /// <param name="Path">Returns the path of an enemy, given its index and the x position of the group.</param>
    /// <param name="Delay">Returns the seconds until an enemy starts, given its index.</param>
    /// <param name="MaxGroupX">How far the x position of the group can be from the middle.</param>
    /// <param name="Warnings">Where signs warn the player before enemies come from an unusual side.</param>
    sealed record Pattern(
        float Weight,
        Func<int, float, Vector2[]> Path,
        Func<int, float> Delay,
        float MaxGroupX = 0,
        bool IsCurved = false,
        Vector2[]? Warnings = null
    );

    /// <summary>Two rows of five fly straight down together.</summary>
    static readonly Pattern Flock = new(
        Weight: 15,
        Path: static (i, groupX) =>
        {
            int row = i / HalfCount;
            int column = i % HalfCount;
            float leftColumnX = groupX - 1.5f;
            float x = leftColumnX + 0.5f * column;
            return CreateStraightPath(x, 10.5f - 0.5f * row, x, -8 - 0.5f * row);
        },
        Delay: static _ => GameRandom.Range(0, 0.2f),
        MaxGroupX: 2
    );

    /// <summary>One after the other flies straight down, each in a random place.</summary>
    static readonly Pattern Rain = new(
        Weight: 20,
        Path: static (_, _) =>
        {
            float x = GameRandom.Range(-3.7f, 3.7f);
            return CreateStraightPath(x, 8, x, -7.5f);
        },
        Delay: GetRowDelay
    );

    /// <summary>All fly up at once, from the lower corners and from the middle.</summary>
    static readonly Pattern FromBelow = new(
        Weight: 5,
        Path: CreatePathFromBelow,
        Delay: GetWarnedDelay,
        Warnings: [new(-2.5f, -5.5f), new(0, -5.5f), new(2.5f, -5.5f)]
    );

    /// <summary>Five fly from each side to the other, at different heights.</summary>
    static readonly Pattern FromBothSides = new(
        Weight: 5,
        Path: static (i, _) =>
        {
            if (i < HalfCount)
                return CreateStraightPath(4.5f, 1.5f * i - 5.8f, -4.5f, 1.5f * i - 5.8f);
            int number = i - HalfCount;
            return CreateStraightPath(-4.5f, 1.5f * number - 5.05f, 4.5f, 1.5f * number - 5.05f);
        },
        Delay: GetWarnedDelay,
        Warnings: [new(-2.5f, -2.5f), new(2.5f, -2.5f)]
    );

    /// <summary>Two lines come from the upper corners and cross in the middle.</summary>
    static readonly Pattern Cross = new(
        Weight: 20,
        Path: static (i, _) => i < HalfCount ? CreateStraightPath(-4, 7, 4, -7) : CreateStraightPath(4, 7, -4, -7),
        Delay: GetTwoLinesDelay
    );

    /// <summary>Two lines wind around each other.</summary>
    static readonly Pattern Braid = new(
        Weight: 10,
        Path: static (i, groupX) => CreateZigzagPath(groupX, i < HalfCount ? 1 : -1),
        Delay: GetTwoLinesDelay,
        MaxGroupX: 2.1f,
        IsCurved: true
    );

    /// <summary>One line draws a star.</summary>
    static readonly Pattern Star = new(
        Weight: 10,
        Path: static (_, _) =>
            [new(0, 7), new(0, 2), new(2, -3), new(-3, 0), new(3, 0), new(-2, -3), new(0, 2), new(0, -8)],
        Delay: GetRowDelay
    );

    /// <summary>One after the other staggers down, each in a random place.</summary>
    static readonly Pattern Stagger = new(
        Weight: 15,
        Path: static (_, _) =>
        {
            float x = GameRandom.Range(-3f, 3f);
            return
            [
                new(x, 8),
                new(x + 0.5f, 5),
                new(x - 0.5f, 2),
                new(x + 0.5f, -1),
                new(x - 0.5f, -4),
                new(x + 0.5f, -7),
            ];
        },
        Delay: GetRowDelay
    );

    static readonly Pattern[] Patterns = [Flock, Rain, FromBelow, FromBothSides, Cross, Braid, Star, Stagger];

    static readonly float[] Weights = [.. Patterns.Select(static pattern => pattern.Weight)];

    /// <summary>Draws a pattern, and returns the flights of its ten enemies.</summary>
    public static FlightData[] CreateFlights(int wave, float seconds)
    {
        Pattern pattern = Patterns[PickPatternIndex()];
        if (wave < FirstWarnedWave && pattern.Warnings != null)
            pattern = Flock;
        float groupX = GameRandom.Range(-pattern.MaxGroupX, pattern.MaxGroupX);
        FlightData[] flights = new FlightData[EnemyCount];
        for (int i = 0; i < EnemyCount; i++)
        {
            flights[i] = new()
            {
                EntryPoints = pattern.Path(i, groupX),
                SpawnDelay = pattern.Delay(i),
                EntrySeconds = seconds,
                IsCurve = pattern.IsCurved,
            };
        }
        if (pattern.Warnings != null)
            ShowWarnings(pattern.Warnings);
        return flights;
    }

    static int PickPatternIndex()
    {
        if (BalanceTest.RunningOptions is { FixedPathIndex: >= 0 and var fixedIndex })
            return Math.Min(fixedIndex, Patterns.Length - 1);
        return UniverseXRandom.PickWeightedIndex(Weights);
    }

    static void ShowWarnings(Vector2[] positions)
    {
        SoundManager.Instance.PlayEffect("warning", 0.7f);
        foreach (Vector2 position in positions)
            Pools.Despawn(Pools.Spawn("UniverseX/DangerWarning", position), WarningSeconds);
    }

    static Vector2[] CreateStraightPath(float x1, float y1, float x2, float y2) => [new(x1, y1), new(x2, y2)];

    /// <param name="side">1 to turn to the right first, -1 to turn to the left.</param>
    static Vector2[] CreateZigzagPath(float x, float side) =>
        [new(x, 9), new(x + side, 3), new(x - side, -3), new(x + side, -9), new(x - side, -15)];

    /// <summary>
    /// Three enemies fly up diagonally from the lower left corner, three from the right one, and four straight up from
    /// the middle. Those of a group fly in line, each a bit further back.
    /// </summary>
    static Vector2[] CreatePathFromBelow(int i, float groupX)
    {
        const int PerCorner = 3;
        int group = Math.Min(i / PerCorner, 2);
        int distance = i - group * PerCorner;
        return group switch
        {
            0 => CreateStraightPath(-4 - distance, -8 - distance, 15 - distance, 19 - distance),
            1 => CreateStraightPath(4 + distance, -8 - distance, -15 + distance, 19 - distance),
            _ => CreateStraightPath(0, -8 - distance, 0, 19 - distance),
        };
    }

    /// <summary>The enemies follow each other in one line.</summary>
    static float GetRowDelay(int i) => 0.2f * i;

    /// <summary>The player has a second to react to the warning.</summary>
    static float GetWarnedDelay(int i) => 1;

    /// <summary>The enemies follow each other in two lines, which start almost together.</summary>
    static float GetTwoLinesDelay(int i) => i < HalfCount ? 0.1f + 0.15f * i : 0.15f * (i - HalfCount);
}
