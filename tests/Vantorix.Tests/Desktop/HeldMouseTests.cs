using Vantorix.Desktop;

namespace Vantorix.Tests;

public class HeldMouseTests
{
    static readonly Vector2 Window = new(540, 960), Step = new(4, -3);

    /// <summary>A hand on a mouse that tells ways, or on something that tells places. Where the game puts the pointer, it gets a picture later.</summary>
    sealed class Hand : IPointer
    {
        Vector2 at = Window / 2, hand = Window / 2;
        Vector2? wanted;
        bool isCaught;

        public bool TellsPlaces { get; set; }

        public Vector2 At { get => at; set => wanted = value; }
        public Vector2 Way { get; private set; }
        public bool IsLeaving => Vector2.Clamp(at, new Vector2(20), Window - new Vector2(20)) != at;
        public Vector2 FarCorner => new(at.X < Window.X / 2 ? 470 : 70, at.Y < Window.Y / 2 ? 840 : 120);

        public void Move(Vector2 by)
        {
            hand += by;
            Way = isCaught && !TellsPlaces ? by : default;
            if (isCaught)
                return;
            at = TellsPlaces ? hand : at + by;
            if (wanted is { } place && !TellsPlaces)
                at = place;
            wanted = null;
        }

        public void Catch() => isCaught = true;
        public void LetGo() => (isCaught, at, wanted) = (false, Window / 2, null);
    }

    /// <summary>What is lost while the mouse is put elsewhere is a step or two.</summary>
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
        Assert.True(Vector2.Distance(way, steps * Step) <= 4 * Step.Length(), $"moved by {steps * Step}, seen {way}");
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
}
