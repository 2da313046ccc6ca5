using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Lightning between two points. Its shape changes every few updates, and it is brightest at its end.
/// </summary>
public sealed class ThunderEffect : Component
{
    const int Joints = 17;
    const int UpdatesPerShape = 3;
    const float Bend = 0.5f;

    static readonly Random Chance = new(5);

    public LineRenderer core = null!;
    public LineRenderer halo = null!;
    public LineRenderer sideBolt = null!;
    public SpriteRenderer source = null!;
    public SpriteRenderer impact = null!;
    public float Width { get; set; } = 0.5f;

    readonly float[] mainBends = new float[Joints];
    readonly float[] sideBoltBends = new float[Joints];
    int age;

    public void Show(Vector2 from, Vector2 to)
    {
        GameObject.SetActive(true);
        if (age++ % UpdatesPerShape == 0)
        {
            MakeJagged(mainBends, 0, Joints - 1, Bend);
            MakeJagged(sideBoltBends, 0, Joints - 1, Bend * 1.3f);
        }
        Draw(core, from, to, mainBends);
        Draw(halo, from, to, mainBends);
        Draw(sideBolt, from, to, sideBoltBends);
        core.Width = sideBolt.Width = 0.5f + Width * 0.7f;
        halo.Width = Width * (0.7f + 0.5f * Chance.NextSingle());
        source.Transform.Position = from;
        impact.Transform.Position = to;
        source.Transform.LocalScale = new Vector2(0.4f + 0.3f * Width);
        impact.Transform.LocalScale = new Vector2(0.6f + Width * (0.6f + 0.6f * Chance.NextSingle()));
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
