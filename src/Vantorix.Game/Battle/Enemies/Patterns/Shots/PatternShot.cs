using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Base of all bullet patterns: checks their numbers, runs one pattern at a time, and aims those that need it. Derived
/// classes decide which bullets are fired, when, and in which direction.
/// </summary>
public abstract class PatternShot : BaseShot
{
    public bool ShouldUseOwnRotation;

    // Whether patterns that aim or home find their target by its tag.
    public bool ShouldFindTargetByTag = true;
    public string TargetTag = "Player";
    public Transform? Target;

    /// <summary>Whether the shot keeps aiming while the pattern is running.</summary>
    public bool ShouldKeepAiming;

    protected float OwnRotation => Transform.Rotation;

    /// <summary>Whether the numbers that must be above 0 are so, and their names for the warning if not.</summary>
    protected abstract (bool AreSet, string Names) RequiredNumbers { get; }

    /// <summary>Whether the shot aims before each pattern, and does not fire without a target.</summary>
    protected virtual bool IsLockOn => false;

    protected abstract IEnumerator RunPattern();

    /// <summary>Receives the angle to the target.</summary>
    protected virtual void Aim(float angle) { }

    public override void StartPattern()
    {
        if (IsLockOn)
        {
            if (IsPatternRunning)
                return;
            if (!AimTarget())
            {
                Log.Warning($"{Name}: Cannot shot because TargetTransform is not set.");
                return;
            }
        }
        base.StartPattern();
        StartRoutine(RunAndFinish());
        if (IsLockOn && ShouldKeepAiming && IsPatternRunning)
            StartRoutine(KeepAiming());
    }

    IEnumerator RunAndFinish()
    {
        if (!CheckNumbers() || IsPatternRunning)
            yield break;
        IsPatternRunning = true;
        yield return RunPattern();
        FinishShot();
    }

    protected bool CheckNumbers()
    {
        (bool areSet, string names) = RequiredNumbers;
        if (!areSet)
            Log.Warning($"{Name}: Cannot shot because {names} is not set.");
        return areSet;
    }

    IEnumerator KeepAiming()
    {
        while (ShouldKeepAiming && IsPatternRunning)
        {
            AimTarget();
            yield return null;
        }
    }

    /// <summary>Aims at the target. Returns false if there is none.</summary>
    public bool AimTarget()
    {
        if (FindTarget() is not { } target)
            return false;
        Aim(PatternHelpers.AngleFromTo(Transform, target));
        return true;
    }

    protected Transform? FindTarget()
    {
        if (!Target.IsAlive() && ShouldFindTargetByTag)
            Target = PatternHelpers.FindTarget(TargetTag);
        return Target.IsAlive() ? Target : null;
    }

    /// <summary>
    /// Fires one bullet from the shot's own position. Returns false if there is no bullet, which ends the pattern.
    /// </summary>
    protected bool Fire(float speed, float angle, BulletSteering steering = default)
    {
        if (CreateBullet(Transform.Position, Transform.Rotation) is not { } bullet)
            return false;
        FireBullet(bullet, speed, angle, steering);
        LimitBulletLifetime(bullet);
        return true;
    }

    /// <summary>Waits inside a pattern. <see cref="betweenDelayMult"/> stretches the wait.</summary>
    protected IEnumerator Pause(float seconds) => PatternHelpers.WaitForSeconds(seconds, () => DelayFactor);

    /// <summary>
    /// Returns the centre angle of a fan, shifted by half a step for an even number of ways, so that the fan is
    /// symmetrical.
    /// </summary>
    protected static float FanCenter(float center, int ways, float betweenAngle) =>
        ways % 2 == 0 ? center - betweenAngle / 2 : center;

    protected static float RandomIn(float min, float max) => GameRandom.Range(min, max);

    protected void RandomizeTurnSpeed(float[] range)
    {
        if (range.Length == 2)
            TurnSpeed = range.GetRandomFloatWithin();
    }
}
