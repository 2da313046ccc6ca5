using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Effects where shots hit. There is a limit for their number, so that dense fire cannot flood the screen.
/// </summary>
public static class ImpactEffects
{
    /// <summary>Shows an impact effect, or returns null if there are already too many of its type.</summary>
    /// <param name="oneShot">
    /// Whether all effects of this name share one <see cref="ReusedExplosion"/>. Otherwise, each comes from the pool.
    /// </param>
    public static Transform? Spawn(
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
