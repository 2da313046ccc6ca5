namespace Vantorix.Game;

/// <summary>
/// Anything that the ship can hit and must avoid: wave enemies, mini-bosses, and the parts and heads of bosses. Objects
/// are pooled, so no state may carry over from one life to the next.
/// </summary>
public partial class Enemy : Component
{
    // Kind of enemy, set in its template.
    public bool boss;
    public bool BossWorld;

    /// <summary>Whether this is a large enemy that is not a boss.</summary>
    public bool enemy18;

    /// <summary>Whether this is a mini-boss, which is alone in its wave.</summary>
    public bool enemyOld;

    /// <summary>Whether this is a small escort launched by another enemy.</summary>
    public bool isMiniEnemy;

    /// <summary>Whether this is a prize carrier, which leaves after ten seconds.</summary>
    public bool isLucky;

    /// <summary>Whether the enemy keeps its own look and never fires.</summary>
    public bool squid;

    /// <summary>Whether the enemy belongs to a trap wave or mini wave, which the battle does not wait for.</summary>
    public bool isMiniWave;

    public Transform mTransform => Transform;
    public Animator? mAnimator;
    public Transform? childrenTrans;
    public EnemyFly? eFly;
    public EnemySpecial? enemySpecial;
    public BossMove? bossMove;
    public MGBaseModule? mMGBaseModule;
    public MGBossController? mMGBossController;
    public SkarvelSpaceship? spaceShip;
    public BoxCollider? boxCollider;
    public Transform? center;
    public int deadFragBuffs;

    /// <summary>Set if the enemy is itself a bullet.</summary>
    public EBull? selfBull;
    public Tween? twnMove;

    public EnemyLook? look;
    public SpriteRenderer? sprBody;
    public SpriteRenderer? sprLeft;
    public SpriteRenderer? sprRight;
    public Color red = Color.Hex("#FF4A4A");
    public Color white = Color.White;

    /// <summary>Maximum delay in seconds before the wings start to beat; 0 means two seconds, -1 never.</summary>
    public float timeDelayAnim;

    Collider? shape;

    /// <summary>Result of <see cref="isBoss"/> (0 or 1); -1 until it is first read.</summary>
    int _isBoss = -1;

    /// <summary>Whether this is a boss. Of a boss in parts, only the head counts.</summary>
    public bool isBoss
    {
        get
        {
            if (_isBoss < 0)
            {
                bool isPartOfBoss = Get<MGBaseModule>() != null && Get<MGBossController>() == null;
                _isBoss = boss && !isPartOfBoss ? 1 : 0;
            }
            return _isBoss == 1;
        }
    }

    /// <summary>
    /// Whether the enemy can be touched. False while it is cloaked, leaping or changing its place unseen.
    /// </summary>
    public bool isHitBoxOn => shape is not { Enabled: false };

    public bool isInsideScreen => GameManager.IsInsideScreen(Transform.Position);

    /// <summary>Null outside a battle.</summary>
    protected static GameManager? Battle => GameManager.Instance;

    public void StartAnim()
    {
        if (!mAnimator.IsAlive())
            return;
        mAnimator.SetInt("state", 1);
        mAnimator.Speed = 1;
    }

    public void StopAnim()
    {
        if (mAnimator.IsAlive())
            mAnimator.Speed = 0;
    }

    void StartAnimSoon()
    {
        if (timeDelayAnim != -1)
            Invoke(nameof(StartAnim), Rng.Range(0.7f, timeDelayAnim == 0 ? 2 : timeDelayAnim));
    }

    /// <summary>Registers a move, so that it slows down and freezes with the enemy.</summary>
    Tween Track(Tween move)
    {
        twnMove = move;
        move.TimeScale = currentSpeedMult;
        if (checkFrozen || eFly is { checkStun: true })
            move.Pause();
        return move;
    }
}
