using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Connection to the server for friends, chats and challenges. It stays open while the game runs and reconnects when it
/// is lost. Screens subscribe to its events.
/// </summary>
public sealed partial class SocialConnection : PersistentSingleton<SocialConnection>
{
    const float PingInterval = 10;
    const float RequestTimeout = 5;
    const float ReconnectDelay = 10;
    const float ManualReconnectDelay = 0.7f;

    public readonly Signal<ChatMessage> FriendMessageArrived = new();
    public readonly Signal<FriendStatusMessage> FriendCameOnline = new();

    /// <summary>Notifications shown since the player last opened one.</summary>
    public int IgnoredNoticeCount;

    /// <summary>Whether the server has accepted the login on this connection.</summary>
    public bool IsLoggedIn { get; private set; }

    WebSocketLink? link;
    bool isConnecting;

    /// <summary>Whether the clan battle has changed. The news is read once the player is not in a battle.</summary>
    bool hasClanBattleNews;

    // A response does not say to which request it belongs. It only has a code for its type, such as "players found".
    // But the server answers in the order of the requests, so a response belongs to the oldest request that expects its
    // code.

    /// <summary>The requests that wait for a response, the oldest first.</summary>
    readonly List<PendingRequest> pendingRequests = [];

    /// <summary>
    /// Expected codes of requests that have timed out. Their responses may still arrive late, before those to newer
    /// requests.
    /// </summary>
    readonly List<int> timedOutCodes = [];

    /// <param name="Code">Code of the expected response.</param>
    /// <param name="Deadline">Time at which the request fails.</param>
    sealed record PendingRequest(SocialRequest Request, int Code, Action<JsonElement?> Answered, double Deadline)
    {
        public bool IsSent { get; set; }

        /// <summary>
        /// Whether a response that was taken for a late one may have been for this request. That happens if the older
        /// request was never answered at all, because the server could not handle it.
        /// </summary>
        public bool MayHaveBeenAnswered { get; set; }
    }

