namespace Vantorix.Game;

[Flags]
enum BulletTraits : byte
{
    None = 0,
    Launched = 1,
    Homing = 2,
    Waving = 4,
    Pausing = 8,

    /// <summary>Turns up the screen when it has no target.</summary>
    TurnsUp = 16,

    /// <summary>A game object moves with the bullet.</summary>
    HasObject = 32,
    Ended = 64,

    Steered = Homing | Waving,
}

/// <summary>Data that every bullet needs in every frame. Bullets are stored side by side, oldest first.</summary>
struct Bullet
{
    public Vector2 Position;
    public Vector2 Direction;

    /// <summary>Degrees, counter-clockwise; 0 is up. <see cref="TurnSpeed"/> is in degrees per second.</summary>
    public float Heading;
    public float TurnSpeed;

    /// <summary>Speed in units per second; a maximum of 0 means no limit.</summary>
    public float Speed;
    public float Acceleration;
    public float MaxSpeed;

    /// <summary>Seconds since the bullet was created, and the age at which it ends.</summary>
    public float Age;
    public float MaxAge;
    public float Radius;

    /// <summary>How much further above and below the field the bullet may fly before it ends.</summary>
    public float Margin;

    /// <summary>Angle, spin and scale of the sprite.</summary>
    public float SpriteAngle;
    public float SpriteSpin;
    public float Scale;

    /// <summary>Index of the bullet's <see cref="SteeringState"/>, which does not change during its life.</summary>
    public int Id;

    /// <summary>Frame in which the bullet was launched and has already made its first step.</summary>
    public int LaunchFrame;

    /// <summary>Index in <see cref="BulletLooks.List"/>.</summary>
    public ushort Look;
    public BulletTraits Traits;
    public Touches Touching;

    public void SetHeading(float heading)
    {
        Heading = heading;
        Direction = PatternHelpers.DirectionOf(heading);
    }
}

/// <summary>Data that only some bullets need, stored by the bullet's id.</summary>
struct SteeringState
{
    public float HomingSpeed;
    public float HomingIncrease;
    public float WaveHeading;
    public float WaveSpeed;
    public float WaveRange;
    public float WaveSpeedIncrease;
    public float WaveRangeIncrease;
    public float WaveFrames;
    public float PauseStart;
    public float PauseEnd;
    public Transform? Target;
    public Enemy? FiringEnemy;
    public BaseShot? SourceShot;
    public BulletObject? Object;

    /// <summary>Generation of the pooled object, to notice when it has been reused for something else.</summary>
    public int ObjectGeneration;
}
