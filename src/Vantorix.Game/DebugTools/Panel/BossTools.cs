using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Starts a battle against any boss. The developer selects one from the list by its level, or types the name of its
/// template, which then takes precedence.
/// </summary>
public sealed class BossTools
{
    const string BossFolder = "DataBossCampaign/";
    const string CustomBossKey = "customBossToLoad";
    const string BossLevelKey = "lvBossToLoad";
    const int FirstBossLevel = 4;
    const int LastBossLevel = 999;

    /// <summary>Whether a boss that was selected in this panel is being loaded.</summary>
    public static bool IsLoading;

    /// <summary>All existing levels of the boss campaign and of the small bosses.</summary>
    public string[] Options =
    [
        .. Enumerable
            .Range(FirstBossLevel, LastBossLevel)
            .Where(static level => Templates.Exists(GetBossTemplate(level, 1)))
            .Select(static level => level.ToString(CultureInfo.InvariantCulture)),
    ];
    public float HealthFactor = 1;

    /// <summary>Typed name of a template. Empty to use the boss selected from the list.</summary>
    public string CustomId = "";
    public bool ShouldUseOldVersion;
    public int SelectedIndex;
    public int SelectedDifficultyIndex;

    internal DevControl[] CreateControls() =>
        [
            DevControl.CreateDropdown("Boss", Options, () => SelectedIndex, Select),
            DevControl.CreateDropdown(
                "Difficulty",
                ["1", "2", "3"],
                () => SelectedDifficultyIndex,
                value => SelectedDifficultyIndex = value
            ),
            DevControl.CreateTextField("Other boss ID", () => CustomId, SetCustomId),
            DevControl.CreateSwitch("Old version", () => ShouldUseOldVersion, on => ShouldUseOldVersion = on),
            DevControl.CreateButtons(("Start battle", StartBattle), ("Inspect", ToggleEditor)),
        ];

    static string GetBossTemplate(int level, int difficulty) => $"{BossFolder}LevelBoss{level}-{difficulty}";

    internal void LoadChoice()
    {
        CustomId = SaveData.GetString(CustomBossKey);
        SelectedIndex = Math.Clamp(SaveData.GetInt(BossLevelKey), 0, Options.Length - 1);
    }

    public void Select(int option)
    {
        SelectedIndex = option;
        SaveData.SetInt(BossLevelKey, option);
    }

    public void SetCustomId(string id)
    {
        CustomId = id;
        SaveData.SetString(CustomBossKey, id);
        SaveData.Save();
    }

    public void SetHealthFactor(string text) =>
        HealthFactor = float.TryParse(text, CultureInfo.InvariantCulture, out float factor) ? factor : 1;

    /// <summary>
    /// Starts a battle against the selected boss. While it loads, <see cref="ChooseTemplate"/> names the template.
    /// </summary>
    public void StartBattle()
    {
        if (CustomId == "")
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
        bool hasDifficulty = Templates.Exists(GetBossTemplate(level, CurrentBattle.BossDifficulty));
        int difficulty = hasDifficulty ? CurrentBattle.BossDifficulty : Difficulties.Normal;
        string version = ShouldUseOldVersion ? "old" : "";
        string name = CustomId != "" ? CustomId : $"LevelBoss{level}{version}-{difficulty}";
        return Templates.Exists(BossFolder + name) ? BossFolder + name : GetBossTemplate(level, difficulty);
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
