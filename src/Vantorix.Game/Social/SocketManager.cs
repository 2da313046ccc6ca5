using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Connection to the server for friends, chats and challenges. It stays open while the game runs and reconnects when it
/// is lost. Screens subscribe to its events.
/// </summary>
public sealed partial class SocketManager : PersistentSingleton<SocketManager>
{
    const float PingInterval = 10;
    const float RequestTimeout = 5;
    const float ReconnectDelay = 10;
    const float ManualReconnectDelay = 0.7f;

    public readonly Signal<ChatReceipt> eventMessNoti = new();
    public readonly Signal<UserStatus> eventStatusNoti = new();

    /// <summary>Notifications shown since the player last opened one.</summary>
    public int turnIgnoreNoti;

    /// <summary>
    /// Pending requests in the order in which they were made, which is also the order of the responses.
    /// </summary>
    readonly List<PendingRequest> pendingRequests = [];

    /// <summary>
    /// Codes of responses whose requests have timed out. They still arrive, before those to later requests.
    /// </summary>
    readonly List<int> timedOutCodes = [];

    sealed record PendingRequest(SocialRequest Request, int Code, Action<JsonElement?> Answered, double Until)
    {
        public bool IsSent { get; set; }

        /// <summary>
        /// Whether a response that was taken for a late one may have been for this request. The server drops what it
        /// cannot handle, and then no other response follows.
        /// </summary>
        public bool MayBeAnswered { get; set; }
    }

    LiveLink? link;

    /// <summary>Whether the server has accepted the login on this connection.</summary>
    public bool isLoggedIn { get; private set; }

    bool isConnecting;

    /// <summary>Whether the clan battle has changed. The news is read once the player is not in a battle.</summary>
    bool hasClanBattleNews;

    /// <summary>
    /// Returns the text for an empty list: the given one, or that there is no connection, if that is the reason.
    /// </summary>
    public string NoticeFor(string emptyKey)
    {
        if (isLoggedIn)
            return Localize(emptyKey);
        return Localize(isConnecting ? "clan_waiting" : "msg_check_internet");
    }

    protected override void Start()
    {
        DataStorage.LoadChats();
        ReConnect();
    }

    protected override void OnDestroy()
    {
        ServerLink.AddPendingResponses(-pendingRequests.Count);
        link?.Dispose();
    }

    void ReConnect()
    {
        isConnecting = ServerLink.IsOpen;
        eventFriends.Raise();
        if (!isConnecting)
            return;
        link = new LiveLink();
        link.Opened.Add(Login);
        link.Received.Add(HandleMsg);
        link.Closed.Add(OnDisconnected);
        link.Connect(SocialDoor.Path);
    }

    /// <summary>Reconnects at the player's request, instead of waiting for the next retry.</summary>
    public void TryNow()
    {
        if (isLoggedIn || isConnecting)
            return;
        isConnecting = true;
        eventFriends.Raise();
        CancelInvoke(nameof(ReConnect));
        Invoke(nameof(ReConnect), ManualReconnectDelay, unscaled: true);
    }

    /// <summary>Drops the connection, so that the next one logs in with the player's new id.</summary>
    public void LogInAgain() => link?.Dispose();

    /// <summary>Repeats the login request, so that others see the player's new name at once.</summary>
    public void SendName() => SendRequest(LoginRequest, SocialDoor.Result, static _ => { });

    static SocialRequest LoginRequest => new(SocialDoor.Login, n: SyncDataUtil.GetNameUser(""), a: Avatars.Own);

    void OnDisconnected()
    {
        isLoggedIn = isFighting = isConnecting = false;
        // The server sends them again over the next connection.
        unconfirmed.Clear();
        CancelInvoke(nameof(Ping));
        if (!this.IsAlive())
            return;
        Invoke(nameof(ReConnect), ReconnectDelay, unscaled: true);
        DataStorage.MarkAllOffline();
        eventFriends.Raise();
        // Without a connection, a pending challenge can neither be answered nor cancelled, so end it.
        string? acceptedOpponent = acceptedName == "" ? null : partner;
        if ((Challenge?.oK ?? acceptedOpponent) is { } opponent)
            OnInvitationEnded(new(SocialDoor.InvitationOver, opponent, InvitationEnd.Gone));
        // Requests sent over the lost connection will never be answered. Drop them, so that replies on the new one
        // match its own requests.
        timedOutCodes.Clear();
        for (int i = pendingRequests.Count - 1; i >= 0; i--)
        {
            if (pendingRequests[i].IsSent)
                CompleteRequest(i, null);
        }
    }

    void Login()
    {
        SendRequest(
            LoginRequest,
            SocialDoor.Result,
            answer =>
            {
                if (answer == null)
                {
                    // Without a login, nothing can be sent or received on this connection, so try a new one.
                    link?.Dispose();
                    return;
                }
                isLoggedIn = IsSuccess(answer);
                isConnecting = false;
                ReadListFollow();
                PublicChat.ReloadAll();
                if (OwnClan.Name != "")
                    ClanMatches.Read();
                Stakes.RequestOpenResults();
                // Results of battles fought without a connection only count until their deadline, so report them at
                // once.
                TournamentReport.Send(UnpaidTournaments.PayEnded);
                RushReports.Send(static () => { });
                ClanBossFight.SendReports(static () => { });
                TournamentPoints.SendReports(static () => { });
            }
        );
        foreach (PendingRequest pending in pendingRequests)
            pending.IsSent = pending.IsSent || Send(pending.Request);
        InvokeRepeating(nameof(Ping), PingInterval, PingInterval, unscaled: true);
    }

