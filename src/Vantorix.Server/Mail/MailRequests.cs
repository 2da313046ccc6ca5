namespace Vantorix.Server;

/// <summary>Mail between players, and messages from the server's operator to all of them.</summary>
public sealed class MailRequests(
    MailService post,
    ClanRegistry book,
    ClanRaids raids,
    SettingsFiles files,
    ClanSimulation simulation,
    ClanNotifications notifications,
    Bans bans
) : RequestGroup
{
    const int MaxMessagesPerDay = 30;

    /// <summary>Interval at which a clan member's last activity is saved.</summary>
    const long ActivitySaveInterval = 120_000;

    List<MailMessage> BroadcastsFor(string player, Mailbox box)
    {
        bool areEnabled = files.Get<FeatureSwitches>().GiftsForEverybody != 0;
        Broadcasts broadcasts = areEnabled ? files.Get<Broadcasts>() : [];
        int knownCount = box.BroadcastTimes.Count;
        foreach (Broadcast broadcast in broadcasts)
            box.BroadcastTimes.TryAdd(broadcast.Id, book.Now);
        if (box.BroadcastTimes.Count > knownCount)
            post.Put(player, box);
        return
        [
            .. broadcasts
                .DistinctBy(static broadcast => broadcast.Id)
                .Select(broadcast =>
                {
                    MailMessage letter = broadcast.ToMailMessage();
                    letter.Id = broadcast.Id;
                    letter.Time = box.BroadcastTimes[broadcast.Id];
                    letter.IsForEverybody = true;
                    letter.IsRead = box.ReadBroadcastIds.Contains(broadcast.Id);
                    return letter;
                }),
        ];
    }

    /// <summary>Returns a player's mailbox, after adding rewards that he is still owed for clan bosses.</summary>
    Mailbox GetUpdatedMailbox(ClanMateRecord mate)
    {
        raids.PayOwedAwards(mate);
        return post.BoxOf(mate.Member.UserId);
    }

    public FetchMailResponse ReadReceived(Call call, FetchReceivedMailRequest request) =>
        new() { Mails = GetUpdatedMailbox(book.GetMate(call.PlayerId)).Messages };

    public FetchMailResponse ReadBroadcasts(Call call, FetchGlobalMailRequest request) =>
        new() { Mails = BroadcastsFor(call.PlayerId, post.BoxOf(call.PlayerId)) };

    public CountUnreadMailResponse CountUnread(Call call, CountUnreadMailRequest request)
    {
        simulation.CatchUp();
        ClanMateRecord mate = book.GetMate(call.PlayerId);
        if (book.Now - mate.Member.LastVisitTime > ActivitySaveInterval && mate.Member.ClanId != 0)
        {
            mate.Member.LastVisitTime = book.Now;
            book.Put(mate);
        }
        Clan? clan = book.Find(mate.Member.ClanId);
        Mailbox box = GetUpdatedMailbox(mate);
        return new()
        {
            ClanNoticeCounts = clan == null ? null : notifications.CountFor(clan, mate),
            ClanName = clan?.Info.Name ?? "",
            ClanEmblem = clan?.Info.Emblem ?? 0,
            UnreadReceivedCount = box.Messages.Count(static letter => !letter.IsRead),
            UnreadGlobalCount = BroadcastsFor(call.PlayerId, box).Count(static letter => !letter.IsRead),
        };
    }

    /// <summary>
    /// Marks a message as read and returns its items. Clan gold is credited here; the game grants everything else.
    /// </summary>
    public OpenMailResponse OpenMail(Call call, OpenMailRequest request)
    {
        Mailbox box = post.BoxOf(call.PlayerId);
        IEnumerable<MailMessage> letters = box.Messages.Concat(BroadcastsFor(call.PlayerId, box));
        if (letters.FirstOrDefault(letter => letter.Id == request.MailId) is not { } letter)
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (letter.IsRead)
            return new();
        letter.IsRead = true;
        if (letter.IsForEverybody)
            box.ReadBroadcastIds.Add(letter.Id);
        post.Put(call.PlayerId, box);
        int clanGoldIndex = Array.IndexOf(letter.Items, MailItem.CLAN_GOLD);
        if (clanGoldIndex >= 0)
        {
            ClanMateRecord mate = book.GetMate(call.PlayerId);
            mate.Member.ClanGold += letter.ItemAmounts[clanGoldIndex];
            book.Put(mate);
        }
        return new() { Items = letter.Items, ItemAmounts = letter.ItemAmounts };
    }

    /// <summary>Deletes a message together with its unclaimed items. The game asks for confirmation first.</summary>
    public ClanBaseResponse Delete(Call call, DeleteMailRequest request)
    {
        Mailbox box = post.BoxOf(call.PlayerId);
        box.Messages.RemoveAll(letter => letter.Id == request.MailId);
        post.Put(call.PlayerId, box);
        return new();
    }

    public ClanBaseResponse Block(Call call, BlockMailSenderRequest request)
    {
        if (!post.PlayerExists(request.SenderId) || !post.Block(call.PlayerId, request.SenderId))
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        return new();
    }

    /// <summary>
    /// Players cannot attach items. Only leaders, subleaders and elders can write to their whole clan.
    /// </summary>
    public ClanBaseResponse Send(Call call, SendMailRequest request)
    {
        if (bans.IsBanned(call.PlayerId, ClosableFeatures.mail))
            throw ClanRegistry.RefusalFor(ClanStatusCode.ForbiddenAccess);
        string title = PlayerCards.CleanMessage(request.Mail.Title, MailMessage.MaxTitleLength);
        string text = PlayerCards.CleanMessage(request.Mail.Text, MailMessage.MaxTextLength);
        if (title == "" || text == "")
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        Mailbox own = post.BoxOf(call.PlayerId);
        if (own.LastWritingDay != book.Today)
        {
            own.LastWritingDay = book.Today;
            own.MessagesOnLastDay = 0;
        }
        if (++own.MessagesOnLastDay > MaxMessagesPerDay)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        post.Put(call.PlayerId, own);
        foreach (string to in FindRecipients(call, request.Mail.RecipientId))
            post.Deliver(
                to,
                new()
                {
                    SenderId = call.PlayerId,
                    SenderName = PlayerCards.CleanName(request.Mail.SenderName, ClanRules.MaxNameLength),
                    SenderAvatar = Math.Clamp(request.Mail.SenderAvatar, 0, 99),
                    Title = title,
                    Text = text,
                }
            );
        return new();
    }

    IEnumerable<string> FindRecipients(Call call, string to)
    {
        if (to == MailMessage.ClanRecipient)
        {
            (Clan clan, _) = book.RequireRole(call, ClanRole.LEADER, ClanRole.SUBLEADER, ClanRole.ELDER);
            List<string> readers = clan.MemberIds.FindAll(id =>
                id != call.PlayerId && !SimulatedPlayer.IsSimulated(id)
            );
            // Only one simulated member receives the message, because nobody wants thirty replies.
            List<string> simulatedMembers = clan.MemberIds.FindAll(SimulatedPlayer.IsSimulated);
            if (simulatedMembers.Count > 0)
                readers.Add(simulatedMembers[Random.Shared.Next(simulatedMembers.Count)]);
            return readers;
        }
        if (!post.PlayerExists(to) || to == call.PlayerId)
            throw ClanRegistry.RefusalFor(ClanStatusCode.UserNotFound);
        return [to];
    }
}
