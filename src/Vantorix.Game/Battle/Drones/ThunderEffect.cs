using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Lightning between two points. Its shape changes every few updates, and it is brightest at its end.
/// </summary>
public sealed class ThunderEffect : Component
{
    /// <summary>Number of points of each line.</summary>
    const int Joints = 17;
    const int UpdatesPerShape = 3;
    const float MaxBend = 0.5f;

    public LineRenderer Core = null!;
    public LineRenderer Halo = null!;
    public LineRenderer SideBolt = null!;
    public SpriteRenderer Source = null!;
    public SpriteRenderer Impact = null!;

    /// <summary>Usually from 0.3 to 0.8. The higher, the wider and brighter the lightning is.</summary>
    public float Strength { get; set; } = 0.5f;

    // How far each point of the line is off the straight way.
    readonly float[] mainBends = new float[Joints];
    readonly float[] sideBoltBends = new float[Joints];
    int updateCount;

    /// <summary>Shows the lightning between two points. Has to be called in every update while it is visible.</summary>
    public void Show(Vector2 from, Vector2 to)
    {
        GameObject.SetActive(true);
        if (updateCount++ % UpdatesPerShape == 0)
        {
            BendBetween(mainBends, 0, Joints - 1, MaxBend);
            BendBetween(sideBoltBends, 0, Joints - 1, MaxBend * 1.3f);
        }
        Draw(Core, from, to, mainBends);
        Draw(Halo, from, to, mainBends);
        Draw(SideBolt, from, to, sideBoltBends);
        Source.Transform.Position = from;
        Impact.Transform.Position = to;
        SetSizes();
    }

    /// <summary>Adapts all parts to the strength of the lightning. Halo and impact also flicker.</summary>
    void SetSizes()
    {
        Core.WidthFactor = SideBolt.WidthFactor = 0.5f + Strength * 0.7f;
        Halo.WidthFactor = Strength * (0.7f + 0.5f * EffectRandom.Fraction);
        Source.Transform.LocalScale = new Vector2(0.4f + 0.3f * Strength);
        Impact.Transform.LocalScale = new Vector2(0.6f + Strength * (0.6f + 0.6f * EffectRandom.Fraction));
    }

    /// <summary>
    /// Moves the point in the middle between two others to the side, by a random distance up to the maximum. Then it
    /// does the same in both halves, with half the maximum, until all points have been moved.
    /// </summary>
    static void BendBetween(float[] bends, int from, int to, float maxDeviation)
    {
        int middle = (from + to) / 2;
        if (middle == from)
            return;
        bends[middle] = (bends[from] + bends[to]) / 2 + (EffectRandom.Fraction * 2 - 1) * maxDeviation;
        BendBetween(bends, from, middle, maxDeviation / 2);
        BendBetween(bends, middle, to, maxDeviation / 2);
    }

    static void Draw(LineRenderer line, Vector2 from, Vector2 to, float[] bends)
    {
        Vector2 span = to - from;
        float length = Math.Max(span.Length(), 0.01f);
        Vector2 normal = new Vector2(-span.Y, span.X) / length * Math.Min(1, length / 4);
        line.Points.Clear();
        for (int i = 0; i < Joints; i++)
            line.Points.Add(from + span * (i / (Joints - 1f)) + normal * bends[i]);
    }
}
