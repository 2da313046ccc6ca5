namespace Vantorix.Game;

/// <summary>
/// Whatever the ship can hit and must fear: wave enemies, mini-bosses, the parts and the heads of bosses. Pooled: one object
/// lives many lives, and nothing of one reaches the next.
/// </summary>
public partial class Enemy : Component
{
    // What kind of enemy it is. Set on the template.
    public bool boss;
    public bool BossWorld;

    /// <summary>Large, but no boss.</summary>
    public bool enemy18;

    /// <summary>A mini-boss, standing alone in its wave.</summary>
    public bool enemyOld;

    /// <summary>A small escort that its mother launched.</summary>
    public bool isMiniEnemy;

    /// <summary>Carries a prize, and leaves after ten seconds.</summary>
    public bool isLucky;

    /// <summary>Keeps its own look and never fires.</summary>
    public bool squid;

    /// <summary>Belongs to a trap wave or a mini wave, which nobody waits for.</summary>
    public bool isMiniWave;

    // What belongs to it.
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

    /// <summary>The enemy is itself a bullet.</summary>
    public EBull? selfBull;
    public Tween? twnMove;

    // Its look.
    public EnemyLook? look;
    public SpriteRenderer? sprBody, sprLeft, sprRight;
    public Color red = Color.Hex("#FF4A4A"), white = Color.White;

    /// <summary>Upper bound of the wait before the wings start to beat; 0 is two seconds, -1 never.</summary>
    public float timeDelayAnim;

    Collider? shape;
    int _isBoss = -1;

    /// <summary>Of a boss in parts only the head counts.</summary>
    public bool isBoss
    {
        get
        {
            if (_isBoss < 0)
                _isBoss = boss && (Get<MGBaseModule>() == null || Get<MGBossController>() != null) ? 1 : 0;
            return _isBoss == 1;
        }
    }

    /// <summary>Off while it is cloaked, leaps, or changes its place unseen.</summary>
    public bool isHitBoxOn => shape is not { Enabled: false };

    public bool isInsideScreen => GameManager.IsInsideScreen(Transform.Position);

    /// <summary>None outside a battle.</summary>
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

    /// <summary>A move that slows and freezes with the enemy.</summary>
    Tween Track(Tween move)
    {
        twnMove = move;
        move.TimeScale = currentSpeedMult;
        if (checkFrozen || eFly is { checkStun: true })
            move.Pause();
        return move;
    }
}
