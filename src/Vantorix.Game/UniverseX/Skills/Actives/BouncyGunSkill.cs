namespace Vantorix.Game;

/// <summary>
/// Shots that bounce off the sides of the screen. At the highest level, they split at the first wall.
/// </summary>
sealed class BouncyGunSkill : ActiveSkill
{
    /// <summary>Distance of the walls from the centre of the screen.</summary>
    const float WallDistance = 4.1f;
    const float WallWidth = 1;

    // The handlers of the shots. They are created once, because there are many shots.
    readonly Action<Collider, PlayerBullet> bounceHandler;
    readonly Action<Collider, PlayerBullet> splitHandler;
    bool hasWalls;

    public BouncyGunSkill()
    {
        bounceHandler = Bounce;
        splitHandler = Split;
    }

    public override int Id => 1;

    public override void StartSkill()
    {
        base.StartSkill();
        if (!hasWalls)
            BuildWalls();
        hasWalls = true;
    }

    void BuildWalls()
    {
        foreach (float x in new[] { -WallDistance, WallDistance })
        {
            GameObject wall = new("Wall", active: false, Transform)
            {
                Tag = "Wall",
                Layer = CollisionLayers.Wall,
                Transform = { LocalPosition = new Vector2(x, 0) },
            };
            wall.Add<BoxCollider>().Size = new Vector2(WallWidth, 16);
            wall.SetActive(true);
        }
    }

    protected override void Activate()
    {
        Fire(35);
        if (SkillLevel >= 2)
            Fire(30);
    }

    void Fire(float angle)
    {
        Launch(ShipPosition - new Vector2(0.5f, 0), angle);
        Launch(ShipPosition + new Vector2(0.5f, 0), -angle);
    }

    void Launch(Vector2 position, float angle) =>
        FireBullet(position, angle).ColliderHitHandler = SkillLevel < MaxLevel ? bounceHandler : splitHandler;

    void Bounce(Collider other, PlayerBullet bullet)
    {
        if (other.GameObject.Tag != "Wall")
            return;
        bullet.Transform.Rotation = -bullet.Transform.Rotation;
        bullet.Flight.FlyStraight();
        PlaySound("shot-spark", 0.5f);
    }

    void Split(Collider other, PlayerBullet bullet)
    {
        if (other.GameObject.Tag != "Wall")
            return;
        Bounce(other, bullet);
        bullet.ColliderHitHandler = bounceHandler;
        FireBullet(bullet.Transform.Position, 0.6f * Angles.GetShortestTurn(0, bullet.Transform.Rotation));
        ImpactEffects.Spawn("BlueHit", bullet.Transform.Position);
    }
}
