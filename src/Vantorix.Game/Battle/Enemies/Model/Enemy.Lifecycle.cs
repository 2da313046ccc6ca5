namespace Vantorix.Game;

public partial class Enemy
{
    /// <summary>Whether the enemy is kept out of the battle's list of live enemies.</summary>
    public bool excludeAliveEnemies;
    public bool addedToAliveEnemies;

    /// <summary>Whether the enemy has full health each time it is enabled.</summary>
    public bool maxHpOnEnable;

    /// <summary>Seconds until the enemy destroys itself; 0 means never.</summary>
    public float lifeTime;

    /// <summary>Minimum and maximum seconds for which the enemy stays hidden at first; empty for none.</summary>
    public float[] spawnActionDelay = [];
    public bool spawnActionDelayed;

    bool isHiding;
    bool hasBegun;

    /// <summary>Position of the body and scale of the look while nothing animates them.</summary>
    Vector2 bodyRest;
    Vector2 lookSize = Vector2.One;

    /// <summary>Runs once per object, not once per spawn.</summary>
    protected override void Wake()
    {
        MakeDeathEffects();
        allShotCtrls = [.. GetAllInChildren<SkarvelShotCtrl>(inactive: true)];
        allShots = [.. GetAllInChildren<SkarvelBaseShot>(inactive: true)];
        mAnimator = GetInChildren<Animator>(inactive: true);
        childrenTrans = mAnimator?.Transform;
        lookSize = childrenTrans?.LocalScale ?? Vector2.One;
        bodyRest = mTransform.ChildCount > 0 ? mTransform.Child(0).LocalPosition : Vector2.Zero;
        eFly = Get<EnemyFly>();
        shape = Get<Collider>();
        // A boss also contains helpers with looks of their own.
        look ??= GetAllInChildren<EnemyLook>(inactive: true).Find(found => found.GetInParent<Enemy>() == this);
        if (boss)
            WakeBoss();
        else if (!enemy18 && !enemyOld)
            boxCollider = Get<BoxCollider>();
        loopFastAttack = Rng.Range(3f, 6f);
        if (Battle is { isUniverseX: true })
            SetUpUniverseX();
    }

    void SetUpUniverseX()
    {
        GameObject.GetOrAdd<UniverseXImpact>().Initialize(this, eFly);
        isDropCrystal = false;
        isDropBonusDailyChallenge = false;
        // Some skills strike back at the enemy that fired.
        foreach (SkarvelBaseShot shot in allShots)
            shot.FireEnemy = this;
    }

    /// <summary>Resets what a previous life leaves behind and <see cref="OnEnable"/> does not clear.</summary>
    protected override void OnSpawned()
    {
        burnedDuration = -1;
        isRuptured = false;
        isStopFire = false;
        randomTimeShot = 0;
        isShield = false;
        protectByShield = false;
        isTeleporting = false;
        checkStayDmg = false;
        checkTake = false;
        isForceDropBonus = false;
        visibleTime = -1;
        dmgTakenInHalfSec = 0;
        isMiniWave = hasBegun = wasInside = false;
        maxHp -= pvpHealth;
        pvpHealth = 0;
        elemDBombType = ElementType.None;
        elemTrail?.ActivateTrail(false, -1);
        elemTrail = null;
        ResetBody();
        RestoreSlot();
    }

    /// <summary>Resets the body, as death may have interrupted a hop or a teleport.</summary>
    void ResetBody()
    {
        if (mTransform.ChildCount > 0)
        {
            Tweens.KillAll(mTransform.Child(0).GameObject);
            mTransform.Child(0).LocalPosition = bodyRest;
        }
        if (childrenTrans.IsAlive())
            childrenTrans.LocalScale = lookSize;
        SetHitBoxEnabled(true);
    }

    protected override void OnEnable()
    {
        isHiding = false;
        isBossDes = false;
        WearOffEMP();
        hasLaserShield = false;
        laserShield = null;
        damageTaken = 0;
        if (mMGBaseModule == null)
            StartRoutine(ScanZeroHP());
        if (morphTemplate != "" && morphLifeTime > 0)
            StartRoutine(WaitMorph());
        if (autoTurnOnHPBar)
            EnableHealthBar();
        bull6_injExp = false;
        if (boss && !EnableBoss())
            return;
        if (isLucky)
        {
            maxHp = hp = Math.Max(0, TheShip.Index) * 100 + 250;
            // Lets any ship that stays below the enemy destroy it before it leaves.
            endurance = new BossEndurance(seconds: 2, copies: 1);
            Invoke(nameof(HideLuckyEnemy), 10);
        }
        ResetAppearance();
        if ((dontDestroy && hp < maxHp) || maxHpOnEnable)
            hp = maxHp;
        if (enemyOld && maxHp == 0 && hp > 0)
            maxHp = hp;
        AddToAliveEnemies();
        stunDuration = 0;
        slowedDuration = 0;
        if (useHalfSecLoop || maxDmgTakenHalfSec > 0)
            StartRoutine(HalfSecLoop());
        if (hp > 0)
            health = hp;
        if (lifeTime > 0)
            StartRoutine(AutoDestruct(lifeTime));
        if (isBoss)
            UIGameplay.instance?.StartFightingBoss();
    }

