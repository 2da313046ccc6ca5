using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires a spiral with random angles, speeds and delays.</summary>
public class RandomSpiralShot : PatternShot
{
    /// <summary>Minimum and maximum of the bullets' turn speed; empty for a fixed one.</summary>
    public float[] TurnSpeedRange = [];
    public float StartAngle = 180;
    public float DegreesPerBullet = 5;

    /// <summary>Width of the range in which the angle of each bullet is random.</summary>
    public float RangeDegrees = 30;
    public float MinBulletSpeed = 1;
    public float MaxBulletSpeed = 3;
    public float MinSecondsBetweenBullets = 0.01f;
    public float MaxSecondsBetweenBullets = 0.1f;

    protected override bool HasRequiredSettings => BulletCount > 0 && MinBulletSpeed > 0 && MaxBulletSpeed > 0;

    protected override IEnumerator RunPattern()
    {
        if (ShouldUseOwnRotation)
            StartAngle = OwnRotation + 180;
        for (int i = 0; i < BulletCount; i++)
        {
            if (i > 0 && MinSecondsBetweenBullets >= 0 && MaxSecondsBetweenBullets > 0)
                yield return Pause(GameRandom.Range(MinSecondsBetweenBullets, MaxSecondsBetweenBullets));
            RandomizeTurnSpeed(TurnSpeedRange);
            float center = StartAngle + DegreesPerBullet * i;
            float speed = GameRandom.Range(MinBulletSpeed, MaxBulletSpeed);
            if (!Fire(speed, center + GameRandom.Range(-RangeDegrees / 2, RangeDegrees / 2)))
                yield break;
        }
    }
}
