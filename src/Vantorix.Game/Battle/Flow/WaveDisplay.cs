using System.Collections;

namespace Vantorix.Game;

/// <summary>The battle's banners: what is being played, and which wave comes.</summary>
public sealed class WaveDisplay : Component
{
    const float ShownFor = 2;

    public Text? roundText, waveText, loadStatusText, txtLevel, txtMode;
    public GameObject? titleWave, titleLevel;

    /// <summary>By campaign boss, in order.</summary>
    public readonly string[] nameBoss = [.. Enumerable.Range(1, SyncDataUtil.TOTAL_BOSS).Select(boss => "txt_boss_name" + boss)];

    static WaveDisplay? instance;

    public static WaveDisplay? Instance => instance.IsAlive() ? instance : null;

    protected override void Wake()
    {
        instance = this;
        titleWave?.SetActive(false);
        titleLevel?.SetActive(false);
        loadStatusText?.GameObject.SetActive(false);
    }

    protected override void Start()
    {
        Write(roundText, Say("msg_wave"));
        switch (GameManager.Instance.GetGameMode())
        {
            case GamePlayMode.Endless:
                ShowLevelMode(GamePlayMode.Endless, EndlessLevelGenerator.GetSaveMileStone, 0);
                break;
            case GamePlayMode.Event:
                ShowLevelMode(GamePlayMode.Event, GameManager.levelScene, 0);
                break;
            case GamePlayMode.Campaign:
                bool isLevel = GameManager.levelScene != 0 && GameManager.Instance.isCampaign;
                if (!GameContext.Instance.isTutorial && (isLevel || ItemManager.isSpecialMode))
                    ShowLevelMode(GamePlayMode.Campaign, GameManager.levelScene, GameManager.difficultLevelCampaign);
                break;
            case GamePlayMode.BossCampaign:
                ShowLevelMode(GamePlayMode.BossCampaign, GameManager.levelScene / 4, GameManager.difficultLevelBoss);
                break;
        }
    }

    public void ShowLevelMode(GamePlayMode gameMode, int level, int mode)
    {
        switch (gameMode)
        {
            case GamePlayMode.Endless:
                Write(txtLevel, Say("msg_stage"));
                Write(txtMode, level.ToString());
                break;
            case GamePlayMode.Event:
                Write(txtLevel, Say("txt_event"));
                Write(txtMode, Say("title_level_with_value", level));
                break;
            case GamePlayMode.Campaign:
                Write(txtLevel, CampaignTitle(level));
                Write(txtMode, !ItemManager.isSpecialMode ? Difficulty(mode)
                    : ItemManager.isSpecialDrone ? Difficulty(ItemManager.GetPassDroneSpecial(ItemManager.levelDroneSpecial)) : Say("txt_ready"));
                break;
            case GamePlayMode.BossCampaign when mode is >= 1 and <= 3 && level >= 1 && level <= nameBoss.Length:
                if (PowerController.instanceExists)
                    PowerController.Instance.ShowBossCrawl(level);
                Write(txtLevel, $"{Say(nameBoss[level - 1])} - {new string('I', mode)}");
                Write(txtMode, "");
                break;
        }
        Show(titleLevel);
    }

    static string CampaignTitle(int level)
    {
        if (!ItemManager.isSpecialMode)
            return Say("title_level_with_value", level);
        return Say("txt_mission", ItemManager.isSpecialDrone ? "D" + ItemManager.levelDroneSpecial
            : (ItemManager.isSpecialSkin ? "SS" : "S") + ItemManager.levelSpecial);
    }

    string Difficulty(int mode) => mode switch
    {
        0 => Say("btn_medium"),
        1 => Say("btn_hard"),
        2 => Say("title_crazy_mode"),
        _ => txtMode?.Value ?? "",
    };

    public void ShowWave(bool endless, int waveIndex, int waveLength)
    {
        GameManager battle = GameManager.Instance;
        if (battle.isUniverseX)
            return;
        if (battle.bossRush)
        {
            Write(waveText, "FIGHT!");
            Write(roundText, "");
        }
        else
        {
            Write(waveText, endless ? $"{waveIndex + 1}" : $"{waveIndex + 1}/{waveLength}");
        }
        Show(titleWave);
    }

    public void ShowWaveBonusHeroMode()
    {
        Write(waveText, "Bonus Wave");
        Show(titleWave);
    }

    public void ShowLoading()
    {
        Write(loadStatusText, Say("title_loading"));
        loadStatusText?.GameObject.SetActive(true);
        titleWave?.SetActive(false);
    }

    public void HideLoading() => loadStatusText?.GameObject.SetActive(false);

    void Show(GameObject? banner)
    {
        if (banner == null)
            return;
        banner.SetActive(true);
        StartRoutine(HideAfter(banner));
    }

    static IEnumerator HideAfter(GameObject banner)
    {
        yield return Wait.Seconds(ShownFor);
        banner.SetActive(false);
    }

    static void Write(Text? text, string words)
    {
        if (text != null)
            text.Value = words;
    }

    static string Say(string key, params object[] values) => LocalizationManager.Instance.GetLocalizedValue(key, values);
}
