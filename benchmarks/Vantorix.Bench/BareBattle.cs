/// <summary>
/// Lower bound for the cost of a battle: the same number of objects, moved and compared in plain arrays.
/// </summary>
sealed class BareBattle(int shots, int bullets, int enemies, int effects)
{
    readonly Vector2[] shotPositions = CreatePositions(shots);
    readonly Vector2[] bulletPositions = CreatePositions(bullets);
    readonly Vector2[] enemyPositions = CreatePositions(enemies);
    readonly Vector2[] effectPositions = CreatePositions(effects);
    /// <summary>
    /// Its value is not reported; it gives the comparisons a result.
    /// </summary>
    int hits;

    /// <summary>
    /// Scatters objects the same way in each run, X from -3.5 to 3.49 and Y from -6 to 5.99. Index
    /// 10 gives 370 / 100 - 3.5 = 0.2 and 530 / 100 - 6 = -0.7.
    /// </summary>
    static Vector2[] CreatePositions(int count) =>
        [.. Enumerable.Range(0, count).Select(i => new Vector2(i * 37 % 700 / 100f - 3.5f, i * 53 % 1200 / 100f - 6))];

    public double Measure(int updates)
    {
        // A first round whose result is dropped, so that the code is warm for the second.
        BenchReport.MeasureMedianMilliseconds(updates, Step);
        double median = BenchReport.MeasureMedianMilliseconds(updates, Step);
        GC.KeepAlive(hits);
        return median;
    }

    void Step()
    {
        Move(shotPositions, new Vector2(0, 0.15f));
        Move(bulletPositions, new Vector2(0, -0.03f));
        Move(enemyPositions, new Vector2(0.01f, 0));
        Move(effectPositions, new Vector2(0, 0.01f));
        // Tests every pair: 400 shots and 40 enemies make 16,000 comparisons per step.
        foreach (Vector2 shot in shotPositions)
        {
            foreach (Vector2 enemy in enemyPositions)
            {
                Vector2 distance = Vector2.Abs(shot - enemy);
                if (distance.X < 0.5f && distance.Y < 0.5f)
                    hits++;
            }
        }
        // Bullets are compared with one fixed ship position, within a radius of 0.2 (0.04
        // squared).
        foreach (Vector2 bullet in bulletPositions)
        {
            if (Vector2.DistanceSquared(bullet, new Vector2(0, -5)) < 0.04f)
                hits++;
        }
    }

    static void Move(Vector2[] positions, Vector2 offset)
    {
        for (int i = 0; i < positions.Length; i++)
        {
            positions[i] += offset;
            // Wraps around the field's height of 12, so 6.1 becomes -5.9. Offsets are far smaller
            // than that, so one correction is enough.
            if (positions[i].Y > 6)
                positions[i].Y -= 12;
            else if (positions[i].Y < -6)
                positions[i].Y += 12;
        }
    }
}
