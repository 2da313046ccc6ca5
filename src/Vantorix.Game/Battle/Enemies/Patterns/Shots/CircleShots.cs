using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Fires a whole circle of bullets at once. Other shots ignore a call while their pattern is running. This one takes no
/// time, so a second call in the same frame fires a second circle.
/// </summary>
public abstract class BaseCircleShot : PatternShot
{
    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0;

    protected float DegreesBetweenBullets => 360f / BulletCount;

    protected abstract void FireCircle();

    public override void StartPattern()
    {
        if ((IsLockOn && !PrepareAim()) || !CheckSettings())
            return;
        if (!HasEffectsPerBullet)
            PlayShotEffects();
        FireCircle();
    }

    /// <summary>Never called, because <see cref="StartPattern"/> fires all bullets itself.</summary>
    protected override IEnumerator RunPattern()
    {
        yield break;
    }
}

/// <summary>Fires a circle whose bullets may follow the ship.</summary>
public class CircleShot : BaseCircleShot
{
    public bool HasRandomStartAngle;

    /// <summary>Degrees per second by which the bullets turn towards the ship; 0 means no homing.</summary>
    public float HomingSpeed;

    protected override void FireCircle()
    {
        float startAngle = 0;
        if (HasRandomStartAngle)
            startAngle = GameRandom.Range(0, 360);
        else if (ShouldUseOwnRotation)
            startAngle = OwnRotation;
        BulletSteering steering = HomingSpeed != 0 ? BulletSteering.CreateHoming(FindShip(), HomingSpeed) : default;
        for (int i = 0; i < BulletCount; i++)
        {
            if (!Fire(BulletSpeed, startAngle + DegreesBetweenBullets * i, steering))
                return;
        }
    }
}

/// <summary>Fires a circle with a hole, through which the ship can slip.</summary>
public class HoleCircleShot : BaseCircleShot
{
    public float HoleAngle = 180;
    public float HoleDegrees = 20;

    protected override void Aim(float angle) => HoleAngle = angle;

    protected override void FireCircle()
    {
        HoleAngle = PatternHelpers.NormalizeAngle(HoleAngle);
        for (int i = 0; i < BulletCount; i++)
        {
            float angle = DegreesBetweenBullets * i;
            bool isInHole = MathF.Abs(angle - HoleAngle) <= HoleDegrees / 2;
            if (!isInHole && !Fire(BulletSpeed, angle))
                return;
        }
    }
}

/// <summary>Fires a circle whose hole faces the ship.</summary>
public class HoleCircleLockOnShot : HoleCircleShot
{
    protected override bool IsLockOn => true;
}
