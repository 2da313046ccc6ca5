namespace Vantorix.Server;

/// <summary>Private messages, which reach all devices of both players.</summary>
sealed class PrivateMessages(
    Store store,
    ServerClock clock,
    Presence online,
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
        if (!isAllowed || !TryDeliver(to, message, request.PlayerName))
            return false;
        SendToOtherDevices(connection, to, message);
        return true;
    }

    /// <summary>
    /// Sends a message to all devices of a player. It is kept until they confirm it, because a connection can be dead
    /// long before that is noticed. Returns false if nobody will ever read the message.
    /// </summary>
    /// <param name="name">Name by which the sender knows the recipient.</param>
    public bool TryDeliver(string id, ChatMessage message, string? name = null)
    {
        if (message.Text == "")
            return false;
        if (SimulatedPlayer.IsSimulated(id))
        {
            SimulatedPlayerReceived?.Invoke(message.SenderId, id, message.Text);
            return true;
        }
        id = PlayerIds.Resolve(store, id, message.SenderId, name);
        if (store.Find<FriendRecord>(id) is not { } record)
            return false;
        PendingMessages box = store.Get<PendingMessages>(id);
        if (!box.HasRoomFor(message.SenderId, record.Follows.Contains(message.SenderId)))
            return false;
        if (players.IsBlocked(message.SenderId, id))
        {
            // Only count the message, so that the sender does not notice that he is blocked.
            if (!online.IsOnline(id))
                box.BlockedMessageCounts[message.SenderId] =
                    box.BlockedMessageCounts.GetValueOrDefault(message.SenderId) + 1;
            store.Put(id, box);
            return true;
        }
        message = box.Add(message);
        store.Put(id, box);
        online.SendTo(id, message);
        return true;
    }

    /// <summary>Sends a message that the player has written to his other devices.</summary>
    void SendToOtherDevices(LiveConnection writer, string to, ChatMessage message)
    {
        PendingMessages box = store.Get<PendingMessages>(writer.PlayerId);
        PlayerInfo? recipient = players.GetCard(to);
        message = box.Add(
            message with
            {
                Code = SocialProtocol.OwnMessage,
                SenderId = to,
                SenderName = recipient?.Name ?? "",
                SenderAvatar = recipient?.Avatar ?? 0,
            },
            writer.DeviceId
        );
        store.Put(writer.PlayerId, box);
        foreach (LiveConnection device in online.GetConnections(writer.PlayerId).Where(device => device != writer))
            device.SendJson(message);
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
        foreach (LiveConnection device in online.GetConnections(reader.PlayerId).Where(device => device != reader))
            device.SendJson(notice);
    }
}
