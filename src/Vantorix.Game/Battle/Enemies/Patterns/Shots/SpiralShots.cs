using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires a spiral: one bullet after another, each turned a little further.</summary>
public class SpiralShot : PatternShot
{
    public float StartAngle = 180;
    public float DegreesPerBullet = 5;
    public float SecondsBetweenBullets = 0.2f;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0;

    protected override IEnumerator RunPattern()
    {
        for (int i = 0; i < BulletCount; i++)
        {
            if (i > 0 && SecondsBetweenBullets > 0)
                yield return Pause(SecondsBetweenBullets);
            float startAngle = ShouldUseOwnRotation ? OwnRotation : StartAngle;
            if (!Fire(BulletSpeed, startAngle + DegreesPerBullet * i))
                yield break;
        }
    }
}

/// <summary>Fires a spiral with several arms.</summary>
public class MultiArmSpiralShot : PatternShot
{
    public int ArmCount = 4;
    public float StartAngle = 180;

    /// <summary>Degrees by which the arms turn after each has fired a bullet.</summary>
    public float DegreesPerRound = 5;
    public float SecondsBetweenRounds = 0.2f;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0 && ArmCount > 0;

    protected override IEnumerator RunPattern()
    {
        float armStep = 360f / ArmCount;
        for (int i = 0, arm = 0; i < BulletCount; i++, arm++)
        {
            if (arm >= ArmCount)
            {
                arm = 0;
                if (SecondsBetweenRounds > 0)
                    yield return Pause(SecondsBetweenRounds);
            }
            if (!Fire(BulletSpeed, StartAngle + armStep * arm + DegreesPerRound * (i / ArmCount)))
                yield break;
        }
    }
}

/// <summary>Fires fans that turn from line to line.</summary>
public class SpiralFanShot : BaseFanShot
{
    public float StartAngle = 180;
    public float DegreesShiftedPerLine = 5;

    protected override float GetLineCenterAngle(int bullet) =>
        GetFirstWayAngle(StartAngle + DegreesShiftedPerLine * (bullet / WayCount), WayCount, DegreesBetweenWays);
}

/// <summary>Fires a fan on each arm of a spiral.</summary>
public class MultiArmSpiralFanShot : PatternShot
{
    public int ArmCount = 4;
    public int WayCount = 5;
    public float StartAngle = 180;
    public float DegreesShiftedPerLine = 5;
    public float DegreesBetweenWays = 5;
    public float SecondsBetweenLines = 0.1f;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0 && WayCount > 0 && ArmCount > 0;

    protected override IEnumerator RunPattern()
    {
        float armStep = 360f / ArmCount;
        for (int i = 0, way = 0, arm = 0; i < BulletCount; i++, way++)
        {
            if (way >= WayCount)
            {
                way = 0;
                if (++arm >= ArmCount)
                {
                    arm = 0;
                    if (SecondsBetweenLines > 0)
                        yield return Pause(SecondsBetweenLines);
                }
            }
            float fanAngle = StartAngle + armStep * arm + DegreesShiftedPerLine * (i / WayCount);
            float firstWayAngle = GetFirstWayAngle(fanAngle, WayCount, DegreesBetweenWays);
            if (!Fire(BulletSpeed, PatternHelpers.GetWayAngle(way, firstWayAngle, DegreesBetweenWays)))
                yield break;
        }
    }
}
