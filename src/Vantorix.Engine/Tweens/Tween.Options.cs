using System.Numerics;

namespace Vantorix.Engine;

public abstract partial class Tween
{
    public Tween Ease(Ease kind)
    {
        ease = kind;
        bend = null;
        return this;
    }

    /// <summary>An own curve from progress to progress.</summary>
    public Tween Ease(Func<float, float> curve)
    {
        bend = curve;
        return this;
    }

    /// <summary>-1 is endless. There-and-back counts each way as a pass.</summary>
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

    /// <summary>Runs on while the game is paused or slowed.</summary>
    public Tween Unscaled(bool on = true)
    {
        unscaled = on;
        return this;
    }

    /// <summary>Reads the given seconds as a speed instead: units, or degrees, a second.</summary>
    public Tween SpeedBased(bool on = true)
    {
        speedBased = on;
        return this;
    }

    public Tween Scale(float timeScale)
    {
        TimeScale = timeScale;
        return this;
    }

    /// <summary>Starts there, at once, instead of where the target stands.</summary>
    public Tween From(float value) => From(new Vector4(value));

    public Tween From(Vector2 value) => From(new Vector4(value, 0, 0));

    public Tween From(Color value) => From(value.ToVector());

    protected virtual Tween From(Vector4 value) => this;

    /// <summary>Reads the end value as a change from the start value.</summary>
    public virtual Tween Relative() => this;

    public Tween OnStart(Action action)
    {
        onStart += action;
        return this;
    }

    /// <summary>After each change of the value.</summary>
    public Tween OnUpdate(Action action)
    {
        onUpdate += action;
        return this;
    }

    /// <summary>After each pass of a loop.</summary>
    public Tween OnStep(Action action)
    {
        onStep += action;
        return this;
    }

    public Tween OnComplete(Action action)
    {
        onComplete += action;
        return this;
    }
}
