/*
 * Fires BulletCount bullets in one run without a pause, filling one line of WayCount ways after
 * another. Each new line keeps the directions of the first but takes its speed from ReduceSpeed,
 * so the lines drift apart in flight.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires several fans at once, each slower than the one before.</summary>
public class SpreadFanShot : PatternShot
{
    public int WayCount = 8;
    public float CenterAngle = 180;
    public float DegreesBetweenWays = 10;
    public float SpeedLossPerLine = 0.5f;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0 && WayCount > 0;

    protected override void Aim(float angle) => CenterAngle = angle;

    protected override IEnumerator RunPattern()
    {
        float center = ShouldUseOwnRotation
            ? OwnRotation + 180
            : GetFirstWayAngle(CenterAngle, WayCount, DegreesBetweenWays);
        float speed = BulletSpeed;
        for (int i = 0, way = 0; i < BulletCount; i++, way++)
        {
            if (way >= WayCount)
            {
                way = 0;
                speed = ReduceSpeed(speed, SpeedLossPerLine);
            }
            // A failed shot ends the whole pattern, including the slower lines still to come.
            if (!Fire(speed, PatternHelpers.GetWayAngle(way, center, DegreesBetweenWays)))
                yield break;
        }
    }

    /// <summary>Returns the reduced speed, which always stays above 0.</summary>
    static float ReduceSpeed(float speed, float reduction)
    {
        speed -= reduction;
        // Keeps late lines moving: at a speed of 0.5 and a loss of 0.5 the result is 0, which the
        // loop raises to 0.5 again. The check for 0 prevents an endless loop.
        while (speed <= 0 && reduction != 0)
            speed += MathF.Abs(reduction);
        return speed;
    }
}

/// <inheritdoc cref="FanLockOnShot"/>
public class SpreadFanLockOnShot : SpreadFanShot
{
    protected override bool IsLockOn => true;
}
