namespace Vantorix.Game;

/// <summary>
/// Refreshes a screen or a popup when everything that covered it has closed, because something may have been bought,
/// given or chosen there. Also refreshes it when a new day begins.
/// </summary>
public sealed class RefreshWhenUncovered : Component
{
    public Action Look = static () => { };

    BasePopup? own;
    bool isCovered;
    (int, int) day;

    /// <summary>The date, and the day of the gift cycle, which the home screen advances a moment later.</summary>
    static (int, int) CurrentDay => (GameCalendar.Today, HomeController.dayReturn);

    protected override void Start()
    {
        own = Get<BasePopup>();
        day = CurrentDay;
    }

    protected override void Update()
    {
        (int, int) today = CurrentDay;
        bool needsRefresh = isCovered || day != today;
        day = today;
        // The reward list is not on the popup stack. It is ignored for popups, because they refresh by themselves after
        // giving a reward.
        bool isBelowRewards = own == null && UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen;
        isCovered = PopupManager.Instance.popupStacks.LastOrDefault() != own || isBelowRewards;
        if (needsRefresh && !isCovered)
            Look();
    }
}
