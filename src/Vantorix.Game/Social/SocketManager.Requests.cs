namespace Vantorix.Game;

// Whoever follows the player asks to be followed back.
public sealed partial class SocketManager
{
    /// <summary>Somebody new follows the player.</summary>
    public readonly Signal<UserStatus> eventFollowNoti = new();

    bool isFighting;

    void ReceiveFollower(UserStatus user)
    {
        ReadListFollow();
        Announce(eventFollowNoti, user);
    }

    /// <summary>He is not asked about that one again.</summary>
    public void RefuseFollow(string userId)
    {
        DataStorage.requests.RemoveAll(user => user.k == userId);
        Send(new(SocialDoor.RefuseFollow, oId: userId));
        eventFriends.Raise();
    }

    /// <summary>Friends see who cannot answer now. A pause changes nothing about that.</summary>
    void TellBattle()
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
    /// <summary>Who follows the player and waits for his answer, the latest first.</summary>
    public static readonly List<UserDataSocket> requests = [];

    /// <summary>How many have written, or wait for an answer.</summary>
    public static int FriendNews => chats.Count(static chat => chat.IsUnread) + requests.Count;

    public static bool HasFriendNews => FriendNews > 0;
}
