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
    public Vector2 Position,
        Direction;
    public float Heading,
        Speed,
        Acceleration,
        MaxSpeed,
        Turn;
    public float Age,
        ReleaseAt;
    public float Radius,
        Margin;

    /// <summary>Angle, spin and scale of the sprite.</summary>
    public float Angle,
        Spin,
        Scale;
    public int Id,
        LaunchFrame;
    public ushort Look;
    public BulletTraits Traits;
    public Touches Touching;

    public void SetHeading(float heading)
    {
        Heading = heading;
        Direction = SkarvelUtil.Direction(heading);
    }
}

/// <summary>Data that only some bullets need. It keeps its index for the bullet's life.</summary>
struct Steering
{
    public float HomingSpeed,
        HomingIncrease;
    public float WaveHeading,
        WaveSpeed,
        WaveRange,
        WaveSpeedIncrease,
        WaveRangeIncrease,
        WaveFrames;
    public float PauseFrom,
        PauseTo;
    public Transform? Target;
    public Enemy? FireEnemy;
    public SkarvelBaseShot? Owner;
    public SkarvelBullet? Object;
    public int ObjectLife;
}
