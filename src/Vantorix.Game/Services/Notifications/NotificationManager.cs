namespace Vantorix.Game;

/// <summary>An event for which a player may want to return to the game.</summary>
/// <param name="TextKey">
/// Key of the notification's text. The text never quotes a message, because other people may see the screen.
/// </param>
/// <param name="IsBrief">
/// Whether the event lasts only briefly. The player is then notified at once, even shortly after another notification.
/// </param>
sealed record NotificationTrigger(string TextKey, Func<bool> IsDue, bool IsBrief = false);

/// <summary>
/// Sends desktop notifications while the player uses another window, if notifications are on. There is one for each
/// event that happens in that time, with a pause in between.
/// </summary>
public sealed class NotificationManager : PersistentSingleton<NotificationManager>
{
    internal const string EnabledKey = "ReciveNotifications";
    const float CheckInterval = 2;
    const float ClanCheckInterval = 60;

    /// <summary>Length of the pause after each notification.</summary>
    const double PauseSeconds = 60;

    static readonly NotificationTrigger[] Triggers =
    [
        new(
            "match_all_here",
            static () =>
                MatchFlow.Current
                    is {
                        Outcome: null,
                        State.Phase: MatchPhase.CountingDown or MatchPhase.Loading or MatchPhase.Flying
                    },
            IsBrief: true
        ),
        new(
            "survival_all_here",
            static () => SurvivalRace.Current is { Result: null, State.BattleLoadTime: > 0 },
            IsBrief: true
        ),
        new(
            "notification_match",
            static () => TopBar.IsChallenged || ClanFightInvitationPopup.HasInvitation,
            IsBrief: true
        ),
        new("notification_message", static () => NewestUnreadTime > lastSeenMessageTime),
        new("notification_clan_boss", static () => ClanScreen.News is { FreeBossFights: > 0 }),
        new(
            "notification_normal_chest",
            static () => Chests.GetTimeUntilFreeChest(ChestType.NormalChest) <= TimeSpan.Zero
        ),
        new("notification_epic_chest", static () => Chests.GetTimeUntilFreeChest(ChestType.EpicChest) <= TimeSpan.Zero),
        new("notification_energy", static () => PlayerEnergy.GetAmount() >= GameNumbers.MaxEnergy),
        new("notification_clan_market", static () => OwnClan.Name != "" && ClanMarketOffer.TimeLeft <= TimeSpan.Zero),
    ];

    /// <summary>
    /// Time of the newest unread message when the player left the window. Only later messages are notified.
    /// </summary>
    static long lastSeenMessageTime;

    static long NewestUnreadTime =>
        SocialData.Chats.Where(static chat => chat.IsUnread).Max(static chat => chat.Messages.LastOrDefault()?.Time)
        ?? 0;

    /// <summary>
    /// Events that need no notification, because they had happened before the player left the window or were notified
    /// since.
    /// </summary>
    readonly HashSet<NotificationTrigger> handledTriggers = [];

    /// <summary>End of the pause after the last notification.</summary>
    double quietUntil;

    /// <summary>Off until the player switches notifications on.</summary>
    public static bool IsEnabled
    {
        get => SaveData.GetInt(EnabledKey) == 1;
        set => SaveData.SetInt(EnabledKey, value ? 1 : 0);
    }

    protected override void OnBackgroundChanged(bool paused)
    {
        CancelCalls();
        if (!paused || !IsEnabled)
            return;
        lastSeenMessageTime = NewestUnreadTime;
        handledTriggers.Clear();
        handledTriggers.UnionWith(Triggers.Where(static trigger => trigger.IsDue()));
        CallRepeatedly(nameof(NotifyIfDue), CheckInterval, CheckInterval, unscaled: true);
        CallRepeatedly(nameof(CheckClanNews), ClanCheckInterval, ClanCheckInterval, unscaled: true);
    }

    void CheckClanNews()
    {
        // Without the news from the server, the events of the clan would not be noticed. Few screens request it
        // themselves.
        if (OwnClan.Name != "")
            MailAndClanNews.Request();
    }

    void NotifyIfDue()
    {
        bool isPauseOver = Time.UnscaledNow >= quietUntil;
        NotificationTrigger? due = Array.Find(
            Triggers,
            trigger => !handledTriggers.Contains(trigger) && (trigger.IsBrief || isPauseOver) && trigger.IsDue()
        );
        if (due == null)
            return;
        handledTriggers.Add(due);
        quietUntil = Time.UnscaledNow + PauseSeconds;
        BackgroundNotifier.Notify?.Invoke(Localize(due.TextKey));
    }
}
