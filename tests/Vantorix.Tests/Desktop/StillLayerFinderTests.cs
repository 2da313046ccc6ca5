/*
 * Checks which quads of a menu are kept in a cached layer, and when that layer has to go. Each
 * call of Update stands for one frame, and its answer says whether to draw a new layer, show the
 * cached one or show none. CreateWithCachedMenu runs frames up to the moment of caching, and the
 * tests go on from there with one more frame.
 */
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class StillLayerFinderTests
{
    static readonly Quad Back = At(0, 0, 3.6f, 6.4f);
    static readonly Quad Panel = At(0, -4, 3, 2);
    static readonly Quad Badge = At(1, 2.2f, 0.3f, 0.3f);

    static Quad At(float x, float y, float halfWidth, float halfHeight) =>
        new()
        {
            Center = new(x, y),
            AxisX = new(halfWidth, 0),
            AxisY = new(0, halfHeight),
            Clip = Quad.Unclipped,
            Tint = uint.MaxValue,
        };

    /// <summary>
    /// Seven heights in turn, from 2 to 2.06, so two frames in a row always differ.
    /// </summary>
    static Quad Ship(int picture) => At(0, 2 + picture % 7 * 0.01f, 1, 1);

    static StillLayerFinder.LayerAction Ask(StillLayerFinder stillness, params Quad[] quads) =>
        stillness.Update(quads, new int[quads.Length]);

    /// <summary>
    /// Draws a menu until its layer is cached. The ship hovers above the background, the badge overlaps the ship, and
    /// the panel overlaps neither.
    /// </summary>
    static StillLayerFinder CreateWithCachedMenu()
    {
        StillLayerFinder stillness = new();
        int picture = 0;
        // The ship moves in every frame, so caching must not wait for the whole picture to rest.
        // The limit keeps a failure from looping for ever.
        while (Ask(stillness, Back, Back, Ship(picture), Badge, Panel) != StillLayerFinder.LayerAction.DrawNewLayer)
            Assert.True(++picture < 300, "A menu that does not move was never cached");
        return stillness;
    }

    [Fact]
    public void Moving_quads_and_those_above_them_are_drawn_in_every_frame()
    {
        StillLayerFinder stillness = CreateWithCachedMenu();
        // True marks a quad in the layer. The badge rests, but it covers part of the moving ship,
        // and inside the layer it would end up on the wrong side of it.
        Assert.Equal([true, true, false, false, true], Enumerable.Range(0, 5).Select(quad => stillness[quad]));
        Assert.Equal(StillLayerFinder.LayerAction.ShowLayer, Ask(stillness, Back, Back, Ship(3), Badge, Panel));
    }

    [Fact]
    public void Cached_layer_is_discarded_when_a_part_of_it_changes_or_something_moves_below_it()
    {
        // The panel shrinks a little, from a half width of 3 to 2.9.
        Quad pressed = Panel with { AxisX = new(2.9f, 0) };
        Assert.Equal(
            StillLayerFinder.LayerAction.ShowNoLayer,
            Ask(CreateWithCachedMenu(), Back, Back, Ship(1), Badge, pressed)
        );
        // The panel is missing altogether.
        Assert.Equal(StillLayerFinder.LayerAction.ShowNoLayer, Ask(CreateWithCachedMenu(), Back, Back, Ship(1), Badge));
        // The ship now spans y from -4 to -2 and lies below the panel, which reaches from -6 to
        // -2.
        Assert.Equal(
            StillLayerFinder.LayerAction.ShowNoLayer,
            Ask(CreateWithCachedMenu(), Back, Back, At(0, -3, 1, 1), Badge, Panel)
        );
        StillLayerFinder forgotten = CreateWithCachedMenu();
        forgotten.Reset();
        Assert.Equal(StillLayerFinder.LayerAction.ShowNoLayer, Ask(forgotten, Back, Back, Ship(1), Badge, Panel));
    }
}
