/*
 * Moves the center of a fan with a sine of PatternClock.FrameCount, so lines fired in different
 * frames can point in different directions.
 */
namespace Vantorix.Game;

/// <summary>Fires fans that sweep from side to side.</summary>
public class SweepingFanShot : BaseFanShot
{
    public float CenterAngle = 180;
    public float SweepDegrees = 40;
    public float SweepSpeed = 5;

    protected override void Aim(float angle) => CenterAngle = angle;

    /// <summary>
    /// SweepDegrees is the full width, hence the half: 40 swings from 160 to 200 around 180.
    /// </summary>
    protected override float GetLineCenterAngle(int bullet) =>
        GetFirstWayAngle(
            CenterAngle + SweepDegrees * 0.5f * MathF.Sin(PatternClock.FrameCount * SweepSpeed / 100),
            WayCount,
            DegreesBetweenWays
        );
}

/// <inheritdoc cref="FanLockOnShot"/>
public class SweepingFanLockOnShot : SweepingFanShot
{
    protected override bool IsLockOn => true;
}
