using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Connection to the server for friends, chats and challenges. It stays open while the game runs and reconnects when it
/// is lost. Screens subscribe to its events.
/// </summary>
public sealed partial class SocialConnection : PersistentSingleton<SocialConnection>
{
    const float PingInterval = 10;
    const float ManualReconnectDelay = 0.7f;
    static readonly TimeSpan ReconnectDelay = TimeSpan.FromSeconds(10);

    public readonly Signal<ChatMessage> FriendMessageArrived = new();
    public readonly Signal<FriendStatusMessage> FriendCameOnline = new();

    /// <summary>Notifications shown since the player last opened one.</summary>
    public int IgnoredNoticeCount;

    /// <summary>Whether the server has accepted the login on this connection.</summary>
    public bool IsLoggedIn { get; private set; }

    readonly PendingSocialRequests pendingRequests = new();
    WebSocketLink? link;
    bool isConnecting;

    /// <summary>Whether the clan battle has changed. The news is read once the player is not in a battle.</summary>
    bool hasClanBattleNews;

    /// <summary>
    /// Returns the text to show in an empty list. If the list is empty because there is no connection, the text says
    /// so.
    /// </summary>
    public string GetEmptyListText(string emptyKey)
    {
        if (IsLoggedIn)
            return Localize(emptyKey);
        return Localize(isConnecting ? "loading_one_moment" : "msg_check_internet");
    }

    protected override void Start()
    {
        SocialData.LoadChats();
        Connect();
    }

    protected override void OnDestroy()
    {
        pendingRequests.Abandon();
        link?.Dispose();
    }

    void Connect()
    {
        isConnecting = ServerLink.IsOpen;
        FriendActivity.Raise();
        if (!isConnecting)
            return;
        link = new WebSocketLink();
        link.Opened.Add(LogIn);
        link.Received.Add(HandleMessage);
        link.Closed.Add(OnDisconnected);
        link.Connect(SocialProtocol.Path);
    }

    /// <summary>Reconnects at the player's request, instead of waiting for the next retry.</summary>
    public void ReconnectNow()
    {
        if (IsLoggedIn || isConnecting)
            return;
        isConnecting = true;
        FriendActivity.Raise();
        CancelCalls(nameof(Connect));
        CallLater(nameof(Connect), ManualReconnectDelay, unscaled: true);
    }

    /// <summary>Drops the connection, so that the next one logs in with the player's new id.</summary>
    public void LogInAgain() => link?.Dispose();

    void OnDisconnected()
    {
        IsLoggedIn = false;
        isReportedInBattle = false;
        isConnecting = false;
        // The server sends unconfirmed messages again over the next connection.
        unconfirmedMessages.Clear();
        CancelCalls(nameof(Ping));
        if (!this.Exists())
            return;
        float delay = (float)ServerLink.SpreadOut(ReconnectDelay).TotalSeconds;
        CallLater(nameof(Connect), delay, unscaled: true);
        SocialData.MarkAllOffline();
        FriendActivity.Raise();
        EndPendingInvitations();
        pendingRequests.EndSent();
    }

    static SocialRequest LoginRequest =>
        new(SocialProtocol.Login, PlayerName: ProgressStore.GetPlayerName(""), AvatarOrInBattle: Avatars.ChosenAvatar);

    void LogIn()
    {
        SendAndAwaitAnswer(LoginRequest, SocialProtocol.Result, FinishLogin);
        pendingRequests.SendWaiting(Send);
        CallRepeatedly(nameof(Ping), PingInterval, PingInterval, unscaled: true);
    }

    void FinishLogin(JsonElement? answer)
    {
        if (answer == null)
        {
            // Without a login, nothing can be sent or received on this connection, so try a new one.
            link?.Dispose();
            return;
        }
        IsLoggedIn = IsSuccess(answer);
        isConnecting = false;
        RequestNews();
        SendWaitingReports();
    }

    /// <summary>Asks for everything that may have changed while there was no connection.</summary>
    void RequestNews()
    {
        RequestFollowList();
        PublicChat.ReloadAll();
        if (OwnClan.Name != "")
            OwnClanBattle.RequestState();
        OpenMatches.RequestOpenResults();
    }

    /// <summary>
    /// Reports the results of battles that ended without a connection. They only count until a deadline, so their
    /// features do not have to be opened first.
    /// </summary>
    static void SendWaitingReports()
    {
        TournamentReport.SendWaitingReport(UnpaidTournaments.PayEnded);
        BossRushReports.SendAll(static () => { });
        ClanBossFight.SendReports(static () => { });
        TournamentPoints.SendReports(static () => { });
    }

    /// <summary>Repeats the login request, so that others see the player's new name at once.</summary>
    public void SendName() => SendAndAwaitAnswer(LoginRequest, SocialProtocol.Result, static _ => { });

    void Ping() => Send(new(SocialProtocol.Ping));

    internal bool Send(SocialRequest request) => link?.Send(JsonSerializer.Serialize(request)) == true;

    static bool IsSuccess(JsonElement? answer) => answer?.GetProperty("s").GetInt32() == 0;

    /// <summary>Sends a request. If the connection is still being opened, it is sent after the login.</summary>
    /// <param name="code">Code of the expected response.</param>
    /// <param name="answered">Runs once: with the response, or with null after a timeout.</param>
    void SendAndAwaitAnswer(SocialRequest request, int code, Action<JsonElement?> answered)
    {
        bool isSent = Send(request);
        if (isSent || ServerLink.IsUp || ServerLink.HasPendingResponses)
            pendingRequests.Add(request, code, answered, isSent);
        else
            answered(null);
    }

    protected override void Update()
    {
        ReportBattleState();
        ConfirmSavedMessages();
        if (hasClanBattleNews && !BattleManager.IsPlaying)
        {
            hasClanBattleNews = false;
            OwnClanBattle.RequestState();
        }
        OwnClanBattle.AnnounceNews();
        pendingRequests.EndTimedOut();
    }
}
