namespace Vantorix.Game;

// Follow requests: a new follower waits to be followed back. Also reports when the player is in a battle.
public sealed partial class SocketManager
{
    /// <summary>Raised when another player starts to follow the player.</summary>
    public readonly Signal<UserStatus> eventFollowNoti = new();

    bool isFighting;

    void ReceiveFollower(UserStatus user)
    {
        ReadListFollow();
        Announce(eventFollowNoti, user);
    }

    /// <summary>Refuses a follow request for good.</summary>
    public void RefuseFollow(string userId)
    {
        DataStorage.requests.RemoveAll(user => user.k == userId);
        Send(new(SocialDoor.RefuseFollow, oId: userId));
        eventFriends.Raise();
    }

    /// <summary>
    /// Tells friends whether the player is in a battle and cannot answer. A paused battle still counts.
    /// </summary>
    void ReportBattleState()
    {
        bool isInBattle = GameManager.state == GameManager.State.Playing && UIGameplay.instance.IsAlive();
        if (!isLoggedIn || isInBattle == isFighting)
            return;
        isFighting = !isFighting;
        Send(new(SocialDoor.Fights, a: isFighting ? 1 : 0));
    }
}

public static partial class DataStorage
{
    /// <summary>Players who follow the player and wait to be followed back, the latest first.</summary>
    public static readonly List<UserDataSocket> requests = [];

    /// <summary>Number of unread chats and pending follow requests.</summary>
    public static int FriendNews => chats.Count(static chat => chat.IsUnread) + requests.Count;

    public static bool HasFriendNews => FriendNews > 0;
}
