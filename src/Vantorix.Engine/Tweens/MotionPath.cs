using System.Numerics;

namespace Vantorix.Engine;

public enum PathKind
{
    /// <summary>Straight lines from point to point.</summary>
    Straight,

    /// <summary>A smooth curve through all points.</summary>
    Smooth,
}

/// <summary>
/// A curve through several points. Positions on it are given by the distance travelled, so that the speed is constant.
/// </summary>
public sealed class MotionPath
{
    /// <summary>For measuring distances, the curve consists of this many straight lines between two points.</summary>
    const int SamplesPerSegment = 10;

    readonly Vector2[] points;
    readonly PathKind kind;

    /// <summary>Distance of each sample from the start of the curve.</summary>
    readonly float[] distances;

    public MotionPath(ReadOnlySpan<Vector2> points, PathKind kind)
    {
        this.points = points.ToArray();
        this.kind = kind;
        distances = new float[Math.Max(1, (points.Length - 1) * SamplesPerSegment + 1)];
        for (int i = 1; i < distances.Length; i++)
            distances[i] = distances[i - 1] + Vector2.Distance(GetSamplePosition(i - 1), GetSamplePosition(i));
    }

    public float Length => distances[^1];

    /// <summary>
    /// Returns the position at a progress of 0 to 1 along the whole curve. Beyond its ends, the curve continues in a
    /// straight line.
    /// </summary>
    public Vector2 GetPosition(float progress)
    {
        if (distances.Length == 1)
            return points[0];
        float clampedProgress = Math.Clamp(progress, 0, 1);
        float distance = clampedProgress * Length;
        int sample = FindFirstSample(distance);
        float previousDistance = distances[sample - 1];
        float spacing = distances[sample] - previousDistance;
        float fraction = spacing > 0 ? (distance - previousDistance) / spacing : 1;
        Vector2 position = GetSamplePosition(sample - 1 + fraction);
        if (progress is >= 0 and <= 1)
            return position;
        return position + GetHeading(progress) * ((progress - clampedProgress) * Length);
    }

    /// <summary>Returns the first sample at this distance from the start or beyond, but never sample 0.</summary>
    int FindFirstSample(float distance)
    {
        int index = Array.BinarySearch(distances, distance);
        // If there is no sample at exactly this distance, the result is the complement of the next one.
        if (index < 0)
            index = ~index;
        return Math.Clamp(index, 1, distances.Length - 1);
    }

    /// <summary>Returns the direction of the curve, as a vector of length 1.</summary>
    public Vector2 GetHeading(float progress)
    {
        const float HalfStep = 0.002f;
        float clampedProgress = Math.Clamp(progress, 0, 1);
        Vector2 from = GetPosition(Math.Max(0, clampedProgress - HalfStep));
        Vector2 to = GetPosition(Math.Min(1, clampedProgress + HalfStep));
        Vector2 step = to - from;
        return step.LengthSquared() > 0 ? Vector2.Normalize(step) : Vector2.UnitY;
    }

    /// <summary>Returns the position at a sample number, which can be fractional.</summary>
    Vector2 GetSamplePosition(float sample)
    {
        int segment = Math.Clamp((int)(sample / SamplesPerSegment), 0, points.Length - 2);
        float t = sample / SamplesPerSegment - segment;
        Vector2 b = points[segment];
        Vector2 c = points[segment + 1];
        if (kind == PathKind.Straight)
            return Vector2.Lerp(b, c, t);
        // A Catmull-Rom spline. The curve from b to c also depends on a, the point before them, and d, the one after
        // them. At the ends of the path there is no such point, so the straight line through b and c is continued.
        Vector2 a = segment > 0 ? points[segment - 1] : 2 * b - c;
        Vector2 d = segment + 2 < points.Length ? points[segment + 2] : 2 * c - b;
        return 0.5f * (2 * b + t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * b - a - 3 * c + d))));
    }
}
