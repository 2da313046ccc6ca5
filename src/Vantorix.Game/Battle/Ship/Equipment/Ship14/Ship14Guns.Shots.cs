using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The shots of the pods and the beak, the charge from absorbed bullets, and the dragons of the evolved ship.
/// </summary>
public partial class Ship14Guns
{
    const float BeakSpreadDegrees = 30;
    const float BeakDamageShare = 0.5f;
    const float BeakBulletSpeed = 14;
    const int SuperBeakShots = 17;

    public float SideGunCriticalChance => OperatorRules.Current.Ship14CriticalChance;
    public float SideGunCriticalFactor => OperatorRules.Current.Ship14CriticalDamageFactor;

    /// <summary>Factor by which each hit of a series adds less charge than the one before.</summary>
    public const float ChargeFactorPerHit = 0.75f;

    /// <summary>Length of a series, from its first hit. The next hit after it counts in full again.</summary>
    public const float ChargeFactorResetSeconds = 1;

    public Vector2 LeftDragonStart = new(-3.2f, -7);
    public Vector2 RightDragonStart = new(3.2f, -7);
    public float LeftDragonAngle = -12;
    public float RightDragonAngle = 12;

    float chargeFactor = 1;
    double chargeFactorResetTime;

    /// <param name="side"><see cref="Left"/> or <see cref="Right"/>.</param>
    public void FireSideGun(int side)
    {
        if (!IsInMenu && !Controller.FiringBan.IsActive)
            Pods[side].FireGun(Weapon.SideGunDamage);
    }

    /// <inheritdoc cref="FireSideGun"/>
    public void LaunchMissiles(int side)
    {
        if (!IsInMenu && !Controller.FiringBan.IsActive)
            Pods[side].LaunchMissiles();
    }

    /// <summary>Fires a spread of homing bullets. Every second power level adds one.</summary>
    public void FireBeak()
    {
        if (IsInMenu)
            return;
        int count = Controller.SuperMode.IsActive ? SuperBeakShots : 1 + Controller.Power.TableLevel / 2;
        Transform? target = GetMissileTarget(choices: 1);
        float damage = Weapon.MissileDamage * BeakDamageShare;
        Vector2 start = (Beak ?? Transform).Position;
        for (int i = 0; i < count; i++)
        {
            float angle = count == 1 ? 0 : BeakSpreadDegrees * (0.5f - (float)i / (count - 1));
            PlayerBullet seeker = Pools.Spawn<PlayerBullet>("PlayerBullet", start, angle);
            seeker.Initialise(BulletHitShape.Needle, damage, BeakBulletSpeed, target);
            seeker.CanRetarget = true;
            seeker.SetSprite(
                PlayerBulletLooks.Instance.Ship14BeakSprites[BattleSkins.GetSkin(14), Controller.Power.ShotStrength]
            );
        }
    }

    /// <summary>Adds charge for a bullet stopped by a shield. Returns whether it was absorbed.</summary>
    public bool TryAbsorbHit()
    {
        if (!CanAbsorbBullets)
            return false;
        if (Time.Now >= chargeFactorResetTime)
        {
            chargeFactor = 1;
            chargeFactorResetTime = Time.Now + ChargeFactorResetSeconds;
        }
        else
        {
            chargeFactor *= ChargeFactorPerHit;
        }
        Charge += OperatorRules.Current.Ship14ChargePerBullet * chargeFactor;
        return true;
    }

    public void SummonRightDragonIfUnlocked()
    {
        if (BattleEquipment.EvolveStages[14] >= 2)
            SummonDragon(fromRight: true);
    }

    public void SummonLeftDragonIfUnlocked()
    {
        if (BattleEquipment.EvolveStages[14] >= 3)
            SummonDragon(fromRight: false);
    }

    public void SummonDragon(bool fromRight)
    {
        if (IsInMenu)
            return;
        if (fromRight)
            Pools.Spawn("Ship14Dragon", RightDragonStart, RightDragonAngle);
        else
            Pools.Spawn("Ship14Dragon", LeftDragonStart, LeftDragonAngle);
    }
}
