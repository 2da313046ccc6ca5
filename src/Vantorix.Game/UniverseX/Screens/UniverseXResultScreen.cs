namespace Vantorix.Game;

/// <summary>Shows the result of a run through a chapter of the roguelite mode.</summary>
public sealed class UniverseXResultScreen : Component
{
    /// <param name="IsNewRecord">Whether the run got further than any before, or as far in less time.</param>
    public readonly record struct RunResult(
        bool IsNewRecord,
        int WavesBeaten,
        int RunSeconds,
        int Coins,
        bool IsVictory
    );

    public GameObject VictoryLight = null!;
    public GameObject DefeatLight = null!;
    public GameObject NewRecordMark = null!;
    public Text TitleText = null!;
    public Text ChapterText = null!;
    public Text TimeText = null!;
    public Text WaveText = null!;
    public Text CoinsText = null!;
    public Transform Panel = null!;

    /// <summary>
    /// Whether the screen has only just appeared. Its buttons then ignore clicks, because the player may still have
    /// meant the battle.
    /// </summary>
    public bool IsAppearing => Panel.GameObject.Get<ControlGroup>() is { IsReadyForClicks: false };

    public static void Show(RunResult result) =>
        Templates.Create("UniverseX/ResultScreen").Get<UniverseXResultScreen>()!.ShowResult(result);

    void ShowResult(RunResult result)
    {
        VictoryLight.SetActive(result.IsVictory);
        DefeatLight.SetActive(!result.IsVictory);
        TitleText.Key = result.IsVictory ? "popup_victory" : "popup_defeat";
        if (!result.IsVictory)
        {
            TitleText.Color = Color.FromHex("#FF9A9A");
            TitleText.Outline = Color.FromHex("#5A0A18");
        }
        SoundManager.Instance.PlayMusic(result.IsVictory ? Sounds.VictoryMusic : Sounds.DefeatMusic, false);
        ChapterText.Value = Localize("universe_x_chapter", UniverseXManager.Instance.Run.ChapterNumber);
        NewRecordMark.SetActive(result.IsNewRecord);
        TimeText.Value = UniverseXRunScreen.FormatSeconds(result.RunSeconds);
        WaveText.Value = $"{result.WavesBeaten}/{UniverseXWaves.WaveCount}";
        CoinsText.Value = FormatNumber(result.Coins);
        Panel.TweenScale(1, 0.35f).From(0.6f).Ease(Ease.OutBack).RunWhilePaused();
        Panel.GameObject.GetOrAdd<ControlGroup>().IgnoreClicksUntilPause();
    }

    public void ClickHome() => LeaveToTab(UniverseXHubScreen.ChapterTab);

    public void ClickTalent() => LeaveToTab(UniverseXHubScreen.TalentTab);

    static void LeaveToTab(int tab)
    {
        UniverseXManager.Instance.TabToOpen = tab;
        SoundManager.PlayClick();
        LoadingOverlay.LoadScene(BattleManager.Instance.Mode.ExitScene);
    }
}
