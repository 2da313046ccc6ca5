using System.Globalization;

namespace Vantorix.Game;

public partial class DevPanel
{
    /// <summary>Whether a boss that was selected in this panel is being loaded.</summary>
    public static bool IsBossLoading;

    const int FirstBossLevel = 4;
    const int LastBossLevel = 999;

    /// <summary>All existing levels of the boss campaign and of the small bosses.</summary>
    public string[] BossOptions =
    [
        .. Enumerable
            .Range(FirstBossLevel, LastBossLevel)
            .Where(static level => Templates.Exists(BossTemplateOf(level, 1)))
            .Select(static level => level.ToString(CultureInfo.InvariantCulture)),
    ];

    public float BossHealthFactor = 1;
    public string CustomBossId = "";
    public string SelectedBossTemplate = "";
    public bool ShouldUseOldBoss;
    public int SelectedBossIndex;
    public int SelectedDifficultyIndex;

    const string CustomBossKey = "customBossToLoad";
    const string BossLevelKey = "lvBossToLoad";

    static string BossTemplateOf(int level, int difficulty) => $"DataBossCampaign/LevelBoss{level}-{difficulty}";

    void LoadBossChoice()
    {
        CustomBossId = SaveData.GetString(CustomBossKey);
        SelectedBossIndex = Math.Clamp(SaveData.GetInt(BossLevelKey), 0, BossOptions.Length - 1);
    }

    public void SelectBoss(int option)
    {
        SelectedBossIndex = option;
        if (!int.TryParse(BossOptions[option], CultureInfo.InvariantCulture, out _))
        {
            SelectedBossTemplate = BossOptions[option];
            return;
        }
        SelectedBossTemplate = "";
        SaveData.SetInt(BossLevelKey, option);
    }

    public void SetCustomBossId(string id)
    {
        CustomBossId = id;
        SaveData.SetString(CustomBossKey, id);
        SaveData.Save(false);
    }

    public void SetBossHealthFactor(string text) =>
        BossHealthFactor = float.TryParse(text, CultureInfo.InvariantCulture, out float factor) ? factor : 1;

    /// <summary>Starts a battle against the selected boss. Options that are not numbers are template names.</summary>
    public void StartBossBattle()
    {
        if (CustomBossId == "")
        {
            if (int.TryParse(BossOptions[SelectedBossIndex], CultureInfo.InvariantCulture, out int level))
            {
                BattleManager.PlayedLevel = level;
                BattleManager.BossDifficulty = SelectedDifficultyIndex + 1;
            }
            else
                SelectedBossTemplate = BossOptions[SelectedBossIndex];
        }
        IsBossLoading = true;
        Scenes.Load("BossCampaign");
    }

    /// <summary>
    /// Returns the template for a boss battle. Falls back to the level's normal boss if there is no template of the
    /// selected name or no old version.
    /// </summary>
    public string ChooseBossTemplate()
    {
        int level = BattleManager.PlayedLevel;
        int difficulty = Templates.Exists(BossTemplateOf(level, BattleManager.BossDifficulty))
            ? BattleManager.BossDifficulty
            : 1;
        string id = $"LevelBoss{level}{(ShouldUseOldBoss ? "old" : "")}-{difficulty}";
        if (CustomBossId != "")
            id = CustomBossId;
        else if (SelectedBossTemplate != "")
            id = SelectedBossTemplate;
        if (id.Contains("HME_P", StringComparison.Ordinal))
            return StartTwoPhases(id[^1]);
        string template = id.Contains("HME", StringComparison.Ordinal) ? id : "DataBossCampaign/" + id;
        return Templates.Exists(template) ? template : BossTemplateOf(level, difficulty);
    }

    /// <summary>
    /// Starts two different phases of a large boss at once: creates one of them and returns the template of the other.
    /// </summary>
    static string StartTwoPhases(char boss)
    {
        int first = GameRandom.Range(1, 5);
        int second = (first + GameRandom.Range(0, 3)) % 4 + 1;
        string template = $"HME{boss}_{first}-1";
        if (Templates.Exists(template))
            Templates.Create(template);
        return $"HME{boss}_{second}-1";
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
