using System.Collections;

namespace Vantorix.Game;

/// <summary>The battle's banners: the title, the mode's rule, and the current wave.</summary>
public sealed class WaveDisplay : Component
{
    const float VisibleSeconds = 2;
    const float RuleSeconds = 4.5f;

    public Text? waveText;
    public Text? loadStatusText;
    public Text? txtLevel;
    public Text? txtMode;
    public GameObject? titleWave;
    public GameObject? titleLevel;

    /// <summary>The banner with the mode's special rule.</summary>
    public GameObject? rule;
    public Image? rulePicture;
    public Text? ruleText;

    /// <summary>The large banner that announces the last wave.</summary>
    public GameObject? titleLast;

    static WaveDisplay? instance;

    public static WaveDisplay? Instance => instance.IsAlive() ? instance : null;

    protected override void Wake()
    {
        instance = this;
        titleWave?.SetActive(false);
        titleLevel?.SetActive(false);
        titleLast?.SetActive(false);
        rule?.SetActive(false);
        loadStatusText?.GameObject.SetActive(false);
    }

    protected override void Start()
    {
        BattleMode mode = GameManager.Instance.Mode;
        if (mode.Title is not { } title)
            return;
        if (mode.Id == GamePlayMode.BossCampaign && PowerController.instanceExists)
            PowerController.Instance.ShowBossCrawl(GameManager.levelScene / BossRecord.LevelsPerBoss);
        ShowTitle(title.Title, title.Line);
        if (mode.Rule is var (picture, line))
            ShowRule(picture, line);
    }

    void ShowRule(string picture, string line)
    {
        if (rulePicture != null)
            rulePicture.Sprite = Sprite.Load(picture);
        Write(ruleText, line);
        Show(rule, RuleSeconds);
    }

    public void ShowTitle(string title, string line)
    {
        Write(txtLevel, title);
        Write(txtMode, line);
        Show(titleLevel);
    }

    public void ShowWave(int waveIndex, int waveLength)
    {
        if (GameManager.Instance.Mode.WaveTitle(waveIndex + 1, waveLength) is not { } title)
            return;
        // Only a number needs the word "wave" before it.
        Write(waveText, char.IsAsciiDigit(title[0]) ? $"<color=#7FD8FF>{Localize("msg_wave")}</color> {title}" : title);
        Show(titleWave);
        bool isBoss = LevelManager.Instance.spawners.ElementAtOrDefault(waveIndex) == null;
        if (!isBoss && waveIndex == waveLength - 1 && !LevelManager.Instance.endless)
            Show(titleLast);
    }

    public void ShowLoading()
    {
        Write(loadStatusText, Localize("title_loading"));
        loadStatusText?.GameObject.SetActive(true);
        titleWave?.SetActive(false);
    }

    public void HideLoading() => loadStatusText?.GameObject.SetActive(false);

    void Show(GameObject? banner, float seconds = VisibleSeconds)
    {
        if (banner == null)
            return;
        banner.SetActive(true);
        StartRoutine(HideAfter(banner, seconds));
    }

    static IEnumerator HideAfter(GameObject banner, float seconds)
    {
        yield return Wait.Seconds(seconds);
        banner.SetActive(false);
    }

    static void Write(Text? text, string value)
    {
        if (text != null)
            text.Value = value;
    }
}
