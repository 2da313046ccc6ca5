using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires a random spiral with several arms.</summary>
public class RandomMultiArmSpiralShot : PatternShot
{
    public int ArmCount = 4;
    public float StartAngle = 180;

    /// <summary>Degrees by which the arms turn after each has fired a bullet.</summary>
    public float DegreesPerRound = 5;

    /// <summary>Width of the range in which the angle of each bullet is random.</summary>
    public float RangeDegrees = 30;
    public float MinBulletSpeed = 1;
    public float MaxBulletSpeed = 3;
    public float MinSecondsBetweenRounds = 0.01f;
    public float MaxSecondsBetweenRounds = 0.1f;

    protected override bool HasRequiredSettings =>
        BulletCount > 0 && MinBulletSpeed > 0 && MaxBulletSpeed > 0 && ArmCount > 0;

    protected override IEnumerator RunPattern()
    {
        float armStep = 360f / ArmCount;
        for (int i = 0; i < BulletCount; i++)
        {
            int round = i / ArmCount;
            int arm = i % ArmCount;
            bool isNextRound = arm == 0 && round > 0;
            if (isNextRound && MinSecondsBetweenRounds >= 0 && MaxSecondsBetweenRounds > 0)
                yield return Pause(GameRandom.Range(MinSecondsBetweenRounds, MaxSecondsBetweenRounds));
            float center = StartAngle + armStep * arm + DegreesPerRound * round;
            float speed = GameRandom.Range(MinBulletSpeed, MaxBulletSpeed);
            if (!Fire(speed, center + GameRandom.Range(-RangeDegrees / 2, RangeDegrees / 2)))
                yield break;
        }
    }
}
