using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 13: single heavy shots, alternating between left and right, that burst into a fan when they hit. Small rockets
/// accompany them.
/// </summary>
public partial class PlayerController
{
    public bool IsLeftShotNext13;
    public Transform? LeftMuzzle13;
    public Transform? RightMuzzle13;

    /// <summary>
    /// Angles in degrees of the bullets of a side volley and of the rocket pairs. Smaller volleys use only the first
    /// ones.
    /// </summary>
    public int[] FanAngles13 = [90, 80, 70, 60, 50, 40, 30, 20, 10];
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

    public void FireHeavyShot13(int lvBull)
    {
        IsLeftShotNext13 = !IsLeftShotNext13;
        float damage = ShotDamage(
            13,
            Ship13MainDamage[lvBull] * (lvBull == SuperModePower ? WingDamageFactorInSuper : 1)
        );
        float speed = (lvBull + 30) * (Ship.IsEvolved ? 1.3f : 1);
        Transform muzzle = (IsLeftShotNext13 ? LeftMuzzle13 : RightMuzzle13) ?? Transform;
        Vector2 from = muzzle.Position + new Vector2(IsLeftShotNext13 ? -0.1f : 0.1f, 0);
        string template = IsLeftShotNext13 ? "BulletMain13Left" : "BulletMain13Right";
        int type = IsLeftShotNext13 ? PlayerBullet.LeftSplittingBullet13 : PlayerBullet.RightSplittingBullet13;
        PlayerBullet shot = Pools.Spawn<PlayerBullet>(template, from);
        shot.Initialise(BulletHitShape.Bolt, damage, speed, type: type);
        shot.SetSprite(PlayerBulletLooks.Instance.Ship13MainSprites[PlayerState.SkinOf(13), ShotStrength]);
    }

    /// <summary>Fires a fan that starts straight sideways and continues towards straight up.</summary>
    public void FireFan13(bool isLeft, Transform posFire)
    {
        float damage = ShotDamage(13, ValueAtPower(Ship13SideDamage) * SuperWingDamageFactor * EvolveFactor13);
        int side = isLeft ? -1 : 1;
        Vector2 from = posFire.Position + new Vector2(0.2f * side, 0.2f);
        for (int i = 0; i < BulletCount13(3, FanAngles13); i++)
            SpawnSmallBullet13(from, -side * FanAngles13[i], damage, 0.5f * WeaponPower + 15, null);
    }

    /// <summary>
    /// Returns the number of bullets, at most one for each angle. There is one more for every <paramref
    /// name="levelsPerBullet"/> power levels, and for every evolve level while evolved.
    /// </summary>
    int BulletCount13(int levelsPerBullet, int[] angles) =>
        Math.Min(angles.Length, WeaponPower / levelsPerBullet + 1 + (Ship.IsEvolved ? Ship.EvolveLevel : 0));

    public void FireRockets13()
    {
        float damage = ShotDamage(13, ValueAtPower(Ship13SideDamage) / 5 * SuperWingDamageFactor * EvolveFactor13);
        float speed = 0.5f * WeaponPower + 12;
        Vector2 ship = Transform.Position;
        for (int i = 0; i < BulletCount13(5, RocketAngles13); i++)
        {
            SpawnSmallBullet13(
                ship + new Vector2(-0.5f, GameRandom.Range(-0.5f, 0.5f)),
                RocketAngles13[i],
                damage,
                speed,
                FindNearestTarget(-1, TopEdge)
            );
            SpawnSmallBullet13(
                ship + new Vector2(0.5f, GameRandom.Range(-0.5f, 0.5f)),
                -RocketAngles13[i],
                damage,
                speed,
                FindNearestTarget(1, TopEdge)
            );
        }
    }

    void SpawnSmallBullet13(Vector2 position, float angle, float damage, float speed, Transform? target)
    {
        PlayerBullet small = Pools.Spawn<PlayerBullet>("BulletSub13", position, angle);
        small.Initialise(BulletHitShape.Bolt, damage, speed, target);
        small.SetSprite(PlayerBulletLooks.Instance.Ship13SideSprites[PlayerState.SkinOf(13), ShotStrength]);
    }
}
