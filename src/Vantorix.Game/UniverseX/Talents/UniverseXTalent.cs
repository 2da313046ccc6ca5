using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>A talent of the tree: its place, its effect and its price.</summary>
/// <param name="Value">
/// The amount by which a stat rises. For other talents, it is the number of <see cref="Ability"/>,
/// <see cref="UnlockedSkill"/>, <see cref="UnlockedWeapon"/> or <see cref="UpgradedWeapon"/>.
/// </param>
public sealed record UniverseXTalent(int Row, TalentSide Side, TalentAction Action, float Value, bool IsPaidInSapphires)
{
    const int SapphirePrice = 10;
    const int FirstPrice = 20;
    const int PriceStep = 2;

    /// <summary>For <see cref="TalentAction.AddTalentSkill"/>: what the ship can do in each run.</summary>
    public UniverseXTypes.TalentSkillId Ability => (UniverseXTypes.TalentSkillId)(int)Value;

    /// <summary>For <see cref="TalentAction.AddActiveSkill"/>: the number of the skill that cards can offer.</summary>
    public int UnlockedSkill => (int)Value;

    /// <summary>Number of the weapon that the talent unlocks; 0 if there is none.</summary>
    public int UnlockedWeapon => Action == TalentAction.UnlockWeapon ? (int)Value : 0;

    bool IsWeaponUpgrade =>
        Action
            is TalentAction.AddWeaponAttack
                or TalentAction.AddWeaponSpeed
                or TalentAction.AddWeaponArea
                or TalentAction.AddWeaponHitChance;

    /// <summary>Number of the weapon that the talent upgrades; 0 if there is none.</summary>
    public int UpgradedWeapon => IsWeaponUpgrade ? (int)Value : 0;

    /// <summary>
    /// The price grows with the square of the row. A run of the last chapter pays twelve times as much as one of the
    /// first, and the tree should last for the whole season.
    /// </summary>
    public (RewardType Currency, int Amount) Price =>
        IsPaidInSapphires
            ? (RewardType.UniverseXSapphire, SapphirePrice)
            : (RewardType.UniverseXCoin, FirstPrice + PriceStep * Row * Row);

    /// <summary>The card of the active skill or weapon that the talent unlocks or upgrades, if it does.</summary>
    CardData? Card =>
        Action switch
        {
            TalentAction.UnlockWeapon => UniverseXSkillManager.GetWeaponCard(UnlockedWeapon),
            TalentAction.AddActiveSkill => UniverseXSkillManager.GetUnlockableSkillCard(UnlockedSkill),
            _ when IsWeaponUpgrade => UniverseXSkillManager.GetWeaponCard(UpgradedWeapon),
            _ => null,
        };

    public Sprite Icon =>
        Card?.Icon
        ?? Sprite.Load(
            Action switch
            {
                TalentAction.AddAttack => "icons/talent-damage",
                TalentAction.AddEffectChance => "icons/target",
                TalentAction.AddEvasion => "icons/tech-reflection",
                TalentAction.AddHealth => "icons/heart",
                _ => "icons/skill-" + StoredNames.Get(Ability).ToLowerInvariant().Replace('_', '-'),
            }
        );

    /// <summary>Whether it grants an ability, a skill or a weapon, instead of raising a stat.</summary>
    public bool IsMajor =>
        Action is TalentAction.AddTalentSkill or TalentAction.AddActiveSkill or TalentAction.UnlockWeapon;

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
            Action == TalentAction.AddTalentSkill ? $"universe_x_talent_{Ability}" : $"universe_x_talent_{Action}"
        );

    public string Effect =>
        Action == TalentAction.AddTalentSkill
            ? Localize($"universe_x_talent_{Ability}_about")
            : Localize($"universe_x_talent_{Action}_about", FormatNumber(Value, "#,0.#"), Card?.Description);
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

    /// <summary>The ship has an ability in each run, such as surviving a deadly hit.</summary>
    [JsonStringEnumMemberName("ADD_TALENT_SKILL")]
    AddTalentSkill,

    /// <summary>The cards of each run can offer one more active skill.</summary>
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
