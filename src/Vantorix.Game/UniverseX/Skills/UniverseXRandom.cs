namespace Vantorix.Game;

/// <summary>Random values and directions for the roguelite mode.</summary>
public static class UniverseXRandom
{
    /// <summary>Returns true with a chance from 0 to 1.</summary>
    public static bool RollChance(float rate) => GameRandom.Fraction < rate;

    /// <summary>
    /// Returns a random index by weight. Negative weights count as 0. If there is no positive weight, returns 0.
    /// </summary>
    public static int WeightedIndex(IReadOnlyList<float> rates)
    {
        float sum = 0;
        for (int i = 0; i < rates.Count; i++)
            sum += Math.Max(0, rates[i]);
        float drawn = GameRandom.Fraction * sum;
        for (int i = 0; i < rates.Count; i++)
        {
            drawn -= Math.Max(0, rates[i]);
            if (drawn < 0)
                return i;
        }
        return 0;
    }

    /// <summary>0° is up, 90° right.</summary>
    public static Vector2 DirectionOf(float angle) =>
        new(MathF.Sin(angle * Angles.ToRadians), MathF.Cos(angle * Angles.ToRadians));

    public static Vector2 PositionWithin(float x1, float x2, float y1, float y2) =>
        new(GameRandom.Range(x1, x2), GameRandom.Range(y1, y2));
}
