using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires bullets one after another in the same direction.</summary>
public class LinearShot : PatternShot
{
    /// <summary>A speed of exactly this value is replaced by a random one, which is then kept.</summary>
    const float RandomSpeedMarker = 10;
    const float MinRandomSpeed = 6;
    const float MaxRandomSpeed = 10;

    /// <summary>Degrees between the rotation of the gun's object and the direction in which it fires.</summary>
    public float LocalAngleOffset = 180;
    public float Angle;
    public float SecondsBetweenBullets = 0.1f;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0;

    protected override void Aim(float angle) => Angle = angle;

    protected override IEnumerator RunPattern()
    {
        for (int i = 0; i < BulletCount; i++)
        {
            if (i > 0 && SecondsBetweenBullets > 0)
                yield return Pause(SecondsBetweenBullets);
            if (ShouldUseOwnRotation)
                Angle = OwnRotation + LocalAngleOffset;
            if (BulletSpeed == RandomSpeedMarker)
                BulletSpeed = GameRandom.Range(MinRandomSpeed, MaxRandomSpeed);
            if (!Fire(BulletSpeed, Angle))
                yield break;
        }
    }
}

/// <inheritdoc cref="FanLockOnShot"/>
public class LinearLockOnShot : LinearShot
{
    protected override bool IsLockOn => true;
}
