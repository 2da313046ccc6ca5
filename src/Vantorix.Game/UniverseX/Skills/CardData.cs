namespace Vantorix.Game;

/// <summary>What a card shows about its skill.</summary>
public readonly record struct CardData(
    UniverseXSkillSO Skill,
    UniverseXSkill.TYPE type,
    CONSTANTS.WEAPON_NAME WeaponName = CONSTANTS.WEAPON_NAME.NONE
)
{
    string Key => "unix_" + Skill.Name;

    public Sprite Icon => Sprite.Load("icons/skill-" + Skill.Icon);

    public string Name => Localized(Key, Skill.Name);

    public string LocalizeDescription => type == UniverseXSkill.TYPE.NONE ? "" : Localized(Key + "_info", " ");

    /// <summary>Returns what changes at the given level.</summary>
    public string GetLocalizeStatDescriptions(int level) => Localized($"{Key}_{level}", " ");

    static string Localized(string key, string otherwise) =>
        LocalizationManager.Instance.GetLocalizedValueWithDefault(key, otherwise);
}
