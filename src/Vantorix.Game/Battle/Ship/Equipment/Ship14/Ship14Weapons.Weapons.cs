/*
 * Passes shots and launches on to the pods, spawns the beak's seekers and the dragons, and turns
 * absorbed hits into charge. The beats of the rhythm call the firing methods, which do nothing in
 * a menu. Absorbed hits share one factor and one reset time, so hits in quick succession add less
 * and less charge.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The shots of the pods and the beak, the charge from absorbed bullets, and the dragons of the evolved ship.
/// </summary>
public partial class Ship14Weapons
{
    const float BeakSpreadDegrees = 30;
    const float BeakDamageShare = 0.5f;
    const int SuperBeakShots = 17;

    public float SideGunCriticalChance => ProfileChangeLog.Settings.Ship14CriticalChance;
    public float SideGunCriticalFactor => ProfileChangeLog.Settings.Ship14CriticalDamage;

    /// <summary>Seconds during which each further hit adds less charge, and the factor per hit.</summary>
    public const float ChargeFactorResetSeconds = 1;
    public const float ChargeFactorPerHit = 0.75f;

    public Vector2 LeftDragonStart = new(-3.2f, -7);
    public Vector2 RightDragonStart = new(3.2f, -7);
    public float LeftDragonAngle = -12;
    public float RightDragonAngle = 12;

    float chargeFactor = 1;
    double chargeFactorResetTime;

    /// <summary>
    /// The beats pass 0 and 1, so Pods needs at least two entries.
    /// </summary>
    public void FireSideGun(int index)
    {
        if (!IsInMenu && !Ship.IsFiringBanned())
            Pods[index].FireGun(Ship.GetSideDamage14(-1));
    }

    public void LaunchMissiles(int index)
    {
        if (!IsInMenu && !Ship.IsFiringBanned())
            Pods[index].LaunchMissiles();
    }

    /// <summary>Fires a spread of homing bullets.</summary>
    public void FireBeak()
    {
        if (IsInMenu)
            return;
        // Integer division adds a seeker at every second power level: 0 and 1 give one, 4 gives
        // three.
        int count = Ship.IsSuper ? SuperBeakShots : Ship.TablePower / 2 + 1;
        Transform? missileTarget = GetMissileTarget(1);
        Vector2 start = (Beak ?? Transform).Position;
        for (int i = 0; i < count; i++)
        {
            // Spreads the seekers evenly from 15 to -15 degrees; three of them fly at 15, 0 and
            // -15. A single one flies straight, as the formula would divide by zero.
            float angle = count == 1 ? 0 : BeakSpreadDegrees * (0.5f - (float)i / (count - 1));
            PlayerBullet seeker = Pools.Spawn<PlayerBullet>("BullPlayer", start, angle);
            seeker.Initialise(BulletHitShape.Needle, Ship.GetMissileDamage14(-1) * BeakDamageShare, 14, missileTarget);
            seeker.CanRetarget = true;
            seeker.SetSprite(PlayerBulletLooks.Instance.Ship14BeakSprites[PlayerState.SkinOf(14), Ship.ShotStrength]);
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
            // Set only by the first hit of a window, so later hits do not extend it.
            chargeFactorResetTime = Time.Now + ChargeFactorResetSeconds;
        }
        else
        {
            // The hits of one window add 1, 0.75, 0.5625 and so on of the set amount, together
            // less than four times that amount.
            chargeFactor *= ChargeFactorPerHit;
        }
        Charge += ProfileChangeLog.Settings.Ship14ChargePerBullet * chargeFactor;
        return true;
    }

    /// <summary>
    /// Stage 2 allows the right dragon alone, stage 3 and above the left one too.
    /// </summary>
    public void TrySummonRightDragon()
    {
        if (PlayerState.BattleEvolveStages[ShipIndex.Ship14] > 1)
            SummonDragon(true);
    }

    public void TrySummonLeftDragon()
    {
        if (PlayerState.BattleEvolveStages[ShipIndex.Ship14] > 2)
            SummonDragon(false);
    }

    public void SummonDragon(bool fromRight)
    {
        if (!IsInMenu)
            Pools.Spawn(
                "Spaceship14Dragon",
                fromRight ? RightDragonStart : LeftDragonStart,
                fromRight ? RightDragonAngle : LeftDragonAngle
            );
    }
}
