namespace Vantorix.Game;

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

public enum BombType
{
    Basic = 0,
    Electro = 1,
}

public enum PlayerDebuff
{
    NONE = 0,
    Disoriented = 1,
    Jammed = 2,
    Corroded = 3,
    Disrupted = 4,
}

/// <summary>Full-screen overlays. Each value is the name of a template.</summary>
public enum ScreenEffect
{
    Blind = 0,
    Frozen = 1,
    Slowed = 2,
    Super = 3,
    Corroded = 4,
    Disrupted = 5,
}

/// <summary>Impact effects are limited per type, so that dense fire cannot flood the screen.</summary>
public enum ImpactType
{
    BulletImpact = 0,
    DeadExplosion = 1,
    Unlimited = 1000,
}
