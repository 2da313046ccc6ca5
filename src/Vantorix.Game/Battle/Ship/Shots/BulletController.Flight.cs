using System.Numerics;

namespace Vantorix.Game;

/// <summary>Movement of a bullet: straight, falling or homing, until it leaves the field.</summary>
public partial class BulletController
{
    const float SideEdge = 5;
    const float SeekRadius = 7.2f;

    /// <summary>
    /// Degrees per update by which the turning of bullets with <see cref="canRetarget"/> increases each second.
    /// Otherwise they could circle a close target forever.
    /// </summary>
    const float TurnGainPerSecond = 6;

    /// <summary>Bullets that fly straight move at half this speed, in world units per second.</summary>
    public float speed;

    /// <summary>
    /// Whether contacts of the bullet's collider report its hits. Otherwise it checks for hits itself at every physics
    /// step.
    /// </summary>
    public bool useVelocity = true;

    /// <summary>Whether to home on the nearest target if none was given.</summary>
    public bool alwaysSeekTarget;

    /// <summary>Whether to look for another target when the current one is destroyed or hidden.</summary>
    public bool canRetarget;
    public bool destroyOffScreen = true;

    /// <summary>How far above the screen the bullet may fly before it despawns.</summary>
    public float topDestroyOffset;

    /// <summary>Height at which a main bullet of ship 10 bursts.</summary>
    public float randomY10;

    bool isMove;
    Vector2 velocity;
    float gravity;

    bool homing;
    Transform? homingTarget;
    Vector2 dirOffset;
    float maxHomingTurn;

    void Launch(Transform? target, float maxTurn, float offsetRadius)
    {
        if (target != null || alwaysSeekTarget)
            MoveDir(target, maxTurn, offsetRadius);
        else
            Fly(speed * 0.5f);
    }

    void Fly(float unitsPerSecond)
    {
        homing = false;
        gravity = 0;
        velocity = Transform.Up * unitsPerSecond;
    }

    void FlyFalling(float scale)
    {
        Fly(speed * 0.3f);
        gravity = useVelocity ? Physics.Gravity * scale : 0;
    }

    /// <summary>
    /// Homes on a target, turning by at most <paramref name="maxTurn"/> degrees per update. Without a target, the
    /// bullet looks for one itself.
    /// </summary>
    public void MoveDir(Transform? target, float maxTurn, float offsetRadius)
    {
        homing = true;
        gravity = 0;
        homingTarget = target;
        maxHomingTurn = maxTurn;
        dirOffset =
            offsetRadius == 0
                ? Vector2.Zero
                : Angles.Direction(Rng.Range(0f, 360f)) * (MathF.Sqrt(Rng.Value) * offsetRadius);
        Steer(0);
    }

    /// <summary>Only works once per spawn.</summary>
    public void Move()
    {
        if (isMove)
            return;
        isMove = true;
        Fly(speed * 0.5f);
    }

    public void Stop() => velocity = Vector2.Zero;

    public void SetVelocity() => Fly(speed * 0.5f);

    protected override void Update()
    {
        float delta = Time.Delta;
        if (UpdateEnding(delta))
            return;
        if (homing)
            Steer(delta);
        velocity.Y -= gravity * delta;
        if (velocity != Vector2.Zero)
            Transform.Position += velocity * delta;
        if (isSuper)
            FadeInSuperMode();
        EndOffScreen();
    }

    void EndOffScreen()
    {
        float x = Transform.Position.X;
        float y = Transform.Position.Y;
        if (typeBull is >= BULLET_MAIN_10 and <= BULLET_MAIN_10_LAST && y >= randomY10)
        {
            Destroy();
            return;
        }
        float edge = ItemManager.sizeYCamera;
        if (destroyOffScreen && (y <= -1 - edge || y >= edge + topDestroyOffset || Math.Abs(x) >= SideEdge))
            Destroy2(true);
    }

    static bool IsGone(Transform target) =>
        !target.GameObject.Active || target.GameObject.GetInParent<Enemy>() is { hp: <= 0 };

    bool NeedsTarget()
    {
        if (!homingTarget.IsAlive())
            return true;
        return canRetarget && (IsGone(homingTarget) || homingTarget.GameObject.Get<Collider>() is { Enabled: false });
    }

    /// <summary>
    /// Most bullets never change their target. If it is deactivated or dead, they straighten and fly on.
    /// </summary>
    void Steer(float delta)
    {
        if (canRetarget)
            maxHomingTurn += TurnGainPerSecond * delta;
        if (NeedsTarget())
            homingTarget = PlayerController.Instance.FindNearestTarget(0, SeekRadius, false, Transform, -SeekRadius);
        float rotation = Transform.Rotation;
        if (homingTarget != null && !IsGone(homingTarget))
        {
            float targetRotation = Angles.Of(homingTarget.Position + dirOffset - Transform.Position) - 90;
            Transform.Rotation = Angles.Towards(rotation, targetRotation, maxHomingTurn * delta * 60);
        }
        else
        {
            Transform.Rotation = rotation + Angles.Delta(rotation, 0) * Math.Min(1, delta * 5);
        }
        velocity = Transform.Up * (alwaysSeekTarget && homingTarget != null ? speed * 2 : speed);
    }
}
