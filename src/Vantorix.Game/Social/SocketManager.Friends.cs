using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

// Friends: who is online, private messages, and whom the player follows.
public sealed partial class SocketManager
{
    const string UnfollowedKey = "unfollowed";
    const float SecondsPerIgnored = 20;
    const float MaxPause = 120;

    /// <summary>Raised when a friend comes online, goes offline or writes.</summary>
    public readonly Signal eventFriends = new();

    /// <summary>Raised when the list of players that the player follows has changed.</summary>
    public readonly Signal eventFollows = new();

    double lastReceiveNotiStatus = double.NegativeInfinity;

    /// <summary>
    /// Ids of players whom the player has unfollowed. They stay hidden even if they still follow the player, until the
    /// player follows them again on another device.
    /// </summary>
    static List<string> Unfollowed =>
        MGEncryptedData.GetString(UnfollowedKey) is { Length: > 0 } list
            ? JsonSerializer.Deserialize<List<string>>(list)!
            : [];

    public static bool IsUnfollowed(string userId) => Unfollowed.Contains(userId);

    static void SetUnfollowed(string userId, bool isUnfollowed)
    {
        MGEncryptedData.SetString(
            UnfollowedKey,
            JsonSerializer.Serialize(Unfollowed.Where(id => id != userId).Concat(isUnfollowed ? [userId] : []))
        );
        MGEncryptedData.Save(false);
    }

    /// <summary>
    /// Raises a notification. The more of them the player ignores, the longer the pause in between. Without a listener,
    /// as in a battle, none counts as ignored.
    /// </summary>
    void Announce<T>(Signal<T> notification, T value)
    {
        float pause = Math.Min(SecondsPerIgnored * turnIgnoreNoti, MaxPause);
        if (notification.Count == 0 || Time.UnscaledNow - lastReceiveNotiStatus < pause)
            return;
        lastReceiveNotiStatus = Time.UnscaledNow;
        notification.Raise(value);
    }

    public void ReadListFollow() => Send(new(SocialDoor.ReadFollows));

    void ReceiveListUserFollow(ReadListFollowRes data)
    {
        DataStorage.listUserOnline.Clear();
        DataStorage.followed.Clear();
        DataStorage.followed.AddRange(data.us);
        DataStorage.listUserOnline.AddRange(
            data.us.Where(static user => user.ol)
                .Concat(data.rUs)
                .DistinctBy(static user => user.k)
                .Where(user => data.ids.Contains(user.k) || !IsUnfollowed(user.k))
        );
        DataStorage.requests.Clear();
        DataStorage.requests.AddRange(data.rq);
        bool isChanged = !follows.ToHashSet().SetEquals(data.ids);
        countFriend = data.f;
        follows = data.ids;
        DataStorage.MarkFriends(follows);
        eventFriends.Raise();
        if (isChanged)
            eventFollows.Raise();
    }

    List<string> follows = [];

    public bool Follows(string userId) => follows.Contains(userId);

    /// <summary>Number of players who follow the player and are followed back.</summary>
    public int countFriend { get; private set; }

    void UserChangeStatus(UserStatus status)
    {
        if (IsUnfollowed(status.k) && !Follows(status.k))
            return;
        bool hasComeOnline = status.ol && !DataStorage.IsOnline(status.k);
        UserDataSocket user = new(status.k, status.n, status.a, status.ol, status.b);
        DataStorage.Rename(user);
        DataStorage.listUserOnline.RemoveAll(other => other.k == status.k);
        if (status.ol)
            DataStorage.listUserOnline.Add(user);
        if (hasComeOnline)
            Announce(eventStatusNoti, status);
        eventFriends.Raise();
    }

    void ReceiveMess(ChatReceipt data)
    {
        // A message contains the sender's name and avatar, but not whether the sender is online.
        UserDataSocket sender = (DataStorage.followed.Find(user => user.k == data.fK) ?? new(data.fK, "", 0)) with
        {
            n = data.fN,
            a = data.fA,
        };
        PrivateChat chat = DataStorage.BeginChat(sender);
        bool isNew = !chat.Messages.Contains(data);
        if (isNew)
        {
            chat.Add(data);
            chat.IsUnread = true;
            DataStorage.Rename(sender);
            DataStorage.SaveChats();
        }
        QueueConfirmation(data);
        if (!isNew)
            return;
        if (PopupChatSocket.isShowed)
            SoundManager.Instance.PlaySoundUI("message", isOneShot: true, dupDelay: 0.5f);
        if (DataStorage.IsOnline(data.fK))
            Announce(eventMessNoti, data);
        eventFriends.Raise();
    }

    /// <summary>
    /// The server keeps only ten unconfirmed messages per sender, so during a long battle the oldest are confirmed
    /// before they are saved.
    /// </summary>
    const int MaxUnconfirmed = 5;

    readonly Queue<ChatReceipt> unconfirmed = [];

    void QueueConfirmation(ChatReceipt message) => unconfirmed.Enqueue(message);

