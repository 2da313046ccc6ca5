/*
 * Builds one row for each event that is running when Show is called, and fits the rows into a
 * frame of limited height. Show also fills the list of entry and row pairs, which Update walks to
 * refresh their state. A tap leads to Open, which passes Show on as the callback for the player's
 * return.
 */
namespace Vantorix.Game;

/// <summary>Lists all running events.</summary>
public sealed class UIEventList : SingletonPopup<UIEventList>
{
    const float RowHeight = 130;
    const float FramePadding = 132;
    const float MaxRowsHeight = 1040;

    public UIRect frame = null!;
    public GameObject rows = null!;

    readonly List<(EventListEntry Entry, EventRow Row)> shown = [];

    public void Show()
    {
        foreach (EventListEntry entry in EventListEntry.All.Where(static entry => entry.IsRunning()))
        {
            EventRow row = Templates.Create("UI/EventRow", parent: rows.Transform).Get<EventRow>()!;
            row.GameObject.Name = entry.Title;
            row.Show(entry, () => Open(entry));
            shown.Add((entry, row));
            entry.MarkAnnounced();
        }
        float height = RowHeight * shown.Count;
        // Up to 8 rows keep their full size, as 8 * 130 = 1040. Ten rows need 1300, so the scale
        // is 0.8 and the frame becomes 132 + 1040 = 1172 high. Without rows, the float division
        // gives infinity and the scale stays 1.
        float scale = Math.Min(1, MaxRowsHeight / height);
        rows.Transform.LocalScale = scale * Vector2.One;
        // If there are many events, the rows become lower, but not narrower, because their texts need the width.
        foreach ((_, EventRow row) in shown)
        {
            UIRect rect = row.Get<UIRect>()!;
            rect.SizeDelta = rect.SizeDelta with { X = rect.SizeDelta.X / scale };
        }
        frame.SizeDelta = frame.SizeDelta with { Y = FramePadding + scale * height };
        ShowOnTop();
        // Only the server knows when the season of the boss rush ends.
        if (ServerLink.IsUp && HomeEntries.BossRush.IsOpen && GAMESTATE.raidLeague.Left <= TimeSpan.Zero)
            GameRequests.JoinBossRushBehaviour.JoinBossRush(static _ => { });
    }

    protected override void Update()
    {
        foreach ((EventListEntry entry, EventRow row) in shown)
            row.ShowState(entry);
    }

    void Open(EventListEntry entry)
    {
        SoundManager.PlayClick();
        // A locked entry names the level before its own, so level 21 asks for 20.
        if (entry.IsOpen)
            HideUntilReturn(entry.Open, static () => Instance.Show());
        else
            ToastManager.instance.Show(Localize(LocalizationKey.msg_pass_x_lv_campaign_first, entry.Level - 1));
    }
}
