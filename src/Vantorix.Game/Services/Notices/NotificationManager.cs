namespace Vantorix.Game;

/// <summary>Something for which a player would come back to the window.</summary>
/// <param name="Text">The text that says so. It tells nothing of what somebody has written: others may look at this screen.</param>
/// <param name="IsBrief">It is over before a pause between two calls is.</param>
sealed record Recall(string Text, Func<bool> IsDue, bool IsBrief = false);

/// <summary>Calls who has gone to another window, if he wants that: once for each thing that has come about since, and not every moment.</summary>
public sealed class NotificationManager : TSingleton<NotificationManager>
{
    const string WantedKey = "ReciveNotifications";
    const float LookEvery = 2, AskEvery = 60;
    const double Pause = 60;

    static readonly Recall[] All =
    [
        new("match_all_here", static () => MatchFlow.Current is { Outcome: null, State.phase: MatchPhase.Counting or MatchPhase.Loading or MatchPhase.Flying }, IsBrief: true),
        new("survival_all_here", static () => SurvivalManager.Current is { Result: null, Room.beginTime: > 0 }, IsBrief: true),
        new("notice_challenge", static () => Wallet.IsChallenged || UIClanInvite.IsAsked, IsBrief: true),
        new("notice_letter", static () => LatestLetter > letterBefore),
        new("notice_clan_boss", static () => ClanHomeManager.News is { boss: > 0 }),
        new("txt_noti_normal_chest", static () => Chests.UntilVideo(TypeChest.NormalChest) <= TimeSpan.Zero),
        new("txt_noti_epic_chest", static () => Chests.UntilVideo(TypeChest.EpicChest) <= TimeSpan.Zero),
        new("txt_notifications7", static () => ItemManager.GetPVPEnergy() >= GameNumbers.MAX_ENERGY_TIME),
        new("txt_noti_clan_market", static () => OwnClan.Name != "" && ClanOffer.Left <= TimeSpan.Zero),
    ];

    /// <summary>What he has left unread keeps no new letter quiet.</summary>
    static long letterBefore;

    static long LatestLetter => DataStorage.chats.Where(static chat => chat.IsUnread).Max(static chat => chat.Messages.LastOrDefault()?.ti) ?? 0;

    readonly HashSet<Recall> known = [];
    double quietUntil;

    /// <summary>Nobody is called who has not asked for it.</summary>
    public static bool IsWanted
    {
        get => MGEncryptedData.GetInt(WantedKey) == 1;
        set => MGEncryptedData.SetInt(WantedKey, value ? 1 : 0);
    }

    protected override void OnAppPause(bool paused)
    {
        CancelInvoke();
        if (!paused || !IsWanted)
            return;
        letterBefore = LatestLetter;
        known.Clear();
        known.UnionWith(All.Where(static one => one.IsDue()));
        InvokeRepeating(nameof(Look), LookEvery, LookEvery, unscaled: true);
        InvokeRepeating(nameof(AskForClan), AskEvery, AskEvery, unscaled: true);
    }

    /// <summary>Few screens do so by themselves.</summary>
    void AskForClan()
    {
        if (OwnClan.Name != "")
            MailHome.CheckNoti();
    }

    void Look()
    {
        if (Array.Find(All, one => !known.Contains(one) && (one.IsBrief || Time.UnscaledNow >= quietUntil) && one.IsDue()) is not { } due)
            return;
        known.Add(due);
        quietUntil = Time.UnscaledNow + Pause;
        Outside.Notify?.Invoke(Say(due.Text));
    }
}