    /// <summary>
    /// Used for messages that are saved. It refuses those without a name, because a chat with them could not be opened
    /// again.
    /// </summary>
    static readonly JsonSerializerOptions StrictJsonOptions = new()
    {
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    /// <summary>
    /// Returns the text to show in an empty list. If the list is empty because there is no connection, the text says
    /// so.
    /// </summary>
    public string GetEmptyListText(string emptyKey)
    {
        if (IsLoggedIn)
            return Localize(emptyKey);
        return Localize(isConnecting ? "clan_waiting" : "msg_check_internet");
    }

    protected override void Start()
    {
        SocialData.LoadChats();
        Connect();
    }

    protected override void OnDestroy()
    {
        ServerLink.AddPendingResponses(-pendingRequests.Count);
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

    /// <summary>Repeats the login request, so that others see the player's new name at once.</summary>
    public void SendName() => SendAndAwaitAnswer(LoginRequest, SocialProtocol.Result, static _ => { });

    static SocialRequest LoginRequest =>
        new(SocialProtocol.Login, PlayerName: ProgressStore.GetPlayerName(""), AvatarOrInBattle: Avatars.ChosenAvatar);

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
        CallLater(nameof(Connect), ReconnectDelay, unscaled: true);
        SocialData.MarkAllOffline();
        FriendActivity.Raise();
        EndPendingInvitation();
        // Requests that were sent over the lost connection will never be answered. Drop them, so that responses over
        // the next connection are not taken for theirs.
        timedOutCodes.Clear();
        for (int i = pendingRequests.Count - 1; i >= 0; i--)
        {
            if (pendingRequests[i].IsSent)
                CompleteRequest(i, answer: null);
        }
    }

    /// <summary>Without a connection, a pending challenge can neither be answered nor cancelled.</summary>
    void EndPendingInvitation()
    {
        string? acceptedOpponent = acceptedPlayerName == "" ? null : partnerId;
        if ((OpenInvitation?.SenderId ?? acceptedOpponent) is { } opponent)
            HandleEndedInvitation(new(SocialProtocol.InvitationEnded, opponent, InvitationEnd.Gone));
    }

    void LogIn()
    {
        SendAndAwaitAnswer(LoginRequest, SocialProtocol.Result, FinishLogin);
        foreach (PendingRequest pending in pendingRequests)
            pending.IsSent = pending.IsSent || Send(pending.Request);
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
        RequestFollowList();
        PublicChat.ReloadAll();
        if (OwnClan.Name != "")
            OwnClanBattle.RequestState();
        OpenMatches.RequestOpenResults();
        // The results of battles without a connection only count until a deadline, so report them at once.
        TournamentReport.SendWaitingReport(UnpaidTournaments.PayEnded);
        BossRushReports.SendAll(static () => { });
        ClanBossFight.SendReports(static () => { });
        TournamentPoints.SendReports(static () => { });
    }

    void Ping() => Send(new(SocialProtocol.Ping));

    internal bool Send(SocialRequest request) => link?.Send(JsonSerializer.Serialize(request)) == true;

    static bool IsSuccess(JsonElement? answer) => answer?.GetProperty("s").GetInt32() == 0;

    /// <summary>Sends a request. If the connection is still being opened, it is sent after the login.</summary>
    /// <param name="code">Code of the expected response.</param>
    /// <param name="answered">Runs once: with the response, or with null after a timeout.</param>
    void SendAndAwaitAnswer(SocialRequest request, int code, Action<JsonElement?> answered)
    {
        bool isSent = Send(request);
        if (!isSent && !ServerLink.IsUp && !ServerLink.HasPendingResponses)
        {
            answered(null);
            return;
        }
        ServerLink.AddPendingResponses(1);
        pendingRequests.Add(
            new PendingRequest(request, code, answered, Time.UnscaledNow + RequestTimeout) { IsSent = isSent }
        );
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
        EndTimedOutRequests();
    }

    void EndTimedOutRequests()
    {
        for (int i = pendingRequests.Count - 1; i >= 0; i--)
        {
            if (Time.UnscaledNow < pendingRequests[i].Deadline)
                continue;
            if (pendingRequests[i] is { IsSent: true, MayHaveBeenAnswered: false })
                timedOutCodes.Add(pendingRequests[i].Code);
            CompleteRequest(i, answer: null);
        }
    }

    void CompleteRequest(int index, JsonElement? answer)
    {
        Action<JsonElement?> answered = pendingRequests[index].Answered;
        pendingRequests.RemoveAt(index);
        ServerLink.AddPendingResponses(-1);
        answered(answer);
    }

    void HandleMessage(string data)
    {
        using JsonDocument message = JsonDocument.Parse(data);
        int code = message.RootElement.GetProperty("c").GetInt32();
        CompleteFirstRequestFor(code, message.RootElement);
        switch (code)
        {
            case SocialProtocol.MatchInvitation:
                HandleInvitation(message.Deserialize<MatchInvitationMessage>()!);
                break;
            case SocialProtocol.InvitationAccepted:
                HandleAcceptedInvitation(message.Deserialize<MatchInvitationMessage>()!);
                break;
            case SocialProtocol.InvitationEnded:
                HandleEndedInvitation(message.Deserialize<InvitationEndedMessage>()!);
                break;
            case SocialProtocol.FollowLists:
                ReceiveFollowList(message.Deserialize<FollowListsMessage>()!);
                break;
            case SocialProtocol.PrivateMessage:
                ReceivePrivateMessage(message.Deserialize<ChatMessage>(StrictJsonOptions)!);
                break;
            case SocialProtocol.OwnMessage:
                ReceiveOwnMessage(message.Deserialize<ChatMessage>(StrictJsonOptions)!);
                break;
            case SocialProtocol.ChatReadElsewhere:
                ReceiveReadMark(message.Deserialize<ChatMessage>()!);
                break;
            case SocialProtocol.NotDelivered:
                ChatMessage lost = message.Deserialize<ChatMessage>()!;
                if (lost.SenderId == "")
                    PublicChat.ReportLostMessage(lost.Text);
                SocialData.MarkUndelivered(lost.SenderId, lost.Text);
                FriendActivity.Raise();
                break;
            case SocialProtocol.ClanMessage:
                PublicChat.Clan.Receive([message.Deserialize<ChatMessage>()!]);
                break;
            case SocialProtocol.ClanChatHistory:
                PublicChat.Clan.Receive(message.Deserialize<ChatHistoryMessage>()!.Messages, isWholeHistory: true);
                break;
            case SocialProtocol.WorldChatHistory or SocialProtocol.NewWorldMessages:
                PublicChat.World.Receive(
                    message.Deserialize<ChatHistoryMessage>()!.Messages,
                    isWholeHistory: code == SocialProtocol.WorldChatHistory
                );
                break;
            case SocialProtocol.ClanChanged:
                ClanChangedMessage changed = message.Deserialize<ClanChangedMessage>()!;
                OwnClan.ApplyChange(changed.ClanName, changed.ClanEmblem);
                break;
            case SocialProtocol.ClanBattleChanged:
                hasClanBattleNews = true;
                break;
            case SocialProtocol.Followed:
                ReceiveFollower(message.Deserialize<FriendStatusMessage>()!);
                break;
            case SocialProtocol.FriendStatus:
                ReceiveFriendStatus(message.Deserialize<FriendStatusMessage>(StrictJsonOptions)!);
                break;
        }
    }

    /// <summary>
    /// Completes the oldest request that expects this code. A late response is ignored, because its request has timed
    /// out.
    /// </summary>
    void CompleteFirstRequestFor(int code, JsonElement answer)
    {
        bool isLateResponse = timedOutCodes.Remove(code);
        if (isLateResponse)
        {
            foreach (PendingRequest pending in pendingRequests.Where(request => request.Code == code))
                pending.MayHaveBeenAnswered = true;
            return;
        }
        int index = pendingRequests.FindIndex(pending => pending.IsSent && pending.Code == code);
        if (index >= 0)
            CompleteRequest(index, answer);
    }

    /// <summary>Calls back with null if the server does not answer.</summary>
    public void SearchPlayers(string name, Action<List<PlayerInfo>?> done) =>
        SendAndAwaitAnswer(
            new(SocialProtocol.Search, PlayerName: name),
            SocialProtocol.PlayersFound,
            answer => done(answer?.Deserialize<PlayersFoundMessage>()!.Players)
        );
}
