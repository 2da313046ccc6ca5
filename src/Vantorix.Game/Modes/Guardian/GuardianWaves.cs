namespace Vantorix.Game;

/// <summary>How enemies come down on the nexus.</summary>
public enum GuardianWave { RAIN, TWISTMID, TWISTLEFT, TWISTRIGHT, TWISTRAIN, ZIGZAG, SNAKE }

/// <summary>The waves of the guardian's levels: streams that wind down the field, and rain between them.</summary>
public static class GuardianWaves
{
    const float RainSide = 3.2f, RainTop = 8, RainEnd = -7.5f, RainSeconds = 8.5f, RainGap = 0.6f;
    const float TwistTop = 9, TwistStep = 6, TwistSeconds = 13, TwistGap = 0.3f, TwistBetween = 2.4f, TwistSide = 2.1f;
    const int TwistCopies = 5, FewestWaves = 7;

    const float ZigzagSeconds = 12, SnakeSeconds = 17, StreamGap = 0.55f;

    /// <summary>From side to side in straight lines, and in wide bends.</summary>
    static readonly Vector2[] Corners = [new(-3, 8), new(3, 5), new(-3, 2), new(3, -1), new(0, -7.5f)],
        Coils = [new(-2.8f, 8), new(-2.8f, 4.6f), new(2.8f, 4.2f), new(2.8f, 1.4f), new(-2.8f, 1), new(-2.8f, -2), new(0, -7.5f)];

    static readonly GuardianWave[] Order =
        [GuardianWave.RAIN, GuardianWave.TWISTMID, GuardianWave.TWISTLEFT, GuardianWave.ZIGZAG, GuardianWave.TWISTRIGHT, GuardianWave.TWISTRAIN, GuardianWave.SNAKE];

    public static int CountOf(int level) => FewestWaves + level / 2;

    /// <summary>Waves count from 1.</summary>
    public static WaveData Wave(int level, int wave)
    {
        Random chance = new(level * 100 + wave);
        WaveData made = new();
        GuardianWave kind = Order[(level + wave - 2) % Order.Length];
        if (kind is GuardianWave.RAIN or GuardianWave.TWISTRAIN)
            AddRain(made, 5 + wave / 2 + level / 2, chance);
        if (kind == GuardianWave.ZIGZAG)
            AddStream(made, Corners, ZigzagSeconds, 8 + level / 2, isCurved: false);
        else if (kind == GuardianWave.SNAKE)
            AddStream(made, Coils, SnakeSeconds, 10 + level / 2, isCurved: true);
        else if (kind != GuardianWave.RAIN)
            AddTwist(made, kind switch { GuardianWave.TWISTLEFT => -TwistSide, GuardianWave.TWISTRIGHT => TwistSide, _ => 0 });
        // The strength of the campaign where the level opens, and on from there.
        float health = LevelLibrary.Strength(GuardianManager.FirstLevel + 4 * (level - 1), wave);
        for (int i = 0; i < made.Flights.Count; i++)
        {
            made.Enemies.Add(new EnemyObject
            {
                hp = (int)health,
                typeEnemy = (level + wave) % 8,
                isFire = chance.Next(5) < 2,
                isLoop = true,
                timeLoop = 3,
                delayStartFire = 1 + 2 * chance.NextSingle(),
                speedBullet = 3.4f,
            });
        }
        return made;
    }

    static void AddRain(WaveData wave, int drops, Random chance)
    {
        for (int i = 0; i < drops; i++)
        {
            float x = RainSide * (2 * chance.NextSingle() - 1);
            Add(wave, [new(x, RainTop), new(x, RainEnd)], RainSeconds, i * RainGap);
        }
    }

    /// <summary>Half of them from each side, in turn.</summary>
    static void AddStream(WaveData wave, Vector2[] path, float seconds, int count, bool isCurved)
    {
        Vector2[] mirrored = [.. path.Select(static point => point with { X = -point.X })];
        for (int i = 0; i < count; i++)
            Add(wave, i < count / 2 ? path : mirrored, seconds, i * StreamGap, isCurved);
    }

    /// <summary>Two streams that mirror each other.</summary>
    static void AddTwist(WaveData wave, float x)
    {
        foreach (int side in new[] { 1, -1 })
        {
            Vector2[] path = [.. Enumerable.Range(0, 5).Select(i => new Vector2(i == 0 ? x : x + (i % 2 == 1 ? side : -side), TwistTop - i * TwistStep))];
            for (int i = 0; i < TwistCopies; i++)
                Add(wave, path, TwistSeconds, i * TwistGap + (side < 0 ? TwistBetween : 0));
        }
    }

    /// <summary>Who gets past the nexus comes again from above.</summary>
    static void Add(WaveData wave, Vector2[] path, float seconds, float delay, bool isCurved = true) =>
        wave.Flights.Add(new EnemyFlyObject { paths = path, isCuver = isCurved && path.Length > 2, loopPath = true, durationMove = seconds, delayTimeStart = delay });
}
