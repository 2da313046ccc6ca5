using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires fans of swaying bullets, one line after another.</summary>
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
        for (int i = 0, way = 0; i < bullets; i++, way++)
        {
            if (way >= ways)
            {
                way = 0;
                if (SecondsBetweenLines > 0)
                    yield return Pause(SecondsBetweenLines);
            }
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
