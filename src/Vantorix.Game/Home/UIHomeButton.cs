namespace Vantorix.Game;

/// <summary>
/// Announces features and events that have opened since the last visit, one at a time. It does not block the screen:
/// the first press closes it and still has its usual effect.
/// </summary>
public sealed class UIHomeButton : Component, IBackStep
{
    const float ShownSeconds = 7;
    const float OpeningSeconds = 0.35f;
    const string StageKey = "FeatureStage";
    const string EventDayKey = "EventCardDay";

    /// <summary>
    /// Features introduced more levels ago than this are not announced, since the player has met them already.
    /// </summary>
    const int LevelsToLookBack = 12;

    public GameObject? panelNewFeature;
    public Image? imgFeature;
    public Text? txtHead;
    public Text? txtFeature;
    public Text? txtAbout;
    public HomeGuide? guide;

    public bool IsIntroducing => IsShown;

    /// <summary>The campaign level when the screen opened.</summary>
    public int lvCheck { get; private set; }

    public bool IsShown => panelNewFeature is { ActiveSelf: true };

    protected override void Wake() => lvCheck = HomeEntries.Level;

    /// <summary>
    /// Returns 1 if the feature of a stage was announced. The stage is the level that introduces the feature.
    /// </summary>
    public static int GetStageShow(int stage) => MGEncryptedData.GetInt(StageKey + stage);

    public static void SetStageShow(int stage, int value) => MGEncryptedData.SetInt(StageKey + stage, value);

    HomeEntry? Next() =>
        HomeEntries
            .All.Where(entry =>
                entry.AnnounceLevel > 1
                && entry.AnnounceLevel <= lvCheck
                && entry.AnnounceLevel > lvCheck - LevelsToLookBack
                && entry.IsAvailable
            )
            .OrderBy(static entry => entry.AnnounceLevel)
            .FirstOrDefault(static entry => GetStageShow(entry.AnnounceLevel) == 0);

    /// <summary>
    /// The event that is being announced. It is marked as announced only afterwards, so that its button stays where the
    /// hand points.
    /// </summary>
    EventListEntry? announcedEvent;

    /// <summary>
    /// The event to announce, at most one a day, since several may start at once. One that ends soon goes first, then
    /// the festival, then the one with the least time left. The button leads to a list of all events.
    /// </summary>
    static EventListEntry? NextEvent
    {
        get
        {
            if (MGEncryptedData.GetInt(EventDayKey) == GameCalendar.Today)
                return null;
            if (Array.Find(EventListEntry.All, static entry => entry.IsEnding) is { } ending)
                return ending;
            // The festival is the first entry of the list.
            return EventListEntry
                .All.Where(static entry => entry.IsNew)
                .MinBy(static entry => entry == EventListEntry.All[0] ? TimeSpan.Zero : entry.Left());
        }
    }

    public bool IsShowNewFeature() => Next() != null || NextEvent != null;

    public void CheckShowNewFeature()
    {
        if (panelNewFeature == null)
            return;
        if (Next() is { } entry)
        {
            SetStageShow(entry.AnnounceLevel, 1);
            string about = LocalizationManager.Instance.GetLocalizedValueWithDefault(entry.AboutKey, "");
            Show(entry, entry.Picture, entry.Text, about);
        }
        else if (NextEvent is { } nextEvent)
        {
            announcedEvent = nextEvent;
            MGEncryptedData.SetInt(EventDayKey, GameCalendar.Today);
            txtHead!.Key = nextEvent.IsNew ? "home_new" : "event_last_day";
            Show(HomeEntries.Events, nextEvent.Picture, nextEvent.Title, DescriptionOf(nextEvent));
        }
    }

    static string DescriptionOf(EventListEntry entry) => entry.Description + "\n" + entry.Time;

    void Show(HomeEntry entry, string picture, string title, string about)
    {
        imgFeature!.Sprite = Sprite.Load(picture);
        txtFeature!.Key = title;
        if (txtAbout != null)
            txtAbout.Value = about;
        panelNewFeature!.SetActive(true);
        panelNewFeature.Transform.LocalScale = Vector2.Zero;
        panelNewFeature.Transform.TweenScale(1, OpeningSeconds).Ease(Ease.OutBack).Unscaled();
        guide?.PointAt(entry);
        left = ShownSeconds;
    }

    /// <summary>
    /// Seconds left until the announcement closes. They only count while the player can read it, because it appears
    /// only once.
    /// </summary>
    float left;

    protected override void Update()
    {
        if (!IsShown || World.IsPaused)
            return;
        if (announcedEvent != null && txtAbout != null)
            txtAbout.Value = DescriptionOf(announcedEvent);
        // A popup on top takes the input and hides the announcement.
        if (!PopupManager.IsScreenFree)
            return;
        left -= Time.UnscaledDelta;
        if (left <= 0 || Input.PointerDown)
            Close();
    }

    /// <summary>Right after the screen has opened, the key press was probably meant for the previous one.</summary>
    bool IBackStep.GoBack()
    {
        if (!IsShown || PopupManager.Instance.popupStacks.Count > 0)
            return false;
        if (!EventBackButton.Instance.IsNew)
            Close();
        return true;
    }

    protected override void OnDestroy() => MarkAnnounced();

    void MarkAnnounced()
    {
        announcedEvent?.MarkAnnounced();
        announcedEvent = null;
    }

    void Close()
    {
        MarkAnnounced();
        panelNewFeature?.SetActive(false);
    }
}
