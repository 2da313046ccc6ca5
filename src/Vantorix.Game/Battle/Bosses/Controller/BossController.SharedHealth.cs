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
    /// <summary>
    /// Sets the health of the world boss. Without a total, only the current health changes; -1 keeps that as well.
    /// </summary>
    public void SetWorldBossHealth(float currentHp, float totalHp)
    {
        if (currentHp <= 0 && totalHp <= 0)
            return;
        if (totalHp > 0)
        {
            Hp = totalHp;
            MaxHp = totalHp;
            IsMaxHpSet = true;
            List<BossPart> sharingParts = ChildParts.FindAll(static part => !part.HasFixedHealth);
            float sumOfShares = sharingParts.Sum(static part => part.HealthShare);
            foreach (BossPart part in sharingParts)
            {
                part.Hp = part.MaxHp = totalHp * part.HealthShare / sumOfShares;
                part.IsMaxHpSet = true;
            }
            RecalculateHealthShares();
        }
        if (currentHp > -1)
        {
            Hp = currentHp;
            ReduceAngryPhaseHealth(currentHp / totalHp);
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
            foreach (BossPart part in PartsByPhase[phase])
            {
                part.Hp = part.MaxHp * Math.Clamp(healthFraction * GameRandom.Range(0.9f, 1.1f), 0, 1);
                part.UpdateHealthBar();
            }
        }
    }

    /// <summary>Sets the share of each part to the health that it has now.</summary>
    public void RecalculateHealthShares()
    {
        float total = ChildParts.Sum(static part => part.Hp);
        foreach (BossPart part in ChildParts)
            part.HealthShare = part.Hp / total;
        Hp = MaxHp = total;
    }

    /// <summary>
    /// Sets the health of each part. The boss's health is their sum; <paramref name="totalHp"/> is ignored.
    /// </summary>
    public void SetHealthByPart(long totalHp, List<long> partHps)
    {
        int count = Math.Min(ChildParts.Count, partHps.Count);
        Hp = MaxHp = partHps.Take(count).Sum();
        DistributeHealth(forced: false);
        for (int i = 0; i < count; i++)
        {
            ChildParts[i].ProtectedHp = partHps[i];
            ChildParts[i].DamageTaken = 0;
        }
        Hp = MaxHp;
        IsHealthPreset = true;
    }

    public List<long> GetDamageByPart() => [.. ChildParts.Select(static part => (long)part.DamageTaken)];

    public List<long> GetHealthByPart() => [.. ChildParts.Select(static part => (long)part.Hp)];

    public void ApplySharedHealth(SharedBossHealth health)
    {
        Hp = MaxHp = health.TotalHealth;
        DistributeHealth(forced: false);
        foreach (SharedPartHealth partHealth in health.PartHealths)
            PartsById[partHealth.Id].ApplySharedPartHealth(partHealth);
    }
}
