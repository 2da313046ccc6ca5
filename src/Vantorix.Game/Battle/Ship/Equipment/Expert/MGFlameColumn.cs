namespace Vantorix.Game;

/// <summary>A column of fire that hits after a short warning and sets the survivors on fire.</summary>
public sealed class MGFlameColumn : MGInstantColumn
{
    const string Template = "FlameColumn";

    public float damage = 30;
    public float burnedDur = 3;

    public static void Register() =>
        Templates.Register(
            Template,
            static root =>
            {
                MGFlameColumn column = Build<MGFlameColumn>(root, "#FF9A3A", "Ship/FlameColumn");
                column.warning = 0.6f;
                column.rayLaser = ShipLooks.AddChild(root, "Ray", new Vector2(0, -Height / 2)).Add<MGLaser>();
                // No longer than the column, because enemies waiting above it are hit when they fly in.
                column.rayLaser.reach = Height;
                column.rayLaser.castRadius = Width / 2;
                column.rayLaser.impactId = "EffBossHit";
            }
        );

    public static void Activate(float x, float damage)
    {
        MGFlameColumn column = Pools.Spawn<MGFlameColumn>(Template, new Vector2(x, 0));
        column.damage = column.rayLaser!.singleShotDamage = damage;
        column.rayLaser.burnedDur = column.burnedDur;
        SoundManager.instance.PlaySoundFx("fire");
    }

    protected override void OnHitEnemy(Enemy enemy)
    {
        enemy.TakeDamageByLaser(damage, 0, DamageType.Beam, 1);
        if (enemy.hp > 0)
            enemy.ApplyBurned(burnedDur, 0);
    }

    protected override void OnHitStone(Stone rock) => rock.TakeDamageByLaser(damage, DamageType.Beam);
}
