namespace Vantorix.Game;

/// <summary>
/// The weekly hunt on the map and on the loadout screen. A tap claims a finished step, or else opens the overview of
/// all steps.
/// </summary>
public sealed class HuntPanel : Component
{
    public Image Icon = null!;
    public Image BackgroundImage = null!;
    public Meter ProgressMeter = null!;
    public Text ProgressText = null!;
    public Button Button = null!;

    /// <summary>Whether to show when the week ends instead of the hunt's name.</summary>
    public bool ShowsEndTime;

    int shownItems = -1;

    protected override void Start()
    {
        if (!WeeklyHunt.IsUnlocked)
        {
            GameObject.SetActive(false);
            return;
        }
        WeeklyHunt.BeginWeekIfDue();
        Button.Clicked.SetOnlyListener(Click);
        Refresh();
    }

    protected override void Update()
    {
        bool isNewWeek = WeeklyHunt.TimeUntilRestart <= TimeSpan.Zero;
        if (isNewWeek)
            WeeklyHunt.BeginWeekIfDue();
        if (isNewWeek || ProgressText.Value != GetCurrentText() || shownItems != WeeklyHunt.CollectedItems)
            Refresh();
    }

    string GetCurrentText()
    {
        TimeSpan cooldown = WeeklyHunt.TimeUntilStepUnlocks;
        if (cooldown > TimeSpan.Zero)
            return EventTime.FormatTimeLeft(cooldown);
        if (WeeklyHunt.CanClaim)
            return Localize("btn_claim");
        return ShowsEndTime && WeeklyHunt.HasProgressToLose ? WeeklyHunt.RestartTimeText : Localize("hunt_title");
    }

    void Refresh()
    {
        bool canClaim = WeeklyHunt.CanClaim;
        shownItems = WeeklyHunt.CollectedItems;
        ProgressText.Value = GetCurrentText();
        Icon.Sprite = WeeklyHunt.ItemSprite;
        // The icon is faded during the wait between two steps.
        Icon.Color = Color.White.WithAlpha(WeeklyHunt.IsHunting ? 1 : 0.4f);
        BackgroundImage.Sprite = Sprite.Load(canClaim ? "ui/panel-card-selected" : "ui/panel-card");
        GameObject.GetOrAdd<Pulsing>().Enabled = canClaim;
        int target = WeeklyHunt.CurrentStep.TargetItems;
        ProgressMeter.Show(shownItems / (float)target, $"{shownItems}/{target}", canClaim ? "green" : "blue");
    }

    void Click()
    {
        if (WeeklyHunt.Claim() is not { } rewards)
        {
            SoundManager.PlayClick();
            WeeklyHuntPopup.Instance.Show();
            return;
        }
        SoundManager.Instance.PlayInterfaceSound(Sounds.RewardClaim);
        SaveData.Save();
        RewardPopup.Instance.ShouldShowEventButton = EventRuns.IsBigEventActive;
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }
}
