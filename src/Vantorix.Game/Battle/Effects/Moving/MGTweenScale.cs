namespace Vantorix.Game;

/// <summary>Scales its object, once or in a loop.</summary>
public class MGTweenScale : Component
{
    /// <summary>Scale at the start of each tween; the object's current scale if unset.</summary>
    public Vector2? from;
    public Vector2 to = Vector2.One;
    public float duration = 1;
    public int loops;
    public bool isPingPong;
    public bool playOnEnable = true;
    public Ease ease = Ease.OutQuad;

    Tween? twn;

    protected override void OnEnable()
    {
        if (playOnEnable)
            Play();
    }

    protected override void OnDisable() => MGUtils.KillTween(twn);

    public void Play()
    {
        MGUtils.KillTween(twn);
        if (from is { } start)
            Transform.LocalScale = start;
        twn = Transform.TweenScale(to, duration).Ease(ease).Loops(loops, isPingPong);
    }
}

/// <summary>Changes the size of a sliced or tiled sprite.</summary>
public class MGTweenSpriteSize : Component
{
    public SpriteRenderer? sr;
    public Vector2 from;
    public Vector2 to;
    public float duration = 1;
    public bool playOnEnable = true;
    public Ease ease = Ease.OutQuad;

    public Signal onComplete { get; } = new();

    Tween? twn;

    protected override void Wake() => sr ??= Get<SpriteRenderer>();

    protected override void OnEnable()
    {
        if (playOnEnable)
            Play();
    }

    public void Play()
    {
        MGUtils.KillTween(twn);
        sr!.Size = from;
        twn = Tween
            .Value(0, 1, duration, progress => sr.Size = Vector2.Lerp(from, to, progress), this)
            .Ease(ease)
            .OnComplete(onComplete.Raise);
    }
}
