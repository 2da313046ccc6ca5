using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Connection to the server for friends, chats and challenges. It stays open while the game runs and reconnects when it is lost. Screens subscribe to
/// its events.
/// </summary>
public sealed partial class SocketManager : TSingleton<SocketManager>
{
    const float PingInterval = 10, Patience = 5, TryAgain = 10, Moment = 0.7f;

    public readonly Signal<ChatReceipt> eventMessNoti = new();
    public readonly Signal<UserStatus> eventStatusNoti = new();

    /// <summary>Notifications shown since the player last opened one.</summary>
    public int turnIgnoreNoti;

    /// <summary>Pending requests in the order in which they were made, which is also the order of the responses.</summary>
    readonly List<Question> asked = [];

    /// <summary>Codes of responses whose requests have timed out. They still arrive, before those to later requests.</summary>
    readonly List<int> late = [];

    sealed record Question(SocialRequest Request, int Code, Action<JsonElement?> Answered, double Until)
    {
        public bool IsSent { get; set; }

        /// <summary>
        /// Whether a response that was taken for a late one may have been for this request. The server drops what it cannot handle, and then no other
        /// response follows.
        /// </summary>
        public bool MayBeAnswered { get; set; }
    }

    LiveLink? link;

    /// <summary>Whether the server has accepted the login on this connection.</summary>
    public bool isLoggedIn { get; private set; }

    bool isOnTheWay;

    /// <summary>Whether the clan battle has changed. The news is read once the player is not in a battle.</summary>
    bool isClanCalling;

    /// <summary>Returns the text for an empty list: the given one, or that there is no connection, if that is the reason.</summary>
    public string NoticeFor(string empty) => Say(isLoggedIn ? empty : isOnTheWay ? "clan_waiting" : "msg_check_internet");

    protected override void Start()
    {
        DataStorage.Recall();
        ReConnect();
    }

    protected override void OnDestroy()
    {
        ServerLink.Expect(-asked.Count);
        link?.Dispose();
    }

    void ReConnect()
    {
        isOnTheWay = ServerLink.IsOpen;
        eventFriends.Raise();
        if (!isOnTheWay)
            return;
        link = new LiveLink();
        link.Opened.Add(Login);
        link.Heard.Add(HandleMsg);
        link.Closed.Add(TakeUpAgain);
        link.Connect(SocialDoor.Path);
    }

    /// <summary>Reconnects at the player's request, instead of waiting for the next retry.</summary>
    public void TryNow()
    {
        if (isLoggedIn || isOnTheWay)
            return;
        isOnTheWay = true;
        eventFriends.Raise();
        CancelInvoke(nameof(ReConnect));
        Invoke(nameof(ReConnect), Moment, unscaled: true);
    }

    /// <summary>Drops the connection, so that the next one logs in with the player's new id.</summary>
    public void IntroduceAgain() => link?.Dispose();

    /// <summary>Repeats the login request, so that others see the player's new name at once.</summary>
    public void TellName() => Ask(Introduction, SocialDoor.Result, static _ => { });

    static SocialRequest Introduction => new(SocialDoor.Login, n: SyncDataUtil.GetNameUser(""), a: Avatars.Own);

    void TakeUpAgain()
    {
        isLoggedIn = isFighting = isOnTheWay = false;
        // The server sends them again over the next connection.
        unconfirmed.Clear();
        CancelInvoke(nameof(Ping));
        if (!this.IsAlive())
            return;
        Invoke(nameof(ReConnect), TryAgain, unscaled: true);
        DataStorage.LoseSight();
        eventFriends.Raise();
        // Without a connection, a pending challenge can neither be answered nor cancelled, so end it.
        if ((Challenge?.oK ?? (agreed == "" ? null : partner)) is { } other)
            ReceiveOver(new(SocialDoor.InvitationOver, other, InvitationEnd.Gone));
        // Requests sent over the lost connection will never be answered. Drop them, so that replies on the new one match its own requests.
        late.Clear();
        for (int i = asked.Count - 1; i >= 0; i--)
        {
            if (asked[i].IsSent)
                Answer(i, null);
        }
    }

    void Login()
    {
        Ask(Introduction, SocialDoor.Result, answer =>
        {
            if (answer == null)
            {
                // Without a login, nothing can be sent or received on this connection, so try a new one.
                link?.Dispose();
                return;
            }
            (isLoggedIn, isOnTheWay) = (IsSuccess(answer), false);
            ReadListFollow();
            PublicTalk.ReadAgain();
            if (OwnClan.Name != "")
                ClanMatches.Read();
            Stakes.AskForOpenOnes();
            // Results of battles fought without a connection only count until their deadline, so report them at once.
            TournamentReport.Send(TournamentDues.Ask);
            RushReports.Send(static () => { });
            ClanBossFight.Tell(static () => { });
            TournamentPoints.Tell(static () => { });
        });
        foreach (Question question in asked)
            question.IsSent = question.IsSent || Send(question.Request);
        InvokeRepeating(nameof(Ping), PingInterval, PingInterval, unscaled: true);
    }

