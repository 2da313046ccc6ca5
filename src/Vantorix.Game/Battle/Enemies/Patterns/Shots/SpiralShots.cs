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
        float degreesBetweenArms = 360f / ArmCount;
        for (int i = 0; i < BulletCount; i++)
        {
            int arm = i % ArmCount;
            int round = i / ArmCount;
            bool isNewRound = arm == 0 && round > 0;
            if (isNewRound && SecondsBetweenRounds > 0)
                yield return Pause(SecondsBetweenRounds);
            if (!Fire(BulletSpeed, StartAngle + degreesBetweenArms * arm + DegreesPerRound * round))
                yield break;
        }
    }
}

/// <summary>Fires fans one after another, each of them turned a little further.</summary>
public class SpiralFanShot : BaseFanShot
{
    public float StartAngle = 180;

    /// <summary>Degrees by which each fan is turned further than the last one.</summary>
    public float DegreesShiftedPerLine = 5;

    protected override float GetLineCenterAngle(int bullet) =>
        GetFirstWayAngle(StartAngle + DegreesShiftedPerLine * (bullet / WayCount), WayCount, DegreesBetweenWays);
}

/// <summary>
/// Fires one fan on each arm of a spiral, and then the next round of fans. A fan is a line of bullets that leave
/// together. Each of them flies in a direction of its own, which is called a way.
/// </summary>
public class MultiArmSpiralFanShot : PatternShot
{
    public int ArmCount = 4;

    /// <summary>Number of bullets in a fan.</summary>
    public int WayCount = 5;
    public float StartAngle = 180;

    /// <summary>Degrees by which each fan is turned in addition to the angle of its arm.</summary>
    public float DegreesShiftedPerLine = 5;
    public float DegreesBetweenWays = 5;

    /// <summary>Seconds between two rounds of fans.</summary>
    public float SecondsBetweenLines = 0.1f;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0 && WayCount > 0 && ArmCount > 0;

    protected override IEnumerator RunPattern()
    {
        float degreesBetweenArms = 360f / ArmCount;
        for (int i = 0; i < BulletCount; i++)
        {
            int way = i % WayCount;
            int fan = i / WayCount;
            int arm = fan % ArmCount;
            bool isNewRound = way == 0 && arm == 0 && fan > 0;
            if (isNewRound && SecondsBetweenLines > 0)
                yield return Pause(SecondsBetweenLines);
            float fanAngle = StartAngle + degreesBetweenArms * arm + DegreesShiftedPerLine * fan;
            float firstWayAngle = GetFirstWayAngle(fanAngle, WayCount, DegreesBetweenWays);
            if (!Fire(BulletSpeed, PatternHelpers.GetWayAngle(way, firstWayAngle, DegreesBetweenWays)))
                yield break;
        }
    }
}
