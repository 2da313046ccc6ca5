using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 14: the damage of its weapons, and what its main beam hits. <see cref="Ship14Weapons"/> decides when they fire.
/// All methods accept <see cref="Ship14Weapons.CurrentPower"/> as the power level.
/// </summary>
public partial class PlayerController
{
    public float MinBeamRadius14 = 0.3f;
    public float BeamRadiusPerPower14 = 0.03f;
    public float BeamRadius14;

    public readonly CastHit[] BeamHits14 = new CastHit[64];

    static ProfileLogSettings ServerTuning => ProfileChangeLog.Settings;

    int ActualLevel14(int level) => level == Ship14Weapons.CurrentPower ? TablePower : level;

    /// <summary>Returns the damage from which that of each weapon is calculated.</summary>
    public float GetBaseDamage14(int level)
    {
        float evolveFactor = Ship.IsEvolved ? ServerTuning.Ship14EvolveDamage : 1;
        return ShotDamage(14, Ship14MainDamage[ActualLevel14(level)] * evolveFactor)
            * (1 + BattleManager.Instance.BeamDamageBonus.Total)
            * SuperWingDamageFactor;
    }

    public float GetMainDamage14(int level) => GetBaseDamage14(level) * ServerTuning.Ship14MainDamage;

    public float GetSideDamage14(int level) => GetBaseDamage14(level) * ServerTuning.Ship14SideDamage;

    public float GetMissileDamage14(int level) => GetBaseDamage14(level) * ServerTuning.Ship14MissileDamage;

    /// <summary>Damages everything in the main beam, which starts at the muzzle or, without one, at the ship.</summary>
    public void DamageWithMainBeam14(int level, Transform? muzzle)
    {
        muzzle ??= Transform;
        float damage = PlayerBullet.WithDamageBonuses(GetMainDamage14(level));
        BeamRadius14 = MinBeamRadius14 + BeamRadiusPerPower14 * ActualLevel14(level);
        if (Ship.IsEvolved && Ship.EvolveLevel >= 2)
            StartBulletSweep(seconds: 0.5f, radius: BeamRadius14 + 0.5f);
        int count = HitScan.FindAll(muzzle.Position, BeamRadius14, muzzle.Up, LaserReach, BeamHits14);
        for (int i = 0; i < count; i++)
        {
            GameObject target = BeamHits14[i].Object;
            bool isBoss = target.Get<Enemy>() is { } enemy && (enemy.IsBoss || enemy.IsMiniBoss);
            HitScan.TryDamage(target, isBoss ? damage * ServerTuning.Ship14BossDamage : damage);
        }
    }
}
