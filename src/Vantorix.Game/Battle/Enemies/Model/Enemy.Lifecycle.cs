using System.Collections;

namespace Vantorix.Game;

// The life of the object. A pooled enemy has many lives, so Wake only runs in the first one. Each life begins
// with OnSpawned, which resets what the last one has changed. OnEnable follows. It also runs when an enemy that was
// hidden appears again, so it resets what such an enemy needs, too. Then the spawner calls ApplyWaveData and
// StartInWave, and BeginLife follows before the first update. OnDisable ends what the enemy shares with others.
public partial class Enemy
{
    /// <summary>Whether the enemy is kept out of the battle's list of live enemies.</summary>
    public bool ShouldStayUnlisted;

    /// <summary>Whether the enemy has full health each time it is enabled.</summary>
    public bool ShouldRefillOnEnable;

    /// <summary>Seconds until the enemy destroys itself; 0 means never.</summary>
    public float LifetimeSeconds;

    /// <summary>Whether the enemy is in the battle's list of live enemies.</summary>
    bool isListedAsAlive;

    /// <summary>Whether <see cref="BeginLife"/> has run since the enemy was spawned.</summary>
    bool hasBegun;

    /// <summary>Position of the body while it neither hops nor moves.</summary>
    Vector2 bodyRestPosition;

    /// <summary>Scale of the animated part while it does not teleport.</summary>
    Vector2 animatedRestScale;

    /// <summary>
    /// Game time at which the enemy left the screen; null while it is on the screen or has not entered it yet.
    /// </summary>
    double? timeOfLeaving;
    bool wasOnScreen;

    protected override void Wake()
    {
        Guns.FindAll();
        Animator = GetInChildren<Animator>(inactive: true);
        animatedRestScale = Animator?.Transform.LocalScale ?? Vector2.One;
        bodyRestPosition = Transform.ChildCount > 0 ? Transform.GetChild(0).LocalPosition : Vector2.Zero;
        Flight = Get<EnemyFlight>();
        BossMove = Get<BossMove>();
        FormationAttacks = Get<FormationAttacks>();
        LargeAttack = Get<LargeEnemyAttack>();
        DeathShot = Get<DeathShot>();
        shape = Get<Collider>();
        // A boss may contain other enemies with looks of their own.
        Look ??= GetAllInChildren<EnemyLook>(inactive: true).Find(look => look.GetInParent<Enemy>() == this);
        if (!IsBossOrPart && !IsMiniBoss && !IsLarge)
            hitBox = Get<BoxCollider>();
    }

    protected override void OnSpawned()
    {
        Status.OnSpawned();
        Hits.Reset();
        Guns.IsHeldByWind = false;
        Fire.IntervalDeviation = 0;
        Shield.HasCycle = Shield.IsUp = false;
        Drops.HasDropped = false;
        IsTeleporting = false;
        IsInExtraWave = false;
        hasBegun = false;
        timeOfLeaving = null;
        wasOnScreen = false;
        MaxHealth -= addedMatchHealth;
        addedMatchHealth = 0;
        DeathBlastElement = ElementType.None;
        ElementalTrail?.StopTrail();
        ElementalTrail = null;
        ResetBody();
    }

    /// <summary>Resets the body, as death may have interrupted a hop or a teleport.</summary>
    void ResetBody()
    {
        if (Transform.ChildCount > 0)
        {
            Tweens.StopAll(Transform.GetChild(0).GameObject);
            Transform.GetChild(0).LocalPosition = bodyRestPosition;
        }
        if (Animator.Exists())
            Animator.Transform.LocalScale = animatedRestScale;
        SetHitBoxEnabled(true);
    }

    protected override void OnEnable()
    {
        Guns.EndEmp();
        Status.OnEnable();
        DamageTaken = 0;
        if (!IsBossOrPart)
            StartRoutine(DespawnIfForgotten());
        if (ShouldShowHealthBar)
            HealthBar?.GameObject.SetActive(true);
        ResetAppearance();
        RefillHealth();
        AddToLivingEnemies();
        // Updates the health bar.
        if (Health > 0)
            SetHealth(Health);
        if (LifetimeSeconds > 0)
            StartRoutine(DieAfter(LifetimeSeconds));
        if (IsBoss)
            BattleScreen.Instance?.StartFightingBoss();
    }

    void ResetAppearance()
    {
        if (BodySprite.Exists() && BodySprite.Color != Color.White)
            Tint(Color.White);
        Ice?.Hide();
        if (!IsBossOrPart && !IsLarge)
            Transform.LocalScale = Vector2.One;
    }

    IEnumerator DieAfter(float seconds)
    {
        yield return Wait.Seconds(seconds);
        if (Health <= 0)
            yield break;
        Health = 0;
        DieIfOutOfHealth();
    }

