namespace Vantorix.Game;

/// <summary>Both ends belong to the range.</summary>
public struct FloatRange(float min, float max)
{
    public float min = min, max = max;

    public readonly float GetRandomWithin() => Rng.Range(min, max);
}
