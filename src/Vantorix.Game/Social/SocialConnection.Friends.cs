using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

// Friends: who is online, private messages, and whom the player follows.
public sealed partial class SocialConnection
{
    const string UnfollowedKey = "unfollowed";
    const float PauseSecondsPerIgnoredNotice = 20;
    const float MaxNoticePauseSeconds = 120;

    /// <summary>
    /// Most messages that may wait until they are saved. During a long battle, the oldest are confirmed earlier,
    /// because the server keeps only ten unconfirmed messages per sender.
    /// </summary>
    const int MaxUnconfirmedMessages = 5;

    /// <summary>Raised when a friend comes online, goes offline or writes.</summary>
    public readonly Signal FriendActivity = new();

    /// <summary>Raised when the list of players that the player follows has changed.</summary>
    public readonly Signal FollowedPlayersChanged = new();

    readonly Queue<ChatMessage> unconfirmedMessages = [];
    List<string> followedIds = [];
    double lastNoticeTime = double.NegativeInfinity;

    public bool IsFollowing(string playerId) => followedIds.Contains(playerId);

    /// <summary>Number of players who follow the player and are followed back.</summary>
    public int MutualFollowCount { get; private set; }

    /// <summary>
    /// Ids of players whom the player has unfollowed. They are not shown as friends, even if they still follow the
    /// player. If the player follows them again on another device, this list does not count.
    /// </summary>
    static List<string> UnfollowedIds =>
        SaveData.GetString(UnfollowedKey) is { Length: > 0 } list
            ? JsonSerializer.Deserialize<List<string>>(list)!
            : [];

    public static bool IsUnfollowed(string playerId) => UnfollowedIds.Contains(playerId);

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

    public void RequestFollowList() => Send(new(SocialProtocol.ReadFollows));

    void ReceiveFollowList(FollowListsMessage lists)
    {
        SocialData.OnlineFriends.Clear();
        SocialData.FollowedPlayers.Clear();
        SocialData.FollowedPlayers.AddRange(lists.FollowedPlayers);
        SocialData.OnlineFriends.AddRange(
            lists
                .FollowedPlayers.Where(static player => player.IsOnline)
                .Concat(lists.OnlineFollowers)
                .DistinctBy(static player => player.Id)
                .Where(player => lists.FollowedIds.Contains(player.Id) || !IsUnfollowed(player.Id))
        );
        SocialData.FollowRequests.Clear();
        SocialData.FollowRequests.AddRange(lists.FollowRequests);
        bool isChanged = !followedIds.ToHashSet().SetEquals(lists.FollowedIds);
        MutualFollowCount = lists.MutualFriendCount;
        followedIds = lists.FollowedIds;
        SocialData.MarkFriends(followedIds);
        FriendActivity.Raise();
        if (isChanged)
            FollowedPlayersChanged.Raise();
    }

    void ReceiveFriendStatus(FriendStatusMessage status)
    {
        if (IsUnfollowed(status.Id) && !IsFollowing(status.Id))
            return;
        bool hasComeOnline = status.IsOnline && !SocialData.IsOnline(status.Id);
        PlayerInfo player = new(status.Id, status.Name, status.Avatar, status.IsOnline, status.IsInBattle);
        SocialData.UpdatePlayerName(player);
        SocialData.OnlineFriends.RemoveAll(other => other.Id == status.Id);
        if (status.IsOnline)
            SocialData.OnlineFriends.Add(player);
        if (hasComeOnline)
            RaiseNoticeUnlessPaused(FriendCameOnline, status);
        FriendActivity.Raise();
    }

    void ReceivePrivateMessage(ChatMessage message)
    {
        // A message contains the sender's name and avatar, but not whether the sender is online.
        PlayerInfo? knownSender = SocialData.FollowedPlayers.Find(player => player.Id == message.SenderId);
        PlayerInfo sender = (knownSender ?? new(message.SenderId, "", 0)) with
        {
            Name = message.SenderName,
            Avatar = message.SenderAvatar,
        };
        PrivateChat chat = SocialData.GetOrBeginChat(sender);
        bool wasReceivedBefore = chat.Messages.Contains(message);
        if (wasReceivedBefore)
        {
            QueueConfirmation(message);
            return;
        }
        chat.Add(message);
        chat.IsUnread = true;
        SocialData.UpdatePlayerName(sender);
        SocialData.SaveChats();
        QueueConfirmation(message);
        if (ChatPopup.IsOpen)
            SoundManager.Instance.PlayInterfaceSound("message", isOneShot: true, minGap: 0.5f);
        if (SocialData.IsOnline(message.SenderId))
            RaiseNoticeUnlessPaused(FriendMessageArrived, message);
        FriendActivity.Raise();
    }

