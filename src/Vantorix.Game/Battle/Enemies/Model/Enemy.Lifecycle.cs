namespace Vantorix.Game;

// The life of the object. A pooled enemy has many lives, so Wake and Start only run in the first one. In each life,
// OnSpawned and OnEnable clear what is left of the last one. Then the spawner sets the enemy up, and BeginLife follows
// before the first update.
public partial class Enemy
{
    const float PrizeCarrierSeconds = 10;

    /// <summary>Whether the enemy is kept out of the battle's list of live enemies.</summary>
    public bool ShouldStayUnlisted;

    /// <summary>Whether the enemy is in the battle's list of live enemies.</summary>
    public bool IsListedAsAlive;

    /// <summary>Whether the enemy has full health each time it is enabled.</summary>
    public bool ShouldRefillOnEnable;

    /// <summary>Seconds until the enemy destroys itself; 0 means never.</summary>
    public float LifetimeSeconds;

    /// <summary>Whether <see cref="BeginLife"/> has run since the enemy was spawned.</summary>
    bool hasBegun;

    /// <summary>Position of the body while it neither hops nor moves.</summary>
    Vector2 bodyRestPosition;

    /// <summary>Scale of the animated part while it does not teleport.</summary>
    Vector2 lookRestScale = Vector2.One;

    protected override void Wake()
    {
        AllGuns = [.. GetAllInChildren<PatternGun>(inactive: true)];
        AllShots = [.. GetAllInChildren<BaseShot>(inactive: true)];
        Animator = GetInChildren<Animator>(inactive: true);
        AnimatedPart = Animator?.Transform;
        lookRestScale = AnimatedPart?.LocalScale ?? Vector2.One;
        bodyRestPosition = Transform.ChildCount > 0 ? Transform.Child(0).LocalPosition : Vector2.Zero;
        Flight = Get<EnemyFlight>();
        shape = Get<Collider>();
        // A boss may contain other enemies with looks of their own.
        Look ??= GetAllInChildren<EnemyLook>(inactive: true).Find(look => look.GetInParent<Enemy>() == this);
        if (IsBossOrPart)
            WakeBoss();
        else if (!IsLarge && !IsMiniBoss)
            BoxCollider = Get<BoxCollider>();
        SecondsBetweenDives = GameRandom.Range(3f, 6f);
        if (Battle is { Mode.IsUniverseX: true })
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

    protected override void OnSpawned()
    {
        BurnSecondsLeft = -1;
        HasOpenWeakSpot = false;
        IsHeldByWind = false;
        FireIntervalDeviation = 0;
        HasShieldCycle = false;
        IsProtectedByShield = false;
        IsTeleporting = false;
        IsImmuneToBeam = false;
        IsFlinching = false;
        HasDropped = false;
        LeftScreenAt = -1;
        IsInExtraWave = hasBegun = wasOnScreen = false;
        MaxHealth -= addedMatchHealth;
        addedMatchHealth = 0;
        DeathBlastElement = ElementType.None;
        ElementalTrail?.StopTrail();
        ElementalTrail = null;
        ResetBody();
        RestoreSlot();
    }

    /// <summary>Resets the body, as death may have interrupted a hop or a teleport.</summary>
    void ResetBody()
    {
        if (Transform.ChildCount > 0)
        {
            Tweens.StopAll(Transform.Child(0).GameObject);
            Transform.Child(0).LocalPosition = bodyRestPosition;
        }
        if (AnimatedPart.Exists())
            AnimatedPart.LocalScale = lookRestScale;
        SetHitBoxEnabled(true);
    }

    protected override void OnEnable()
    {
        HasBossEnded = false;
        EndGunSilence();
        HasLaserShield = false;
        LaserShield = null;
        HasToxicBlast = false;
        DamageTaken = 0;
        if (BossPart == null)
            StartRoutine(DespawnIfForgotten());
        if (MorphTemplate != "" && SecondsBeforeMorph > 0)
            StartRoutine(MorphLater());
        if (ShouldShowHealthBar)
            ShowHealthBar();
        if (IsBossOrPart)
            EnableBoss();
        if (IsPrizeCarrier)
            EnablePrizeCarrier();
        ResetAppearance();
        RefillHealth();
        AddToAliveEnemies();
        StunSecondsLeft = 0;
        SlowSecondsLeft = 0;
        if (Health > 0)
            TrackedHealth = Health;
        if (LifetimeSeconds > 0)
            StartRoutine(DieAfter(LifetimeSeconds));
        if (IsBoss)
            BattleScreen.Instance?.StartFightingBoss();
    }

    void RefillHealth()
    {
        if ((ShouldKeepMiniBoss && Health < MaxHealth) || ShouldRefillOnEnable)
            Health = MaxHealth;
        // The template of a mini-boss may set only its current health.
        if (IsMiniBoss && MaxHealth == 0 && Health > 0)
            MaxHealth = Health;
    }

    void EnablePrizeCarrier()
    {
        MaxHealth = Health = Math.Max(0, TheShip.Index) * 100 + 250;
        // Lets any ship that stays below the enemy destroy it before it leaves.
        Endurance = new BossEndurance(seconds: 2, copies: 1);
        CallLater(nameof(DespawnPrizeCarrier), PrizeCarrierSeconds);
    }

    void ResetAppearance()
    {
        if (BodySprite.Exists() && BodySprite.Color != Color.White)
            Tint(Color.White);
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
            if (part.Exists())
                part.Color = color;
        }
    }

