/*
 * Spreads health that is set for the whole boss or per part over its modules, and reads the parts'
 * state back as lists. SetHP_BossWorld splits one total by each part's share, while the Multi_
 * setters take a value per part, by position or by id. Two of the setters raise isMultiHpSet,
 * which TakeOverFrom checks on a clone to choose how it gets its health.
 */
namespace Vantorix.Game;

/// <summary>A boss's health in the form that servers send.</summary>
public sealed class MGBossData
{
    public string id { get; set; } = "";
    public float totalHP { get; set; }
    public List<MGModuleData> moduleDatas { get; set; } = [];
}

// Health of bosses that many players share.
public partial class MGBossController
{
    public void SetHP_BossWorld(float currentHP, float totalHP)
    {
        if (currentHP <= 0 && totalHP <= 0)
            return;
        if (totalHP > 0)
        {
            hp = totalHP;
            maxHp = totalHP;
            isMaxHPInitted = true;
            // Parts with a fixed maximum keep their health. Dividing by the sum of the other
            // shares hands out the full total: shares 0.2 and 0.3 of 1000 become 400 and 600.
            List<MGBaseModule> sharingModules = childModules.FindAll(static module => !module.isMaxHPFixed);
            float sumOfShares = sharingModules.Sum(static module => module.parentHealthShare);
            foreach (MGBaseModule module in sharingModules)
            {
                module.hp = module.maxHp = totalHP * module.parentHealthShare / sumOfShares;
                module.isMaxHPInitted = true;
            }
            // Fixed parts count here too, so maxHp can end above totalHP: 1000 plus a fixed part
            // of 100 gives 1100.
            DebugSetHealthShare();
        }
        // A currentHP of -1 keeps the health set above; 0 is applied as a real value.
        if (currentHP > -1)
        {
            hp = currentHP;
            ReduceAngryPhaseHealth(currentHP / totalHP);
        }
        isMultiHpSet = true;
    }

    /// <summary>
    /// Reduces the parts of angry phases to roughly the fraction of health that the whole boss has left.
    /// </summary>
    void ReduceAngryPhaseHealth(float healthFraction)
    {
        for (int phase = 0; phase < Math.Min(phaseAngry.Length, phaseObjects.Length); phase++)
        {
            if (!phaseAngry[phase])
                continue;
            foreach (MGBaseModule module in phaseObjects[phase])
            {
                // Each part rolls its own factor, so 0.5 leaves 45 to 55% of its maximum. The
                // clamp keeps 0.95 * 1.1 from exceeding maxHp.
                module.hp = module.maxHp * Math.Clamp(healthFraction * Rng.Range(0.9f, 1.1f), 0, 1);
                module.UpdateHealthBar();
            }
        }
    }

    public void DebugSetHealthShare()
    {
        float total = childModules.Sum(static module => module.hp);
        foreach (MGBaseModule module in childModules)
            module.parentHealthShare = module.hp / total;
        hp = maxHp = total;
    }

    /// <summary>
    /// Sets the health of each part. The boss's health is their sum; <paramref name="totalHP"/> is ignored.
    /// </summary>
    public void Multi_SetBossHP(long totalHP, List<long> currentHP)
    {
        int count = Math.Min(childModules.Count, currentHP.Count);
        hp = maxHp = currentHP.Take(count).Sum();
        DistributeHealth(false);
        for (int i = 0; i < count; i++)
        {
            // Matched by position, in the order that Multi_GetBossHP returns. This follows
            // DistributeHealth so that the individual values win.
            childModules[i].health = currentHP[i];
            childModules[i].damageTaken = 0;
        }
        hp = maxHp;
        isMultiHpSet = true;
    }

    public List<long> Multi_GetDamageTaken() => [.. childModules.Select(static module => (long)module.damageTaken)];

    public List<long> Multi_GetBossHP() => [.. childModules.Select(static module => (long)module.hp)];

    public void Multi_SetBossData(MGBossData data)
    {
        hp = maxHp = data.totalHP;
        DistributeHealth(false);
        // Matched by id, so the order is free, but each id must exist in allModules.
        foreach (MGModuleData part in data.moduleDatas)
            allModules[part.id].Multi_SetModuleData(part);
    }
}
