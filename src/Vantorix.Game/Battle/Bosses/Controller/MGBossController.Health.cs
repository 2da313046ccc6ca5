namespace Vantorix.Game;

// One boss, one health: the sum of its parts'.
public partial class MGBossController
{
    /// <summary>When not, hits on parts only wear the whole boss down, and it dies as one.</summary>
    public bool modulesCanDie = true;

    /// <summary>Those without which it is nothing die all the same.</summary>
    public bool criticalCanDie;

    /// <summary>When not, parts heal by a hundredth only.</summary>
    public bool canHeal = true;

    /// <summary>Health that it has more than its setting says.</summary>
    public float hpMult = MGBOSS_HP_MULT;
    public bool noExtraHpMult;
    public float healthMult = 1;

    /// <summary>Its health came from outside, and stays.</summary>
    public bool isMultiHpSet;

    /// <summary>Its parts have borne the hit already.</summary>
    protected override float Bear(float loss, DamageType dmgType) => loss * LevelManager.Weariness;

    /// <summary>What he would have for one ship, when his health is there for many.</summary>
    internal Func<float>? healthForOne;

    /// <summary>Health for a helper that is to last as long as this part of the boss.</summary>
    public float HelperHealth(float share) => share * (healthForOne?.Invoke() ?? maxHp) * (endurance?.Weight ?? 1);

    public bool canTakeDamage
    {
        get => enableDamage;
        set
        {
            enableDamage = value;
            childModules.ForEach(module => module.enableDamage = value);
        }
    }

    void ShareHealth()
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

    /// <summary>Gives each part its share; those with a fixed health only when forced.</summary>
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

    /// <summary>0 applies the present one again.</summary>
    public void SetHPMult(float mult)
    {
        if (mult > 0)
            healthMult = mult;
        foreach (MGBaseModule module in childModules)
            module.SetHealthMult(healthMult);
        if (childModules.Count > 0)
            (hp, maxHp) = (childModules.Sum(static module => module.hp), childModules.Sum(static module => module.maxHp));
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

    /// <summary>Every living part loses that share of its health, in a hundred.</summary>
    public void TakeDamageByBomb(float hpPercent, DamageType kind = DamageType.Bomb)
    {
        foreach (MGBaseModule module in childModules.ToArray())
        {
            if (module.IsAlive() && module.hp > 0 && !module.isDead)
                module.TakeDamageByLaser(1000, hpPercent, kind, 1);
        }
    }

    public void OnModuleGetHit(MGBaseModule module)
    {
        if (!modulesCanDie && hp <= 0)
            BossDes();
    }
}
