using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

// Friends: who is online, private messages, and whom the player follows.
public sealed partial class SocialConnection
{
    const string UnfollowedKey = "unfollowed";
    const float PauseSecondsPerIgnoredNotice = 20;
    const float MaxNoticePauseSeconds = 120;

    /// <summary>Raised when a friend comes online, goes offline or writes.</summary>
    public readonly Signal FriendActivity = new();

    /// <summary>Raised when the list of players that the player follows has changed.</summary>
    public readonly Signal FollowedPlayersChanged = new();

    double lastNoticeTime = double.NegativeInfinity;

    /// <summary>
    /// Ids of players whom the player has unfollowed. They stay hidden even if they still follow the player, until the
    /// player follows them again on another device.
    /// </summary>
    static List<string> UnfollowedIds =>
        SaveData.GetString(UnfollowedKey) is { Length: > 0 } list
            ? JsonSerializer.Deserialize<List<string>>(list)!
            : [];

    public static bool IsUnfollowed(string userId) => UnfollowedIds.Contains(userId);

    static void SetUnfollowed(string userId, bool isUnfollowed)
    {
        SaveData.SetString(
            UnfollowedKey,
            JsonSerializer.Serialize(UnfollowedIds.Where(id => id != userId).Concat(isUnfollowed ? [userId] : []))
        );
        SaveData.Save(false);
    }

    /// <summary>
    /// Raises a notification. The more of them the player ignores, the longer the pause in between. Without a listener,
    /// as in a battle, none counts as ignored.
    /// </summary>
    void RaiseNoticeUnlessPaused<T>(Signal<T> notification, T value)
    {
        float pause = Math.Min(PauseSecondsPerIgnoredNotice * IgnoredNoticeCount, MaxNoticePauseSeconds);
        if (notification.Count == 0 || Time.NowIncludingPauses - lastNoticeTime < pause)
            return;
        lastNoticeTime = Time.NowIncludingPauses;
        notification.Raise(value);
    }

    public void RequestFollowList() => Send(new(SocialProtocol.ReadFollows));

    void ReceiveFollowList(FollowListsMessage data)
    {
        SocialData.OnlineFriends.Clear();
        SocialData.FollowedPlayers.Clear();
        SocialData.FollowedPlayers.AddRange(data.FollowedPlayers);
        SocialData.OnlineFriends.AddRange(
            data.FollowedPlayers.Where(static user => user.IsOnline)
                .Concat(data.OnlineFollowers)
                .DistinctBy(static user => user.Id)
                .Where(user => data.FollowedIds.Contains(user.Id) || !IsUnfollowed(user.Id))
        );
        SocialData.FollowRequests.Clear();
        SocialData.FollowRequests.AddRange(data.FollowRequests);
        bool isChanged = !followedIds.ToHashSet().SetEquals(data.FollowedIds);
        MutualFollowCount = data.MutualFriendCount;
        followedIds = data.FollowedIds;
        SocialData.MarkFriends(followedIds);
        FriendActivity.Raise();
        if (isChanged)
            FollowedPlayersChanged.Raise();
    }

    List<string> followedIds = [];

    public bool IsFollowing(string userId) => followedIds.Contains(userId);

    /// <summary>Number of players who follow the player and are followed back.</summary>
    public int MutualFollowCount { get; private set; }

    void ReceiveFriendStatus(FriendStatusMessage status)
    {
        if (IsUnfollowed(status.Id) && !IsFollowing(status.Id))
            return;
        bool hasComeOnline = status.IsOnline && !SocialData.IsOnline(status.Id);
        FriendInfo user = new(status.Id, status.Name, status.Avatar, status.IsOnline, status.IsInBattle);
        SocialData.UpdatePlayerName(user);
        SocialData.OnlineFriends.RemoveAll(other => other.Id == status.Id);
        if (status.IsOnline)
            SocialData.OnlineFriends.Add(user);
        if (hasComeOnline)
            RaiseNoticeUnlessPaused(FriendCameOnline, status);
        FriendActivity.Raise();
    }

    void ReceivePrivateMessage(ChatMessage data)
    {
        // A message contains the sender's name and avatar, but not whether the sender is online.
        FriendInfo sender = (
            SocialData.FollowedPlayers.Find(user => user.Id == data.SenderId) ?? new(data.SenderId, "", 0)
        ) with
        {
            Name = data.SenderName,
            Avatar = data.SenderAvatar,
        };
        PrivateChat chat = SocialData.GetOrBeginChat(sender);
        bool isNew = !chat.Messages.Contains(data);
        if (isNew)
        {
            chat.Add(data);
            chat.IsUnread = true;
            SocialData.UpdatePlayerName(sender);
            SocialData.SaveChats();
        }
        QueueConfirmation(data);
        if (!isNew)
            return;
        if (ChatPopup.IsOpen)
            SoundManager.Instance.PlayInterfaceSound("message", isOneShot: true, dupDelay: 0.5f);
        if (SocialData.IsOnline(data.SenderId))
            RaiseNoticeUnlessPaused(FriendMessageArrived, data);
        FriendActivity.Raise();
    }

    /// <summary>
    /// The server keeps only ten unconfirmed messages per sender, so during a long battle the oldest are confirmed
    /// before they are saved.
    /// </summary>
    const int MaxUnconfirmedMessages = 5;

    readonly Queue<ChatMessage> unconfirmedMessages = [];

    void QueueConfirmation(ChatMessage message) => unconfirmedMessages.Enqueue(message);

