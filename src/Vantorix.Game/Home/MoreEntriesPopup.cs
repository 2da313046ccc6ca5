/*
 * Builds a button for each hidden home entry when the popup starts, fits the frame to their rows,
 * then refreshes the buttons twice a second. The entries are read and sorted only in Start, so the
 * refresh updates existing buttons but neither adds nor reorders them.
 */
namespace Vantorix.Game;

/// <summary>The entries for which the home screen has no room.</summary>
public sealed class MoreEntriesPopup : SingletonPopup<MoreEntriesPopup>
{
    const int Columns = 4;
    const float FrameHeight = 132;
    const float RowHeight = 138;
    const float RefreshInterval = 0.5f;

    public Transform EntryContainer = null!;
    public UIRect Frame = null!;

    readonly List<HomeEntryButton> buttons = [];

    protected override void Start()
    {
        base.Start();
        // A red dot outranks urgency, which only orders entries that are equal in that respect.
        HomeEntry[] hidden =
        [
            .. HomeScreen
                .Instance.HiddenEntries.OrderByDescending(static entry => entry.HasRedDot)
                .ThenByDescending(static entry => entry.Urgency),
        ];
        // Rounds up so that a partly filled row counts: 5 entries give (5 + 3) / 4 = 2 rows and a
        // frame height of 132 + 138 * 2 = 408.
        int rows = (hidden.Length + Columns - 1) / Columns;
        Frame.SizeDelta = Frame.SizeDelta with { Y = FrameHeight + RowHeight * rows };
        foreach (HomeEntry entry in hidden)
        {
            HomeEntryButton button = HomeEntryButton.Create(entry, "UI/HomeSideButton", EntryContainer);
            button
                .Get<Button>()!
                .Clicked.SetOnlyListener(() => HideUntilReturn(entry.Open, static () => Instance.Show()));
            buttons.Add(button);
        }
        // Fills the buttons at once, since the first repeat comes half a second later.
        RefreshButtons();
        CallRepeatedly(nameof(RefreshButtons), RefreshInterval, RefreshInterval, unscaled: true);
    }

    /// <summary>Refreshes the buttons, since some of them show the time left.</summary>
    void RefreshButtons() => buttons.ForEach(static button => button.Refresh(true));

    public void ClickClose() => Hide();
}
