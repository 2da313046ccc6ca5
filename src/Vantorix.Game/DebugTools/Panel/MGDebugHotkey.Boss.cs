using System.Globalization;

namespace Vantorix.Game;

public partial class MGDebugHotkey
{
    /// <summary>A boss that was asked for here is on its way.</summary>
    public static bool waitingBossLoad;

    const int FirstBossLevel = 4, LastBossLevel = 999;

    /// <summary>The levels of the boss campaign and of the small bosses, as far as there are any.</summary>
    public string[] bossIds = [.. Enumerable.Range(FirstBossLevel, LastBossLevel).Where(static level => Templates.Exists(WaveOf(level, 1))).Select(static level => level.ToString(CultureInfo.InvariantCulture))];

    public float hpMult = 1;
    public string txtBossIdOverride = "", selectedCustomBossId = "";
    public bool tglUseOldBoss;
    public int ddBoss, ddBossDif;

    static string WaveOf(int level, int difficulty) => $"DataBossCampaign/LevelBoss{level}-{difficulty}";

    void ReadBossChoice()
    {
        txtBossIdOverride = MGEncryptedData.GetString("customBossToLoad");
        ddBoss = Math.Clamp(MGEncryptedData.GetInt("lvBossToLoad"), 0, bossIds.Length - 1);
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
        MGEncryptedData.SetInt("lvBossToLoad", option);
    }

    public void OnEndEditCustomBossId(string id)
    {
        txtBossIdOverride = id;
        MGEncryptedData.SetString("customBossToLoad", id);
        MGEncryptedData.Save(false);
    }

    public void OnSetHpMult(string text) => hpMult = float.TryParse(text, CultureInfo.InvariantCulture, out float factor) ? factor : 1;

    /// <summary>Options without a number are names.</summary>
    public void LoadBossLevel()
    {
        if (txtBossIdOverride == "" && int.TryParse(bossIds[ddBoss], CultureInfo.InvariantCulture, out int level))
        {
            GameManager.levelScene = level;
            GameManager.difficultLevelBoss = ddBossDif + 1;
        }
        else if (txtBossIdOverride == "")
        {
            selectedCustomBossId = bossIds[ddBoss];
        }
        waitingBossLoad = true;
        Scenes.Load("BossCampaign");
    }

    /// <summary>The template that a boss battle is to load: the usual one where there is none of that name, or no old form.</summary>
    public string BossPath()
    {
        int level = GameManager.levelScene, difficulty = Templates.Exists(WaveOf(level, GameManager.difficultLevelBoss)) ? GameManager.difficultLevelBoss : 1;
        string id = txtBossIdOverride != "" ? txtBossIdOverride
            : selectedCustomBossId != "" ? selectedCustomBossId
            : $"LevelBoss{level}{(tglUseOldBoss ? "old" : "")}-{difficulty}";
        if (id.Contains("HME_P", StringComparison.Ordinal))
            return TwoPhases(id[^1]);
        string chosen = id.Contains("HME", StringComparison.Ordinal) ? id : "DataBossCampaign/" + id;
        return Templates.Exists(chosen) ? chosen : WaveOf(level, difficulty);
    }

    /// <summary>Two different phases of a great boss at once: one is brought here, the other is left to the battle.</summary>
    static string TwoPhases(char boss)
    {
        int first = Rng.Range(1, 5), second = (first + Rng.Range(0, 3)) % 4 + 1;
        string template = $"HME{boss}_{first}-1";
        if (Templates.Exists(template))
            Templates.Create(template);
        return $"HME{boss}_{second}-1";
    }

    /// <summary>None was found: the next battle is a usual one again.</summary>
    public void OnFinishBossLoad(GameObject? boss)
    {
        if (waitingBossLoad)
            boss?.SetActive(true);
        waitingBossLoad = false;
    }

    public void EditBoss() => MGBossEdit_BossInfo.Toggle();
}
