namespace Vantorix.Game;

/// <summary>A movement that is defined in a template, and that other components start and stop.</summary>
public abstract class MGTweener : Component
{
    public float duration = 1;

    public abstract void PlayForward(bool reset = true);

    public abstract void Stop();
}

/// <summary>Moves its object, and can bring it back again.</summary>
public class MGTweenPosition : MGTweener
{
    /// <summary>Start position. If unset, it is the object's position when the tween is first played.</summary>
    public Vector2? from;
    public Vector2 to;
    public float delay;

    /// <summary>0 for once, -1 for ever. If isPingPong is set, 0 means there and back once.</summary>
    public int repeats;
    public bool isPingPong;
    public bool playOnAwake;
    public Ease ease = Ease.Linear;

    Tween? twn;

    protected override void OnEnable()
    {
        if (playOnAwake)
            PlayForward();
    }

    protected override void OnDisable() => Stop();

    public override void PlayForward(bool reset = true)
    {
        from ??= Transform.LocalPosition;
        Stop();
        if (reset)
            Transform.LocalPosition = from.Value;
        int passes = repeats == 0 && isPingPong ? 2 : repeats;
        twn = Transform.TweenLocalPosition(to, duration).Delay(delay).Ease(ease).Loops(passes, isPingPong);
    }

    public override void Stop() => MGUtils.KillTween(twn);
}
