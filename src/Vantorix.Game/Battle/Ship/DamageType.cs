namespace Vantorix.Game;

/// <summary>What kind of damage a hit deals; some bonuses and protections act on one kind only.</summary>
public enum DamageType
{
    _NONE = 0,
    Beam = 1,
    Projectile = 2,
    Homing = 3,
    Final = 4,
    Chain = 5,
    Pure = 6,
    Explosion = 7,

    /// <summary>Comes too seldom for a boss to get used to it.</summary>
    Bomb = 8,
}