    void RefillHealth()
    {
        bool isReusedAfterDeath = IsReusable && Health < MaxHealth;
        if (isReusedAfterDeath || ShouldRefillOnEnable)
            Health = MaxHealth;
        // The template of a mini-boss may set only its current health.
        if (IsMiniBoss && MaxHealth == 0 && Health > 0)
            MaxHealth = Health;
    }

    protected void AddToLivingEnemies()
    {
        if (ShouldStayUnlisted || isListedAsAlive)
            return;
        Battlefield.Enemies.Add(this);
        isListedAsAlive = true;
    }

    protected void RemoveFromLivingEnemies()
    {
        if (isListedAsAlive)
            Battlefield.Enemies.Remove(this);
        isListedAsAlive = false;
    }

    /// <summary>Copies the wave's data to this enemy, which may change it during its life.</summary>
    /// <param name="maxFireDeviation">Maximum deviation from the interval between shots, in seconds.</param>
    public void ApplyWaveData(EnemyData data, float maxFireDeviation = 0)
    {
        Health = data.Health;
        UpdateHealthBar();
        Kind = data.Kind;
        IsFrostEnemy = data.IsFrostEnemy;
        ScoreForKill = data.ScoreForKill;
        CanDropPickup = true;
        DropChancePercent = data.DropChancePercent;
        Drops.ApplyWaveData(data);
        Fire.ApplyWaveData(data);
        Shield.HasCycle = data.HasShieldCycle;
        Shield.PhaseSeconds = data.ShieldPhaseSeconds;
        Hits.IsFlinching = false;
        PowerUpMark?.SetActive(Drops.HasPowerUp);
        LargeAttack?.Prepare(isLarge: data.HasBigAttack, carriesGold: data.HasExtraChallengeGold);
        if (maxFireDeviation != 0)
            Fire.IntervalDeviation = GameRandom.Range(-maxFireDeviation, maxFireDeviation);
    }

    /// <summary>Starts a new life. Must be called after <see cref="ApplyWaveData"/>.</summary>
    public void StartInWave()
    {
        if (!IsInExtraWave && !IsPrizeCarrier)
            WaveTracker.Enter(this);
        if (Kind == Sniper)
            Fire.IsShooter = false;
        if (!IsSquid)
        {
            Look?.Show(Kind, EnemyColors.GetVariant(Kind));
            StartAnimationSoon();
        }
        Fire.PrepareFirstShot();
        Shield.SetEntryShield(false);
        Shield.StartCycle();
        AttackChances chances = BattleMode.Current.ChooseAttacks(LevelManager.CurrentWaveNumber);
        DeathShot?.Prepare(chances.DeathShot);
        FormationAttacks?.Plan(chances);
        FrostMark?.SetActive(IsFrostEnemy);
        Health = MaxHealth = CalculateFullHealth();
        BattleMode.Current.SetUpEnemy(this);
        if (!IsMiniBoss && !IsBossOrPart && !IsLarge && !IsEscort && !IsSquid && !IsInExtraWave)
            FlyAttackPlanner.Instance?.RollFlyAttack(this, isEscort: false);
    }

    /// <summary>Called before the first update of each life.</summary>
    protected void BeginLife()
    {
        hasBegun = true;
        Drops.SetQuestChances();
        ApplyMatchHandicap();
        if ((BossMove != null || IsMiniBoss) && !IsPrizeCarrier)
            WaveTracker.Enter(this);
        if (!IsAnimatedByOthers)
            StartAnimationSoon();
        if (IsEscort)
        {
            Look?.Show(Kind);
            FlyAttackPlanner.Instance?.RollFlyAttack(this, isEscort: true);
            FormationAttacks?.Fly.Begin();
        }
    }

    protected override void Update()
    {
        if (!hasBegun)
            BeginLife();
        FormationAttacks?.FollowSlot();
        if (FormationAttacks is { HasLostSlot: true })
        {
            Despawn();
            return;
        }
        if (!IsBossOrPart)
            TrapManager.Instance?.GiveAbilities(this);
        TrackVisibility();
        Status.Update();
        Fire.Update();
        FormationAttacks?.Fly.RefreshGunPause();
        Guns.UpdateEmp();
    }

    void TrackVisibility()
    {
        bool isInside = IsInsideScreen;
        if (isInside)
            timeOfLeaving = null;
        else if (wasOnScreen)
            timeOfLeaving = Time.Now;
        wasOnScreen = isInside;
    }

    /// <summary>Seconds since a live enemy left the screen; 0 while it is on the screen.</summary>
    public float GetSecondsOffScreen() => Health > 0 && timeOfLeaving is { } time ? (float)(Time.Now - time) : 0;

    protected override void OnDisable()
    {
        CancelCalls();
        if (Animator.Exists())
            Animator.Speed = 1;
        Status.OnDisable();
        Guns.EmpSecondsLeft = null;
        Guns.RefreshPause();
        RemoveFromLivingEnemies();
        WaveTracker.Leave(this);
        DeathExplosionCount = 0;
        LaserShield = null;
        if (IsBoss)
            BattleScreen.Instance?.EndFightingBoss();
    }
}
