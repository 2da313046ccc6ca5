namespace Vantorix.Game;

/// <summary>
/// Announces features and events that have opened since the last visit, one at a time. The announcement does not block
/// the screen. The first click closes it, and still has its usual effect.
/// </summary>
public sealed class NewFeatureAnnouncement : Component, IBackStep
{
    const float ShownSeconds = 7;
    const float OpeningSeconds = 0.35f;

    /// <summary>The level of a feature follows. There is one key for each level that opens one.</summary>
    const string AnnouncedLevelKeyPrefix = "FeatureStage";
    const string EventDayKey = "EventCardDay";

    /// <summary>
    /// Features introduced more levels ago than this are not announced, since the player has met them already.
    /// </summary>
    const int LevelsToLookBack = 12;

    public GameObject? Panel;
    public Image? FeatureImage;
    public Text? HeadingText;
    public Text? FeatureNameText;
    public Text? DescriptionText;
    public PointingHand? ButtonHand;

    /// <summary>
    /// The event that is being announced. It is marked as announced only afterwards, so that its button stays where the
    /// hand points.
    /// </summary>
    EventListEntry? announcedEvent;

    /// <summary>
    /// Seconds left until the announcement closes. They only count while the player can read it, because it appears
    /// only once.
    /// </summary>
    float secondsUntilClosing;

    /// <summary>The campaign level when the screen opened.</summary>
    public int CampaignLevel { get; private set; }

    /// <summary>Whether an announcement is open.</summary>
    public bool IsShown => Panel is { IsActiveSelf: true };

    protected override void Wake() => CampaignLevel = HomeEntries.HighestOpenLevel;

    /// <summary>Whether the feature that opens at a level was announced.</summary>
    public static bool IsLevelAnnounced(int level) => SaveData.GetInt(AnnouncedLevelKeyPrefix + level) == 1;

    public static void SetLevelAnnounced(int level, bool value) =>
        SaveData.SetInt(AnnouncedLevelKeyPrefix + level, value ? 1 : 0);

    /// <summary>Returns the feature to announce, or null.</summary>
    HomeEntry? FindNextFeature() =>
        HomeEntries
            .All.Where(entry =>
                entry.AnnounceLevel > 1
                && entry.AnnounceLevel <= CampaignLevel
                && entry.AnnounceLevel > CampaignLevel - LevelsToLookBack
                && entry.IsAvailable
            )
            .OrderBy(static entry => entry.AnnounceLevel)
            .FirstOrDefault(static entry => !IsLevelAnnounced(entry.AnnounceLevel));

    /// <summary>
    /// Returns the event to announce, or null. Several may start at once, but only one is announced per day. One that
    /// ends soon goes first, then the festival, then the one with the least time left.
    /// </summary>
    static EventListEntry? FindNextEvent()
    {
        if (SaveData.GetInt(EventDayKey) == GameCalendar.Today)
            return null;
        if (Array.Find(EventListEntry.All, static entry => entry.ShouldAnnounceEnd) is { } ending)
            return ending;
        if (EventListEntry.Festival.ShouldAnnounceStart)
            return EventListEntry.Festival;
        return EventListEntry
            .All.Where(static entry => entry.ShouldAnnounceStart)
            .MinBy(static entry => entry.TimeLeft());
    }

    public bool HasSomethingToAnnounce() => FindNextFeature() != null || FindNextEvent() != null;

    public void AnnounceNext()
    {
        if (Panel == null)
            return;
        if (FindNextFeature() is { } entry)
        {
            SetLevelAnnounced(entry.AnnounceLevel, true);
            string description = LocalizationManager.Instance.GetTextOrDefault(entry.DescriptionKey, "");
            Show(entry, entry.SpriteName, entry.TextKey, description);
        }
        else if (FindNextEvent() is { } nextEvent)
        {
            announcedEvent = nextEvent;
            SaveData.SetInt(EventDayKey, GameCalendar.Today);
            HeadingText!.Key = nextEvent.ShouldAnnounceStart ? "home_new" : "event_last_day";
            Show(HomeEntries.Events, nextEvent.Picture, nextEvent.TitleKey, GetDescription(nextEvent));
        }
    }

    static string GetDescription(EventListEntry entry) => entry.Description + "\n" + entry.CountdownText;

    void Show(HomeEntry entry, string picture, string title, string description)
    {
        FeatureImage!.Sprite = Sprite.Load(picture);
        FeatureNameText!.Key = title;
        if (DescriptionText != null)
            DescriptionText.Value = description;
        Panel!.SetActive(true);
        Panel.Transform.LocalScale = Vector2.Zero;
        Panel.Transform.TweenScale(1, OpeningSeconds).Ease(Ease.OutBack).RunWhilePaused();
        ButtonHand?.PointAt(entry);
        secondsUntilClosing = ShownSeconds;
    }

    protected override void Update()
    {
        if (!IsShown || World.IsInBackground)
            return;
        if (announcedEvent != null && DescriptionText != null)
            DescriptionText.Value = GetDescription(announcedEvent);
        // A popup on top takes the input and hides the announcement.
        if (!PopupManager.IsScreenFree)
            return;
        secondsUntilClosing -= Time.UnscaledDelta;
        if (secondsUntilClosing <= 0 || Input.WasPointerPressed)
            Close();
    }

    bool IBackStep.GoBack()
    {
        if (!IsShown || PopupManager.Instance.OpenPopups.Count > 0)
            return false;
        // Right after the screen has opened, the key press was probably meant for the previous one.
        if (!SceneBackKey.Instance.IsScreenNew)
            Close();
        return true;
    }

    protected override void OnDestroy() => MarkEventAnnounced();

    void MarkEventAnnounced()
    {
        announcedEvent?.MarkAnnounced();
        announcedEvent = null;
    }

    void Close()
    {
        MarkEventAnnounced();
        Panel?.SetActive(false);
    }
}
