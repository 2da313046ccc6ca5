using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Fires lines of swaying bullets, one after another. The bullets of a line fly apart in a fan, one in each way.
/// </summary>
public class SwayingFanShot : PatternShot
{
    public int WayCount = 4;
    public float CenterAngle = 180;

    /// <summary>Width of the swaying motion in degrees.</summary>
    public float SwayDegrees = 40;

    /// <summary>Speed of that motion, in the unit of <see cref="BulletSteering.SwaySpeed"/>.</summary>
    public float SwaySpeed = 10;
    public float DegreesBetweenWays = 10;
    public float SecondsBetweenLines = 0.1f;

    /// <summary>Whether the second half of the bullets sways the other way round.</summary>
    public bool ShouldMirrorSecondHalf;

    /// <summary>Whether all bullets sway the other way round.</summary>
    public bool ShouldMirrorAll;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0 && WayCount > 0;

    protected override void Aim(float angle) => CenterAngle = angle;

    protected override IEnumerator RunPattern()
    {
        // These settings may change while the pattern runs. It goes on with the old numbers.
        int bullets = BulletCount;
        int ways = WayCount;
        if (ShouldUseOwnRotation)
            CenterAngle = OwnRotation;
        for (int i = 0; i < bullets; i++)
        {
            int way = i % ways;
            bool isNextLine = way == 0 && i > 0;
            if (isNextLine && SecondsBetweenLines > 0)
                yield return Pause(SecondsBetweenLines);
            bool isMirrored = ShouldMirrorAll || (ShouldMirrorSecondHalf && i >= bullets / 2);
            float swaySpeed = isMirrored ? -SwaySpeed : SwaySpeed;
            float firstWayAngle = GetFirstWayAngle(CenterAngle, ways, DegreesBetweenWays);
            float angle = PatternHelpers.GetWayAngle(way, firstWayAngle, DegreesBetweenWays);
            if (!Fire(BulletSpeed, angle, BulletSteering.CreateSwaying(swaySpeed, SwayDegrees)))
                yield break;
        }
    }
}

/// <inheritdoc cref="FanLockOnShot"/>
public class SwayingFanLockOnShot : SwayingFanShot
{
    protected override bool IsLockOn => true;
}
