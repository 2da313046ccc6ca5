using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Lightning between two points. Its shape changes every few updates, and it is brightest at its end.
/// </summary>
public sealed class ThunderEffect : Component
{
    const int Joints = 17;
    const int UpdatesPerShape = 3;
    const float MaxBend = 0.5f;

    static readonly Random Chance = new(5);

    public LineRenderer Core = null!;
    public LineRenderer Halo = null!;
    public LineRenderer SideBolt = null!;
    public SpriteRenderer Source = null!;
    public SpriteRenderer Impact = null!;
    public float Width { get; set; } = 0.5f;

    readonly float[] mainBends = new float[Joints];
    readonly float[] sideBoltBends = new float[Joints];
    int updateCount;

    public void Show(Vector2 from, Vector2 to)
    {
        GameObject.SetActive(true);
        if (updateCount++ % UpdatesPerShape == 0)
        {
            MakeJagged(mainBends, 0, Joints - 1, MaxBend);
            MakeJagged(sideBoltBends, 0, Joints - 1, MaxBend * 1.3f);
        }
        Draw(Core, from, to, mainBends);
        Draw(Halo, from, to, mainBends);
        Draw(SideBolt, from, to, sideBoltBends);
        Core.WidthFactor = SideBolt.WidthFactor = 0.5f + Width * 0.7f;
        Halo.WidthFactor = Width * (0.7f + 0.5f * Chance.NextSingle());
        Source.Transform.Position = from;
        Impact.Transform.Position = to;
        Source.Transform.LocalScale = new Vector2(0.4f + 0.3f * Width);
        Impact.Transform.LocalScale = new Vector2(0.6f + Width * (0.6f + 0.6f * Chance.NextSingle()));
    }

    /// <summary>Creates a jagged line by halving it again and again, each time with half the deviation.</summary>
    static void MakeJagged(float[] bends, int from, int to, float maxDeviation)
    {
        int middle = (from + to) / 2;
        if (middle == from)
            return;
        bends[middle] = (bends[from] + bends[to]) / 2 + (Chance.NextSingle() * 2 - 1) * maxDeviation;
        MakeJagged(bends, from, middle, maxDeviation / 2);
        MakeJagged(bends, middle, to, maxDeviation / 2);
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
