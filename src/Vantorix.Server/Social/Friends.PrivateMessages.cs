namespace Vantorix.Server;

// Private messages, which reach all devices of both players.
sealed partial class Friends
{
    void SendPrivateMessage(Visitor visitor, FriendBook book, SocialRequest request)
    {
        string to = request.tK ?? "";
        ChatReceipt message = new(
            SocialDoor.Message,
            PlayerCards.CleanMessage(request.t ?? "", MaxMessageLength),
            visitor.Id,
            clock.UtcMilliseconds,
            book.name,
            book.avatar
        );
        if (
            chatLimit.Allow(visitor.Id, to)
            && (book.followers.Contains(to) || strangerLimit.Allow(visitor.Id))
            && DeliverMessage(to, message, request.n)
        )
            SendToOtherDevices(visitor, to, message);
        else
            Refuse(visitor, request);
    }

    /// <summary>
    /// Returns false if nobody will ever read the message. It is kept until the games confirm it, because a connection
    /// can be dead long before that is noticed.
    /// </summary>
    bool DeliverMessage(string id, ChatReceipt message, string? name = null)
    {
        if (message.t == "")
            return false;
        if (SimulatedPlayer.IsSimulated(id))
        {
            SimulateAnswer(message.fK, simulatedPlayers.Find(id), message.t);
            return true;
        }
        id = PlayerIds.Find(store, id, message.fK, name);
        if (store.Find<FriendBook>(id) is not { } book)
            return false;
        LetterBox box = store.Get<LetterBox>(id);
        if (!box.HasRoomFor(message.fK, book.follows.Contains(message.fK)))
            return false;
        bool isBlocked = IsBlocked(message.fK, id);
        if (!isBlocked)
            message = box.Add(message);
        else if (!online.Has(id))
            box.unseen[message.fK] = box.unseen.GetValueOrDefault(message.fK) + 1;
        store.Put(id, box);
        if (!isBlocked)
            SendToPlayer(id, message);
        return true;
    }

    void SendToOtherDevices(Visitor writer, string to, ChatReceipt message)
    {
        LetterBox box = store.Get<LetterBox>(writer.Id);
        UserDataSocket? recipient = CardOf(to);
        message = box.Add(
            message with
            {
                c = SocialDoor.OwnMessage,
                fK = to,
                fN = recipient?.n ?? "",
                fA = recipient?.a ?? 0,
            },
            writer.Device
        );
        store.Put(writer.Id, box);
        foreach (Visitor device in online.On(writer.Id).Where(device => device != writer))
            Send(device, message);
    }

    void SendStoredMessages(Visitor visitor, FriendBook book)
    {
        LetterBox box = store.Get<LetterBox>(visitor.Id);
        book.letters.ForEach(message => box.Add(message));
        book.letters.Clear();
        int today = (int)(clock.UtcNow - DateTime.UnixEpoch).TotalDays;
        foreach (LetterBox.KeptMessage stored in box.GetUndelivered(visitor.Device, today))
        {
            Send(visitor, stored.letter);
            if (stored.isRead)
                Send(visitor, stored.letter with { c = SocialDoor.TalkRead, t = "" });
        }
        store.Put(visitor.Id, box);
    }

    /// <summary>Marks messages as read on all devices of the player.</summary>
    void MarkRead(Visitor reader, string sender, long until)
    {
        LetterBox box = store.Get<LetterBox>(reader.Id);
        List<LetterBox.KeptMessage> read = box.letters.FindAll(stored =>
            stored.letter.c == SocialDoor.Message
            && stored.letter.fK == sender
            && stored.letter.ti <= until
            && !stored.isRead
        );
        read.ForEach(static stored => stored.isRead = true);
        if (read.Count > 0)
            store.Put(reader.Id, box);
        foreach (Visitor device in online.On(reader.Id).Where(device => device != reader))
            Send(device, new ChatReceipt(SocialDoor.TalkRead, "", sender, until, "", 0));
    }
}
