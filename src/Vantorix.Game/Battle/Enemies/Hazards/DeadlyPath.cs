namespace Vantorix.Game;

/// <summary>Kills the ship when a beam, a lightning or something similar sweeps over it.</summary>
public static class DeadlyPath
{
    static readonly CastHit[] HitBuffer = new CastHit[32];

    /// <summary>Kills the ship when a circle sweeps over it, unless something protects it.</summary>
    public static void KillShip(Vector2 origin, float radius, Vector2 direction, float distance)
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
}
