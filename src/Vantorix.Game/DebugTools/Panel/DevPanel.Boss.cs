using System.Globalization;

namespace Vantorix.Game;

// Starts a battle against any boss.
public partial class DevPanel
{
    const string CustomBossKey = "customBossToLoad";
    const string BossLevelKey = "lvBossToLoad";

    /// <summary>Part of the names of all templates for large bosses.</summary>
    const string LargeBossMark = "HME";

    /// <summary>Part of an ID that stands for two phases of a large boss. Its last letter names the boss.</summary>
    const string TwoPhasesMark = "HME_P";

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
        bool hasDifficulty = Templates.Exists(BossTemplateOf(level, BattleManager.BossDifficulty));
        int difficulty = hasDifficulty ? BattleManager.BossDifficulty : 1;
        string version = ShouldUseOldBoss ? "old" : "";

        string id = $"LevelBoss{level}{version}-{difficulty}";
        if (CustomBossId != "")
            id = CustomBossId;
        else if (SelectedBossTemplate != "")
            id = SelectedBossTemplate;

        if (id.Contains(TwoPhasesMark, StringComparison.Ordinal))
            return StartTwoPhases(id[^1]);
        bool isLargeBoss = id.Contains(LargeBossMark, StringComparison.Ordinal);
        string template = isLargeBoss ? id : "DataBossCampaign/" + id;
        return Templates.Exists(template) ? template : BossTemplateOf(level, difficulty);
    }

    /// <summary>
    /// Starts two different phases of a large boss at once: creates one of them and returns the template of the other.
    /// </summary>
    static string StartTwoPhases(char boss)
    {
        const int PhaseCount = 4;
        int first = GameRandom.Range(1, PhaseCount + 1);
        int phasesBetween = GameRandom.Range(0, PhaseCount - 1);
        int second = (first + phasesBetween) % PhaseCount + 1;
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
