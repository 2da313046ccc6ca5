namespace Vantorix.Server;

/// <summary>
/// The connection that every game keeps for friends, chat and invitations. This class handles who is online and who
/// follows whom. It passes all other requests on to the classes for their subjects.
/// </summary>
sealed class SocialEndpoint(
    Store store,
    SimulatedPlayers simulatedPlayers,
    ClanRegistry clans,
    ChatChannels channels,
    MailService mail,
    Bans bans,
    Presence presence,
    PlayerDirectory players,
    FriendNotifications notifications,
    ContactLimits limits,
    GroupChat groupChat,
    PrivateMessages privateMessages,
    MatchInvitations invitations,
    SimulatedFriends simulatedFriends
) : LiveDoor<SocialRequest>
{
    const int MaxFollows = FriendRecord.MaxFollows;
    const int MaxNameLength = 30;
    const int MaxAvatar = 99;
    const int MaxRequests = 30;

    public override string Path => SocialProtocol.Path;

    public override void OnReceived(LiveConnection connection, SocialRequest request)
    {
        FriendRecord record = store.Get<FriendRecord>(connection.PlayerId);
        if (request.Code == SocialProtocol.Login)
            Login(connection, record, request);
        else if (presence.IsOnline(connection) && request.Code != SocialProtocol.Ping)
            HandleRequest(connection, record, request);
    }

    /// <param name="record">Record of the player who has sent the request.</param>
    void HandleRequest(LiveConnection connection, FriendRecord record, SocialRequest request)
    {
        switch (request.Code)
        {
            case SocialProtocol.Follow:
                SendResult(connection, Follow(connection.PlayerId, record, request.OtherPlayerId ?? ""));
                notifications.SendStatusIfOnline(connection, request.OtherPlayerId ?? "");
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
                bool hasStatusChanged = presence.SetInBattle(connection, request.AvatarOrInBattle != 0);
                if (hasStatusChanged)
                    notifications.SendBattleStatusToFollowers(connection.PlayerId);
                break;
            case SocialProtocol.Search:
                List<PlayerInfo> foundPlayers = players.Search(connection.PlayerId, request.PlayerName ?? "");
                connection.SendJson(new PlayersFoundMessage(SocialProtocol.PlayersFound, foundPlayers));
                break;
            case SocialProtocol.ReadFollows:
                SendFollowLists(connection, record);
                break;
            case SocialProtocol.InviteToMatch:
                invitations.Invite(connection, record, request);
                break;
            case SocialProtocol.AcceptInvitation:
                invitations.Accept(connection, request.PartnerId ?? "");
                break;
            case SocialProtocol.DeclineInvitation:
                invitations.Decline(connection, request);
                break;
            case SocialProtocol.ReadBlockedPlayers:
                List<PlayerInfo> blockedPlayers = players.GetInfos(
                    connection.PlayerId,
                    mail.GetBlockedIds(connection.PlayerId)
                );
                connection.SendJson(new PlayersFoundMessage(SocialProtocol.BlockedPlayers, blockedPlayers));
                break;
            case SocialProtocol.Unblock:
                mail.Unblock(connection.PlayerId, request.OtherPlayerId ?? "");
                break;
            default:
                HandleChatRequest(connection, record, request);
                break;
        }
    }

    void HandleChatRequest(LiveConnection connection, FriendRecord record, SocialRequest request)
    {
        switch (request.Code)
        {
            case SocialProtocol.SendPrivateMessage or SocialProtocol.SendClanMessage or SocialProtocol.SendWorldMessage:
                if (!bans.CanSend(connection.PlayerId, request.Text) || !TrySendMessage(connection, record, request))
                    ReturnMessage(connection, request);
                break;
            case SocialProtocol.ConfirmMessage:
                privateMessages.ConfirmReceived(connection, request);
                break;
            case SocialProtocol.MarkChatRead when long.TryParse(request.Detail, out long until):
                privateMessages.MarkRead(connection, request.PartnerId ?? "", until);
                break;
            case SocialProtocol.ReadClanChat:
                groupChat.SendClanChat(connection);
                break;
            case SocialProtocol.ReadWorldChat:
                groupChat.EnterWorldChat(connection);
                break;
            case SocialProtocol.LeaveWorldChat:
                groupChat.LeaveWorldChat(connection);
                break;
        }
    }

    bool TrySendMessage(LiveConnection connection, FriendRecord record, SocialRequest request) =>
        request.Code switch
        {
            SocialProtocol.SendPrivateMessage => privateMessages.TrySend(connection, record, request),
            SocialProtocol.SendClanMessage => groupChat.TryPostToClan(connection.PlayerId, record, request),
            _ => groupChat.TryPostToWorld(connection.PlayerId, record, request),
        };

    /// <summary>
    /// Sends a player the lists of those whom he follows, of his followers who are online, and of those who wait for
    /// him to follow back.
    /// </summary>
    void SendFollowLists(LiveConnection connection, FriendRecord record)
    {
        List<PlayerInfo> followedPlayers = players
            .GetInfos(connection.PlayerId, record.Follows)
            .ConvertAll(player => player with { IsFollowingBack = record.Followers.Contains(player.Id) });
        IEnumerable<string> onlineFollowers = record.Followers.Where(other =>
            presence.IsOnline(other) && !players.IsBlocked(other, connection.PlayerId)
        );
        connection.SendJson(
            new FollowListsMessage(
                SocialProtocol.FollowLists,
                followedPlayers,
                players.GetInfos(connection.PlayerId, onlineFollowers),
                record.Follows.Count(record.Followers.Contains),
                [.. record.Follows],
                GetFollowRequests(connection.PlayerId, record)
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
        bool isNewConnection = !presence.IsOnline(connection);
        bool wasOffline = presence.Connect(connection);
        ConnectOtherFeatures();
        SendResult(connection, isSuccess: true);
        if (isNewConnection)
            privateMessages.SendStored(connection, record);
        store.Put(connection.PlayerId, record);
        players.Update(connection.PlayerId, record.Name, record.Avatar);
        simulatedFriends.OnPlayerOnline(connection.PlayerId, record);
        bool hasChanged = record.Name != oldName || record.Avatar != oldAvatar;
        if (wasOffline || hasChanged)
            notifications.SendStatusToFollowers(connection.PlayerId, record, isOnline: true);
        if (hasChanged)
            UpdateClanMember(connection.PlayerId, record);
    }

    /// <summary>Shows the player's new name and avatar in his clan, too.</summary>
    void UpdateClanMember(string id, FriendRecord record)
    {
        if (store.Find<ClanPlayer>(id) is not { } clanPlayer)
            return;
        clanPlayer.Member.Name = record.Name;
        clanPlayer.Member.Avatar = record.Avatar;
        store.Put(id, clanPlayer);
    }

    /// <summary>
    /// Lets chats, clans and mail reach players who are online. Called at every login, but only the first call has an
    /// effect. Before it, there is nobody to reach.
    /// </summary>
    void ConnectOtherFeatures()
    {
        channels.ClanChatChanged = groupChat.SendClanChatChange;
        clans.NotifyPlayer = NotifyClanChange;
        mail.SimulatedPlayerReceived = simulatedFriends.Answer;
        privateMessages.SimulatedPlayerReceived = simulatedFriends.Answer;
    }

    /// <summary>
    /// Notifies a player that somebody has admitted him to a clan or removed him from it. Returns false if he is
    /// offline.
    /// </summary>
    bool NotifyClanChange(string id)
    {
        ClanInfo? clan = clans.Find(clans.GetPlayer(id).Member.ClanId)?.Info;
        return presence.SendTo(
            id,
            new ClanChangedMessage(SocialProtocol.ClanChanged, clan?.Name ?? "", clan?.Emblem ?? 0)
        );
    }

    public override void OnDisconnected(LiveConnection connection)
    {
        groupChat.LeaveWorldChat(connection);
        if (!presence.Disconnect(connection))
            return;
        invitations.EndAll(connection.PlayerId);
        FriendRecord record = store.Get<FriendRecord>(connection.PlayerId);
        simulatedFriends.OnPlayerOffline(connection.PlayerId, record);
        notifications.SendStatusToFollowers(connection.PlayerId, record, isOnline: false);
    }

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
            simulatedFriends.Watch(id, other);
            if (!record.Followers.Contains(other))
                simulatedFriends.LetFollowBack(id, simulated);
        }
        else
        {
            AddFollower(other, otherRecord!, follower: id);
        }
        return true;
    }

    /// <summary>Adds a follower to the record of a real player, and notifies that player.</summary>
    void AddFollower(string id, FriendRecord record, string follower)
    {
        if (!record.AddFollower(follower))
            return;
        store.Put(id, record);
        // Send no notice each time if somebody keeps following and unfollowing, or follows everybody.
        if (limits.AllowStranger(follower) && limits.AllowMessage(follower, "follow " + id))
            notifications.NotifyOfNewFollower(id, record, players.GetInfo(follower)!);
    }

    void Unfollow(string id, FriendRecord record, string other)
    {
        if (!record.Follows.Remove(other))
            return;
        if (record.Followers.Contains(other))
            record.RefuseFollower(other);
        store.Put(id, record);
        simulatedFriends.Unwatch(id, other);
        if (store.Find<FriendRecord>(other) is not { } otherRecord)
            return;
        otherRecord.Followers.Remove(id);
        store.Put(other, otherRecord);
    }

    /// <summary>Returns a chat message to its writer, because it was not delivered.</summary>
    static void ReturnMessage(LiveConnection connection, SocialRequest request) =>
        connection.SendJson(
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

    /// <summary>Tells a game whether its request has succeeded.</summary>
    static void SendResult(LiveConnection connection, bool isSuccess) =>
        connection.SendJson(new SocialResult(SocialProtocol.Result, Status: isSuccess ? 0 : 1));

    /// <summary>Returns the followers who are still waiting for this player to follow back, newest first.</summary>
    List<PlayerInfo> GetFollowRequests(string id, FriendRecord record)
    {
        IEnumerable<string> newestFirst = record
            .FollowRequesterIds.Where(other => !players.IsBlocked(other, id))
            .Reverse();
        return players.GetInfos(id, newestFirst.Take(MaxRequests));
    }

    void RefuseRequest(string id, FriendRecord record, string other)
    {
        if (!record.Followers.Contains(other))
            return;
        record.RefuseFollower(other);
        store.Put(id, record);
    }
}
