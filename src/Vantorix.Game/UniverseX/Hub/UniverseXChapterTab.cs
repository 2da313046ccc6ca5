namespace Vantorix.Game;

/// <summary>List of chapters. It opens at the first one that is not complete.</summary>
public sealed class UniverseXChapterTab : Component
{
    public ScrollRect ChapterScroll = null!;
    public UniverseXChapterCard[] ChapterCards = [];
    public Text SeasonEndText = null!;

    bool isOpened;

    static UniverseXManager Mode => UniverseXManager.Instance;

    protected override void Wake() => Mode.OnPassChanged += ShowChapters;

    protected override void OnDestroy() => Mode.OnPassChanged -= ShowChapters;

    protected override void OnEnable()
    {
        ShowChapters();
        if (isOpened)
            return;
        isOpened = true;
        // The cards have no positions yet, and the list could not scroll to one of them.
        ChapterScroll.Content!.GameObject.Get<LayoutGroup>()!.RebuildNow();
        int chapter = Math.Min(Mode.FirstIncompleteChapter, ChapterCards.Length);
        ChapterScroll.ScrollTo(ChapterCards[chapter - 1].Get<UIRect>()!);
    }

    protected override void Update() => ShowSeasonEnd();

    void ShowSeasonEnd() =>
        SeasonEndText.Value = Localize(
            "universe_x_season_ends",
            EventTime.FormatTimeLeft(UniverseXSeason.End - TrustedTime.Instance.UtcNow)
        );

    public void ShowChapters()
    {
        for (int i = 0; i < ChapterCards.Length; i++)
            ChapterCards[i].Show(Mode.Chapters[i]);
        ShowSeasonEnd();
    }
}
