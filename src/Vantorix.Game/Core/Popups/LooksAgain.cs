namespace Vantorix.Game;

/// <summary>
/// Lets a screen or a popup look again once whatever lay over it has gone: something may have been bought, given or chosen there. So it does
/// when a new day begins while it lies open.
/// </summary>
public sealed class LooksAgain : Component
{
    public Action Look = static () => { };

    BasePopup? own;
    bool isCovered;
    (int, int) day;

    /// <summary>By the clock, and as it was begun: at home that may take a moment.</summary>
    static (int, int) Day => (DayMark.Today, HomeController.dayReturn);

    protected override void Start() => (own, day) = (Get<BasePopup>(), Day);

    protected override void Update()
    {
        (int, int) today = Day;
        bool wasCovered = isCovered || day != today;
        day = today;
        // The list of rewards is no popup. Popups show anew by themselves what they have paid.
        isCovered = PopupManager.Instance.popupStacks.LastOrDefault() != own || (own == null && UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen);
        if (wasCovered && !isCovered)
            Look();
    }
}
