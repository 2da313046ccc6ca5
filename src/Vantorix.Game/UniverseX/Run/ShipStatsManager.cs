namespace Vantorix.Game;

/// <summary>
/// The numbers of the ship in the roguelite mode. Talents last for a season, all other bonuses for a run. Bonuses are percent.
/// </summary>
public sealed partial class ShipStatsManager : Component
{
    public enum SHIP_CLASS { H, G, E, D, C, B, A, S, SS, SSS, SSR }

    static ShipStatsManager? instance;

    static ShipStatsManager() => World.OnReset(static () => instance = null);

    public static ShipStatsManager Instance => instance.IsAlive() ? instance : instance = SingletonObjects.MakePersistent<ShipStatsManager>("ShipStats");

    public event Action<int>? _OnHpChange, _OnArmorChange, _OnLevelChange, _OnMaxHPChange;

    /// <summary>Before any bonus.</summary>
    const int BaseHp = 5;

    /// <summary>The weapon in use, which is stored.</summary>
    public CONSTANTS.WEAPON_NAME Weapon
    {
        get => (CONSTANTS.WEAPON_NAME)UniverseXManager.Instance.EquipWeapon;
        set
        {
            UniverseXManager.Instance.SetEquipWeapon((int)value);
            TakeStats();
        }
    }

    public SHIP_CLASS ShipClass { get; set; }

    // Of the run.
    public float BonusDamage, BonusCoolDown, BonusSpeed, BonusEffectTime, BonusGold, BonusRange, BonusEvade;
    int bonusMaxHp;

    // Of the season.
    public float TalentATKBonus, TalentHITBonus, TalentEVADEBonus;
    public int TalentHPBonus;

    /// <summary>By number: what talents add to the skills that can be drawn.</summary>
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

    // Every hit asks for these, so they are worked out once.
    public float ShipATK { get; private set; }
    public float WeaponATK { get; private set; }
    public float WeaponHIT { get; private set; }
    public float WeaponSPD { get; private set; }
    public float WeaponAOE { get; private set; }

    public float TotalATK => ShipATK + WeaponATK + TalentATKBonus;
    public float TotalHIT => WeaponHIT + TalentHITBonus;
    public float TotalEvade => TalentEVADEBonus + BonusEvade;

    protected override void Wake() => TakeStats();

    /// <summary>After a change of the weapon, its level, or the ship's.</summary>
    public void TakeStats()
    {
        float Stat(int number) => Mode.GetWeaponStats((int)Weapon, number);
        ShipATK = Mode.StaticData.shipPower.At(Mode.GetShipLevel());
        (WeaponATK, WeaponHIT, WeaponSPD, WeaponAOE) = (Stat(0), Stat(1), Stat(2), Stat(3));
    }

    int level = 1;

    /// <summary>The wave up to which the run has come. One that brings skill points is told.</summary>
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

    /// <summary>How many cards may be taken before that wave.</summary>
    public int GetWaveSkillPoint(int wave)
    {
        if (MGPlayerAI.instance is { Enabled: true } && UniverseXAutoTestConfig.Instance.cfg is { spawnSkill: false } or { randomSkill: false })
            return 0;
        return wave == 0 ? IsHaveTalentSkill(CONSTANTS.TALENT_SKILL.STARTER_PACK) ? 1 : 0 : (int)Mode.StaticData.skillPoint.At(wave);
    }

    public void AddTalentSkill(CONSTANTS.TALENT_SKILL skill) => talentSkills.Add(skill);

    public bool RemoveTalentSkill(CONSTANTS.TALENT_SKILL skill) => talentSkills.Remove(skill);

    public bool IsHaveTalentSkill(CONSTANTS.TALENT_SKILL skill) => talentSkills.Contains(skill);

    public void ForgetTalentSkills()
    {
        talentSkills.Clear();
        TalentActiveSkill.Clear();
    }

    /// <summary>A fresh ship: whatever the last one had lost or gained is no hit.</summary>
    public void BeginRun()
    {
        ForgetRun();
        hp = MaxHp;
    }

    /// <summary>What talents gave to one run is used up, and at home the ship shows what the next one begins with.</summary>
    public void OnReleaseGame()
    {
        ForgetRun();
        ForgetTalentSkills();
    }

    void ForgetRun()
    {
        ReleaseBooster(CONSTANTS.BOOSTER.ATTACK);
        BonusDamage = BonusCoolDown = BonusSpeed = BonusEffectTime = BonusGold = BonusRange = BonusEvade = 0;
        (bonusMaxHp, armor, level, IsUndying) = (0, 0, 1, false);
    }
}
