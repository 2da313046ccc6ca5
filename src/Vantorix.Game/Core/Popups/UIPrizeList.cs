namespace Vantorix.Game;

/// <summary>All rewards of a series, with what each of them requires.</summary>
public sealed class UIPrizeList : SingletonPopup<UIPrizeList>
{
    public Text txtTitle = null!;
    public GameObject rows = null!;
    public ScrollRect view = null!;

    readonly List<ClanRow> shown = [];
    int next;

    /// <param name="taken">The number of claimed rewards. The list opens at the next one.</param>
    public void Show(string title, int taken, IReadOnlyList<ClanEntry> steps)
    {
        txtTitle.Key = title;
        shown.Fill(
            rows,
            [
                .. steps.Select(
                    (step, i) => i < taken ? step with { IsFaded = true, About = Localize("mail_taken") } : step
                ),
            ]
        );
        next = Math.Min(taken, steps.Count - 1);
        Show(null, true, null);
        Invoke(nameof(ShowNext), 0.02f, unscaled: true);
    }

    void ShowNext() => view.Show(shown[next].Get<UIRect>()!);

    public void ClickClose()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
