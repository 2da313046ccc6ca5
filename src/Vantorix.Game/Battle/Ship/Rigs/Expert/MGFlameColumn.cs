/*
 * Deals fire damage through a column that MGInstantColumn times and draws: Activate spawns a
 * pooled copy, and the base class calls the hit methods on contact.
 */
namespace Vantorix.Game;

/// <summary>Strikes after a short warning, and sets on fire what survives.</summary>
public sealed class MGFlameColumn : MGInstantColumn
{
    const string Template = "FlameColumn";

    public float damage = 30, burnedDur = 3;

    public static void Register() => Templates.Register(Template, static thing => Build<MGFlameColumn>(thing, "#FF9A3A", "Ship/FlameColumn").warning = 0.6f);

    public static void Activate(float x, float damage)
    {
        // A pooled copy can still hold the damage of its last use, so each activation sets it,
        // before the 0.6 second warning ends and the collider is enabled.
        Pools.Spawn<MGFlameColumn>(Template, new Vector2(x, 0)).damage = damage;
        SoundManager.instance.PlaySoundFx("fire");
    }

    protected override void OnHitEnemy(Enemy e)
    {
        e.TakeDamageByLazer(damage, 0, DamageType.Beam, 1);
        if (e.hp > 0)
            e.ApplyBurned(burnedDur, 0);
    }

    protected override void OnHitStone(Stone s) => s.TakeDamageByLaser(damage, DamageType.Beam);
}
