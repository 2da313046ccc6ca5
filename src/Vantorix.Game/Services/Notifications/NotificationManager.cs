namespace Vantorix.Game;

/// <summary>An event for which a player may want to return to the game.</summary>
/// <param name="Text">
/// Text of the notification. It never quotes what somebody has written, because others may see the screen.
/// </param>
/// <param name="IsBrief">
/// Whether the event lasts only briefly. Its notification then does not wait for the pause after the previous one.
/// </param>
sealed record NotificationTrigger(string Text, Func<bool> IsDue, bool IsBrief = false);

/// <summary>
/// Sends desktop notifications to a player who has switched to another window, if they are on: one for each new event,
/// with a pause in between.
/// </summary>
public sealed class NotificationManager : PersistentSingleton<NotificationManager>
{
    internal const string EnabledKey = "ReciveNotifications";
    const float CheckInterval = 2;
    const float ClanCheckInterval = 60;
    const double Pause = 60;

    static readonly NotificationTrigger[] All =
    [
        new(
            "match_all_here",
            static () =>
                MatchFlow.Current
                    is { Outcome: null, State.phase: MatchPhase.Counting or MatchPhase.Loading or MatchPhase.Flying },
            IsBrief: true
        ),
        new(
            "survival_all_here",
            static () => SurvivalManager.Current is { Result: null, Room.beginTime: > 0 },
            IsBrief: true
        ),
        new("notice_challenge", static () => Wallet.IsChallenged || UIClanInvite.HasInvitation, IsBrief: true),
        new("notice_letter", static () => NewestUnreadTime > lastSeenMessageTime),
        new("notice_clan_boss", static () => ClanHomeManager.News is { boss: > 0 }),
        new("txt_noti_normal_chest", static () => Chests.TimeUntilVideo(TypeChest.NormalChest) <= TimeSpan.Zero),
        new("txt_noti_epic_chest", static () => Chests.TimeUntilVideo(TypeChest.EpicChest) <= TimeSpan.Zero),
        new("txt_notifications7", static () => ItemManager.GetPVPEnergy() >= GameNumbers.MAX_ENERGY_TIME),
        new("txt_noti_clan_market", static () => OwnClan.Name != "" && ClanOffer.TimeLeft <= TimeSpan.Zero),
    ];

    /// <summary>Time of the newest unread message when the player left. Only later ones count as new.</summary>
    static long lastSeenMessageTime;

    static long NewestUnreadTime =>
        DataStorage.chats.Where(static chat => chat.IsUnread).Max(static chat => chat.Messages.LastOrDefault()?.ti)
        ?? 0;

    readonly HashSet<NotificationTrigger> known = [];
    double quietUntil;

    /// <summary>Off until the player switches notifications on.</summary>
    public static bool IsEnabled
    {
        get => MGEncryptedData.GetInt(EnabledKey) == 1;
        set => MGEncryptedData.SetInt(EnabledKey, value ? 1 : 0);
    }

    protected override void OnAppPause(bool paused)
    {
        CancelInvoke();
        if (!paused || !IsEnabled)
            return;
        lastSeenMessageTime = NewestUnreadTime;
        known.Clear();
        known.UnionWith(All.Where(static trigger => trigger.IsDue()));
        InvokeRepeating(nameof(NotifyIfDue), CheckInterval, CheckInterval, unscaled: true);
        InvokeRepeating(nameof(CheckClanNews), ClanCheckInterval, ClanCheckInterval, unscaled: true);
    }

    /// <summary>Checks for clan news, because few screens do so by themselves.</summary>
    void CheckClanNews()
    {
        if (OwnClan.Name != "")
            MailHome.CheckNoti();
    }

    void NotifyIfDue()
    {
        bool isPauseOver = Time.UnscaledNow >= quietUntil;
        NotificationTrigger? due = Array.Find(
            All,
            trigger => !known.Contains(trigger) && (trigger.IsBrief || isPauseOver) && trigger.IsDue()
        );
        if (due == null)
            return;
        known.Add(due);
        quietUntil = Time.UnscaledNow + Pause;
        BackgroundNotifier.Notify?.Invoke(Localize(due.Text));
    }
}
