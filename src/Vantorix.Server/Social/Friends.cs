using System.Text.Json;

namespace Vantorix.Server;

/// <summary>The players whom a player follows, and those who follow him.</summary>
public sealed class FriendBook
{
    /// <summary>Limited because each new follower rewrites the whole record.</summary>
    const int MaxFollowers = 1000;

    public const int MaxFollows = 500;

    public string name = "";
    public int avatar;
    public HashSet<string> follows = [];
    public HashSet<string> followers = [];

    /// <summary>Messages in records of older servers, which had no <see cref="LetterBox"/>.</summary>
    public List<ChatReceipt> letters = [];

    /// <summary>Followers whom he does not want to follow back.</summary>
    public HashSet<string> refused = [];

    /// <summary>Followers who are still waiting for his answer.</summary>
    internal IEnumerable<string> Requests =>
        followers.Where(other => !follows.Contains(other) && !refused.Contains(other));

    public void Refuse(string follower)
    {
        if (refused.Contains(follower))
            return;
        // Create a new set, because a set would put the next player in the place of the removed one.
        if (refused.Count >= MaxFollowers)
            refused = [.. refused.Skip(1)];
        refused.Add(follower);
    }

    /// <summary>Makes two players follow each other.</summary>
    public static void Befriend(Store store, string first, string second)
    {
        foreach ((string id, string other) in new[] { (first, second), (second, first) })
        {
            FriendBook book = store.Get<FriendBook>(id);
            book.follows.Add(other);
            book.AddFollower(other);
            store.Put(id, book);
        }
    }

    /// <summary>Whether one of the two players follows the other.</summary>
    public static bool Knows(Store store, string id, string other) =>
        store.Get<FriendBook>(id) is var book && (book.follows.Contains(other) || book.followers.Contains(other));

