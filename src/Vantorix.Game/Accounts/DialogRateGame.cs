namespace Vantorix.Game;

/// <summary>
/// Asks the player to rate the game after an early success, at most once a day until there is a rating.
/// </summary>
public sealed class DialogRateGame : SingletonPopup<DialogRateGame>
{
    const string RatedKey = "RateGame";
    const string AskedKey = "RateGameDay";
    const float CloseDelay = 0.5f;

    static readonly int[] AfterLevels = [4, 8];

    public List<Image> imgStar = [];

    Action? RateAction;

    /// <summary>
    /// Whether to ask now: the level was just won for the first time, and the player has neither rated the game nor
    /// been asked today.
    /// </summary>
    public static bool ShouldAsk(int level) =>
        ItemManager.statusFirstGame
        && AfterLevels.Contains(level)
        && MGEncryptedData.GetInt(RatedKey) == 0
        && MGEncryptedData.GetInt(AskedKey) != GameCalendar.Today;

    /// <param name="onRateAction">Runs after the dialog has closed, whatever the answer.</param>
    public void Show(Action? onRateAction)
    {
        RateAction = onRateAction;
        ItemManager.isShowRate = true;
        MGEncryptedData.SetInt(AskedKey, GameCalendar.Today);
        ShowOnTop();
    }

    protected override void Start()
    {
        for (int i = 0; i < imgStar.Count; i++)
        {
            int star = i + 1;
            imgStar[i].Get<Button>()!.OnClick.Set(() => ClickStar(star));
        }
    }

    public void ClickStar(int star)
    {
        if (IsInvoking(nameof(End)))
            return;
        SoundManager.PlayClick();
        for (int i = 0; i < imgStar.Count; i++)
            imgStar[i].Sprite = Sprite.Load(i < star ? "ui/star-on" : "ui/star-off");
        MGEncryptedData.SetInt(RatedKey, 1);
        AnalyticsManager.Instance.LogEvent("RateGame", "Star", star);
        PlayStatistics.Instance.Rate(star);
        Invoke(nameof(End), CloseDelay, unscaled: true);
    }

    /// <summary>Closes without a rating. The dialog appears again after a success on another day.</summary>
    public void ClickClose()
    {
        SoundManager.PlayClick();
        End();
    }

    public override void Hide() => End();

    void End() => Hide(RateAction);

    protected override void OnDestroy()
    {
        ItemManager.isShowRate = false;
        base.OnDestroy();
    }
}
