namespace Vantorix.Game;

/// <summary>Makes a bullet bounce off walls. A wall's local right direction is its surface normal.</summary>
public class BouncingBullet : Component
{
    const string WallName = "BoxReflect";
    const int WallLayerMask = 1 << CollisionLayers.Wall;
    const float WallSearchDistance = 1;
    const float BounceDistance = 0.1f;

    /// <summary>Seconds after a bounce in which the bullet ignores walls.</summary>
    const float BounceCooldown = 0.1f;

    public string BounceSound = "";
    public string ImpactEffect = "";

    /// <summary>Maximum number of bounces; below 1 there is no limit.</summary>
    public int MaxBounces;
    public int BounceCount;
    public float BounceCooldownLeft = -1;

    // The next wall, and where the bullet will fly from there. Both are zero if there is no wall ahead.
    public Vector2 WallHitPoint;
    public Vector2 ReflectedDirection;
    public float LastWallDistance;

    protected override void OnEnable()
    {
        BounceCount = 0;
        ForgetWall();
        BounceCooldownLeft = -1;
    }

    protected override void Update()
    {
        if (BounceCooldownLeft > 0)
            BounceCooldownLeft -= Time.Delta;
        if (BounceCooldownLeft <= 0)
            BounceIfAtWall();
    }

    void BounceIfAtWall()
    {
        LookForWall();
        bool hasFoundWall = WallHitPoint.LengthSquared() >= 1e-10f;
        if (!hasFoundWall)
            return;
        float distance = Vector2.Distance(Transform.Position, WallHitPoint);
        bool hasPassedWall = LastWallDistance > 0 && distance > LastWallDistance;
        if (distance <= BounceDistance || hasPassedWall)
            Bounce(ReflectedDirection);
        else
            LastWallDistance = distance;
    }

    void LookForWall()
    {
        Vector2 heading = Transform.Up;
        if (Physics.Raycast(Transform.Position, heading, WallSearchDistance, WallLayerMask) is not { } wall)
            return;
        if (wall.Object.Name != WallName)
            return;
        WallHitPoint = wall.Point;
        ReflectedDirection = Vector2.Reflect(heading, wall.Object.Transform.Right);
    }

    public void Bounce(Vector2 direction)
    {
        if (ImpactEffect != "" && !IsOffscreen())
            BattleEffects.PlayImpact(ImpactEffect, Transform.Position);
        if (MaxBounces >= 1 && BounceCount >= MaxBounces)
            return;
        BounceCount++;
        if (BounceSound != "")
            SoundManager.Instance.PlayEffect(BounceSound);
        Transform.Rotation = Angles.FromDirection(direction) - 90;
        ForgetWall();
        BounceCooldownLeft = BounceCooldown;
    }

    public bool IsOffscreen() =>
        MathF.Abs(Transform.LocalPosition.Y) >= EnemyBullet.MaxY
        || MathF.Abs(Transform.LocalPosition.X) >= EnemyBullet.MaxX;

    void ForgetWall()
    {
        WallHitPoint = Vector2.Zero;
        ReflectedDirection = Vector2.Zero;
        LastWallDistance = 0;
    }
}
