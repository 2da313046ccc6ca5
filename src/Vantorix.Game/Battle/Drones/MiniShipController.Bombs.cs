/*
 * Throws the first bomb at once and queues the others in delayedShots, with the volley index
 * choosing how many.
 */
namespace Vantorix.Game;

/// <summary>Drone 9 throws bombs into the field, one after the other.</summary>
public partial class MiniShipController
{
    const float BombGap = 0.7f;

    static readonly int[] BombCounts = [1, 2, 2, 3, 3, 4];

    void FireMiniShip9()
    {
        FireMini9();
        // For 3 bombs, this adds delays of 0.7 and 1.4; for 1, none.
        for (int i = 1; i < BombCounts[VolleyIndex]; i++)
            delayedShots.Add(i * BombGap, default);
    }

    void FireMini9()
    {
        PlaySound(Sounds.SOUND_FIRE_DRONE9);
        look.Recoil();
        Pools.Spawn<BombDrone9>("BombDrone9", Transform.Position).SetInfo(damage);
    }
}
