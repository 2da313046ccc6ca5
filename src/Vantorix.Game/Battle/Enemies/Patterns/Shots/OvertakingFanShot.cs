/*
 * Splits BulletCount into lines of WayCount bullets and pauses between the lines. Each new line
 * adds to the speed and to the shift of the angle, so later lines can catch up and the fan can
 * rotate step by step.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires fans that overtake each other: each is faster than the one before.</summary>
public class OvertakingFanShot : PatternShot
{
    public int WayCount = 8;
    public float CenterAngle = 180;
    public float DegreesBetweenWays = 10;
    public float SpeedGainPerLine = 0.5f;
    public float DegreesShiftedPerLine;
    public float SecondsBetweenLines = 0.1f;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0 && WayCount > 0;

    protected override void Aim(float angle) => CenterAngle = angle;

    protected override IEnumerator RunPattern()
    {
        // Local copies, so the next pattern starts again from BulletSpeed and without a shift.
        // Speed 5 with a gain of 0.5 gives lines of 5, 5.5 and 6.
        float speed = BulletSpeed;
        float shift = 0;
        for (int i = 0, way = 0; i < BulletCount; i++, way++)
        {
            // Checked before a bullet and not after it, so no pause follows the last line.
            if (way >= WayCount)
            {
                way = 0;
                if (SecondsBetweenLines > 0)
                    yield return Pause(SecondsBetweenLines);
                speed += SpeedGainPerLine;
                shift += DegreesShiftedPerLine;
            }
            float firstWayAngle = GetFirstWayAngle(CenterAngle, WayCount, DegreesBetweenWays);
            if (!Fire(speed, PatternHelpers.GetWayAngle(way, firstWayAngle, DegreesBetweenWays) + shift))
                yield break;
        }
    }
}

/// <inheritdoc cref="FanLockOnShot"/>
public class OvertakingFanLockOnShot : OvertakingFanShot
{
    protected override bool IsLockOn => true;
}
