using System.Collections;

namespace Vantorix.Game;

/// <summary>Homing missiles that are fired in addition to the ship's own weapon.</summary>
public partial class PlayerController
{
    const float MinMissileSpeed = 3.5f;
    const float MaxMissileSpeed = 5;
    const int MissileSortOrder = -3;

    /// <summary>Fires missiles one after the other, each at a random target.</summary>
    public void FireMissileBarrage(
        float damage,
        int count,
        float gap,
        Sprite? missileSprite,
        string impact,
        string trail,
        bool alwaysSeekTarget
    ) => StartRoutine(FireBarrage(damage, count, gap, missileSprite, impact, trail, alwaysSeekTarget));

    IEnumerator FireBarrage(
        float damage,
        int count,
        float gap,
        Sprite? missileSprite,
        string impact,
        string trail,
        bool alwaysSeekTarget
    )
    {
        for (int i = 0; i < count; i++)
        {
            Transform? target = BattleManager.Instance.GetRandomEnemyInRange(Transform.Position, 0)?.Transform;
            FireHomingMissile(
                target,
                damage,
                Transform.Position,
                GameRandom.Range(0, 360),
                GameRandom.Range(MinMissileSpeed, MaxMissileSpeed),
                missileSprite,
                impact,
                trail,
                alwaysSeekTarget
            );
            yield return Wait.Seconds(gap);
        }
    }

    public PlayerBullet FireHomingMissile(
        Transform? target,
        float damage,
        Vector2 startPos,
        float startRot,
        float speed,
        Sprite? sprite,
        string impact,
        string trail,
        bool alwaysSeekTarget
    )
    {
        PlayerBullet missile = Pools.Spawn<PlayerBullet>("BullPlayer", startPos, startRot);
        missile.Initialise(
            BulletHitShape.Missile,
            damage,
            speed,
            target,
            sortOrder: MissileSortOrder,
            dmgType: DamageType.Homing,
            alwaysSeekTarget: alwaysSeekTarget
        );
        missile.ExtraHitExplosion = impact;
        if (sprite != null)
            missile.SetSprite(sprite);
        if (trail != "")
        {
            FollowingEffect smoke = Pools.Spawn<FollowingEffect>(trail, startPos);
            smoke.Target = missile.Transform;
            smoke.ShouldCopyRotation = true;
        }
        return missile;
    }
}
