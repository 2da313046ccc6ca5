namespace Vantorix.Game;

/// <summary>
/// Shots that bounce off the sides of the screen. At the highest level, they split at the first wall.
/// </summary>
sealed class BouncyGunSkill : ActiveSkill
{
    /// <summary>Distance of the walls from the centre of the screen, and their thickness.</summary>
    const float WallAt = 4.1f;
    const float WallWidth = 1;

    Action<Collider, BulletController>? bounce;
    Action<Collider, BulletController>? split;

    public override int Id => 1;

    public override void SkillExecute()
    {
        base.SkillExecute();
        if (split == null)
            BuildWalls();
        bounce = Bounce;
        split = Split;
    }

    void BuildWalls()
    {
        foreach (float side in new[] { -WallAt, WallAt })
        {
            GameObject wall = new("Wall", active: false, Transform)
            {
                Tag = "Wall",
                Layer = Layers.Wall,
                Transform = { LocalPosition = new Vector2(side, 0) },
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

    void Launch(Vector2 at, float angle) => Bullet(at, angle)._OnHitContact = SkillLevel < MAX_LEVEL ? bounce : split;

    void Bounce(Collider other, BulletController bullet)
    {
        if (other.GameObject.Tag != "Wall")
            return;
        bullet.Transform.Rotation = -bullet.Transform.Rotation;
        bullet.SetVelocity();
        Play("shot-spark", 0.5f);
    }

    void Split(Collider other, BulletController bullet)
    {
        if (other.GameObject.Tag != "Wall")
            return;
        Bounce(other, bullet);
        bullet._OnHitContact = bounce;
        Bullet(bullet.Transform.Position, 0.6f * Angles.Delta(0, bullet.Transform.Rotation));
        BulletController.SpawnImpact("EffHitBull8", bullet.Transform.Position, 0, ImpactType.BulletImpact, true);
    }
}
