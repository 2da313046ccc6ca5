namespace Vantorix.Game;

/// <summary>The eight flight patterns of mini waves, with ten enemies each.</summary>
static class MiniWavePaths
{
    const int EnemyCount = MiniWaveSpawner.EnemyCount;
    const int HalfCount = EnemyCount / 2;

    /// <summary>Index of the first wave in which enemies may come from below or from the sides.</summary>
    const int FirstWarnedWave = 8;

    /// <param name="Path">
    /// Returns the points of an enemy's path, given its index and the x position drawn for the whole group.
    /// </param>
    /// <param name="Delay">Returns the seconds until an enemy starts, given its index.</param>
    sealed record Pattern(
        float Weight,
        Func<int, float, Vector2[]> Path,
        Func<int, float> Delay,
        float AnyX = 0,
        bool IsCurved = false,
        Vector2[]? Warnings = null
    );

    static readonly Pattern Flock = new(
        15,
        static (i, x) =>
            Straight(
                x + 0.5f * (i % HalfCount),
                10.5f - 0.5f * (i / HalfCount),
                x + 0.5f * (i % HalfCount),
                -8 - 0.5f * (i / HalfCount)
            ),
        static _ => GameRandom.Range(0, 0.2f),
        2
    );

    static readonly Pattern[] Patterns =
    [
        Flock,
        new(
            20,
            static (_, _) =>
            {
                float x = GameRandom.Range(-3.7f, 3.7f);
                return Straight(x, 8, x, -7.5f);
            },
            RowDelay
        ),
        new(5, Diagonal, WarnedDelay, Warnings: [new(-2.5f, -5.5f), new(0, -5.5f), new(2.5f, -5.5f)]),
        new(
            5,
            static (i, _) =>
                i < HalfCount
                    ? Straight(4.5f, 1.5f * i - 5.8f, -4.5f, 1.5f * i - 5.8f)
                    : Straight(-4.5f, 1.5f * (i - HalfCount) - 5.05f, 4.5f, 1.5f * (i - HalfCount) - 5.05f),
            WarnedDelay,
            Warnings: [new(-2.5f, -2.5f), new(2.5f, -2.5f)]
        ),
        new(20, static (i, _) => i < HalfCount ? Straight(-4, 7, 4, -7) : Straight(4, 7, -4, -7), BraidDelay),
        new(10, static (i, x) => i < HalfCount ? Zigzag(x, 1) : Zigzag(x, -1), BraidDelay, 2.1f, IsCurved: true),
        new(
            10,
            static (_, _) =>
                [new(0, 7), new(0, 2), new(2, -3), new(-3, 0), new(3, 0), new(-2, -3), new(0, 2), new(0, -8)],
            RowDelay
        ),
        new(
            15,
            static (_, _) =>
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
            RowDelay
        ),
    ];

    static readonly float[] Weights = [.. Patterns.Select(static pattern => pattern.Weight)];

    static Vector2[] Straight(float x1, float y1, float x2, float y2) => [new(x1, y1), new(x2, y2)];

    static Vector2[] Zigzag(float x, float side) =>
        [new(x, 9), new(x + side, 3), new(x - side, -3), new(x + side, -9), new(x - side, -15)];

    /// <summary>Three enemies come from each of the lower corners, and four from the middle.</summary>
    static Vector2[] Diagonal(int i, float x) =>
        (i / 3) switch
        {
            0 => Straight(-4 - i, -8 - i, 15 - i, 19 - i),
            1 => Straight(4 + i % 3, -8 - i % 3, -15 + i % 3, 19 - i % 3),
            _ => Straight(0, -8 - (i - 6), 0, 19 - (i - 6)),
        };

    static float RowDelay(int i) => 0.2f * i;

    static float WarnedDelay(int i) => 1;

    static float BraidDelay(int i) => i < HalfCount ? 0.1f + 0.15f * i : 0.15f * (i - HalfCount);

    public static void CreatePaths(int waveIndex, float seconds, List<FlightData> flights)
    {
        int index = BalanceTest.RunningOptions is { FixedPathIndex: >= 0 and var wanted }
            ? Math.Min(wanted, Patterns.Length - 1)
            : UniverseXRandom.WeightedIndex(Weights);
        Pattern pattern = Patterns[index];
        if (waveIndex < FirstWarnedWave && pattern.Warnings != null)
            pattern = Flock;
        float x = GameRandom.Range(-pattern.AnyX, pattern.AnyX) - (pattern == Flock ? 1.5f : 0);
        flights.Clear();
        for (int i = 0; i < EnemyCount; i++)
            flights.Add(
                new FlightData
                {
                    EntryPoints = pattern.Path(i, x),
                    SpawnDelay = pattern.Delay(i),
                    EntrySeconds = seconds,
                    IsCurve = pattern.IsCurved,
                }
            );
        if (pattern.Warnings != null)
            SoundManager.Instance.PlayEffect("warning", 0.7f);
        foreach (Vector2 position in pattern.Warnings ?? [])
            Pools.Despawn(Pools.Spawn("UniverseX/DangerNoti", position), 1.3f);
    }
}