    /// <summary>
    /// Confirms messages only once they are saved, because the server then deletes its copy. Nothing is saved during a
    /// battle or while the disk is full. A game that is about to restart never saves again, so it leaves new messages
    /// unconfirmed, to receive them again.
    /// </summary>
    void ConfirmSaved()
    {
        if (!MGEncryptedData.canWriteToDisk)
            return;
        bool isWritten = !MGEncryptedData.HasUnwritten && !Prefs.CannotSave;
        while (unconfirmed.Count > (isWritten ? 0 : MaxUnconfirmed))
        {
            ChatReceipt message = unconfirmed.Dequeue();
            Send(new(SocialDoor.KeepsLetter, oK: message.fK, r: message.ti.ToString(CultureInfo.InvariantCulture)));
        }
    }

    /// <summary>
    /// Messages that arrived in an open chat while the game was in the background count as read once it is back.
    /// </summary>
    protected override void OnAppPause(bool paused)
    {
        if (!paused && (DataStorage.HasUnreadChats || PublicChat.Clan.IsUnread))
            eventFriends.Raise();
    }

    /// <summary>
    /// Marks a chat as read, on the player's other devices too. Does nothing while the game is in the background.
    /// </summary>
    public void MarkRead(PrivateChat chat)
    {
        if (!chat.IsUnread || World.IsPaused)
            return;
        chat.IsUnread = false;
        DataStorage.SaveChats();
        if (chat.Messages.FindLast(line => line.fK == chat.User.k) is { } last)
            Send(new(SocialDoor.ReadTalk, oK: last.fK, r: last.ti.ToString(CultureInfo.InvariantCulture)));
    }

    void ReceiveRead(ChatReceipt lastRead)
    {
        if (
            DataStorage.ChatWith(lastRead.fK) is not { IsUnread: true } chat
            || chat.Messages.Exists(line => line.fK == lastRead.fK && line.ti > lastRead.ti)
        )
            return;
        chat.IsUnread = false;
        DataStorage.SaveChats();
        eventFriends.Raise();
    }

    /// <summary>Adds a message that the player has written on another device.</summary>
    void ReceiveOwn(ChatReceipt data)
    {
        PrivateChat chat = DataStorage.BeginChat(new(data.fK, data.fN, data.fA));
        if (!chat.Messages.Exists(line => line.fK == GAMESTATE.user_id && line.ti == data.ti))
            chat.Add(
                new(SocialDoor.Message, data.t, GAMESTATE.user_id, data.ti, SyncDataUtil.GetNameUser(""), Avatars.Own)
            );
        // A player who replies has read the chat.
        chat.IsUnread = false;
        DataStorage.SaveChats();
        QueueConfirmation(data);
        eventFriends.Raise();
    }

    /// <summary>Calls back with null if the server does not answer.</summary>
    public void ReadBlocked(Action<List<UserDataSocket>?> done) =>
        SendRequest(
            new(SocialDoor.ReadBlocked),
            SocialDoor.Blocked,
            answer => done(answer?.Deserialize<SearchOtherRes>()!.us)
        );

    public void Unblock(string userId)
    {
        Send(new(SocialDoor.Unblock, oId: userId));
        // A follow request by the unblocked player may be pending again.
        ReadListFollow();
    }

    /// <summary>Returns false if the message was not sent. The player has then been shown the reason.</summary>
    public bool SendChat(string targetID, string text)
    {
        if (!TrySend(targetID, new(SocialDoor.Chat, tK: targetID, t: text, n: DataStorage.ChatWith(targetID)?.User.n)))
            return false;
        long now = new DateTimeOffset(TrustedTime.Instance.UtcNow).ToUnixTimeMilliseconds();
        DataStorage
            .ChatWith(targetID)
            ?.Add(
                new ChatReceipt(
                    SocialDoor.Message,
                    text,
                    GAMESTATE.user_id,
                    now,
                    SyncDataUtil.GetNameUser(""),
                    Avatars.Own
                )
            );
        DataStorage.SaveChats();
        eventFriends.Raise();
        VerifyDelivery(() =>
        {
            DataStorage.MarkUndelivered(targetID, text);
            eventFriends.Raise();
        });
        return true;
    }

    /// <summary>
    /// Calls back if the message just sent was lost, because a dead connection can go unnoticed for long. A reply to a
    /// later request proves that it arrived.
    /// </summary>
    internal void VerifyDelivery(Action onLost) =>
        ReadBlocked(blockedPlayers =>
        {
            if (blockedPlayers == null)
                onLost();
        });

    public void FollowUser(string oID, Action<bool> done) =>
        SendRequest(
            new(SocialDoor.Follow, oId: oID),
            SocialDoor.Result,
            answer =>
            {
                if (IsSuccess(answer))
                    SetUnfollowed(oID, false);
                ReadListFollow();
                done(IsSuccess(answer));
            }
        );

    public void UnFollowUser(string oID, Action<bool> done) =>
        SendRequest(
            new(SocialDoor.Unfollow, oId: oID),
            SocialDoor.Result,
            answer =>
            {
                if (IsSuccess(answer))
                    SetUnfollowed(oID, true);
                ReadListFollow();
                done(IsSuccess(answer));
            }
        );
}
