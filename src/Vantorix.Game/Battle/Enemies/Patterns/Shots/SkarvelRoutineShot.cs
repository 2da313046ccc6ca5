using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Base of all bullet patterns: checks their numbers, runs one pattern at a time, and aims those that need it. Derived
/// classes decide which bullets are fired, when, and in which direction.
/// </summary>
public abstract class SkarvelRoutineShot : SkarvelBaseShot
{
    public bool useLocalAngle;

    // Whether patterns that aim or home find their target by its tag.
    public bool _SetTargetFromTag = true;
    public string _TargetTagName = "Player";
    public Transform? _TargetTransform;

    /// <summary>Whether the shot keeps aiming while the pattern is running.</summary>
    public bool _Aiming;

    protected float LocalAngle => Transform.Rotation;

    /// <summary>Whether the numbers that must be above 0 are so, and their names for the warning if not.</summary>
    protected abstract (bool AreSet, string Names) RequiredNumbers { get; }

    /// <summary>Whether the shot aims before each pattern, and does not fire without a target.</summary>
    protected virtual bool LocksOn => false;

    protected abstract IEnumerator Pattern();

    /// <summary>Receives the angle to the target.</summary>
    protected virtual void Aim(float angle) { }

    public override void ActualShot()
    {
        if (LocksOn)
        {
            if (_Shooting)
                return;
            if (!AimTarget())
            {
                Log.Warning($"{Name}: Cannot shot because TargetTransform is not set.");
                return;
            }
        }
        base.ActualShot();
        StartRoutine(ShotRoutine());
        if (LocksOn && _Aiming && _Shooting)
            StartRoutine(AimingRoutine());
    }

    IEnumerator ShotRoutine()
    {
        if (!CheckNumbers() || _Shooting)
            yield break;
        _Shooting = true;
        yield return Pattern();
        FinishedShot();
    }

    protected bool CheckNumbers()
    {
        (bool areSet, string names) = RequiredNumbers;
        if (!areSet)
            Log.Warning($"{Name}: Cannot shot because {names} is not set.");
        return areSet;
    }

    IEnumerator AimingRoutine()
    {
        while (_Aiming && _Shooting)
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
        Aim(SkarvelUtil.GetZAngleFromTwoPositions(Transform, target));
        return true;
    }

    protected Transform? FindTarget()
    {
        if (!_TargetTransform.IsAlive() && _SetTargetFromTag)
            _TargetTransform = SkarvelUtil.GetTargetFromTagName(_TargetTagName);
        return _TargetTransform.IsAlive() ? _TargetTransform : null;
    }

    /// <summary>
    /// Fires one bullet from the shot's own position. Returns false if there is no bullet, which ends the pattern.
    /// </summary>
    protected bool Fire(float speed, float angle, BulletSteering steering = default)
    {
        if (GetBullet(Transform.Position, Transform.Rotation) is not { } bullet)
            return false;
        ShotBullet(bullet, speed, angle, steering);
        AutoReleaseBullet(bullet);
        return true;
    }

    /// <summary>Waits inside a pattern. <see cref="betweenDelayMult"/> stretches the wait.</summary>
    protected IEnumerator Pause(float seconds) => SkarvelUtil.WaitForSeconds(seconds, () => betweenDelayMult);

    /// <summary>
    /// Returns the centre angle of a fan, shifted by half a step for an even number of ways, so that the fan is
    /// symmetrical.
    /// </summary>
    protected static float FanCenter(float center, int ways, float betweenAngle) =>
        ways % 2 == 0 ? center - betweenAngle / 2 : center;

    protected static float RandomIn(float min, float max) => Rng.Range(min, max);

    protected void RandomizeTurn(float[] range)
    {
        if (range.Length == 2)
            _AccelerationTurn = range.GetRandomWithin();
    }
}
