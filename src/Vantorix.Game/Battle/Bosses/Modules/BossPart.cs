namespace Vantorix.Game;

/// <summary>
/// A part of a boss. It can be hit like any enemy, but its parent loses the same health. When it is destroyed, it stays
/// in place as a wreck and notifies its parent.
/// </summary>
public partial class BossPart : Enemy
{
    /// <summary>How much of any healing still reaches the parts of a boss that cannot heal them.</summary>
    const float BlockedHealFactor = 0.01f;

    public BossController? OwningBoss;
    public BossPart? ParentPart;
    public List<BossPart> ChildParts = [];

    /// <summary>The phase to which the part belongs.</summary>
    public int OwnPhase = -1;
    public bool IsDead;

    /// <summary>Whether the part's destruction ends the phase, or kills the boss in the last phase.</summary>
    public bool IsCritical;

    /// <summary>
    /// Lets the player attack the part before its phase begins; 0 forbids that. With 0.7, the boss goes on to the next
    /// phase as soon as the part has less than 70 % of its health.
    /// </summary>
    public float PhaseEndHealthFraction;

    /// <summary>Share of the boss's health that the part receives, 0 to 1; 0 keeps the part's own health.</summary>
    public float HealthShare;
    public float DamageTakenFactor = 1;

    /// <summary>Whether the boss needs the part to jump. It can no longer jump without any such part.</summary>
    public bool IsNeededToJump;

    /// <summary>
    /// Whether the part powers the <see cref="BossShield"/>, which goes down with the last such part.
    /// </summary>
    public bool IsShieldGenerator;

    /// <summary>Parts whose health shares are changed together in the boss editor of the debug tools.</summary>
    public List<BossPart> PairedParts = [];
    public Collider? HitBox;

    /// <summary>Health that repairs have restored so far.</summary>
    float repairedHealth;

    /// <summary>
    /// Whether the part is still waiting for its phase. Until then it cannot be damaged or targeted, and bullets pass
    /// through it.
    /// </summary>
    public bool IsDormant
    {
        get;
        set
        {
            field = ShouldStayUnlisted = value;
            if (value)
                RemoveFromLivingEnemies();
            else if (IsActiveAndEnabled && !IsDead)
                AddToLivingEnemies();
        }
    }

    public override bool IsPassableByShots => IsDormant;

    /// <summary>
    /// The part's full health. If many players share the boss, only the health that it would have against one of them.
    /// </summary>
    internal override float PercentDamageBase
    {
        get
        {
            if (OwningBoss is not { GetSoloHealth: { } getSoloHealth, MaxHealth: > 0 } boss)
                return MaxHealth;
            return getSoloHealth() * MaxHealth / boss.MaxHealth;
        }
    }

    internal bool CanBeRepaired => Health < MaxHealth && repairedHealth < MaxHealth;

    public override void ChangeHealth(float delta, DamageType damageType, PlayerBullet? bullet = null)
    {
        if (!IsDormant || delta > 0)
            base.ChangeHealth(delta, damageType, bullet);
    }

    protected override float CalculateHealthLoss(float damage, DamageType damageType) =>
        OwningBoss is { Endurance: { } endurance } boss
            ? endurance.AdaptDamage(damage, damageType, boss.MaxHealth)
            : damage;

    /// <summary>Returns the part's health after a change. Also passes the change on to the rest of the boss.</summary>
    protected override float ApplyHealthChange(float delta)
    {
        if (delta > 0 && OwningBoss is { CanPartsHeal: false })
            delta *= BlockedHealFactor;
        if (delta < 0)
            delta *= DamageTakenFactor;
        float newHealth = base.ApplyHealthChange(delta);
        ParentPart?.ApplyChildHealthChange(GetParentChange(delta, newHealth));
        if (delta < 0)
        {
            FlashOnHit();
            if (OwningBoss is { CanPartsDie: false, Health: <= 0 } boss)
                boss.Defeat();
        }
        AdvancePhaseIfWeak(newHealth);
        return newHealth;
    }

    /// <summary>
    /// Returns what the boss gains or loses with this part. It cannot lose more than the part still has, unless the
    /// part is indestructible: such a part refills its health and passes on all damage.
    /// </summary>
    float GetParentChange(float delta, float newHealth) =>
        CanDie ? Math.Max(newHealth, 0) - Math.Max(Health, 0) : delta;

    /// <summary>Applies a child part's loss or gain of health to this one.</summary>
    public virtual void ApplyChildHealthChange(float delta) => Health += delta;

    /// <summary>Ends the boss's phase early, as described at <see cref="PhaseEndHealthFraction"/>.</summary>
    void AdvancePhaseIfWeak(float newHealth)
    {
        if (
            PhaseEndHealthFraction != 0
            && OwnPhase >= 0
            && OwningBoss is { } boss
            && OwnPhase != boss.PhaseIndex
            && newHealth / MaxHealth < PhaseEndHealthFraction
        )
            boss.StartPhase(boss.PhaseIndex + 1);
    }

    /// <summary>
    /// Refills an empty health bar if the boss can only die as a whole. The part then just passes damage on.
    /// </summary>
    public override void OnHealthDepleted()
    {
        Health = MaxHealth;
        UpdateHealthBar();
        base.OnHealthDepleted();
    }

    internal void Repair(float offeredHealth) => SetHealth(Health + AcceptRepair(offeredHealth));

    /// <summary>
    /// Returns how much of a repair the part accepts, for the caller to add. The total is limited to its maximum
    /// health, because a weak ship could never destroy it otherwise.
    /// </summary>
    internal float AcceptRepair(float offeredHealth)
    {
        float limit = Math.Min(MaxHealth - Health, MaxHealth - repairedHealth);
        float acceptedHealth = Math.Max(0, Math.Min(offeredHealth, limit));
        repairedHealth += acceptedHealth;
        return acceptedHealth;
    }

    /// <summary>Takes all health from the part, or all but one point.</summary>
    public virtual void KillOrWeaken(bool shouldKeepOneHp)
    {
        if (Health <= 0)
            return;
        SetHealth(shouldKeepOneHp ? 1 : 0);
        DieIfOutOfHealth();
    }

    public virtual void OnChildDeath(BossPart child) { }

    /// <summary>Stuns the whole boss.</summary>
    public override void ApplyStun(float duration) => OwningBoss?.Stun.Apply(duration);

    public void SetHittable(bool isHittable)
    {
        if (isHittable && IsDead)
            return;
        if (HitBox.Exists())
            HitBox.Enabled = isHittable;
        HealthBar?.GameObject.SetActive(isHittable);
    }

    public void Hide()
    {
        if (!IsDead && GameObject.IsActiveSelf)
            GameObject.SetActive(false);
    }

    public void Show() => GameObject.SetActive(true);
}
