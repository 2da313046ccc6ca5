/*
 * Fills the battle's banners with text and switches each one off again after a few seconds. Wake
 * publishes the component through Instance and hides everything, and Start then announces the
 * mode. Later calls to ShowWave and ShowTitle write the texts first and then pass the banner to
 * Show, which starts the routine that hides it. The loading text has no such timer. Interface
 * fields left null are skipped.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The battle's banners: the title, the mode's rule, and the current wave.</summary>
public sealed class WaveDisplay : Component
{
    const float VisibleSeconds = 2;
    const float RuleSeconds = 4.5f;

    public Text? WaveText;
    public Text? LoadStatusText;
    public Text? TitleText;

    /// <summary>The line below the title.</summary>
    public Text? SubtitleText;
    public GameObject? WaveBanner;
    public GameObject? TitleBanner;

    /// <summary>The banner with the mode's special rule.</summary>
    public GameObject? RuleBanner;
    public Image? RulePicture;
    public Text? RuleText;

    /// <summary>The large banner that announces the last wave.</summary>
    public GameObject? LastWaveBanner;

    static WaveDisplay? instance;

    /// <summary>
    /// Nothing here clears the field, so the check turns a display that no longer exists into null.
    /// </summary>
    public static WaveDisplay? Instance => instance.Exists() ? instance : null;

    protected override void Wake()
    {
        instance = this;
        WaveBanner?.SetActive(false);
        TitleBanner?.SetActive(false);
        LastWaveBanner?.SetActive(false);
        RuleBanner?.SetActive(false);
        LoadStatusText?.GameObject.SetActive(false);
    }

    protected override void Start()
    {
        BattleMode mode = BattleManager.Instance.Mode;
        // Without a title, the rule is not shown either.
        if (mode.Title is not { } title)
            return;
        ShowTitle(title.Title, title.Line);
        // The pattern fails on null, so a mode without a rule shows no banner.
        if (mode.Rule is var (picture, rule))
            ShowRule(picture, rule);
    }

    void ShowRule(string picture, string rule)
    {
        if (RulePicture != null)
            RulePicture.Sprite = Sprite.Load(picture);
        Write(RuleText, rule);
        Show(RuleBanner, RuleSeconds);
    }

    public void ShowTitle(string title, string subtitle)
    {
        Write(TitleText, title);
        Write(SubtitleText, subtitle);
        Show(TitleBanner);
    }

    /// <summary>
    /// Waves count from 1: wave 10 looks up the spawner at index 9. A missing entry counts as a
    /// boss wave, which gets no last-wave banner.
    /// </summary>
    public void ShowWave(int wave, int waveCount)
    {
        // Null means no banner. Any other title needs at least one character, as the first decides
        // the format.
        if (BattleManager.Instance.Mode.GetWaveTitle(wave, waveCount) is not { } title)
            return;
        // The title is either a text or a number such as "3/10".
        bool isNumber = char.IsAsciiDigit(title[0]);
        Write(WaveText, isNumber ? $"<color=#7FD8FF>{Localize("msg_wave")}</color> {title}" : title);
        Show(WaveBanner);
        // Only waves without a boss have a spawner.
        bool isBoss = LevelManager.Instance.Spawners.ElementAtOrDefault(wave - 1) == null;
        bool isLastWave = wave == waveCount && !BattleManager.Instance.Mode.IsEndless;
        if (isLastWave && !isBoss)
            Show(LastWaveBanner);
    }

    /// <summary>
    /// Stays until HideLoading, which does not bring the wave banner back.
    /// </summary>
    public void ShowLoading()
    {
        Write(LoadStatusText, Localize("title_loading"));
        LoadStatusText?.GameObject.SetActive(true);
        WaveBanner?.SetActive(false);
    }

    public void HideLoading() => LoadStatusText?.GameObject.SetActive(false);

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
