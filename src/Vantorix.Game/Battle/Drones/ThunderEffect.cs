using System.Numerics;

namespace Vantorix.Game;

/// <summary>Lightning between two points. Its shape changes every few updates, and it is brightest at its end.</summary>
public sealed class ThunderEffect : Component
{
    const int Joints = 17, Hold = 3;
    const float Bend = 0.5f;

    static readonly Random Chance = new(5);

    public LineRenderer core = null!, halo = null!, vein = null!;
    public SpriteRenderer source = null!, impact = null!;
    public float Width { get; set; } = 0.5f;

    readonly float[] way = new float[Joints], byway = new float[Joints];
    int age;

    public void Show(Vector2 from, Vector2 to)
    {
        GameObject.SetActive(true);
        if (age++ % Hold == 0)
        {
            Break(way, 0, Joints - 1, Bend);
            Break(byway, 0, Joints - 1, Bend * 1.3f);
        }
        Draw(core, from, to, way);
        Draw(halo, from, to, way);
        Draw(vein, from, to, byway);
        core.Width = vein.Width = 0.5f + Width * 0.7f;
        halo.Width = Width * (0.7f + 0.5f * Chance.NextSingle());
        (source.Transform.Position, impact.Transform.Position) = (from, to);
        source.Transform.LocalScale = new Vector2(0.4f + 0.3f * Width);
        impact.Transform.LocalScale = new Vector2(0.6f + Width * (0.6f + 0.6f * Chance.NextSingle()));
    }

    /// <summary>Creates a jagged line by halving it again and again, each time with half the deviation.</summary>
    static void Break(float[] bends, int from, int to, float most)
    {
        int middle = (from + to) / 2;
        if (middle == from)
            return;
        bends[middle] = (bends[from] + bends[to]) / 2 + (Chance.NextSingle() * 2 - 1) * most;
        Break(bends, from, middle, most / 2);
        Break(bends, middle, to, most / 2);
    }

    static void Draw(LineRenderer line, Vector2 from, Vector2 to, float[] bends)
    {
        Vector2 ahead = to - from;
        float length = Math.Max(ahead.Length(), 0.01f);
        Vector2 aside = new Vector2(-ahead.Y, ahead.X) / length * Math.Min(1, length / 4);
        line.Points.Clear();
        for (int i = 0; i < Joints; i++)
            line.Points.Add(from + ahead * (i / (Joints - 1f)) + aside * bends[i]);
    }
}
