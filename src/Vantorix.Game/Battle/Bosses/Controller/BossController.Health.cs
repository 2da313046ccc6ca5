namespace Vantorix.Game;

// The health of a boss, which is the sum of its parts' health.
public partial class BossController
{
    public const float DefaultHealthFactor = 1.8f;

    /// <summary>
    /// Whether parts can be destroyed one by one. If not, hits on them only drain the boss, which dies as a whole.
    /// </summary>
    public bool CanPartsDie = true;

    /// <summary>Whether critical parts can be destroyed even if <see cref="CanPartsDie"/> is false.</summary>
    public bool CanCriticalPartsDie;

    /// <summary>Whether parts heal normally. If not, they receive only a hundredth of any healing.</summary>
    public bool CanPartsHeal => !BattleMode.Current.Bosses.IsDamageScored;

    /// <summary>Factor for the configured health. Not used for bosses that die as a whole.</summary>
    public float HealthFactor = DefaultHealthFactor;

    /// <summary>Whether the configured health is used as it is.</summary>
    public bool IsHealthUnscaled;

    /// <summary>Another factor, for the health of each part. It can change during the battle.</summary>
    public float PartHealthFactor = 1;

    /// <summary>Factor by which damage to a part counts against the boss's own health.</summary>
    internal float PartDamageFactor = 1;

    /// <summary>Whether the health was set from outside, in which case it is not calculated again.</summary>
    public bool IsHealthPreset;

    /// <summary>
    /// Returns the health that the boss would have against a single ship; null unless its health pool is shared by many
    /// players.
    /// </summary>
    internal Func<float>? GetSoloHealth;

    /// <summary>
    /// Returns the health that the boss loses with a hit. Its endurance is left out here, because it has already
    /// reduced the damage to the part that was hit.
    /// </summary>
    protected override float CalculateHealthLoss(float damage, DamageType damageType) =>
        damage * LevelManager.LateDamageFactor;

    /// <summary>Returns the health for a helper that should last as long as the given share of the boss.</summary>
    public float CalculateHelperHealth(float share) =>
        share * (GetSoloHealth?.Invoke() ?? MaxHealth) * (Endurance?.DamageDivisor ?? 1);

    public bool CanPartsTakeDamage
    {
        get => IsVulnerable;
        set
        {
            IsVulnerable = value;
            ChildParts.ForEach(part => part.IsVulnerable = value);
        }
    }

    public override void ApplyChildHealthChange(float delta) => Health += delta * PartDamageFactor;

    void InitialiseHealth()
    {
        if (!IsHealthPreset)
        {
            if (!CanPartsDie || IsHealthUnscaled)
                HealthFactor = 1;
            Health = MaxHealth = HealthFactor * Health;
            DistributeHealth();
        }
        SetPartHealthFactor(PartHealthFactor);
    }

    /// <summary>Gives each part its share of the boss's health. A part without a share keeps its own health.</summary>
    public void DistributeHealth()
    {
        DeveloperLog.Log(LogChannel.None, $"{Name} distributes its health");
        MaxHealth = Health;
        foreach (BossPart part in ChildParts)
        {
            if (part.HealthShare <= 0)
                continue;
            part.Health = part.MaxHealth = part.HealthShare * Health;
            DeveloperLog.Log(LogChannel.None, $"{part.Name} gets {part.Health}");
        }
    }

    /// <summary>Sets the health factor of all parts. 0 is ignored.</summary>
    public void SetPartHealthFactor(float factor)
    {
        if (factor > 0)
            PartHealthFactor = factor;
        foreach (BossPart part in ChildParts)
            part.ScaleMaxHealth(PartHealthFactor);
        if (ChildParts.Count > 0)
        {
            Health = ChildParts.Sum(static part => part.Health);
            MaxHealth = ChildParts.Sum(static part => part.MaxHealth);
        }
        foreach (EscortSpawner spawner in GetAllInChildren<EscortSpawner>(inactive: true))
            spawner.HealthFactor = PartHealthFactor;
    }

    protected override void AddMatchHealth(float gain)
    {
        Health += gain;
        DistributeHealth();
    }

    public override void SetFullHealth(float health)
    {
        Health = MaxHealth = CanPartsDie ? health * HealthFactor : health;
        DistributeHealth();
        IsHealthPreset = true;
    }

    public void SetDamageTakenFactor(float factor) => ChildParts.ForEach(part => part.DamageTakenFactor = factor);

    /// <summary>Takes the given percentage of its health from every living part.</summary>
    public void TakePercentDamage(float healthPercent, DamageType damageType = DamageType.Bomb)
    {
        // Only counts if the percentage is 0.
        const float OrdinaryDamage = 1000;
        foreach (BossPart part in ChildParts.ToArray())
        {
            if (part.Exists() && part.Health > 0 && !part.IsDead)
                part.TakeAreaDamage(OrdinaryDamage, damageType, healthPercent);
        }
    }

    /// <summary>Returns the damage that all parts have taken in this fight.</summary>
    public long GetDamageTakenByParts() => ChildParts.Sum(static part => (long)part.DamageTaken);
}
