namespace Vantorix.Game;

/// <summary>
/// An extra attack of bosses and mini-bosses with an element. In turn, they breathe the element at the ship and throw a
/// pool of it into the field. A growing glow announces both.
/// </summary>
public sealed class BossBreath : Component
{
    const float Interval = 8;
    const float InitialDelay = 7;
    const float MiniBossInitialDelay = 2;
    const float ChargeSeconds = 0.9f;
    const float ThrowSeconds = 1.1f;

    static readonly Dictionary<ElementType, (string BulletTemplate, string GlowColor, string Sound)> Looks = new()
    {
        [ElementType.Fire] = ("flame", "#FF8A30", "breath-fire"),
        [ElementType.Ice] = ("snow", "#9BE8FF", "breath-ice"),
        [ElementType.Electro] = ("volt", "#FFF07A", "breath-electro"),
        [ElementType.Acid] = ("acid", "#D8C83A", "breath-acid"),
    };

    public ElementType Element;
    public BaseShot Shot = null!;
    public SpriteRenderer Glow = null!;

    Enemy? owner;
    bool isPoolNext;
    float secondsToAttack;

    /// <summary>
    /// Whether the owner can attack now. A boss cannot while another attack, such as a beam, holds it in place. A
    /// mini-boss cannot while something keeps its guns from firing.
    /// </summary>
    bool CanAttack =>
        owner is BossController boss
            ? boss is { IsDying: false, IsHeldInPlace: false }
            : owner is { Health: > 0, Guns.IsFireHeld: false };

    public static void AddTo(Enemy owner, ElementType element)
    {
        if (element != ElementType.None && owner.GetInChildren<BossBreath>(inactive: true) == null)
            Templates.Create("Bosses/Common/Breath", parent: owner.Transform).Get<BossBreath>()!.Element = element;
    }

    protected override void Start()
    {
        owner = GetInParent<Enemy>();
        secondsToAttack = owner is BossController ? InitialDelay : MiniBossInitialDelay;
        Shot.BulletTemplate = Looks[Element].BulletTemplate;
        Shot.ShotSound = Looks[Element].Sound;
        Shot.MinShotSoundInterval = ChargeSeconds;
        Glow.Color = Color.FromHex(Looks[Element].GlowColor);
        Glow.Transform.LocalScale = Vector2.Zero;
    }

    protected override void Update()
    {
        if (!BattleManager.IsPlaying || !CanAttack)
            return;
        secondsToAttack -= Time.Delta;
        if (secondsToAttack > 0)
            return;
        secondsToAttack = Interval;
        Glow.Transform.TweenScale(1.7f, ChargeSeconds).Ease(Ease.InQuad).OnComplete(Attack);
    }

    void Attack()
    {
        Glow.Transform.TweenScale(0, 0.3f);
        if (!CanAttack)
            return;
        if (isPoolNext)
            ThrowPool();
        else
            Shot.FireShot();
        isPoolNext = !isPoolNext;
    }

    /// <summary>Throws a pool into the part of the field where the ship flies.</summary>
    void ThrowPool()
    {
        GameObject pool = Pools.Spawn("Bosses/Common/Pool" + Element, Transform.Position);
        Vector2 target = new(GameRandom.Range(-2.6f, 2.6f), GameRandom.Range(-4.8f, -1.5f));
        pool.Transform.TweenPosition(target, ThrowSeconds).Ease(Ease.OutCubic);
    }
}
