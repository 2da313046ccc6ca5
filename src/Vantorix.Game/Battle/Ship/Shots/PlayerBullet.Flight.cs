using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The flight of a bullet, until it hits something or leaves the field. It flies straight ahead, accelerates upwards,
/// or turns towards a target.
/// </summary>
public partial class PlayerBullet
{
    const float SideEdge = 5;

    /// <summary>
    /// The limits for turning are in degrees per update. They are meant for this number of updates a second.
    /// </summary>
    const float UpdatesPerSecond = 60;

    /// <summary>
    /// Degrees per update by which the turning of bullets with <see cref="CanRetarget"/> increases each second.
    /// Otherwise they could circle a close target forever.
    /// </summary>
    const float TurnGainPerSecond = 6;

    /// <summary>Bullets that fly straight move at half this speed, in world units per second.</summary>
    public float Speed;

    /// <summary>
    /// Whether contacts of the bullet's collider report its hits. Otherwise it checks for hits itself at every physics
    /// step.
    /// </summary>
    public bool ShouldDetectHitsByContact = true;

    /// <summary>Whether to home on the nearest target if none was given.</summary>
    public bool ShouldSeekTarget;

    /// <summary>Whether to look for another target when the current one is destroyed or hidden.</summary>
    public bool CanRetarget;
    public bool ShouldDespawnOffScreen = true;

    /// <summary>How far above the screen the bullet may fly before it despawns.</summary>
    public float AllowedHeightAboveScreen;

    /// <summary>Height at which a main bullet of ship 10 bursts.</summary>
    public float Ship10BurstY;

    Vector2 velocity;

    /// <summary>Negative for bullets that accelerate upwards.</summary>
    float gravity;

    bool isHoming;
    Transform? homingTarget;

    /// <summary>The point next to the target's centre that the bullet aims at.</summary>
    Vector2 homingOffset;

    /// <summary>Limit for turning towards the target, in degrees per update.</summary>
    float maxHomingTurn;

    /// <summary>
    /// Starts the flight: towards a target if there is one or if the bullet seeks one, otherwise straight.
    /// </summary>
    void Launch(Transform? target, float maxTurn, float offsetRadius)
    {
        if (target != null || ShouldSeekTarget)
            HomeOnTarget(target, maxTurn, offsetRadius);
        else
            FlyStraight();
    }

    public void FlyStraight() => Fly(Speed * 0.5f);

    void Fly(float unitsPerSecond)
    {
        isHoming = false;
        gravity = 0;
        velocity = Transform.Up * unitsPerSecond;
    }

    /// <summary>Starts slowly. A negative gravity then accelerates the bullet upwards.</summary>
    void FlyAccelerating(float gravityScale)
    {
        Fly(Speed * 0.3f);
        gravity = ShouldDetectHitsByContact ? Physics.Gravity * gravityScale : 0;
    }

    /// <summary>Flies towards a target. Without one, the bullet looks for a target itself.</summary>
    /// <param name="maxTurn">Limit for turning, in degrees per update.</param>
    /// <param name="offsetRadius">How far from the centre of the target the bullet may aim.</param>
    public void HomeOnTarget(Transform? target, float maxTurn, float offsetRadius)
    {
        isHoming = true;
        gravity = 0;
        homingTarget = target;
        maxHomingTurn = maxTurn;
        homingOffset = offsetRadius == 0 ? Vector2.Zero : RandomPointInCircle(offsetRadius);
        Steer(0);
    }

    static Vector2 RandomPointInCircle(float radius) =>
        Angles.Direction(GameRandom.Range(0f, 360f)) * (MathF.Sqrt(GameRandom.Fraction) * radius);

    public void Stop() => velocity = Vector2.Zero;

    protected override void Update()
    {
        float delta = Time.Delta;
        if (UpdateEnd(delta))
            return;
        if (isHoming)
            Steer(delta);
        velocity.Y -= gravity * delta;
        if (velocity != Vector2.Zero)
            Transform.Position += velocity * delta;
        if (isFiredInSuperMode)
            FadeInSuperMode();
        EndOffScreen();
    }

    /// <summary>
    /// Ends a bullet that has left the field. The shells of ship 10 burst before that, at a random height.
    /// </summary>
    void EndOffScreen()
    {
        float x = Transform.Position.X;
        float y = Transform.Position.Y;
        bool isBurstingShell = BulletType is >= Ship10FirstShell and <= Ship10LastShell;
        if (isBurstingShell && y >= Ship10BurstY)
        {
            SurviveHitOrEnd();
            return;
        }
        float edge = CurrentBattle.HalfCameraHeight;
        bool isOffScreen = y <= -1 - edge || y >= edge + AllowedHeightAboveScreen || Math.Abs(x) >= SideEdge;
        if (isOffScreen && ShouldDespawnOffScreen)
            EndAtOnce(silently: true);
    }

    /// <summary>Whether the target is hidden or has died.</summary>
    static bool IsGone(Transform target) =>
        !target.GameObject.IsActive || target.GameObject.GetInParent<Enemy>() is { Health: <= 0 };

    bool NeedsTarget()
    {
        if (!homingTarget.Exists())
            return true;
        return CanRetarget && (IsGone(homingTarget) || homingTarget.GameObject.Get<Collider>() is { Enabled: false });
    }

    /// <summary>Turns towards the target, or slowly back to straight up if there is none.</summary>
    void Steer(float delta)
    {
        if (CanRetarget)
            maxHomingTurn += TurnGainPerSecond * delta;
        if (NeedsTarget())
            homingTarget = ShotTargets.FindNearest(Transform, side: 0);
        float rotation = Transform.Rotation;
        if (homingTarget != null && !IsGone(homingTarget))
        {
            float targetRotation = Angles.Of(homingTarget.Position + homingOffset - Transform.Position) - 90;
            Transform.Rotation = Angles.TurnTowards(rotation, targetRotation, maxHomingTurn * delta * UpdatesPerSecond);
        }
        else
        {
            Transform.Rotation = rotation + Angles.ShortestTurn(rotation, 0) * Math.Min(1, delta * 5);
        }
        bool isChasing = ShouldSeekTarget && homingTarget != null;
        velocity = Transform.Up * (isChasing ? Speed * 2 : Speed);
    }
}
