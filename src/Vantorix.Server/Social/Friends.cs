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
        foreach ((string id, string other) in new[] { (first, second), (second, first) })
        {
            FriendRecord book = store.Get<FriendRecord>(id);
            book.Follows.Add(other);
            book.AddFollower(other);
            store.Put(id, book);
        }
    }

    /// <summary>Whether one of the two players follows the other.</summary>
    public static bool Knows(Store store, string id, string other) =>
        store.Get<FriendRecord>(id) is var book && (book.Follows.Contains(other) || book.Followers.Contains(other));

    /// <summary>
    /// Adds a follower, and returns whether the record has changed. If the list is full, a follower is removed whom he
    /// does not follow, preferably one whom he has refused, so that no crowd pushes out his friends.
    /// </summary>
    public bool AddFollower(string follower)
    {
        if (Followers.Contains(follower))
            return false;
        if (
            Followers.Count >= MaxFollowers
            && Followers.Where(other => !Follows.Contains(other)).MaxBy(RefusedFollowerIds.Contains) is { } removed
        )
            Followers = [.. Followers.Where(other => other != removed)];
        return Followers.Add(follower);
    }
}

/// <summary>Friends: who is online, invitations to matches, and private messages.</summary>
sealed partial class Friends(
    Store store,
    ServerClock clock,
    SimulatedPlayers simulatedPlayers,
    ChatChannels talks,
    WorldChannel world,
    SimulatedWorldChat simulatedChat,
    ClanRegistry clans,
    Rooms rooms,
    MailService post,
    TurnQueue turns,
    Bans bans,
    MatchResults matches
) : LiveDoor<SocialRequest>
{
    const int MaxFollows = FriendRecord.MaxFollows;
    const int MaxSearchResults = 20;
    const int MaxRecentOpponents = 5;
    const int MaxNameLength = 30;
    const int MaxMessageLength = 250;

    readonly Presence online = new();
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
        FriendRecord book = store.Get<FriendRecord>(visitor.PlayerId);
        if (request.Code == SocialProtocol.Login)
            Login(visitor, book, request);
        else if (online.IsOnline(visitor) && request.Code != SocialProtocol.Ping)
            HandleRequest(visitor, book, request);
    }

    void HandleRequest(LiveConnection visitor, FriendRecord book, SocialRequest request)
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
                Notify(visitor, Follow(visitor.PlayerId, book, request.OtherPlayerId ?? ""));
                SendStatus(visitor, request.OtherPlayerId ?? "");
                break;
            case SocialProtocol.AddFriends:
                request
                    .OtherPlayerIds?.OfType<string>()
                    .Take(MaxFollows)
                    .ToList()
                    .ForEach(id => Follow(visitor.PlayerId, book, id));
                break;
            case SocialProtocol.Unfollow:
                Unfollow(visitor.PlayerId, book, request.OtherPlayerId ?? "");
                Notify(visitor, success: true);
                break;
            case SocialProtocol.RefuseFollow:
                RefuseRequest(visitor.PlayerId, book, request.OtherPlayerId ?? "");
                break;
            case SocialProtocol.SetInBattle when online.SetFighting(visitor, request.AvatarOrInBattle != 0):
                NotifyBattleStatus(visitor.PlayerId);
                break;
            case SocialProtocol.Search:
                Send(
                    visitor,
                    new PlayersFoundMessage(
                        SocialProtocol.PlayersFound,
                        Search(visitor.PlayerId, request.PlayerName ?? "")
                    )
                );
                break;
            case SocialProtocol.ReadFollows:
                Send(
                    visitor,
                    new FollowListsMessage(
                        SocialProtocol.FollowLists,
                        CardsFor(visitor.PlayerId, book.Follows)
                            .ConvertAll(user => user with { IsFollowingBack = book.Followers.Contains(user.Id) }),
                        CardsFor(
                            visitor.PlayerId,
                            book.Followers.Where(other => online.IsOnline(other) && !IsBlocked(other, visitor.PlayerId))
                        ),
                        book.Follows.Count(book.Followers.Contains),
                        [.. book.Follows],
                        RequestsTo(visitor.PlayerId, book)
                    )
                );
                break;
            case SocialProtocol.InvitePvP:
                Invite(visitor, book, request);
                break;
            case SocialProtocol.AcceptPvP:
                Accept(visitor, request.PartnerId ?? "");
                break;
            case SocialProtocol.DeclinePvP:
                Decline(visitor, request);
                break;
            case SocialProtocol.Chat:
                SendPrivateMessage(visitor, book, request);
                break;
            case SocialProtocol.ConfirmMessage:
                PendingMessages box = store.Get<PendingMessages>(visitor.PlayerId);
                if (box.ConfirmReceived(visitor.DeviceId, request.PartnerId ?? "", request.Detail ?? ""))
                    store.Put(visitor.PlayerId, box);
                break;
            case SocialProtocol.MarkChatRead when long.TryParse(request.Detail, out long until):
                MarkRead(visitor, request.PartnerId ?? "", until);
                break;
            case SocialProtocol.ReadBlocked:
                Send(
                    visitor,
                    new PlayersFoundMessage(
                        SocialProtocol.Blocked,
                        CardsFor(visitor.PlayerId, post.BlockedBy(visitor.PlayerId))
                    )
                );
                break;
            case SocialProtocol.Unblock:
                post.Unblock(visitor.PlayerId, request.OtherPlayerId ?? "");
                break;
            case SocialProtocol.ClanChat:
                PostToChannel(visitor, book, ChannelOfClan(visitor.PlayerId), request);
                break;
            case SocialProtocol.WorldChat:
                PostToChannel(visitor, book, ChatChannels.World, request);
                break;
            case SocialProtocol.ReadClanChat:
                Send(
                    visitor,
                    new ChatHistoryMessage(
                        SocialProtocol.ClanChatHistory,
                        MessagesFor(visitor.PlayerId, ChannelOfClan(visitor.PlayerId))
                    )
                );
                break;
            case SocialProtocol.ReadWorldChat:
                simulatedChat.CatchUp();
                Send(
                    visitor,
                    new ChatHistoryMessage(
                        SocialProtocol.WorldChatHistory,
                        MessagesFor(visitor.PlayerId, ChatChannels.World)
                    )
                );
                world.Enter(visitor);
                break;
            case SocialProtocol.LeaveWorldChat:
                world.Leave(visitor);
                break;
        }
    }

    void Login(LiveConnection visitor, FriendRecord book, SocialRequest request)
    {
        (string, int) before = (book.Name, book.Avatar);
        string name = PlayerCards.CleanName(request.PlayerName ?? "", MaxNameLength);
        // A second device may not know its player's name yet.
        if (name != "" || book.Name == "")
        {
            book.Name = name;
            book.Avatar = Math.Clamp(request.AvatarOrInBattle, 0, 99);
        }
        bool isNewConnection = !online.IsOnline(visitor);
        bool wasOffline = online.Enter(visitor);
        talks.SendToClan = SendToClan;
        clans.NotifyPlayer = NotifyClanChange;
        post.SimulatedPlayerReceived = (writer, to, message) =>
            SimulateAnswer(writer, simulatedPlayers.Find(to), message);
        Notify(visitor, success: true);
        if (isNewConnection)
            SendStoredMessages(visitor, book);
        store.Put(visitor.PlayerId, book);
        knownPlayers?[visitor.PlayerId] = new(visitor.PlayerId, book.Name, book.Avatar);
        WatchFollowed(visitor.PlayerId, book);
        bool hasChanged = before != (book.Name, book.Avatar);
        if (wasOffline || hasChanged)
            NotifyFollowers(visitor.PlayerId, book, isOnline: true);
        if (hasChanged && store.Find<ClanMateRecord>(visitor.PlayerId) is { } mate)
        {
            mate.Member.Name = book.Name;
            mate.Member.Avatar = book.Avatar;
            store.Put(visitor.PlayerId, mate);
        }
    }

    public override void OnDisconnected(LiveConnection visitor)
    {
        world.Leave(visitor);
        if (!online.Leave(visitor))
            return;
        EndInvitationsOf(visitor.PlayerId);
        FriendRecord book = store.Get<FriendRecord>(visitor.PlayerId);
        UnwatchFollowed(visitor.PlayerId, book);
        NotifyFollowers(visitor.PlayerId, book, isOnline: false);
    }

    void NotifyFollowers(string id, FriendRecord book, bool isOnline)
    {
        // Players whom he has blocked continue to see him as offline.
        IReadOnlyCollection<string> blocked = post.BlockedBy(id);
        // The players whom he follows have seen him online too, so tell them that he has left.
        IEnumerable<string> recipients = isOnline ? book.Followers : book.Followers.Union(book.Follows);
        foreach (string recipient in recipients.Where(recipient => !blocked.Contains(recipient)))
            SendToPlayer(
                recipient,
                new FriendStatusMessage(
                    SocialProtocol.FriendStatus,
                    id,
                    book.Name,
                    book.Avatar,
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
                TimeSpan.FromSeconds(5),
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
    bool IsBlocked(string sender, string recipient) => post.BlockedBy(recipient).Contains(sender);

    bool IsOnlineFor(string viewer, string id) => CardOf(id)?.IsOnline == true && !IsBlocked(viewer, id);

    bool Follow(string id, FriendRecord book, string other)
    {
        post.Unblock(id, other);
        if (book.Follows.Contains(other))
            return true;
        if (other == id || book.Follows.Count >= MaxFollows)
            return false;
        SimulatedPlayer? simulated = simulatedPlayers.Find(other);
        FriendRecord? otherBook = simulated == null ? store.Find<FriendRecord>(other) : null;
        if (simulated == null && otherBook == null)
            return false;
        book.Follows.Add(other);
        book.RefusedFollowerIds.Remove(other);
        store.Put(id, book);
        if (simulated != null)
        {
            Watch(id, other);
            if (!book.Followers.Contains(other))
                LetFollowBack(id, simulated);
        }
        else if (otherBook!.AddFollower(id))
        {
            store.Put(other, otherBook);
            // Send no notice each time if somebody keeps following and unfollowing, or follows everybody.
            if (strangerLimit.Allow(id) && chatLimit.Allow(id, "follow " + other))
                NotifyFollowed(other, otherBook, CardOf(id)!);
        }
        return true;
    }

    void Unfollow(string id, FriendRecord book, string other)
    {
        if (!book.Follows.Remove(other))
            return;
        if (book.Followers.Contains(other))
            book.Refuse(other);
        store.Put(id, book);
        Unwatch(id, other);
        if (store.Find<FriendRecord>(other) is not { } otherBook)
            return;
        otherBook.Followers.Remove(id);
        store.Put(other, otherBook);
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
                ? matches
                    .OpponentsOf(id)
                    .Distinct()
                    .Except(store.Get<FriendRecord>(id).Follows)
                    .Except(post.BlockedBy(id))
                    .Take(MaxRecentOpponents)
                : [];
        IEnumerable<FriendInfo> players = Everybody
            .Values.Where(user => user.Id != id && Matches(user.Name))
            .Select(user => AsSeenBy(id, WithCurrentStatus(user)))
            .Where(user => (name != "" || user.IsOnline) && store.Find<FriendRecord>(user.Id) != null);
        IEnumerable<FriendInfo> simulated = simulatedPlayers
            .All.Where(r => Matches(r.Name) && (name != "" || r.IsOnline(now)))
            .OrderBy(r => Math.Abs(r.Card.CampaignLevel - level))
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
            .ToDictionary(static p => p.Id, static p => new FriendInfo(p.Id, p.Record.Name, p.Record.Avatar));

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

    static void Refuse(LiveConnection visitor, SocialRequest request) =>
        Send(
            visitor,
            new ChatMessage(SocialProtocol.NotDelivered, request.Text ?? "", request.RecipientId ?? "", 0, "", 0)
        );

    bool SendToPlayer(string id, object message)
    {
        foreach (LiveConnection device in online.ConnectionsOf(id))
            Send(device, message);
        return online.IsOnline(id);
    }

    static void Notify(LiveConnection visitor, bool success) =>
        Send(visitor, new SocialResult(SocialProtocol.Result, success ? 0 : 1));

    static void Send(LiveConnection visitor, object message) => visitor.Send(JsonSerializer.Serialize(message));
}
