using System.Numerics;

namespace Vantorix.Game;

/// <summary>Ship 7: a shower of small shots fired one by one, and two orbs that curve towards their targets.</summary>
public partial class PlayerController
{
    const float ShowerTime = 0.1f;

    readonly record struct Shower(int Count, float Damage, float Side, int Large = 0, float LargeDamage = 0);

    static readonly Shower[] Ship7Volleys =
    [
        new(1, 2.248f, 1.405f),
        new(2, 1.687f, 2.202f),
        new(3, 1.5f, 3),
        new(4, 1.5f, 4),
        new(4, 2.25f, 5),
        new(5, 2.2f, 6),
        new(5, 2.5f, 6),
        new(6, 2.3f, 6),
        new(6, 2.7f, 6),
        new(7, 2.6f, 6),
        new(7, 2.6f, 6),
        new(7, 2.8f, 7),
        new(7, 3, 8),
        new(8, 3, 8),
        new(6, 3, 8, 2, 4),
        new(4, 3, 8, 4, 4),
        new(5, 3, 8, 4, 4),
    ];

    readonly record struct Shot7(Vector2 From, float Damage, float Speed, float Scale);

    DelayedShots<Shot7>? shower;

    public Transform? evolve7_bullOri;

    public void Fire7(int level)
    {
        if (level < 0 || level >= Ship7Volleys.Length)
            return;
        Shower volley = Ship7Volleys[level];
        float wing = level == SUPER_LEVEL_BULL ? dmgSuperWing : 1;
        Vector2 ship = Transform.Position;
        for (int i = 0; i < volley.Large + volley.Count; i++)
        {
            bool large = i < volley.Large;
            float damage = (large ? volley.LargeDamage : volley.Damage) * wing;
            Fire7_Main(ship + new Vector2(0, 1.3f), damage, 30, Rng.Range(0f, ShowerTime), large ? bullScaleSuper : 1);
        }
        Vector2 side = ItemManager.SkinOf(7) == 2 ? new(0.6f, 0.8f) : new(0.5f, 1.1f);
        Fire7_Sub(ship + side with { X = -side.X }, volley.Side * wing, 90, FindNearestTarget(-1, TopEdge), 0);
        Fire7_Sub(ship + side, volley.Side * wing, -90, FindNearestTarget(1, TopEdge), 0);
    }

    public void Fire7_Main(Vector2 posFire, float dmg, float speed, float timedelay, float scale) =>
        (shower ??= new(Release7)).Add(timedelay, new Shot7(posFire, dmg, speed, scale));

    void Release7(Shot7 shot)
    {
        float cone = levelBull / 3 + 4;
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", shot.From, Rng.Range(-cone, cone));
        float scale = super ? bullScaleSuper : shot.Scale;
        if (scale != 1)
            bullet.SetScaleFade(1, scale);
        float evolve = player.IsEvolving ? bull7evolve_dmgMult : 1;
        bullet.setBullet(ShotDamage(7, shot.Damage * evolve), shot.Speed, null, 20, 15, 0, DamageType._NONE, false);
    }

    /// <summary>
    /// Fires an orb sideways while the side guns are active. A fixed damage above 0 is used unchanged, and at any time.
    /// </summary>
    public void Fire7_Sub(Vector2 posFire, float damage, float rot, Transform? dir, float fixedDmg)
    {
        if (fixedDmg <= 0 && secCD > 0)
            return;
        float dealt = fixedDmg > 0 ? fixedDmg : ShotDamage(7, damage) * (ItemManager.SkinOf(7) == 2 ? 0.75f : 1);
        BulletController orb = Pools.Spawn<BulletController>("BullPlayerNew2", posFire, rot);
        orb.setBullet(dealt, player.IsEvolving ? 15 : 10, dir, 21, 15, 0, DamageType._NONE, false);
        if (fixedDmg <= 0)
            orb.onHitTarget.Add(OnBull7SubHit);
    }

    /// <summary>With some skins, an orb that hits may split into two weaker ones, which do not split again.</summary>
    public void OnBull7SubHit(BulletController bc)
    {
        if (!Skins.HasExtras(ItemManager.SkinOf(7)) || Rng.Value > ship7skin4dupRate)
            return;
        Vector2 at = bc.Transform.Position - new Vector2(0, 0.1f);
        Transform? target = FindNearestTarget(0, TopEdge);
        Fire7_Sub(at, 0, Rng.Range(120, 160), target, bc.dmg * ship7skin4dupDmgMult);
        Fire7_Sub(at, 0, Rng.Range(-160, -120), target, bc.dmg * ship7skin4dupDmgMult);
    }

    /// <summary>Returns false if no enemy is high enough. The caller then tries again.</summary>
    public bool FireBull7Evolve()
    {
        int high = 0;
        Enemy? target = null;
        foreach (Enemy enemy in GameManager.aliveEnemies)
        {
            // Reservoir sampling: every enemy has the same chance of being chosen.
            if (
                enemy.IsTargetable
                && enemy.Transform.Position.Y > GameManager.noFreezeBottomY
                && Rng.Range(0, ++high) == 0
            )
                target = enemy;
        }
        if (target == null)
            return false;
        MGEvolveBull7Explosion shot = Pools.Spawn<MGEvolveBull7Explosion>(
            "BullPlayer_7Evolve",
            (evolve7_bullOri ?? Transform).Position
        );
        shot.bulletCtrl?.setBullet(levelBull * 0.5f + 5, 0, null, 21, 15, 0, DamageType._NONE, false);
        shot.Fire(target.Transform.Position);
        return true;
    }
}
