namespace Vantorix.Game;

/// <summary>A talent of the tree: its place, its effect and its price.</summary>
/// <param name="StatNum">
/// Amount by which a stat rises, or the number of a skill or weapon. Weapons are counted from 0 where they are
/// unlocked, and from 1 where they are upgraded.
/// </param>
public sealed record UniverseXTalentSO(
    int Row,
    TALENT_SIDE Side,
    TALENT_ACTION Action,
    float StatNum,
    bool CostsSapphires
)
{
    const int SapphirePrice = 10;
    const int FirstPrice = 20;
    const int PriceStep = 2;

    /// <summary>Whether it gives each run an additional skill.</summary>
    public bool isSpecial => Action is TALENT_ACTION.ADD_TALENT_SKILL or TALENT_ACTION.ADD_ACTIVE_SKILL;

    /// <summary>Number of the weapon that the talent upgrades; 0 if there is none.</summary>
    public int WeaponID => Action >= TALENT_ACTION.ADD_WEAPON_ATK ? (int)StatNum : 0;

    /// <summary>
    /// The price grows with the square of the row. A run of the last chapter pays twelve times as much as one of the
    /// first, and the tree should last for the whole season.
    /// </summary>
    public (TypeRewardAll Currency, int Amount) Price =>
        CostsSapphires
            ? (TypeRewardAll.X_SAPPHIRE, SapphirePrice)
            : (TypeRewardAll.X_COIN, FirstPrice + PriceStep * Row * Row);

    CardData? Card =>
        Action switch
        {
            TALENT_ACTION.UNLOCK_WEAPON => UniverseXCallSkill.CardOfWeapon((int)StatNum + 1),
            TALENT_ACTION.ADD_ACTIVE_SKILL => UniverseXCallSkill.CardOfTalentActive((int)StatNum),
            >= TALENT_ACTION.ADD_WEAPON_ATK => UniverseXCallSkill.CardOfWeapon(WeaponID),
            _ => null,
        };

    CONSTANTS.TALENT_SKILL Skill => (CONSTANTS.TALENT_SKILL)(int)StatNum;

    public Sprite Icon =>
        Card?.Icon
        ?? Sprite.Load(
            Action switch
            {
                TALENT_ACTION.ADD_ATK => "icons/talent-damage",
                TALENT_ACTION.ADD_HIT => "icons/target",
                TALENT_ACTION.ADD_EVADE => "icons/tech-reflection",
                TALENT_ACTION.ADD_HP => "icons/heart",
                _ => "icons/skill-" + Skill.ToString().ToLowerInvariant().Replace('_', '-'),
            }
        );

    /// <summary>Whether it grants a skill or a weapon, instead of raising a stat.</summary>
    public bool IsMajor => isSpecial || Action == TALENT_ACTION.UNLOCK_WEAPON;

    /// <summary>Frame of the talent once it is bought.</summary>
    public string NodeSprite
    {
        get
        {
            if (IsMajor)
                return "ui/node-special";
            return CostsSapphires ? "ui/node-max" : "ui/node-active";
        }
    }

    public string Name =>
        Card?.Name
        ?? Localize(Action == TALENT_ACTION.ADD_TALENT_SKILL ? $"unix_talent_{Skill}" : $"unix_talent_{Action}");

    public string Effect =>
        Action == TALENT_ACTION.ADD_TALENT_SKILL
            ? Localize($"unix_talent_{Skill}_info")
            : Localize($"unix_talent_{Action}_info", StatNum, Card?.LocalizeDescription);
}

public enum TALENT_SIDE
{
    Right,
    Left,
    Middle,
}

public enum TALENT_ACTION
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
