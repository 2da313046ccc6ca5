using Vantorix.Desktop;

namespace Vantorix.Tests;

public class HeldMouseTests
{
    static readonly Vector2 Window = new(540, 960), Step = new(4, -3);

    /// <summary>A hand on a mouse that tells ways, or on something that tells places. What was on its way when the game moves the pointer still arrives.</summary>
    sealed class Hand : IPointer
    {
        Vector2 told = Window / 2, pointer = Window / 2, hand = Window / 3;
        Vector2? wanted;
        bool isCaught, isOutside;
        readonly Queue<Vector2> added = new();

        public bool TellsPlaces { get; set; }
        public bool TellsPutting { get; init; }

        public Vector2 At { get => told; set => (told, wanted, isOutside, TimesPut) = (value, value, false, TimesPut + 1); }
        public int TimesPut { get; private set; }
        public Vector2 Way { get; private set; }
        public bool IsLeaving => Vector2.Clamp(told, new Vector2(20), Window - new Vector2(20)) != told;
        public Vector2 Size { get; private set; } = Window;
        public Vector2 FarCorner => new(told.X < Window.X / 2 ? 470 : 70, told.Y < Window.Y / 2 ? 840 : 120);

        public void Move(Vector2 by)
        {
            hand += by;
            Way = isCaught && !TellsPlaces ? by + (by != default && added.TryDequeue(out Vector2 more) ? more : default) : default;
            if (isCaught || isOutside || by == default)
                return;
            pointer = TellsPlaces ? hand : pointer + by;
            told = pointer;
            if (wanted is { } place)
                (pointer, wanted) = (place, null);
        }

        /// <summary>
        /// The hand rests, and yet the window hears of a way. One that is not caught stays where the window has been, and places count from
        /// elsewhere: some systems tell that at once, others as the hand moves.
        /// </summary>
        public void LeaveFullScreen(bool isToldAtOnce = false)
        {
            (Size, Way, isOutside) = (Window / 2, Window / 2, !isCaught && !TellsPlaces);
            hand += new Vector2(-100, 300);
            if (isToldAtOnce)
                told = hand;
        }

        public void Catch()
        {
            isCaught = true;
            if (!TellsPutting)
                return;
            added.Enqueue(told - Window / 2);
            added.Enqueue(Window / 2 - told);
        }

        /// <summary>The window hears of where the pointer was, and not that it has been put into the middle.</summary>
        public void LetGo() => (isCaught, told, pointer, wanted) = (false, new Vector2(70, 120), Window / 2, null);
    }

    /// <summary>What is lost while the mouse is put elsewhere is a moment.</summary>
    static void Follows(HeldMouse mouse, Hand hand, int steps)
    {
        Vector2 way = default;
        for (int i = 0; i < steps; i++)
        {
            hand.Move(Step);
            Vector2 seen = mouse.Look();
            Assert.True(seen.Length() <= 2 * Step.Length() + 0.01f, $"the ship would jump by {seen}");
            way += seen;
        }
        Assert.True(Vector2.Distance(way, steps * Step) <= 8 * Step.Length(), $"moved by {steps * Step}, seen {way}");
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void The_ship_follows_whatever_the_mouse_tells_also_when_it_changes(bool placesFirst, bool placesThen)
    {
        Hand hand = new() { TellsPlaces = placesFirst };
        HeldMouse mouse = new(hand);
        mouse.Take();
        Follows(mouse, hand, 50);
        Assert.Equal(placesFirst, !mouse.IsCaught);
        for (int i = 0; i < 100; i++)
        {
            hand.Move(default);
            Assert.Equal(default, mouse.Look());
        }
        hand.TellsPlaces = placesThen;
        Follows(mouse, hand, 50);
    }

    [Fact]
    public void The_ship_does_not_fly_when_a_Mac_tells_that_the_caught_mouse_was_put_into_the_middle()
    {
        Hand hand = new() { TellsPutting = true };
        HeldMouse mouse = new(hand);
        mouse.Take();
        Follows(mouse, hand, 50);
        Assert.True(mouse.IsCaught);
    }

    [Theory]
    [InlineData(0, false, false)]
    [InlineData(100, false, false)]
    [InlineData(0, true, false)]
    [InlineData(0, true, true)]
    public void The_ship_stays_where_it_is_as_the_window_leaves_the_screen_and_follows_from_there(int rests, bool tellsPlaces, bool isToldAtOnce)
    {
        Hand hand = new() { TellsPlaces = tellsPlaces };
        HeldMouse mouse = new(hand);
        mouse.Take();
        Follows(mouse, hand, 50);
        for (int i = 0; i < rests; i++)
        {
            hand.Move(default);
            mouse.Look();
        }
        hand.LeaveFullScreen(isToldAtOnce);
        Assert.Equal(default, mouse.Look());
        Follows(mouse, hand, 50);
    }

    /// <summary>It may hold the window by its corner, which would go along.</summary>
    [Fact]
    public void A_mouse_that_tells_places_is_put_nowhere_as_the_window_changes_its_size()
    {
        Hand hand = new() { TellsPlaces = true };
        HeldMouse mouse = new(hand);
        mouse.Take();
        Follows(mouse, hand, 50);
        int before = hand.TimesPut;
        hand.LeaveFullScreen();
        for (int i = 0; i < 10; i++)
            mouse.Look();
        Assert.Equal(before, hand.TimesPut);
    }
}
