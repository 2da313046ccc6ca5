/*
 * Turns the type of a hit into the named visual effect that is spawned at its position.
 */
namespace Vantorix.Game;

/// <summary>Visual effects of hits by skills.</summary>
static class HitImpacts
{
    /// <param name="scale">Size of an explosion. The other effects always have the same size.</param>
    public static void Show(IDamageable.HitImpactType type, Vector2 position, float scale)
    {
        // None and undefined values match no case, so they show nothing. A new type also stays
        // invisible until it gets a case here.
        switch (type)
        {
            case IDamageable.HitImpactType.Laser:
                ImpactEffects.Spawn("BlueHit", position);
                break;
            case IDamageable.HitImpactType.ExplodeSpecial:
                // Only this case passes the scale on; for the other types, the argument has no
                // influence.
                ImpactEffects.Spawn("OrangeBurst", position, scale: scale);
                break;
            case IDamageable.HitImpactType.Penetrate:
                ImpactEffects.Spawn("PooledBlueHit", position, oneShot: false);
                break;
            case IDamageable.HitImpactType.Slash:
                ImpactEffects.Spawn("SlashHit", position);
                break;
            case IDamageable.HitImpactType.Toxic:
                ImpactEffects.Spawn("ToxicHit", position);
                break;
        }
    }
}