    /// <summary>
    /// Confirms messages only once they are saved, because the server then deletes its copy. Nothing is saved during a
    /// battle or while the disk is full. A game that is about to restart never saves again, so it leaves new messages
    /// unconfirmed, to receive them again.
    /// </summary>
    void ConfirmSavedMessages()
    {
        if (!SaveData.CanWriteToDisk)
            return;
        bool isWritten = !SaveData.HasUnwrittenChanges && !SavedValues.CannotSave;
        while (unconfirmedMessages.Count > (isWritten ? 0 : MaxUnconfirmedMessages))
        {
            ChatMessage message = unconfirmedMessages.Dequeue();
            Send(
                new(
                    SocialProtocol.ConfirmMessage,
                    PartnerId: message.SenderId,
                    Detail: message.Time.ToString(CultureInfo.InvariantCulture)
                )
            );
        }
    }

    /// <summary>
    /// Messages that arrived in an open chat while the game was in the background count as read once it is back.
    /// </summary>
    protected override void OnAppPause(bool paused)
    {
        if (!paused && (SocialData.HasUnreadChats || PublicChat.Clan.IsUnread))
            FriendActivity.Raise();
    }

    /// <summary>
    /// Marks a chat as read, on the player's other devices too. Does nothing while the game is in the background.
    /// </summary>
    public void MarkChatRead(PrivateChat chat)
    {
        if (!chat.IsUnread || World.IsInBackground)
            return;
        chat.IsUnread = false;
        SocialData.SaveChats();
        if (chat.Messages.FindLast(line => line.SenderId == chat.User.Id) is { } last)
            Send(
                new(
                    SocialProtocol.MarkChatRead,
                    PartnerId: last.SenderId,
                    Detail: last.Time.ToString(CultureInfo.InvariantCulture)
                )
            );
    }

    void ReceiveReadMark(ChatMessage lastRead)
    {
        if (
            SocialData.ChatWith(lastRead.SenderId) is not { IsUnread: true } chat
            || chat.Messages.Exists(line => line.SenderId == lastRead.SenderId && line.Time > lastRead.Time)
        )
            return;
        chat.IsUnread = false;
        SocialData.SaveChats();
        FriendActivity.Raise();
    }

    /// <summary>Adds a message that the player has written on another device.</summary>
    void ReceiveOwnMessage(ChatMessage data)
    {
        PrivateChat chat = SocialData.GetOrBeginChat(new(data.SenderId, data.SenderName, data.SenderAvatar));
        if (!chat.Messages.Exists(line => line.SenderId == GameState.PlayerId && line.Time == data.Time))
            chat.Add(
                new(
                    SocialProtocol.Message,
                    data.Text,
                    GameState.PlayerId,
                    data.Time,
                    ProgressStore.GetPlayerName(""),
                    Avatars.OwnAvatar
                )
            );
        // A player who replies has read the chat.
        chat.IsUnread = false;
        SocialData.SaveChats();
        QueueConfirmation(data);
        FriendActivity.Raise();
    }

    /// <summary>Calls back with null if the server does not answer.</summary>
    public void RequestBlockedPlayers(Action<List<FriendInfo>?> done) =>
        SendAndAwaitAnswer(
            new(SocialProtocol.ReadBlocked),
            SocialProtocol.Blocked,
            answer => done(answer?.Deserialize<PlayersFoundMessage>()!.Players)
        );

    public void Unblock(string userId)
    {
        Send(new(SocialProtocol.Unblock, OtherPlayerId: userId));
        // A follow request by the unblocked player may be pending again.
        RequestFollowList();
    }

    /// <summary>Returns false if the message was not sent. The player has then been shown the reason.</summary>
    public bool SendPrivateMessage(string targetID, string text)
    {
        if (
            !TrySendChatMessage(
                targetID,
                new(
                    SocialProtocol.Chat,
                    RecipientId: targetID,
                    Text: text,
                    PlayerName: SocialData.ChatWith(targetID)?.User.Name
                )
            )
        )
            return false;
        long now = new DateTimeOffset(TrustedTime.Instance.UtcNow).ToUnixTimeMilliseconds();
        SocialData
            .ChatWith(targetID)
            ?.Add(
                new ChatMessage(
                    SocialProtocol.Message,
                    text,
                    GameState.PlayerId,
                    now,
                    ProgressStore.GetPlayerName(""),
                    Avatars.OwnAvatar
                )
            );
        SocialData.SaveChats();
        FriendActivity.Raise();
        VerifyDelivery(() =>
        {
            SocialData.MarkUndelivered(targetID, text);
            FriendActivity.Raise();
        });
        return true;
    }

    /// <summary>
    /// Calls back if the message just sent was lost, because a dead connection can go unnoticed for long. A reply to a
    /// later request proves that it arrived.
    /// </summary>
    internal void VerifyDelivery(Action onLost) =>
        RequestBlockedPlayers(blockedPlayers =>
        {
            if (blockedPlayers == null)
                onLost();
        });

    public void Follow(string oID, Action<bool> done) =>
        SendAndAwaitAnswer(
            new(SocialProtocol.Follow, OtherPlayerId: oID),
            SocialProtocol.Result,
            answer =>
            {
                if (IsSuccess(answer))
                    SetUnfollowed(oID, false);
                RequestFollowList();
                done(IsSuccess(answer));
            }
        );

    public void Unfollow(string oID, Action<bool> done) =>
        SendAndAwaitAnswer(
            new(SocialProtocol.Unfollow, OtherPlayerId: oID),
            SocialProtocol.Result,
            answer =>
            {
                if (IsSuccess(answer))
                    SetUnfollowed(oID, true);
                RequestFollowList();
                done(IsSuccess(answer));
            }
        );
}
