namespace Vantorix.Game;

/// <summary>
/// Anything that the ship can hit and must avoid: wave enemies, mini-bosses, and the parts and heads of bosses. Objects
/// are pooled, so no state may carry over from one life to the next.
/// </summary>
public partial class Enemy : Component
{
    // What kind of enemy this is. Its template sets these.
    public bool IsBossOrPart;

    /// <summary>Whether this is a large enemy that is not a boss.</summary>
    public bool IsLarge;

    /// <summary>Whether this is a mini-boss, which is alone in its wave.</summary>
    public bool IsMiniBoss;

    /// <summary>Whether this is a small escort launched by another enemy.</summary>
    public bool IsEscort;

    /// <summary>Whether this is a prize carrier, which leaves after ten seconds.</summary>
    public bool IsPrizeCarrier;

    /// <summary>Whether the enemy keeps its own look and never fires.</summary>
    public bool IsSquid;

    /// <summary>Whether the enemy belongs to a trap wave or mini wave, which the battle does not wait for.</summary>
    public bool IsInExtraWave;

    public Animator? Animator;
    public Transform? AnimatedPart;
    public EnemyFlight? Flight;
    public BossMove? BossMove;
    public BossPart? BossPart;
    public BossController? BossController;
    public EnemyExplosion? LargeExplosion;
    public BoxCollider? BoxCollider;

    /// <summary>Number of <see cref="DeathExplosion"/>s that opponents have attached to the enemy.</summary>
    public int DeathExplosionCount;

    /// <summary>The current move. Whatever slows or freezes the enemy applies to it.</summary>
    public Tween? MoveTween;

    public EnemyLook? Look;
    public SpriteRenderer? BodySprite;
    public SpriteRenderer? LeftWingSprite;
    public SpriteRenderer? RightWingSprite;

    /// <summary>Maximum delay in seconds before the wings start to beat; 0 means two seconds, -1 never.</summary>
    public float MaxAnimationDelay;

    Collider? shape;

    /// <summary>Result of <see cref="IsBoss"/>; null until it is first read.</summary>
    bool? cachedIsBoss;

    /// <summary>Whether this is a boss. Of a boss in parts, only the head counts.</summary>
    public bool IsBoss => cachedIsBoss ??= IsBossOrPart && !IsPartOfBoss();

    bool IsPartOfBoss() => Get<BossPart>() != null && Get<BossController>() == null;

    /// <summary>
    /// Whether the enemy can be touched. False while it is cloaked, leaping or changing its place unseen.
    /// </summary>
    public bool IsTouchable => shape is not { Enabled: false };

    public bool IsInsideScreen => Battlefield.Contains(Transform.Position);

    /// <summary>Null outside a battle.</summary>
    protected static BattleManager? Battle => BattleManager.Instance;

    public void StartAnimation()
    {
        if (!Animator.Exists())
            return;
        Animator.SetInt("state", 1);
        Animator.Speed = 1;
    }

    public void StopAnimation()
    {
        if (Animator.Exists())
            Animator.Speed = 0;
    }

    void StartAnimationSoon()
    {
        if (MaxAnimationDelay != -1)
            CallLater(nameof(StartAnimation), DrawAnimationDelay());
    }

    /// <summary>Returns a delay that keeps the enemies of a wave from beating their wings in unison.</summary>
    float DrawAnimationDelay() => GameRandom.Range(0.7f, MaxAnimationDelay == 0 ? 2 : MaxAnimationDelay);

    /// <summary>Registers a move, so that it slows down and freezes with the enemy.</summary>
    Tween RegisterMove(Tween move)
    {
        MoveTween = move;
        move.SpeedFactor = MoveSpeedFactor;
        if (IsFrozen || Flight is { IsStunned: true })
            move.Pause();
        return move;
    }
}
