namespace Vantorix.Game;

/// <summary>
/// Stats of the ship in the roguelite mode. Bonuses from talents last for a season, all others for a run. Bonuses are
/// in percent.
/// </summary>
public sealed partial class UniverseXShipStats : Component
{
    public enum UniverseXShipClass
    {
        H,
        G,
        E,
        D,
        C,
        B,
        A,
        S,
        SS,
        SSS,
        SSR,
    }

    static UniverseXShipStats? instance;

    static UniverseXShipStats() => World.OnReset(static () => instance = null);

    public static UniverseXShipStats Instance =>
        instance.IsAlive() ? instance : instance = SingletonObjects.MakePersistent<UniverseXShipStats>("ShipStats");

    public event Action<int>? OnHpChange,
        OnArmorChange,
        OnSkillWaveReached,
        OnMaxHpChange;

    /// <summary>Health without any bonus.</summary>
    const int BaseHp = 5;

    /// <summary>The equipped weapon. It is stored in the save.</summary>
    public UniverseXTypes.UniverseXWeapon Weapon
    {
        get => (UniverseXTypes.UniverseXWeapon)UniverseXManager.Instance.EquippedWeapon;
        set
        {
            UniverseXManager.Instance.SetEquippedWeapon((int)value);
            UpdateStats();
        }
    }

    public UniverseXShipClass ShipClass { get; set; }

    // Bonuses of the run.
    public float RunDamageBonus;
    public float RunCooldownBonus;
    public float RunSpeedBonus;
    public float RunEffectDurationBonus;
    public float RunGoldBonus;
    public float RunRangeBonus;
    public float RunEvadeBonus;
    int runHpBonus;

    // Bonuses from the season's talents.
    public float TalentDamageBonus;
    public float TalentEffectChanceBonus;
    public float TalentEvadeBonus;
    public int TalentHpBonus;

    /// <summary>Numbers of the active skills that talents add to the cards of the run.</summary>
    public List<int> TalentActiveSkills { get; } = [];

    readonly List<UniverseXTypes.TalentSkillId> talentSkills = [];

    public int RunHpBonus
    {
        get => runHpBonus;
        set
        {
            runHpBonus = value;
            OnMaxHpChange?.Invoke(MaxHp);
        }
    }

    public int MaxHp => BaseHp + runHpBonus + TalentHpBonus;

    static UniverseXManager Mode => UniverseXManager.Instance;

    // Cached, because they are read on every hit.
    public float ShipDamage { get; private set; }
    public float WeaponDamage { get; private set; }
    public float WeaponEffectChance { get; private set; }
    public float WeaponSpeed { get; private set; }
    public float WeaponArea { get; private set; }

    public float TotalDamage => ShipDamage + WeaponDamage + TalentDamageBonus;
    public float TotalEffectChance => WeaponEffectChance + TalentEffectChanceBonus;
    public float TotalEvade => TalentEvadeBonus + RunEvadeBonus;

    protected override void Wake() => UpdateStats();

    /// <summary>Updates the cached stats after a change of the weapon, its level, or the ship's level.</summary>
    public void UpdateStats()
    {
        float Stat(WeaponStat stat) => Mode.WeaponStatOf((int)Weapon, stat);
        ShipDamage = Mode.Stats.ShipDamageByLevel.At(Mode.GetShipLevel());
        WeaponDamage = Stat(WeaponStat.Damage);
        WeaponEffectChance = Stat(WeaponStat.EffectChance);
        WeaponSpeed = Stat(WeaponStat.Speed);
        WeaponArea = Stat(WeaponStat.Area);
    }

    int reachedWave = 1;

    /// <summary>The wave that the run has reached. Listeners are only notified if it brings skill points.</summary>
    public int ReachedWave
    {
        get => reachedWave;
        set
        {
            reachedWave = value;
            if (CardsBeforeWave(value) >= 1)
                OnSkillWaveReached?.Invoke(value);
        }
    }

    /// <summary>Returns the number of cards that the player can take before a wave.</summary>
    public int CardsBeforeWave(int wave)
    {
        bool isBotWithoutCards =
            PlayerBot.Instance is { Enabled: true }
            && BalanceTestOptionsFile.Instance.Options
                is { ShouldOfferCards: false }
                    or { ShouldUseRandomCards: false };
        if (isBotWithoutCards)
            return 0;
        if (wave == 0)
            return HasTalentSkill(UniverseXTypes.TalentSkillId.STARTER_PACK) ? 1 : 0;
        return (int)Mode.Stats.CardsByWave.At(wave);
    }

    public void AddTalentSkill(UniverseXTypes.TalentSkillId skill) => talentSkills.Add(skill);

    public bool RemoveTalentSkill(UniverseXTypes.TalentSkillId skill) => talentSkills.Remove(skill);

    public bool HasTalentSkill(UniverseXTypes.TalentSkillId skill) => talentSkills.Contains(skill);

    public void ClearTalentSkills()
    {
        talentSkills.Clear();
        TalentActiveSkills.Clear();
    }

    /// <summary>
    /// Resets the ship for a new run. Sets the health directly, so that a lower value does not count as a hit.
    /// </summary>
    public void BeginRun()
    {
        ResetRunBonuses();
        CurrentHp = MaxHp;
    }

    /// <summary>
    /// Removes all bonuses of a finished run, and the skills from talents, which each run grants anew.
    /// </summary>
    public void EndRun()
    {
        ResetRunBonuses();
        ClearTalentSkills();
    }

    void ResetRunBonuses()
    {
        EndBoosters(UniverseXTypes.UniverseXBooster.Attack);
        RunDamageBonus =
            RunCooldownBonus =
            RunSpeedBonus =
            RunEffectDurationBonus =
            RunGoldBonus =
            RunRangeBonus =
            RunEvadeBonus =
                0;
        runHpBonus = 0;
        armor = 0;
        reachedWave = 1;
        IsImmortal = false;
    }
}
