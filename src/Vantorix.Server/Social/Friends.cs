using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>The players whom a player follows, and those who follow him.</summary>
[StoredAs("FriendBook")]
public sealed class FriendRecord
{
    /// <summary>There is a limit, because each new follower rewrites the whole record.</summary>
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

    /// <summary>
    /// Messages that an older server has stored here. They now belong in <see cref="PendingMessages"/>.
    /// </summary>
    [JsonPropertyName("letters")]
    public List<ChatMessage> OldMessages = [];

    /// <summary>Followers whom he does not want to follow back.</summary>
    [JsonPropertyName("refused")]
    public HashSet<string> RefusedFollowerIds = [];

    /// <summary>Followers who are still waiting for him to follow back.</summary>
    internal IEnumerable<string> FollowRequesterIds =>
        Followers.Where(other => !Follows.Contains(other) && !RefusedFollowerIds.Contains(other));

    /// <summary>Remembers that he does not want to follow this player back.</summary>
    public void Refuse(string follower)
    {
        if (RefusedFollowerIds.Contains(follower))
            return;
        // Remove the oldest one by creating a new set. The old set would put the next player into the gap, and lose the
        // order.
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
    /// Adds a follower, and returns whether the record has changed. If the list is full, somebody has to leave it. This
    /// is never a friend, and preferably somebody whom the player has refused.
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

/// <summary>
/// Friends and chat: who is online and who follows whom, invitations to matches, and messages. Every game keeps a
/// connection to this endpoint. The other parts of this class handle one subject each.
/// </summary>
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

    /// <summary>How long followers wait for a player's new battle status if they have only just received one.</summary>
    static readonly TimeSpan BattleStatusDelay = TimeSpan.FromSeconds(5);

    readonly Presence online = new();

    /// <summary>
    /// Limits chat messages, and also what followers are told about a player. Each kind of notice counts as a channel
    /// of its own.
    /// </summary>
    readonly ChatRateLimit chatLimit = new();

    /// <summary>Players whose followers will soon be told whether they are in a battle.</summary>
    readonly HashSet<string> pendingBattleStatus = [];

    /// <summary>
    /// Limits how many strangers a player can bother: by messages to players who do not follow him, and by following
    /// new ones.
    /// </summary>
    readonly RateLimit strangerLimit = new(burst: 30, perSecond: 0.1);

    /// <summary>
    /// Name and avatar of every player who has ever been here. Kept in memory, so that a search need not read all
    /// records. Filled on first use, by <see cref="Everybody"/>.
    /// </summary>
    Dictionary<string, PlayerInfo>? knownPlayers;

    public override string Path => SocialProtocol.Path;

    public override void OnReceived(LiveConnection connection, SocialRequest request)
    {
        FriendRecord record = store.Get<FriendRecord>(connection.PlayerId);
        if (request.Code == SocialProtocol.Login)
            Login(connection, record, request);
        else if (online.IsOnline(connection) && request.Code != SocialProtocol.Ping)
            HandleRequest(connection, record, request);
    }

    /// <param name="record">Record of the player who has sent the request.</param>
    void HandleRequest(LiveConnection connection, FriendRecord record, SocialRequest request)
    {
        if (
            request.Code
                is SocialProtocol.SendPrivateMessage
                    or SocialProtocol.SendClanMessage
                    or SocialProtocol.SendWorldMessage
            && !bans.MaySay(connection.PlayerId, request.Text)
        )
        {
            ReturnMessage(connection, request);
            return;
        }
        switch (request.Code)
        {
            case SocialProtocol.Follow:
                SendResult(connection, Follow(connection.PlayerId, record, request.OtherPlayerId ?? ""));
                SendStatus(connection, request.OtherPlayerId ?? "");
                break;
            case SocialProtocol.FollowSeveral:
                List<string> ids = request.OtherPlayerIds ?? [];
                foreach (string id in ids.OfType<string>().Take(MaxFollows))
                    Follow(connection.PlayerId, record, id);
                break;
            case SocialProtocol.Unfollow:
                Unfollow(connection.PlayerId, record, request.OtherPlayerId ?? "");
                SendResult(connection, isSuccess: true);
                break;
            case SocialProtocol.RefuseFollow:
                RefuseRequest(connection.PlayerId, record, request.OtherPlayerId ?? "");
                break;
            case SocialProtocol.SetInBattle:
                bool hasStatusChanged = online.SetInBattle(connection, request.AvatarOrInBattle != 0);
                if (hasStatusChanged)
                    NotifyBattleStatus(connection.PlayerId);
                break;
            case SocialProtocol.Search:
                List<PlayerInfo> found = Search(connection.PlayerId, request.PlayerName ?? "");
                Send(connection, new PlayersFoundMessage(SocialProtocol.PlayersFound, found));
                break;
            case SocialProtocol.ReadFollows:
                SendFollowLists(connection, record);
                break;
            case SocialProtocol.InviteToMatch:
                Invite(connection, record, request);
                break;
            case SocialProtocol.AcceptInvitation:
                AcceptInvitation(connection, request.PartnerId ?? "");
                break;
            case SocialProtocol.DeclineInvitation:
                DeclineInvitation(connection, request);
                break;
            case SocialProtocol.SendPrivateMessage:
                SendPrivateMessage(connection, record, request);
                break;
            case SocialProtocol.ConfirmMessage:
                ConfirmMessage(connection, request);
                break;
            case SocialProtocol.MarkChatRead when long.TryParse(request.Detail, out long until):
                MarkRead(connection, request.PartnerId ?? "", until);
                break;
            case SocialProtocol.ReadBlockedPlayers:
                List<PlayerInfo> blocked = CardsFor(connection.PlayerId, mail.BlockedBy(connection.PlayerId));
                Send(connection, new PlayersFoundMessage(SocialProtocol.BlockedPlayers, blocked));
                break;
            case SocialProtocol.Unblock:
                mail.Unblock(connection.PlayerId, request.OtherPlayerId ?? "");
                break;
            case SocialProtocol.SendClanMessage:
                PostToChannel(connection, record, ChannelOfClan(connection.PlayerId), request);
                break;
            case SocialProtocol.SendWorldMessage:
                PostToChannel(connection, record, ChatChannels.World, request);
                break;
            case SocialProtocol.ReadClanChat:
                List<ChatMessage> clanChat = MessagesFor(connection.PlayerId, ChannelOfClan(connection.PlayerId));
                Send(connection, new ChatHistoryMessage(SocialProtocol.ClanChatHistory, clanChat));
                break;
            case SocialProtocol.ReadWorldChat:
                simulatedChat.CatchUp();
                List<ChatMessage> worldChat = MessagesFor(connection.PlayerId, ChatChannels.World);
                Send(connection, new ChatHistoryMessage(SocialProtocol.WorldChatHistory, worldChat));
                world.Enter(connection);
                break;
            case SocialProtocol.LeaveWorldChat:
                world.Leave(connection);
                break;
        }
    }

    /// <summary>
    /// Sends a player the lists of those whom he follows, of his followers who are online, and of those who wait for
    /// him to follow back.
    /// </summary>
    void SendFollowLists(LiveConnection connection, FriendRecord record)
    {
        List<PlayerInfo> followed = CardsFor(connection.PlayerId, record.Follows)
            .ConvertAll(player => player with { IsFollowingBack = record.Followers.Contains(player.Id) });
        IEnumerable<string> onlineFollowers = record.Followers.Where(other =>
            online.IsOnline(other) && !IsBlocked(other, connection.PlayerId)
        );
        Send(
            connection,
            new FollowListsMessage(
                SocialProtocol.FollowLists,
                followed,
                CardsFor(connection.PlayerId, onlineFollowers),
                record.Follows.Count(record.Followers.Contains),
                [.. record.Follows],
                RequestsTo(connection.PlayerId, record)
            )
        );
    }

    /// <summary>
    /// Handles the first request of every connection. Games also repeat it when their player's name or avatar changes.
    /// </summary>
    void Login(LiveConnection connection, FriendRecord record, SocialRequest request)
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
        bool isNewConnection = !online.IsOnline(connection);
        bool wasOffline = online.Connect(connection);
        ConnectOtherFeatures();
        SendResult(connection, isSuccess: true);
        if (isNewConnection)
            SendStoredMessages(connection, record);
        store.Put(connection.PlayerId, record);
        knownPlayers?[connection.PlayerId] = new(connection.PlayerId, record.Name, record.Avatar);
        WatchFollowed(connection.PlayerId, record);
        bool hasChanged = record.Name != oldName || record.Avatar != oldAvatar;
        if (wasOffline || hasChanged)
            NotifyFollowers(connection.PlayerId, record, isOnline: true);
        if (hasChanged && store.Find<ClanPlayer>(connection.PlayerId) is { } mate)
        {
            mate.Member.Name = record.Name;
            mate.Member.Avatar = record.Avatar;
            store.Put(connection.PlayerId, mate);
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

    public override void OnDisconnected(LiveConnection connection)
    {
        world.Leave(connection);
        if (!online.Disconnect(connection))
            return;
        EndInvitationsOf(connection.PlayerId);
        FriendRecord record = store.Get<FriendRecord>(connection.PlayerId);
        UnwatchFollowed(connection.PlayerId, record);
        NotifyFollowers(connection.PlayerId, record, isOnline: false);
    }

    /// <summary>Tells a player's followers whether he is online, and whether he is in a battle.</summary>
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
                    online.IsInBattle(id)
                )
            );
    }

    /// <summary>
    /// Tells a player's followers whether he is in a battle. If this changes too often, they receive only the latest
    /// state, a little later.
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

    /// <summary>Tells a game that another player is online, if he is.</summary>
    void SendStatus(LiveConnection connection, string id)
    {
        if (IsOnlineFor(connection.PlayerId, id) && CardOf(id) is { } other)
            Send(connection, StatusOf(other));
    }

    /// <summary>Whether a player has blocked the sender, who never learns of it.</summary>
    bool IsBlocked(string sender, string recipient) => mail.BlockedBy(recipient).Contains(sender);

    /// <summary>Whether a player sees another one as online.</summary>
    bool IsOnlineFor(string viewer, string id) => CardOf(id)?.IsOnline == true && !IsBlocked(viewer, id);

    /// <summary>Lets a player follow another one. Returns false if this is impossible.</summary>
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
            WatchSimulated(id, other);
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
        UnwatchSimulated(id, other);
        if (store.Find<FriendRecord>(other) is not { } otherRecord)
            return;
        otherRecord.Followers.Remove(id);
        store.Put(other, otherRecord);
    }

    /// <summary>
    /// Finds players by name: first the real ones, then simulated ones, beginning with those of about the same level.
    /// Without a name, suggests opponents from recent matches and players who are online.
    /// </summary>
    List<PlayerInfo> Search(string id, string name)
    {
        int level = store.Find<PlayerCard>(id)?.CampaignLevel ?? 1;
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
        IEnumerable<PlayerInfo> players = Everybody
            .Values.Where(player => player.Id != id && Matches(player.Name))
            .Select(player => AsSeenBy(id, WithCurrentStatus(player)))
            .Where(player => (name != "" || player.IsOnline) && store.Find<FriendRecord>(player.Id) != null);
        IEnumerable<PlayerInfo> simulated = simulatedPlayers
            .All.Where(player => Matches(player.Name) && (name != "" || player.IsOnline(now)))
            .OrderBy(player => Math.Abs(player.Card.CampaignLevel - level))
            .Select(CardOf);
        return
        [
            .. CardsFor(id, recentOpponents)
                .Select(static player => player with { HasMetRecently = true })
                .Concat(players)
                .Concat(simulated)
                .DistinctBy(static player => player.Id)
                .Take(MaxSearchResults),
        ];
    }

    /// <summary>All real players by id, without their current status.</summary>
    Dictionary<string, PlayerInfo> Everybody =>
        knownPlayers ??= store
            .All<FriendRecord>()
            .ToDictionary(
                static player => player.Id,
                static player => new PlayerInfo(player.Id, player.Record.Name, player.Record.Avatar)
            );

    /// <summary>Returns what a player sees of others. Unknown ids are left out.</summary>
    List<PlayerInfo> CardsFor(string viewer, IEnumerable<string> ids) =>
        [.. ids.Select(CardOf).OfType<PlayerInfo>().Select(player => AsSeenBy(viewer, player))];

    /// <summary>Shows a player as offline to those whom he has blocked.</summary>
    PlayerInfo AsSeenBy(string viewer, PlayerInfo player) =>
        player.IsOnline && IsBlocked(viewer, player.Id) ? player with { IsOnline = false, IsInBattle = false } : player;

    /// <summary>Returns a player with his current status, or null if he is unknown.</summary>
    PlayerInfo? CardOf(string id)
    {
        if (simulatedPlayers.Find(id) is { } simulated)
            return CardOf(simulated);
        return Everybody.GetValueOrDefault(id) is { } player ? WithCurrentStatus(player) : null;
    }

    PlayerInfo CardOf(SimulatedPlayer simulated) =>
        new(
            simulated.Id,
            simulated.Name,
            simulated.Card.Avatar,
            simulated.IsOnline(clock.UtcNow),
            simulated.IsInBattle(clock.UtcNow)
        );

    PlayerInfo WithCurrentStatus(PlayerInfo player) =>
        player with
        {
            IsOnline = online.IsOnline(player.Id),
            IsInBattle = online.IsInBattle(player.Id),
        };

    /// <summary>Returns a chat message to its writer, because it was not delivered.</summary>
    static void ReturnMessage(LiveConnection connection, SocialRequest request) =>
        Send(
            connection,
            new ChatMessage(
                SocialProtocol.NotDelivered,
                request.Text ?? "",
                // For such a message, this is the player to whom it was written.
                SenderId: request.RecipientId ?? "",
                Time: 0,
                SenderName: "",
                SenderAvatar: 0
            )
        );

    /// <summary>Sends a message to all devices of a player. Returns false if he is offline.</summary>
    bool SendToPlayer(string id, object message)
    {
        foreach (LiveConnection device in online.ConnectionsOf(id))
            Send(device, message);
        return online.IsOnline(id);
    }

    /// <summary>Tells a game whether its request has succeeded.</summary>
    static void SendResult(LiveConnection connection, bool isSuccess) =>
        Send(connection, new SocialResult(SocialProtocol.Result, Status: isSuccess ? 0 : 1));

    static void Send(LiveConnection connection, object message) => connection.Send(JsonSerializer.Serialize(message));
}
