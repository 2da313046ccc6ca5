/*
 * Delivers a private message by storing it in the recipient's PendingMessages, then pushing it to
 * his open connections. A second copy goes through the writer's own box, so that his other devices
 * show it too. A new connection gets what its device has not received from the same box, and
 * MarkRead sets the read flags there. Each method that changes a box has to put it back into the
 * store.
 */
namespace Vantorix.Server;

// Private messages, which reach all devices of both players.
sealed partial class Friends
{
    void SendPrivateMessage(LiveConnection visitor, FriendRecord book, SocialRequest request)
    {
        string to = request.RecipientId ?? "";
        ChatMessage message = new(
            SocialProtocol.Message,
            PlayerCards.CleanMessage(request.Text ?? "", MaxMessageLength),
            visitor.PlayerId,
            clock.UtcMilliseconds,
            book.Name,
            book.Avatar
        );
        // The order matters: strangerLimit is asked only if the recipient does not follow the
        // writer and chatLimit has agreed, and nothing is stored until both have passed.
        if (
            chatLimit.Allow(visitor.PlayerId, to)
            && (book.Followers.Contains(to) || strangerLimit.Allow(visitor.PlayerId))
            && DeliverMessage(to, message, request.PlayerName)
        )
            SendToOtherDevices(visitor, to, message);
        else
            Refuse(visitor, request);
    }

    /// <summary>
    /// Returns false if nobody will ever read the message. It is kept until the games confirm it, because a connection
    /// can be dead long before that is noticed.
    /// </summary>
    bool DeliverMessage(string id, ChatMessage message, string? name = null)
    {
        if (message.Text == "")
            return false;
        if (SimulatedPlayer.IsSimulated(id))
        {
            SimulateAnswer(message.SenderId, simulatedPlayers.Find(id), message.Text);
            return true;
        }
        // From here on, id may be a different one, so the record, box, block check and sending all
        // have to use the new value.
        id = PlayerIds.Resolve(store, id, message.SenderId, name);
        if (store.Find<FriendRecord>(id) is not { } book)
            return false;
        PendingMessages box = store.Get<PendingMessages>(id);
        if (!box.HasRoomFor(message.SenderId, book.Follows.Contains(message.SenderId)))
            return false;
        // A blocked message still returns true, so the writer sees it as delivered. Only a count
        // is kept, and only while the recipient is offline: two such messages add 2.
        bool isBlocked = IsBlocked(message.SenderId, id);
        if (!isBlocked)
            message = box.Add(message);
        else if (!online.IsOnline(id))
            box.BlockedMessageCounts[message.SenderId] =
                box.BlockedMessageCounts.GetValueOrDefault(message.SenderId) + 1;
        store.Put(id, box);
        if (!isBlocked)
            SendToPlayer(id, message);
        return true;
    }

    void SendToOtherDevices(LiveConnection writer, string to, ChatMessage message)
    {
        PendingMessages box = store.Get<PendingMessages>(writer.PlayerId);
        FriendInfo? recipient = CardOf(to);
        // In this copy, the sender fields hold the partner, and only the code OwnMessage shows who
        // wrote it.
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
        foreach (LiveConnection device in online.ConnectionsOf(writer.PlayerId).Where(device => device != writer))
            Send(device, message);
    }

    /// <summary>
    /// Clears OldMessages only in memory. Login stores the record right afterwards, which completes
    /// the move into the box.
    /// </summary>
    void SendStoredMessages(LiveConnection visitor, FriendRecord book)
    {
        PendingMessages box = store.Get<PendingMessages>(visitor.PlayerId);
        book.OldMessages.ForEach(message => box.Add(message));
        book.OldMessages.Clear();
        int today = (int)(clock.UtcNow - DateTime.UnixEpoch).TotalDays;
        foreach (PendingMessages.KeptMessage stored in box.GetUndelivered(visitor.DeviceId, today))
        {
            // The message has to go first, since the notice after it carries no text.
            Send(visitor, stored.Message);
            if (stored.IsRead)
                Send(visitor, stored.Message with { Code = SocialProtocol.ChatReadElsewhere, Text = "" });
        }
        store.Put(visitor.PlayerId, box);
    }

    /// <summary>Marks messages as read on all devices of the player.</summary>
    void MarkRead(LiveConnection reader, string sender, long until)
    {
        PendingMessages box = store.Get<PendingMessages>(reader.PlayerId);
        // Own copies also have the partner as SenderId, so the code must be compared too. The
        // limit is inclusive: with until = 5000, a message of time 5000 is marked, one of 5001 is
        // not.
        List<PendingMessages.KeptMessage> read = box.Messages.FindAll(stored =>
            stored.Message.Code == SocialProtocol.Message
            && stored.Message.SenderId == sender
            && stored.Message.Time <= until
            && !stored.IsRead
        );
        read.ForEach(static stored => stored.IsRead = true);
        if (read.Count > 0)
            store.Put(reader.PlayerId, box);
        // Sent even if nothing was newly marked. Devices that are offline learn it from IsRead in
        // SendStoredMessages.
        foreach (LiveConnection device in online.ConnectionsOf(reader.PlayerId).Where(device => device != reader))
            Send(device, new ChatMessage(SocialProtocol.ChatReadElsewhere, "", sender, until, "", 0));
    }
}
