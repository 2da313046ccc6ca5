namespace Vantorix.Game;

/// <summary>
/// A part of a boss. It can be hit like any enemy, but its parent loses the same health. When it is destroyed, it stays
/// in place as a wreck and notifies its parent.
/// </summary>
public partial class MGBaseModule : Enemy
{
    /// <summary>Unique within the boss, which numbers the parts without an id.</summary>
    public string moduleId = "";

    /// <summary>The phase to which the part belongs.</summary>
    public int myPhase = -1;

    /// <summary>
    /// If a part of a later phase has less than this fraction of its health left, the boss goes on to the next phase; 0
    /// for never.
    /// </summary>
    public float percToChangePhase;

    /// <summary>Share of the boss's health that the part receives, 0 to 1; 0 keeps the part's own health.</summary>
    public float parentHealthShare;

    /// <summary>Whether the part keeps its own health when the boss's health is distributed.</summary>
    public bool isMaxHPFixed;
    public float dmgRecvMult = 1;

    /// <summary>Health that repairs have restored so far.</summary>
    float repairedHealth;

    internal bool CanBeRepaired => hp < maxHp && repairedHealth < maxHp;

    /// <summary>
    /// Returns how much of a repair the part accepts. The total is limited to its maximum health, because a weak ship
    /// could never destroy it otherwise.
    /// </summary>
    internal float AcceptRepair(float offeredHealth)
    {
        float limit = Math.Min(maxHp - hp, maxHp - repairedHealth);
        float acceptedHealth = Math.Max(0, Math.Min(offeredHealth, limit));
        repairedHealth += acceptedHealth;
        return acceptedHealth;
    }

    /// <summary>
    /// Whether the part is still waiting for its phase. Until then it cannot be damaged or targeted, and bullets pass
    /// through it.
    /// </summary>
    public bool isDormant
    {
        get;
        set
        {
            field = excludeAliveEnemies = value;
            if (value)
                RemoveFromAliveEnemies();
            else if (IsActiveAndEnabled && !isDead)
                AddToAliveEnemies();
        }
    }

    public override bool LetsShotsPass => isDormant;

    /// <summary>Whether the part's destruction ends the phase, or kills the boss in the last phase.</summary>
    public bool isCritical;
    public bool isDead;

    public MGBaseModule? parentModule;
    public List<MGBaseModule> childModules = [];
    public MGBossController? parentBossController;

    /// <summary>
    /// Whether the boss needs the part to jump, or to keep its shield. It loses the ability with the last such part.
    /// </summary>
    public bool isJumper;
    public bool isShieldGen;

    /// <summary>Parts whose health shares are changed together in the boss editor of the debug tools.</summary>
    public List<MGBaseModule> pairedModules = [];

    public float hpBarEnableDelay;
    public Collider? hitBox;
    public List<Tween> awakeTweens = [];

    public override void AddHealth(float delta, DamageType dmgType, BulletController? bc = null)
    {
        if (!isDormant || delta > 0)
            base.AddHealth(delta, dmgType, bc);
    }

    protected override float PercentDamageBase =>
        parentBossController is { soloHealth: { } bossSoloHealth, maxHp: > 0 } boss
            ? bossSoloHealth() * maxHp / boss.maxHp
            : maxHp;

    protected override float ScaleDamage(float loss, DamageType dmgType) =>
        parentBossController is { endurance: { } endurance } boss
            ? endurance.ScaleDamage(loss, dmgType, boss.maxHp)
            : loss;

    protected override float OnHpChanged(float delta)
    {
        if (delta > 0 && parentBossController is { canHeal: false })
            delta *= 0.01f;
        if (delta < 0)
        {
            delta *= dmgRecvMult;
            if (dmgRecvMult > 1)
                psCritDmgImpact?.Play();
        }
        float newHp = base.OnHpChanged(delta);
        // Damage beyond the part's remaining health must not count against the boss.
        float parentDelta = canDie ? Math.Max(newHp, 0) - Math.Max(hp, 0) : delta;
        parentModule?.ChangeHpByChild(parentDelta);
        if (delta < 0)
        {
            FlashOnHit();
            if (parentBossController is { modulesCanDie: false, hp: <= 0 } boss)
                boss.BossDes();
        }
        AdvancePhase(newHp);
        return newHp;
    }

    /// <summary>Advances the boss by one phase per hit if this part of a later phase is damaged enough.</summary>
    void AdvancePhase(float newHp)
    {
        if (
            percToChangePhase != 0
            && myPhase >= 0
            && parentBossController is { } boss
            && myPhase != boss.currentPhase
            && newHp / maxHp < percToChangePhase
        )
            boss.ChangePhase(boss.currentPhase + 1);
    }

    /// <summary>
    /// Refills an empty health bar if the boss can only die as a whole. The part then just passes damage on.
    /// </summary>
    public override void OnRefillHp()
    {
        hp = maxHp;
        UpdateHealthBar();
        base.OnRefillHp();
    }

    /// <summary>Applies a child part's loss or gain of health to this one.</summary>
    public virtual void ChangeHpByChild(float delta) => hp += delta;

    public virtual void OnChildDie(MGBaseModule child) { }

    public virtual void Kill(bool to1HP)
    {
        if (hp <= 0)
            return;
        health = to1HP ? 1 : 0;
        CheckDie();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        awakeTweens.ForEach(static tween => tween.Play());
    }

    protected override void Start()
    {
        base.Start();
        if (healthBar is { GameObject.Active: true } && hpBarEnableDelay > 0)
        {
            healthBar.GameObject.SetActive(false);
            Invoke(nameof(EnableHealthBar), hpBarEnableDelay);
        }
        Init();
    }

    public void Init()
    {
        foreach (MGBaseModule child in childModules)
            child.parentModule = this;
        hitBox ??= Get<Collider>();
    }

    /// <summary>Blocks the shot that is unavailable while this part lives. Called once by the boss.</summary>
    public void InitModule()
    {
        if (parentBossController is not { } boss || disableShotOnEnable < 0)
            return;
        boss.InitTmpDisabledShots();
        if (boss.currentPhase < boss.tmpDisabledShots.Count)
            boss.tmpDisabledShots[boss.currentPhase].AddDistinct(disableShotOnEnable);
    }

    /// <summary>Stuns the whole boss.</summary>
    public override void ApplyStun(float duration)
    {
        if (parentBossController is { } boss && boss != this)
            boss.ApplyStun(duration);
        else
            base.ApplyStun(duration);
    }

    public void ShowHitBox(bool isShown)
    {
        if (isShown && isDead)
            return;
        if (hitBox.IsAlive())
            hitBox.Enabled = isShown;
        healthBar?.GameObject.SetActive(isShown);
    }

    public void Hide()
    {
        if (!isDead && GameObject.ActiveSelf)
            GameObject.SetActive(false);
    }

    public void Unhide() => GameObject.SetActive(true);

    public void Multi_SetModuleData(MGModuleData data)
    {
        hp = data.hp;
        maxHp = Math.Max(maxHp, hp);
    }
}

/// <summary>A part's health in the form that servers send.</summary>
public sealed class MGModuleData
{
    public string id { get; set; } = "";
    public float hp { get; set; }
}
