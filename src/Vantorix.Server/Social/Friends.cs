using System.Text.Json;

namespace Vantorix.Server;

/// <summary>The players whom a player follows, and those who follow him.</summary>
public sealed class FriendBook
{
    /// <summary>Limited because each new follower rewrites the whole record.</summary>
    const int MostFollowers = 1000;

    public const int MostFollows = 500;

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
        if (refused.Count >= MostFollowers)
            refused.Remove(refused.First());
        refused.Add(follower);
    }

    /// <summary>Makes two players follow each other.</summary>
    public static void Befriend(Store store, string one, string other)
    {
        foreach ((string id, string friend) in new[] { (one, other), (other, one) })
        {
            FriendBook book = store.Get<FriendBook>(id);
            book.follows.Add(friend);
            book.AddFollower(friend);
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
            followers.Count >= MostFollowers
            && followers.Where(other => !follows.Contains(other)).MaxBy(refused.Contains) is { } gone
        )
            followers = [.. followers.Where(other => other != gone)];
        return followers.Add(follower);
    }
}

/// <summary>Friends: who is online, invitations to matches, and private messages.</summary>
sealed partial class Friends(
    Store store,
    ServerClock clock,
    SimulatedPlayers rivals,
    ChatChannels talks,
    WorldChannel world,
    SimulatedWorldChat voices,
    ClanBook clans,
    Rooms rooms,
    PostOffice post,
    TurnQueue turns,
    Bans bans,
    MatchResults matches
) : LiveDoor<SocialRequest>
{
    const int MostFollows = FriendBook.MostFollows;
    const int MostFound = 20;
    const int MaxRecentOpponents = 5;
    const int LongestName = 30;
    const int LongestLetter = 250;

    readonly Presence online = new();
    readonly ChatRateLimit speakers = new();

    /// <summary>
    /// Players whose battle status has changed too soon after the last report, so that the next report follows later.
    /// </summary>
    readonly HashSet<string> pendingBattleStatus = [];

    /// <summary>
    /// Limits messages to players who do not follow the sender, and notices of new followers, so that nobody can bother
    /// everybody.
    /// </summary>
    readonly RateLimit strangers = new(burst: 30, perSecond: 0.1);

    /// <summary>
    /// Name and avatar of every player who has ever been here, so that searches read no records. Filled on first use.
    /// </summary>
    Dictionary<string, UserDataSocket>? known;

    public override string Path => SocialDoor.Path;

    public override void Received(Visitor visitor, SocialRequest said)
    {
        FriendBook book = store.Get<FriendBook>(visitor.Id);
        if (said.c == SocialDoor.Login)
            Login(visitor, book, said);
        else if (online.Has(visitor) && said.c != SocialDoor.Ping)
            HandleRequest(visitor, book, said);
    }

    void HandleRequest(Visitor visitor, FriendBook book, SocialRequest said)
    {
        if (
            said.c is SocialDoor.Chat or SocialDoor.ClanChat or SocialDoor.WorldChat
            && !bans.MaySay(visitor.Id, said.t)
        )
        {
            Refuse(visitor, said);
            return;
        }
        switch (said.c)
        {
            case SocialDoor.Follow:
                Notify(visitor, Follow(visitor.Id, book, said.oId ?? ""));
                TellStatus(visitor, said.oId ?? "");
                break;
            case SocialDoor.AddFriends:
                said.oIds?.OfType<string>().Take(MostFollows).ToList().ForEach(id => Follow(visitor.Id, book, id));
                break;
            case SocialDoor.Unfollow:
                Unfollow(visitor.Id, book, said.oId ?? "");
                Notify(visitor, true);
                break;
            case SocialDoor.RefuseFollow:
                RefuseRequest(visitor.Id, book, said.oId ?? "");
                break;
            case SocialDoor.Fights when online.SetFighting(visitor, said.a != 0):
                TellBattle(visitor.Id);
                break;
            case SocialDoor.Search:
                Send(visitor, new SearchOtherRes(SocialDoor.Found, Search(visitor.Id, said.n ?? "")));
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
                Invite(visitor, book, said);
                break;
            case SocialDoor.AcceptPvP:
                Accept(visitor, said.oK ?? "");
                break;
            case SocialDoor.DeclinePvP:
                Decline(visitor, said);
                break;
            case SocialDoor.Chat:
                ChatReceipt letter = new(
                    SocialDoor.Message,
                    PlayerCards.CleanMessage(said.t ?? "", LongestLetter),
                    visitor.Id,
                    clock.UtcMilliseconds,
                    book.name,
                    book.avatar
                );
                if (
                    speakers.Allow(visitor.Id, said.tK ?? "")
                    && (book.followers.Contains(said.tK ?? "") || strangers.Allow(visitor.Id))
                    && DeliverMessage(said.tK ?? "", letter, said.n)
                )
                    TellOtherDevices(visitor, said.tK!, letter);
                else
                    Refuse(visitor, said);
                break;
            case SocialDoor.KeepsLetter:
                LetterBox box = store.Get<LetterBox>(visitor.Id);
                if (box.ConfirmReceived(visitor.Device, said.oK ?? "", said.r ?? ""))
                    store.Put(visitor.Id, box);
                break;
            case SocialDoor.ReadTalk when long.TryParse(said.r, out long until):
                MarkRead(visitor, said.oK ?? "", until);
                break;
            case SocialDoor.ReadBlocked:
                Send(visitor, new SearchOtherRes(SocialDoor.Blocked, CardsFor(visitor.Id, post.BlockedBy(visitor.Id))));
                break;
            case SocialDoor.Unblock:
                post.Unblock(visitor.Id, said.oId ?? "");
                break;
            case SocialDoor.ClanChat:
                SayTo(visitor, book, ChannelOfClan(visitor.Id), said);
                break;
            case SocialDoor.WorldChat:
                SayTo(visitor, book, ChatChannels.World, said);
                break;
            case SocialDoor.ReadClanChat:
                Send(visitor, new ClanTalkRes(SocialDoor.ClanTalk, MessagesFor(visitor.Id, ChannelOfClan(visitor.Id))));
                break;
            case SocialDoor.ReadWorldChat:
                voices.CatchUp();
                Send(visitor, new ClanTalkRes(SocialDoor.WorldTalk, MessagesFor(visitor.Id, ChatChannels.World)));
                world.Enter(visitor);
                break;
            case SocialDoor.LeaveWorldChat:
                world.Leave(visitor);
                break;
        }
    }

    void Login(Visitor visitor, FriendBook book, SocialRequest said)
    {
        (string, int) before = (book.name, book.avatar);
        string name = PlayerCards.CleanName(said.n ?? "", LongestName);
        // A second device may not know its player's name yet.
        if (name != "" || book.name == "")
        {
            book.name = name;
            book.avatar = said.a;
        }
        bool isNewLine = !online.Has(visitor);
        bool hasCome = online.Enter(visitor);
        talks.SendToClan = SendToClan;
        clans.NotifyPlayer = TellChange;
        post.SimulatedPlayerReceived = (writer, to, words) => SimulateAnswer(writer, rivals.Find(to), words);
        Notify(visitor, true);
        if (isNewLine)
            SendLetters(visitor, book);
        store.Put(visitor.Id, book);
        known?[visitor.Id] = new(visitor.Id, book.name, book.avatar);
        WatchFollowed(visitor.Id, book);
        if (hasCome || before != (book.name, book.avatar))
            TellFollowers(visitor.Id, book, isOnline: true);
        if (before != (book.name, book.avatar) && store.Find<ClanMate>(visitor.Id) is { } mate)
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
        TellFollowers(visitor.Id, book, isOnline: false);
    }

    void TellFollowers(string id, FriendBook book, bool isOnline)
    {
        // Players whom he has blocked continue to see him as offline.
        IReadOnlyCollection<string> blocked = post.BlockedBy(id);
        // The players whom he follows have seen him online too, so tell them that he has left.
        IEnumerable<string> seers = isOnline ? book.followers : book.followers.Union(book.follows);
        foreach (string seer in seers.Where(seer => !blocked.Contains(seer)))
            SendToPlayer(
                seer,
                new UserStatus(SocialDoor.Status, id, book.name, book.avatar, isOnline, online.IsFighting(id))
            );
    }

    /// <summary>
    /// Tells his followers whether he is in a battle. If this changes all the time, they receive only the final state,
    /// a little later.
    /// </summary>
    void TellBattle(string id)
    {
        if (speakers.Allow(id, "fights"))
            TellFollowers(id, store.Get<FriendBook>(id), isOnline: true);
        else if (pendingBattleStatus.Add(id))
            turns.RunLater(
                TimeSpan.FromSeconds(5),
                () =>
                {
                    if (pendingBattleStatus.Remove(id) && online.Has(id))
                        TellBattle(id);
                }
            );
    }

    void TellStatus(Visitor visitor, string id)
    {
        if (IsOnlineFor(visitor.Id, id) && CardOf(id) is { } other)
            Send(visitor, StatusOf(other));
    }

    /// <summary>Whether a player has blocked the sender, who never learns of it.</summary>
    bool IsBlocked(string sender, string by) => post.BlockedBy(by).Contains(sender);

    bool IsOnlineFor(string viewer, string id) => CardOf(id)?.ol == true && !IsBlocked(viewer, id);

    bool Follow(string id, FriendBook book, string other)
    {
        post.Unblock(id, other);
        if (book.follows.Contains(other))
            return true;
        if (other == id || book.follows.Count >= MostFollows)
            return false;
        SimulatedPlayer? rival = rivals.Find(other);
        FriendBook? followed = rival == null ? store.Find<FriendBook>(other) : null;
        if (rival == null && followed == null)
            return false;
        book.follows.Add(other);
        book.refused.Remove(other);
        store.Put(id, book);
        if (rival != null)
        {
            Watch(id, other);
            if (!book.followers.Contains(other))
                LetFollowBack(id, rival);
        }
        else if (followed!.AddFollower(id))
        {
            store.Put(other, followed);
            // Send no notice each time if somebody keeps following and unfollowing, or follows everybody.
            if (strangers.Allow(id) && speakers.Allow(id, "follow " + other))
                TellFollowed(other, followed, CardOf(id)!);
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
        if (store.Find<FriendBook>(other) is not { } followed)
            return;
        followed.followers.Remove(id);
        store.Put(other, followed);
    }

    /// <summary>
    /// Finds real and simulated players by name. Simulated players of about the same level come first. Without a name,
    /// suggests opponents from recent matches and players who are online.
    /// </summary>
    List<UserDataSocket> Search(string id, string name)
    {
        int level = store.Find<UserScore>(id)?.c ?? 1;
        name = name.Trim();
        DateTime now = clock.UtcNow;
        bool Matches(string other) => other.Contains(name, StringComparison.OrdinalIgnoreCase);
        IEnumerable<string> met =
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
        IEnumerable<UserDataSocket> company = rivals
            .All.Where(r => Matches(r.Name) && (name != "" || r.IsOnline(now)))
            .OrderBy(r => Math.Abs(r.Card.c - level))
            .Select(CardOf);
        return
        [
            .. CardsFor(id, met)
                .Select(static user => user with { m = true })
                .Concat(players)
                .Concat(company)
                .DistinctBy(static user => user.k)
                .Take(MostFound),
        ];
    }

    Dictionary<string, UserDataSocket> Everybody =>
        known ??= store
            .All<FriendBook>()
            .ToDictionary(static p => p.Id, static p => new UserDataSocket(p.Id, p.Record.name, p.Record.avatar));

    List<UserDataSocket> CardsFor(string viewer, IEnumerable<string> ids) =>
        [.. ids.Select(CardOf).OfType<UserDataSocket>().Select(user => AsSeenBy(viewer, user))];

    /// <summary>Shows a player as offline to those whom he has blocked.</summary>
    UserDataSocket AsSeenBy(string viewer, UserDataSocket user) =>
        user.ol && IsBlocked(viewer, user.k) ? user with { ol = false, b = false } : user;

    UserDataSocket? CardOf(string id) =>
        rivals.Find(id) is { } rival ? CardOf(rival)
        : Everybody.GetValueOrDefault(id) is { } user ? WithCurrentStatus(user)
        : null;

    UserDataSocket CardOf(SimulatedPlayer rival) =>
        new(
            rival.Id,
            rival.Name,
            rival.Card.offlineAvatar,
            rival.IsOnline(clock.UtcNow),
            rival.IsFighting(clock.UtcNow)
        );

    UserDataSocket WithCurrentStatus(UserDataSocket user) =>
        user with
        {
            ol = online.Has(user.k),
            b = online.IsFighting(user.k),
        };

    static void Refuse(Visitor visitor, SocialRequest said) =>
        Send(visitor, new ChatReceipt(SocialDoor.NotDelivered, said.t ?? "", said.tK ?? "", 0, "", 0));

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
