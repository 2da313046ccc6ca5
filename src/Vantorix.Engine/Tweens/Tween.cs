using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// An animation of a value. It starts by itself in the next tween phase, where it reads its start value, and ends
/// without callbacks when its owner is destroyed. A routine can wait for it.
/// </summary>
public abstract partial class Tween : IWaitable
{
    /// <summary>Seconds by which a loop may end early, because adding up frame times is not exact.</summary>
    const float Tolerance = 1e-4f;

    /// <summary>The object whose destruction ends the tween.</summary>
    internal readonly object? Owner;

    /// <summary>Seconds per loop.</summary>
    float duration;

    /// <summary>
    /// Distance per second, if this was given instead of the duration. The duration is then 0 until the tween begins.
    /// </summary>
    float? speed;

    /// <summary>Seconds since the current loop has begun.</summary>
    float elapsed;

    /// <summary>Seconds until the first loop begins.</summary>
    float delay;

    /// <summary>Number of loops; -1 is endless.</summary>
    int loops = 1;
    int finishedLoops;

    /// <summary>Whether every second loop leads back to the start value.</summary>
    bool pingPong;
    bool canRunWhilePaused;

    /// <summary>Whether the delay is over and the start value has been read.</summary>
    bool hasBegun;
    Ease ease = Engine.Ease.OutQuad;
    Func<float, float>? customEase;
    Action? onStart;
    Action? onLoopEnd;
    Action? onComplete;

    protected Tween(object? owner, float seconds)
    {
        Owner = Tweens.ResolveOwner(owner);
        duration = seconds;
        Tweens.Add(this);
    }

    /// <summary>Whether the tween has been neither completed nor stopped.</summary>
    public bool IsActive { get; private set; } = true;

    public bool IsPaused { get; private set; }
    public bool IsPlaying => IsActive && !IsPaused;
    public bool IsDone => !IsActive;

    /// <summary>Speed factor of this tween. It can be changed while the tween runs.</summary>
    public float SpeedFactor { get; set; } = 1;

    /// <summary>Seconds per loop.</summary>
    public float Duration => duration;

    internal bool IsOwnerDestroyed => Owner is GameObject { IsDestroyed: true };

    /// <summary>Reads the start value from the target.</summary>
    protected abstract void Begin();

    /// <summary>Sets the value for a progress of 0 (start) to 1 (end). Some easing functions go beyond.</summary>
    protected abstract void Apply(float progress);

    /// <summary>
    /// Distance covered in one loop, in the target's own unit. Needed by tweens that are given a speed.
    /// </summary>
    protected virtual float Distance => 0;

    /// <summary>Called when the tween is stopped before its end.</summary>
    protected virtual void OnStopped() { }

    /// <summary>Advances the tween by one frame.</summary>
    internal void Advance()
    {
        float seconds = (canRunWhilePaused ? Time.UnscaledDelta : Time.Delta) * SpeedFactor;
        if (seconds <= 0 || IsPaused)
            return;
        if (delay > 0)
        {
            delay -= seconds;
            if (delay > Tolerance)
                return;
            // The rest of this frame belongs to the first loop.
            seconds = Math.Max(0, -delay);
            delay = 0;
        }
        if (!BeginOnce())
            return;
        elapsed += seconds;
        while (elapsed >= duration - Tolerance)
        {
            if (++finishedLoops == loops)
            {
                Finish();
                return;
            }
            elapsed = duration <= Tolerance ? 0 : Math.Max(0, elapsed - duration);
            onLoopEnd?.Invoke();
            if (!IsActive || duration <= Tolerance)
                return;
        }
        Apply(ApplyEase(elapsed / duration));
    }

    /// <summary>Begins the tween, unless it has begun already. Returns false if a callback has stopped it.</summary>
    bool BeginOnce()
    {
        if (hasBegun)
            return true;
        hasBegun = true;
        Begin();
        if (speed > 0)
            duration = Distance / speed.Value;
        onStart?.Invoke();
        return IsActive;
    }

    float ApplyEase(float progress)
    {
        bool isOnWayBack = pingPong && (finishedLoops & 1) == 1;
        if (isOnWayBack)
            progress = 1 - progress;
        return customEase?.Invoke(progress) ?? Easing.Evaluate(ease, progress);
    }

    void Finish()
    {
        bool endsAtStartValue = pingPong && (loops & 1) == 0;
        Apply(endsAtStartValue ? 0 : 1);
        if (!IsActive)
            return;
        IsActive = false;
        onLoopEnd?.Invoke();
        onComplete?.Invoke();
    }

    public void Pause() => IsPaused = true;

    public void Resume() => IsPaused = false;

    /// <summary>
    /// Stops the tween at its current value without calling OnComplete. With <paramref name="complete"/>, it jumps to
    /// its end and does call it.
    /// </summary>
    public void Stop(bool complete = false)
    {
        if (!IsActive)
            return;
        if (complete && loops > 0 && !IsOwnerDestroyed && BeginOnce())
        {
            Finish();
            return;
        }
        IsActive = false;
        if (hasBegun && !IsOwnerDestroyed)
            OnStopped();
    }

    /// <summary>Ends the tween without any callback, and leaves the target as it is.</summary>
    internal void EndSilently() => IsActive = false;
}
