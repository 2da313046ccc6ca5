/*
 * Asks a running server, and the game connected to it, what they hold, and gives the answers as
 * strings that each start with a title. Read runs four steps in a fixed order, and all of them
 * append to the same list through Add. The leader's view comes from direct requests, the player's
 * from the game's own state and requests. Reading is not neutral: opening the mail also grants its
 * contents to the player.
 */
using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>
/// What a clan leader and the player of the game find on a server: their clan, friends, messages, gifts and points.
/// Simulated players are left out, because what they do may change with each version.
/// </summary>
sealed class ServerSummary(OnlineEvening evening)
{
    const string Leader = EarlierVersion.ClanLeader;

    /// <summary>
    /// Never cleared, and returned by Read as it is, so a second Read on the same instance would
    /// append everything again to the list that the first caller holds.
    /// </summary>
    readonly List<string> lines = [];

    public IReadOnlyList<string> Read()
    {
        AddClan();
        AddMessages();
        AddMail();
        AddPoints();
        return lines;
    }

    static bool IsReal(string playerId) =>
        !playerId.StartsWith(SocialProtocol.SimulatedPlayerPrefix, StringComparison.Ordinal);

    void Add(string title, IEnumerable<string> values) =>
        lines.Add(string.Join(Record.Separator, values.Prepend(title)));

    void AddClan()
    {
        // The clan is looked up by the leader's name, so it must bear that name; without a clan in
        // the answer, the next line fails.
        ClanInfo clan = evening.AskClan(Leader, new ReadClanInfoRequest { Name = Leader }).Clan!;
        Add("Clan", [clan.Name, $"emblem {clan.Emblem}", $"treasury {clan.TreasuryGold}"]);
        ReadClanMembersResponse members = evening.AskClan(Leader, new ReadClanMembersRequest());
        foreach (ClanMember member in members.Members)
            Add($"Member {member.Name}", [StoredNames.Get(member.Role), $"points {member.ClanPoints}"]);
        Add(
            "Who wants to join",
            members.JoinRequests.Where(static member => IsReal(member.PlayerId)).Select(static member => member.Name)
        );
    }

    void AddMessages()
    {
        DirectConnections.Client leader = evening.Connections.ConnectAs(SocialProtocol.Path, Leader);
        // The login goes first because it alone carries the name; the three requests after it say
        // nothing about who is asking.
        leader.Send(new SocialRequest(SocialProtocol.Login, Leader));
        leader.Send(new SocialRequest(SocialProtocol.ReadFollows));
        leader.Send(new SocialRequest(SocialProtocol.ReadClanChat));
        leader.Send(new SocialRequest(SocialProtocol.ReadWorldChat));
        foreach (string text in leader.TakeMessages())
        {
            // Replies are told apart by their code, not by their order. Each text is therefore
            // read twice: once for the code, then as the message type that belongs to it. Other
            // codes, such as a reply to the login, add nothing.
            int code = JsonSerializer.Deserialize<SocialResult>(text)!.Code;
            if (code == SocialProtocol.FollowLists)
                Add(
                    $"{Leader} follows",
                    JsonSerializer
                        .Deserialize<FollowListsMessage>(text)!
                        .FollowedPlayers.Select(static player => player.Name)
                );
            else if (code is SocialProtocol.ClanChatHistory or SocialProtocol.WorldChatHistory)
                Add(
                    code == SocialProtocol.ClanChatHistory ? "Clan chat" : "Public chat",
                    JsonSerializer
                        .Deserialize<ChatHistoryMessage>(text)!
                        .Messages.Where(static message => IsReal(message.SenderId) && !message.HasTextKey)
                        .Select(static message => $"{message.SenderName}: {message.Text}")
                );
        }
        // From here on the values are those the game itself holds, so they show what has reached
        // the player by now, not what the server has stored.
        foreach (PrivateChat chat in SocialData.Chats)
            Add($"Chat with {chat.Partner.Name}", chat.Messages.Select(static message => message.Text));
        Add("Friends", SocialData.FollowedPlayers.Select(static friend => friend.Name));
    }

    /// <summary>Opens the player's mail, and takes what is in it.</summary>
    void AddMail()
    {
        List<MailMessage> messages = [];
        // The reply replaces the list, and the run after it gives the reply time to arrive before
        // the loop starts. Without a reply the list stays empty and no mail is opened.
        ClanRequests.Send(new ReadReceivedMailRequest(), reply => messages = reply.Messages);
        evening.Run(1);
        foreach (MailMessage mail in messages)
        {
            ClanRequests.Send(
                new OpenMailRequest { MailId = mail.Id },
                reply =>
                {
                    MailAttachments.Grant(mail.Id, reply);
                    // Items and amounts are two lists paired by position: the second item gets the
                    // second amount. Zip stops at the shorter list.
                    Add(
                        $"Mail {mail.Title}",
                        reply.Items.Zip(reply.ItemAmounts, static (item, amount) => $"{StoredNames.Get(item)} {amount}")
                    );
                }
            );
            // Letting time pass after each mail, rather than once after the loop, keeps the lines
            // in the order of the mails.
            evening.Run(1);
        }
    }

    void AddPoints()
    {
        // The filter runs after the answer has arrived, so fewer than 100 names may remain. They
        // keep the order of the server's rows, so a change of rank shows up although no points are
        // listed.
        Add(
            "Leaderboard of Italy",
            evening
                .Ask<ReadLeaderboardResponse>(Leader, new ReadLeaderboardRequest { CountryCode = "it", RowCount = 100 })
                .Rows.Where(static row => IsReal(row.Id))
                .Select(static row => row.Name)
        );
        Add(
            "Matches of the season",
            evening
                .Ask<ReadMatchLeaderboardResponse>(
                    Leader,
                    new ReadMatchLeaderboardRequest { IsForAllLeagues = true, RowCount = 100 }
                )
                .Rows.Where(static row => IsReal(row.PlayerId))
                .Select(static row => $"{row.Name} {row.Points}")
        );
    }
}
