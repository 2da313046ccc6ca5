namespace Vantorix.Game;

// The health of a boss, which is the sum of its parts' health.
public partial class BossController
{
    /// <summary>
    /// Whether parts can be destroyed one by one. If not, hits on them only drain the boss, which dies as a whole.
    /// </summary>
    public bool CanPartsDie = true;

    /// <summary>Whether critical parts can be destroyed even if <see cref="CanPartsDie"/> is false.</summary>
    public bool CanCriticalPartsDie;

    /// <summary>Whether parts heal normally. If not, they receive only a hundredth of any healing.</summary>
    public bool CanPartsHeal = true;

    /// <summary>Factor on the configured health.</summary>
    public float HealthFactor = DefaultHealthFactor;
    public bool IsHealthUnscaled;
    public float PartHealthFactor = 1;

    /// <summary>Whether the health was set from outside, in which case it is not calculated again.</summary>
    public bool IsHealthPreset;

    /// <summary>Leaves out the boss's endurance, which has already scaled the damage of hits on the parts.</summary>
    protected override float ScaleDamage(float loss, DamageType dmgType) => loss * LevelManager.LateDamageFactor;

    /// <summary>
    /// Returns the health that the boss would have against a single ship; null unless its health pool is shared by many
    /// players.
    /// </summary>
    internal Func<float>? GetSoloHealth;

    /// <summary>Returns the health for a helper that should last as long as the given share of the boss.</summary>
    public float HelperHealth(float share) =>
        share * (GetSoloHealth?.Invoke() ?? MaxHp) * (Endurance?.DamageDivisor ?? 1);

    public bool CanPartsTakeDamage
    {
        get => IsVulnerable;
        set
        {
            IsVulnerable = value;
            ChildParts.ForEach(module => module.IsVulnerable = value);
        }
    }

    void InitialiseHealth()
    {
        if (!IsHealthPreset)
        {
            if (!CanPartsDie || IsHealthUnscaled)
                HealthFactor = 1;
            Hp = MaxHp = HealthFactor * Hp;
            DistributeHealth(false);
        }
        SetPartHealthFactor(0);
    }

    /// <summary>
    /// Gives each part its share of the boss's health. Parts with a fixed health are skipped unless <paramref
    /// name="forced"/> is true.
    /// </summary>
    public void DistributeHealth(bool forced)
    {
        DeveloperLog.Log("bosses", "DISTRIBUTE HEALTH; forced: " + forced);
        MaxHp = Hp;
        foreach (BossPart module in ChildParts)
        {
            if (module.HealthShare <= 0 || (module.HasFixedHealth && !forced))
                continue;
            module.Hp = module.MaxHp = module.HealthShare * Hp;
            DeveloperLog.Log("bosses", $"Distribute health: {module.Name}: {module.Hp}");
        }
    }

    /// <summary>Sets the health factor of all parts; 0 applies the current one again.</summary>
    public void SetPartHealthFactor(float mult)
    {
        if (mult > 0)
            PartHealthFactor = mult;
        foreach (BossPart module in ChildParts)
            module.ScaleMaxHp(PartHealthFactor);
        if (ChildParts.Count > 0)
        {
            Hp = ChildParts.Sum(static module => module.Hp);
            MaxHp = ChildParts.Sum(static module => module.MaxHp);
        }
        foreach (EscortSpawner spawner in GetAllInChildren<EscortSpawner>(inactive: true))
            spawner.HpFactor = PartHealthFactor;
    }

    public override void SetFullHp(float val)
    {
        Hp = MaxHp = CanPartsDie ? val * HealthFactor : val;
        DistributeHealth(false);
        IsHealthPreset = true;
    }

    public void SetDamageTakenFactor(float mult) => ChildParts.ForEach(module => module.DamageTakenFactor = mult);

    /// <summary>Takes the given percentage of its health from every living part.</summary>
    public void TakeDamageByBomb(float hpPercent, DamageType damageType = DamageType.Bomb)
    {
        foreach (BossPart module in ChildParts.ToArray())
        {
            if (module.IsAlive() && module.Hp > 0 && !module.IsDead)
                module.TakeAreaDamage(1000, hpPercent, damageType, 1);
        }
    }

    public void EndBossIfDrained(BossPart module)
    {
        if (!CanPartsDie && Hp <= 0)
            EndBoss();
    }
}
