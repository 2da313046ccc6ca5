namespace Vantorix.Game;

/// <summary>All rewards of a series, with what each of them requires.</summary>
public sealed class UIPrizeList : SingletonPopup<UIPrizeList>
{
    /// <summary>Seconds until the rows have been laid out, so that the list can scroll to one of them.</summary>
    const float LayoutSeconds = 0.02f;

    public Text txtTitle = null!;
    public GameObject rows = null!;
    public ScrollRect view = null!;

    readonly List<ClanRow> shown = [];
    int next;

    /// <param name="claimedCount">The number of claimed rewards. The list opens at the next one.</param>
    public void Show(string title, int claimedCount, IReadOnlyList<ClanEntry> rewards)
    {
        txtTitle.Key = title;
        ClanEntry[] entries = [.. rewards];
        for (int i = 0; i < entries.Length && i < claimedCount; i++)
            entries[i] = entries[i] with { IsFaded = true, About = Localize("mail_taken") };
        shown.Fill(rows, entries);
        next = Math.Min(claimedCount, rewards.Count - 1);
        ShowOnTop();
        Invoke(nameof(ScrollToNext), LayoutSeconds, unscaled: true);
    }

    void ScrollToNext() => view.Show(shown[next].Get<UIRect>()!);

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
