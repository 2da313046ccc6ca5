using System.Globalization;

namespace Vantorix.Game;

// Private messages, and which chats the player has read.
public sealed partial class SocialConnection
{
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
        SocialData.UpdatePlayer(sender);
        SocialData.SaveChats();
        QueueConfirmation(message);
        if (ChatPopup.IsOpen)
            SoundManager.Instance.PlayInterfaceSound("message", isOneShot: true, minGap: 0.5f);
        if (SocialData.IsOnline(message.SenderId))
            RaiseNoticeUnlessPaused(FriendMessageArrived, message);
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

    /// <summary>
    /// Handles a message of the player that was not delivered. Here, too, the "sender" is the other player. It is empty
    /// for a message to everybody or to the clan.
    /// </summary>
    void ReceiveUndelivered(ChatMessage lost)
    {
        if (lost.SenderId == "")
            PublicChat.ReportLostMessage(lost.Text);
        SocialData.MarkUndelivered(lost.SenderId, lost.Text);
        FriendActivity.Raise();
    }

    /// <summary>Returns false if the message was not sent. The player has then been shown the reason.</summary>
    public bool SendPrivateMessage(string recipientId, string text)
    {
        PrivateChat? chat = SocialData.FindChat(recipientId);
        SocialRequest message = new(SocialProtocol.SendPrivateMessage, RecipientId: recipientId, Text: text);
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
}
