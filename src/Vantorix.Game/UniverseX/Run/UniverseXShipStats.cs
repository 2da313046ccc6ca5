namespace Vantorix.Game;

/// <summary>
/// Stats of the ship in the roguelite mode. Bonuses from talents last for a season, all others for a run.
/// </summary>
public sealed partial class UniverseXShipStats : Component
{
    static UniverseXShipStats? instance;

    static UniverseXShipStats() => World.OnReset(static () => instance = null);

    public static UniverseXShipStats Instance =>
        instance.Exists() ? instance : instance = SingletonObjects.CreatePersistent<UniverseXShipStats>("ShipStats");

    /// <summary>Health without any bonus.</summary>
    const int BaseHealth = 5;

    public event Action<int>? OnHealthChange;
    public event Action<int>? OnMaxHealthChange;
    public event Action<int>? OnArmorChange;

    static UniverseXManager Mode => UniverseXManager.Instance;

    /// <summary>The equipped weapon. It is stored in the save.</summary>
    public UniverseXTypes.WeaponId Weapon
    {
        get => (UniverseXTypes.WeaponId)UniverseXManager.Instance.Weapons.Equipped;
        set
        {
            UniverseXManager.Instance.Weapons.SetEquipped((int)value);
            UpdateStats();
        }
    }

    /// <summary>Decides which parts the ship has. It only changes its look.</summary>
    public UniverseXTypes.ShipClass ShipClass { get; set; }

    // Bonuses of the run.
    public float RunDamageBonusPercent;
    public float RunCooldownReductionPercent;
    public float RunSpeedBonusPercent;
    public float RunEffectDurationBonusPercent;
    public float RunCoinBonusPercent;
    public float RunRangeBonusPercent;
    public float RunEvadePercent;
    int runHealthBonus;

    // Bonuses from the season's talents. The damage is added to that of the ship and the weapon.
    public float TalentDamage;
    public float TalentEffectChancePercent;
    public float TalentEvadePercent;
    public int TalentHealthBonus;

    /// <summary>Numbers of the active skills that cards can offer because of a talent.</summary>
    public List<int> UnlockedActiveSkills { get; } = [];

    /// <summary>Skills that talents give the ship in each run, such as surviving a deadly hit.</summary>
    readonly List<UniverseXTypes.TalentSkillId> talentSkills = [];

    public int RunHealthBonus
    {
        get => runHealthBonus;
        set
        {
            runHealthBonus = value;
            OnMaxHealthChange?.Invoke(MaxHealth);
        }
    }

    public int MaxHealth => BaseHealth + runHealthBonus + TalentHealthBonus;

    // These are read at every hit, so they are only calculated when something has changed.
    public float ShipDamage { get; private set; }
    public float WeaponDamage { get; private set; }
    public float WeaponEffectChancePercent { get; private set; }
    public float WeaponSpeedBonusPercent { get; private set; }
    public float WeaponAreaBonusPercent { get; private set; }

    public float TotalDamage => ShipDamage + WeaponDamage + TalentDamage;
    public float TotalEffectChancePercent => WeaponEffectChancePercent + TalentEffectChancePercent;
    public float TotalEvadePercent => TalentEvadePercent + RunEvadePercent;

    protected override void Wake() => UpdateStats();

    /// <summary>Called after a change of the weapon, its level, or the ship's level.</summary>
    public void UpdateStats()
    {
        float GetStat(WeaponStat stat) => Mode.Weapons.GetStat((int)Weapon, stat);
        ShipDamage = Mode.Stats.ShipDamageByLevel.Evaluate(Mode.Weapons.GetShipLevel());
        WeaponDamage = GetStat(WeaponStat.Damage);
        WeaponEffectChancePercent = GetStat(WeaponStat.EffectChance);
        WeaponSpeedBonusPercent = GetStat(WeaponStat.Speed);
        WeaponAreaBonusPercent = GetStat(WeaponStat.Area);
    }

    /// <summary>The latest wave after which the player could take cards.</summary>
    public int ReachedWave { get; set; } = 1;

    /// <summary>Returns the number of cards that the player can take after a wave.</summary>
    /// <param name="wave">0 stands for the start of the run.</param>
    public int GetCardCount(int wave)
    {
        if (IsBotWithoutCards)
            return 0;
        if (wave == 0)
            return HasTalentSkill(UniverseXTypes.TalentSkillId.StarterPack) ? 1 : 0;
        return (int)Mode.Stats.CardsByWave.Evaluate(wave);
    }

    /// <summary>Whether a balance test lets the bot fly without cards.</summary>
    static bool IsBotWithoutCards
    {
        get
        {
            if (PlayerBot.Instance is not { Enabled: true })
                return false;
            BalanceTestOptions options = BalanceTestOptionsFile.Instance.Options;
            return !options.ShouldOfferCards || !options.ShouldUseRandomCards;
        }
    }

    public void AddTalentSkill(UniverseXTypes.TalentSkillId skill) => talentSkills.Add(skill);

    /// <summary>Uses up a skill that works once in a run. Returns false if the ship does not have it.</summary>
    public bool TryConsumeTalentSkill(UniverseXTypes.TalentSkillId skill) => talentSkills.Remove(skill);

    public bool HasTalentSkill(UniverseXTypes.TalentSkillId skill) => talentSkills.Contains(skill);

    public void ClearTalentSkills()
    {
        talentSkills.Clear();
        UnlockedActiveSkills.Clear();
    }

    public void BeginRun()
    {
        ResetRunBonuses();
        // This is not a hit, even if the value is lower than before.
        CurrentHealth = MaxHealth;
    }

    /// <summary>Removes all bonuses of the run, and the skills from talents. The next run gets those again.</summary>
    public void EndRun()
    {
        ResetRunBonuses();
        ClearTalentSkills();
    }

    void ResetRunBonuses()
    {
        EndAllBoosts();
        RunDamageBonusPercent = 0;
        RunCooldownReductionPercent = 0;
        RunSpeedBonusPercent = 0;
        RunEffectDurationBonusPercent = 0;
        RunCoinBonusPercent = 0;
        RunRangeBonusPercent = 0;
        RunEvadePercent = 0;
        runHealthBonus = 0;
        armor = 0;
        ReachedWave = 1;
        IsImmortal = false;
    }
}
