namespace Vantorix.Game;

/// <summary>A boss's health in the form that servers send.</summary>
public sealed class SharedBossHealth
{
    public string Id { get; set; } = "";
    public float TotalHealth { get; set; }
    public List<SharedPartHealth> PartHealths { get; set; } = [];
}

// Health of bosses that many players share.
public partial class BossController
{
    public void SetWorldBossHealth(float currentHP, float totalHP)
    {
        if (currentHP <= 0 && totalHP <= 0)
            return;
        if (totalHP > 0)
        {
            Hp = totalHP;
            MaxHp = totalHP;
            IsMaxHpSet = true;
            List<BossPart> sharingModules = ChildParts.FindAll(static module => !module.HasFixedHealth);
            float sumOfShares = sharingModules.Sum(static module => module.HealthShare);
            foreach (BossPart module in sharingModules)
            {
                module.Hp = module.MaxHp = totalHP * module.HealthShare / sumOfShares;
                module.IsMaxHpSet = true;
            }
            RecalculateHealthShares();
        }
        if (currentHP > -1)
        {
            Hp = currentHP;
            ReduceAngryPhaseHealth(currentHP / totalHP);
        }
        IsHealthPreset = true;
    }

    /// <summary>
    /// Reduces the parts of angry phases to roughly the fraction of health that the whole boss has left.
    /// </summary>
    void ReduceAngryPhaseHealth(float healthFraction)
    {
        for (int phase = 0; phase < Math.Min(IsAngryInPhase.Length, PartsByPhase.Length); phase++)
        {
            if (!IsAngryInPhase[phase])
                continue;
            foreach (BossPart module in PartsByPhase[phase])
            {
                module.Hp = module.MaxHp * Math.Clamp(healthFraction * GameRandom.Range(0.9f, 1.1f), 0, 1);
                module.UpdateHealthBar();
            }
        }
    }

    public void RecalculateHealthShares()
    {
        float total = ChildParts.Sum(static module => module.Hp);
        foreach (BossPart module in ChildParts)
            module.HealthShare = module.Hp / total;
        Hp = MaxHp = total;
    }

    /// <summary>
    /// Sets the health of each part. The boss's health is their sum; <paramref name="totalHP"/> is ignored.
    /// </summary>
    public void SetHealthByPart(long totalHP, List<long> currentHP)
    {
        int count = Math.Min(ChildParts.Count, currentHP.Count);
        Hp = MaxHp = currentHP.Take(count).Sum();
        DistributeHealth(false);
        for (int i = 0; i < count; i++)
        {
            ChildParts[i].ProtectedHp = currentHP[i];
            ChildParts[i].DamageTaken = 0;
        }
        Hp = MaxHp;
        IsHealthPreset = true;
    }

    public List<long> GetDamageByPart() => [.. ChildParts.Select(static module => (long)module.DamageTaken)];

    public List<long> GetHealthByPart() => [.. ChildParts.Select(static module => (long)module.Hp)];

    public void ApplySharedHealth(SharedBossHealth data)
    {
        Hp = MaxHp = data.TotalHealth;
        DistributeHealth(false);
        foreach (SharedPartHealth part in data.PartHealths)
            PartsById[part.Id].ApplySharedPartHealth(part);
    }
}
