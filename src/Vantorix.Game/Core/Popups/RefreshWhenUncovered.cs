namespace Vantorix.Game;

/// <summary>
/// Refreshes a screen or a popup when everything that covered it has closed, because something may have been bought,
/// given or chosen there. Also refreshes it when a new day begins.
/// </summary>
public sealed class RefreshWhenUncovered : Component
{
    public Action Refresh = static () => { };

    BasePopup? ownPopup;
    bool isCovered;
    (int Date, int GiftDay) lastDay;

    /// <summary>The date, and the day of the gift cycle, which the home screen advances a moment later.</summary>
    static (int Date, int GiftDay) CurrentDay => (GameCalendar.Today, HomeScreen.GiftDay);

    protected override void Start()
    {
        ownPopup = Get<BasePopup>();
        lastDay = CurrentDay;
    }

    protected override void Update()
    {
        (int Date, int GiftDay) today = CurrentDay;
        bool needsRefresh = isCovered || lastDay != today;
        lastDay = today;
        // The reward list is not on the popup stack. It is ignored for popups, because they refresh by themselves after
        // giving a reward.
        bool isBelowRewards = ownPopup == null && RewardPopup.HasInstance && RewardPopup.Instance.IsOpen;
        isCovered = PopupManager.Instance.OpenPopups.LastOrDefault() != ownPopup || isBelowRewards;
        if (needsRefresh && !isCovered)
            Refresh();
    }
}
