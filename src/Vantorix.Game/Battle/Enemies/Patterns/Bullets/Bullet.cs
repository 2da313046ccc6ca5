namespace Vantorix.Game;

/// <summary>What applies to a bullet.</summary>
[Flags]
enum BulletTraits : byte
{
    None = 0,
    Launched = 1,
    Homing = 2,
    Swaying = 4,
    Pausing = 8,

    /// <summary>A game object moves with the bullet.</summary>
    HasObject = 16,

    /// <summary>The bullet is over. The next pass removes it from the array.</summary>
    Ended = 32,

    Steered = Homing | Swaying,
}

/// <summary>Data that every bullet needs in every frame. Bullets are stored side by side, oldest first.</summary>
struct Bullet
{
    public Vector2 Position;

    /// <summary>The direction of <see cref="Heading"/> as a vector of length 1.</summary>
    public Vector2 Direction;

    /// <summary>Flight direction in degrees, counter-clockwise; 0 is up.</summary>
    public float Heading;

    /// <summary>Degrees per second.</summary>
    public float TurnSpeed;

    /// <summary>Units per second.</summary>
    public float Speed;
    public float Acceleration;

    /// <summary>Maximum speed; 0 means no limit.</summary>
    public float MaxSpeed;

    /// <summary>Seconds since the bullet was created.</summary>
    public float Age;

    /// <summary>Age at which the bullet ends.</summary>
    public float MaxAge;
    public float Radius;

    /// <summary>Rotation of the sprite relative to the flight direction, in degrees.</summary>
    public float SpriteAngle;

    /// <summary>Degrees per second by which that rotation changes.</summary>
    public float SpriteSpin;
    public float Scale;

    /// <summary>Index of the bullet's <see cref="SteeringState"/>, which does not change during its life.</summary>
    public int Id;

    /// <summary>Frame in which the bullet was launched. It has already made its step for that frame.</summary>
    public int LaunchFrame;

    /// <summary>Index in <see cref="BulletLooks.All"/>.</summary>
    public ushort LookIndex;
    public BulletTraits Traits;

    /// <summary>What the bullet touched in the last step.</summary>
    public ContactKinds CurrentContacts;

    /// <summary>Whether the bullet has not ended, and is only a sprite instead of a whole object.</summary>
    public readonly bool IsFlyingSprite => (Traits & (BulletTraits.Ended | BulletTraits.HasObject)) == 0;

    public void SetHeading(float heading)
    {
        Heading = heading;
        Direction = PatternHelpers.GetDirection(heading);
    }
}

/// <summary>Data that only some bullets need, stored by the bullet's id.</summary>
struct SteeringState
{
    /// <summary>Degrees per second by which a homing bullet turns towards its target.</summary>
    public float HomingSpeed;
    public Transform? Target;

    /// <summary>The heading around which a bullet sways.</summary>
    public float CenterHeading;
    public float SwaySpeed;
    public float SwayDegrees;

    /// <summary>Number of frames for which the bullet has been swaying.</summary>
    public float SwayFrames;

    /// <summary>Age at which the bullet stops.</summary>
    public float PauseStart;

    /// <summary>Age at which the bullet flies on.</summary>
    public float PauseEnd;
    public Enemy? FiringEnemy;
    public BaseShot? SourceShot;

    /// <summary>The game object that moves with the bullet.</summary>
    public BulletObject? Object;

    /// <summary>How often the pooled object had been spawned. A higher count means that it has been reused.</summary>
    public int ObjectGeneration;
}
