/*
 * Reads the skills afresh each time the component is enabled and lays them out as weapon, active
 * skills, passive skills; without a skill manager, the list is empty.
 */
namespace Vantorix.Game;

/// <summary>Shows the ship's skills and their levels on the pause screen.</summary>
public sealed class UniverseXPauseView : Component
{
    public Image[] SkillIcons = [];

    protected override void OnEnable()
    {
        UniverseXSkill[] skills = UniverseXSkillManager.Instance is { } manager
            ? [manager.Weapon, .. manager.PlayerActiveSkills, .. manager.PlayerPassiveSkills]
            : [];
        // The number of icons limits what is shown; those without a skill are deactivated.
        for (int i = 0; i < SkillIcons.Length; i++)
        {
            SkillIcons[i].GameObject.SetActive(i < skills.Length);
            if (i >= skills.Length)
                continue;
            SkillIcons[i].Sprite = skills[i].CardData.Icon;
            SkillIcons[i].GameObject.GetInChildren<Text>()!.Value = $"{skills[i].SkillLevel}";
        }
    }
}
