/*
 * Checks when resting quads are kept as a layer and when that layer is given up, by asking a
 * Stillness once per frame with the quads in drawing order. The answers are MakeNew on the frame
 * where the layer is to be made, TakeOld while it holds, and Nothing otherwise. Rested brings a
 * menu to the first of these.
 */
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class StillnessTests
{
    static readonly Quad Back = At(0, 0, 3.6f, 6.4f), Panel = At(0, -4, 3, 2), Badge = At(1, 2.2f, 0.3f, 0.3f);

    static Quad At(float x, float y, float halfWidth, float halfHeight) =>
        new() { Center = new(x, y), AxisX = new(halfWidth, 0), AxisY = new(0, halfHeight), Clip = Quad.Everywhere, Tint = uint.MaxValue };

    /// <summary>
    /// Never the same height in two successive frames, so the ship can't come to rest.
    /// </summary>
    static Quad Ship(int picture) => At(0, 2 + picture % 7 * 0.01f, 1, 1);

    static Stillness.Answer Ask(Stillness stillness, params Quad[] quads) => stillness.Ask(quads, new int[quads.Length]);

    /// <summary>
    /// Draws a menu until its layer is cached. The ship hovers above the background, the badge overlaps the ship, and the panel overlaps neither.
    /// </summary>
    static Stillness Rested()
    {
        Stillness stillness = new();
        int picture = 0;
        // Ends on the very frame that answers MakeNew, so the next question is the first that can
        // be answered with TakeOld.
        while (Ask(stillness, Back, Back, Ship(picture), Badge, Panel) != Stillness.Answer.MakeNew)
            Assert.True(++picture < 300, "A menu at rest is never kept");
        return stillness;
    }

    [Fact]
    public void Moving_quads_and_those_above_them_are_drawn_in_every_frame()
    {
        Stillness stillness = Rested();
        // The indexer tells which quads the layer holds. The badge, at x from 0.7 to 1.3, overlaps
        // the ship, which ends at 1, and so is left out with it.
        Assert.Equal([true, true, false, false, true], Enumerable.Range(0, 5).Select(quad => stillness[quad]));
        Assert.Equal(Stillness.Answer.TakeOld, Ask(stillness, Back, Back, Ship(3), Badge, Panel));
    }

    [Fact]
    public void Cached_layer_is_discarded_when_a_part_of_it_changes_or_something_moves_below_it()
    {
        Quad pressed = Panel with { AxisX = new(2.9f, 0) };
        // Each case starts from a newly rested menu, so one loss of the layer can't cause the
        // next.
        Assert.Equal(Stillness.Answer.Nothing, Ask(Rested(), Back, Back, Ship(1), Badge, pressed));
        Assert.Equal(Stillness.Answer.Nothing, Ask(Rested(), Back, Back, Ship(1), Badge));
        Assert.Equal(Stillness.Answer.Nothing, Ask(Rested(), Back, Back, At(0, -3, 1, 1), Badge, Panel));
        Stillness forgotten = Rested();
        // The quads are as before, so forgetting alone causes the answer.
        forgotten.Forget();
        Assert.Equal(Stillness.Answer.Nothing, Ask(forgotten, Back, Back, Ship(1), Badge, Panel));
    }
}
