namespace Vantorix.Game;

/// <summary>
/// Stats of the ship in the roguelite mode. Bonuses from talents last for a season, all others for a run. Bonuses are
/// in percent.
/// </summary>
public sealed partial class ShipStatsManager : Component
{
    public enum SHIP_CLASS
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

    static ShipStatsManager? instance;

    static ShipStatsManager() => World.OnReset(static () => instance = null);

    public static ShipStatsManager Instance =>
        instance.IsAlive() ? instance : instance = SingletonObjects.MakePersistent<ShipStatsManager>("ShipStats");

    public event Action<int>? _OnHpChange,
        _OnArmorChange,
        _OnLevelChange,
        _OnMaxHPChange;

    /// <summary>Health without any bonus.</summary>
    const int BaseHp = 5;

    /// <summary>The equipped weapon. It is stored in the save.</summary>
    public CONSTANTS.WEAPON_NAME Weapon
    {
        get => (CONSTANTS.WEAPON_NAME)UniverseXManager.Instance.EquipWeapon;
        set
        {
            UniverseXManager.Instance.SetEquipWeapon((int)value);
            UpdateStats();
        }
    }

    public SHIP_CLASS ShipClass { get; set; }

    // Bonuses of the run.
    public float BonusDamage;
    public float BonusCoolDown;
    public float BonusSpeed;
    public float BonusEffectTime;
    public float BonusGold;
    public float BonusRange;
    public float BonusEvade;
    int bonusMaxHp;

    // Bonuses from the season's talents.
    public float TalentATKBonus;
    public float TalentHITBonus;
    public float TalentEVADEBonus;
    public int TalentHPBonus;

    /// <summary>Numbers of the active skills that talents add to the cards of the run.</summary>
    public List<int> TalentActiveSkill { get; } = [];

    readonly List<CONSTANTS.TALENT_SKILL> talentSkills = [];

    public int BonusMaxHp
    {
        get => bonusMaxHp;
        set
        {
            bonusMaxHp = value;
            _OnMaxHPChange?.Invoke(MaxHp);
        }
    }

    public int MaxHp => BaseHp + bonusMaxHp + TalentHPBonus;

    static UniverseXManager Mode => UniverseXManager.Instance;

    // Cached, because they are read on every hit.
    public float ShipATK { get; private set; }
    public float WeaponATK { get; private set; }
    public float WeaponHIT { get; private set; }
    public float WeaponSPD { get; private set; }
    public float WeaponAOE { get; private set; }

    public float TotalATK => ShipATK + WeaponATK + TalentATKBonus;
    public float TotalHIT => WeaponHIT + TalentHITBonus;
    public float TotalEvade => TalentEVADEBonus + BonusEvade;

    protected override void Wake() => UpdateStats();

    /// <summary>Updates the cached stats after a change of the weapon, its level, or the ship's level.</summary>
    public void UpdateStats()
    {
        float Stat(WeaponStat stat) => Mode.GetWeaponStats((int)Weapon, stat);
        ShipATK = Mode.StaticData.shipPower.At(Mode.GetShipLevel());
        WeaponATK = Stat(WeaponStat.Attack);
        WeaponHIT = Stat(WeaponStat.Hit);
        WeaponSPD = Stat(WeaponStat.Speed);
        WeaponAOE = Stat(WeaponStat.Area);
    }

    int level = 1;

    /// <summary>The wave that the run has reached. Listeners are only notified if it brings skill points.</summary>
    public int Level
    {
        get => level;
        set
        {
            level = value;
            if (GetWaveSkillPoint(value) >= 1)
                _OnLevelChange?.Invoke(value);
        }
    }

    /// <summary>Returns the number of cards that the player can take before a wave.</summary>
    public int GetWaveSkillPoint(int wave)
    {
        bool isBotWithoutCards =
            MGPlayerAI.instance is { Enabled: true }
            && UniverseXAutoTestConfig.Instance.cfg is { spawnSkill: false } or { randomSkill: false };
        if (isBotWithoutCards)
            return 0;
        if (wave == 0)
            return IsHaveTalentSkill(CONSTANTS.TALENT_SKILL.STARTER_PACK) ? 1 : 0;
        return (int)Mode.StaticData.skillPoint.At(wave);
    }

    public void AddTalentSkill(CONSTANTS.TALENT_SKILL skill) => talentSkills.Add(skill);

    public bool RemoveTalentSkill(CONSTANTS.TALENT_SKILL skill) => talentSkills.Remove(skill);

    public bool IsHaveTalentSkill(CONSTANTS.TALENT_SKILL skill) => talentSkills.Contains(skill);

    public void ClearTalentSkills()
    {
        talentSkills.Clear();
        TalentActiveSkill.Clear();
    }

    /// <summary>
    /// Resets the ship for a new run. Sets the health directly, so that a lower value does not count as a hit.
    /// </summary>
    public void BeginRun()
    {
        ResetRun();
        hp = MaxHp;
    }

    /// <summary>
    /// Removes all bonuses of a finished run, and the skills from talents, which each run grants anew.
    /// </summary>
    public void OnReleaseGame()
    {
        ResetRun();
        ClearTalentSkills();
    }

    void ResetRun()
    {
        ReleaseBooster(CONSTANTS.BOOSTER.ATTACK);
        BonusDamage = BonusCoolDown = BonusSpeed = BonusEffectTime = BonusGold = BonusRange = BonusEvade = 0;
        bonusMaxHp = 0;
        armor = 0;
        level = 1;
        IsUndying = false;
    }
}
