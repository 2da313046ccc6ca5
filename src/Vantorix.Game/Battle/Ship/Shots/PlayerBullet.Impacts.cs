using System.Numerics;

namespace Vantorix.Game;

/// <summary>Impact effects, limited per type so that dense fire cannot flood the screen.</summary>
public partial class PlayerBullet
{
    /// <summary>The shots into which ship 10's main bullet bursts.</summary>
    static readonly (float OffsetX, float Angle)[] BurstShots10 =
    [
        (0.6f, -15),
        (-0.6f, 15),
        (0.7f, -30),
        (-0.7f, 30),
        (0.5f, -5),
        (-0.5f, 5),
        (0.8f, -45),
        (-0.8f, 45),
        (0.8f, -60),
        (-0.8f, 60),
    ];

    static bool FlipCoin() => GameRandom.Range(0, 2) == 0;

    void ShowImpactOfType()
    {
        switch (BulletType)
        {
            case >= StunningBullet7 and <= LastTypeWithImpact7:
                ShowImpact("EffHitBull7", true);
                break;
            case PlainBullet8 when FlipCoin():
            case DroneRocket3:
                ShowImpact("EffHitBull8", true);
                break;
            case >= FirstBurstingShell10 and <= LastBurstingShell10:
                ShowImpact("EffHitBull10", false);
                FireBurst10();
                break;
            case SkinBullet8 when FlipCoin():
                ShowImpact("EffHitBull8Skin1", false);
                break;
        }
    }

    void ShowImpact(string template, bool oneShot) =>
        SpawnImpact(template, Transform.Position + new Vector2(0, 0.5f), 0, ImpactType.BulletImpact, oneShot);

    void FireBurst10()
    {
        SoundManager.SharedInstance.PlayEffect(Sounds.Ship10Bullet);
        Vector2 position = Transform.Position;
        Transform? rightTarget = FindTargetOnRight();
        Transform? leftTarget = FindTargetOnLeft();
        foreach ((float offsetX, float angle) in BurstShots10)
        {
            Transform? target = offsetX > 0 ? rightTarget : leftTarget;
            PlayerController.Instance.FireSeeker10(position + new Vector2(offsetX, 0), angle, target);
        }
    }

    public Transform? FindTargetOnRight() =>
        PlayerController.Instance.FindNearestTarget(1, SeekRadius, fromT: Transform);

    public Transform? FindTargetOnLeft() =>
        PlayerController.Instance.FindNearestTarget(-1, SeekRadius, fromT: Transform);

    /// <summary>The explosion happens at the end of the frame, so its damage can still be set here.</summary>
    public void ShowCustomImpact()
    {
        Transform? effect = SpawnImpact(
            CustomImpactTemplate!,
            Transform.Position,
            0,
            CustomImpactType,
            IsCustomImpactOneShot
        );
        if (effect?.GameObject.Get<OneShotExplosion>() is { } explosion)
            explosion.Damage = ExplosionDamageFactor * Damage;
    }

    /// <summary>Shows an impact effect, or returns null if there are already too many of its type.</summary>
    /// <param name="oneShot">
    /// Whether all effects of this name share one <see cref="OneShotExplosion"/>. The others come from the pool.
    /// </param>
    public static Transform? SpawnImpact(
        string templateName,
        Vector2 position,
        float rotation,
        ImpactType type,
        bool oneShot,
        float scale = 1
    )
    {
        if (ImpactEffectCounter.IsAtLimit(type))
            return null;
        if (oneShot)
            return BattleManager.HasInstance ? BattleManager.PlayExplosion(templateName, position, false, scale) : null;
        Transform effect = Pools.Spawn(templateName, position, rotation).Transform;
        if (effect.LocalScale.X != scale)
            effect.LocalScale = new Vector2(scale);
        return effect;
    }
}