    void QueueConfirmation(ChatMessage message) => unconfirmedMessages.Enqueue(message);

    /// <summary>
    /// Confirms messages to the server, which then deletes its copy. So the messages must be saved here first. That
    /// takes longer during a battle, and while the disk is full.
    /// </summary>
    void ConfirmSavedMessages()
    {
        // This game is about to restart and never saves again. The server sends unconfirmed messages once more then.
        if (!SaveData.CanWriteToDisk)
            return;
        bool areSaved = !SaveData.HasUnwrittenChanges && !SavedValues.CannotSave;
        int maxUnconfirmed = areSaved ? 0 : MaxUnconfirmedMessages;
        while (unconfirmedMessages.Count > maxUnconfirmed)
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

    protected override void OnBackgroundChanged(bool paused)
    {
        // Messages may have arrived in the open chat while the game was in the background. This marks them as read.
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
        if (chat.Messages.FindLast(message => message.SenderId == chat.Partner.Id) is { } last)
            Send(
                new(
                    SocialProtocol.MarkChatRead,
                    PartnerId: last.SenderId,
                    Detail: last.Time.ToString(CultureInfo.InvariantCulture)
                )
            );
    }

    /// <summary>Marks a chat as read, because the player has read it on another device.</summary>
    void ReceiveReadMark(ChatMessage lastRead)
    {
        if (SocialData.FindChat(lastRead.SenderId) is not { IsUnread: true } chat)
            return;
        bool hasLaterMessage = chat.Messages.Exists(message =>
            message.SenderId == lastRead.SenderId && message.Time > lastRead.Time
        );
        if (hasLaterMessage)
            return;
        chat.IsUnread = false;
        SocialData.SaveChats();
        FriendActivity.Raise();
    }

    /// <summary>
    /// Adds a message that the player has written on another device. What it names as the sender is the other player,
    /// to whom it was sent.
    /// </summary>
    void ReceiveOwnMessage(ChatMessage sent)
    {
        PrivateChat chat = SocialData.GetOrBeginChat(new(sent.SenderId, sent.SenderName, sent.SenderAvatar));
        if (!chat.Messages.Exists(message => message.SenderId == PlayerSession.PlayerId && message.Time == sent.Time))
            chat.Add(CreateOwnMessage(sent.Text, sent.Time));
        // A player who replies has read the chat.
        chat.IsUnread = false;
        SocialData.SaveChats();
        QueueConfirmation(sent);
        FriendActivity.Raise();
    }

    static ChatMessage CreateOwnMessage(string text, long time) =>
        new(
            SocialProtocol.PrivateMessage,
            text,
            PlayerSession.PlayerId,
            time,
            ProgressStore.GetPlayerName(""),
            Avatars.ChosenAvatar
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

    /// <summary>Returns false if the message was not sent. The player has then been shown the reason.</summary>
    public bool SendPrivateMessage(string recipientId, string text)
    {
        PrivateChat? chat = SocialData.FindChat(recipientId);
        SocialRequest message = new(
            SocialProtocol.SendPrivateMessage,
            RecipientId: recipientId,
            Text: text,
            PlayerName: chat?.Partner.Name
        );
        if (!TrySendChatMessage(recipientId, message))
            return false;
        long now = new DateTimeOffset(TrustedTime.Instance.UtcNow).ToUnixTimeMilliseconds();
        chat?.Add(CreateOwnMessage(text, now));
        SocialData.SaveChats();
        FriendActivity.Raise();
        VerifyDelivery(() =>
        {
            SocialData.MarkUndelivered(recipientId, text);
            FriendActivity.Raise();
        });
        return true;
    }

    /// <summary>
    /// Calls back if the message that was just sent is lost. A dead connection can go unnoticed for long, so this sends
    /// a request after the message. If the server answers the request, the message has arrived, too.
    /// </summary>
    internal void VerifyDelivery(Action onLost) =>
        RequestBlockedPlayers(blockedPlayers =>
        {
            if (blockedPlayers == null)
                onLost();
        });

    public void Follow(string playerId, Action<bool> done) =>
        SendAndAwaitAnswer(
            new(SocialProtocol.Follow, OtherPlayerId: playerId),
            SocialProtocol.Result,
            answer =>
            {
                if (IsSuccess(answer))
                    SetUnfollowed(playerId, isUnfollowed: false);
                RequestFollowList();
                done(IsSuccess(answer));
            }
        );

    public void Unfollow(string playerId, Action<bool> done) =>
        SendAndAwaitAnswer(
            new(SocialProtocol.Unfollow, OtherPlayerId: playerId),
            SocialProtocol.Result,
            answer =>
            {
                if (IsSuccess(answer))
                    SetUnfollowed(playerId, isUnfollowed: true);
                RequestFollowList();
                done(IsSuccess(answer));
            }
        );
}
