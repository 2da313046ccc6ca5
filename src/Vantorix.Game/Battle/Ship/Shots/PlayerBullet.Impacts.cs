using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// What is visible where a bullet hits. There is a limit for the number of such effects, so that dense fire cannot
/// flood the screen.
/// </summary>
public partial class PlayerBullet
{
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
                PlayerController.Instance.Weapons.Get<Ship10Weapon>().BurstShell(this);
                break;
            case Ship8SkinBullet when FlipCoin():
                ShowImpact("EffHitBull8Skin1", oneShot: false);
                break;
        }
    }

    void ShowImpact(string template, bool oneShot) =>
        SpawnImpact(template, Transform.Position + new Vector2(0, 0.5f), oneShot: oneShot);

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
