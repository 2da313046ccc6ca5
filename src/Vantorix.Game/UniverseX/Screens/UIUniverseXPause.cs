/*
 * Rebuilds the row of icons whenever the component is enabled, so it reflects the skills at that
 * moment: weapon first, then active, then passive ones.
 */
namespace Vantorix.Game;

/// <summary>Shows the ship's skills and their levels on the pause screen.</summary>
public sealed class UIUniverseXPause : Component
{
    public Image[] icons = [];

    protected override void OnEnable()
    {
        UniverseXSkill[] skills = UniverseXCallSkill.Instance is { } learned
            ? [learned.Weapon, .. learned.PlayerActiveSkills, .. learned.PlayerPassiveSkills]
            : [];
        // Surplus icons are switched off, and skills beyond the last icon are left out.
        for (int i = 0; i < icons.Length; i++)
        {
            icons[i].GameObject.SetActive(i < skills.Length);
            if (i >= skills.Length)
                continue;
            icons[i].Sprite = skills[i].CardData.Icon;
            icons[i].GameObject.GetInChildren<Text>()!.Value = $"{skills[i].SkillLevel}";
        }
    }
}
