namespace Vantorix.Game;

/// <summary>
/// Asks the player to rate the game after an early success, at most once a day until there is a rating.
/// </summary>
public sealed class RateGamePopup : SingletonPopup<RateGamePopup>
{
    const string HasRatedKey = "RateGame";
    const string LastAskedDayKey = "RateGameDay";

    /// <summary>Seconds for which the dialog still shows the chosen stars.</summary>
    const float CloseDelay = 0.5f;

    static readonly int[] AskAfterLevels = [4, 8];

    public List<Image> StarImages = [];

    Action? onClosed;
    bool hasRated;

    /// <summary>
    /// Whether to ask now: the level was just won for the first time, and the player has neither rated the game nor
    /// been asked today.
    /// </summary>
    public static bool ShouldAsk(int level) =>
        LastBattle.IsFirstLevelWin
        && AskAfterLevels.Contains(level)
        && SaveData.GetInt(HasRatedKey) == 0
        && SaveData.GetInt(LastAskedDayKey) != GameCalendar.Today;

    /// <param name="next">Runs after the dialog has closed, whatever the answer.</param>
    public void Show(Action? next)
    {
        onClosed = next;
        OpenScreens.IsRatingOpen = true;
        SaveData.SetInt(LastAskedDayKey, GameCalendar.Today);
        ShowOnTop();
    }

    protected override void Start()
    {
        for (int i = 0; i < StarImages.Count; i++)
        {
            int star = i + 1;
            StarImages[i].Get<Button>()!.Clicked.SetOnlyListener(() => ClickStar(star));
        }
    }

    public void ClickStar(int star)
    {
        if (hasRated)
            return;
        hasRated = true;
        SoundManager.PlayClick();
        for (int i = 0; i < StarImages.Count; i++)
            StarImages[i].Sprite = Sprite.Load(i < star ? "ui/star-on" : "ui/star-off");
        SaveData.SetInt(HasRatedKey, 1);
        AnalyticsManager.Instance.ReportRating(star);
        PlayStatistics.Instance.CountRating(star);
        CallLater(nameof(HideWithCallback), CloseDelay, unscaled: true);
    }

    /// <summary>Closes without a rating. The dialog appears again after a success on another day.</summary>
    public void ClickClose()
    {
        SoundManager.PlayClick();
        HideWithCallback();
    }

    public override void Hide() => HideWithCallback();

    void HideWithCallback() => Hide(onClosed);

    protected override void OnDestroy()
    {
        OpenScreens.IsRatingOpen = false;
        base.OnDestroy();
    }
}
