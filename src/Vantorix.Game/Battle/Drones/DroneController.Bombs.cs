namespace Vantorix.Game;

/// <summary>Drone 9 throws bombs into the field, one after the other.</summary>
public partial class DroneController
{
    const float SecondsBetweenBombs = 0.7f;

    /// <summary>By <see cref="VolleyIndex"/>.</summary>
    static readonly int[] BombCounts = [1, 2, 2, 3, 3, 4];

    void ThrowBombs()
    {
        ThrowBomb();
        // When one of these shots is due, FireShot throws a bomb. It needs no other details.
        for (int i = 1; i < BombCounts[VolleyIndex]; i++)
            delayedShots.Add(i * SecondsBetweenBombs, default);
    }

    void ThrowBomb()
    {
        PlaySound(Sounds.Drone9Launch);
        Look.Recoil();
        Pools.Spawn<DroneBomb>("BombDrone9", Transform.Position).SetDamage(Damage);
    }
}
