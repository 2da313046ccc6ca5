namespace Vantorix.Game;

/// <summary>All rewards of a series, with what each of them requires.</summary>
public sealed class PrizeListPopup : SingletonPopup<PrizeListPopup>
{
    /// <summary>Seconds until the rows have been laid out, so that the list can scroll to one of them.</summary>
    const float LayoutSeconds = 0.02f;

    public Text TitleText = null!;
    public GameObject Rows = null!;
    public ScrollRect ScrollView = null!;

    readonly List<ListRow> shownRows = [];
    int nextRewardIndex;

    /// <param name="title">A text key.</param>
    /// <param name="claimedCount">The number of claimed rewards. The list opens at the next one.</param>
    public void Show(string title, int claimedCount, IReadOnlyList<ListEntry> rewards)
    {
        TitleText.Key = title;
        ListEntry[] entries = [.. rewards];
        for (int i = 0; i < entries.Length && i < claimedCount; i++)
            entries[i] = entries[i] with { IsFaded = true, Description = Localize("mail_taken") };
        shownRows.Fill(Rows, entries);
        nextRewardIndex = Math.Min(claimedCount, rewards.Count - 1);
        ShowOnTop();
        CallLater(nameof(ScrollToNext), LayoutSeconds, unscaled: true);
    }

    void ScrollToNext() => ScrollView.ScrollTo(shownRows[nextRewardIndex].Get<UIRect>()!);

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
