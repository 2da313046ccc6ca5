using System.Numerics;

namespace Vantorix.Game;

/// <summary>Ship 7: a shower of small shots fired one by one, and two orbs that curve towards their targets.</summary>
public partial class PlayerController
{
    const float ShowerSeconds = 0.1f;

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

    DelayedShots<Shot7>? delayedShots7;

    public Transform? evolve7_bullOri;

    public void Fire7(int level)
    {
        if (level < 0 || level >= Ship7Volleys.Length)
            return;
        Shower volley = Ship7Volleys[level];
        float superFactor = level == SUPER_LEVEL_BULL ? dmgSuperWing : 1;
        Vector2 ship = Transform.Position;
        Vector2 nose = ship + new Vector2(0, 1.3f);
        for (int i = 0; i < volley.Large + volley.Count; i++)
        {
            bool isLarge = i < volley.Large;
            float damage = (isLarge ? volley.LargeDamage : volley.Damage) * superFactor;
            float scale = isLarge ? bullScaleSuper : 1;
            Fire7_Main(nose, damage, 30, Rng.Range(0f, ShowerSeconds), scale);
        }
        Vector2 rightGun = ItemManager.SkinOf(7) == 2 ? new(0.6f, 0.8f) : new(0.5f, 1.1f);
        Vector2 leftGun = rightGun with { X = -rightGun.X };
        float orbDamage = volley.Side * superFactor;
        Fire7_Sub(ship + leftGun, orbDamage, 90, FindNearestTarget(-1, TopEdge), 0);
        Fire7_Sub(ship + rightGun, orbDamage, -90, FindNearestTarget(1, TopEdge), 0);
    }

    public void Fire7_Main(Vector2 posFire, float dmg, float speed, float delay, float scale)
    {
        delayedShots7 ??= new(Release7);
        delayedShots7.Add(delay, new Shot7(posFire, dmg, speed, scale));
    }

    void Release7(Shot7 shot)
    {
        float cone = levelBull / 3 + 4;
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", shot.From, Rng.Range(-cone, cone));
        float scale = super ? bullScaleSuper : shot.Scale;
        if (scale != 1)
            bullet.SetScaleFade(1, scale);
        float damage = ShotDamage(7, shot.Damage * (player.IsEvolving ? bull7evolve_dmgMult : 1));
        bullet.setBullet(damage, shot.Speed, type: BulletController.BULLET_MAIN_7);
    }

    /// <summary>
    /// Fires an orb sideways while the side guns are active. A fixed damage above 0 is used unchanged, and at any time.
    /// </summary>
    public void Fire7_Sub(Vector2 posFire, float damage, float rot, Transform? target, float fixedDmg)
    {
        bool isFixed = fixedDmg > 0;
        if (!isFixed && secCD > 0)
            return;
        float orbDamage = isFixed ? fixedDmg : ShotDamage(7, damage) * (ItemManager.SkinOf(7) == 2 ? 0.75f : 1);
        BulletController orb = Pools.Spawn<BulletController>("BullPlayerNew2", posFire, rot);
        orb.setBullet(orbDamage, player.IsEvolving ? 15 : 10, target, BulletController.BULLET_ORB);
        if (!isFixed)
            orb.onHitTarget.Add(OnBull7SubHit);
    }

    /// <summary>With some skins, an orb that hits may split into two weaker ones, which do not split again.</summary>
    public void OnBull7SubHit(BulletController orb)
    {
        if (!Skins.HasExtras(ItemManager.SkinOf(7)) || Rng.Value > ship7skin4dupRate)
            return;
        Vector2 position = orb.Transform.Position - new Vector2(0, 0.1f);
        Transform? target = FindNearestTarget(0, TopEdge);
        float damage = orb.dmg * ship7skin4dupDmgMult;
        Fire7_Sub(position, 0, Rng.Range(120, 160), target, damage);
        Fire7_Sub(position, 0, Rng.Range(-160, -120), target, damage);
    }

    /// <summary>Returns false if no enemy is high enough. The caller then tries again.</summary>
    public bool FireBull7Evolve()
    {
        int candidates = 0;
        Enemy? target = null;
        foreach (Enemy enemy in GameManager.aliveEnemies)
        {
            if (!enemy.IsTargetable || enemy.Transform.Position.Y <= GameManager.noFreezeBottomY)
                continue;
            // Reservoir sampling: every candidate has the same chance of being chosen.
            candidates++;
            if (Rng.Range(0, candidates) == 0)
                target = enemy;
        }
        if (target == null)
            return false;
        Vector2 start = (evolve7_bullOri ?? Transform).Position;
        MGEvolveBull7Explosion shot = Pools.Spawn<MGEvolveBull7Explosion>("BullPlayer_7Evolve", start);
        shot.bulletCtrl?.setBullet(levelBull * 0.5f + 5, 0, type: BulletController.BULLET_ORB);
        shot.Fire(target.Transform.Position);
        return true;
    }
}
