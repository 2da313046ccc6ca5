namespace Vantorix.Server;

// Two players who follow each other are friends. So each new follower is also a request to follow him back.
sealed partial class Friends
{
    const int MaxRequests = 30;

    /// <summary>Returns the followers who are still waiting for this player to follow back, newest first.</summary>
    List<PlayerInfo> RequestsTo(string id, FriendRecord record)
    {
        IEnumerable<string> newestFirst = record.FollowRequesterIds.Where(other => !IsBlocked(other, id)).Reverse();
        return CardsFor(id, newestFirst.Take(MaxRequests));
    }

    void RefuseRequest(string id, FriendRecord record, string other)
    {
        if (!record.Followers.Contains(other))
            return;
        record.Refuse(other);
        store.Put(id, record);
    }

    /// <summary>Notifies a player of a new follower, unless he has refused that follower before.</summary>
    void NotifyFollowed(string id, FriendRecord record, PlayerInfo follower)
    {
        if (!record.RefusedFollowerIds.Contains(follower.Id) && !IsBlocked(follower.Id, id))
            SendToPlayer(id, StatusOf(follower) with { Code = SocialProtocol.Followed });
    }

    static FriendStatusMessage StatusOf(PlayerInfo player) =>
        new(SocialProtocol.FriendStatus, player.Id, player.Name, player.Avatar, player.IsOnline, player.IsInBattle);
}
