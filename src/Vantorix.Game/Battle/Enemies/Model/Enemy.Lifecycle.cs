namespace Vantorix.Game;

public partial class Enemy
{
    /// <summary>Kept out of the battle's list of live enemies.</summary>
    public bool excludeAliveEnemies;
    public bool addedToAliveEnemies;

    /// <summary>Full health at every appearance.</summary>
    public bool maxHpOnEnable;

    /// <summary>Seconds until it kills itself; 0 is never.</summary>
    public float lifeTime;

    /// <summary>Two numbers: it shows itself only after a time between them.</summary>
    public float[] spawnActionDelay = [];
    public bool spawnActionDelayed;

    bool isHiding, hasBegun;

    /// <summary>Where the body rests below the root, and how large the look is, when nothing moves them.</summary>
    Vector2 bodyRest, lookSize = Vector2.One;

    /// <summary>Once in the object's life.</summary>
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
        // A boss carries helpers with looks of their own.
        look ??= GetAllInChildren<EnemyLook>(inactive: true).Find(found => found.GetInParent<Enemy>() == this);
        if (boss)
            WakeBoss();
        else if (!enemy18 && !enemyOld)
            boxCollider = Get<BoxCollider>();
        loopFastAttack = Rng.Range(3f, 6f);
        if (Battle is { isUniverseX: true })
            JoinUniverseX();
    }

    void JoinUniverseX()
    {
        GameObject.GetOrAdd<UniverseXImpact>().Initialize(this, eFly);
        (isDropCrystal, isDropBonusDailyChallenge) = (false, false);
        // Some skills strike back.
        foreach (SkarvelBaseShot shot in allShots)
            shot.FireEnemy = this;
    }

    /// <summary>What a life leaves behind and the next appearance would not clear.</summary>
    protected override void OnSpawned()
    {
        (burnedDuration, isRuptured, isStopFire) = (-1, false, false);
        (randomTimeShot, isShield, protectByShield, isTeleporting) = (0, false, false, false);
        (checkStayDmg, checkTake, isForceDropBonus, visibleTime, dmgTakenInHalfSec) = (false, false, false, -1, 0);
        isMiniWave = hasBegun = wasInside = false;
        (maxHp, pvpHealth) = (maxHp - pvpHealth, 0);
        elemDBombType = ElementType.None;
        elemTrail?.ActivateTrail(false, -1);
        elemTrail = null;
        RestBody();
        RenewSlot();
    }

    /// <summary>A hop or a teleport may have been cut short by the death.</summary>
    void RestBody()
    {
        if (mTransform.ChildCount > 0)
        {
            Tweens.KillAll(mTransform.Child(0).GameObject);
            mTransform.Child(0).LocalPosition = bodyRest;
        }
        if (childrenTrans.IsAlive())
            childrenTrans.LocalScale = lookSize;
        SwitchBox(true);
    }

    protected override void OnEnable()
    {
        isHiding = false;
        isBossDes = false;
        WearOffEMP();
        (hasLaserShield, laserShield) = (false, null);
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
            maxHp = hp = Math.Max(0, TheShip.Kind) * 100 + 250;
            // Who keeps below it has it down before it leaves, whatever the ship.
            endurance = new BossEndurance(seconds: 2, copies: 1);
            Invoke(nameof(HideLuckyEnemy), 10);
        }
        ShowPlain();
        if ((dontDestroy && hp < maxHp) || maxHpOnEnable)
            hp = maxHp;
        if (enemyOld && maxHp == 0 && hp > 0)
            maxHp = hp;
        JoinAlive();
        (stunDuration, slowedDuration) = (0, 0);
        if (useHalfSecLoop || maxDmgTakenHalfSec > 0)
            StartRoutine(HalfSecLoop());
        if (hp > 0)
            health = hp;
        if (lifeTime > 0)
            StartRoutine(AutoDestruct(lifeTime));
        if (isBoss)
            UIGameplay.instance?.StartFightingBoss();
    }

    void ShowPlain()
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

    protected void JoinAlive()
    {
        if (excludeAliveEnemies || addedToAliveEnemies)
            return;
        GameManager.aliveEnemies.Add(this);
        addedToAliveEnemies = true;
    }

    protected void LeaveAlive()
    {
        if (addedToAliveEnemies)
            GameManager.aliveEnemies.Remove(this);
        addedToAliveEnemies = false;
    }

    /// <summary>Before the object's first frame. A pooled one does not repeat it.</summary>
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

    /// <summary>Once in every life, before its first update, when its maker has set it up.</summary>
    void BeginLife()
    {
        hasBegun = true;
        AddPvpHealth();
        if ((bossMove != null || enemyOld) && !isLucky)
            WaveCount.Enter(this);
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
        WatchEdge();
        CountStatus();
        CountFire();
        HoldFlyingGun();
        CountEmp();
    }

    protected override void OnDisable()
    {
        spawnActionDelayed = isHiding;
        CancelInvoke();
        if (mAnimator.IsAlive())
            mAnimator.Speed = 1;
        checkFrozen = false;
        curEmpDur = -1;
        HoldGuns();
        StopAttackRoutines();
        LeaveAlive();
        if (!isHiding)
            WaveCount.Leave(this);
        RemoveAllAttachedEffects();
        (deadFragBuffs, appliedDoT_dur, appliedDoT_dmg) = (0, 0, 0);
        (hasLaserShield, laserShield) = (false, null);
        if (isBoss)
            UIGameplay.instance?.EndFightingBoss();
    }
}
