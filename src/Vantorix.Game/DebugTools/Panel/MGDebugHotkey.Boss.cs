using System.Globalization;

namespace Vantorix.Game;

public partial class MGDebugHotkey
{
    /// <summary>A boss that was asked for here is on its way.</summary>
    public static bool waitingBossLoad;

    /// <summary>Numbers are levels of the boss campaign, the rest are names.</summary>
    public string[] bossIds =
    [
        "TBoss_WC", "TBoss_CM", "TBoss_TG", "HME_P4", "HME_P5", "HME4_1-1", "HME4_2-1", "HME4_3-1", "HME4_4-1", "HME5_1-1", "HME5_2-1", "HME5_3-1",
        "HME5_4-1", "199", "200", "204", "208", "212", "216", "172", "520", "402", "EnemySolo", "EnemyCluster", "EnemyCircle4", "EnemyCircle3",
        "EnemyCircle2", "EnemyCircle", "BossDummy",
    ];

    public float hpMult = 1;
    public string txtBossIdOverride = "", selectedCustomBossId = "";
    public bool tglUseOldBoss;
    public int lvBossToLoad, ddBoss, ddBossDif;

    void ReadBossChoice()
    {
        txtBossIdOverride = MGEncryptedData.GetString("customBossToLoad");
        ddBoss = Math.Clamp(MGEncryptedData.GetInt("lvBossToLoad"), 0, bossIds.Length - 1);
        if (int.TryParse(bossIds[ddBoss], CultureInfo.InvariantCulture, out int level))
            lvBossToLoad = level;
    }

    public void OnEditDD(int option)
    {
        ddBoss = option;
        if (!int.TryParse(bossIds[option], CultureInfo.InvariantCulture, out int level))
        {
            selectedCustomBossId = bossIds[option];
            return;
        }
        (lvBossToLoad, selectedCustomBossId) = (level, "");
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
            lvBossToLoad = GameManager.levelScene = level;
            GameManager.difficultLevelBoss = ddBossDif + 1;
        }
        else if (txtBossIdOverride == "")
        {
            selectedCustomBossId = bossIds[ddBoss];
        }
        waitingBossLoad = true;
        Scenes.Load("BossCampaign");
    }

    /// <summary>The template that a boss battle is to load.</summary>
    public string BossPath()
    {
        string id = txtBossIdOverride != "" ? txtBossIdOverride
            : selectedCustomBossId != "" ? selectedCustomBossId
            : $"LevelBoss{GameManager.levelScene}{(tglUseOldBoss ? "old" : "")}-{GameManager.difficultLevelBoss}";
        if (id.Contains("HME_P", StringComparison.Ordinal))
            return TwoPhases(id[^1]);
        return id.Contains("HME", StringComparison.Ordinal) ? id : "DataBossCampaign/" + id;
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

    public void OnFinishBossLoad(GameObject boss)
    {
        if (!waitingBossLoad)
            return;
        waitingBossLoad = false;
        boss.SetActive(true);
    }

    public void EditBoss() => MGBossEdit_BossInfo.Toggle();
}
