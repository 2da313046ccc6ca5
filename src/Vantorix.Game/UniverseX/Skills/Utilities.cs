namespace Vantorix.Game;

/// <summary>Chances and directions, as the roguelite mode's rules state them.</summary>
public static class Utilities
{
    /// <summary>By a chance between 0 and 1.</summary>
    public static bool PercentRandom(float rate) => Rng.Value < rate;

    /// <summary>An index by weight. Negative weights count as none; without any weight it is the first.</summary>
    public static int WheelRandom(IReadOnlyList<float> rates)
    {
        float sum = 0;
        for (int i = 0; i < rates.Count; i++)
            sum += Math.Max(0, rates[i]);
        float drawn = Rng.Value * sum;
        for (int i = 0; i < rates.Count; i++)
        {
            drawn -= Math.Max(0, rates[i]);
            if (drawn < 0)
                return i;
        }
        return 0;
    }

    /// <summary>0° is up, 90° right.</summary>
    public static Vector2 AngleToVector(float angle) => new(MathF.Sin(angle * Angles.ToRadians), MathF.Cos(angle * Angles.ToRadians));

    public static Vector2 PositionRandom(float x1, float x2, float y1, float y2) => new(Rng.Range(x1, x2), Rng.Range(y1, y2));
}