    /// <summary>
    /// Adds a follower, and returns whether the record has changed. If the list is full, a follower is removed whom he
    /// does not follow, preferably one whom he has refused, so that no crowd pushes out his friends.
    /// </summary>
    public bool AddFollower(string follower)
    {
        if (followers.Contains(follower))
            return false;
        if (
            followers.Count >= MaxFollowers
            && followers.Where(other => !follows.Contains(other)).MaxBy(refused.Contains) is { } removed
        )
            followers = [.. followers.Where(other => other != removed)];
        return followers.Add(follower);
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
    ClanBook clans,
    Rooms rooms,
    PostOffice post,
    TurnQueue turns,
    Bans bans,
    MatchResults matches
) : LiveDoor<SocialRequest>
{
    const int MaxFollows = FriendBook.MaxFollows;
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
    Dictionary<string, UserDataSocket>? knownPlayers;

    public override string Path => SocialDoor.Path;

    public override void Received(Visitor visitor, SocialRequest request)
    {
        FriendBook book = store.Get<FriendBook>(visitor.Id);
        if (request.c == SocialDoor.Login)
            Login(visitor, book, request);
        else if (online.Has(visitor) && request.c != SocialDoor.Ping)
            HandleRequest(visitor, book, request);
    }

    void HandleRequest(Visitor visitor, FriendBook book, SocialRequest request)
    {
        if (
            request.c is SocialDoor.Chat or SocialDoor.ClanChat or SocialDoor.WorldChat
            && !bans.MaySay(visitor.Id, request.t)
        )
        {
            Refuse(visitor, request);
            return;
        }
        switch (request.c)
        {
            case SocialDoor.Follow:
                Notify(visitor, Follow(visitor.Id, book, request.oId ?? ""));
                SendStatus(visitor, request.oId ?? "");
                break;
            case SocialDoor.AddFriends:
                request.oIds?.OfType<string>().Take(MaxFollows).ToList().ForEach(id => Follow(visitor.Id, book, id));
                break;
            case SocialDoor.Unfollow:
                Unfollow(visitor.Id, book, request.oId ?? "");
                Notify(visitor, success: true);
                break;
            case SocialDoor.RefuseFollow:
                RefuseRequest(visitor.Id, book, request.oId ?? "");
                break;
            case SocialDoor.Fights when online.SetFighting(visitor, request.a != 0):
                NotifyBattleStatus(visitor.Id);
                break;
            case SocialDoor.Search:
                Send(visitor, new SearchOtherRes(SocialDoor.Found, Search(visitor.Id, request.n ?? "")));
                break;
            case SocialDoor.ReadFollows:
                Send(
                    visitor,
                    new ReadListFollowRes(
                        SocialDoor.Follows,
                        CardsFor(visitor.Id, book.follows)
                            .ConvertAll(user => user with { f = book.followers.Contains(user.k) }),
                        CardsFor(
                            visitor.Id,
                            book.followers.Where(other => online.Has(other) && !IsBlocked(other, visitor.Id))
                        ),
                        book.follows.Count(book.followers.Contains),
                        [.. book.follows],
                        RequestsTo(visitor.Id, book)
                    )
                );
                break;
            case SocialDoor.InvitePvP:
                Invite(visitor, book, request);
                break;
            case SocialDoor.AcceptPvP:
                Accept(visitor, request.oK ?? "");
                break;
            case SocialDoor.DeclinePvP:
                Decline(visitor, request);
                break;
            case SocialDoor.Chat:
                SendPrivateMessage(visitor, book, request);
                break;
            case SocialDoor.KeepsLetter:
                LetterBox box = store.Get<LetterBox>(visitor.Id);
                if (box.ConfirmReceived(visitor.Device, request.oK ?? "", request.r ?? ""))
                    store.Put(visitor.Id, box);
                break;
            case SocialDoor.ReadTalk when long.TryParse(request.r, out long until):
                MarkRead(visitor, request.oK ?? "", until);
                break;
            case SocialDoor.ReadBlocked:
                Send(visitor, new SearchOtherRes(SocialDoor.Blocked, CardsFor(visitor.Id, post.BlockedBy(visitor.Id))));
                break;
            case SocialDoor.Unblock:
                post.Unblock(visitor.Id, request.oId ?? "");
                break;
            case SocialDoor.ClanChat:
                PostToChannel(visitor, book, ChannelOfClan(visitor.Id), request);
                break;
            case SocialDoor.WorldChat:
                PostToChannel(visitor, book, ChatChannels.World, request);
                break;
            case SocialDoor.ReadClanChat:
                Send(visitor, new ClanTalkRes(SocialDoor.ClanTalk, MessagesFor(visitor.Id, ChannelOfClan(visitor.Id))));
                break;
            case SocialDoor.ReadWorldChat:
                simulatedChat.CatchUp();
                Send(visitor, new ClanTalkRes(SocialDoor.WorldTalk, MessagesFor(visitor.Id, ChatChannels.World)));
                world.Enter(visitor);
                break;
            case SocialDoor.LeaveWorldChat:
                world.Leave(visitor);
                break;
        }
    }

    void Login(Visitor visitor, FriendBook book, SocialRequest request)
    {
        (string, int) before = (book.name, book.avatar);
        string name = PlayerCards.CleanName(request.n ?? "", MaxNameLength);
        // A second device may not know its player's name yet.
        if (name != "" || book.name == "")
        {
            book.name = name;
            book.avatar = Math.Clamp(request.a, 0, 99);
        }
        bool isNewConnection = !online.Has(visitor);
        bool wasOffline = online.Enter(visitor);
        talks.SendToClan = SendToClan;
        clans.NotifyPlayer = NotifyClanChange;
        post.SimulatedPlayerReceived = (writer, to, message) =>
            SimulateAnswer(writer, simulatedPlayers.Find(to), message);
        Notify(visitor, success: true);
        if (isNewConnection)
            SendStoredMessages(visitor, book);
        store.Put(visitor.Id, book);
        knownPlayers?[visitor.Id] = new(visitor.Id, book.name, book.avatar);
        WatchFollowed(visitor.Id, book);
        bool hasChanged = before != (book.name, book.avatar);
        if (wasOffline || hasChanged)
            NotifyFollowers(visitor.Id, book, isOnline: true);
        if (hasChanged && store.Find<ClanMate>(visitor.Id) is { } mate)
        {
            mate.member.name = book.name;
            mate.member.avaOff = book.avatar;
            store.Put(visitor.Id, mate);
        }
    }

    public override void Disconnected(Visitor visitor)
    {
        world.Leave(visitor);
        if (!online.Leave(visitor))
            return;
        EndInvitationsOf(visitor.Id);
        FriendBook book = store.Get<FriendBook>(visitor.Id);
        UnwatchFollowed(visitor.Id, book);
        NotifyFollowers(visitor.Id, book, isOnline: false);
    }

    void NotifyFollowers(string id, FriendBook book, bool isOnline)
    {
        // Players whom he has blocked continue to see him as offline.
        IReadOnlyCollection<string> blocked = post.BlockedBy(id);
        // The players whom he follows have seen him online too, so tell them that he has left.
        IEnumerable<string> recipients = isOnline ? book.followers : book.followers.Union(book.follows);
        foreach (string recipient in recipients.Where(recipient => !blocked.Contains(recipient)))
            SendToPlayer(
                recipient,
                new UserStatus(SocialDoor.Status, id, book.name, book.avatar, isOnline, online.IsFighting(id))
            );
    }

    /// <summary>
    /// Tells his followers whether he is in a battle. If this changes all the time, they receive only the final state,
    /// a little later.
    /// </summary>
    void NotifyBattleStatus(string id)
    {
        if (chatLimit.Allow(id, "fights"))
            NotifyFollowers(id, store.Get<FriendBook>(id), isOnline: true);
        else if (pendingBattleStatus.Add(id))
            turns.RunLater(
                TimeSpan.FromSeconds(5),
                () =>
                {
                    if (pendingBattleStatus.Remove(id) && online.Has(id))
                        NotifyBattleStatus(id);
                }
            );
    }

    void SendStatus(Visitor visitor, string id)
    {
        if (IsOnlineFor(visitor.Id, id) && CardOf(id) is { } other)
            Send(visitor, StatusOf(other));
    }

    /// <summary>Whether a player has blocked the sender, who never learns of it.</summary>
    bool IsBlocked(string sender, string recipient) => post.BlockedBy(recipient).Contains(sender);

    bool IsOnlineFor(string viewer, string id) => CardOf(id)?.ol == true && !IsBlocked(viewer, id);

    bool Follow(string id, FriendBook book, string other)
    {
        post.Unblock(id, other);
        if (book.follows.Contains(other))
            return true;
        if (other == id || book.follows.Count >= MaxFollows)
            return false;
        SimulatedPlayer? simulated = simulatedPlayers.Find(other);
        FriendBook? otherBook = simulated == null ? store.Find<FriendBook>(other) : null;
        if (simulated == null && otherBook == null)
            return false;
        book.follows.Add(other);
        book.refused.Remove(other);
        store.Put(id, book);
        if (simulated != null)
        {
            Watch(id, other);
            if (!book.followers.Contains(other))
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

    void Unfollow(string id, FriendBook book, string other)
    {
        if (!book.follows.Remove(other))
            return;
        if (book.followers.Contains(other))
            book.Refuse(other);
        store.Put(id, book);
        Unwatch(id, other);
        if (store.Find<FriendBook>(other) is not { } otherBook)
            return;
        otherBook.followers.Remove(id);
        store.Put(other, otherBook);
    }

    /// <summary>
    /// Finds players by name: first the real ones, then simulated ones, beginning with those of about the same level.
    /// Without a name, suggests opponents from recent matches and players who are online.
    /// </summary>
    List<UserDataSocket> Search(string id, string name)
    {
        int level = store.Find<UserScore>(id)?.c ?? 1;
        name = name.Trim();
        DateTime now = clock.UtcNow;
        bool Matches(string playerName) => playerName.Contains(name, StringComparison.OrdinalIgnoreCase);
        IEnumerable<string> recentOpponents =
            name == ""
                ? matches
                    .OpponentsOf(id)
                    .Distinct()
                    .Except(store.Get<FriendBook>(id).follows)
                    .Except(post.BlockedBy(id))
                    .Take(MaxRecentOpponents)
                : [];
        IEnumerable<UserDataSocket> players = Everybody
            .Values.Where(user => user.k != id && Matches(user.n))
            .Select(user => AsSeenBy(id, WithCurrentStatus(user)))
            .Where(user => (name != "" || user.ol) && store.Find<FriendBook>(user.k) != null);
        IEnumerable<UserDataSocket> simulated = simulatedPlayers
            .All.Where(r => Matches(r.Name) && (name != "" || r.IsOnline(now)))
            .OrderBy(r => Math.Abs(r.Card.c - level))
            .Select(CardOf);
        return
        [
            .. CardsFor(id, recentOpponents)
                .Select(static user => user with { m = true })
                .Concat(players)
                .Concat(simulated)
                .DistinctBy(static user => user.k)
                .Take(MaxSearchResults),
        ];
    }

    Dictionary<string, UserDataSocket> Everybody =>
        knownPlayers ??= store
            .All<FriendBook>()
            .ToDictionary(static p => p.Id, static p => new UserDataSocket(p.Id, p.Record.name, p.Record.avatar));

    List<UserDataSocket> CardsFor(string viewer, IEnumerable<string> ids) =>
        [.. ids.Select(CardOf).OfType<UserDataSocket>().Select(user => AsSeenBy(viewer, user))];

    /// <summary>Shows a player as offline to those whom he has blocked.</summary>
    UserDataSocket AsSeenBy(string viewer, UserDataSocket user) =>
        user.ol && IsBlocked(viewer, user.k) ? user with { ol = false, b = false } : user;

    UserDataSocket? CardOf(string id)
    {
        if (simulatedPlayers.Find(id) is { } simulated)
            return CardOf(simulated);
        return Everybody.GetValueOrDefault(id) is { } user ? WithCurrentStatus(user) : null;
    }

    UserDataSocket CardOf(SimulatedPlayer simulated) =>
        new(
            simulated.Id,
            simulated.Name,
            simulated.Card.offlineAvatar,
            simulated.IsOnline(clock.UtcNow),
            simulated.IsFighting(clock.UtcNow)
        );

    UserDataSocket WithCurrentStatus(UserDataSocket user) =>
        user with
        {
            ol = online.Has(user.k),
            b = online.IsFighting(user.k),
        };

    static void Refuse(Visitor visitor, SocialRequest request) =>
        Send(visitor, new ChatReceipt(SocialDoor.NotDelivered, request.t ?? "", request.tK ?? "", 0, "", 0));

    bool SendToPlayer(string id, object message)
    {
        foreach (Visitor device in online.On(id))
            Send(device, message);
        return online.Has(id);
    }

    static void Notify(Visitor visitor, bool success) =>
        Send(visitor, new SocketResBase(SocialDoor.Result, success ? 0 : 1));

    static void Send(Visitor visitor, object message) => visitor.Send(JsonSerializer.Serialize(message));
}
