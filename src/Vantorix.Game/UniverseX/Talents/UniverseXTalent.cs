using System.Text.Json.Serialization;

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
    public bool IsSkillTalent => Action is TalentAction.AddTalentSkill or TalentAction.AddActiveSkill;

    /// <summary>The actions that upgrade a weapon are the last ones.</summary>
    bool IsWeaponUpgrade => Action >= TalentAction.AddWeaponAttack;

    /// <summary>Number of the weapon that the talent unlocks; 0 if there is none.</summary>
    public int UnlockedWeapon => Action == TalentAction.UnlockWeapon ? (int)AmountOrNumber : 0;

    /// <summary>Number of the weapon that the talent upgrades; 0 if there is none.</summary>
    public int UpgradedWeapon => IsWeaponUpgrade ? (int)AmountOrNumber : 0;

    /// <summary>
    /// The price grows with the square of the row. A run of the last chapter pays twelve times as much as one of the
    /// first, and the tree should last for the whole season.
    /// </summary>
    public (RewardType Currency, int Amount) Price =>
        IsPaidInSapphires
            ? (RewardType.UniverseXSapphire, SapphirePrice)
            : (RewardType.UniverseXCoin, FirstPrice + PriceStep * Row * Row);

    /// <summary>The card of the skill or weapon that the talent grants or upgrades.</summary>
    CardData? Card =>
        Action switch
        {
            TalentAction.UnlockWeapon => UniverseXSkillManager.GetWeaponCard(UnlockedWeapon),
            TalentAction.AddActiveSkill => UniverseXSkillManager.GetTalentSkillCard((int)AmountOrNumber),
            _ when IsWeaponUpgrade => UniverseXSkillManager.GetWeaponCard(UpgradedWeapon),
            _ => null,
        };

    UniverseXTypes.TalentSkillId Skill => (UniverseXTypes.TalentSkillId)(int)AmountOrNumber;

    public Sprite Icon =>
        Card?.Icon
        ?? Sprite.Load(
            Action switch
            {
                TalentAction.AddAttack => "icons/talent-damage",
                TalentAction.AddEffectChance => "icons/target",
                TalentAction.AddEvasion => "icons/tech-reflection",
                TalentAction.AddHealth => "icons/heart",
                _ => "icons/skill-" + StoredNames.Get(Skill).ToLowerInvariant().Replace('_', '-'),
            }
        );

    /// <summary>Whether it grants a skill or a weapon, instead of raising a stat.</summary>
    public bool IsMajor => IsSkillTalent || Action == TalentAction.UnlockWeapon;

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
        ?? Localize(
            Action == TalentAction.AddTalentSkill
                ? $"unix_talent_{StoredNames.Get(Skill)}"
                : $"unix_talent_{StoredNames.Get(Action)}"
        );

    public string Effect =>
        Action == TalentAction.AddTalentSkill
            ? Localize($"unix_talent_{StoredNames.Get(Skill)}_info")
            : Localize($"unix_talent_{StoredNames.Get(Action)}_info", AmountOrNumber, Card?.Description);
}

public enum TalentSide
{
    Right,
    Left,
    Middle,
}

public enum TalentAction
{
    [JsonStringEnumMemberName("ADD_ATK")]
    AddAttack,

    [JsonStringEnumMemberName("ADD_HIT")]
    AddEffectChance,

    [JsonStringEnumMemberName("ADD_EVADE")]
    AddEvasion,

    [JsonStringEnumMemberName("ADD_HP")]
    AddHealth,

    [JsonStringEnumMemberName("ADD_TALENT_SKILL")]
    AddTalentSkill,

    [JsonStringEnumMemberName("ADD_ACTIVE_SKILL")]
    AddActiveSkill,

    [JsonStringEnumMemberName("UNLOCK_WEAPON")]
    UnlockWeapon,

    [JsonStringEnumMemberName("ADD_WEAPON_ATK")]
    AddWeaponAttack,

    [JsonStringEnumMemberName("ADD_WEAPON_SPD")]
    AddWeaponSpeed,

    [JsonStringEnumMemberName("ADD_WEAPON_AOE")]
    AddWeaponArea,

    [JsonStringEnumMemberName("ADD_WEAPON_HIT")]
    AddWeaponHitChance,
}
