using System.Collections;

namespace Vantorix.Game;

/// <summary>Homing missiles that expert items fire, in addition to the ship's own weapon.</summary>
public partial class PlayerController
{
    const float MinMissileSpeed = 3.5f;
    const float MaxMissileSpeed = 5;
    const int MissileSortOrder = -3;

    /// <summary>Fires missiles one after the other, each at a random target.</summary>
    /// <param name="sprite">Null for a missile without a sprite.</param>
    /// <param name="impact">The explosion at each hit.</param>
    /// <param name="trail">Template of the trail; empty for none.</param>
    /// <param name="alwaysSeekTarget">Whether a missile looks for a new target if it has none.</param>
    public void FireMissileBarrage(
        float damage,
        int count,
        float secondsBetween,
        Sprite? sprite,
        string impact,
        string trail,
        bool alwaysSeekTarget
    ) => StartRoutine(FireBarrage(damage, count, secondsBetween, sprite, impact, trail, alwaysSeekTarget));

    IEnumerator FireBarrage(
        float damage,
        int count,
        float secondsBetween,
        Sprite? sprite,
        string impact,
        string trail,
        bool alwaysSeekTarget
    )
    {
        for (int i = 0; i < count; i++)
        {
            PlayerBullet missile = LaunchHomingMissile(damage, alwaysSeekTarget);
            missile.ExtraHitExplosion = impact;
            if (sprite != null)
                missile.SetSprite(sprite);
            if (trail != "")
                AttachTrail(missile, trail);
            yield return Wait.Seconds(secondsBetween);
        }
    }

    /// <summary>
    /// Launches a missile from the ship in a random direction, from which it turns towards its target.
    /// </summary>
    PlayerBullet LaunchHomingMissile(float damage, bool alwaysSeekTarget)
    {
        Transform? target = Battlefield.FindRandomEnemy(Transform.Position, 0)?.Transform;
        float angle = GameRandom.Range(0, 360);
        float speed = GameRandom.Range(MinMissileSpeed, MaxMissileSpeed);
        PlayerBullet missile = Pools.Spawn<PlayerBullet>("BullPlayer", Transform.Position, angle);
        missile.Initialise(
            BulletHitShape.Missile,
            damage,
            speed,
            target,
            sortOrder: MissileSortOrder,
            damageType: DamageType.Homing,
            shouldSeekTarget: alwaysSeekTarget
        );
        return missile;
    }

    static void AttachTrail(PlayerBullet missile, string template)
    {
        FollowingEffect trail = Pools.Spawn<FollowingEffect>(template, missile.Transform.Position);
        trail.Target = missile.Transform;
        trail.ShouldCopyRotation = true;
    }
}
