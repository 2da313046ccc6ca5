namespace Vantorix.Server;

/// <summary>Private messages, which reach all devices of both players.</summary>
sealed class PrivateMessages(
    Store store,
    ServerClock clock,
    Presence presence,
    PlayerDirectory players,
    ContactLimits limits
)
{
    const int MaxMessageLength = 250;

    /// <summary>Called when a simulated player receives a message, so that he can answer.</summary>
    public MailService.SimulatedMailHandler? SimulatedPlayerReceived { get; set; }

    /// <summary>Sends a message that a player has written. Returns false if it was not delivered.</summary>
    public bool TrySend(LiveConnection connection, FriendRecord record, SocialRequest request)
    {
        string to = request.RecipientId ?? "";
        ChatMessage message = new(
            SocialProtocol.PrivateMessage,
            PlayerCards.CleanMessage(request.Text ?? "", MaxMessageLength),
            connection.PlayerId,
            clock.UtcMilliseconds,
            record.Name,
            record.Avatar
        );
        bool isAllowed =
            limits.AllowMessage(connection.PlayerId, to)
            && (record.Followers.Contains(to) || limits.AllowStranger(connection.PlayerId));
        if (!isAllowed || !TryDeliver(to, message))
            return false;
        SendToOtherDevices(connection, to, message);
        return true;
    }

    /// <summary>
    /// Sends a message to all devices of a player. It is kept until they confirm it, because a connection can be dead
    /// long before that is noticed.
    /// </summary>
    /// <returns>
    /// Whether the message counts as delivered. It also does if the recipient has blocked the sender, who must not
    /// notice this.
    /// </returns>
    public bool TryDeliver(string recipientId, ChatMessage message)
    {
        if (message.Text == "")
            return false;
        if (SimulatedPlayer.IsSimulated(recipientId))
        {
            SimulatedPlayerReceived?.Invoke(message.SenderId, recipientId, message.Text);
            return true;
        }
        if (store.Find<FriendRecord>(recipientId) is not { } record)
            return false;
        PendingMessages box = store.Get<PendingMessages>(recipientId);
        if (!box.HasRoomFor(message.SenderId, record.Follows.Contains(message.SenderId)))
            return false;
        if (players.IsBlocked(message.SenderId, recipientId))
        {
            CountBlockedMessage(recipientId, box, message.SenderId);
            return true;
        }
        ChatMessage keptMessage = box.Add(message);
        store.Put(recipientId, box);
        presence.SendTo(recipientId, keptMessage);
        return true;
    }

    /// <summary>
    /// Counts a message from a blocked player instead of keeping it. His messages then fill the box of a player who is
    /// offline, as those of others do.
    /// </summary>
    void CountBlockedMessage(string recipientId, PendingMessages box, string senderId)
    {
        if (!presence.IsOnline(recipientId))
            box.BlockedMessageCounts[senderId] = box.BlockedMessageCounts.GetValueOrDefault(senderId) + 1;
        store.Put(recipientId, box);
    }

    /// <summary>Sends a message that the player has written to his other devices.</summary>
    void SendToOtherDevices(LiveConnection writer, string to, ChatMessage message)
    {
        PendingMessages box = store.Get<PendingMessages>(writer.PlayerId);
        PlayerInfo? recipient = players.GetInfo(to);
        // An own message names the recipient instead of its sender. By this, games find the chat to which it belongs.
        ChatMessage ownMessage = message with
        {
            Code = SocialProtocol.OwnMessage,
            SenderId = to,
            SenderName = recipient?.Name ?? "",
            SenderAvatar = recipient?.Avatar ?? 0,
        };
        ChatMessage keptMessage = box.Add(ownMessage, writer.DeviceId);
        store.Put(writer.PlayerId, box);
        foreach (LiveConnection device in presence.GetConnections(writer.PlayerId).Where(device => device != writer))
            device.SendJson(keptMessage);
    }

    /// <summary>Sends everything that a device has missed since it was last online.</summary>
    public void SendStored(LiveConnection connection, FriendRecord record)
    {
        PendingMessages box = store.Get<PendingMessages>(connection.PlayerId);
        record.OldMessages.ForEach(message => box.Add(message));
        record.OldMessages.Clear();
        int today = (int)(clock.UtcNow - DateTime.UnixEpoch).TotalDays;
        foreach (PendingMessages.KeptMessage kept in box.ConnectDevice(connection.DeviceId, today))
        {
            connection.SendJson(kept.Message);
            if (kept.IsRead)
                connection.SendJson(kept.Message with { Code = SocialProtocol.ChatReadElsewhere, Text = "" });
        }
        store.Put(connection.PlayerId, box);
    }

    /// <summary>Records that a device has received a message, so that it is not sent again.</summary>
    public void ConfirmReceived(LiveConnection connection, SocialRequest request)
    {
        PendingMessages box = store.Get<PendingMessages>(connection.PlayerId);
        string time = request.Detail ?? "";
        if (box.ConfirmReceived(connection.DeviceId, request.PartnerId ?? "", time))
            store.Put(connection.PlayerId, box);
    }

    /// <summary>
    /// Marks all messages from one sender as read, up to a certain time. The reader's other devices are told too.
    /// </summary>
    public void MarkRead(LiveConnection reader, string sender, long until)
    {
        PendingMessages box = store.Get<PendingMessages>(reader.PlayerId);
        List<PendingMessages.KeptMessage> newlyRead = box.Messages.FindAll(kept =>
            kept.Message.Code == SocialProtocol.PrivateMessage
            && kept.Message.SenderId == sender
            && kept.Message.Time <= until
            && !kept.IsRead
        );
        newlyRead.ForEach(static kept => kept.IsRead = true);
        if (newlyRead.Count > 0)
            store.Put(reader.PlayerId, box);
        ChatMessage notice = new(
            SocialProtocol.ChatReadElsewhere,
            Text: "",
            SenderId: sender,
            Time: until,
            SenderName: "",
            SenderAvatar: 0
        );
        foreach (LiveConnection device in presence.GetConnections(reader.PlayerId).Where(device => device != reader))
            device.SendJson(notice);
    }
}
