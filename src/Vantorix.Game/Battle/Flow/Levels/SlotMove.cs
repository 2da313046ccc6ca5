namespace Vantorix.Game;

/// <summary>What the enemies of a wave do once they are in their slots.</summary>
public enum SlotMove
{
    None,

    /// <summary>Neighbours swap places, again and again.</summary>
    SwapPlaces,

    /// <summary>One after another flies past the ship, out of the field, and back to its slot from above.</summary>
    FlyPast,

    /// <summary>Some lunge at the ship, and stay near it between two lunges.</summary>
    Lunge,

    /// <summary>Some leave their slots for good, and keep flying to the ship.</summary>
    Hunt,

    /// <summary>One after another flies at the ship and back to its slot, earlier than usual.</summary>
    JumpEarly,

    /// <summary>Some sleep until they are hit, and then fly at the ship.</summary>
    WakeWhenHit,

    /// <summary>Some fly from stop to stop, and aim at the ship from each.</summary>
    Tour,

    /// <summary>All move on to the slot of the next one at the same time.</summary>
    Ring,

    /// <summary>After a while, the formation turns into its mirror image.</summary>
    Mirror,
}
