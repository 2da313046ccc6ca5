namespace Vantorix.Server;

/// <summary>Mail between players, and messages from the server's operator to all of them.</summary>
public sealed class MailRequests(
    PostOffice post,
    ClanBook book,
    ClanRaids raids,
    SettingsFiles files,
    ClanSimulation life,
    ClanNotifications bell,
    Bans bans
) : Requests
{
    const int MaxMessagesPerDay = 30;

    /// <summary>Interval at which a clan member's last activity is saved.</summary>
    const long MillisecondsBetweenMarks = 120_000;

    List<Inbox> BroadcastsFor(string player, Mailbox box)
    {
        Circulars letters = files.Get<ControlFirebaseDatabase>().isGiveForAllUser != 0 ? files.Get<Circulars>() : [];
        int known = box.cameGlobal.Count;
        foreach (Broadcast letter in letters)
            box.cameGlobal.TryAdd(letter.Id, book.Now);
        if (box.cameGlobal.Count > known)
            post.Put(player, box);
        return
        [
            .. letters
                .DistinctBy(static letter => letter.Id)
                .Select(circular =>
                {
                    Inbox letter = circular.ToInbox();
                    (letter.ibId, letter.time, letter.global, letter.read) = (
                        circular.Id,
                        box.cameGlobal[circular.Id],
                        true,
                        box.readGlobal.Contains(circular.Id)
                    );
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
        new() { records = GetUpdatedMailbox(book.Mate(call.Id)).letters };

    public FetchInboxResponse Global(Call call, FetchGlobalInboxRequest request) =>
        new() { records = BroadcastsFor(call.Id, post.BoxOf(call.Id)) };

    public CountUnreadInboxResponse Count(Call call, CountUnreadInboxRequest request)
    {
        life.CatchUp();
        ClanMate mate = book.Mate(call.Id);
        if (book.Now - mate.member.actTime > MillisecondsBetweenMarks && mate.member.clanId != 0)
        {
            mate.member.actTime = book.Now;
            book.Put(mate);
        }
        Clan? clan = book.Find(mate.member.clanId);
        Mailbox box = GetUpdatedMailbox(mate);
        return new()
        {
            clan = clan == null ? null : bell.For(clan, mate),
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
        if (
            box.letters.Concat(BroadcastsFor(call.Id, box)).FirstOrDefault(letter => letter.ibId == request.ibId)
            is not { } letter
        )
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        if (letter.read)
            return new();
        letter.read = true;
        if (letter.global)
            box.readGlobal.Add(letter.ibId);
        post.Put(call.Id, box);
        if (Array.IndexOf(letter.itemsType, InboxItem.CLAN_GOLD) is >= 0 and var place)
        {
            ClanMate mate = book.Mate(call.Id);
            mate.member.gold += letter.itemsAmount[place];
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
        foreach (string to in Readers(call, request.data.toUserId))
            post.Deliver(
                to,
                new()
                {
                    userId = call.Id,
                    name = PlayerCards.CleanName(request.data.name, ClanRules.LongestName),
                    avaOff = request.data.avaOff,
                    title = title,
                    text = text,
                }
            );
        return new();
    }

    IEnumerable<string> Readers(Call call, string to)
    {
        if (to == Inbox.ToClan)
        {
            // Only one simulated member receives the message, because nobody wants thirty replies.
            ILookup<bool, string> mates = book.RequireRole(
                    call,
                    MemberType.LEADER,
                    MemberType.SUBLEADER,
                    MemberType.ELDER
                )
                .Clan.members.Where(id => id != call.Id)
                .ToLookup(SimulatedPlayer.IsSimulated);
            return mates[false].Concat(mates[true].OrderBy(static _ => Random.Shared.Next()).Take(1));
        }
        return post.PlayerExists(to) && to != call.Id ? [to] : throw ClanBook.RefusalFor(ClanStt.USER_NOT_FOUND);
    }
}