    void ResetAppearance()
    {
        if (sprBody.IsAlive() && sprBody.Color != white)
            Tint(white);
        frozenObj?.SetActive(false);
        if (!enemy18 && !boss)
            Transform.LocalScale = Vector2.One;
    }

    void Tint(Color color)
    {
        foreach (SpriteRenderer? part in new[] { sprBody, sprLeft, sprRight })
        {
            if (part.IsAlive())
                part.Color = color;
        }
    }

    internal void FadeIn(float seconds)
    {
        Tint(white with { A = 0 });
        foreach (SpriteRenderer? part in new[] { sprBody, sprLeft, sprRight })
        {
            if (part.IsAlive())
                part.TweenColor(white, seconds).Ease(Ease.InCubic);
        }
    }

    protected void AddToAliveEnemies()
    {
        if (excludeAliveEnemies || addedToAliveEnemies)
            return;
        GameManager.aliveEnemies.Add(this);
        addedToAliveEnemies = true;
    }

    protected void RemoveFromAliveEnemies()
    {
        if (addedToAliveEnemies)
            GameManager.aliveEnemies.Remove(this);
        addedToAliveEnemies = false;
    }

    /// <summary>Runs once, before the object's first frame, and not again for a pooled object.</summary>
    protected override void Start()
    {
        if (boss)
            StartBoss();
        float questTalent = Battle?.talentQuestItemValue ?? 0;
        dropQuestEnemy = (2 * questTalent / 100 + 2) * (ItemManager.CheckMiniEvent(MiniEvent.DRONE_FORCE) ? 2 : 1);
        dropQuestBoss = 50 * questTalent / 100 + 50;
        maxRandomMiniByBoss = PilotBonus(PilotSkill.INCREASE_DRONE_DROP) * 0.4f + 40;
        bossMove = Get<BossMove>();
        enemySpecial = Get<EnemySpecial>();
        if (boss || enemyOld)
            spaceShip = Get<SkarvelSpaceship>();
        BeginLife();
        if (boss)
            StartBossRoutines();
    }

    /// <summary>Runs once per spawn, before the first update and after the spawner has set the enemy up.</summary>
    void BeginLife()
    {
        hasBegun = true;
        AddPvpHealth();
        if ((bossMove != null || enemyOld) && !isLucky)
            WaveTracker.Enter(this);
        StartAnimSoon();
        if (isMiniEnemy)
        {
            look?.Show(typeEnemy);
            EnemyAttackDesign.instance?.CheckActiveFly(mTransform, true, this);
            StartFlyAttack();
        }
    }

    static float PilotBonus(PilotSkill skill) => PilotManager.Instance.pilotIndex[(int)skill];

    protected override void Update()
    {
        if (!hasBegun)
            BeginLife();
        if (!spawnActionDelayed && spawnActionDelay.Length == 2)
        {
            HideFor(spawnActionDelay.GetRandomWithin());
            return;
        }
        ReturnToSlot();
        if (isFlyAttack && posReturn != null && !posReturn.IsAlive())
        {
            Des();
            return;
        }
        if (!boss)
            TakeTrapBuffs();
        TrackVisibility();
        UpdateStatusTimers();
        UpdateFireTimer();
        RefreshFlyWeaponPause();
        UpdateEmpTimer();
    }

    protected override void OnDisable()
    {
        spawnActionDelayed = isHiding;
        CancelInvoke();
        if (mAnimator.IsAlive())
            mAnimator.Speed = 1;
        checkFrozen = false;
        curEmpDur = -1;
        RefreshGunPause();
        StopAttackRoutines();
        RemoveFromAliveEnemies();
        if (!isHiding)
            WaveTracker.Leave(this);
        RemoveAllAttachedEffects();
        deadFragBuffs = 0;
        appliedDoT_dur = 0;
        appliedDoT_dmg = 0;
        hasLaserShield = false;
        laserShield = null;
        if (isBoss)
            UIGameplay.instance?.EndFightingBoss();
    }
}
