/*
 * Builds a row for each event that runs at the moment of opening, then refreshes the texts of
 * these rows in Update. Show must create the rows before FitRows, which needs their number and
 * widths. An event that ends meanwhile keeps its row, which then says that it is over, until Show
 * rebuilds the list.
 */
namespace Vantorix.Game;

/// <summary>Lists all running events.</summary>
public sealed class EventListPopup : SingletonPopup<EventListPopup>
{
    const float RowHeight = 130;
    const float FramePadding = 132;
    const float MaxRowsHeight = 1040;

    public UIRect Frame = null!;
    public GameObject RowContainer = null!;

    readonly List<(EventListEntry Entry, EventRow Row)> shownRows = [];

    public void Show()
    {
        RowContainer.Transform.DestroyChildren();
        shownRows.Clear();
        foreach (EventListEntry entry in EventListEntry.All.Where(static entry => entry.IsRunning()))
        {
            EventRow row = Templates.Create("UI/EventRow", parent: RowContainer.Transform).Get<EventRow>()!;
            row.GameObject.Name = entry.TitleKey;
            row.Show(entry, () => Open(entry));
            shownRows.Add((entry, row));
            // Seeing the list counts as the announcement. Locked entries stay unmarked and can be
            // announced once they unlock.
            entry.MarkAnnounced();
        }
        FitRows();
        ShowOnTop();
        RequestBossRushSeasonIfUnknown();
    }

    /// <summary>
    /// Makes room for all rows. If there are many events, the rows become lower, but not narrower, because their texts
    /// need the width.
    /// </summary>
    void FitRows()
    {
        float height = RowHeight * shownRows.Count;
        // Eight rows fit exactly (8 × 130 = 1040); ten need 1300, so the scale is 0.8. Zero rows
        // give infinity, which Min turns into 1.
        float scale = Math.Min(1, MaxRowsHeight / height);
        RowContainer.Transform.LocalScale = scale * Vector2.One;
        foreach ((_, EventRow row) in shownRows)
        {
            UIRect rect = row.Get<UIRect>()!;
            // Cancels the container's scale: at 0.8, a width of 800 becomes 1000 and appears as
            // 800.
            rect.SizeDelta = rect.SizeDelta with { X = rect.SizeDelta.X / scale };
        }
        Frame.SizeDelta = Frame.SizeDelta with { Y = FramePadding + scale * height };
    }

    /// <summary>Only the server knows when the season of the boss rush ends.</summary>
    static void RequestBossRushSeasonIfUnknown()
    {
        bool isUnknown = ServerAnnouncements.BossRushSeason.TimeLeft <= TimeSpan.Zero;
        if (ServerLink.IsUp && HomeEntries.BossRush.IsUnlocked && isUnknown)
            BossRushRequests.Join(static _ => { });
    }

    protected override void Update()
    {
        foreach ((EventListEntry entry, EventRow row) in shownRows)
            row.ShowState(entry);
    }

    void Open(EventListEntry entry)
    {
        SoundManager.PlayClick();
        if (entry.IsUnlocked)
            HideUntilReturn(entry.Open, static () => Instance.Show());
        else
            ToastManager.Instance.Show(Localize(LocalizationKey.msg_pass_x_lv_campaign_first, entry.UnlockLevel - 1));
    }
}
