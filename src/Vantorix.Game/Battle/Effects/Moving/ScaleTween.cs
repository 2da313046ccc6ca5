namespace Vantorix.Game;

/// <summary>Scales its object each time it appears, once or in a loop.</summary>
public class ScaleTween : Component
{
    /// <summary>Scale at the start of each tween; the object's current scale if unset.</summary>
    public Vector2? From;
    public Vector2 To = Vector2.One;
    public float Duration = 1;
    public int LoopCount;
    public bool IsPingPong;
    public Ease Ease = Ease.OutQuad;

    Tween? tween;

    protected override void OnEnable()
    {
        GameUtilities.KillTween(tween);
        if (From is { } start)
            Transform.LocalScale = start;
        tween = Transform.TweenScale(To, Duration).Ease(Ease).Loops(LoopCount, IsPingPong);
    }

    protected override void OnDisable() => GameUtilities.KillTween(tween);
}

/// <summary>Changes the size of a sliced or tiled sprite each time it appears.</summary>
public class SpriteSizeTween : Component
{
    public Vector2 From;
    public Vector2 To;
    public float Duration = 1;
    public Ease Ease = Ease.OutQuad;

    SpriteRenderer sprite = null!;
    Tween? tween;

    protected override void Wake() => sprite = Get<SpriteRenderer>()!;

    protected override void OnEnable()
    {
        GameUtilities.KillTween(tween);
        sprite.Size = From;
        tween = Tween
            .Value(0, 1, Duration, progress => sprite.Size = Vector2.Lerp(From, To, progress), this)
            .Ease(Ease);
    }
}
