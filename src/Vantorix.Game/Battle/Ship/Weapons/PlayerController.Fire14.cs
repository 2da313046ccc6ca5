using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 14: the damage of its weapons, and what its main beam hits. <see cref="Ship14Weapons"/> decides when they fire.
/// All methods accept <see cref="Ship14Weapons.CurrentPower"/> as the power level.
/// </summary>
public partial class PlayerController
{
    public float Ship14MinBeamRadius = 0.3f;
    public float Ship14BeamRadiusPerPower = 0.03f;
    public float Ship14BeamRadius;

    public readonly CastHit[] Ship14BeamHits = new CastHit[64];

    static ProfileLogSettings ServerTuning => ProfileChangeLog.Settings;

    int Ship14ActualPower(int level) => level == Ship14Weapons.CurrentPower ? Power.TableLevel : level;

    /// <summary>Returns the damage from which that of each weapon is calculated.</summary>
    public float GetShip14BaseDamage(int level)
    {
        float evolveFactor = Ship.IsEvolved ? ServerTuning.Ship14EvolveDamage : 1;
        return Damage.OfShot(14, Ship14MainDamage[Ship14ActualPower(level)] * evolveFactor)
            * (1 + BattleManager.Instance.LaserDamageBonus.Total)
            * SuperWingDamageFactor;
    }

    public float GetShip14MainDamage(int level) => GetShip14BaseDamage(level) * ServerTuning.Ship14MainDamage;

    public float GetShip14SideDamage(int level) => GetShip14BaseDamage(level) * ServerTuning.Ship14SideDamage;

    public float GetShip14MissileDamage(int level) => GetShip14BaseDamage(level) * ServerTuning.Ship14MissileDamage;

    /// <summary>Damages everything in the main beam, which starts at the muzzle or, without one, at the ship.</summary>
    public void DamageWithShip14MainBeam(int level, Transform? muzzle)
    {
        muzzle ??= Transform;
        float damage = PlayerBullet.WithDamageBonuses(GetShip14MainDamage(level));
        Ship14BeamRadius = Ship14MinBeamRadius + Ship14BeamRadiusPerPower * Ship14ActualPower(level);
        if (Ship.IsEvolved && Ship.EvolveStage >= 2)
            ClearingBeam.Start(seconds: 0.5f, radius: Ship14BeamRadius + 0.5f);
        int count = ShotTargets.FindAll(
            muzzle.Position,
            Ship14BeamRadius,
            muzzle.Up,
            PiercingLaserReach,
            Ship14BeamHits
        );
        for (int i = 0; i < count; i++)
        {
            GameObject target = Ship14BeamHits[i].Object;
            bool isBoss = target.Get<Enemy>() is { } enemy && (enemy.IsBoss || enemy.IsMiniBoss);
            ShotTargets.TryDamage(target, isBoss ? damage * ServerTuning.Ship14BossDamage : damage);
        }
    }
}
