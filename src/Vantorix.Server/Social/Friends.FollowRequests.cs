namespace Vantorix.Server;

// Requests to follow back. Two players who follow each other are friends.
sealed partial class Friends
{
    const int MaxRequests = 30;

    /// <summary>Newest first.</summary>
    List<FriendInfo> RequestsTo(string id, FriendRecord book) =>
        CardsFor(id, book.FollowRequesterIds.Where(other => !IsBlocked(other, id)).Reverse().Take(MaxRequests));

    void RefuseRequest(string id, FriendRecord book, string other)
    {
        if (!book.Followers.Contains(other))
            return;
        book.Refuse(other);
        store.Put(id, book);
    }

    /// <summary>Notifies a player of a new follower, unless he has refused that follower before.</summary>
    void NotifyFollowed(string id, FriendRecord book, FriendInfo follower)
    {
        if (!book.RefusedFollowerIds.Contains(follower.Id) && !IsBlocked(follower.Id, id))
            SendToPlayer(id, StatusOf(follower) with { Code = SocialProtocol.Followed });
    }

    static FriendStatusMessage StatusOf(FriendInfo user) =>
        new(SocialProtocol.FriendStatus, user.Id, user.Name, user.Avatar, user.IsOnline, user.IsInBattle);
}
