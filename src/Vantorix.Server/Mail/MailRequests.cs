namespace Vantorix.Server;

/// <summary>Requests for mail between players, and for messages from the server's operator to all of them.</summary>
public sealed class MailRequests(
    MailService mail,
    ClanRegistry clans,
    ClanBosses clanBosses,
    SettingsFiles files,
    ClanSimulation simulation,
    ClanNotifications notifications,
    Bans bans
) : RequestGroup
{
    const int MaxMessagesPerDay = 30;

    /// <summary>Milliseconds between two updates of a clan member's last visit time.</summary>
    const long VisitSaveInterval = 120_000;

    const int MaxAvatar = 99;

    public ReadMailResponse ReadReceived(Sender sender, ReadReceivedMailRequest request) =>
        new() { Messages = GetUpdatedMailbox(clans.GetPlayer(sender.PlayerId)).Messages };

    public ReadMailResponse ReadBroadcasts(Sender sender, ReadBroadcastsRequest request) =>
        new() { Messages = UpdateAndGetBroadcasts(sender.PlayerId, mail.GetMailbox(sender.PlayerId)) };

    /// <summary>Returns a player's mailbox, after adding rewards that he is still owed for clan bosses.</summary>
    Mailbox GetUpdatedMailbox(ClanPlayer player)
    {
        clanBosses.PayOwedAwards(player);
        return mail.GetMailbox(player.Member.PlayerId);
    }

    /// <summary>
    /// Returns the operator's messages to all players, with what the mailbox knows of them: when this player received
    /// each, and whether he has read it. New ones are noted there as received now.
    /// </summary>
    List<MailMessage> UpdateAndGetBroadcasts(string playerId, Mailbox box)
    {
        bool areEnabled = files.Get<FeatureSwitches>().GiftsForEverybody != 0;
        Broadcasts broadcasts = areEnabled ? files.Get<Broadcasts>() : [];
        int knownCount = box.BroadcastTimes.Count;
        foreach (Broadcast broadcast in broadcasts)
            box.BroadcastTimes.TryAdd(broadcast.Id, clans.Now);
        if (box.BroadcastTimes.Count > knownCount)
            mail.Put(playerId, box);
        return
        [
            .. broadcasts
                .DistinctBy(static broadcast => broadcast.Id)
                .Select(broadcast => CreateMessage(broadcast, box)),
        ];
    }

    static MailMessage CreateMessage(Broadcast broadcast, Mailbox box)
    {
        MailMessage message = broadcast.ToMailMessage();
        message.Id = broadcast.Id;
        message.Time = box.BroadcastTimes[broadcast.Id];
        message.IsForEverybody = true;
        message.IsRead = box.ReadBroadcastIds.Contains(broadcast.Id);
        return message;
    }

    public CountUnreadMailResponse CountUnread(Sender sender, CountUnreadMailRequest request)
    {
        simulation.CatchUp();
        ClanPlayer player = clans.GetPlayer(sender.PlayerId);
        bool isInClan = player.Member.ClanId != 0;
        if (isInClan && clans.Now - player.Member.LastVisitTime > VisitSaveInterval)
        {
            player.Member.LastVisitTime = clans.Now;
            clans.Put(player);
        }
        Clan? clan = clans.Find(player.Member.ClanId);
        Mailbox box = GetUpdatedMailbox(player);
        return new()
        {
            ClanNotificationCounts = clan == null ? null : notifications.Count(clan, player),
            ClanName = clan?.Info.Name ?? "",
            ClanEmblem = clan?.Info.Emblem ?? 0,
            UnreadReceivedCount = box.Messages.Count(static message => !message.IsRead),
            UnreadBroadcastCount = UpdateAndGetBroadcasts(sender.PlayerId, box)
                .Count(static message => !message.IsRead),
        };
    }

    /// <summary>
    /// Marks a message as read and returns its items. Clan gold is added here, because the server keeps it. The game
    /// grants everything else.
    /// </summary>
    public OpenMailResponse OpenMail(Sender sender, OpenMailRequest request)
    {
        Mailbox box = mail.GetMailbox(sender.PlayerId);
        IEnumerable<MailMessage> messages = box.Messages.Concat(UpdateAndGetBroadcasts(sender.PlayerId, box));
        if (messages.FirstOrDefault(message => message.Id == request.MailId) is not { } message)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        if (message.IsRead)
            return new();
        message.IsRead = true;
        if (message.IsForEverybody)
            box.ReadBroadcastIds.Add(message.Id);
        mail.Put(sender.PlayerId, box);
        int clanGoldIndex = Array.IndexOf(message.Items, MailItem.ClanGold);
        if (clanGoldIndex >= 0)
        {
            ClanPlayer player = clans.GetPlayer(sender.PlayerId);
            player.Member.ClanGold += message.ItemAmounts[clanGoldIndex];
            clans.Put(player);
        }
        return new() { Items = message.Items, ItemAmounts = message.ItemAmounts };
    }

    /// <summary>Deletes a message together with its unclaimed items. The game asks for confirmation first.</summary>
    public ClanBaseResponse Delete(Sender sender, DeleteMailRequest request)
    {
        Mailbox box = mail.GetMailbox(sender.PlayerId);
        box.Messages.RemoveAll(message => message.Id == request.MailId);
        mail.Put(sender.PlayerId, box);
        return new();
    }

    public ClanBaseResponse Block(Sender sender, BlockMailSenderRequest request)
    {
        if (!mail.PlayerExists(request.SenderId) || !mail.Block(sender.PlayerId, request.SenderId))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ReachedLimit);
        return new();
    }

    /// <summary>
    /// Sends a message to another player, or to the sender's whole clan. Players cannot attach items.
    /// </summary>
    public ClanBaseResponse Send(Sender sender, SendMailRequest request)
    {
        if (bans.IsBanned(sender.PlayerId, ClosableFeatures.mail))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.NotAllowed);
        string title = PlayerCards.CleanMessage(request.Message.Title, MailMessage.MaxTitleLength);
        string text = PlayerCards.CleanMessage(request.Message.Text, MailMessage.MaxTextLength);
        if (title == "" || text == "")
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        LimitSentMessages(sender.PlayerId);
        foreach (string to in FindRecipients(sender, request.Message.RecipientId))
            mail.Deliver(
                to,
                new()
                {
                    SenderId = sender.PlayerId,
                    SenderName = PlayerCards.CleanName(request.Message.SenderName, ClanRules.MaxNameLength),
                    SenderAvatar = Math.Clamp(request.Message.SenderAvatar, 0, MaxAvatar),
                    Title = title,
                    Text = text,
                }
            );
        return new();
    }

    /// <summary>Counts a message, and refuses the request if the player has written too many today.</summary>
    void LimitSentMessages(string playerId)
    {
        Mailbox box = mail.GetMailbox(playerId);
        if (box.LastWritingDay != clans.Today)
        {
            box.LastWritingDay = clans.Today;
            box.MessagesOnLastDay = 0;
        }
        box.MessagesOnLastDay++;
        if (box.MessagesOnLastDay > MaxMessagesPerDay)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ReachedLimit);
        mail.Put(playerId, box);
    }

    IEnumerable<string> FindRecipients(Sender sender, string to)
    {
        if (to == MailMessage.ClanRecipient)
            return FindClanRecipients(sender);
        if (!mail.PlayerExists(to) || to == sender.PlayerId)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.PlayerNotFound);
        return [to];
    }

    /// <summary>Only leaders, subleaders and elders can write to their whole clan.</summary>
    List<string> FindClanRecipients(Sender sender)
    {
        (Clan clan, _) = clans.RequireRole(sender, ClanRole.Leader, ClanRole.Deputy, ClanRole.Elder);
        List<string> recipients = clan.MemberIds.FindAll(id =>
            id != sender.PlayerId && !SimulatedPlayer.IsSimulated(id)
        );
        // Only one simulated member receives the message, because nobody wants thirty replies.
        List<string> simulatedMembers = clan.MemberIds.FindAll(SimulatedPlayer.IsSimulated);
        if (simulatedMembers.Count > 0)
            recipients.Add(simulatedMembers[Machine.Random.Next(simulatedMembers.Count)]);
        return recipients;
    }
}
