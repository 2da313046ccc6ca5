namespace Vantorix.Game;

// The health of a boss, which is the sum of its parts' health. For example, a template gives the boss 1000. With the
// HealthFactor of 1.8, it starts with 1800, of which a part with the HealthShare 0.25 gets 450. If the PartHealthFactor
// is then set to 0.5, that part has 225, and the boss 900.
public partial class BossController
{
    public const float DefaultHealthFactor = 1.8f;

    /// <summary>Factor on the health from the template. Not used for bosses that die as a whole.</summary>
    public float HealthFactor = DefaultHealthFactor;

    /// <summary>Whether the health from the template is used as it is.</summary>
    public bool IsHealthUnscaled;

    /// <summary>
    /// Factor on the health that each part got at the start. The first battle of a new player changes it during the
    /// fight, to adapt the boss to the power of the ship.
    /// </summary>
    public float PartHealthFactor = 1;

    /// <summary>Health that the boss loses for each point that one of its parts loses.</summary>
    internal float PartLossFactor = 1;

    /// <summary>Whether the health was set from outside, in which case it is not calculated again.</summary>
    public bool IsHealthPreset;

    /// <summary>
    /// Whether parts can be destroyed one by one. If not, hits on them only drain the boss, which dies as a whole.
    /// </summary>
    public bool CanPartsDie = true;

    /// <summary>Whether critical parts can be destroyed even if <see cref="CanPartsDie"/> is false.</summary>
    public bool CanCriticalPartsDie;

    /// <summary>
    /// Returns the health that the boss would have against a single ship; null unless its health pool is shared by many
    /// players.
    /// </summary>
    internal Func<float>? GetSoloHealth;

    /// <summary>Whether parts heal normally. If not, they receive only a hundredth of any healing.</summary>
    public bool CanPartsHeal => !BattleMode.Current.BossRules.IsDamageScored;

    public bool CanPartsTakeDamage
    {
        get => IsVulnerable;
        set
        {
            IsVulnerable = value;
            ChildParts.ForEach(part => part.IsVulnerable = value);
        }
    }

    /// <summary>Calculates the health at the start of the fight.</summary>
    void InitialiseHealth()
    {
        if (!IsHealthPreset)
        {
            if (!CanPartsDie || IsHealthUnscaled)
                HealthFactor = 1;
            Health *= HealthFactor;
            DistributeHealth();
        }
        SetPartHealthFactor(PartHealthFactor);
    }

    /// <summary>Replaces the health from the template by another one, to which the same factor applies.</summary>
    public override void SetFullHealth(float health)
    {
        Health = CanPartsDie ? health * HealthFactor : health;
        DistributeHealth();
        IsHealthPreset = true;
    }

    protected override void AddMatchHealth(float gain)
    {
        Health += gain;
        DistributeHealth();
    }

    /// <summary>
    /// Makes the boss's present health its full one, and gives each part its share of it. A part without a share keeps
    /// its own health.
    /// </summary>
    public void DistributeHealth()
    {
        DeveloperLog.Log(Developer.None, $"{Name} distributes its health");
        MaxHealth = Health;
        foreach (BossPart part in ChildParts)
        {
            if (part.HealthShare <= 0)
                continue;
            part.Health = part.MaxHealth = part.HealthShare * Health;
            DeveloperLog.Log(Developer.None, $"{part.Name} gets {part.Health}");
        }
    }

    /// <summary>Changes the health of all parts, and with it that of the boss. 0 is ignored.</summary>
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

    /// <summary>Returns the health for a helper that should last as long as the given share of the boss.</summary>
    public float CalculateHelperHealth(float share) =>
        share * (GetSoloHealth?.Invoke() ?? MaxHealth) * (Endurance?.DamageDivisor ?? 1);

    /// <summary>
    /// Returns the health that the boss loses with a hit. Its endurance is left out here, because it has already
    /// reduced the damage to the part that was hit.
    /// </summary>
    protected override float CalculateHealthLoss(float damage, DamageType damageType) =>
        damage * LevelManager.LateDamageFactor;

    public override void ApplyChildHealthChange(float delta) => Health += delta * PartLossFactor;

    /// <summary>Makes all parts lose more or less health with each hit.</summary>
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
