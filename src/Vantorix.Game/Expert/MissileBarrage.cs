using System.Collections;

namespace Vantorix.Game;

/// <summary>Homing missiles that an expert item fires from the ship, in addition to its own weapon.</summary>
static class MissileBarrage
{
    const float SecondsBetweenMissiles = 0.05f;
    const float MinSpeed = 3.5f;
    const float MaxSpeed = 5;
    const int SortOrder = -3;

    /// <summary>Fires missiles one after the other, each at a random target.</summary>
    public static void Fire(PlayerController ship, float damage, int count) =>
        ship.StartRoutine(LaunchAll(ship, damage, count));

    static IEnumerator LaunchAll(PlayerController ship, float damage, int count)
    {
        for (int i = 0; i < count; i++)
        {
            Launch(ship.Transform, damage);
            yield return Wait.Seconds(SecondsBetweenMissiles);
        }
    }

    /// <summary>Launches a missile in a random direction, from which it turns towards its target.</summary>
    static void Launch(Transform ship, float damage)
    {
        Transform? target = Battlefield.FindRandomEnemy()?.Transform;
        float angle = GameRandom.Range(0, 360);
        float speed = GameRandom.Range(MinSpeed, MaxSpeed);
        PlayerBullet missile = Pools.Spawn<PlayerBullet>("PlayerBullet", ship.Position, angle);
        missile.Initialise(
            BulletHitShape.Missile,
            damage,
            speed,
            target,
            sortOrder: SortOrder,
            damageType: DamageType.Homing,
            shouldSeekTarget: true
        );
        missile.ExtraHitExplosion = "MissileBarrageExplosion";
        missile.SetSprite(Sprite.Load("bullets/missile-3"));
        FollowingEffect trail = Pools.Spawn<FollowingEffect>("SmokeTrail", missile.Transform.Position);
        trail.Target = missile.Transform;
        trail.ShouldCopyRotation = true;
    }
}
