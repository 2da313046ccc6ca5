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

    /// <summary>Number of bounces after which the bullet flies through walls; 0 for no limit.</summary>
    public int MaxBounces;

    int bounceCount;
    float cooldownLeft;

    /// <summary>
    /// Where the bullet will hit the next wall, and where it will fly from there; null if none is near.
    /// </summary>
    (Vector2 Point, Vector2 NewDirection)? nextHit;

    /// <summary>Distance to that point in the last frame.</summary>
    float lastDistance;

    bool CanBounce => cooldownLeft <= 0 && (MaxBounces <= 0 || bounceCount < MaxBounces);

    protected override void OnEnable()
    {
        bounceCount = 0;
        cooldownLeft = 0;
        ForgetWall();
    }

    void ForgetWall()
    {
        nextHit = null;
        lastDistance = float.PositiveInfinity;
    }

    protected override void Update()
    {
        cooldownLeft -= Time.Delta;
        if (!CanBounce)
            return;
        nextHit = FindNextHit() ?? nextHit;
        if (nextHit is not { } hit)
            return;
        float distance = Vector2.Distance(Transform.Position, hit.Point);
        bool hasPassedWall = distance > lastDistance;
        if (distance <= BounceDistance || hasPassedWall)
            Bounce(hit.NewDirection);
        else
            lastDistance = distance;
    }

    (Vector2 Point, Vector2 NewDirection)? FindNextHit()
    {
        Vector2 heading = Transform.Up;
        if (Physics.Raycast(Transform.Position, heading, WallSearchDistance, WallLayerMask) is not { } wall)
            return null;
        if (wall.Object.Name != WallName)
            return null;
        return (wall.Point, Vector2.Reflect(heading, wall.Object.Transform.Right));
    }

    void Bounce(Vector2 direction)
    {
        bounceCount++;
        cooldownLeft = BounceCooldown;
        ForgetWall();
        Transform.Rotation = Angles.FromDirection(direction) - 90;
        if (ImpactEffect != "")
            BattleEffects.PlayImpact(ImpactEffect, Transform.Position);
        if (BounceSound != "")
            SoundManager.Instance.PlayEffect(BounceSound);
    }
}
