namespace Vantorix.Game;

/// <summary>A movement that is defined in a template, and that other components start and stop.</summary>
public abstract class Tweener : Component
{
    public float Duration = 1;

    public abstract void PlayForward(bool reset = true);

    public abstract void Stop();
}

/// <summary>Moves its object, and can bring it back again.</summary>
public class PositionTween : Tweener
{
    /// <summary>Start position. If unset, it is the object's position when the tween is first played.</summary>
    public Vector2? From;
    public Vector2 To;
    public float Delay;

    /// <summary>0 for once, -1 for ever. If IsPingPong is set, 0 means there and back once.</summary>
    public int RepeatCount;
    public bool IsPingPong;
    public bool ShouldPlayOnEnable;
    public Ease Ease = Ease.Linear;

    Tween? tween;

    protected override void OnEnable()
    {
        if (ShouldPlayOnEnable)
            PlayForward();
    }

    protected override void OnDisable() => Stop();

    public override void PlayForward(bool reset = true)
    {
        From ??= Transform.LocalPosition;
        Stop();
        if (reset)
            Transform.LocalPosition = From.Value;
        int passes = RepeatCount == 0 && IsPingPong ? 2 : RepeatCount;
        tween = Transform.TweenLocalPosition(To, Duration).Delay(Delay).Ease(Ease).Loops(passes, IsPingPong);
    }

    public override void Stop() => GameUtilities.KillTween(tween);
}
