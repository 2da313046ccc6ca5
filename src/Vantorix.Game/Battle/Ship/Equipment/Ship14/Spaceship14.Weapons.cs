/*
 * Holds what the beats of the rhythm set off: side gun shots, missile launches and the beak's
 * spread, which aims through GetMissileTarget. OnShieldHit feeds the charge property, whose setter
 * starts the main gun once the meter is full. The dragons are spawned at fixed points and depend
 * on the evolve level. In a menu, nothing here fires or spawns.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The shots of the pods and the beak, the charge from absorbed bullets, and the dragons of the evolved ship.
/// </summary>
public partial class Spaceship14
{
    const float BeakSpread = 30;
    const float BeakShare = 0.5f;
    const int SuperBeakShots = 17;

    public float railgunCritChance => UpdateProfileBehaviour.config.s14critC;
    public float railgunCritDamage => UpdateProfileBehaviour.config.s14critD;

    /// <summary>Seconds during which each further hit adds less charge, and the factor per hit.</summary>
    public const float CHARGE_MULT_RESET_TIME = 1;
    public const float MULT_PER_CHARGE = 0.75f;

    /// <summary>
    /// The two starts mirror each other about x = 0, and the angles tilt both dragons towards the
    /// middle.
    /// </summary>
    public Vector2 dragonLeftPos = new(-3.2f, -7);
    public Vector2 dragonRightPos = new(3.2f, -7);
    public float dragonLeftRot = -12;
    public float dragonRightRot = 12;

    float chargeMult = 1;
    double nextChargeMultReset;

    public void FireSideGun(int index)
    {
        if (!IsUI && !Ship.GetShootBanned())
            sides[index].FireGun(Ship.GetDmg14_Side(-1));
    }

    public void LaunchMissiles(int index)
    {
        if (!IsUI && !Ship.GetShootBanned())
            sides[index].LaunchMissiles();
    }

    /// <summary>Fires a spread of homing bullets.</summary>
    public void FireBeak()
    {
        if (IsUI)
            return;
        int count = Ship.super ? SuperBeakShots : Ship.tableLevel / 2 + 1;
        // Chosen once, so the whole spread shares a target. Without a current target, the range of
        // 1 narrows the random choice to the nearest enemy.
        Transform? missileTarget = GetMissileTarget(1);
        Vector2 start = (beak ?? Transform).Position;
        for (int i = 0; i < count; i++)
        {
            // In super mode, 17 seekers are 1.875 degrees apart, from 15 down to -15. A count of 1
            // is handled apart to avoid a division by zero.
            float angle = count == 1 ? 0 : BeakSpread * (0.5f - (float)i / (count - 1));
            BulletController seeker = Pools.Spawn<BulletController>("BullPlayer", start, angle);
            seeker.setBull(BulletBox.Needle, Ship.GetDmg14_Missile(-1) * BeakShare, 14, missileTarget);
            seeker.canRetarget = true;
            seeker.SetSprite(
                MGBulletConfig.instance.ship14_bullBeak_sprites[ItemManager.SkinOf(14), Ship.shotStrength]
            );
        }
    }

    /// <summary>Adds charge for a bullet stopped by a shield. Returns whether it was absorbed.</summary>
    public bool OnShieldHit()
    {
        // The shield is off during most of the main gun round, so hits cannot refill the meter
        // while it is being spent.
        if (!isShieldEnabled)
            return false;
        if (Time.Now >= nextChargeMultReset)
        {
            chargeMult = 1;
            // The window is fixed at its first hit: one at 10.0 s counts in full, one at 10.5 s
            // adds 0.75 of the amount, and one at 11.0 s counts in full again.
            nextChargeMultReset = Time.Now + CHARGE_MULT_RESET_TIME;
        }
        else
        {
            chargeMult *= MULT_PER_CHARGE;
        }
        // The setter limits the sum to 1 and can call Play from here when the meter is full.
        charge += UpdateProfileBehaviour.config.s14chSlas * chargeMult;
        return true;
    }

    public void SummonDragonRight()
    {
        if (ItemManager.evolveLevel[ShipIndex.Ship14] > 1)
            SummonDragon(true);
    }

    /// <summary>
    /// Needs one evolve level more than the right dragon, so level 2 brings only that one.
    /// </summary>
    public void SummonDragonLeft()
    {
        if (ItemManager.evolveLevel[ShipIndex.Ship14] > 2)
            SummonDragon(false);
    }

    public void SummonDragon(bool fromRight)
    {
        if (!IsUI)
            Pools.Spawn(
                "Spaceship14Dragon",
                fromRight ? dragonRightPos : dragonLeftPos,
                fromRight ? dragonRightRot : dragonLeftRot
            );
    }
}
