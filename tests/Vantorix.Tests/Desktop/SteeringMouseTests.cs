/*
 * Checks that steering turns whatever a pointing device reports into a smooth motion. FakePointer
 * plays the device and the window system, including late reports, false jumps and a pointer left
 * outside. Each frame, a test first calls Move on it and then ReadMotion on the SteeringMouse,
 * which may capture, release or move the pointer in between. AssertFollows runs such frames and
 * limits both the single step and the total loss. StartSteering has to come before the first
 * frame.
 */
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class SteeringMouseTests
{
    static readonly Vector2 Window = new(540, 960);
    static readonly Vector2 Step = new(4, -3);

    /// <summary>
    /// Simulates a mouse that reports movements, or a device that reports positions. When the game moves the pointer,
    /// one more old position still arrives.
    /// </summary>
    sealed class FakePointer : IPointer
    {
        Vector2 reportedPosition = Window / 2;
        Vector2 pointer = Window / 2;
        /// <summary>
        /// Differs from the pointer at the start, so a device that reports positions makes the
        /// first report jump.
        /// </summary>
        Vector2 hand = Window / 3;
        Vector2? requestedPosition;
        bool isOutside;
        readonly Queue<Vector2> added = new();

        public bool TellsPlaces { get; set; }
        public bool IsCaptured { get; private set; }
        public bool MayReportJump { get; init; }

        public Vector2 Position
        {
            get => reportedPosition;
            // The new position can be read back at once, but the pointer itself gets there only
            // with the next movement. Putting it also brings a pointer from outside back into the
            // window.
            set => (reportedPosition, requestedPosition, isOutside, TimesPut) = (value, value, false, TimesPut + 1);
        }
        public int TimesPut { get; private set; }
        public Vector2 CapturedMovement { get; private set; }
        public bool IsLeaving =>
            Vector2.Clamp(reportedPosition, new Vector2(20), Window - new Vector2(20)) != reportedPosition;
        public Vector2 Size { get; private set; } = Window;
        public Vector2 FarCorner =>
            new(reportedPosition.X < Window.X / 2 ? 470 : 70, reportedPosition.Y < Window.Y / 2 ? 840 : 120);

        public void Move(Vector2 by)
        {
            hand += by;
            // A false jump is added only to a real movement, one per call, so resting frames do
            // not use up the queue.
            CapturedMovement =
                IsCaptured && !TellsPlaces
                    ? by + (by != default && added.TryDequeue(out Vector2 more) ? more : default)
                    : default;
            // While the pointer is captured or outside, its reported position stands still. A game
            // that waits for it to change would wait for ever.
            if (IsCaptured || isOutside || by == default)
                return;
            pointer = TellsPlaces ? hand : pointer + by;
            reportedPosition = pointer;
            // After a move from (270, 480) to (70, 120), a step of (4, -3) still reports (274,
            // 477), and the next one (74, 117). A device that reports positions goes back to the
            // hand instead.
            if (requestedPosition is { } place)
            {
                pointer = place;
                requestedPosition = null;
            }
        }

        /// <summary>
        /// Leaves full screen while the mouse rests, although a movement is reported. A pointer that is not captured is
        /// then outside the window. Positions count from another corner, which some systems report at once and others
        /// with the next movement.
        /// </summary>
        public void LeaveFullScreen(bool isToldAtOnce = false)
        {
            (Size, CapturedMovement, isOutside) = (Window / 2, Window / 2, !IsCaptured && !TellsPlaces);
            // Stands for the other corner from which positions now count. The reported position
            // follows at once or with the next Move.
            hand += new Vector2(-100, 300);
            if (isToldAtOnce)
                reportedPosition = hand;
        }

        public void Capture()
        {
            IsCaptured = true;
            if (!MayReportJump)
                return;
            // The two jumps cancel each other out, but either alone would throw the ship aside.
            added.Enqueue(reportedPosition - Window / 2);
            added.Enqueue(Window / 2 - reportedPosition);
        }

        /// <summary>The window still reports the old position, although the pointer is now in the centre.</summary>
        public void Release() =>
            (IsCaptured, reportedPosition, pointer, requestedPosition) = (
                false,
                new Vector2(70, 120),
                Window / 2,
                null
            );
    }

    /// <summary>
    /// Checks that the ship follows the mouse without jumps. A few steps may be lost while the pointer is moved
    /// elsewhere.
    /// </summary>
    static void AssertFollows(SteeringMouse mouse, FakePointer hand, int steps)
    {
        Vector2 moved = default;
        for (int i = 0; i < steps; i++)
        {
            hand.Move(Step);
            Vector2 seen = mouse.ReadMotion();
            // A step is 5 long, so up to twice that is accepted in one frame.
            Assert.True(seen.Length() <= 2 * Step.Length() + 0.01f, $"the ship would jump by {seen}");
            moved += seen;
        }
        // Fifty steps add up to 250, of which 40 may be lost.
        Assert.True(
            Vector2.Distance(moved, steps * Step) <= 8 * Step.Length(),
            $"moved by {steps * Step}, seen {moved}"
        );
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Ship_follows_a_device_that_switches_between_reporting_movements_and_positions(
        bool placesFirst,
        bool placesThen
    )
    {
        FakePointer hand = new() { TellsPlaces = placesFirst };
        SteeringMouse mouse = new(hand);
        mouse.StartSteering();
        AssertFollows(mouse, hand, 50);
        // The device is not announced. The mouse has to find out from the reports, and stays
        // captured only for one that reports movements.
        Assert.Equal(placesFirst, !mouse.IsCaptured);
        for (int i = 0; i < 100; i++)
        {
            hand.Move(default);
            Assert.Equal(default, mouse.ReadMotion());
        }
        // A captured pointer that now reports positions shows neither movement nor a new position,
        // so the mouse has to let go of it by itself to follow again.
        hand.TellsPlaces = placesThen;
        AssertFollows(mouse, hand, 50);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Pointer_is_free_after_each_battle(bool tellsPlaces)
    {
        FakePointer hand = new() { TellsPlaces = tellsPlaces };
        SteeringMouse mouse = new(hand);
        // Repeated, because each start has to work with what the last stop has left: an old
        // reported position and a pointer in the centre.
        for (int battle = 0; battle < 3; battle++)
        {
            mouse.StartSteering();
            AssertFollows(mouse, hand, 50);
            Assert.Equal(!tellsPlaces, hand.IsCaptured);
            mouse.StopSteering();
            hand.Move(Step);
            // The hand still moves after the stop, and the ship must not.
            Assert.Equal((false, default), (hand.IsCaptured, mouse.ReadMotion()));
        }
    }

    [Fact]
    public void Ship_does_not_jump_when_macOS_reports_that_the_captured_pointer_was_moved_to_the_centre()
    {
        FakePointer hand = new() { MayReportJump = true };
        SteeringMouse mouse = new(hand);
        mouse.StartSteering();
        // Passes only if both false jumps are kept from the ship, as they come with the first two
        // captured movements.
        AssertFollows(mouse, hand, 50);
        Assert.True(mouse.IsCaptured);
    }

    [Theory]
    [InlineData(0, false, false)]
    [InlineData(100, false, false)]
    [InlineData(0, true, false)]
    [InlineData(0, true, true)]
    public void Ship_stays_in_place_when_the_window_leaves_full_screen_and_then_follows_the_mouse_again(
        int rests,
        bool tellsPlaces,
        bool isToldAtOnce
    )
    {
        FakePointer hand = new() { TellsPlaces = tellsPlaces };
        SteeringMouse mouse = new(hand);
        mouse.StartSteering();
        AssertFollows(mouse, hand, 50);
        for (int i = 0; i < rests; i++)
        {
            hand.Move(default);
            mouse.ReadMotion();
        }
        hand.LeaveFullScreen(isToldAtOnce);
        // The hand rests here, so the false movement of (270, 480) or the shifted position must be
        // swallowed whole.
        Assert.Equal(default, mouse.ReadMotion());
        AssertFollows(mouse, hand, 50);
    }

    /// <summary>The pointer may be dragging the window by its corner, which would jump along with it.</summary>
    [Fact]
    public void Pointer_of_a_device_that_reports_positions_is_not_moved_while_the_window_is_resized()
    {
        FakePointer hand = new() { TellsPlaces = true };
        SteeringMouse mouse = new(hand);
        mouse.StartSteering();
        AssertFollows(mouse, hand, 50);
        int before = hand.TimesPut;
        hand.LeaveFullScreen();
        // No Move is called, so the mouse sees the new size while the position stands still.
        for (int i = 0; i < 10; i++)
            mouse.ReadMotion();
        Assert.Equal(before, hand.TimesPut);
    }
}
