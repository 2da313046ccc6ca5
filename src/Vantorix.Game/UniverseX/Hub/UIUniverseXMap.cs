/*
 * Fills the chapter rows and counts down to the end of the season. The rows are redrawn whenever
 * the map is enabled and when the map pass changes, but the list scrolls by itself only the first
 * time.
 */
namespace Vantorix.Game;

/// <summary>List of chapters. It opens at the first one that is not complete.</summary>
public sealed class UIUniverseXMap : Component
{
    public ScrollRect scroll = null!;
    public UIUniverseXChapter[] chapters = [];
    public Text EndsTime = null!;

    /// <summary>
    /// Set after the first scroll, so that returning to the tab keeps the player's position.
    /// </summary>
    bool isOpened;

    static UniverseXManager Mode => UniverseXManager.Instance;

    protected override void Wake() => Mode.OnMapRewardIAPChange += UpdateUI;

    protected override void OnDestroy() => Mode.OnMapRewardIAPChange -= UpdateUI;

    protected override void OnEnable()
    {
        UpdateUI();
        if (isOpened)
            return;
        isOpened = true;
        // The rows have not been laid out yet.
        scroll.Content!.GameObject.Get<LayoutGroup>()!.RebuildNow();
        // With ten chapters all complete, HighestChapter would be 10, so the index is capped at 9,
        // the last row.
        scroll.Show(chapters[Math.Min(Mode.HighestChapter, chapters.Length - 1)].Get<UIRect>()!);
    }

    protected override void Update() => ShowTime();

    void ShowTime() =>
        EndsTime.Value = Localize(
            "unix_season_ends",
            EventTime.Text(UniverseXManager.EndOfSeason - TrustedTime.Instance.UtcNow)
        );

    public void UpdateUI()
    {
        // There must be data for at least as many chapters as there are rows.
        for (int i = 0; i < chapters.Length; i++)
            chapters[i].Show(Mode.chapterData[i]);
        ShowTime();
    }
}
