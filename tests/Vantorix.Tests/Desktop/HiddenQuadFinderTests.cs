/*
 * Checks that quads behind a solid panel are skipped, and that the background can be cut up around
 * that panel without looking different. CreateCuller copies the shared scene, lets a test alter
 * the copy, sorts it through a DrawList and has FindPanels search the result. The tests then ask
 * the finder about single quads by their index in the scene.
 */
using System.Numerics;
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class HiddenQuadFinderTests
{
    const int OpaquePage = 2;

    static Quad Box(float x, float y, float halfWidth, float halfHeight) =>
        new()
        {
            Center = new(x, y),
            AxisX = new(halfWidth, 0),
            AxisY = new(0, halfHeight),
            TextureArea = new(0, 1, 1, 0),
            Clip = Quad.Unclipped,
            Tint = uint.MaxValue,
        };

    /// <summary>
    /// A background, a ship behind the panel, another that is partly visible, the panel, and its title.
    /// </summary>
    static readonly Quad[] Scene =
    [
        Box(0, 0, 4, 7),
        Box(1, 1, 0.5f, 0.5f),
        Box(3, 1, 0.5f, 0.5f),
        Box(0, 0, 3, 5),
        Box(0, 4, 1, 0.3f),
    ];

    static HiddenQuadFinder CreateCuller(Action<Quad[]>? change = null)
    {
        // The copy keeps a change made by one test out of the static scene.
        Quad[] quads = [.. Scene];
        change?.Invoke(quads);
        DrawList list = new();
        // The keys rise with the index, so the scene's order is the drawing order. The panel at 3
        // alone is put on the opaque page.
        for (int i = 0; i < quads.Length; i++)
            list.Add((ulong)i, i == 3 ? OpaquePage : 1) = quads[i];
        HiddenQuadFinder cover = new(static (page, _) => page == OpaquePage);
        cover.FindPanels(list.Sort(), list);
        return cover;
    }

    [Fact]
    public void Only_quads_completely_behind_a_solid_panel_are_left_out()
    {
        HiddenQuadFinder cover = CreateCuller();
        // The ship at 1 spans 0.5 to 1.5 both ways, inside the panel's ±3 by ±5. The ship at 2
        // reaches x = 3.5 and juts out, and the title at 4 is drawn after the panel.
        Assert.Equal([false, true, false, false, false], Scene.Select((quad, at) => cover.Hides(quad, at)));
        // Each change alone stops the panel from hiding the ship: a half-transparent tint, a
        // motion, or a tilted axis.
        foreach (
            Action<Quad[]> change in (Action<Quad[]>[])
                [
                    static q => q[3].Tint = 0x80FFFFFF,
                    static q => q[3].Motion = new(0.1f, 0),
                    static q => q[3].AxisX.Y = 0.1f,
                ]
        )
            Assert.False(CreateCuller(change).Hides(Scene[1], 1));
    }

    [Fact]
    public void Background_is_drawn_only_around_a_solid_panel_and_looks_unchanged()
    {
        Quad sky = Scene[0];
        Bounds hole = CreateCuller().FindLargestCoveredArea(sky, 0)!.Value;
        Quad[] parts = [.. HiddenQuadFinder.GetPartsAround(sky, hole)];
        // Axes are half sizes, hence the factor 4. An overlap would raise the sum above the sky's
        // 8 by 14 less the hole, and a gap would lower it.
        float area = parts.Sum(static p => p.AxisX.X * p.AxisY.Y * 4);
        Assert.Equal(8 * 14 - hole.Area, area, 0.01f);
        Assert.All(
            parts,
            part =>
            {
                Vector2 low = part.Center - part.AxisX - part.AxisY;
                Vector2 high = part.Center + part.AxisX + part.AxisY;
                // Each part must keep the sky's texture where it was. A corner at (-3, -5) needs
                // 1/8 = 0.125 across and 1 - 2/14 = 0.857 down.
                Assert.Equal(
                    new Vector4((low.X + 4) / 8, 1 - (low.Y + 7) / 14, (high.X + 4) / 8, 1 - (high.Y + 7) / 14),
                    part.TextureArea,
                    (a, b) => Vector4.Distance(a, b) < 1e-5f
                );
            }
        );
    }
}
