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
            Transform? target = GameManager.Instance.GetRandomEnemyInRange(Transform.Position, 0)?.Transform;
            FireHomingMissile(
                target,
                damage,
                Transform.Position,
                Rng.Range(0, 360),
                Rng.Range(MinMissileSpeed, MaxMissileSpeed),
                missileSprite,
                impact,
                trail,
                alwaysSeekTarget
            );
            yield return Wait.Seconds(gap);
        }
    }

    public BulletController FireHomingMissile(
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
        BulletController missile = Pools.Spawn<BulletController>("BullPlayer", startPos, startRot);
        missile.setBull(
            BulletBox.Missile,
            damage,
            speed,
            target,
            sortOrder: MissileSortOrder,
            dmgType: DamageType.Homing,
            alwaysSeekTarget: alwaysSeekTarget
        );
        missile.oneShotImpactId = impact;
        if (sprite != null)
            missile.SetSprite(sprite);
        if (trail != "")
        {
            MGEffectAttacher smoke = Pools.Spawn<MGEffectAttacher>(trail, startPos);
            smoke.target = missile.Transform;
            smoke.copyRot = true;
        }
        return missile;
    }
}
