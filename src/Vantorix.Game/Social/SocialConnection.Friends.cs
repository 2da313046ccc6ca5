using System.Text.Json;

namespace Vantorix.Game;

// Friends: whom the player follows, who is online, and who is blocked.
public sealed partial class SocialConnection
{
    const string UnfollowedKey = "unfollowed";
    const float PauseSecondsPerIgnoredNotice = 20;
    const float MaxNoticePauseSeconds = 120;

    /// <summary>Raised when a friend comes online, goes offline or writes.</summary>
    public readonly Signal FriendActivity = new();

    /// <summary>Raised when the list of players that the player follows has changed.</summary>
    public readonly Signal FollowedPlayersChanged = new();

    List<string> followedIds = [];
    double lastNoticeTime = double.NegativeInfinity;

    /// <summary>Number of players who follow the player and are followed back.</summary>
    public int MutualFollowCount { get; private set; }

    public bool IsFollowing(string playerId) => followedIds.Contains(playerId);

    /// <summary>Ids of the players whom the player has unfollowed on this device.</summary>
    static List<string> UnfollowedIds =>
        SaveData.GetString(UnfollowedKey) is { Length: > 0 } list
            ? JsonSerializer.Deserialize<List<string>>(list)!
            : [];

    static void SetUnfollowed(string playerId, bool isUnfollowed)
    {
        List<string> ids = UnfollowedIds;
        ids.RemoveAll(id => id == playerId);
        if (isUnfollowed)
            ids.Add(playerId);
        SaveData.SetString(UnfollowedKey, JsonSerializer.Serialize(ids));
        SaveData.Save();
    }

    /// <summary>
    /// Whether somebody is not shown as a friend, even if they still follow the player. That is so after the player has
    /// unfollowed them, unless the player has followed them again on another device.
    /// </summary>
    bool IsHidden(string playerId) => !IsFollowing(playerId) && UnfollowedIds.Contains(playerId);

    public void Follow(string playerId, Action<bool> done) =>
        ChangeFollow(SocialProtocol.Follow, playerId, isUnfollowed: false, done);

    public void Unfollow(string playerId, Action<bool> done) =>
        ChangeFollow(SocialProtocol.Unfollow, playerId, isUnfollowed: true, done);

    void ChangeFollow(int requestCode, string playerId, bool isUnfollowed, Action<bool> done) =>
        SendAndAwaitAnswer(
            new(requestCode, OtherPlayerId: playerId),
            SocialProtocol.Result,
            answer =>
            {
                if (IsSuccess(answer))
                    SetUnfollowed(playerId, isUnfollowed);
                RequestFollowList();
                done(IsSuccess(answer));
            }
        );

    public void RequestFollowList() => Send(new(SocialProtocol.ReadFollows));

    void ReceiveFollowLists(FollowListsMessage lists)
    {
        bool isChanged = !followedIds.ToHashSet().SetEquals(lists.FollowedIds);
        followedIds = lists.FollowedIds;
        MutualFollowCount = lists.MutualFriendCount;
        IEnumerable<PlayerInfo> onlineFriends = lists
            .FollowedPlayers.Where(static player => player.IsOnline)
            .Concat(lists.OnlineFollowers)
            .DistinctBy(static player => player.Id)
            .Where(player => !IsHidden(player.Id));
        Replace(SocialData.OnlineFriends, onlineFriends);
        Replace(SocialData.FollowedPlayers, lists.FollowedPlayers);
        Replace(SocialData.FollowRequests, lists.FollowRequests);
        SocialData.UpdateFollowedPartners(followedIds);
        FriendActivity.Raise();
        if (isChanged)
            FollowedPlayersChanged.Raise();

        static void Replace(List<PlayerInfo> list, IEnumerable<PlayerInfo> players)
        {
            list.Clear();
            list.AddRange(players);
        }
    }

    void ReceiveFriendStatus(FriendStatusMessage status)
    {
        if (IsHidden(status.Id))
            return;
        bool hasComeOnline = status.IsOnline && !SocialData.IsOnline(status.Id);
        PlayerInfo player = new(status.Id, status.Name, status.Avatar, status.IsOnline, status.IsInBattle);
        SocialData.UpdatePlayer(player);
        SocialData.OnlineFriends.RemoveAll(other => other.Id == status.Id);
        if (status.IsOnline)
            SocialData.OnlineFriends.Add(player);
        if (hasComeOnline)
            RaiseNoticeUnlessPaused(FriendCameOnline, status);
        FriendActivity.Raise();
    }

    /// <summary>
    /// Raises a notification, unless the last one was a short time ago. The more of them the player ignores, the longer
    /// the pause in between. If no screen shows it, as in a battle, the pause does not begin.
    /// </summary>
    void RaiseNoticeUnlessPaused<T>(Signal<T> notification, T value)
    {
        bool isShownNow = notification.Count > 0;
        float pause = Math.Min(PauseSecondsPerIgnoredNotice * IgnoredNoticeCount, MaxNoticePauseSeconds);
        if (!isShownNow || Time.UnscaledNow - lastNoticeTime < pause)
            return;
        lastNoticeTime = Time.UnscaledNow;
        notification.Raise(value);
    }

    /// <summary>Calls back with null if the server does not answer.</summary>
    public void SearchPlayers(string name, Action<List<PlayerInfo>?> done) =>
        SendAndAwaitAnswer(
            new(SocialProtocol.Search, PlayerName: name),
            SocialProtocol.PlayersFound,
            answer => done(answer?.Deserialize<PlayersFoundMessage>()!.Players)
        );

    /// <summary>Calls back with null if the server does not answer.</summary>
    public void RequestBlockedPlayers(Action<List<PlayerInfo>?> done) =>
        SendAndAwaitAnswer(
            new(SocialProtocol.ReadBlockedPlayers),
            SocialProtocol.BlockedPlayers,
            answer => done(answer?.Deserialize<PlayersFoundMessage>()!.Players)
        );

    public void Unblock(string playerId)
    {
        Send(new(SocialProtocol.Unblock, OtherPlayerId: playerId));
        // A follow request by the unblocked player may be pending again.
        RequestFollowList();
    }
}
