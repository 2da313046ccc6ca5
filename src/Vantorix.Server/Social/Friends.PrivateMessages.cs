namespace Vantorix.Server;

// Private messages, which reach all devices of both players.
sealed partial class Friends
{
    /// <summary>
    /// Returns false if nobody will ever read the message. It is kept until the games confirm it, because a connection
    /// can be dead long before that is noticed.
    /// </summary>
    bool DeliverMessage(string id, ChatReceipt letter, string? name = null)
    {
        if (letter.t == "")
            return false;
        if (SimulatedPlayer.IsSimulated(id))
        {
            SimulateAnswer(letter.fK, rivals.Find(id), letter.t);
            return true;
        }
        id = PlayerIds.Find(store, id, letter.fK, name);
        if (store.Find<FriendBook>(id) is not { } book)
            return false;
        LetterBox box = store.Get<LetterBox>(id);
        if (!box.HasRoomFor(letter.fK, book.follows.Contains(letter.fK)))
            return false;
        bool isBlocked = IsBlocked(letter.fK, id);
        if (!isBlocked)
            letter = box.Add(letter);
        else if (!online.Has(id))
            box.unseen[letter.fK] = box.unseen.GetValueOrDefault(letter.fK) + 1;
        store.Put(id, box);
        if (!isBlocked)
            SendToPlayer(id, letter);
        return true;
    }

    void TellOtherDevices(Visitor writer, string to, ChatReceipt letter)
    {
        LetterBox box = store.Get<LetterBox>(writer.Id);
        UserDataSocket? reader = CardOf(to);
        letter = box.Add(
            letter with
            {
                c = SocialDoor.OwnMessage,
                fK = to,
                fN = reader?.n ?? "",
                fA = reader?.a ?? 0,
            },
            writer.Device
        );
        store.Put(writer.Id, box);
        foreach (Visitor device in online.On(writer.Id).Where(device => device != writer))
            Send(device, letter);
    }

    void SendLetters(Visitor visitor, FriendBook book)
    {
        LetterBox box = store.Get<LetterBox>(visitor.Id);
        book.letters.ForEach(letter => box.Add(letter));
        book.letters.Clear();
        foreach (
            LetterBox.KeptMessage kept in box.GetUndelivered(
                visitor.Device,
                (int)(clock.UtcNow - DateTime.UnixEpoch).TotalDays
            )
        )
        {
            Send(visitor, kept.letter);
            if (kept.isRead)
                Send(visitor, kept.letter with { c = SocialDoor.TalkRead, t = "" });
        }
        store.Put(visitor.Id, box);
    }

    /// <summary>Marks messages as read on all devices of the player.</summary>
    void MarkRead(Visitor reader, string with, long until)
    {
        LetterBox box = store.Get<LetterBox>(reader.Id);
        List<LetterBox.KeptMessage> read = box.letters.FindAll(kept =>
            kept.letter.c == SocialDoor.Message && kept.letter.fK == with && kept.letter.ti <= until && !kept.isRead
        );
        read.ForEach(static kept => kept.isRead = true);
        if (read.Count > 0)
            store.Put(reader.Id, box);
        foreach (Visitor device in online.On(reader.Id).Where(device => device != reader))
            Send(device, new ChatReceipt(SocialDoor.TalkRead, "", with, until, "", 0));
    }
}
