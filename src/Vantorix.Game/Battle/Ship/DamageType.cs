namespace Vantorix.Game;

/// <summary>What kind of damage a hit deals; some bonuses and protections act on one kind only.</summary>
public enum DamageType
{
    None = 0,
    Laser = 1,
    Projectile = 2,
    Homing = 3,
    Fixed = 4,
    Chain = 5,
    ShieldPiercing = 6,
    Explosion = 7,

    /// <summary>Bombs are rare, so <see cref="BossEndurance"/> does not reduce their damage.</summary>
    Bomb = 8,
}
