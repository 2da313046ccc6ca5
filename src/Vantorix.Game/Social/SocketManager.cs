using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The game's line to the players' friends. It is kept while the game runs and taken up again when it breaks; screens
/// listen to its events.
/// </summary>
public sealed partial class SocketManager : TSingleton<SocketManager>
{
    const float PingInterval = 10, Patience = 5, TryAgain = 10, Moment = 0.7f;

    public readonly Signal<ChatReceipt> eventMessNoti = new();
    public readonly Signal<UserStatus> eventStatusNoti = new();

    /// <summary>Notices shown since the player last looked at one.</summary>
    public int turnIgnoreNoti;

    /// <summary>In the order in which they were asked, and so are answered.</summary>
    readonly List<Question> asked = [];

    /// <summary>Codes of answers that nobody waits for any more. They still come, before those to later questions.</summary>
    readonly List<int> late = [];

    sealed record Question(SocialRequest Request, int Code, Action<JsonElement?> Answered, double Until)
    {
        public bool IsSent { get; set; }

        /// <summary>A server drops what it cannot handle. Then what was taken for a late answer may have been the one to this question, and none follows.</summary>
        public bool MayBeAnswered { get; set; }
    }

    LiveLink? link;

    /// <summary>The server knows that this player is here.</summary>
    public bool isLoggedIn { get; private set; }

    bool isOnTheWay;

    /// <summary>Something is new about the clan's battle. Nobody asks what while he flies.</summary>
    bool isClanCalling;

    /// <summary>What a page without rows says: as long as nobody answers, that is the reason.</summary>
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

    /// <summary>The player does not want to wait for the next try.</summary>
    public void TryNow()
    {
        if (isLoggedIn || isOnTheWay)
            return;
        isOnTheWay = true;
        eventFriends.Raise();
        CancelInvoke(nameof(ReConnect));
        Invoke(nameof(ReConnect), Moment, unscaled: true);
    }

    /// <summary>The player is somebody else to the server now, and so to his friends.</summary>
    public void IntroduceAgain() => link?.Dispose();

    /// <summary>Others see at once how the player is called now.</summary>
    public void TellName() => Ask(Introduction, SocialDoor.Result, static _ => { });

    static SocialRequest Introduction => new(SocialDoor.Login, n: SyncDataUtil.GetNameUser(""), a: Avatars.Own);

    void TakeUpAgain()
    {
        isLoggedIn = isFighting = isOnTheWay = false;
        // With the next line they come again.
        unconfirmed.Clear();
        CancelInvoke(nameof(Ping));
        if (!this.IsAlive())
            return;
        Invoke(nameof(ReConnect), TryAgain, unscaled: true);
        DataStorage.LoseSight();
        eventFriends.Raise();
        // Nobody would hear the answer, or tell what became of it.
        if ((Challenge?.oK ?? (agreed == "" ? null : partner)) is { } other)
            ReceiveOver(new(SocialDoor.InvitationOver, other, InvitationEnd.Gone));
        // What was asked on this line nobody answers any more. The next one's answers are for its own questions.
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
                // On a line without a login nobody would ever hear or be heard.
                link?.Dispose();
                return;
            }
            (isLoggedIn, isOnTheWay) = (IsSuccess(answer), false);
            ReadListFollow();
            PublicTalk.ReadAgain();
            if (OwnClan.Name != "")
                ClanMatches.Read();
            Stakes.AskForOpenOnes();
            // What was flown while the line was cut counts only until its time is over.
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

    /// <summary>Calls back once: with the first answer of that code, or with none after some seconds. The line may still be on its way.</summary>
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

    /// <summary>For what is kept: a talk with somebody who has no name at all would never open again.</summary>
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

    /// <summary>None without the server.</summary>
    public void SearchUser(string name, Action<List<UserDataSocket>?> done) =>
        Ask(new(SocialDoor.Search, n: name), SocialDoor.Found, answer => done(answer?.Deserialize<SearchOtherRes>()!.us));
}
