using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Base of all bullet patterns: checks their numbers, runs one pattern at a time, and aims those that need it. Derived
/// classes decide which bullets are fired, when, and in which direction.
/// </summary>
public abstract class PatternShot : BaseShot
{
    public bool ShouldUseOwnRotation;

    /// <summary>What patterns that aim or home fly to. Found by its tag if it is not set.</summary>
    public Transform? Target;
    public bool ShouldFindTargetByTag = true;
    public string TargetTag = "Player";

    /// <summary>Whether the shot keeps aiming while the pattern is running.</summary>
    public bool ShouldKeepAiming;

    protected float OwnRotation => Transform.Rotation;

    /// <summary>Whether everything is set without which the pattern cannot run.</summary>
    protected abstract bool HasRequiredSettings { get; }

    /// <summary>Whether the shot aims before each pattern, and does not fire without a target.</summary>
    protected virtual bool IsLockOn => false;

    /// <summary>Called before each pattern, to draw random numbers that apply to all of it.</summary>
    protected virtual void DrawNumbers() { }

    /// <summary>Fires all bullets of the pattern, with pauses between them.</summary>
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
                Log.Warning($"{Name} cannot shoot, because it has no target.");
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
        DrawNumbers();
        if (!CheckSettings() || IsPatternRunning)
            yield break;
        IsPatternRunning = true;
        yield return RunPattern();
        FinishShot();
    }

    protected bool CheckSettings()
    {
        if (HasRequiredSettings)
            return true;
        Log.Warning($"{Name} cannot shoot, because its {GetType().Name} lacks a setting.");
        return false;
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

    /// <summary>Waits inside a pattern. <see cref="BaseShot.DelayFactor"/> stretches the wait.</summary>
    protected IEnumerator Pause(float seconds) => PatternHelpers.WaitForSeconds(seconds, () => DelayFactor);

    /// <summary>
    /// Returns the angle of the first way of a fan, which has to be symmetrical. An even number of ways has no way in
    /// the middle, so the first one is half a step beside it.
    /// </summary>
    protected static float FirstWayAngle(float center, int ways, float betweenAngle) =>
        ways % 2 == 0 ? center - betweenAngle / 2 : center;

    protected static float RandomIn(float min, float max) => GameRandom.Range(min, max);

    protected void RandomizeTurnSpeed(float[] range)
    {
        if (range.Length == 2)
            TurnSpeed = range.GetRandomFloatWithin();
    }
}
