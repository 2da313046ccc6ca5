namespace Vantorix.Game;

/// <summary>
/// An event in the list of running events. The entries are in <c>EventListEntry.All.cs</c>, and a new event needs one
/// there.
/// </summary>
/// <param name="TitleKey">Text key of the name.</param>
/// <param name="TimeLeft">Returns the time until the event ends; zero if it does not end.</param>
/// <param name="ProgressText">Returns what the player has reached so far.</param>
public sealed partial record EventListEntry(
    string TitleKey,
    string Picture,
    Func<bool> IsRunning,
    Func<TimeSpan> TimeLeft,
    Func<string> ProgressText,
    Action Open
)
{
    const string StartAnnouncedKey = "EventTold";
    const string EndAnnouncedKey = "EventEndTold";

    /// <summary>Whether there is something to claim or to buy, so that the entry gets a red dot.</summary>
    public Func<bool> HasNews { get; init; } = static () => false;

    /// <summary>
    /// Whether the player has claimed everything, so that the end of the event need not be announced.
    /// </summary>
    public Func<bool> HasClaimedEverything { get; init; } = static () => false;

    /// <summary>The campaign level that unlocks the event.</summary>
    public int UnlockLevel { get; init; } = GameNumbers.EventUnlockLevel;

    /// <summary>
    /// Returns a text that is different for each run of the event. It is empty for permanent events, which are never
    /// announced.
    /// </summary>
    public Func<string> RunId { get; init; } = static () => "";

    /// <summary>Text key of the description.</summary>
    public string DescriptionKey
    {
        get => field ?? TitleKey + "_about";
        init;
    }

    /// <summary>Returns a text that replaces the description, or null.</summary>
    public Func<string?> CustomDescription { private get; init; } = static () => null;

    public string Description => CustomDescription() ?? Localize(DescriptionKey);

    /// <summary>
    /// Returns a text that replaces the countdown "Ends in …", or null. Needed where there is more to say or the end is
    /// unknown.
    /// </summary>
    public Func<string?> CustomCountdown { private get; init; } = static () => null;

    /// <summary>Number of the season; 0 if it is unknown or the event has no seasons.</summary>
    public Func<int> SeasonNumber { private get; init; } = static () => 0;

    public bool IsUnlocked => HomeEntries.HighestOpenLevel >= UnlockLevel;

    /// <summary>Text with the time until the event ends or begins.</summary>
    public string CountdownText
    {
        get
        {
            if (!IsRunning())
                return Localize("event_over");
            if (CustomCountdown() is { } text)
                return text;
            TimeSpan left = TimeLeft();
            return left > TimeSpan.Zero
                ? SeasonPrefix + Localize("time_ends_in", EventTime.FormatTimeLeft(left))
                : Localize("event_always");
        }
    }

    string SeasonPrefix
    {
        get
        {
            int season = SeasonNumber();
            return season > 0 ? Localize("boss_rush_season", season) + " · " : "";
        }
    }

    /// <summary>
    /// Returns whether to announce this run. Nothing is announced before the event list itself has been introduced.
    /// </summary>
    bool IsUnannounced(string keyPrefix)
    {
        bool isListIntroduced = HomeEntries.HighestOpenLevel >= HomeEntries.Events.AnnounceLevel;
        if (!isListIntroduced || !IsRunning() || !IsUnlocked)
            return false;
        string runId = RunId();
        return runId != "" && SaveData.GetString(keyPrefix + TitleKey) != runId;
    }

    /// <summary>Whether to announce that the event has begun or is about to.</summary>
    public bool ShouldAnnounceStart => IsUnannounced(StartAnnouncedKey);

    /// <summary>Whether to announce that the event ends within a day.</summary>
    public bool ShouldAnnounceEnd
    {
        get
        {
            TimeSpan left = TimeLeft();
            bool isLastDay = left > TimeSpan.Zero && left < TimeSpan.FromDays(1);
            return isLastDay && IsUnannounced(EndAnnouncedKey) && !HasClaimedEverything();
        }
    }

    /// <summary>Marks the event as announced. On its last day this covers both its beginning and its end.</summary>
    public void MarkAnnounced()
    {
        if (ShouldAnnounceEnd)
            SaveData.SetString(EndAnnouncedKey + TitleKey, RunId());
        if (ShouldAnnounceStart)
            SaveData.SetString(StartAnnouncedKey + TitleKey, RunId());
    }

    /// <summary>
    /// Returns the text on the home screen button: a new event, or else the time left of the one that ends first.
    /// </summary>
    public static string GetHomeButtonText()
    {
        EventListEntry[] runningEvents =
        [
            .. All.Where(static entry => entry.IsRunning() && entry.IsUnlocked && entry.RunId() != ""),
        ];
        if (Array.Exists(runningEvents, static entry => entry.ShouldAnnounceStart))
            return Localize("home_new");
        TimeSpan shortestTimeLeft = runningEvents
            .Select(static entry => entry.TimeLeft())
            .Where(static left => left > TimeSpan.Zero)
            .DefaultIfEmpty()
            .Min();
        return shortestTimeLeft > TimeSpan.Zero ? EventTime.FormatTimeLeft(shortestTimeLeft) : "";
    }

    public bool HasRedDot => IsRunning() && IsUnlocked && HasNews();
}