    void Ping() => Send(new(SocialDoor.Ping));

    internal bool Send(SocialRequest request) => link?.Send(JsonSerializer.Serialize(request)) == true;

    static bool IsSuccess(JsonElement? answer) => answer?.GetProperty("s").GetInt32() == 0;

    /// <summary>
    /// Sends a request and calls back once: with the first response of that code, or with null after a timeout. If the
    /// connection is still being opened, the request is sent after the login.
    /// </summary>
    void SendRequest(SocialRequest request, int code, Action<JsonElement?> answered)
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
        ConfirmSaved();
        if (hasClanBattleNews && !GameManager.isPlaying)
        {
            hasClanBattleNews = false;
            ClanMatches.Read();
        }
        ClanMatches.ShowNews();
        for (int i = pendingRequests.Count - 1; i >= 0; i--)
        {
            if (Time.UnscaledNow < pendingRequests[i].Until)
                continue;
            if (pendingRequests[i] is { IsSent: true, MayBeAnswered: false })
                timedOutCodes.Add(pendingRequests[i].Code);
            CompleteRequest(i, null);
        }
    }

    void CompleteRequest(int index, JsonElement? answer)
    {
        Action<JsonElement?> answered = pendingRequests[index].Answered;
        pendingRequests.RemoveAt(index);
        ServerLink.AddPendingResponses(-1);
        answered(answer);
    }

    /// <summary>
    /// For messages that are saved: a chat with a player whose name is null could never be opened again.
    /// </summary>
    static readonly JsonSerializerOptions StrictOptions = new()
    {
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    void HandleMsg(string data)
    {
        using JsonDocument message = JsonDocument.Parse(data);
        int code = message.RootElement.GetProperty("c").GetInt32();
        if (timedOutCodes.Remove(code))
        {
            foreach (PendingRequest pending in pendingRequests.Where(request => request.Code == code))
                pending.MayBeAnswered = true;
        }
        else
        {
            int index = pendingRequests.FindIndex(pending => pending.IsSent && pending.Code == code);
            if (index >= 0)
                CompleteRequest(index, message.RootElement);
        }
        switch (code)
        {
            case SocialDoor.Invited:
                ReceiveInvite(message.Deserialize<InvitePvPRes>()!);
                break;
            case SocialDoor.Accepted:
                ReceiveAccept(message.Deserialize<InvitePvPRes>()!);
                break;
            case SocialDoor.InvitationOver:
                OnInvitationEnded(message.Deserialize<InvitationOver>()!);
                break;
            case SocialDoor.Follows:
                ReceiveListUserFollow(message.Deserialize<ReadListFollowRes>()!);
                break;
            case SocialDoor.Message:
                ReceiveMess(message.Deserialize<ChatReceipt>(StrictOptions)!);
                break;
            case SocialDoor.OwnMessage:
                ReceiveOwn(message.Deserialize<ChatReceipt>(StrictOptions)!);
                break;
            case SocialDoor.TalkRead:
                ReceiveRead(message.Deserialize<ChatReceipt>()!);
                break;
            case SocialDoor.NotDelivered:
                ChatReceipt lost = message.Deserialize<ChatReceipt>()!;
                if (lost.fK == "")
                    PublicChat.Lose(lost.t);
                DataStorage.MarkUndelivered(lost.fK, lost.t);
                eventFriends.Raise();
                break;
            case SocialDoor.ClanMessage:
                PublicChat.Clan.Receive([message.Deserialize<ChatReceipt>()!]);
                break;
            case SocialDoor.ClanTalk:
                PublicChat.Clan.Receive(message.Deserialize<ClanTalkRes>()!.ms, isAll: true);
                break;
            case SocialDoor.WorldTalk or SocialDoor.WorldNews:
                PublicChat.World.Receive(message.Deserialize<ClanTalkRes>()!.ms, isAll: code == SocialDoor.WorldTalk);
                break;
            case SocialDoor.ClanChanged:
                ClanChanged changed = message.Deserialize<ClanChanged>()!;
                OwnClan.ApplyChange(changed.n, changed.a);
                break;
            case SocialDoor.ClanBattle:
                hasClanBattleNews = true;
                break;
            case SocialDoor.Followed:
                ReceiveFollower(message.Deserialize<UserStatus>()!);
                break;
            case SocialDoor.Status:
                UserChangeStatus(message.Deserialize<UserStatus>(StrictOptions)!);
                break;
        }
    }

    /// <summary>Calls back with null if the server does not answer.</summary>
    public void SearchUser(string name, Action<List<UserDataSocket>?> done) =>
        SendRequest(
            new(SocialDoor.Search, n: name),
            SocialDoor.Found,
            answer => done(answer?.Deserialize<SearchOtherRes>()!.us)
        );
}
