/*
 * Sweeps a circle over the player layer to blast the ship it meets, and plays one-shot explosions
 * for headshots and ruptures.
 */
namespace Vantorix.Game;

public partial class GameManager
{
    /// <summary>
    /// Every sweep reuses it, so only the first count entries belong to the current one.
    /// </summary>
    static readonly Hit[] HitBuffer = new Hit[32];

    /// <summary>Kills the ship when a circle sweeps over it, unless something protects it.</summary>
    public static void CircleCastKillPlayer(Vector2 origin, float radius, Vector2 direction, float distance)
    {
        int count = Physics.CircleCastAll(origin, radius, direction, distance, HitBuffer, 1 << Layers.Player);
        for (int i = 0; i < count; i++)
        {
            if (HitBuffer[i].Collider.GetInParent<Player>() is not { } ship)
                continue;
            // Returning after this keeps a sweep to one blast, even if it hit several colliders.
            ship.TakeBlast();
            return;
        }
    }

    public static void PlayHeadshotEffect(Vector2 pos) => PlayOneShotExplosion("FxHeadshot", pos, false, 1);

    public static void PlayRuptureEffect(Vector2 pos) => PlayOneShotExplosion("FxRupture", pos, false, 1);
}
