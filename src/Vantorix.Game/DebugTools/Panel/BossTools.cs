using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Starts a battle against any boss. The developer selects its level from a list, or types the name of a template,
/// which then takes precedence.
/// </summary>
public sealed class BossTools
{
    const string TemplateFolder = "BossWaves/";
    const string TypedTemplateKey = "customBossToLoad";
    const string SelectedIndexKey = "lvBossToLoad";
    const int FirstBossLevel = 4;

    /// <summary>How many levels are searched for a boss.</summary>
    const int SearchedLevelCount = 999;

    /// <summary>Whether a boss that was selected in this panel is being loaded.</summary>
    public static bool IsLoading;

    /// <summary>All existing levels of the boss campaign and of the small bosses.</summary>
    public string[] Options =
    [
        .. Enumerable
            .Range(FirstBossLevel, SearchedLevelCount)
            .Where(static level => Templates.Exists(GetLevelTemplate(level, Difficulties.Normal)))
            .Select(static level => level.ToString(CultureInfo.InvariantCulture)),
    ];
    public float HealthFactor = 1;

    /// <summary>Typed name of a template, without the folder. Empty to use the level selected from the list.</summary>
    public string TypedTemplate = "";
    public bool ShouldUseOldVersion;

    /// <summary>Index of the selected level in <see cref="Options"/>.</summary>
    public int SelectedIndex;
    public int SelectedDifficultyIndex;

    internal DevRow[] CreateRows() =>
        [
            DevRow.CreateDropdown("Boss of level", Options, () => SelectedIndex, Select),
            DevRow.CreateDropdown(
                "Difficulty",
                ["1", "2", "3"],
                () => SelectedDifficultyIndex,
                value => SelectedDifficultyIndex = value
            ),
            DevRow.CreateTextField("Or template", () => TypedTemplate, SetTypedTemplate),
            DevRow.CreateSwitch("Old version", () => ShouldUseOldVersion, on => ShouldUseOldVersion = on),
            DevRow.CreateButtons(("Start battle", StartBattle), ("Inspect", ToggleEditor)),
        ];

    static string GetLevelTemplate(int level, int difficulty) => $"{TemplateFolder}LevelBoss{level}-{difficulty}";

    internal void LoadChoice()
    {
        TypedTemplate = SaveData.GetString(TypedTemplateKey);
        SelectedIndex = Math.Clamp(SaveData.GetInt(SelectedIndexKey), 0, Options.Length - 1);
    }

    public void Select(int index)
    {
        SelectedIndex = index;
        SaveData.SetInt(SelectedIndexKey, index);
    }

    public void SetTypedTemplate(string name)
    {
        TypedTemplate = name;
        SaveData.SetString(TypedTemplateKey, name);
        SaveData.Save();
    }

    public void SetHealthFactor(string text) =>
        HealthFactor = float.TryParse(text, CultureInfo.InvariantCulture, out float factor) ? factor : 1;

    /// <summary>
    /// Starts a battle against the selected boss. While it loads, <see cref="ChooseTemplate"/> names the template.
    /// </summary>
    public void StartBattle()
    {
        if (TypedTemplate == "")
        {
            CurrentBattle.Level = int.Parse(Options[SelectedIndex], CultureInfo.InvariantCulture);
            CurrentBattle.BossDifficulty = SelectedDifficultyIndex + 1;
        }
        IsLoading = true;
        Scenes.Load("BossCampaign");
    }

    /// <summary>
    /// Returns the template for a boss battle. If there is no template of the typed name, no old version or no such
    /// difficulty, it is the level's normal boss.
    /// </summary>
    public string ChooseTemplate()
    {
        int level = CurrentBattle.Level;
        bool hasDifficulty = Templates.Exists(GetLevelTemplate(level, CurrentBattle.BossDifficulty));
        int difficulty = hasDifficulty ? CurrentBattle.BossDifficulty : Difficulties.Normal;
        string version = ShouldUseOldVersion ? "old" : "";
        string name = TypedTemplate != "" ? TypedTemplate : $"LevelBoss{level}{version}-{difficulty}";
        return Templates.Exists(TemplateFolder + name) ? TemplateFolder + name : GetLevelTemplate(level, difficulty);
    }

    /// <summary>
    /// Activates the loaded boss, if there is one. In either case, the next battle is a normal one again.
    /// </summary>
    public void ActivateLoadedBoss(GameObject? boss)
    {
        if (IsLoading)
            boss?.SetActive(true);
        IsLoading = false;
    }

    public void ToggleEditor() => BossEditPanel.Toggle();
}
