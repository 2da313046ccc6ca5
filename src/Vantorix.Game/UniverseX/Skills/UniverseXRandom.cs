namespace Vantorix.Game;

/// <summary>Random values and directions for the roguelite mode.</summary>
public static class UniverseXRandom
{
    /// <summary>Returns true with a chance from 0 to 1.</summary>
    public static bool RollChance(float chance) => GameRandom.Fraction < chance;

    /// <summary>
    /// Returns a random index. The higher its weight, the more likely it is. Without a positive weight, it is 0.
    /// </summary>
    public static int PickWeightedIndex(IReadOnlyList<float> weights)
    {
        float sum = 0;
        for (int i = 0; i < weights.Count; i++)
            sum += Math.Max(0, weights[i]);
        float roll = GameRandom.Fraction * sum;
        for (int i = 0; i < weights.Count; i++)
        {
            roll -= Math.Max(0, weights[i]);
            if (roll < 0)
                return i;
        }
        return 0;
    }

    /// <summary>Returns the direction of an angle. 0° is up, 90° is right.</summary>
    public static Vector2 ToDirection(float angle) =>
        new(MathF.Sin(angle * Angles.RadiansPerDegree), MathF.Cos(angle * Angles.RadiansPerDegree));

    public static Vector2 PickPosition(float x1, float x2, float y1, float y2) =>
        new(GameRandom.Range(x1, x2), GameRandom.Range(y1, y2));
}
