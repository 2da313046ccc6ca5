using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// What all kinds of patterns share: the test of their numbers, one pattern at a time, and aiming for those that aim.
/// A kind says which bullets leave, when, and where to.
/// </summary>
public abstract class SkarvelRoutineShot : SkarvelBaseShot
{
    public bool useLocalAngle;

    // For kinds that aim or home.
    public bool _SetTargetFromTag = true;
    public string _TargetTagName = "Player";
    public Transform? _TargetTransform;

    /// <summary>Keeps aiming while the pattern is under way.</summary>
    public bool _Aiming;

    protected float LocalAngle => Transform.Rotation;

    /// <summary>The numbers that must be above 0, for the message when one is not.</summary>
    protected abstract (bool AreSet, string Names) Numbers { get; }

    /// <summary>Aims before each pattern, and does not fire without a target.</summary>
    protected virtual bool LocksOn => false;

    protected abstract IEnumerator Pattern();

    /// <summary>Takes the angle to the target.</summary>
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
        (bool areSet, string names) = Numbers;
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

    /// <summary>False without a target.</summary>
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

    /// <summary>Fires one bullet from the shot's own place. False when there is none, which ends the pattern.</summary>
    protected bool Fire(float speed, float angle, BulletSteering steering = default)
    {
        if (GetBullet(Transform.Position, Transform.Rotation) is not { } bullet)
            return false;
        ShotBullet(bullet, speed, angle, steering);
        AutoReleaseBullet(bullet);
        return true;
    }

    /// <summary>A wait inside a pattern.</summary>
    protected IEnumerator Pause(float seconds) => SkarvelUtil.WaitForSeconds(seconds, () => betweenDelayMult);

    /// <summary>The middle of a fan: an even number of ways lies half a step aside, so that the fan is even.</summary>
    protected static float Middle(float center, int ways, float between) => ways % 2 == 0 ? center - between / 2 : center;

    protected static float RandomIn(float low, float high) => Rng.Range(low, high);

    protected void DrawTurn(float[] range)
    {
        if (range.Length == 2)
            _AccelerationTurn = range.GetRandomWithin();
    }
}
