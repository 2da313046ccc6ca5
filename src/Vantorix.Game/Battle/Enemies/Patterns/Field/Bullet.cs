namespace Vantorix.Game;

[Flags]
enum BulletTraits : byte
{
    None = 0,
    Launched = 1,
    Homing = 2,
    Waving = 4,
    Pausing = 8,

    /// <summary>Without a target it turns up the screen.</summary>
    TurnsUp = 16,

    /// <summary>An object flies along.</summary>
    HasObject = 32,
    Ended = 64,

    Steered = Homing | Waving,
}

/// <summary>What every frame needs of a bullet. They lie side by side, oldest first.</summary>
struct Bullet
{
    public Vector2 Position, Direction;
    public float Heading, Speed, Acceleration, MaxSpeed, Turn;
    public float Age, ReleaseAt;
    public float Radius, Margin;

    /// <summary>Of the picture.</summary>
    public float Angle, Spin, Scale;
    public int Id, LaunchedIn;
    public ushort Look;
    public BulletTraits Traits;
    public Touches Touching;

    public void Head(float heading)
    {
        Heading = heading;
        Direction = SkarvelUtil.Direction(heading);
    }
}

/// <summary>What only some bullets need. It keeps its place for the bullet's life.</summary>
struct Steering
{
    public float HomingSpeed, HomingIncrease;
    public float WaveHeading, WaveSpeed, WaveRange, WaveSpeedIncrease, WaveRangeIncrease, WaveFrames;
    public float PauseFrom, PauseTo;
    public Transform? Target;
    public Enemy? FireEnemy;
    public SkarvelBaseShot? Owner;
    public SkarvelBullet? Object;
    public int ObjectLife;
}
