using System.Globalization;

namespace Vantorix.Game;

// Starts a battle against any boss. The developer selects one from the list by its level, or types the name of its
// template, which then takes precedence.
public partial class DevPanel
{
    const string BossFolder = "DataBossCampaign/";
    const string CustomBossKey = "customBossToLoad";
    const string BossLevelKey = "lvBossToLoad";
    const int FirstBossLevel = 4;
    const int LastBossLevel = 999;

    /// <summary>Whether a boss that was selected in this panel is being loaded.</summary>
    public static bool IsBossLoading;

    /// <summary>All existing levels of the boss campaign and of the small bosses.</summary>
    public string[] BossOptions =
    [
        .. Enumerable
            .Range(FirstBossLevel, LastBossLevel)
            .Where(static level => Templates.Exists(BossTemplateOf(level, 1)))
            .Select(static level => level.ToString(CultureInfo.InvariantCulture)),
    ];

    public float BossHealthFactor = 1;

    /// <summary>Typed name of a template. Empty to use the boss selected from the list.</summary>
    public string CustomBossId = "";
    public bool ShouldUseOldBoss;
    public int SelectedBossIndex;
    public int SelectedDifficultyIndex;

    static string BossTemplateOf(int level, int difficulty) => $"{BossFolder}LevelBoss{level}-{difficulty}";

    void LoadBossChoice()
    {
        CustomBossId = SaveData.GetString(CustomBossKey);
        SelectedBossIndex = Math.Clamp(SaveData.GetInt(BossLevelKey), 0, BossOptions.Length - 1);
    }

    public void SelectBoss(int option)
    {
        SelectedBossIndex = option;
        SaveData.SetInt(BossLevelKey, option);
    }

    public void SetCustomBossId(string id)
    {
        CustomBossId = id;
        SaveData.SetString(CustomBossKey, id);
        SaveData.Save();
    }

    public void SetBossHealthFactor(string text) =>
        BossHealthFactor = float.TryParse(text, CultureInfo.InvariantCulture, out float factor) ? factor : 1;

    /// <summary>
    /// Starts a battle against the selected boss. While it loads, <see cref="ChooseBossTemplate"/> names the template.
    /// </summary>
    public void StartBossBattle()
    {
        if (CustomBossId == "")
        {
            CurrentBattle.Level = int.Parse(BossOptions[SelectedBossIndex], CultureInfo.InvariantCulture);
            CurrentBattle.BossDifficulty = SelectedDifficultyIndex + 1;
        }
        IsBossLoading = true;
        Scenes.Load("BossCampaign");
    }

    /// <summary>
    /// Returns the template for a boss battle. If there is no template of the typed name, no old version or no such
    /// difficulty, it is the level's normal boss.
    /// </summary>
    public string ChooseBossTemplate()
    {
        int level = CurrentBattle.Level;
        bool hasDifficulty = Templates.Exists(BossTemplateOf(level, CurrentBattle.BossDifficulty));
        int difficulty = hasDifficulty ? CurrentBattle.BossDifficulty : 1;
        string version = ShouldUseOldBoss ? "old" : "";
        string name = CustomBossId != "" ? CustomBossId : $"LevelBoss{level}{version}-{difficulty}";
        return Templates.Exists(BossFolder + name) ? BossFolder + name : BossTemplateOf(level, difficulty);
    }

    /// <summary>
    /// Activates the loaded boss, if there is one. In either case, the next battle is a normal one again.
    /// </summary>
    public void ActivateLoadedBoss(GameObject? boss)
    {
        if (IsBossLoading)
            boss?.SetActive(true);
        IsBossLoading = false;
    }

    public void ToggleBossEditor() => BossEditPanel.Toggle();
}
