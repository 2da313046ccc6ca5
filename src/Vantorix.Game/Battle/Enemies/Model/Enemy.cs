namespace Vantorix.Game;

/// <summary>
/// Anything that the ship can hit and must avoid: wave enemies, mini-bosses, and the parts and heads of bosses. Objects
/// are pooled, so no state may carry over from one life to the next.
/// </summary>
public partial class Enemy : Component, IHitReceiver
{
    // Kinds that differ from the others in more than their look.
    public const int Burster = 11;
    public const int Sniper = 12;

    /// <summary>The look of all enemies that lunge at the ship.</summary>
    public const int Jellyfish = 13;

    public readonly EnemyDrops Drops;
    public readonly EnemyFire Fire;
    public readonly EnemyGuns Guns;
    public readonly EnemyHits Hits;
    public readonly EnemyShield Shield;
    public readonly EnemyStatus Status;

    /// <summary>
    /// The enemy's look, from 0 to 21. <see cref="Burster"/> and <see cref="Sniper"/> also behave in their own way.
    /// </summary>
    public int Kind;
    public bool IsBossOrPart;

    /// <summary>Whether this is a large enemy that is neither a boss nor a mini-boss.</summary>
    public bool IsLarge;

    /// <summary>Whether this is a mini-boss, which is alone in its wave.</summary>
    public bool IsMiniBoss;

    /// <summary>Whether this is a small escort launched by another enemy.</summary>
    public bool IsEscort;

    /// <summary>Whether the enemy carries a prize, and leaves if the player does not shoot it in time.</summary>
    public bool IsPrizeCarrier;

    /// <summary>Whether this is a squid, which keeps the look of its template and never fires.</summary>
    public bool IsSquid;

    /// <summary>Whether the enemy belongs to a trap wave or mini wave, which the battle does not wait for.</summary>
    public bool IsInExtraWave;

    /// <summary>Whether the enemy freezes the ship when it dies.</summary>
    public bool IsFrostEnemy;

    /// <summary>Whether the enemy is about to vanish or out of reach, so that it cannot be frozen.</summary>
    public bool IsTeleporting;

    // Other components of the object. Many enemies lack some of them.
    public Animator? Animator;
    public EnemyFlight? Flight;
    public BossMove? BossMove;
    public FormationAttacks? FormationAttacks;
    public LargeEnemyAttack? LargeAttack;
    public DeathShot? DeathShot;
    public ElementalTrail? ElementalTrail;

    // Parts of the template.
    public EnemyLook? Look;
    public SpriteRenderer? BodySprite;
    public SpriteRenderer? LeftWingSprite;
    public SpriteRenderer? RightWingSprite;
    public IceShell? Ice;
    public GameObject? ShieldBubble;

    // Marks by which players recognise what an enemy can do or carries.
    public GameObject? FrostMark;
    public GameObject? PowerUpMark;

    /// <summary>
    /// Whether something else animates the enemy, as the clips of a boss do. Otherwise, it soon starts to beat its
    /// wings.
    /// </summary>
    public bool IsAnimatedByOthers;

    /// <summary>Most seconds that pass before the enemy beats its wings.</summary>
    public float MaxSecondsBeforeAnimation = 2;

    Collider? shape;

    /// <summary>The collider of an ordinary enemy, which is switched off while nothing can hit it.</summary>
    BoxCollider? hitBox;

    public Enemy()
    {
        Drops = new EnemyDrops(this);
        Fire = new EnemyFire(this);
        Guns = new EnemyGuns(this);
        Hits = new EnemyHits(this);
        Shield = new EnemyShield(this);
        Status = new EnemyStatus(this);
    }

    /// <summary>Whether this is a boss. Of a boss in parts, only the head counts.</summary>
    public virtual bool IsBoss => false;

    /// <summary>
    /// Whether the enemy can be touched. False while it is cloaked, leaping or changing its place unseen.
    /// </summary>
    public bool IsTouchable => shape is not { Enabled: false };

    public bool IsInsideScreen => Battlefield.Contains(Transform.Position);

    /// <summary>Null outside a battle.</summary>
    protected static BattleManager? Battle => BattleManager.Instance;

    /// <summary>The sprites that are tinted together. Some enemies lack one or more of them.</summary>
    SpriteRenderer?[] TintedSprites => [BodySprite, LeftWingSprite, RightWingSprite];

    protected override void OnContactBegin(Contact contact) => Hits.OnTouch(contact.Object);

    protected override void OnContactStay(Contact contact) => Hits.OnTouchStay(contact.Object);

    public void OnHitBy(GameObject other) => Hits.OnTouch(other);

    /// <summary>Stuns a boss. Other enemies are stunned by <see cref="EnemyFlight.Stun"/>.</summary>
    public virtual void ApplyStun(float duration) { }

    public virtual void SetBulletSpeedFactor(float factor)
    {
        foreach (BaseShot shot in Guns.Shots)
            shot.SetSpeedFactor(factor);
    }

    public void StartAnimation()
    {
        if (!Animator.Exists())
            return;
        Animator.SetInt("state", 1);
        Animator.Speed = 1;
    }

    /// <summary>
    /// Starts the animation after a delay, so that the enemies of a wave do not beat their wings in unison.
    /// </summary>
    void StartAnimationSoon() => CallLater(nameof(StartAnimation), GameRandom.Range(0.7f, MaxSecondsBeforeAnimation));

    /// <summary>Only shows the ice. The caller must also stop the enemy's flight and fire.</summary>
    public void ShowIce()
    {
        int iceShape = GameRandom.Range(0, IceShell.ShapeCount);
        Ice?.Show(iceShape);
        if (Animator.Exists())
            Animator.Speed = 0;
    }

    internal void SetHitBoxEnabled(bool isEnabled)
    {
        if (hitBox.Exists())
            hitBox.Enabled = isEnabled;
    }

    /// <summary>Shows or hides the enemy's marks. During a teleport, they would reveal where it is.</summary>
    internal void ShowMarks(bool isVisible)
    {
        PowerUpMark?.SetActive(isVisible && Drops.HasPowerUp);
        FrostMark?.SetActive(isVisible && IsFrostEnemy);
        DeathShot?.ShowMark(isVisible);
    }

    void Tint(Color color)
    {
        foreach (SpriteRenderer? part in TintedSprites)
        {
            if (part.Exists())
                part.Color = color;
        }
    }

    internal void FadeTint(Color color, float seconds, Ease ease = Ease.OutQuad)
    {
        foreach (SpriteRenderer? part in TintedSprites)
        {
            if (part.Exists())
                part.TweenColor(color, seconds).Ease(ease);
        }
    }

    internal void FadeIn(float seconds)
    {
        Tint(Color.White with { A = 0 });
        FadeTint(Color.White, seconds, Ease.InCubic);
    }
}
