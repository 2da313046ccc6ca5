namespace Vantorix.Game;

/// <summary>A column of fire that hits after a short warning and sets the survivors on fire.</summary>
public sealed class FlameColumn : BeamColumn
{
    const string Template = "FlameColumn";

    public float Damage = 30;
    public float BurnSeconds = 3;

    public static void Register() =>
        Templates.Register(
            Template,
            static root =>
            {
                FlameColumn column = Build<FlameColumn>(root, "#FF9A3A", "Ship/FlameColumn");
                column.WarningSeconds = 0.6f;
                column.FirstHitLaser = ShipLooks.AddChild(root, "Ray", new Vector2(0, -Height / 2)).Add<WideLaser>();
                // Must not be longer than the column: enemies that wait above it are hit when they fly in.
                column.FirstHitLaser.Reach = Height;
                column.FirstHitLaser.CastRadius = Width / 2;
                column.FirstHitLaser.HitExplosion = "BossHit";
            }
        );

    public static void Activate(float x, float damage)
    {
        FlameColumn column = Pools.Spawn<FlameColumn>(Template, new Vector2(x, 0));
        column.Damage = damage;
        column.FirstHitLaser!.SingleShotDamage = damage;
        column.FirstHitLaser.BurnSeconds = column.BurnSeconds;
        SoundManager.Instance.PlayEffect("fire");
    }

    protected override void OnHitEnemy(Enemy enemy)
    {
        enemy.TakeAreaDamage(Damage, DamageType.Laser);
        if (enemy.Health > 0)
            enemy.Status.ApplyBurn(BurnSeconds);
    }

    protected override void OnHitRock(Rock rock) => rock.TakeAreaDamage(Damage, DamageType.Laser);
}
