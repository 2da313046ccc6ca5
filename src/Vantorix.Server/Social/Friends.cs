using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>The players whom a player follows, and those who follow him.</summary>
[StoredAs("FriendBook")]
public sealed class FriendRecord
{
    /// <summary>Limited because each new follower rewrites the whole record.</summary>
    const int MaxFollowers = 1000;

    public const int MaxFollows = 500;

    [JsonPropertyName("name")]
    public string Name = "";

    [JsonPropertyName("avatar")]
    public int Avatar;

    [JsonPropertyName("follows")]
    public HashSet<string> Follows = [];

    [JsonPropertyName("followers")]
    public HashSet<string> Followers = [];

    /// <summary>Messages in records of older servers, which had no <see cref="PendingMessages"/>.</summary>
    [JsonPropertyName("letters")]
    public List<ChatMessage> OldMessages = [];

    /// <summary>Followers whom he does not want to follow back.</summary>
    [JsonPropertyName("refused")]
    public HashSet<string> RefusedFollowerIds = [];

    /// <summary>Followers who are still waiting for his answer.</summary>
    internal IEnumerable<string> FollowRequesterIds =>
        Followers.Where(other => !Follows.Contains(other) && !RefusedFollowerIds.Contains(other));

    public void Refuse(string follower)
    {
        if (RefusedFollowerIds.Contains(follower))
            return;
        // Create a new set, because a set would put the next player in the place of the removed one.
        if (RefusedFollowerIds.Count >= MaxFollowers)
            RefusedFollowerIds = [.. RefusedFollowerIds.Skip(1)];
        RefusedFollowerIds.Add(follower);
    }

    /// <summary>Makes two players follow each other.</summary>
    public static void Befriend(Store store, string first, string second)
    {
        AddFriend(store, first, second);
        AddFriend(store, second, first);
    }

    static void AddFriend(Store store, string id, string other)
    {
        FriendRecord record = store.Get<FriendRecord>(id);
        record.Follows.Add(other);
        record.AddFollower(other);
        store.Put(id, record);
    }

    /// <summary>Whether one of the two players follows the other.</summary>
    public static bool Knows(Store store, string id, string other)
    {
        FriendRecord record = store.Get<FriendRecord>(id);
        return record.Follows.Contains(other) || record.Followers.Contains(other);
    }

    /// <summary>
    /// Adds a follower, and returns whether the record has changed. If the list is full, a follower is removed whom he
    /// does not follow, preferably one whom he has refused, so that no crowd pushes out his friends.
    /// </summary>
    public bool AddFollower(string follower)
    {
        if (Followers.Contains(follower))
            return false;
        if (Followers.Count >= MaxFollowers)
        {
            string[] notFollowed = [.. Followers.Where(other => !Follows.Contains(other))];
            string? removed = notFollowed.FirstOrDefault(RefusedFollowerIds.Contains) ?? notFollowed.FirstOrDefault();
            Followers = [.. Followers.Where(other => other != removed)];
        }
        return Followers.Add(follower);
    }
}

