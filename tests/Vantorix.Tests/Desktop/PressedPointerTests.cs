/*
 * Checks that a pressed pointer keeps dragging smoothly while the window changes its place and
 * size. Track gets the reported position, the same position in the view, and the window as corner
 * and size. It is called once per frame, and Release ends the press, after which positions count
 * afresh.
 */
using System.Numerics;
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class PressedPointerTests
{
    /// <summary>
    /// The window switches to full screen and back a second later. Systems report the pointer's new position at once, a
    /// frame later, or with the next movement.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(int.MaxValue)]
    public void Dragged_object_stays_in_place_when_the_window_moves_below_the_pointer(int picturesUntilTold)
    {
        PressedPointer pointer = new();
        Vector2 hand = new(900, 600);
        Vector2 reported = default;
        Vector2 before = default;
        Vector2 begin = default;
        for (int i = 0, changed = 0; i < 120; i++)
        {
            // The window changes at frames 30 and 90. The hand rests for the first ten frames of
            // every thirty, so a late report stays wrong for up to ten frames.
            bool isFull = i is >= 30 and < 90;
            bool isMoving = i % 30 >= 10;
            Vector4 window = isFull ? new(0, 0, 1920, 1080) : new(300, 100, 540, 960);
            if (i is 30 or 90)
                changed = i;
            if (isMoving)
                hand += new Vector2(2, -1);
            Vector2 corner = new(window.X, window.Y);
            // The hand is kept in screen coordinates. When the corner goes from (300, 100) to (0,
            // 0), the report jumps by that much although the hand rests.
            if (isMoving || i == 0 || i - changed >= picturesUntilTold)
                reported = hand - corner;
            Vector2 seen = pointer.Track(reported, ViewArea.For((int)window.Z, (int)window.W).ToView(reported), window);
            if (i == 0)
                begin = before = seen;
            Assert.True(Vector2.Distance(before, seen) < 4, $"the ship would jump by {seen - before} in frame {i}");
            before = seen;
        }
        // The hand makes 80 moves of 2 pixels to the right, 160 in all.
        Assert.True(before.X > begin.X + 150, "the ship does not follow the pointer");
    }

    [Fact]
    public void Next_press_is_where_the_pointer_is_although_the_window_moved_during_the_last_one()
    {
        PressedPointer pointer = new();
        Vector4 window = new(300, 100, 540, 960);
        Vector4 movedWindow = window with { X = 0 };
        pointer.Track(new(100, 100), new(100, 100), window);
        pointer.Track(new(100, 100), new(100, 100), movedWindow);
        // The hand has not moved on the screen: 300 + 100 before equals 0 + 400 now. So the press
        // stays at (100, 100) until it is released.
        Assert.Equal(new(100, 100), pointer.Track(new(400, 100), new(400, 100), movedWindow));
        pointer.Release();
        Assert.Equal(new(400, 100), pointer.Track(new(400, 100), new(400, 100), movedWindow));
    }
}
