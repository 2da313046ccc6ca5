using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The damage of ship 14's weapons and the hits of its main beam. <see cref="Spaceship14"/> decides when they fire.
/// </summary>
public partial class PlayerController
{
    public float ship14laserWidthBase = 0.3f;
    public float ship14laserWidthMult = 0.03f;
    public float ship14laserRayRadius;

    public readonly Hit[] ship14laserHits = new Hit[64];

    static ProfileCacheConfig Tuning => UpdateProfileBehaviour.config;

    /// <summary>Returns the damage at a power level. A negative level means the current one.</summary>
    public float GetDmg14(int level)
    {
        int row = level < 0 ? tableLevel : level;
        float evolveFactor = player.IsEvolving ? Tuning.s14evo : 1;
        return ShotDamage(14, bullet14MainDamage[row] * evolveFactor)
            * (1 + GameManager.Instance.mod_DamageBeam.total)
            * SuperWingDamageFactor;
    }

    public float GetDmg14_Main(int level) => GetDmg14(level) * Tuning.s14main;

    public float GetDmg14_Side(int level) => GetDmg14(level) * Tuning.s14side;

    public float GetDmg14_Missile(int level) => GetDmg14(level) * Tuning.s14mssl;

    /// <summary>Damages everything in the main beam, which starts at the muzzle or, without one, at the ship.</summary>
    public void Fire14_Main(int level, Transform? muzzle)
    {
        muzzle ??= Transform;
        float damage = BulletController.WithDamageBonuses(GetDmg14_Main(level));
        ship14laserRayRadius = ship14laserWidthBase + ship14laserWidthMult * (level < 0 ? tableLevel : level);
        if (player.IsEvolving && player.evolveLevel >= 2)
        {
            destroyEbullDur = 0.5f;
            destroyEbullRadius = ship14laserRayRadius + 0.5f;
        }
        int count = HitScan.All(muzzle.Position, ship14laserRayRadius, muzzle.Up, LaserReach, ship14laserHits);
        for (int i = 0; i < count; i++)
        {
            GameObject struck = ship14laserHits[i].Object;
            bool isBossLike = struck.Get<Enemy>() is { } enemy && (enemy.isBoss || enemy.enemyOld);
            HitScan.TryDamage(struck, isBossLike ? damage * Tuning.s14mainB : damage);
        }
    }
}
