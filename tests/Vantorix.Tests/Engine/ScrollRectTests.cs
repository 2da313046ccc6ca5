/*
 * Drives scroll lists with scripted pointer input and checks where they come to rest. Tests build
 * lists with the List helper; most then script presses, moves or drags on the shared hand, let
 * RunSteps play them, and compare ScrollPosition before and after. Positions are fractions, with Y
 * at 1 when the top of the content shows and falling as the list moves on. The hand must be the
 * input source before any steps run, which the constructor ensures.
 */
using static Vantorix.Tests.TestScreen;

namespace Vantorix.Tests;

public class ScrollRectTests : GameTest
{
    readonly ScriptedInput hand = new();
    readonly Transform screen;

    public ScrollRectTests()
    {
        Input.Source = hand;
        screen = Create();
    }

    [Fact]
    public void Nested_lists_each_scroll_in_their_own_direction()
    {
        ScrollRect outer = List(screen, new Vector2(600, 600), new Vector2(600, 2000), isColumn: true);
        ScrollRect inner = List(
            outer.Content!.Transform,
            new Vector2(600, 200),
            new Vector2(3000, 200),
            isColumn: false
        );
        // Measured from the middle of the 2000 high content, the 200 high inner list fills 800 to
        // 1000, so it is visible while the outer list rests at its top. The button at -1200 is the
        // middle of the leftmost 600 of 3000, so it lies under the start point and drags begin on
        // it.
        inner.Get<UIRect>()!.AnchoredPosition = new Vector2(0, 900);
        Func<int> clicks = AddButton(inner.Content!.Transform, new Vector2(-1200, 0));
        World.RunFrame();
        Vector2 start = Canvas.ToView(inner.Transform, inner.Transform.Position);

        hand.Drag(start, start - new Vector2(250, 20), 0.2f);
        hand.RunSteps();
        float across = inner.ScrollPosition.X;
        Assert.True(across > 0.05f);
        // The last argument counts decimal places, so the slight vertical part of the drag must
        // not have moved the outer list.
        Assert.Equal(1, outer.ScrollPosition.Y, 3);

        hand.Drag(start, start + new Vector2(10, 250), 0.2f);
        hand.RunSteps(90);
        Assert.True(outer.ScrollPosition.Y < 0.9f);
        Assert.Equal(0, clicks());

        // Pulls further than the earlier drag moved the list, then leaves 240 updates for it to
        // settle exactly at the top.
        hand.Drag(start, start - new Vector2(0, 900), 0.1f);
        hand.RunSteps(240);
        Assert.Equal(1, outer.ScrollPosition.Y, 3);

        across = inner.ScrollPosition.X;
        // The pointer rests on the inner list, yet a vertical wheel turn has to reach the outer
        // one.
        hand.Move(start);
        hand.TurnWheel(new Vector2(0, -2));
        hand.RunSteps(60);
        Assert.True(outer.ScrollPosition.Y < 0.9f);
        Assert.Equal(across, inner.ScrollPosition.X, 3);
    }

    /// <param name="heldUpdates">For how long the player holds the list still before letting go.</param>
    [Theory]
    [InlineData(0, true)]
    [InlineData(20, false)]
    public void List_flies_on_after_a_drag_unless_it_was_held_still(int heldUpdates, bool fliesOn)
    {
        ScrollRect list = List(screen, new Vector2(600, 600), new Vector2(600, 9000), isColumn: true);
        hand.Press(Middle);
        for (int update = 1; update <= 10; update++)
            hand.Move(Middle + new Vector2(0, 20 * update));
        // Repeating the last position means 20 updates without movement, which must use up the
        // speed gained at 20 units an update.
        for (int update = 0; update < heldUpdates; update++)
            hand.Move(Middle + new Vector2(0, 200));
        hand.Release();
        hand.RunSteps();
        float released = list.ScrollPosition.Y;
        hand.RunSteps(extraUpdates: 30);
        Assert.Equal(fliesOn, released - list.ScrollPosition.Y > 0.001f);
    }

    [Fact]
    public void List_that_is_too_short_to_scroll_rests_at_its_top()
    {
        ScrollRect list = List(screen, new Vector2(600, 600), new Vector2(600, 100), isColumn: true);
        Assert.Equal(list.Get<UIRect>()!.WorldBounds.Max.Y, list.Content!.WorldBounds.Max.Y, 4);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    public void List_glides_equally_far_at_a_low_frame_rate(int updatesAPicture)
    {
        ScrollRect list = List(screen, new Vector2(600, 600), new Vector2(600, 9000), isColumn: true);
        float Glide(int updates)
        {
            list.ScrollPosition = Vector2.UnitY;
            hand.Press(Middle);
            // Integer division holds the pointer still between pictures: with 3 updates it goes 0,
            // 0, 0, 60, 60, 60. Because 24 is divisible by 2 and 3, all variants end at 480, and
            // only the timing differs.
            for (int moved = 0; moved <= 24; moved++)
                hand.Move(Middle + new Vector2(0, moved / updates * updates * 20));
            hand.Release();
            hand.RunSteps(240);
            return 1 - list.ScrollPosition.Y;
        }
        Assert.Equal(1, Glide(updatesAPicture) / Glide(1), 0.1f);
    }

    static ScrollRect List(Transform parent, Vector2 size, Vector2 contentSize, bool isColumn)
    {
        Image window = AddPart<Image>(parent, Vector2.Zero, size);
        ScrollRect scroll = window.GameObject.Add<ScrollRect>();
        scroll.Content = AddPart<UIRect>(window.Transform, Vector2.Zero, contentSize);
        scroll.Horizontal = !isColumn;
        scroll.Vertical = isColumn;
        scroll.ScrollPosition = new Vector2(0, 1);
        return scroll;
    }
}
