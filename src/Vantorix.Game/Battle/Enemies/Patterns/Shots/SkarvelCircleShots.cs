using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires a whole ring at once. A second call in the same frame fires a second ring.</summary>
public class CircleShot : PatternShot
{
    public bool HasRandomStartAngle;

    /// <summary>Degrees per second by which the bullets turn towards the ship; 0 means no homing.</summary>
    public float HomingSpeed;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0;

    /// <summary>Not used, because <see cref="StartPattern"/> fires the whole ring itself.</summary>
    protected override IEnumerator RunPattern()
    {
        yield break;
    }

    public override void StartPattern()
    {
        if (!CheckSettings())
            return;
        if (!HasEffectsPerBullet)
            PlayShotEffects();
        float startAngle = 0;
        if (HasRandomStartAngle)
            startAngle = GameRandom.Range(0, 360);
        else if (ShouldUseOwnRotation)
            startAngle = OwnRotation;
        BulletSteering steering =
            HomingSpeed != 0 ? BulletSteering.Homing(FindTarget(), HomingSpeed * HomingFactor) : default;
        for (int i = 0; i < BulletCount; i++)
        {
            if (!Fire(BulletSpeed, startAngle + 360f / BulletCount * i, steering))
                break;
        }
        FinishShot();
    }
}

/// <summary>Fires a ring with a gap.</summary>
public class HoleCircleShot : PatternShot
{
    public float HoleAngle = 180;
    public float HoleDegrees = 20;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0;

    protected override void Aim(float angle) => HoleAngle = angle;

    /// <summary>Not used, because <see cref="StartPattern"/> fires the whole ring itself.</summary>
    protected override IEnumerator RunPattern()
    {
        yield break;
    }

    public override void StartPattern()
    {
        if (IsLockOn && !AimTarget())
        {
            Log.Warning($"{Name} cannot shoot, because it has no target.");
            return;
        }
        if (!CheckSettings())
            return;
        if (!HasEffectsPerBullet)
            PlayShotEffects();
        HoleAngle = PatternHelpers.NormalizeAngle(HoleAngle);
        for (int i = 0; i < BulletCount; i++)
        {
            float angle = 360f / BulletCount * i;
            bool isInHole = MathF.Abs(angle - HoleAngle) <= HoleDegrees / 2;
            if (!isInHole && !Fire(BulletSpeed, angle))
                break;
        }
        FinishShot();
    }
}

/// <summary>Fires a ring whose gap faces the ship.</summary>
public class HoleCircleLockOnShot : HoleCircleShot
{
    protected override bool IsLockOn => true;
}