    void Ping() => Send(new(SocialDoor.Ping));

    internal bool Send(SocialRequest request) => link?.Send(JsonSerializer.Serialize(request)) == true;

    static bool IsSuccess(JsonElement? answer) => answer?.GetProperty("s").GetInt32() == 0;

    /// <summary>
    /// Sends a request and calls back once: with the first response of that code, or with null after a timeout. If the connection is still being
    /// opened, the request is sent after the login.
    /// </summary>
    void Ask(SocialRequest request, int code, Action<JsonElement?> answered)
    {
        bool isSent = Send(request);
        if (!isSent && !ServerLink.IsUp && !ServerLink.IsAwaited)
        {
            answered(null);
            return;
        }
        ServerLink.Expect(1);
        asked.Add(new Question(request, code, answered, Time.UnscaledNow + Patience) { IsSent = isSent });
    }

    protected override void Update()
    {
        TellBattle();
        ConfirmWritten();
        if (isClanCalling && !GameManager.isPlaying)
        {
            isClanCalling = false;
            ClanMatches.Read();
        }
        ClanMatches.TellNews();
        for (int i = asked.Count - 1; i >= 0; i--)
        {
            if (Time.UnscaledNow < asked[i].Until)
                continue;
            if (asked[i] is { IsSent: true, MayBeAnswered: false })
                late.Add(asked[i].Code);
            Answer(i, null);
        }
    }

    void Answer(int index, JsonElement? answer)
    {
        Action<JsonElement?> answered = asked[index].Answered;
        asked.RemoveAt(index);
        ServerLink.Expect(-1);
        answered(answer);
    }

    /// <summary>For messages that are saved: a chat with a player whose name is null could never be opened again.</summary>
    static readonly JsonSerializerOptions Whole = new() { RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true };

    void HandleMsg(string data)
    {
        using JsonDocument message = JsonDocument.Parse(data);
        int code = message.RootElement.GetProperty("c").GetInt32();
        if (late.Remove(code))
            asked.FindAll(a => a.Code == code).ForEach(static a => a.MayBeAnswered = true);
        else if (asked.FindIndex(a => a.IsSent && a.Code == code) is var index and >= 0)
            Answer(index, message.RootElement);
        switch (code)
        {
            case SocialDoor.Invited:
                ReceiveInvite(message.Deserialize<InvitePvPRes>()!);
                break;
            case SocialDoor.Accepted:
                ReceiveAccept(message.Deserialize<InvitePvPRes>()!);
                break;
            case SocialDoor.InvitationOver:
                ReceiveOver(message.Deserialize<InvitationOver>()!);
                break;
            case SocialDoor.Follows:
                ReceiveListUserFollow(message.Deserialize<ReadListFollowRes>()!);
                break;
            case SocialDoor.Message:
                ReceiveMess(message.Deserialize<ChatReceipt>(Whole)!);
                break;
            case SocialDoor.OwnMessage:
                ReceiveOwn(message.Deserialize<ChatReceipt>(Whole)!);
                break;
            case SocialDoor.TalkRead:
                ReceiveRead(message.Deserialize<ChatReceipt>()!);
                break;
            case SocialDoor.NotDelivered:
                ChatReceipt lost = message.Deserialize<ChatReceipt>()!;
                if (lost.fK == "")
                    PublicTalk.Lose(lost.t);
                DataStorage.MarkUndelivered(lost.fK, lost.t);
                eventFriends.Raise();
                break;
            case SocialDoor.ClanMessage:
                PublicTalk.Clan.Hear([message.Deserialize<ChatReceipt>()!]);
                break;
            case SocialDoor.ClanTalk:
                PublicTalk.Clan.Hear(message.Deserialize<ClanTalkRes>()!.ms, isAll: true);
                break;
            case SocialDoor.WorldTalk or SocialDoor.WorldNews:
                PublicTalk.World.Hear(message.Deserialize<ClanTalkRes>()!.ms, isAll: code == SocialDoor.WorldTalk);
                break;
            case SocialDoor.ClanChanged:
                ClanChanged changed = message.Deserialize<ClanChanged>()!;
                OwnClan.Hear(changed.n, changed.a);
                break;
            case SocialDoor.ClanBattle:
                isClanCalling = true;
                break;
            case SocialDoor.Followed:
                ReceiveFollower(message.Deserialize<UserStatus>()!);
                break;
            case SocialDoor.Status:
                UserChangeStatus(message.Deserialize<UserStatus>(Whole)!);
                break;
        }
    }

    /// <summary>Calls back with null if the server does not answer.</summary>
    public void SearchUser(string name, Action<List<UserDataSocket>?> done) =>
        Ask(new(SocialDoor.Search, n: name), SocialDoor.Found, answer => done(answer?.Deserialize<SearchOtherRes>()!.us));
}
