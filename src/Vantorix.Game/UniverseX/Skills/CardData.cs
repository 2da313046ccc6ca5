/*
 * Derives a card's texts and icon from the skill's data when they are read. A skill named "laser"
 * uses the keys "universe_x_skill_laser", the same with "_about", and with "_3" for level 3.
 */
namespace Vantorix.Game;

/// <summary>What a card shows about its skill.</summary>
public readonly record struct CardData(
    UniverseXSkillData Skill,
    UniverseXSkill.SkillCategory Category,
    UniverseXTypes.WeaponId Weapon = UniverseXTypes.WeaponId.None
)
{
    string TextKey => "universe_x_skill_" + Skill.Name;

    public Sprite Icon => Sprite.Load(GetIconPath(Skill));

    public static string GetIconPath(UniverseXSkillData skill) => "icons/skill-" + skill.IconName;

    /// <summary>
    /// Without a translation, the card shows the raw skill name, while the other texts become a
    /// single space.
    /// </summary>
    public string Name => LocalizeOrDefault(TextKey, Skill.Name);

    public string Description =>
        Category == UniverseXSkill.SkillCategory.None ? "" : LocalizeOrDefault(TextKey + "_about", " ");

    /// <summary>Returns what changes at the given level.</summary>
    public string GetUpgradeDescription(int level) => LocalizeOrDefault($"{TextKey}_{level}", " ");

    static string LocalizeOrDefault(string key, string defaultText) =>
        LocalizationManager.Instance.GetTextOrDefault(key, defaultText);
}
