/*
 * Draws a jagged bolt by laying nine points along the straight line between two positions and
 * pushing the inner ones sideways. Show has to be called again for each update: it rebuilds both
 * lines each time, but draws new random bends only on every second call.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Lightning between two points: it takes another way every few updates, and burns brightest where it ends.</summary>
public sealed class ThunderEffect : Component
{
    const int Joints = 9, Hold = 2;
    const float Bend = 0.32f;

    static readonly Random Chance = new(5);

    public LineRenderer core = null!, halo = null!;
    public SpriteRenderer source = null!, impact = null!;
    public float Width { get; set; } = 0.5f;

    readonly float[] bends = new float[Joints];
    int age;

    public void Show(Vector2 from, Vector2 to)
    {
        GameObject.SetActive(true);
        if (age++ % Hold == 0)
        {
            // The first and last bends stay 0, so the bolt meets both end points exactly.
            for (int i = 1; i < Joints - 1; i++)
                bends[i] = (Chance.NextSingle() * 2 - 1) * Bend;
        }
        Vector2 way = to - from;
        float length = Math.Max(way.Length(), 0.01f);
        // Sideways unit vector, shortened below a length of 3: at 1.5 it is halved, so bends reach
        // 0.16 at most.
        Vector2 aside = new Vector2(-way.Y, way.X) / length * Math.Min(1, length / 3);
        core.Points.Clear();
        halo.Points.Clear();
        for (int i = 0; i < Joints; i++)
        {
            Vector2 point = from + way * (i / (Joints - 1f)) + aside * bends[i];
            core.Points.Add(point);
            halo.Points.Add(point);
        }
        core.Width = Width;
        halo.Width = Width * (0.8f + 0.4f * Chance.NextSingle());
        (source.Transform.Position, impact.Transform.Position) = (from, to);
        source.Transform.LocalScale = new Vector2(0.5f * Width);
        impact.Transform.LocalScale = new Vector2(Width * (1 + 0.6f * Chance.NextSingle()));
    }
}
