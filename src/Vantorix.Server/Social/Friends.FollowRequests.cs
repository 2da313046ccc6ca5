namespace Vantorix.Server;

// Requests to follow back. Two players who follow each other are friends.
sealed partial class Friends
{
    const int MaxRequests = 30;

    /// <summary>Newest first.</summary>
    List<UserDataSocket> RequestsTo(string id, FriendBook book) =>
        CardsFor(id, book.Requests.Where(other => !IsBlocked(other, id)).Reverse().Take(MaxRequests));

    void RefuseRequest(string id, FriendBook book, string other)
    {
        if (!book.followers.Contains(other))
            return;
        book.Refuse(other);
        store.Put(id, book);
    }

    /// <summary>Notifies a player of a new follower, unless he has refused that follower before.</summary>
    void NotifyFollowed(string id, FriendBook book, UserDataSocket follower)
    {
        if (!book.refused.Contains(follower.k) && !IsBlocked(follower.k, id))
            SendToPlayer(id, StatusOf(follower) with { c = SocialDoor.Followed });
    }

    static UserStatus StatusOf(UserDataSocket user) => new(SocialDoor.Status, user.k, user.n, user.a, user.ol, user.b);
}
