namespace Vantorix.Game;

/// <summary>Moves from slot to slot of a ring, together with all other enemies of the ring.</summary>
public sealed class RingMove(EnemyFlight flight) : FlightMove(flight)
{
    const string MoveEvent = "SwappedEnemy";

    int step;

    internal void Reset() => step = 0;

    /// <summary>Shares the enemy's position as a slot of the ring, and joins the ring's moves.</summary>
    internal void Join()
    {
        CurrentBattle.RingSlotPositions[Data.OwnRingSlot] = Transform.LocalPosition;
        NamedEvents.AddListener(MoveEvent, Start);
    }

    internal void Leave() => NamedEvents.RemoveListener(MoveEvent, Start);

    /// <summary>Moves to the next slot, and then on.</summary>
    public override void Start()
    {
        int[] slots = Data.RingSlots;
        if (slots.Length == 0)
            return;
        if (CurrentBattle.RingSlotPositions.TryGetValue(slots[step], out Vector2 slot))
        {
            Flight.StopMove();
            Flight.TrackMove(Transform.TweenLocalPosition(slot, Data.RingStepSeconds)).OnComplete(() => StartLater(1));
        }
        step = (step + 1) % Math.Clamp(Data.RingSlotCount, 1, slots.Length);
    }
}
