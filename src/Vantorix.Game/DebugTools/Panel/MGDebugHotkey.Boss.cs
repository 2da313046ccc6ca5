using System.Globalization;

namespace Vantorix.Game;

public partial class MGDebugHotkey
{
    /// <summary>Whether a boss that was selected in this panel is being loaded.</summary>
    public static bool waitingBossLoad;

    const int FirstBossLevel = 4;
    const int LastBossLevel = 999;

    /// <summary>All existing levels of the boss campaign and of the small bosses.</summary>
    public string[] bossIds =
    [
        .. Enumerable
            .Range(FirstBossLevel, LastBossLevel)
            .Where(static level => Templates.Exists(BossTemplateOf(level, 1)))
            .Select(static level => level.ToString(CultureInfo.InvariantCulture)),
    ];

    public float hpMult = 1;
    public string txtBossIdOverride = "";
    public string selectedCustomBossId = "";
    public bool tglUseOldBoss;
    public int ddBoss;
    public int ddBossDif;

    const string CustomBossKey = "customBossToLoad";
    const string BossLevelKey = "lvBossToLoad";

    static string BossTemplateOf(int level, int difficulty) => $"DataBossCampaign/LevelBoss{level}-{difficulty}";

    void ReadBossChoice()
    {
        txtBossIdOverride = MGEncryptedData.GetString(CustomBossKey);
        ddBoss = Math.Clamp(MGEncryptedData.GetInt(BossLevelKey), 0, bossIds.Length - 1);
    }

    public void OnEditDD(int option)
    {
        ddBoss = option;
        if (!int.TryParse(bossIds[option], CultureInfo.InvariantCulture, out _))
        {
            selectedCustomBossId = bossIds[option];
            return;
        }
        selectedCustomBossId = "";
        MGEncryptedData.SetInt(BossLevelKey, option);
    }

    public void OnEndEditCustomBossId(string id)
    {
        txtBossIdOverride = id;
        MGEncryptedData.SetString(CustomBossKey, id);
        MGEncryptedData.Save(false);
    }

    public void OnSetHpMult(string text) =>
        hpMult = float.TryParse(text, CultureInfo.InvariantCulture, out float factor) ? factor : 1;

    /// <summary>Starts a battle against the selected boss. Options that are not numbers are template names.</summary>
    public void LoadBossLevel()
    {
        if (txtBossIdOverride == "")
        {
            if (int.TryParse(bossIds[ddBoss], CultureInfo.InvariantCulture, out int level))
            {
                GameManager.levelScene = level;
                GameManager.difficultLevelBoss = ddBossDif + 1;
            }
            else
                selectedCustomBossId = bossIds[ddBoss];
        }
        waitingBossLoad = true;
        Scenes.Load("BossCampaign");
    }

    /// <summary>
    /// Returns the template for a boss battle. Falls back to the level's normal boss if there is no template of the
    /// selected name or no old version.
    /// </summary>
    public string BossPath()
    {
        int level = GameManager.levelScene;
        int difficulty = Templates.Exists(BossTemplateOf(level, GameManager.difficultLevelBoss))
            ? GameManager.difficultLevelBoss
            : 1;
        string id = $"LevelBoss{level}{(tglUseOldBoss ? "old" : "")}-{difficulty}";
        if (txtBossIdOverride != "")
            id = txtBossIdOverride;
        else if (selectedCustomBossId != "")
            id = selectedCustomBossId;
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
        int first = Rng.Range(1, 5);
        int second = (first + Rng.Range(0, 3)) % 4 + 1;
        string template = $"HME{boss}_{first}-1";
        if (Templates.Exists(template))
            Templates.Create(template);
        return $"HME{boss}_{second}-1";
    }

    /// <summary>
    /// Activates the loaded boss, if there is one. In either case, the next battle is a normal one again.
    /// </summary>
    public void OnFinishBossLoad(GameObject? boss)
    {
        if (waitingBossLoad)
            boss?.SetActive(true);
        waitingBossLoad = false;
    }

    public void EditBoss() => MGBossEdit_BossInfo.Toggle();
}
