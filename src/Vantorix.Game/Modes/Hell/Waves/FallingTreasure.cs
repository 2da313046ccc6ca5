using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The bonus map: no enemy shoots, and gold falls in a winding trail that the player can follow. Later a second trail
/// crosses it.
/// </summary>
public sealed class FallingTreasure : Component
{
    const float DropInterval = 0.13f;
    const float TrailWidth = 2.9f;
    const float SpawnY = 7.4f;

    /// <summary>How far the winding trail moves on with each drop, in radians.</summary>
    const float AnglePerDrop = 0.17f;

    /// <summary>One of this many drops is a power-up instead of gold.</summary>
    const int DropsPerPowerUp = 24;

    /// <summary>The number of the drop that starts the second trail.</summary>
    const int FirstDropOfSecondTrail = 38;

    protected override void OnEnable() => StartRoutine(DropTreasure());

    IEnumerator DropTreasure()
    {
        for (int drop = 1; ; drop++)
        {
            Vector2 place = new(TrailWidth * MathF.Sin(AnglePerDrop * drop), SpawnY);
            if (drop % DropsPerPowerUp == 0)
                Pools.Spawn<Pickup>("Pickup", place).SetType(Pickup.PowerUp);
            else
                Pools.Spawn("TreasureDrop", place);
            if (drop >= FirstDropOfSecondTrail)
                Pools.Spawn("TreasureDrop", place with { X = -place.X });
            yield return Wait.Seconds(DropInterval);
        }
    }
}
