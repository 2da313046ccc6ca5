using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Changes a value of up to four numbers from its current state to an end value.</summary>
/// <param name="get">Reads the start value when the tween begins. Not needed if the start value is given.</param>
/// <param name="to">The end value, or the change if the tween is relative.</param>
sealed class ValueTween<T>(
    T target,
    object? owner,
    float seconds,
    Func<T, Vector4>? get,
    Action<T, Vector4> set,
    Vector4 to
) : Tween(owner, seconds)
{
    Vector4 startValue;

    /// <summary>Whether the start value was given in advance, so that it is not read when the tween begins.</summary>
    bool isStartGiven;

    /// <summary>Difference between the end value and the start value.</summary>
    Vector4 change;
    bool relative;

    /// <summary>Whether an angle turns the shorter way round.</summary>
    public bool ShortestTurn { get; init; }

    protected override float Distance => change.Length();

    public ValueTween<T> StartingAt(Vector4 value)
    {
        startValue = value;
        isStartGiven = true;
        return this;
    }

    protected override Tween From(Vector4 value)
    {
        set(target, value);
        // Reads it back, because the target may use fewer than the four numbers. The others must be 0.
        return StartingAt(get?.Invoke(target) ?? value);
    }

    public override Tween Relative()
    {
        relative = true;
        return this;
    }

    protected override void Begin()
    {
        if (!isStartGiven && get != null)
            startValue = get(target);
        change = relative ? to : to - startValue;
        if (ShortestTurn && !relative)
            change.X = Angles.GetShortestTurn(startValue.X, to.X);
    }

    protected override void Apply(float progress) => set(target, startValue + change * progress);
}

/// <summary>Only waits. Used for calls after a delay.</summary>
sealed class DelayTween(object? owner, float seconds) : Tween(owner, seconds)
{
    protected override void Begin() { }

    protected override void Apply(float progress) { }
}

public abstract partial class Tween
{
    /// <summary>Tweens any number. The action receives each new value.</summary>
    public static Tween Value(float from, float to, float seconds, Action<float> set, object? owner = null) =>
        // There is no object here, so the action takes the place of the target.
        new ValueTween<Action<float>>(
            target: set,
            owner,
            seconds,
            get: null,
            static (action, value) => action(value.X),
            new Vector4(to, 0, 0, 0)
        ).StartingAt(new Vector4(from, 0, 0, 0));

    /// <summary>Tweens any number, starting from its value when the tween begins.</summary>
    public static Tween To(Func<float> get, Action<float> set, float to, float seconds, object? owner = null) =>
        new ValueTween<(Func<float> Get, Action<float> Set)>(
            target: (get, set),
            owner,
            seconds,
            static target => new Vector4(target.Get(), 0, 0, 0),
            static (target, value) => target.Set(value.X),
            new Vector4(to, 0, 0, 0)
        );

    /// <summary>Calls the action once, after this many seconds.</summary>
    public static Tween Delay(float seconds, Action done, object? owner = null) =>
        new DelayTween(owner, seconds).OnComplete(done);
}
