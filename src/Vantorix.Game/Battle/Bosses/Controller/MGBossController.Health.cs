namespace Vantorix.Game;

// The health of a boss, which is the sum of its parts' health.
public partial class MGBossController
{
    /// <summary>
    /// Whether parts can be destroyed one by one. If not, hits on them only drain the boss, which dies as a whole.
    /// </summary>
    public bool modulesCanDie = true;

    /// <summary>Whether critical parts can be destroyed even if <see cref="modulesCanDie"/> is false.</summary>
    public bool criticalCanDie;

    /// <summary>Whether parts heal normally. If not, they receive only a hundredth of any healing.</summary>
    public bool canHeal = true;

    /// <summary>Factor on the configured health.</summary>
    public float hpMult = MGBOSS_HP_MULT;
    public bool noExtraHpMult;
    public float healthMult = 1;

    /// <summary>Whether the health was set from outside, in which case it is not calculated again.</summary>
    public bool isMultiHpSet;

    /// <summary>Leaves out the boss's endurance, which has already scaled the damage of hits on the parts.</summary>
    protected override float ScaleDamage(float loss, DamageType dmgType) => loss * LevelManager.LateDamageFactor;

    /// <summary>
    /// Returns the health that the boss would have against a single ship; null unless its health pool is shared by many
    /// players.
    /// </summary>
    internal Func<float>? soloHealth;

    /// <summary>Returns the health for a helper that should last as long as the given share of the boss.</summary>
    public float HelperHealth(float share) => share * (soloHealth?.Invoke() ?? maxHp) * (endurance?.DamageDivisor ?? 1);

    public bool canTakeDamage
    {
        get => enableDamage;
        set
        {
            enableDamage = value;
            childModules.ForEach(module => module.enableDamage = value);
        }
    }

    void InitHealth()
    {
        if (!isMultiHpSet)
        {
            if (!modulesCanDie || noExtraHpMult)
                hpMult = 1;
            hp = maxHp = hpMult * hp;
            DistributeHealth(false);
        }
        SetHPMult(0);
    }

    /// <summary>
    /// Gives each part its share of the boss's health. Parts with a fixed health are skipped unless <paramref
    /// name="forced"/> is true.
    /// </summary>
    public void DistributeHealth(bool forced)
    {
        MGDebug.Log("bosses", "DISTRIBUTE HEALTH; forced: " + forced);
        maxHp = hp;
        foreach (MGBaseModule module in childModules)
        {
            if (module.parentHealthShare <= 0 || (module.isMaxHPFixed && !forced))
                continue;
            module.hp = module.maxHp = module.parentHealthShare * hp;
            MGDebug.Log("bosses", $"Distribute health: {module.Name}: {module.hp}");
        }
    }

    /// <summary>Sets the health factor of all parts; 0 applies the current one again.</summary>
    public void SetHPMult(float mult)
    {
        if (mult > 0)
            healthMult = mult;
        foreach (MGBaseModule module in childModules)
            module.SetHealthMult(healthMult);
        if (childModules.Count > 0)
        {
            hp = childModules.Sum(static module => module.hp);
            maxHp = childModules.Sum(static module => module.maxHp);
        }
        foreach (MGSpawner spawner in GetAllInChildren<MGSpawner>(inactive: true))
            spawner.healthMult = healthMult;
    }

    public override void SetHp(float val)
    {
        hp = maxHp = modulesCanDie ? val * hpMult : val;
        DistributeHealth(false);
        isMultiHpSet = true;
    }

    public void SetDmgTakenMult(float mult) => childModules.ForEach(module => module.dmgRecvMult = mult);

    /// <summary>Takes the given percentage of its health from every living part.</summary>
    public void TakeDamageByBomb(float hpPercent, DamageType damageType = DamageType.Bomb)
    {
        foreach (MGBaseModule module in childModules.ToArray())
        {
            if (module.IsAlive() && module.hp > 0 && !module.isDead)
                module.TakeDamageByLaser(1000, hpPercent, damageType, 1);
        }
    }

    public void OnModuleGetHit(MGBaseModule module)
    {
        if (!modulesCanDie && hp <= 0)
            BossDes();
    }
}
