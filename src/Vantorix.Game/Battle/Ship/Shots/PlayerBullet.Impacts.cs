using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// What is visible where a bullet hits. There is a limit for the number of such effects, so that dense fire cannot
/// flood the screen. The shells of ship 10 also burst into new bullets here.
/// </summary>
public partial class PlayerBullet
{
    /// <summary>The homing bullets into which a shell of ship 10 bursts.</summary>
    static readonly (float OffsetX, float Angle)[] Ship10BurstShots =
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

    /// <summary>Shows the effect that belongs to the type of the bullet, if it has one.</summary>
    void ShowImpactOfType()
    {
        switch (BulletType)
        {
            case >= Ship7ShowerShot and <= LastTypeWithShip7Impact:
                ShowImpact("EffHitBull7", oneShot: true);
                break;
            case Ship8PlainBullet when FlipCoin():
            case Drone3Rocket:
                ShowImpact("EffHitBull8", oneShot: true);
                break;
            case >= Ship10FirstShell and <= Ship10LastShell:
                ShowImpact("EffHitBull10", oneShot: false);
                FireShip10Burst();
                break;
            case Ship8SkinBullet when FlipCoin():
                ShowImpact("EffHitBull8Skin1", oneShot: false);
                break;
        }
    }

    void ShowImpact(string template, bool oneShot) =>
        SpawnImpact(template, Transform.Position + new Vector2(0, 0.5f), oneShot: oneShot);

    /// <summary>Fires the bullets of a burst shell. Each half of them homes on a target on its own side.</summary>
    void FireShip10Burst()
    {
        SoundManager.SharedInstance.PlayEffect(Sounds.Ship10Burst);
        Vector2 position = Transform.Position;
        Transform? rightTarget = FindTargetOnRight();
        Transform? leftTarget = FindTargetOnLeft();
        foreach ((float offsetX, float angle) in Ship10BurstShots)
        {
            Transform? target = offsetX > 0 ? rightTarget : leftTarget;
            PlayerController.Instance.FireShip10Seeker(position + new Vector2(offsetX, 0), angle, target);
        }
    }

    public Transform? FindTargetOnRight() => ShotTargets.FindNearest(Transform, side: 1);

    public Transform? FindTargetOnLeft() => ShotTargets.FindNearest(Transform, side: -1);

    /// <summary>
    /// Shows the bullet's own impact effect. If that is an explosion, its damage depends on the bullet. It can still be
    /// set here, because the explosion happens at the end of the frame.
    /// </summary>
    public void ShowCustomImpact()
    {
        Transform? effect = SpawnImpact(
            CustomImpactTemplate!,
            Transform.Position,
            rotation: 0,
            CustomImpactType,
            IsCustomImpactOneShot
        );
        if (effect?.GameObject.Get<OneShotExplosion>() is { } explosion)
            explosion.Damage = ExplosionDamageFactor * Damage;
    }

    /// <summary>Shows an impact effect, or returns null if there are already too many of its type.</summary>
    /// <param name="oneShot">
    /// Whether all effects of this name share one <see cref="OneShotExplosion"/>. Otherwise, each comes from the pool.
    /// </param>
    public static Transform? SpawnImpact(
        string templateName,
        Vector2 position,
        float rotation = 0,
        ImpactType type = ImpactType.BulletImpact,
        bool oneShot = true,
        float scale = 1
    )
    {
        if (ImpactEffectCounter.IsAtLimit(type))
            return null;
        if (oneShot)
            return BattleManager.HasInstance ? Explosions.Play(templateName, position, scale: scale) : null;
        Transform effect = Pools.Spawn(templateName, position, rotation).Transform;
        if (effect.LocalScale.X != scale)
            effect.LocalScale = new Vector2(scale);
        return effect;
    }
}
