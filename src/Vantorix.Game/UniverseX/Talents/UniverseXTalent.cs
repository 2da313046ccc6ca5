namespace Vantorix.Game;

/// <summary>A talent of the tree: its place, its effect and its price.</summary>
/// <param name="AmountOrNumber">
/// Amount by which a stat rises, or the number of a skill or weapon. For weapons, use <see cref="UnlockedWeapon"/> and
/// <see cref="UpgradedWeapon"/> instead.
/// </param>
public sealed record UniverseXTalent(
    int Row,
    TalentSide Side,
    TalentAction Action,
    float AmountOrNumber,
    bool IsPaidInSapphires
)
{
    const int SapphirePrice = 10;
    const int FirstPrice = 20;
    const int PriceStep = 2;

    /// <summary>Whether it gives each run an additional skill.</summary>
    public bool IsSkillTalent => Action is TalentAction.ADD_TALENT_SKILL or TalentAction.ADD_ACTIVE_SKILL;

    /// <summary>The actions that upgrade a weapon are the last ones.</summary>
    bool IsWeaponUpgrade => Action >= TalentAction.ADD_WEAPON_ATK;

    /// <summary>
    /// Number of the weapon that the talent unlocks; 0 if there is none. The data counts these weapons from 0, unlike
    /// all others.
    /// </summary>
    public int UnlockedWeapon => Action == TalentAction.UNLOCK_WEAPON ? (int)AmountOrNumber + 1 : 0;

    /// <summary>Number of the weapon that the talent upgrades; 0 if there is none.</summary>
    public int UpgradedWeapon => IsWeaponUpgrade ? (int)AmountOrNumber : 0;

    /// <summary>
    /// The price grows with the square of the row. A run of the last chapter pays twelve times as much as one of the
    /// first, and the tree should last for the whole season.
    /// </summary>
    public (RewardType Currency, int Amount) Price =>
        IsPaidInSapphires
            ? (RewardType.X_SAPPHIRE, SapphirePrice)
            : (RewardType.X_COIN, FirstPrice + PriceStep * Row * Row);

    /// <summary>The card of the skill or weapon that the talent grants or upgrades.</summary>
    CardData? Card =>
        Action switch
        {
            TalentAction.UNLOCK_WEAPON => UniverseXSkillManager.CardOfWeapon(UnlockedWeapon),
            TalentAction.ADD_ACTIVE_SKILL => UniverseXSkillManager.CardOfTalentSkill((int)AmountOrNumber),
            _ when IsWeaponUpgrade => UniverseXSkillManager.CardOfWeapon(UpgradedWeapon),
            _ => null,
        };

    UniverseXTypes.TalentSkillId Skill => (UniverseXTypes.TalentSkillId)(int)AmountOrNumber;

    public Sprite Icon =>
        Card?.Icon
        ?? Sprite.Load(
            Action switch
            {
                TalentAction.ADD_ATK => "icons/talent-damage",
                TalentAction.ADD_HIT => "icons/target",
                TalentAction.ADD_EVADE => "icons/tech-reflection",
                TalentAction.ADD_HP => "icons/heart",
                _ => "icons/skill-" + Skill.ToString().ToLowerInvariant().Replace('_', '-'),
            }
        );

    /// <summary>Whether it grants a skill or a weapon, instead of raising a stat.</summary>
    public bool IsMajor => IsSkillTalent || Action == TalentAction.UNLOCK_WEAPON;

    /// <summary>Frame of the talent once it is learned.</summary>
    public string LearnedFrame
    {
        get
        {
            if (IsMajor)
                return "ui/node-special";
            return IsPaidInSapphires ? "ui/node-max" : "ui/node-active";
        }
    }

    public string Name =>
        Card?.Name
        ?? Localize(Action == TalentAction.ADD_TALENT_SKILL ? $"unix_talent_{Skill}" : $"unix_talent_{Action}");

    public string Effect =>
        Action == TalentAction.ADD_TALENT_SKILL
            ? Localize($"unix_talent_{Skill}_info")
            : Localize($"unix_talent_{Action}_info", AmountOrNumber, Card?.Description);
}

public enum TalentSide
{
    Right,
    Left,
    Middle,
}

public enum TalentAction
{
    ADD_ATK,
    ADD_HIT,
    ADD_EVADE,
    ADD_HP,
    ADD_TALENT_SKILL,
    ADD_ACTIVE_SKILL,
    UNLOCK_WEAPON,
    ADD_WEAPON_ATK,
    ADD_WEAPON_SPD,
    ADD_WEAPON_AOE,
    ADD_WEAPON_HIT,
}
