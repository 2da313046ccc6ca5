namespace Vantorix.Game;

// Strikes at the ship, and effects of the ship's strikes.
public partial class BattleManager
{
    static readonly CastHit[] HitBuffer = new CastHit[32];

    /// <summary>Kills the ship when a circle sweeps over it, unless something protects it.</summary>
    public static void KillShipInPath(Vector2 origin, float radius, Vector2 direction, float distance)
    {
        int count = Physics.CircleCastAll(origin, radius, direction, distance, HitBuffer, 1 << CollisionLayers.Player);
        for (int i = 0; i < count; i++)
        {
            if (HitBuffer[i].Collider.GetInParent<PlayerShip>() is not { } ship)
                continue;
            ship.TakeBlast();
            return;
        }
    }

    public static void PlayInstantKillEffect(Vector2 position) => PlayExplosion("FxHeadshot", position);

    public static void PlayWeakSpotEffect(Vector2 position) => PlayExplosion("FxRupture", position);
}
