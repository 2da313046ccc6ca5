using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires bullets that follow the ship.</summary>
public class HomingShot : PatternShot
{
    public float SecondsBetweenBullets = 0.1f;

    /// <summary>Degrees per second by which the bullets turn towards the ship.</summary>
    public float HomingSpeed = 20;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0;

    protected override IEnumerator RunPattern()
    {
        for (int i = 0; i < BulletCount; i++)
        {
            if (i > 0 && SecondsBetweenBullets > 0)
                yield return Pause(SecondsBetweenBullets);
            Transform? ship = FindShip();
            float angle = ShouldUseOwnRotation ? OwnRotation : PatternHelpers.GetAngle(Transform, ship);
            if (!Fire(BulletSpeed, angle, BulletSteering.CreateHoming(ship, HomingSpeed)))
                yield break;
        }
    }
}
