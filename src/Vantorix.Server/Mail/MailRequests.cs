namespace Vantorix.Server;

/// <summary>Mail between players, and messages from the server's operator to all of them.</summary>
public sealed class MailRequests(
    PostOffice post,
    ClanBook book,
    ClanRaids raids,
    SettingsFiles files,
    ClanSimulation simulation,
    ClanNotifications notifications,
    Bans bans
) : Requests
{
    const int MaxMessagesPerDay = 30;

    /// <summary>Interval at which a clan member's last activity is saved.</summary>
    const long ActivitySaveInterval = 120_000;

    List<Inbox> BroadcastsFor(string player, Mailbox box)
    {
        bool areEnabled = files.Get<ControlFirebaseDatabase>().isGiveForAllUser != 0;
        Circulars broadcasts = areEnabled ? files.Get<Circulars>() : [];
        int knownCount = box.cameGlobal.Count;
        foreach (Broadcast broadcast in broadcasts)
            box.cameGlobal.TryAdd(broadcast.Id, book.Now);
        if (box.cameGlobal.Count > knownCount)
            post.Put(player, box);
        return
        [
            .. broadcasts
                .DistinctBy(static broadcast => broadcast.Id)
                .Select(broadcast =>
                {
                    Inbox letter = broadcast.ToInbox();
                    letter.ibId = broadcast.Id;
                    letter.time = box.cameGlobal[broadcast.Id];
                    letter.global = true;
                    letter.read = box.readGlobal.Contains(broadcast.Id);
                    return letter;
                }),
        ];
    }

    /// <summary>Returns a player's mailbox, after adding rewards that he is still owed for clan bosses.</summary>
    Mailbox GetUpdatedMailbox(ClanMate mate)
    {
        raids.PayOwedAwards(mate);
        return post.BoxOf(mate.member.userId);
    }

    public FetchInboxResponse Received(Call call, FetchReceivedInboxRequest request) =>
        new() { records = GetUpdatedMailbox(book.GetMate(call.Id)).letters };

    public FetchInboxResponse Global(Call call, FetchGlobalInboxRequest request) =>
        new() { records = BroadcastsFor(call.Id, post.BoxOf(call.Id)) };

    public CountUnreadInboxResponse Count(Call call, CountUnreadInboxRequest request)
    {
        simulation.CatchUp();
        ClanMate mate = book.GetMate(call.Id);
        if (book.Now - mate.member.actTime > ActivitySaveInterval && mate.member.clanId != 0)
        {
            mate.member.actTime = book.Now;
            book.Put(mate);
        }
        Clan? clan = book.Find(mate.member.clanId);
        Mailbox box = GetUpdatedMailbox(mate);
        return new()
        {
            clan = clan == null ? null : notifications.For(clan, mate),
            clanName = clan?.info.name ?? "",
            clanAvatar = clan?.info.avatar ?? 0,
            unreadInbox = box.letters.Count(static letter => !letter.read),
            unreadGlobal = BroadcastsFor(call.Id, box).Count(static letter => !letter.read),
        };
    }

    /// <summary>
    /// Marks a message as read and returns its items. Clan gold is credited here; the game grants everything else.
    /// </summary>
    public ReadInboxResponse Read(Call call, ReadInboxRequest request)
    {
        Mailbox box = post.BoxOf(call.Id);
        IEnumerable<Inbox> letters = box.letters.Concat(BroadcastsFor(call.Id, box));
        if (letters.FirstOrDefault(letter => letter.ibId == request.ibId) is not { } letter)
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        if (letter.read)
            return new();
        letter.read = true;
        if (letter.global)
            box.readGlobal.Add(letter.ibId);
        post.Put(call.Id, box);
        int clanGoldIndex = Array.IndexOf(letter.itemsType, InboxItem.CLAN_GOLD);
        if (clanGoldIndex >= 0)
        {
            ClanMate mate = book.GetMate(call.Id);
            mate.member.gold += letter.itemsAmount[clanGoldIndex];
            book.Put(mate);
        }
        return new() { itemsType = letter.itemsType, itemsAmount = letter.itemsAmount };
    }

    /// <summary>Deletes a message together with its unclaimed items. The game asks for confirmation first.</summary>
    public ClanBaseResponse Delete(Call call, DeleteInboxRequest request)
    {
        Mailbox box = post.BoxOf(call.Id);
        box.letters.RemoveAll(letter => letter.ibId == request.ibId);
        post.Put(call.Id, box);
        return new();
    }

    public ClanBaseResponse Block(Call call, BlockUserSpamInboxRequest request)
    {
        if (!post.PlayerExists(request.spamUserId) || !post.Block(call.Id, request.spamUserId))
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
        return new();
    }

    /// <summary>
    /// Players cannot attach items. Only leaders, subleaders and elders can write to their whole clan.
    /// </summary>
    public ClanBaseResponse Send(Call call, SendInboxRequest request)
    {
        if (bans.Has(call.Id, BFlag.mail))
            throw ClanBook.RefusalFor(ClanStt.FORBIDDEN_ACCESS);
        string title = PlayerCards.CleanMessage(request.data.title, Inbox.LongestTitle);
        string text = PlayerCards.CleanMessage(request.data.text, Inbox.LongestText);
        if (title == "" || text == "")
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        Mailbox own = post.BoxOf(call.Id);
        if (own.day != book.Today)
        {
            own.day = book.Today;
            own.written = 0;
        }
        if (++own.written > MaxMessagesPerDay)
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
        post.Put(call.Id, own);
        foreach (string to in FindRecipients(call, request.data.toUserId))
            post.Deliver(
                to,
                new()
                {
                    userId = call.Id,
                    name = PlayerCards.CleanName(request.data.name, ClanRules.LongestName),
                    avaOff = Math.Clamp(request.data.avaOff, 0, 99),
                    title = title,
                    text = text,
                }
            );
        return new();
    }

    IEnumerable<string> FindRecipients(Call call, string to)
    {
        if (to == Inbox.ToClan)
        {
            (Clan clan, _) = book.RequireRole(call, MemberType.LEADER, MemberType.SUBLEADER, MemberType.ELDER);
            List<string> readers = clan.members.FindAll(id => id != call.Id && !SimulatedPlayer.IsSimulated(id));
            // Only one simulated member receives the message, because nobody wants thirty replies.
            List<string> simulatedMembers = clan.members.FindAll(SimulatedPlayer.IsSimulated);
            if (simulatedMembers.Count > 0)
                readers.Add(simulatedMembers[Random.Shared.Next(simulatedMembers.Count)]);
            return readers;
        }
        if (!post.PlayerExists(to) || to == call.Id)
            throw ClanBook.RefusalFor(ClanStt.USER_NOT_FOUND);
        return [to];
    }
}
