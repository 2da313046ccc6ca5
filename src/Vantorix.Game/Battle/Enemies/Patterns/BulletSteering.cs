namespace Vantorix.Game;

/// <summary>How a bullet steers in flight. By default, it only turns as its shot specifies.</summary>
public readonly record struct BulletSteering
{
    /// <summary>Degrees per second by which the bullet turns towards <see cref="Target"/>.</summary>
    public float HomingSpeed { get; init; }
    public Transform? Target { get; init; }
    public bool IsHoming { get; init; }

    /// <summary>Whether the bullet sways to both sides of its heading.</summary>
    public bool IsSwaying { get; init; }

    /// <summary>Speed of the swaying, in hundredths of a radian per frame.</summary>
    public float SwaySpeed { get; init; }

    /// <summary>Width of the swaying in degrees, from one side to the other.</summary>
    public float SwayDegrees { get; init; }

    public static BulletSteering CreateHoming(Transform? target, float degreesPerSecond) =>
        new()
        {
            IsHoming = true,
            Target = target,
            HomingSpeed = degreesPerSecond,
        };

    public static BulletSteering CreateSwaying(float speed, float degrees) =>
        new()
        {
            IsSwaying = true,
            SwaySpeed = speed,
            SwayDegrees = degrees,
        };

    /// <summary>Writes this steering into the data of a bullet that is launched at the given angle.</summary>
    internal void WriteTo(ref Bullet bullet, ref SteeringState steering, float angle)
    {
        if (IsHoming)
        {
            bullet.Traits |= BulletTraits.Homing;
            steering.Target = Target;
            steering.HomingSpeed = HomingSpeed;
        }
        else if (IsSwaying)
        {
            bullet.Traits |= BulletTraits.Swaying;
            steering.CenterHeading = angle;
            steering.SwaySpeed = SwaySpeed;
            steering.SwayDegrees = SwayDegrees;
        }
    }
}