/// <summary>Friends: who is online, invitations to matches, and private messages.</summary>
sealed partial class Friends(
    Store store,
    ServerClock clock,
    SimulatedPlayers simulatedPlayers,
    ChatChannels channels,
    WorldChannel world,
    SimulatedWorldChat simulatedChat,
    ClanRegistry clans,
    Rooms rooms,
    MailService mail,
    TurnQueue turns,
    Bans bans,
    MatchResults matchResults
) : LiveDoor<SocialRequest>
{
    const int MaxFollows = FriendRecord.MaxFollows;
    const int MaxSearchResults = 20;
    const int MaxRecentOpponents = 5;
    const int MaxNameLength = 30;
    const int MaxAvatar = 99;
    const int MaxMessageLength = 250;

    /// <summary>How long a new battle status waits if it comes too soon after the last one.</summary>
    static readonly TimeSpan BattleStatusDelay = TimeSpan.FromSeconds(5);

    readonly Presence online = new();

    /// <summary>Also limits notices about a player. Each kind of notice counts as a channel of its own.</summary>
    readonly ChatRateLimit chatLimit = new();

    /// <summary>
    /// Players whose battle status has changed too soon after the last report, so that the next report follows later.
    /// </summary>
    readonly HashSet<string> pendingBattleStatus = [];

    /// <summary>
    /// Limits messages to players who do not follow the sender, and notices of new followers, so that nobody can bother
    /// everybody.
    /// </summary>
    readonly RateLimit strangerLimit = new(burst: 30, perSecond: 0.1);

    /// <summary>
    /// Name and avatar of every player who has ever been here, so that searches read no records. Filled on first use.
    /// </summary>
    Dictionary<string, FriendInfo>? knownPlayers;

    public override string Path => SocialProtocol.Path;

    public override void OnReceived(LiveConnection visitor, SocialRequest request)
    {
        FriendRecord record = store.Get<FriendRecord>(visitor.PlayerId);
        if (request.Code == SocialProtocol.Login)
            Login(visitor, record, request);
        else if (online.IsOnline(visitor) && request.Code != SocialProtocol.Ping)
            HandleRequest(visitor, record, request);
    }

    void HandleRequest(LiveConnection visitor, FriendRecord record, SocialRequest request)
    {
        if (
            request.Code is SocialProtocol.Chat or SocialProtocol.ClanChat or SocialProtocol.WorldChat
            && !bans.MaySay(visitor.PlayerId, request.Text)
        )
        {
            Refuse(visitor, request);
            return;
        }
        switch (request.Code)
        {
            case SocialProtocol.Follow:
                Notify(visitor, Follow(visitor.PlayerId, record, request.OtherPlayerId ?? ""));
                SendStatus(visitor, request.OtherPlayerId ?? "");
                break;
            case SocialProtocol.AddFriends:
                List<string> ids = request.OtherPlayerIds ?? [];
                foreach (string id in ids.OfType<string>().Take(MaxFollows))
                    Follow(visitor.PlayerId, record, id);
                break;
            case SocialProtocol.Unfollow:
                Unfollow(visitor.PlayerId, record, request.OtherPlayerId ?? "");
                Notify(visitor, success: true);
                break;
            case SocialProtocol.RefuseFollow:
                RefuseRequest(visitor.PlayerId, record, request.OtherPlayerId ?? "");
                break;
            case SocialProtocol.SetInBattle:
                bool hasStatusChanged = online.SetFighting(visitor, request.AvatarOrInBattle != 0);
                if (hasStatusChanged)
                    NotifyBattleStatus(visitor.PlayerId);
                break;
            case SocialProtocol.Search:
                List<FriendInfo> found = Search(visitor.PlayerId, request.PlayerName ?? "");
                Send(visitor, new PlayersFoundMessage(SocialProtocol.PlayersFound, found));
                break;
            case SocialProtocol.ReadFollows:
                SendFollowLists(visitor, record);
                break;
            case SocialProtocol.InvitePvP:
                Invite(visitor, record, request);
                break;
            case SocialProtocol.AcceptPvP:
                Accept(visitor, request.PartnerId ?? "");
                break;
            case SocialProtocol.DeclinePvP:
                Decline(visitor, request);
                break;
            case SocialProtocol.Chat:
                SendPrivateMessage(visitor, record, request);
                break;
            case SocialProtocol.ConfirmMessage:
                PendingMessages box = store.Get<PendingMessages>(visitor.PlayerId);
                bool wasPending = box.ConfirmReceived(visitor.DeviceId, request.PartnerId ?? "", request.Detail ?? "");
                if (wasPending)
                    store.Put(visitor.PlayerId, box);
                break;
            case SocialProtocol.MarkChatRead when long.TryParse(request.Detail, out long until):
                MarkRead(visitor, request.PartnerId ?? "", until);
                break;
            case SocialProtocol.ReadBlocked:
                List<FriendInfo> blocked = CardsFor(visitor.PlayerId, mail.BlockedBy(visitor.PlayerId));
                Send(visitor, new PlayersFoundMessage(SocialProtocol.Blocked, blocked));
                break;
            case SocialProtocol.Unblock:
                mail.Unblock(visitor.PlayerId, request.OtherPlayerId ?? "");
                break;
            case SocialProtocol.ClanChat:
                PostToChannel(visitor, record, ChannelOfClan(visitor.PlayerId), request);
                break;
            case SocialProtocol.WorldChat:
                PostToChannel(visitor, record, ChatChannels.World, request);
                break;
            case SocialProtocol.ReadClanChat:
                List<ChatMessage> clanChat = MessagesFor(visitor.PlayerId, ChannelOfClan(visitor.PlayerId));
                Send(visitor, new ChatHistoryMessage(SocialProtocol.ClanChatHistory, clanChat));
                break;
            case SocialProtocol.ReadWorldChat:
                simulatedChat.CatchUp();
                List<ChatMessage> worldChat = MessagesFor(visitor.PlayerId, ChatChannels.World);
                Send(visitor, new ChatHistoryMessage(SocialProtocol.WorldChatHistory, worldChat));
                world.Enter(visitor);
                break;
            case SocialProtocol.LeaveWorldChat:
                world.Leave(visitor);
                break;
        }
    }

    void SendFollowLists(LiveConnection visitor, FriendRecord record)
    {
        List<FriendInfo> followed = CardsFor(visitor.PlayerId, record.Follows)
            .ConvertAll(user => user with { IsFollowingBack = record.Followers.Contains(user.Id) });
        IEnumerable<string> onlineFollowers = record.Followers.Where(other =>
            online.IsOnline(other) && !IsBlocked(other, visitor.PlayerId)
        );
        Send(
            visitor,
            new FollowListsMessage(
                SocialProtocol.FollowLists,
                followed,
                CardsFor(visitor.PlayerId, onlineFollowers),
                record.Follows.Count(record.Followers.Contains),
                [.. record.Follows],
                RequestsTo(visitor.PlayerId, record)
            )
        );
    }

    void Login(LiveConnection visitor, FriendRecord record, SocialRequest request)
    {
        string oldName = record.Name;
        int oldAvatar = record.Avatar;
        string name = PlayerCards.CleanName(request.PlayerName ?? "", MaxNameLength);
        // A second device may not know its player's name yet.
        if (name != "" || record.Name == "")
        {
            record.Name = name;
            record.Avatar = Math.Clamp(request.AvatarOrInBattle, 0, MaxAvatar);
        }
        bool isNewConnection = !online.IsOnline(visitor);
        bool wasOffline = online.Enter(visitor);
        ConnectOtherFeatures();
        Notify(visitor, success: true);
        if (isNewConnection)
            SendStoredMessages(visitor, record);
        store.Put(visitor.PlayerId, record);
        knownPlayers?[visitor.PlayerId] = new(visitor.PlayerId, record.Name, record.Avatar);
        WatchFollowed(visitor.PlayerId, record);
        bool hasChanged = record.Name != oldName || record.Avatar != oldAvatar;
        if (wasOffline || hasChanged)
            NotifyFollowers(visitor.PlayerId, record, isOnline: true);
        if (hasChanged && store.Find<ClanMateRecord>(visitor.PlayerId) is { } mate)
        {
            mate.Member.Name = record.Name;
            mate.Member.Avatar = record.Avatar;
            store.Put(visitor.PlayerId, mate);
        }
    }

    /// <summary>
    /// Lets chats, clans and mail reach players through this class. Before the first login, there is nobody to reach.
    /// </summary>
    void ConnectOtherFeatures()
    {
        channels.SendToClan = SendToClan;
        clans.NotifyPlayer = NotifyClanChange;
        mail.SimulatedPlayerReceived = (writer, to, message) =>
            SimulateAnswer(writer, simulatedPlayers.Find(to), message);
    }

    public override void OnDisconnected(LiveConnection visitor)
    {
        world.Leave(visitor);
        if (!online.Leave(visitor))
            return;
        EndInvitationsOf(visitor.PlayerId);
        FriendRecord record = store.Get<FriendRecord>(visitor.PlayerId);
        UnwatchFollowed(visitor.PlayerId, record);
        NotifyFollowers(visitor.PlayerId, record, isOnline: false);
    }

    void NotifyFollowers(string id, FriendRecord record, bool isOnline)
    {
        // Players whom he has blocked continue to see him as offline.
        IReadOnlyCollection<string> blocked = mail.BlockedBy(id);
        // The players whom he follows have seen him online too, so tell them that he has left.
        IEnumerable<string> recipients = isOnline ? record.Followers : record.Followers.Union(record.Follows);
        foreach (string recipient in recipients.Where(recipient => !blocked.Contains(recipient)))
            SendToPlayer(
                recipient,
                new FriendStatusMessage(
                    SocialProtocol.FriendStatus,
                    id,
                    record.Name,
                    record.Avatar,
                    isOnline,
                    online.IsFighting(id)
                )
            );
    }

    /// <summary>
    /// Tells his followers whether he is in a battle. If this changes all the time, they receive only the final state,
    /// a little later.
    /// </summary>
    void NotifyBattleStatus(string id)
    {
        if (chatLimit.Allow(id, "fights"))
            NotifyFollowers(id, store.Get<FriendRecord>(id), isOnline: true);
        else if (pendingBattleStatus.Add(id))
            turns.RunLater(
                BattleStatusDelay,
                () =>
                {
                    if (pendingBattleStatus.Remove(id) && online.IsOnline(id))
                        NotifyBattleStatus(id);
                }
            );
    }

    void SendStatus(LiveConnection visitor, string id)
    {
        if (IsOnlineFor(visitor.PlayerId, id) && CardOf(id) is { } other)
            Send(visitor, StatusOf(other));
    }

    /// <summary>Whether a player has blocked the sender, who never learns of it.</summary>
    bool IsBlocked(string sender, string recipient) => mail.BlockedBy(recipient).Contains(sender);

    bool IsOnlineFor(string viewer, string id) => CardOf(id)?.IsOnline == true && !IsBlocked(viewer, id);

    bool Follow(string id, FriendRecord record, string other)
    {
        mail.Unblock(id, other);
        if (record.Follows.Contains(other))
            return true;
        if (other == id || record.Follows.Count >= MaxFollows)
            return false;
        SimulatedPlayer? simulated = simulatedPlayers.Find(other);
        FriendRecord? otherRecord = simulated == null ? store.Find<FriendRecord>(other) : null;
        if (simulated == null && otherRecord == null)
            return false;
        record.Follows.Add(other);
        record.RefusedFollowerIds.Remove(other);
        store.Put(id, record);
        if (simulated != null)
        {
            Watch(id, other);
            if (!record.Followers.Contains(other))
                LetFollowBack(id, simulated);
        }
        else if (otherRecord!.AddFollower(id))
        {
            store.Put(other, otherRecord);
            // Send no notice each time if somebody keeps following and unfollowing, or follows everybody.
            if (strangerLimit.Allow(id) && chatLimit.Allow(id, "follow " + other))
                NotifyFollowed(other, otherRecord, CardOf(id)!);
        }
        return true;
    }

    void Unfollow(string id, FriendRecord record, string other)
    {
        if (!record.Follows.Remove(other))
            return;
        if (record.Followers.Contains(other))
            record.Refuse(other);
        store.Put(id, record);
        Unwatch(id, other);
        if (store.Find<FriendRecord>(other) is not { } otherRecord)
            return;
        otherRecord.Followers.Remove(id);
        store.Put(other, otherRecord);
    }

    /// <summary>
    /// Finds players by name: first the real ones, then simulated ones, beginning with those of about the same level.
    /// Without a name, suggests opponents from recent matches and players who are online.
    /// </summary>
    List<FriendInfo> Search(string id, string name)
    {
        int level = store.Find<PlayerScore>(id)?.CampaignLevel ?? 1;
        name = name.Trim();
        DateTime now = clock.UtcNow;
        bool Matches(string playerName) => playerName.Contains(name, StringComparison.OrdinalIgnoreCase);
        IEnumerable<string> recentOpponents =
            name == ""
                ? matchResults
                    .OpponentsOf(id)
                    .Distinct()
                    .Except(store.Get<FriendRecord>(id).Follows)
                    .Except(mail.BlockedBy(id))
                    .Take(MaxRecentOpponents)
                : [];
        IEnumerable<FriendInfo> players = Everybody
            .Values.Where(user => user.Id != id && Matches(user.Name))
            .Select(user => AsSeenBy(id, WithCurrentStatus(user)))
            .Where(user => (name != "" || user.IsOnline) && store.Find<FriendRecord>(user.Id) != null);
        IEnumerable<FriendInfo> simulated = simulatedPlayers
            .All.Where(player => Matches(player.Name) && (name != "" || player.IsOnline(now)))
            .OrderBy(player => Math.Abs(player.Card.CampaignLevel - level))
            .Select(CardOf);
        return
        [
            .. CardsFor(id, recentOpponents)
                .Select(static user => user with { HasMetRecently = true })
                .Concat(players)
                .Concat(simulated)
                .DistinctBy(static user => user.Id)
                .Take(MaxSearchResults),
        ];
    }

    Dictionary<string, FriendInfo> Everybody =>
        knownPlayers ??= store
            .All<FriendRecord>()
            .ToDictionary(
                static player => player.Id,
                static player => new FriendInfo(player.Id, player.Record.Name, player.Record.Avatar)
            );

    List<FriendInfo> CardsFor(string viewer, IEnumerable<string> ids) =>
        [.. ids.Select(CardOf).OfType<FriendInfo>().Select(user => AsSeenBy(viewer, user))];

    /// <summary>Shows a player as offline to those whom he has blocked.</summary>
    FriendInfo AsSeenBy(string viewer, FriendInfo user) =>
        user.IsOnline && IsBlocked(viewer, user.Id) ? user with { IsOnline = false, IsInBattle = false } : user;

    FriendInfo? CardOf(string id)
    {
        if (simulatedPlayers.Find(id) is { } simulated)
            return CardOf(simulated);
        return Everybody.GetValueOrDefault(id) is { } user ? WithCurrentStatus(user) : null;
    }

    FriendInfo CardOf(SimulatedPlayer simulated) =>
        new(
            simulated.Id,
            simulated.Name,
            simulated.Card.Avatar,
            simulated.IsOnline(clock.UtcNow),
            simulated.IsFighting(clock.UtcNow)
        );

    FriendInfo WithCurrentStatus(FriendInfo user) =>
        user with
        {
            IsOnline = online.IsOnline(user.Id),
            IsInBattle = online.IsFighting(user.Id),
        };

    /// <summary>Returns a chat message to its writer, because it was not delivered.</summary>
    static void Refuse(LiveConnection visitor, SocialRequest request) =>
        Send(
            visitor,
            new ChatMessage(SocialProtocol.NotDelivered, request.Text ?? "", request.RecipientId ?? "", 0, "", 0)
        );

    /// <summary>Sends a message to all devices of a player. Returns false if he is offline.</summary>
    bool SendToPlayer(string id, object message)
    {
        foreach (LiveConnection device in online.ConnectionsOf(id))
            Send(device, message);
        return online.IsOnline(id);
    }

    /// <summary>Tells a game whether its request has succeeded.</summary>
    static void Notify(LiveConnection visitor, bool success) =>
        Send(visitor, new SocialResult(SocialProtocol.Result, success ? 0 : 1));

    static void Send(LiveConnection visitor, object message) => visitor.Send(JsonSerializer.Serialize(message));
}
