namespace Vantorix.Game;

/// <summary>Now and then a boss of an element breathes it at the ship, beside its other shots. Light gathers first.</summary>
public sealed class BossBreath : Component
{
    const float Every = 11, FirstAfter = 7, Gathering = 0.9f;

    static readonly Dictionary<ElementType, (string Puff, string Light)> Looks = new()
    {
        [ElementType.Fire] = ("flame", "#FF8A30"),
        [ElementType.Ice] = ("snow", "#9BE8FF"),
        [ElementType.Electro] = ("volt", "#FFF07A"),
        [ElementType.Acid] = ("acid", "#9BFF5A"),
    };

    public ElementType element;
    public SkarvelBaseShot shot = null!;
    public SpriteRenderer glow = null!;

    MGBossController? boss;
    float wait = FirstAfter;

    protected override void Start()
    {
        boss = GetInParent<MGBossController>();
        shot._BulletTemplate = Looks[element].Puff;
        glow.Color = Color.Hex(Looks[element].Light);
        glow.Transform.LocalScale = Vector2.Zero;
    }

    protected override void Update()
    {
        if (!GameManager.isPlaying || boss is not { isPlayingDieAnim: false, isBossDestroyed: false, isUsingBeam: false } || (wait -= Time.Delta) > 0)
            return;
        wait = Every;
        glow.Transform.TweenScale(1.7f, Gathering).Ease(Ease.InQuad).OnComplete(Breathe);
    }

    void Breathe()
    {
        glow.Transform.TweenScale(0, 0.3f);
        if (boss is { isPlayingDieAnim: false, isBossDestroyed: false })
            shot.Shot();
    }
}
