using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 13: heavy shots, which its left and right gun fire in turn. When one hits an enemy, it bursts into a fan of
/// small bullets. Small rockets accompany the shots from power level 2 on.
/// </summary>
public partial class PlayerController
{
    public bool WasLastShip13ShotLeft;
    public Transform? Ship13LeftMuzzle;
    public Transform? Ship13RightMuzzle;

    /// <summary>Angles of the bullets into which a heavy shot bursts. Smaller fans use only the first ones.</summary>
    public int[] Ship13FanAngles = [90, 80, 70, 60, 50, 40, 30, 20, 10];

    /// <summary>Angles of the pairs of rockets. Weaker ships use only the first ones.</summary>
    public int[] Ship13RocketAngles = [50, 40, 35, 30, 25, 20, 15, 10, 5, 0];

    public void FireShip13(int level)
    {
        FireShip13HeavyShot(level);
        ShowAllowedBlades(true, level);
        if (level > 1)
            FireShip13Rockets();
        if (LeftBlade is { GameObject.IsActive: true })
            StartBladeAttack(level);
    }

    float Ship13EvolveFactor => Ship.IsEvolved ? Ship13EvolveDamageFactor : 1;

    /// <summary>Fires a heavy shot from the gun whose turn it is.</summary>
    public void FireShip13HeavyShot(int level)
    {
        WasLastShip13ShotLeft = !WasLastShip13ShotLeft;
        bool isLeft = WasLastShip13ShotLeft;
        float superFactor = level == WeaponPower.SuperLevel ? SuperMode.WingDamageFactor : 1;
        float damage = Damage.OfShot(13, Ship13MainDamage[level] * superFactor);
        float speed = (level + 30) * (Ship.IsEvolved ? 1.3f : 1);
        Transform muzzle = (isLeft ? Ship13LeftMuzzle : Ship13RightMuzzle) ?? Transform;
        Vector2 from = muzzle.Position + new Vector2(isLeft ? -0.1f : 0.1f, 0);
        string template = isLeft ? "BulletMain13Left" : "BulletMain13Right";
        int type = isLeft ? PlayerBullet.Ship13LeftHeavyShot : PlayerBullet.Ship13RightHeavyShot;
        PlayerBullet shot = Pools.Spawn<PlayerBullet>(template, from);
        shot.Initialise(BulletHitShape.Bolt, damage, speed, type: type);
        shot.SetSprite(PlayerBulletLooks.Instance.Ship13MainSprites[BattleSkins.OfShip(13), Power.ShotStrength]);
    }

    /// <summary>
    /// Called when a heavy shot hits. It bursts into a fan, whose first bullet flies straight sideways and the others
    /// more and more upwards.
    /// </summary>
    public void FireShip13Fan(bool isLeft, Transform heavyShot)
    {
        float damage = Damage.OfShot(13, ValueAtPower(Ship13SideDamage) * SuperWingDamageFactor * Ship13EvolveFactor);
        int side = isLeft ? -1 : 1;
        Vector2 from = heavyShot.Position + new Vector2(0.2f * side, 0.2f);
        float speed = 0.5f * Power.Level + 15;
        int count = CountShip13Bullets(levelsPerBullet: 3, Ship13FanAngles);
        for (int i = 0; i < count; i++)
            SpawnShip13SmallBullet(from, -side * Ship13FanAngles[i], damage, speed, target: null);
    }

    /// <summary>
    /// Returns the number of bullets, which grows with the power level. There is at most one per angle.
    /// </summary>
    int CountShip13Bullets(int levelsPerBullet, int[] angles)
    {
        int extraBullets = Ship.IsEvolved ? Ship.EvolveStage : 0;
        return Math.Min(angles.Length, 1 + Power.Level / levelsPerBullet + extraBullets);
    }

    /// <summary>Fires pairs of homing rockets. Each looks for a target on its own side.</summary>
    public void FireShip13Rockets()
    {
        float damage = Damage.OfShot(
            13,
            ValueAtPower(Ship13SideDamage) / 5 * SuperWingDamageFactor * Ship13EvolveFactor
        );
        float speed = 0.5f * Power.Level + 12;
        Vector2 ship = Transform.Position;
        int count = CountShip13Bullets(levelsPerBullet: 5, Ship13RocketAngles);
        for (int i = 0; i < count; i++)
        {
            SpawnShip13SmallBullet(
                ship + new Vector2(-0.5f, GameRandom.Range(-0.5f, 0.5f)),
                Ship13RocketAngles[i],
                damage,
                speed,
                ShotTargets.FindNearest(Transform, side: -1)
            );
            SpawnShip13SmallBullet(
                ship + new Vector2(0.5f, GameRandom.Range(-0.5f, 0.5f)),
                -Ship13RocketAngles[i],
                damage,
                speed,
                ShotTargets.FindNearest(Transform, side: 1)
            );
        }
    }

    void SpawnShip13SmallBullet(Vector2 position, float angle, float damage, float speed, Transform? target)
    {
        PlayerBullet small = Pools.Spawn<PlayerBullet>("BulletSub13", position, angle);
        small.Initialise(BulletHitShape.Bolt, damage, speed, target);
        small.SetSprite(PlayerBulletLooks.Instance.Ship13SideSprites[BattleSkins.OfShip(13), Power.ShotStrength]);
    }
}
