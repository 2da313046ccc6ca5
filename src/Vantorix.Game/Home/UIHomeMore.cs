/*
 * Lists the entries the home screen hides, as a grid of buttons built once when the popup starts.
 * The timer then only updates those buttons, so their set and order stay fixed.
 */
namespace Vantorix.Game;

/// <summary>The entries for which the home screen has no room.</summary>
public sealed class UIHomeMore : SingletonPopup<UIHomeMore>
{
    const int Columns = 4;
    const float Frame = 132;
    const float RowHeight = 138;
    const float RefreshInterval = 0.5f;

    public Transform list = null!;
    public UIRect frame = null!;

    readonly List<HomeEntryButton> buttons = [];

    protected override void Start()
    {
        base.Start();
        // Entries with a red dot come first; urgency decides only within each of the two groups.
        HomeEntry[] hidden =
        [
            .. HomeController
                .Instance.HiddenEntries.OrderByDescending(static entry => entry.HasRedDot)
                .ThenByDescending(static entry => entry.Urgency),
        ];
        // Rounds up, so 5 entries give (5 + 3) / 4 = 2 rows and a height of 132 + 2 * 138 = 408.
        int rows = (hidden.Length + Columns - 1) / Columns;
        frame.SizeDelta = frame.SizeDelta with { Y = Frame + RowHeight * rows };
        foreach (HomeEntry entry in hidden)
        {
            HomeEntryButton button = HomeEntryButton.Create(entry, "UI/HomeSideButton", list);
            button.Get<Button>()!.OnClick.Set(() => HideUntilReturn(entry.Go, static () => Instance.Show()));
            buttons.Add(button);
        }
        // The timer first fires after RefreshInterval, so this call fills the buttons until then.
        RefreshButtons();
        InvokeRepeating(nameof(RefreshButtons), RefreshInterval, RefreshInterval, unscaled: true);
    }

    /// <summary>Refreshes the buttons, since some of them show the time left.</summary>
    void RefreshButtons() => buttons.ForEach(static button => button.Show(true));

    public void ClickClose() => Hide();
}
