/*
 * Plays scripted evenings on an OnlineStory, where Anna acts through scenes, popups and buttons,
 * while other people act through their own server connections or through requests sent in their
 * names. A step made with Do or Click has a title or button and, where given, the seconds that
 * follow it. The stories do not call each other, but their steps build on one another: a chat has
 * to be open before text is typed, and a connection has to exist before something is sent over it.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Evenings with friends, and in the chat of all players.</summary>
static class SocialStories
{
    /// <summary>Friends come, write, invite and go, while Anna looks at her home screen.</summary>
    public static void MeetFriends(OnlineStory story)
    {
        Dictionary<string, DirectConnections.Client> friends = story.Community.Friends;
        story.Open("Home");
        story.Do("Berta leaves", friends["Berta"].Close);
        story.Do("friends", static () => ChatPopup.Show(ChatTab.Friends));
        story.Click("No");
        story.Open("Home");
        // Replaces the closed client under the same name. Send looks the client up by name when
        // its step runs, so Berta's later requests take the new connection, and her login has to
        // be the first of them.
        friends["Berta"] = story.Evening.Connections.ConnectAs(SocialProtocol.Path, "Berta");
        Send("Berta", "returns", new(SocialProtocol.Login, "Berta", 1));
        Send("Dora", "follows", new(SocialProtocol.Follow, OtherPlayerId: "Anna"));
        Send("Berta", "writes", new(SocialProtocol.SendPrivateMessage, Text: "Shall we?", RecipientId: "Anna"));
        MatchTerms terms = new(MatchKind.PvP1vs1Friend, Stake: 1000);
        // Names only Anna as the partner and not who invites. That follows from the connection
        // over which it is sent, so Berta and Emma can share one request.
        SocialRequest invitation = new(
            SocialProtocol.InviteToMatch,
            PartnerId: "Anna",
            Detail: RoomLink.Version,
            Terms: terms
        );
        Send("Berta", "invites", invitation);
        Send("Berta", "withdraws", new(SocialProtocol.DeclineInvitation, PartnerId: "Anna"));
        // Nobody answers this one. The step lasts two seconds longer than InvitationSeconds,
        // instead of the usual 12, so the time of the invitation is over before Emma sends hers.
        Send("Berta", "invites", invitation, SocialProtocol.InvitationSeconds + 2);
        Send("Emma", "invites", invitation);
        // After some notices that Anna has ignored, there is a pause.
        story.Do("wait", static () => { }, 120);
        Send("Berta", "fights", new(SocialProtocol.SetInBattle, AvatarOrInBattle: 1));
        story.Do("friends", static () => ChatPopup.Show(ChatTab.Friends));
        story.Do("connection lost", () => story.Evening.Connections.IsNetworkUp = false, 5);
        story.Do("connection back", () => story.Evening.Connections.IsNetworkUp = true, 15);

        void Send(string player, string name, SocialRequest request, int seconds = 12) =>
            story.Do($"{player} {name}", () => friends[player].Send(request), seconds);
    }

    /// <summary>Simulated players welcome Anna and answer her. Emma writes while Anna's connection is lost.</summary>
    public static void ChatWithEverybody(OnlineStory story)
    {
        DirectConnections.Client emma = story.Community.Friends["Emma"];
        story.Do("chat", static () => ChatPopup.Show(ChatTab.World), 60);
        foreach (string text in (string[])["Hello everybody!", "Who flies with me?"])
        {
            OnlineStory.Type(text);
            story.Click("Send", 60);
        }
        story.Do("wait", static () => { }, 600);
        story.Do("connection lost", () => story.Evening.Connections.IsNetworkUp = false, 5);
        // Sent outside of a step, between losing the connection and getting it back, so what Anna
        // sees of it belongs to the step in which she is connected again.
        emma.Send(new SocialRequest(SocialProtocol.SendWorldMessage, Text: "Is Anna here?"));
        story.Do("connection back", () => story.Evening.Connections.IsNetworkUp = true, 15);
        // The same code has to stand in the terms, in the request that creates the room and in the
        // chat message, because it is what links the call to the room. The room is created before
        // the call goes out.
        const string Code = "123456";
        MatchTerms terms = new(MatchKind.PvP1vs1Chat, Stake: 1000, RoomCode: Code);
        DirectConnections.Client room = story.Evening.Connections.ConnectAs(RoomProtocol.Path, "Emma");
        room.Send(new RoomRequest(RoomProtocol.Create, Code, RoomLink.Version, SeatCount: 2, Terms: terms));
        emma.Send(new SocialRequest(SocialProtocol.SendWorldMessage, Text: SocialProtocol.MatchCallPrefix + Code));
        // Does nothing itself; it gives the message just sent a title and time to arrive before
        // the room closes.
        story.Do("Emma invites everybody", static () => { });
        story.Do("Emma leaves her room", room.Close, 5);
    }

    /// <summary>Simulated players follow back, answer, and come and go during the day.</summary>
    public static void FollowSimulatedPlayers(OnlineStory story)
    {
        const int FollowCount = 5;
        SimulatedPlayer[] others = [.. story.Evening.Server.Get<SimulatedPlayers>().All.Take(FollowCount)];
        foreach (SimulatedPlayer other in others)
            SocialConnection.Instance.Follow(other.Id, static _ => { });
        story.Do("chat", static () => ChatPopup.Show(ChatTab.Friends));
        // Six steps, each skipping an hour and then running 70 seconds, so about 6 hours and 7
        // minutes pass in all.
        for (int hour = 1; hour <= 6; hour++)
            story.Do($"{hour} h", () => story.Evening.Skip(TimeSpan.FromHours(1)), 70);
        story.Open("Home");
        // Takes the first player who is online at the server's time after the skipped hours, who
        // need not be one of those followed above. First throws if nobody is online.
        SimulatedPlayer friend = story
            .Evening.Server.Get<SimulatedPlayers>()
            .All.First(other => other.IsOnline(story.Evening.Server.Clock.UtcNow));
        story.Do("friend", () => ChatPopup.ShowPrivateChat(new PlayerInfo(friend.Id, friend.Name, 1)));
        foreach (string text in (string[])["Hello!", "How are you?", "Thanks!"])
        {
            OnlineStory.Type(text);
            story.Click("Send", 90);
        }
    }

    /// <summary>
    /// Pairs a text with the action that opens the place to write it. The actions run only when
    /// ExchangeLetters reaches them, and each must lead to a text field and a "Send" button,
    /// whether in a chat or a mail.
    /// </summary>
    static readonly (string Text, Action Open)[] Messages =
    [
        ("Hello Berta", static () => ChatPopup.ShowPrivateChat("Berta")),
        ("Hello clan", static () => ChatPopup.Show(ChatTab.Clan)),
        ("Hello world", static () => ChatPopup.Show(ChatTab.World)),
        ("Dear Carla", static () => WriteMailPopup.EnsureNameAndShow("Carla", "Carla")),
    ];

    /// <summary>What one player writes and decides, the others read in their own games.</summary>
    public static void ExchangeLetters(OnlineStory story)
    {
        foreach ((string text, Action open) in Messages)
        {
            story.Open("Home");
            story.Do("write", open);
            OnlineStory.Type(text);
            story.Click("Send");
        }
        // These decisions go straight to the server in Anna's name, before anybody else's game is
        // opened, so Carla, Dora and Berta find the results when they read.
        story.Evening.AskClan("Anna", new ChangeClanRoleRequest { PlayerId = "Carla", Role = ClanRole.Deputy });
        story.Evening.AskClan("Anna", new AnswerJoinRequestRequest { PlayerId = "Dora", IsAccepted = true });
        story.Evening.AskClan("Anna", new KickMemberRequest { PlayerId = "Berta" });
        foreach (string reader in (string[])["Berta", "Carla", "Dora", "Anna"])
        {
            story.PlayAs(reader);
            story.Open("Clan");
            story.Do("chat", static () => ChatPopup.ShowUnread());
            if (reader == "Berta")
                story.Do("Anna's messages", static () => ChatPopup.ShowPrivateChat("Anna"));
            story.Open("Home");
            story.Do("mail", static () => MailboxPopup.Instance.Show());
        }
    }

    /// <summary>
    /// Anna takes all items out of a mail. Then Berta writes more letters than fit into the mailbox. Those that have been
    /// read go first.
    /// </summary>
    public static void FillMailbox(OnlineStory story)
    {
        const int LetterCount = 60;
        story.Community.SendGifts("Anna");
        story.ReadMail();
        for (int letter = 1; letter <= LetterCount; letter++)
        {
            MailMessage message = new()
            {
                SenderId = "Berta",
                SenderName = "Berta",
                Title = $"Letter {letter}",
                Text = "Hello!",
            };
            story.Evening.Server.RunInTurn<MailService>(mail => mail.Deliver("Anna", message));
            // Opens letters 3, 6 and so on up to 60 as soon as they arrive, so 20 of the 60 are
            // read and read ones already exist when space runs out. Letter 59 is not among them
            // and is still unread when it is clicked below.
            if (letter % 3 == 0)
                story.Evening.AskClan("Anna", new OpenMailRequest { MailId = message.Id });
        }
        story.Do("mail", static () => MailboxPopup.Instance.Show());
        // The list must show that it was read.
        story.Click("Leo Letter 59");
        story.Do("close", static () => MailPopup.Instance.Hide());
    }
}
