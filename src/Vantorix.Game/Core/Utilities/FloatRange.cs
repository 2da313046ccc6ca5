namespace Vantorix.Game;

/// <summary>A range that includes both ends.</summary>
public struct FloatRange(float min, float max)
{
    public float min = min;
    public float max = max;

    public readonly float GetRandomWithin() => Rng.Range(min, max);
}
