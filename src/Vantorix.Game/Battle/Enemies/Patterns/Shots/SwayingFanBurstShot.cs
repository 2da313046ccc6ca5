using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Fires a whole fan of swaying bullets at once. The further a bullet's direction is from straight up, the faster it
/// sways.
/// </summary>
public class SwayingFanBurstShot : PatternShot
{
    public int WayCount = 8;
    public float CenterAngle = 180;
    public float DegreesBetweenWays = 10;

    /// <summary>Width of the whole fan in degrees; 0 uses <see cref="DegreesBetweenWays"/> instead.</summary>
    public float FanWidthDegrees;

    /// <summary>
    /// Speed of the swaying motion in the unit of <see cref="BulletSteering.SwaySpeed"/>, for a bullet whose direction
    /// is half a fan from straight up.
    /// </summary>
    public float SwaySpeed;

    /// <summary>Width of the swaying motion in degrees.</summary>
    public float SwayDegrees = 40;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0 && WayCount > 0;

    protected override IEnumerator RunPattern()
    {
        if (FanWidthDegrees > 0)
            DegreesBetweenWays = FanWidthDegrees / WayCount;
        float fanWidth = FanWidthDegrees > 0 ? FanWidthDegrees : DegreesBetweenWays * WayCount;
        float center = GetFirstWayAngle(ShouldUseOwnRotation ? OwnRotation : CenterAngle, WayCount, DegreesBetweenWays);
        for (int i = 0; i < BulletCount; i++)
        {
            float heading = PatternHelpers.GetWayAngle(i % WayCount, center, DegreesBetweenWays);
            float swaySpeed = SwaySpeed * MathF.Abs(heading / (fanWidth / 2));
            if (!Fire(BulletSpeed, heading, BulletSteering.CreateSwaying(swaySpeed, SwayDegrees)))
                yield break;
        }
    }
}
