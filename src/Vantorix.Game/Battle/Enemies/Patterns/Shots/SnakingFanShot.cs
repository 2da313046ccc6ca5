using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires fans of snaking bullets.</summary>
public class SnakingFanShot : PatternShot
{
    public float AngleOffset;
    public int WayCount = 4;
    public float CenterAngle = 180;
    public float WaveRange = 40;
    public float WaveSpeed = 10;
    public float DegreesBetweenWays = 10;
    public float SecondsBetweenLines = 0.1f;

    /// <summary>Whether the second half of the bullets snakes the other way round.</summary>
    public bool ShouldMirrorSecondHalf;

    /// <summary>Whether all bullets snake the other way round.</summary>
    public bool ShouldMirrorAll;

    /// <summary>
    /// Minimum and maximum of a random number added to the ways and bullets of each pattern; empty for none.
    /// </summary>
    public int[] ExtraCountRange = [];

    int patternBulletCount;
    int patternWayCount;

    protected override bool HasRequiredSettings => patternBulletCount > 0 && BulletSpeed > 0 && patternWayCount > 0;

    protected override void DrawNumbers()
    {
        patternBulletCount = BulletCount;
        patternWayCount = WayCount;
        if (ExtraCountRange.Length != 2)
            return;
        int extraCount = ExtraCountRange.GetRandomIntWithin();
        patternBulletCount = Math.Max(1, patternBulletCount + extraCount);
        patternWayCount = Math.Max(1, patternWayCount + extraCount);
    }

    protected override void Aim(float angle) => CenterAngle = angle;

    protected override IEnumerator RunPattern()
    {
        int bullets = patternBulletCount;
        int ways = patternWayCount;
        if (ShouldUseOwnRotation)
            CenterAngle = OwnRotation + AngleOffset;
        for (int i = 0, way = 0; i < bullets; i++, way++)
        {
            if (way >= ways)
            {
                way = 0;
                if (SecondsBetweenLines > 0)
                    yield return Pause(SecondsBetweenLines);
            }
            bool isMirrored = ShouldMirrorAll || (ShouldMirrorSecondHalf && i >= bullets / 2);
            float waveSpeed = isMirrored ? -WaveSpeed : WaveSpeed;
            float center = FirstWayAngle(CenterAngle, ways, DegreesBetweenWays);
            float angle = PatternHelpers.AngleOfWay(way, center, DegreesBetweenWays);
            if (!Fire(BulletSpeed, angle, BulletSteering.Wave(waveSpeed, WaveRange)))
                yield break;
        }
    }
}

/// <inheritdoc cref="FanLockOnShot"/>
public class SnakingFanLockOnShot : SnakingFanShot
{
    protected override bool IsLockOn => true;
}
