using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Moves a bullet of the player. It flies straight ahead, accelerates upwards, or turns towards a target.
/// </summary>
public sealed class BulletFlight(PlayerBullet bullet)
{
    // Factors on the speed of bullets that do not home on a given target.
    const float StraightSpeedFactor = 0.5f;
    const float AcceleratingStartSpeedFactor = 0.3f;
    const float SeekingSpeedFactor = 2;

    /// <summary>
    /// The limits for turning are in degrees per update. They are meant for this number of updates a second.
    /// </summary>
    const float UpdatesPerSecond = 60;

    /// <summary>How fast a bullet without a target turns back to straight up.</summary>
    const float StraighteningPerSecond = 5;

    /// <summary>
    /// Degrees per update by which the turning of bullets with <see cref="PlayerBullet.CanRetarget"/> increases each
    /// second. Otherwise they could circle a close target forever.
    /// </summary>
    const float TurnGainPerSecond = 6;

    Vector2 velocity;

    /// <summary>Negative for bullets that accelerate upwards.</summary>
    float gravity;

    bool isHoming;
    Transform? homingTarget;

    /// <summary>
    /// The spawn count of the target's object when it was chosen. A higher one means that the target has died, and that
    /// its object is already used again as another enemy.
    /// </summary>
    internal int TargetSpawnCount;

    /// <summary>The point next to the target's centre that the bullet aims at.</summary>
    Vector2 homingOffset;

    /// <summary>Limit for turning towards the target, in degrees per update.</summary>
    float maxHomingTurn;

    Transform Transform => bullet.Transform;

    /// <summary>
    /// Starts the flight: towards a target if there is one or if the bullet seeks one, otherwise straight.
    /// </summary>
    internal void Launch(Transform? target, float maxTurn, float offsetRadius)
    {
        if (target != null || bullet.ShouldSeekTarget)
            HomeOnTarget(target, maxTurn, offsetRadius);
        else
            FlyStraight();
    }

    public void FlyStraight() => Fly(bullet.Speed * StraightSpeedFactor);

    internal void Fly(float unitsPerSecond)
    {
        isHoming = false;
        gravity = 0;
        velocity = Transform.Up * unitsPerSecond;
    }

    /// <summary>Starts slowly. A negative gravity then accelerates the bullet upwards.</summary>
    internal void FlyAccelerating(float gravityScale)
    {
        Fly(bullet.Speed * AcceleratingStartSpeedFactor);
        gravity = bullet.ShouldDetectHitsByContact ? Physics.Gravity * gravityScale : 0;
    }

    /// <summary>Flies towards a target. Without one, the bullet looks for a target itself.</summary>
    /// <param name="maxTurn">Limit for turning, in degrees per update.</param>
    /// <param name="offsetRadius">How far from the centre of the target the bullet may aim.</param>
    void HomeOnTarget(Transform? target, float maxTurn, float offsetRadius)
    {
        isHoming = true;
        gravity = 0;
        SetTarget(target);
        maxHomingTurn = maxTurn;
        homingOffset = offsetRadius == 0 ? Vector2.Zero : ChoosePointInCircle(offsetRadius);
        Steer(0);
    }

    void SetTarget(Transform? target)
    {
        homingTarget = target;
        TargetSpawnCount = target?.GameObject.SpawnCount ?? 0;
    }

    static Vector2 ChoosePointInCircle(float radius) =>
        Angles.ToDirection(GameRandom.Range(0f, 360f)) * (MathF.Sqrt(GameRandom.Fraction) * radius);

    public void Stop()
    {
        velocity = Vector2.Zero;
        isHoming = false;
    }

    internal void Update(float delta)
    {
        if (isHoming)
            Steer(delta);
        velocity.Y -= gravity * delta;
        if (velocity != Vector2.Zero)
            Transform.Position += velocity * delta;
    }

    /// <summary>Whether the target is hidden or has died.</summary>
    bool IsGone(Transform target) =>
        !target.GameObject.IsActive
        || target.GameObject.SpawnCount != TargetSpawnCount
        || target.GameObject.GetInParent<Enemy>() is { Health: <= 0 };

    bool NeedsTarget()
    {
        if (!homingTarget.Exists())
            return true;
        return bullet.CanRetarget
            && (IsGone(homingTarget) || homingTarget.GameObject.Get<Collider>() is { Enabled: false });
    }

    /// <summary>Turns towards the target, or slowly back to straight up if there is none.</summary>
    void Steer(float delta)
    {
        if (bullet.CanRetarget)
            maxHomingTurn += TurnGainPerSecond * delta;
        if (NeedsTarget())
            SetTarget(ShotTargets.FindNearest(Transform, preferredSide: 0));
        float rotation = Transform.Rotation;
        if (homingTarget != null && !IsGone(homingTarget))
        {
            float targetRotation = Angles.FromDirection(homingTarget.Position + homingOffset - Transform.Position) - 90;
            Transform.Rotation = Angles.TurnTowards(rotation, targetRotation, maxHomingTurn * delta * UpdatesPerSecond);
        }
        else
        {
            float share = Math.Min(1, delta * StraighteningPerSecond);
            Transform.Rotation = rotation + Angles.GetShortestTurn(rotation, 0) * share;
        }
        // Bullets that look for a target themselves speed up as soon as they have one.
        bool isChasing = bullet.ShouldSeekTarget && homingTarget != null;
        velocity = Transform.Up * (isChasing ? bullet.Speed * SeekingSpeedFactor : bullet.Speed);
    }
}
