namespace Vantorix.Game;

/// <summary>A range that includes both ends.</summary>
public struct FloatRange(float min, float max)
{
    public float Min = min;
    public float Max = max;

    public readonly float GetRandomWithin() => GameRandom.Range(Min, Max);
}
