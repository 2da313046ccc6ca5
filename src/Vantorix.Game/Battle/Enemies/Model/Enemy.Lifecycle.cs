namespace Vantorix.Game;

// The life of the object: creation, reuse, activation, updates. A pooled enemy has many lives.
public partial class Enemy
{
    /// <summary>Whether the enemy is kept out of the battle's list of live enemies.</summary>
    public bool ShouldStayUnlisted;

    /// <summary>Whether the enemy is in the battle's list of live enemies.</summary>
    public bool IsListedAsAlive;

    /// <summary>Whether the enemy has full health each time it is enabled.</summary>
    public bool ShouldRefillOnEnable;

    /// <summary>Seconds until the enemy destroys itself; 0 means never.</summary>
    public float LifetimeSeconds;

    const float PrizeCarrierSeconds = 10;

    /// <summary>Minimum and maximum seconds for which the enemy stays hidden at first; empty for none.</summary>
    public float[] HiddenSecondsRange = [];
    public bool HasBeenHidden;

    bool isHiding;

    /// <summary>Whether <see cref="BeginLife"/> has run since the enemy was spawned.</summary>
    bool hasBegun;

    /// <summary>Position of the body while it neither hops nor moves.</summary>
    Vector2 bodyRestPosition;

    /// <summary>Scale of the animated part while it does not teleport.</summary>
    Vector2 lookRestScale = Vector2.One;

    /// <summary>Runs once per object, not once per spawn.</summary>
    protected override void Wake()
    {
        CreateDeathEffects();
        AllGuns = [.. GetAllInChildren<ShotController>(inactive: true)];
        AllShots = [.. GetAllInChildren<BaseShot>(inactive: true)];
        Animator = GetInChildren<Animator>(inactive: true);
        AnimatedPart = Animator?.Transform;
        lookRestScale = AnimatedPart?.LocalScale ?? Vector2.One;
        bodyRestPosition = OwnTransform.ChildCount > 0 ? OwnTransform.Child(0).LocalPosition : Vector2.Zero;
        Flight = Get<EnemyFlight>();
        shape = Get<Collider>();
        // A boss may contain other enemies with looks of their own.
        Look ??= GetAllInChildren<EnemyLook>(inactive: true).Find(look => look.GetInParent<Enemy>() == this);
        if (IsBossOrPart)
            WakeBoss();
        else if (!IsLarge && !IsMiniBoss)
            BoxCollider = Get<BoxCollider>();
        SecondsBetweenDives = GameRandom.Range(3f, 6f);
        if (Battle is { IsUniverseX: true })
            SetUpUniverseX();
    }

    void SetUpUniverseX()
    {
        GameObject.GetOrAdd<UniverseXTarget>().Initialize(this, Flight);
        CanDropCrystal = false;
        HasExtraChallengeGold = false;
        // Some skills strike back at the enemy that fired.
        foreach (BaseShot shot in AllShots)
            shot.FiringEnemy = this;
    }

    /// <summary>Resets what a previous life leaves behind and <see cref="OnEnable"/> does not clear.</summary>
    protected override void OnSpawned()
    {
        BurnSecondsLeft = -1;
        IsRuptured = false;
        IsHeldByWind = false;
        FireIntervalDeviation = 0;
        HasShieldCycle = false;
        IsProtectedByShield = false;
        IsTeleporting = false;
        IsImmuneToBeam = false;
        IsFlinching = false;
        HasDropped = false;
        LeftScreenAt = -1;
        DamageThisHalfSecond = 0;
        IsInExtraWave = hasBegun = wasOnScreen = false;
        MaxHp -= addedPvpHp;
        addedPvpHp = 0;
        DeathBlastElement = ElementType.None;
        ElementalTrail?.SwitchTrail(false, -1);
        ElementalTrail = null;
        ResetBody();
        RestoreSlot();
    }

    /// <summary>Resets the body, as death may have interrupted a hop or a teleport.</summary>
    void ResetBody()
    {
        if (OwnTransform.ChildCount > 0)
        {
            Tweens.StopAll(OwnTransform.Child(0).GameObject);
            OwnTransform.Child(0).LocalPosition = bodyRestPosition;
        }
        if (AnimatedPart.IsAlive())
            AnimatedPart.LocalScale = lookRestScale;
        SetHitBoxEnabled(true);
    }

    protected override void OnEnable()
    {
        isHiding = false;
        HasBossEnded = false;
        EndEmp();
        HasLaserShield = false;
        LaserShield = null;
        DamageTaken = 0;
        if (BossPart == null)
            StartRoutine(DespawnIfForgotten());
        if (MorphTemplate != "" && SecondsBeforeMorph > 0)
            StartRoutine(MorphLater());
        if (ShouldShowHealthBar)
            ShowHealthBar();
        HasInjectedExplosion = false;
        if (IsBossOrPart)
        {
            EnableBoss();
            // The boss of a world fight is not in the list of live enemies, and has no timers.
            if (IsWorldBoss)
                return;
        }
        if (IsPrizeCarrier)
            EnablePrizeCarrier();
        ResetAppearance();
        if ((ShouldKeepMiniBoss && Hp < MaxHp) || ShouldRefillOnEnable)
            Hp = MaxHp;
        if (IsMiniBoss && MaxHp == 0 && Hp > 0)
            MaxHp = Hp;
        AddToAliveEnemies();
        StunSecondsLeft = 0;
        SlowSecondsLeft = 0;
        if (ShouldTrackHalfSeconds || MaxDamagePerHalfSecond > 0)
            StartRoutine(ResetDamageEachHalfSecond());
        if (Hp > 0)
            ProtectedHp = Hp;
        if (LifetimeSeconds > 0)
            StartRoutine(DieAfter(LifetimeSeconds));
        if (IsBoss)
            BattleScreen.Instance?.StartFightingBoss();
    }

