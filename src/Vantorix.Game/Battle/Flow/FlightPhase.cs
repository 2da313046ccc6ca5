namespace Vantorix.Game;

/// <summary>The phases of the ship's flight in a battle, in order.</summary>
public enum FlightPhase
{
    NotStarted = 0,
    FlyingIn = 1,

    /// <summary>The player steers the ship.</summary>
    InPlay = 2,

    /// <summary>The battle is won, and the ship prepares to leave.</summary>
    Outro = 3,
    Leaving = 4,
    Gone = 5,
}
