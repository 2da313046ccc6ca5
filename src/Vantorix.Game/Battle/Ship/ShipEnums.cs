namespace Vantorix.Game;

/// <summary>What the temperature does to a ship or an enemy.</summary>
public enum TemperatureState
{
    Normal = 0,
    Burned = 1,
    Chilled = 2,
    Frozen = 3,
}

/// <summary>The element of the shield item used in this battle.</summary>
public enum ShieldType
{
    Basic = 0,
    Ice = 1,
    Fire = 2,
}

/// <summary>The kind of bomb that the player has brought into this battle.</summary>
public enum BombType
{
    Basic = 0,

    /// <summary>Until it is used, the ship also fires lightning.</summary>
    Electro = 1,
}

/// <summary>What enemies can do to the player's ship for a while.</summary>
public enum PlayerDebuff
{
    None = 0,

    /// <summary>The ship moves in the opposite direction.</summary>
    Disoriented = 1,

    /// <summary>Shows frost over the screen, and does nothing else.</summary>
    Jammed = 2,

    /// <summary>Acid spreads over the ship. It slows the guns, and finally destroys the ship.</summary>
    Corroded = 3,

    /// <summary>The ship loses its shields, and is stunned again and again.</summary>
    Disrupted = 4,
}

/// <summary>Impact effects are limited per type, so that dense fire cannot flood the screen.</summary>
public enum ImpactType
{
    BulletImpact = 0,
    DeadExplosion = 1,
    Unlimited = 1000,
}
