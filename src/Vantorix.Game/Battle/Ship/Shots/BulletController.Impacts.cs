using System.Numerics;

namespace Vantorix.Game;

/// <summary>Impact effects, limited per type so that dense fire cannot flood the screen.</summary>
public partial class BulletController
{
    /// <summary>The burst of ship 10's main bullet: sideways offset and angle of each shot.</summary>
    static readonly (float Aside, float Angle)[] Burst10 =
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

    static bool FlipCoin() => Rng.Range(0, 2) == 0;

    void ShowImpactOfType()
    {
        switch (typeBull)
        {
            case >= BULLET_MAIN_7 and <= BULLET_MAIN_7_LAST:
                Impact("EffHitBull7", true);
                break;
            case BULLET_MAIN_8 when FlipCoin():
            case BULLET_MINISHIP3:
                Impact("EffHitBull8", true);
                break;
            case >= BULLET_MAIN_10 and <= BULLET_MAIN_10_LAST:
                Impact("EffHitBull10", false);
                FireBurst10();
                break;
            case BULLET_MAIN_8_SKIN when FlipCoin():
                Impact("EffHitBull8Skin1", false);
                break;
        }
    }

    void Impact(string template, bool oneShot) =>
        SpawnImpact(template, Transform.Position + new Vector2(0, 0.5f), 0, ImpactType.BulletImpact, oneShot);

    void FireBurst10()
    {
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_BULLET10);
        Vector2 position = Transform.Position;
        Transform? rightTarget = getDirRight();
        Transform? leftTarget = getDirLeft();
        foreach ((float offsetX, float angle) in Burst10)
            PlayerController.Instance.Fire10_Sub(
                position + new Vector2(offsetX, 0),
                angle,
                offsetX > 0 ? rightTarget : leftTarget
            );
    }

    public Transform? getDirRight() => PlayerController.Instance.FindNearestTarget(1, SeekRadius, fromT: Transform);

    public Transform? getDirLeft() => PlayerController.Instance.FindNearestTarget(-1, SeekRadius, fromT: Transform);

    /// <summary>The explosion happens at the end of the frame, so its damage can still be set here.</summary>
    public void ShowCustomImpact()
    {
        Transform? effect = SpawnImpact(
            customImpactTemplate!,
            Transform.Position,
            0,
            customImpactType,
            customImpactOneShot
        );
        if (effect?.GameObject.Get<MGOneShotExplosion>() is { } explosion)
            explosion.castExpDamage = expDmgMult * dmg;
    }

    /// <summary>
    /// Shows an impact effect, or returns null if its type has reached its limit. One-shot effects play on a cached
    /// explosion of that name, others come from the pool.
    /// </summary>
    public static Transform? SpawnImpact(
        string templateName,
        Vector2 position,
        float rotation,
        ImpactType iType,
        bool oneShot,
        float scale = 1
    )
    {
        if (MGEffectManager.isMaxImpactCount(iType))
            return null;
        if (oneShot)
            return GameManager.hasInstance
                ? GameManager.PlayOneShotExplosion(templateName, position, false, scale)
                : null;
        Transform effect = Pools.Spawn(templateName, position, rotation).Transform;
        if (effect.LocalScale.X != scale)
            effect.LocalScale = new Vector2(scale);
        return effect;
    }
}
