namespace Vantorix.Server;

// What two players write to each other reaches all devices of both.
sealed partial class Friends
{
    /// <summary>False for a letter that nobody will ever read. It is kept until the games say that they have it: a line can be dead long before that is noticed.</summary>
    bool Write(string id, ChatReceipt letter)
    {
        if (letter.t == "")
            return false;
        if (Rival.IsOne(id))
        {
            LetAnswer(letter.fK, rivals.Find(id), letter.t);
            return true;
        }
        // Who knows him from his days as a guest reaches the account that he has made since.
        if (store.Find<FriendBook>(id) == null && store.Find<LinkedDevice>(id) is { } linked)
            id = linked.account;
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
            PassOn(id, letter);
        return true;
    }

    void TellOtherDevices(Visitor writer, string to, ChatReceipt letter)
    {
        LetterBox box = store.Get<LetterBox>(writer.Id);
        UserDataSocket? reader = CardOf(to);
        letter = box.Add(letter with { c = SocialDoor.OwnMessage, fK = to, fN = reader?.n ?? "", fA = reader?.a ?? 0 }, writer.Device);
        store.Put(writer.Id, box);
        foreach (Visitor device in online.On(writer.Id).Where(device => device != writer))
            Send(device, letter);
    }

    void SendLetters(Visitor visitor, FriendBook book)
    {
        LetterBox box = store.Get<LetterBox>(visitor.Id);
        book.letters.ForEach(letter => box.Add(letter));
        book.letters.Clear();
        foreach (ChatReceipt letter in box.Enter(visitor.Device, (int)(clock.UtcNow - DateTime.UnixEpoch).TotalDays))
            Send(visitor, letter);
        store.Put(visitor.Id, box);
    }
}