    internal void FadeIn(float seconds)
    {
        Tint(Color.White with { A = 0 });
        foreach (SpriteRenderer? part in TintedSprites)
        {
            if (part.Exists())
                part.TweenColor(Color.White, seconds).Ease(Ease.InCubic);
        }
    }

    protected void AddToAliveEnemies()
    {
        if (ShouldStayUnlisted || IsListedAsAlive)
            return;
        Battlefield.Enemies.Add(this);
        IsListedAsAlive = true;
    }

    protected void RemoveFromAliveEnemies()
    {
        if (IsListedAsAlive)
            Battlefield.Enemies.Remove(this);
        IsListedAsAlive = false;
    }

    protected override void Start()
    {
        if (IsBossOrPart)
            StartBoss();
        // A talent of the player raises the usual chances of 2% and 50%.
        float questTalentPercent = Battle?.QuestItemTalentBonus ?? 0;
        int eventFactor = StoneStock.IsMiniEventRunning(MiniEvent.DroneForce) ? 2 : 1;
        QuestDropChance = (2 * questTalentPercent / 100 + 2) * eventFactor;
        BossQuestDropChance = 50 * questTalentPercent / 100 + 50;
        MaxBossDroneDelay = PilotBonus(PilotSkill.DroneDrop) * 0.4f + 40;
        BossMove = Get<BossMove>();
        if (IsBossOrPart || IsMiniBoss)
            LargeExplosion = Get<EnemyExplosion>();
        BeginLife();
        if (IsBossOrPart)
            StartBossRoutines();
    }

    void BeginLife()
    {
        hasBegun = true;
        AddMatchHealth();
        if ((BossMove != null || IsMiniBoss) && !IsPrizeCarrier)
            WaveTracker.Enter(this);
        StartAnimationSoon();
        if (IsEscort)
        {
            Look?.Show(Kind);
            FlyAttackPlanner.Instance?.TryMakeAttacker(this, isEscort: true);
            StartFlyAttack();
        }
    }

    static float PilotBonus(PilotSkill skill) => PilotManager.Instance.SkillBonuses[(int)skill];

    protected override void Update()
    {
        if (!hasBegun)
            BeginLife();
        ReturnToSlot();
        if (HasFlyAttack && SlotMarker != null && !SlotMarker.Exists())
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
        UpdateGunSilence();
    }

    protected override void OnDisable()
    {
        CancelCalls();
        if (Animator.Exists())
            Animator.Speed = 1;
        IsFrozen = false;
        GunSilenceSecondsLeft = -1;
        RefreshGunPause();
        StopAttackRoutines();
        RemoveFromAliveEnemies();
        WaveTracker.Leave(this);
        DetachAllEffects();
        DeathExplosionCount = 0;
        DamageOverTimeSecondsLeft = 0;
        DamageOverTimePerStep = 0;
        HasLaserShield = false;
        LaserShield = null;
        if (IsBoss)
            BattleScreen.Instance?.EndFightingBoss();
    }
}
