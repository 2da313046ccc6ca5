using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// An animation of a value. It starts by itself in the next tween phase, where it reads its start value, and ends
/// without callbacks when its owner is destroyed. A routine can wait for it.
/// </summary>
public abstract partial class Tween : IWaitable
{
    const float Tolerance = 1e-4f;

    internal readonly object? Owner;
    float duration;
    float elapsed;
    float delay;
    int loops = 1;
    int finishedLoops;
    bool pingPong;
    bool canRunWhilePaused;
    bool speedBased;
    bool begun;
    Ease ease = Engine.Ease.OutQuad;
    Func<float, float>? customEase;
    Action? onStart;
    Action? onUpdate;
    Action? onLoopEnd;
    Action? onComplete;

    protected Tween(object? owner, float seconds)
    {
        Owner = Tweens.OwnerOf(owner);
        duration = seconds;
        Tweens.Add(this);
    }

    /// <summary>Whether the tween has been neither completed nor killed.</summary>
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

    protected virtual void OnStopped() { }

    internal void Step()
    {
        float time = (canRunWhilePaused ? Time.DeltaIncludingPauses : Time.Delta) * SpeedFactor;
        if (time <= 0 || IsPaused)
            return;
        if (delay > 0)
        {
            delay -= time;
            if (delay > Tolerance)
                return;
            time = Math.Max(0, -delay);
            delay = 0;
        }
        if (!BeginOnce())
            return;
        elapsed += time;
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
        Apply(Eased(elapsed / duration));
        onUpdate?.Invoke();
    }

    bool BeginOnce()
    {
        if (begun)
            return true;
        begun = true;
        Begin();
        if (speedBased)
            duration = duration > 0 ? Distance / duration : 0;
        onStart?.Invoke();
        return IsActive;
    }

    float Eased(float t)
    {
        if (pingPong && (finishedLoops & 1) == 1)
            t = 1 - t;
        return customEase?.Invoke(t) ?? Easing.At(ease, t);
    }

    void Finish()
    {
        Apply(pingPong && (loops & 1) == 0 ? 0 : 1);
        onUpdate?.Invoke();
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
        if (begun && !IsOwnerDestroyed)
            OnStopped();
    }

    internal void EndSilently() => IsActive = false;
}
