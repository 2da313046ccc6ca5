using System.Numerics;

namespace Vantorix.Engine;

public abstract partial class Tween
{
    public Tween Ease(Ease kind)
    {
        ease = kind;
        customEase = null;
        return this;
    }

    /// <summary>Sets a custom easing function.</summary>
    public Tween Ease(Func<float, float> curve)
    {
        customEase = curve;
        return this;
    }

    /// <summary>
    /// Sets the number of loops; -1 is endless. With <paramref name="pingPong"/>, the way there and the way back count
    /// as one loop each.
    /// </summary>
    public Tween Loops(int count, bool pingPong = false)
    {
        loops = count == 0 ? 1 : count;
        this.pingPong = pingPong;
        return this;
    }

    public Tween Delay(float seconds)
    {
        delay = seconds;
        return this;
    }

    /// <summary>Keeps the tween running at normal speed while the game is paused or slowed down.</summary>
    public Tween RunWhilePaused(bool on = true)
    {
        canRunWhilePaused = on;
        return this;
    }

    /// <summary>Takes the duration as a speed instead, in units or degrees per second.</summary>
    public Tween TreatDurationAsSpeed()
    {
        speed = duration;
        duration = 0;
        return this;
    }

    public Tween SetSpeedFactor(float factor)
    {
        SpeedFactor = factor;
        return this;
    }

    /// <summary>
    /// Sets the target to this value at once and starts from there, instead of from its current value.
    /// </summary>
    public Tween From(float value) => From(new Vector4(value));

    public Tween From(Vector2 value) => From(new Vector4(value, 0, 0));

    public Tween From(Color value) => From(value.ToVector());

    protected virtual Tween From(Vector4 value) => this;

    /// <summary>Takes the end value as a change relative to the start value.</summary>
    public virtual Tween Relative() => this;

    public Tween OnStart(Action action)
    {
        onStart += action;
        return this;
    }

    public Tween OnLoopEnd(Action action)
    {
        onLoopEnd += action;
        return this;
    }

    public Tween OnComplete(Action action)
    {
        onComplete += action;
        return this;
    }
}
