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

    static readonly Dictionary<ElementType, (string Puff, string Light, string Sound)> Looks = new()
    {
        [ElementType.Fire] = ("flame", "#FF8A30", "breath-fire"),
        [ElementType.Ice] = ("snow", "#9BE8FF", "breath-ice"),
        [ElementType.Electro] = ("volt", "#FFF07A", "breath-electro"),
        [ElementType.Acid] = ("acid", "#D8C83A", "breath-acid"),
    };

    public ElementType element;
    public SkarvelBaseShot shot = null!;
    public SpriteRenderer glow = null!;

    Enemy? owner;
    bool throwsNext;
    float wait;

    /// <summary>Whether the owner can attack: it is not dying, firing a beam or silenced.</summary>
    bool CanAttack =>
        owner is MGBossController boss
            ? boss is { isPlayingDieAnim: false, isBossDestroyed: false, isUsingBeam: false }
            : owner is { hp: > 0, isFireHeld: false };

    public static void Give(Enemy owner, ElementType element)
    {
        if (element != ElementType.None && owner.GetInChildren<BossBreath>(inactive: true) == null)
            Templates.Create("Bosses/Common/Breath", parent: owner.Transform).Get<BossBreath>()!.element = element;
    }

    protected override void Start()
    {
        owner = GetInParent<Enemy>();
        wait = owner is MGBossController ? InitialDelay : MiniBossInitialDelay;
        shot._BulletTemplate = Looks[element].Puff;
        shot.shotAudioClip = Looks[element].Sound;
        shot.shotAudioMinGap = ChargeSeconds;
        glow.Color = Color.Hex(Looks[element].Light);
        glow.Transform.LocalScale = Vector2.Zero;
    }

    protected override void Update()
    {
        if (!GameManager.isPlaying || !CanAttack)
            return;
        wait -= Time.Delta;
        if (wait > 0)
            return;
        wait = Interval;
        glow.Transform.TweenScale(1.7f, ChargeSeconds).Ease(Ease.InQuad).OnComplete(Attack);
    }

    void Attack()
    {
        glow.Transform.TweenScale(0, 0.3f);
        if (!CanAttack)
            return;
        if (throwsNext)
            Throw();
        else
            shot.Shot();
        throwsNext = !throwsNext;
    }

    /// <summary>Throws a pool into the part of the field where the ship flies.</summary>
    void Throw()
    {
        GameObject pool = Pools.Spawn("Bosses/Common/Pool" + element, Transform.Position);
        Vector2 target = new(Rng.Range(-2.6f, 2.6f), Rng.Range(-4.8f, -1.5f));
        pool.Transform.TweenPosition(target, ThrowSeconds).Ease(Ease.OutCubic);
    }
}
