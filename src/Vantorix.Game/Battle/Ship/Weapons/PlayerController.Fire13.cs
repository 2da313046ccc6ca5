using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 13: single heavy shots, alternating between left and right, that burst into a fan when they hit. Small rockets
/// accompany them.
/// </summary>
public partial class PlayerController
{
    public bool isLeft13;
    public Transform? posFireLeft13;
    public Transform? posFireRight13;

    /// <summary>
    /// Angles in degrees of the bullets of a side volley and of the rocket pairs. Smaller volleys use only the first
    /// ones.
    /// </summary>
    public int[] rotSub13 = [90, 80, 70, 60, 50, 40, 30, 20, 10];
    public int[] rotRocket13 = [50, 40, 35, 30, 25, 20, 15, 10, 5, 0];

    public void Fire13(int level)
    {
        Fire13_Main(level);
        ActivateBlade13(true, level);
        if (level > 1)
            Fire13_Rocket();
        if (blade13Left is { GameObject.Active: true })
            Fire_Blade13(level);
    }

    float EvolveFactor13 => player.IsEvolving ? bull13evolve_dmgMult : 1;

    public void Fire13_Main(int lvBull)
    {
        isLeft13 = !isLeft13;
        float damage = ShotDamage(13, bullet13MainDamage[lvBull] * (lvBull == SUPER_LEVEL_BULL ? dmgSuperWing : 1));
        float speed = (lvBull + 30) * (player.IsEvolving ? 1.3f : 1);
        Transform muzzle = (isLeft13 ? posFireLeft13 : posFireRight13) ?? Transform;
        Vector2 from = muzzle.Position + new Vector2(isLeft13 ? -0.1f : 0.1f, 0);
        string template = isLeft13 ? "BulletMain13Left" : "BulletMain13Right";
        int type = isLeft13 ? BulletController.BULLET_MAIN_13_LEFT : BulletController.BULLET_MAIN_13_RIGHT;
        BulletController shot = Pools.Spawn<BulletController>(template, from);
        shot.setBull(BulletBox.Bolt, damage, speed, type: type);
        shot.SetSprite(MGBulletConfig.instance.ship13_bullMain_sprites[ItemManager.SkinOf(13), shotStrength]);
    }

    /// <summary>Fires a fan that starts straight sideways and continues towards straight up.</summary>
    public void Fire13_Sub(bool isLeft, Transform posFire)
    {
        float damage = ShotDamage(13, ValueAtLevel(bullet13SubDamage) * SuperWingDamageFactor * EvolveFactor13);
        int side = isLeft ? -1 : 1;
        Vector2 from = posFire.Position + new Vector2(0.2f * side, 0.2f);
        for (int i = 0; i < BulletCount13(3, rotSub13); i++)
            SpawnSubBullet13(from, -side * rotSub13[i], damage, 0.5f * levelBull + 15, null);
    }

    /// <summary>
    /// Returns the number of bullets, at most one for each angle. There is one more for every <paramref
    /// name="levelsPerBullet"/> power levels, and for every evolve level while evolved.
    /// </summary>
    int BulletCount13(int levelsPerBullet, int[] angles) =>
        Math.Min(angles.Length, levelBull / levelsPerBullet + 1 + (player.IsEvolving ? player.evolveLevel : 0));

    public void Fire13_Rocket()
    {
        float damage = ShotDamage(13, ValueAtLevel(bullet13SubDamage) / 5 * SuperWingDamageFactor * EvolveFactor13);
        float speed = 0.5f * levelBull + 12;
        Vector2 ship = Transform.Position;
        for (int i = 0; i < BulletCount13(5, rotRocket13); i++)
        {
            SpawnSubBullet13(
                ship + new Vector2(-0.5f, Rng.Range(-0.5f, 0.5f)),
                rotRocket13[i],
                damage,
                speed,
                FindNearestTarget(-1, TopEdge)
            );
            SpawnSubBullet13(
                ship + new Vector2(0.5f, Rng.Range(-0.5f, 0.5f)),
                -rotRocket13[i],
                damage,
                speed,
                FindNearestTarget(1, TopEdge)
            );
        }
    }

    void SpawnSubBullet13(Vector2 position, float angle, float damage, float speed, Transform? target)
    {
        BulletController small = Pools.Spawn<BulletController>("BulletSub13", position, angle);
        small.setBull(BulletBox.Bolt, damage, speed, target);
        small.SetSprite(MGBulletConfig.instance.ship13_bullSub_sprites[ItemManager.SkinOf(13), shotStrength]);
    }
}