    void EnablePrizeCarrier()
    {
        MaxHp = Hp = Math.Max(0, TheShip.Index) * 100 + 250;
        // Lets any ship that stays below the enemy destroy it before it leaves.
        Endurance = new BossEndurance(seconds: 2, copies: 1);
        CallLater(nameof(DespawnPrizeCarrier), PrizeCarrierSeconds);
    }

    void ResetAppearance()
    {
        if (BodySprite.IsAlive() && BodySprite.Color != NormalColor)
            Tint(NormalColor);
        Ice?.SetActive(false);
        if (!IsLarge && !IsBossOrPart)
            Transform.LocalScale = Vector2.One;
    }

    /// <summary>The sprites that are tinted together. Some enemies lack one or more of them.</summary>
    SpriteRenderer?[] TintedSprites => [BodySprite, LeftWingSprite, RightWingSprite];

    void Tint(Color color)
    {
        foreach (SpriteRenderer? part in TintedSprites)
        {
            if (part.IsAlive())
                part.Color = color;
        }
    }

    internal void FadeIn(float seconds)
    {
        Tint(NormalColor with { A = 0 });
        foreach (SpriteRenderer? part in TintedSprites)
        {
            if (part.IsAlive())
                part.TweenColor(NormalColor, seconds).Ease(Ease.InCubic);
        }
    }

    protected void AddToAliveEnemies()
    {
        if (ShouldStayUnlisted || IsListedAsAlive)
            return;
        BattleManager.AliveEnemies.Add(this);
        IsListedAsAlive = true;
    }

    protected void RemoveFromAliveEnemies()
    {
        if (IsListedAsAlive)
            BattleManager.AliveEnemies.Remove(this);
        IsListedAsAlive = false;
    }

    /// <summary>Runs once, before the object's first frame, and not again for a pooled object.</summary>
    protected override void Start()
    {
        if (IsBossOrPart)
            StartBoss();
        // A talent of the player raises the usual chances of 2% and 50%.
        float questTalentPercent = Battle?.QuestItemTalentBonus ?? 0;
        int eventFactor = StoneStock.IsMiniEventRunning(MiniEvent.DRONE_FORCE) ? 2 : 1;
        QuestDropChance = (2 * questTalentPercent / 100 + 2) * eventFactor;
        BossQuestDropChance = 50 * questTalentPercent / 100 + 50;
        MaxBossDroneDelay = PilotBonus(PilotSkill.INCREASE_DRONE_DROP) * 0.4f + 40;
        BossMove = Get<BossMove>();
        DivingBomber = Get<DivingBomber>();
        if (IsBossOrPart || IsMiniBoss)
            LargeExplosion = Get<EnemyExplosion>();
        BeginLife();
        if (IsBossOrPart)
            StartBossRoutines();
    }

    /// <summary>Runs once per spawn, before the first update and after the spawner has set the enemy up.</summary>
    void BeginLife()
    {
        hasBegun = true;
        AddPvpHp();
        if ((BossMove != null || IsMiniBoss) && !IsPrizeCarrier)
            WaveTracker.Enter(this);
        StartAnimationSoon();
        if (IsEscort)
        {
            Look?.Show(Kind);
            FlyAttackPlanner.Instance?.TryMakeAttacker(OwnTransform, true, this);
            StartFlyAttack();
        }
    }

    static float PilotBonus(PilotSkill skill) => PilotManager.Instance.SkillBonuses[(int)skill];

    protected override void Update()
    {
        if (!hasBegun)
            BeginLife();
        if (!HasBeenHidden && HiddenSecondsRange.Length == 2)
        {
            HideFor(HiddenSecondsRange.GetRandomFloatWithin());
            return;
        }
        ReturnToSlot();
        if (HasFlyAttack && SlotMarker != null && !SlotMarker.IsAlive())
        {
            Despawn();
            return;
        }
        if (!IsBossOrPart)
            TakeTrapBuffs();
        TrackVisibility();
        UpdateStatusTimers();
        UpdateFireTimer();
        RefreshFlyAttackPause();
        UpdateEmpTimer();
    }

    protected override void OnDisable()
    {
        HasBeenHidden = isHiding;
        CancelCalls();
        if (Animator.IsAlive())
            Animator.Speed = 1;
        IsFrozen = false;
        EmpSecondsLeft = -1;
        RefreshGunPause();
        StopAttackRoutines();
        RemoveFromAliveEnemies();
        if (!isHiding)
            WaveTracker.Leave(this);
        DetachAllEffects();
        DeadFragmentCount = 0;
        DamageOverTimeSecondsLeft = 0;
        DamageOverTimePerStep = 0;
        HasLaserShield = false;
        LaserShield = null;
        if (IsBoss)
            BattleScreen.Instance?.EndFightingBoss();
    }
}
