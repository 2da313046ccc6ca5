using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 13: heavy shots, which its left and right gun fire in turn. When one hits an enemy, it bursts into a fan of
/// small bullets. Small rockets accompany the shots from power level 2 on.
/// </summary>
public partial class PlayerController
{
    public bool IsLeftShotNext13;
    public Transform? LeftMuzzle13;
    public Transform? RightMuzzle13;

    /// <summary>Angles of the bullets into which a heavy shot bursts. Smaller fans use only the first ones.</summary>
    public int[] FanAngles13 = [90, 80, 70, 60, 50, 40, 30, 20, 10];

    /// <summary>Angles of the pairs of rockets. Weaker ships use only the first ones.</summary>
    public int[] RocketAngles13 = [50, 40, 35, 30, 25, 20, 15, 10, 5, 0];

    public void FireShip13(int level)
    {
        FireHeavyShot13(level);
        ShowAllowedBlades(true, level);
        if (level > 1)
            FireRockets13();
        if (LeftBlade is { GameObject.Active: true })
            StartBladeAttack(level);
    }

    float EvolveFactor13 => Ship.IsEvolved ? Ship13EvolveDamageFactor : 1;

    /// <summary>Fires a heavy shot from the gun whose turn it is.</summary>
    public void FireHeavyShot13(int level)
    {
        IsLeftShotNext13 = !IsLeftShotNext13;
        bool isLeft = IsLeftShotNext13;
        float superFactor = level == SuperModePower ? WingDamageFactorInSuper : 1;
        float damage = ShotDamage(13, Ship13MainDamage[level] * superFactor);
        float speed = (level + 30) * (Ship.IsEvolved ? 1.3f : 1);
        Transform muzzle = (isLeft ? LeftMuzzle13 : RightMuzzle13) ?? Transform;
        Vector2 from = muzzle.Position + new Vector2(isLeft ? -0.1f : 0.1f, 0);
        string template = isLeft ? "BulletMain13Left" : "BulletMain13Right";
        int type = isLeft ? PlayerBullet.LeftSplittingBullet13 : PlayerBullet.RightSplittingBullet13;
        PlayerBullet shot = Pools.Spawn<PlayerBullet>(template, from);
        shot.Initialise(BulletHitShape.Bolt, damage, speed, type: type);
        shot.SetSprite(PlayerBulletLooks.Instance.Ship13MainSprites[BattleSkins.OfShip(13), ShotStrength]);
    }

    /// <summary>
    /// Called when a heavy shot hits. It bursts into a fan, whose first bullet flies straight sideways and the others
    /// more and more upwards.
    /// </summary>
    public void FireFan13(bool isLeft, Transform heavyShot)
    {
        float damage = ShotDamage(13, ValueAtPower(Ship13SideDamage) * SuperWingDamageFactor * EvolveFactor13);
        int side = isLeft ? -1 : 1;
        Vector2 from = heavyShot.Position + new Vector2(0.2f * side, 0.2f);
        float speed = 0.5f * WeaponPower + 15;
        int count = BulletCount13(levelsPerBullet: 3, FanAngles13);
        for (int i = 0; i < count; i++)
            SpawnSmallBullet13(from, -side * FanAngles13[i], damage, speed, target: null);
    }

    /// <summary>
    /// Returns the number of bullets, which grows with the power level. There is at most one per angle.
    /// </summary>
    int BulletCount13(int levelsPerBullet, int[] angles)
    {
        int extraBullets = Ship.IsEvolved ? Ship.EvolveLevel : 0;
        return Math.Min(angles.Length, 1 + WeaponPower / levelsPerBullet + extraBullets);
    }

    /// <summary>Fires pairs of homing rockets. Each looks for a target on its own side.</summary>
    public void FireRockets13()
    {
        float damage = ShotDamage(13, ValueAtPower(Ship13SideDamage) / 5 * SuperWingDamageFactor * EvolveFactor13);
        float speed = 0.5f * WeaponPower + 12;
        Vector2 ship = Transform.Position;
        int count = BulletCount13(levelsPerBullet: 5, RocketAngles13);
        for (int i = 0; i < count; i++)
        {
            SpawnSmallBullet13(
                ship + new Vector2(-0.5f, GameRandom.Range(-0.5f, 0.5f)),
                RocketAngles13[i],
                damage,
                speed,
                FindTargetOnLeft()
            );
            SpawnSmallBullet13(
                ship + new Vector2(0.5f, GameRandom.Range(-0.5f, 0.5f)),
                -RocketAngles13[i],
                damage,
                speed,
                FindTargetOnRight()
            );
        }
    }

    void SpawnSmallBullet13(Vector2 position, float angle, float damage, float speed, Transform? target)
    {
        PlayerBullet small = Pools.Spawn<PlayerBullet>("BulletSub13", position, angle);
        small.Initialise(BulletHitShape.Bolt, damage, speed, target);
        small.SetSprite(PlayerBulletLooks.Instance.Ship13SideSprites[BattleSkins.OfShip(13), ShotStrength]);
    }
}
