using System.Numerics;

namespace Vantorix.Game;

/// <summary>Ship 7: a shower of small shots fired one by one, and two orbs that curve towards their targets.</summary>
public partial class PlayerController
{
    const float ShowerSeconds = 0.1f;

    readonly record struct Shower(int Count, float Damage, float OrbDamage, int LargeCount = 0, float LargeDamage = 0);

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

    public Transform? EvolvedMuzzle7;

    public void FireShip7(int level)
    {
        if (level < 0 || level >= Ship7Volleys.Length)
            return;
        Shower volley = Ship7Volleys[level];
        float superFactor = level == SuperModePower ? WingDamageFactorInSuper : 1;
        Vector2 ship = Transform.Position;
        Vector2 nose = ship + new Vector2(0, 1.3f);
        for (int i = 0; i < volley.LargeCount + volley.Count; i++)
        {
            bool isLarge = i < volley.LargeCount;
            float damage = (isLarge ? volley.LargeDamage : volley.Damage) * superFactor;
            float scale = isLarge ? LargeBulletScale : 1;
            QueueShot7(nose, damage, 30, GameRandom.Range(0f, ShowerSeconds), scale);
        }
        Vector2 rightGun = PlayerState.SkinOf(7) == 2 ? new(0.6f, 0.8f) : new(0.5f, 1.1f);
        Vector2 leftGun = rightGun with { X = -rightGun.X };
        float orbDamage = volley.OrbDamage * superFactor;
        FireOrb7(ship + leftGun, orbDamage, 90, FindNearestTarget(-1, TopEdge), 0);
        FireOrb7(ship + rightGun, orbDamage, -90, FindNearestTarget(1, TopEdge), 0);
    }

    public void QueueShot7(Vector2 posFire, float dmg, float speed, float delay, float scale)
    {
        delayedShots7 ??= new(SpawnQueued7);
        delayedShots7.Add(delay, new Shot7(posFire, dmg, speed, scale));
    }

    void SpawnQueued7(Shot7 shot)
    {
        float cone = WeaponPower / 3 + 4;
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", shot.From, GameRandom.Range(-cone, cone));
        float scale = IsSuper ? LargeBulletScale : shot.Scale;
        if (scale != 1)
            bullet.SetAlphaAndScale(1, scale);
        float damage = ShotDamage(7, shot.Damage * (Ship.IsEvolved ? Ship7EvolveDamageFactor : 1));
        bullet.InitialiseWithTurnLimit(damage, shot.Speed, type: PlayerBullet.StunningBullet7);
    }

    /// <summary>
    /// Fires an orb sideways while the side guns are active. A fixed damage above 0 is used unchanged, and at any time.
    /// </summary>
    public void FireOrb7(Vector2 posFire, float damage, float rot, Transform? target, float fixedDmg)
    {
        bool isFixed = fixedDmg > 0;
        if (!isFixed && SideGunTimer7 > 0)
            return;
        float orbDamage = isFixed ? fixedDmg : ShotDamage(7, damage) * (PlayerState.SkinOf(7) == 2 ? 0.75f : 1);
        PlayerBullet orb = Pools.Spawn<PlayerBullet>("BullPlayerNew2", posFire, rot);
        orb.InitialiseWithTurnLimit(orbDamage, Ship.IsEvolved ? 15 : 10, target, PlayerBullet.Orb);
        if (!isFixed)
            orb.OnHitTarget.Add(SplitOrbByChance7);
    }

    /// <summary>With some skins, an orb that hits may split into two weaker ones, which do not split again.</summary>
    public void SplitOrbByChance7(PlayerBullet orb)
    {
        if (!Skins.HasSpecialAbility(PlayerState.SkinOf(7)) || GameRandom.Fraction > Ship7DuplicateChance)
            return;
        Vector2 position = orb.Transform.Position - new Vector2(0, 0.1f);
        Transform? target = FindNearestTarget(0, TopEdge);
        float damage = orb.Damage * Ship7DuplicateDamageFactor;
        FireOrb7(position, 0, GameRandom.Range(120, 160), target, damage);
        FireOrb7(position, 0, GameRandom.Range(-160, -120), target, damage);
    }

    /// <summary>Returns false if no enemy is high enough. The caller then tries again.</summary>
    public bool TryFireEvolvedShot7()
    {
        int candidates = 0;
        Enemy? target = null;
        foreach (Enemy enemy in BattleManager.AliveEnemies)
        {
            if (!enemy.IsTargetable || enemy.Transform.Position.Y <= BattleManager.FreezeProofBelowY)
                continue;
            // Reservoir sampling: every candidate has the same chance of being chosen.
            candidates++;
            if (GameRandom.Range(0, candidates) == 0)
                target = enemy;
        }
        if (target == null)
            return false;
        Vector2 start = (EvolvedMuzzle7 ?? Transform).Position;
        Ship7FreezeBullet shot = Pools.Spawn<Ship7FreezeBullet>("BullPlayer_7Evolve", start);
        shot.Bullet?.InitialiseWithTurnLimit(WeaponPower * 0.5f + 5, 0, type: PlayerBullet.Orb);
        shot.Fire(target.Transform.Position);
        return true;
    }
}
