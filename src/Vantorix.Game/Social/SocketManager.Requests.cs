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
        if (CheckNotiStatus())
            eventFollowNoti.Raise(user);
    }

    /// <summary>He is not asked about that one again.</summary>
    public void RefuseFollow(string userId)
    {
        DataStorage.requests.RemoveAll(user => user.k == userId);
        Send(new(SocialDoor.RefuseFollow, oId: userId));
        eventFriends.Raise();
    }

    /// <summary>Friends see who cannot answer now.</summary>
    void TellBattle()
    {
        if (!isLogined || GameManager.isPlaying == isFighting)
            return;
        isFighting = !isFighting;
        Send(new(SocialDoor.Fights, a: isFighting ? 1 : 0));
    }
}

public static partial class DataStorage
{
    /// <summary>Who follows the player and waits for his answer, the latest first.</summary>
    public static readonly List<UserDataSocket> requests = [];

    /// <summary>Somebody has written, or waits for an answer.</summary>
    public static bool HasFriendNews => HasLetters || requests.Count > 0;
}
