namespace Vantorix.Game;

/// <summary>Scales its object, once or in a loop.</summary>
public class ScaleTween : Component
{
    /// <summary>Scale at the start of each tween; the object's current scale if unset.</summary>
    public Vector2? From;
    public Vector2 To = Vector2.One;
    public float Duration = 1;
    public int LoopCount;
    public bool IsPingPong;
    public bool ShouldPlayOnEnable = true;
    public Ease Ease = Ease.OutQuad;

    Tween? tween;

    protected override void OnEnable()
    {
        if (ShouldPlayOnEnable)
            Play();
    }

    protected override void OnDisable() => GameUtilities.KillTween(tween);

    public void Play()
    {
        GameUtilities.KillTween(tween);
        if (From is { } start)
            Transform.LocalScale = start;
        tween = Transform.TweenScale(To, Duration).Ease(Ease).Loops(LoopCount, IsPingPong);
    }
}

/// <summary>Changes the size of a sliced or tiled sprite.</summary>
public class SpriteSizeTween : Component
{
    public SpriteRenderer? ResizedSprite;
    public Vector2 From;
    public Vector2 To;
    public float Duration = 1;
    public bool ShouldPlayOnEnable = true;
    public Ease Ease = Ease.OutQuad;

    public Signal OnComplete { get; } = new();

    Tween? tween;

    protected override void Wake() => ResizedSprite ??= Get<SpriteRenderer>();

    protected override void OnEnable()
    {
        if (ShouldPlayOnEnable)
            Play();
    }

    public void Play()
    {
        GameUtilities.KillTween(tween);
        ResizedSprite!.Size = From;
        tween = Tween
            .Value(0, 1, Duration, progress => ResizedSprite.Size = Vector2.Lerp(From, To, progress), this)
            .Ease(Ease)
            .OnComplete(OnComplete.Raise);
    }
}
