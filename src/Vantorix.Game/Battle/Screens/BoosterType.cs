namespace Vantorix.Game;

/// <summary>The boosters that the player triggers during a battle.</summary>
public enum BoosterType
{
    None = 0,
    Bomb = 1,
    Shield = 2,
    SlowMotion = 3,
}
