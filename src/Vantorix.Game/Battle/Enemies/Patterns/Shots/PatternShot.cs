using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Base of all bullet patterns: checks their numbers, runs one pattern at a time, and aims those that need it. Derived
/// classes decide which bullets are fired, when, and in which direction.
/// </summary>
public abstract class PatternShot : BaseShot
{
    /// <summary>Whether the pattern points where the gun's object does, and not at a fixed angle.</summary>
    public bool ShouldUseOwnRotation;

    /// <summary>Whether a lock-on shot keeps aiming while the pattern is running.</summary>
    public bool ShouldKeepAiming;

    protected float OwnRotation => Transform.Rotation;

    /// <summary>Whether everything is set without which the pattern cannot run.</summary>
    protected abstract bool HasRequiredSettings { get; }

    /// <summary>Whether the shot aims at the ship before each pattern, and does not fire without one.</summary>
    protected virtual bool IsLockOn => false;

    /// <summary>Fires all bullets of the pattern, with pauses between them.</summary>
    protected abstract IEnumerator RunPattern();

    /// <summary>Receives the angle to the ship.</summary>
    protected virtual void Aim(float angle) { }

    public override void StartPattern()
    {
        // While a pattern is running, a lock-on shot does nothing. Any other shot only plays its effects again.
        if (IsLockOn && (IsPatternRunning || !PrepareAim()))
            return;
        base.StartPattern();
        StartRoutine(RunAndFinish());
        if (IsLockOn && ShouldKeepAiming && IsPatternRunning)
            StartRoutine(KeepAiming());
    }

    IEnumerator RunAndFinish()
    {
        if (!CheckSettings() || IsPatternRunning)
            yield break;
        IsPatternRunning = true;
        yield return RunPattern();
        IsPatternRunning = false;
    }

    protected bool CheckSettings()
    {
        if (HasRequiredSettings)
            return true;
        Log.Warning($"{Name} cannot shoot, because its {GetType().Name} lacks a setting.");
        return false;
    }

    /// <summary>Aims a lock-on shot. Returns false if there is no ship, and logs a warning.</summary>
    protected bool PrepareAim()
    {
        if (TryAimAtShip())
            return true;
        Log.Warning($"{Name} cannot shoot, because it has no target.");
        return false;
    }

    IEnumerator KeepAiming()
    {
        while (ShouldKeepAiming && IsPatternRunning)
        {
            TryAimAtShip();
            yield return null;
        }
    }

    /// <summary>Aims at the ship. Returns false if there is none.</summary>
    bool TryAimAtShip()
    {
        if (FindShip() is not { } ship)
            return false;
        Aim(PatternHelpers.GetAngle(Transform, ship));
        return true;
    }

    /// <summary>Returns the ship, or in test scenes the object that stands in for it.</summary>
    protected static Transform? FindShip()
    {
        Transform? ship = TheShip.Transform ?? GameObject.FindByTag("Player")?.Transform;
        return ship.Exists() ? ship : null;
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
    /// Returns the angle of the first way of a fan, as <see cref="PatternHelpers.GetWayAngle"/> needs it. This is the
    /// way in the middle. With an even number of ways, nothing is in the middle, so the first way is half a step beside
    /// it: four ways around 180, with 10 degrees between them, are 175, 185, 165 and 195.
    /// </summary>
    protected static float GetFirstWayAngle(float centerAngle, int wayCount, float degreesBetweenWays) =>
        wayCount % 2 == 0 ? centerAngle - degreesBetweenWays / 2 : centerAngle;

    protected void RandomizeTurnSpeed(float[] range)
    {
        if (range.Length == 2)
            TurnSpeed = range.GetRandomFloatWithin();
    }
}
