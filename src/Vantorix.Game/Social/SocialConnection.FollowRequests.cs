namespace Vantorix.Game;

// Follow requests: a new follower waits to be followed back. Also reports when the player is in a battle.
public sealed partial class SocialConnection
{
    /// <summary>Raised when another player starts to follow the player.</summary>
    public readonly Signal<FriendStatusMessage> FollowerAdded = new();

    bool isReportedInBattle;

    void ReceiveFollower(FriendStatusMessage player)
    {
        RequestFollowList();
        RaiseNoticeUnlessPaused(FollowerAdded, player);
    }

    /// <summary>Refuses a follow request for good.</summary>
    public void RefuseFollow(string playerId)
    {
        SocialData.FollowRequests.RemoveAll(player => player.Id == playerId);
        Send(new(SocialProtocol.RefuseFollow, OtherPlayerId: playerId));
        FriendActivity.Raise();
    }

    /// <summary>
    /// Tells friends whether the player is in a battle and cannot answer. A paused battle still counts.
    /// </summary>
    void ReportBattleState()
    {
        bool isInBattle = BattleManager.State == BattleState.Playing && BattleScreen.Instance.Exists();
        if (!IsLoggedIn || isInBattle == isReportedInBattle)
            return;
        isReportedInBattle = !isReportedInBattle;
        Send(new(SocialProtocol.SetInBattle, AvatarOrInBattle: isReportedInBattle ? 1 : 0));
    }
}

public static partial class SocialData
{
    /// <summary>Players who follow the player and wait to be followed back, the latest first.</summary>
    public static readonly List<PlayerInfo> FollowRequests = [];

    /// <summary>Number of unread chats and pending follow requests.</summary>
    public static int FriendNewsCount => Chats.Count(static chat => chat.IsUnread) + FollowRequests.Count;

    public static bool HasFriendNews => FriendNewsCount > 0;
}
