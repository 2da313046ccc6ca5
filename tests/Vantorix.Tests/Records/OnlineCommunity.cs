/*
 * Fills the server of an evening with players, clans, messages and mail, and then starts the game
 * of one of them. Create runs the whole script in a fixed order: LogIn connects everyone and
 * stores the connections in Friends, FoundClan and Join build the clans, and Follow, Write and
 * SendMail add what the players tell each other. Clan and mail requests go through the evening,
 * while follows and chat messages go through the connections in Friends, so these need a player
 * who has logged in. SendGifts and SendMail can also be called on their own once the community
 * exists.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>
/// Some players who know each other: Anna leads the clan "Comets" with Berta and Carla, and Dora wants to join it. Emma
/// leads another clan.
/// </summary>
sealed class OnlineCommunity(OnlineEvening evening)
{
    /// <summary>
    /// The highest campaign level among the players. LogIn subtracts the avatar number from it for
    /// each card.
    /// </summary>
    public const int Level = 60;
    const string GameCode = "GAMECDE";
    const string ClanCode = "CLANCDE";

    /// <summary>Friends who stay online, by name.</summary>
    public Dictionary<string, DirectConnections.Client> Friends { get; } = [];

    /// <param name="reader">The player whom the game belongs to.</param>
    /// <param name="hasGifts">Whether Anna gets a mail with all items.</param>
    public void Create(string reader, bool hasGifts = true)
    {
        // All log in before anything else, because Follow and Write look up their player in
        // Friends and would throw for a missing name.
        foreach (string player in (string[])["Berta", "Carla", "Dora", "Emma", "Anna"])
            LogIn(player);
        int comets = FoundClan("Anna", "Comets");
        FoundClan("Emma", "Meteors");
        // Each request is accepted at once, so that both are members before they check in, donate
        // or ask for aid below.
        foreach (string player in (string[])["Berta", "Carla"])
        {
            Join(player, comets);
            evening.AskClan("Anna", new AnswerJoinRequestRequest { PlayerId = player, IsAccepted = true });
        }
        // Nobody answers this request, so Dora is still waiting when the reader's game starts.
        Join("Dora", comets);
        evening.AskClan("Anna", new ChangeClanRoleRequest { PlayerId = "Berta", Role = ClanRole.Deputy });
        evening.AskClan("Berta", new ClanCheckInRequest());
        evening.AskClan("Carla", new DonateToClanRequest());
        evening.AskClan("Berta", new AskClanAidRequest { Item = ClanAidType.Gold2000 });
        evening.AskClan("Anna", new AskClanAidRequest { Item = ClanAidType.ChestNormal });
        // The id is only known from the server, so Carla looks for Anna's entry in the list.
        // Berta's request for gold gets nothing here.
        string aid = evening
            .AskClan("Carla", new ReadClanAidRequest())
            .AskedItems.Find(static aid => aid.PlayerId == "Anna")!
            .Id;
        evening.AskClan("Carla", new GiveClanAidRequest { AidId = aid });
        // Only Anna and Berta follow each other. Carla follows Anna, and Anna follows Emma,
        // without being followed back.
        Follow("Anna", "Berta");
        Follow("Berta", "Anna");
        Follow("Carla", "Anna");
        Follow("Anna", "Emma");
        Write("Berta", SocialProtocol.SendPrivateMessage, "Hello Anna!", "Anna");
        Write("Carla", SocialProtocol.SendClanMessage, "Who flies with me?");
        Write("Emma", SocialProtocol.SendWorldMessage, "Good evening!");
        SendMail("Berta", "Anna", "Tomorrow", "Shall we meet at eight?");
        SendMail("Anna", MailMessage.ClanRecipient, "Welcome", "Nice to have you here.");
        if (hasGifts)
            SendGifts("Anna");
        // The real codes are random on every machine.
        evening.Server.Store(reader, new InvitationCodes { GameCode = GameCode, ClanCode = ClanCode });
        // The codes are stored in both directions: above, the reader leads to his codes, and here
        // each code leads back to him as the host.
        evening.Server.Store(GameCode, new OpenInvitation { HostId = reader });
        evening.Server.Store(ClanCode, new OpenInvitation { HostId = reader });
        // The game of this player logs in by itself.
        Friends[reader].Close();
        // The reader's entry stays in Friends with its closed connection, so Follow and Write
        // cannot act for him from here on.
        evening.Play(reader, Level);
        MatchRecords.MarkPlayed();
        // Some notices appear after the login.
        Scenes.Load("Home");
        evening.Run(9);
    }

    /// <summary>Sends a player a mail with all items, each in another amount.</summary>
    public void SendGifts(string player)
    {
        // The amount is the position in this array plus one: the first item comes once, the second
        // twice, and so on. Different amounts show which item is which.
        MailItem[] gifts = [.. Enum.GetValues<MailItem>().Where(static item => item != MailItem.Nothing)];
        evening.Server.RunInTurn<MailService>(mail =>
            mail.Deliver(
                player,
                new()
                {
                    Title = "mail_title",
                    Items = gifts,
                    ItemAmounts = [.. gifts.Select(static (_, i) => i + 1)],
                }
            )
        );
    }

    void LogIn(string player)
    {
        Friends[player] = evening.Connections.ConnectAs(SocialProtocol.Path, player);
        // Counts from the first letter, so names must begin with a capital: Anna gets 0 and Emma
        // 4, which makes their campaign levels 60 and 56.
        int avatar = player[0] - 'A';
        Friends[player].Send(new SocialRequest(SocialProtocol.Login, player, avatar));
        evening.Ask<UpdatePlayerCardResponse>(
            player,
            new UpdatePlayerCardRequest
            {
                Card = new()
                {
                    Name = player,
                    Avatar = avatar,
                    CampaignLevel = Level - avatar,
                    CombatPower = 1000 * Level,
                    CountryCode = "it",
                },
            }
        );
    }

    /// <summary>
    /// Returns the id that Join needs. It is read back in a second request, which carries the
    /// leader's name and not that of the clan.
    /// </summary>
    int FoundClan(string leader, string name)
    {
        evening.AskClan(
            leader,
            new CreateClanRequest
            {
                Clan = new() { Name = name, Emblem = 3 },
            }
        );
        return evening.AskClan(leader, new ReadClanInfoRequest { Name = leader }).Clan!.Id;
    }

    /// <summary>
    /// Only asks for membership; the leader still has to accept it with an
    /// AnswerJoinRequestRequest.
    /// </summary>
    void Join(string player, int clan)
    {
        evening.AskClan(player, new ReadClanInfoRequest { Name = player });
        evening.AskClan(player, new AskToJoinClanRequest { ClanId = clan, CampaignLevel = Level });
    }

    void Follow(string player, string other) =>
        Friends[player].Send(new SocialRequest(SocialProtocol.Follow, OtherPlayerId: other));

    /// <summary>
    /// The code decides who gets the text. Only a private message names a recipient; for the clan
    /// and the world it stays null.
    /// </summary>
    void Write(string player, int code, string text, string? recipient = null) =>
        Friends[player].Send(new SocialRequest(code, Text: text, RecipientId: recipient));

    /// <summary>
    /// The recipient is a player's name, or MailMessage.ClanRecipient to address the clan.
    /// </summary>
    public void SendMail(string player, string recipient, string title, string text) =>
        evening.AskClan(
            player,
            new SendMailRequest
            {
                Message = new()
                {
                    SenderName = player,
                    RecipientId = recipient,
                    Title = title,
                    Text = text,
                },
            }
        );
}
