using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Compares what happens in matches, races and fights against shared bosses with a record.</summary>
[Trait("Category", "Recorded")]
public sealed class RecordedEveningTests : GameTest
{
    static readonly MatchTerms[] SearchedMatches =
    [
        new(MatchKind.PvP1vs1, Stake: 1000),
        new(MatchKind.PvP1vs3),
        new(MatchKind.PvP2vs2, Stake: 2, StakeCurrency.Crystal),
        new(MatchKind.PvP1vs1Super),
        new(MatchKind.PvP1vs1Random),
        new(MatchKind.PvP1vs1Champion),
    ];

    static IEnumerable<(string Name, Action<OnlineStory> Play)> Stories =>
        [
            .. SearchedMatches.Select(static terms =>
                (terms.Kind.ToString(), (Action<OnlineStory>)(story => PlaySearchedMatch(story, terms)))
            ),
            .. Enum.GetValues<SurvivalRaceKind>()
                .Select(static kind => (kind.ToString(), (Action<OnlineStory>)(story => PlayRace(story, kind)))),
            ("Arena", PlayArenaRun),
            ("Friends", PlayWithFriend),
            ("Lost connection", LoseConnection),
            ("Lost responses", ConnectionStories.LoseResponses),
            ("Failed requests", ConnectionStories.RepeatFailedRequests),
            ("Back key", BackKeyStory.Play),
            ("Lost results", ConnectionStories.LoseResults),
            ("Tournament", static story => PlayBattle(story, "Tournament", "Fight!")),
            ("Tournament prizes", TournamentStories.WinTwice),
            ("Clan boss", static story => PlayBattle(story, "ClanBoss", "Fight")),
            ("World boss", static story => PlayBattle(story, "WorldBoss", "Fight")),
            ("Clan battle", ClanStories.PlayBattle),
            ("Two clan battles", ClanStories.FightEmma),
            ("Clan tour", ClanStories.PlayTour),
            ("Clan career", MakeCareer),
            ("Clan leader", static story => story.CountQuests(() => ClanStories.LeadClan(story))),
            ("Boss rush", PlayBossRush),
            ("Co-op", PlayTogether),
            ("Race given up", GiveUpRace),
            ("Letters", ExchangeLetters),
            ("Friends and strangers", SocialStories.MeetFriends),
            ("World chat", SocialStories.ChatWithEverybody),
            ("Simulated friends", FollowSimulatedPlayers),
            ("Full mailbox", FillMailbox),
        ];

    public static TheoryData<string> Names => [.. Stories.Select(static story => story.Name)];

    [SameMathTheory]
    [MemberData(nameof(Names))]
    public void Evening_goes_as_recorded(string name)
    {
        using OnlineStory story = new();
        Stories.First(other => other.Name == name).Play(story);
        Record record = new("online/evenings");
        record.Add(name, story.Lines);
        record.CheckLeftovers(Stories.Select(static other => other.Name));
        record.AssertUnchanged();
    }

    static void PlaySearchedMatch(OnlineStory story, MatchTerms terms)
    {
        story.CountQuests(() =>
        {
            story.Do("search", () => MatchFlow.SearchOpponents(terms), 12);
            story.FlyMatch();
            story.LeaveMatch();
        });
        story.OpenLater(MatchHub.Scene);
    }

    static void PlayArenaRun(OnlineStory story)
    {
        story.Open("Arena");
        story.Click("Join");
        for (int match = 0; match < 2; match++)
        {
            story.Click("Fly!", 12);
            story.FlyMatch();
            story.LeaveMatch();
            story.Open("Arena");
        }
        story.Click("End this run");
        story.Click("Yes", 5);
        story.OpenLater("Arena");
    }

    static void PlayRace(OnlineStory story, SurvivalRaceKind kind)
    {
        story.CountQuests(() =>
        {
            story.Do("join", () => SurvivalRace.Join(kind, SurvivalPrice.Free), 30);
            story.Fly(static () => SurvivalRace.Current is not { Result: null });
            story.Click("Back", 5);
            story.ReadHistory();
        });
        story.OpenLater(MatchHub.Scene);
    }

    static void PlayWithFriend(OnlineStory story)
    {
        DirectConnections.Client berta = story.Community.Friends["Berta"];
        MatchTerms terms = new(MatchKind.PvP1vs1Friend, Stake: 1000);
        story.Do("invite Berta", static () => MatchInvitePopup.Show(new PlayerInfo("Berta", "Berta", 1)));
        story.Click("Gold 1,000");
        story.Click("Invite");
        story.Do(
            "Berta declines",
            () => berta.Send(new SocialRequest(SocialProtocol.DeclineInvitation, PartnerId: "Anna"))
        );
        story.Open(MatchHub.Scene);
        story.Do(
            "Berta invites",
            () =>
                berta.Send(
                    new SocialRequest(
                        SocialProtocol.InviteToMatch,
                        PartnerId: "Anna",
                        Detail: RoomLink.Version,
                        Terms: terms
                    )
                )
        );
        story.Do("accept", static () => SocialConnection.Instance.AcceptInvitation("Berta", "Berta"));
        string room = story.AddRival(berta, SocialProtocol.InvitationAccepted, flightSeconds: 40, wantsRematch: true);
        story.FlyMatch();
        story.Click("Again!", 12);
        story.Do("Berta leaves", story.Rival!.Leave, 8);
        story.LeaveMatch();
        // The code is random.
        for (int i = 0; i < story.Lines.Count; i++)
            story.Lines[i] = story.Lines[i].Replace(room, "CODE");
    }

    static void LoseConnection(OnlineStory story)
    {
        DirectConnections connections = story.Evening.Connections;
        story.Do("open room", static () => MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, Stake: 1000, RoomCode: "2")));
        story.Rival = new(connections.ConnectAs(RoomProtocol.Path, "Berta"), secondsPerWave: 12, flightSeconds: 200);
        story.Rival.Join("2");
        story.Do("start", static () => { }, 20);
        story.Do("connection lost", () => connections.IsNetworkUp = false, 10);
        story.Do("connection back", () => connections.IsNetworkUp = true, 10);
        story.Do("connection lost", () => connections.IsNetworkUp = false, 60);
        story.Do("connection back", () => connections.IsNetworkUp = true, 10);
        story.ReadHistory();
    }

    static void PlayBattle(OnlineStory story, string scene, string button)
    {
        story.CountQuests(() =>
        {
            for (int battle = 0; battle < 2; battle++)
            {
                story.Open(scene);
                story.StartBattle(button);
                story.FlyBattle();
            }
        });
        story.Open(scene);
        story.OpenLater("half an hour later", TimeSpan.FromMinutes(30), scene);
        story.OpenLater(scene);
    }

    /// <summary>Dora joins a clan of simulated players, and earns many points for it.</summary>
    static void MakeCareer(OnlineStory story)
    {
        story.PlayAs("Dora");
        int clan = story.Evening.AskClan("Dora", new SearchClanRequest { ClanName = "Zenith" }).Clans[0].Id;
        story.Evening.AskClan(
            "Dora",
            new AskToJoinClanRequest { ClanId = clan, CampaignLevel = OnlineCommunity.Level }
        );
        story.Do("wait", static () => { }, 60);
        ClanPass.AddPurchase("purchase");
        for (int week = 1; week <= 5; week++)
        {
            story.Do($"week {week}", () => story.Evening.Skip(TimeSpan.FromDays(7)));
            for (int source = 0; source < ClanRules.MaxWeeklyPointsBySource.Length; source++)
                ClanPoints.Earn((ClanPointSource)source, 5000);
            story.Open("Clan");
            story.Click("Members");
            story.Do("chat", static () => ChatPopup.Show(ChatTab.Clan));
        }
    }

    static void PlayBossRush(OnlineStory story)
    {
        for (int battle = 0; battle < 2; battle++)
        {
            story.Do("open", BossRushScreens.OpenLobby);
            story.Do("fly", static () => BossRushLobbyPopup.Instance.PlayButton.Click(), 5);
            story.FlyBattle();
            story.Open("Home");
        }
        story.Do("league", BossRushScreens.ShowLeague);
        story.Open("Home");
        story.Do("next week", () => story.Evening.Skip(TimeSpan.FromDays(7)));
        story.Do("open", BossRushScreens.OpenLobby);
    }

    /// <summary>Berta flies beside Anna, and then leaves.</summary>
    static void PlayTogether(OnlineStory story)
    {
        DirectConnections.Client berta = story.Evening.Connections.ConnectAs(RoomProtocol.Path, "Berta");
        story.Do("search", CoopRoom.StartMatchmaking, 10);
        berta.Send(
            new RoomRequest(
                RoomProtocol.Search,
                Version: RoomLink.Version,
                SeatCount: 2,
                Filters: [(int)MatchKind.Cooperation]
            )
        );
        story.Do("Berta is ready", () => berta.SetOwnValue(MatchValueKeys.Ready, true), 10);
        CoopShipState ship = new(1, -2, 3, 1);
        story.Do("Berta flies", () => berta.SetOwnValue(CoopShipState.Key, ship), 10);
        story.Do("Berta leaves", () => berta.Send(new RoomRequest(RoomProtocol.Leave)), 10);
        story.Fly(static () => !BattleManager.HasInstance || BattleManager.HasEnded);
    }

    static void GiveUpRace(OnlineStory story)
    {
        story.Do("join", static () => SurvivalRace.Join(SurvivalRaceKind.Survival30, SurvivalPrice.Free), 45);
        story.Do("leave", static () => SurvivalRace.Current!.AskToLeave());
        story.Click("No");
        story.Do("leave", static () => SurvivalRace.Current!.AskToLeave());
        story.Click("Yes", 10);
        story.Open(MatchHub.Scene);
        story.ReadHistory();
    }

    /// <summary>Simulated players follow back, answer, and come and go during the day.</summary>
    static void FollowSimulatedPlayers(OnlineStory story)
    {
        const int FollowCount = 5;
        SimulatedPlayer[] others = [.. story.Evening.Server.Get<SimulatedPlayers>().All.Take(FollowCount)];
        foreach (SimulatedPlayer other in others)
            SocialConnection.Instance.Follow(other.Id, static _ => { });
        story.Do("chat", static () => ChatPopup.Show(ChatTab.Friends));
        for (int hour = 1; hour <= 6; hour++)
            story.Do($"{hour} h", () => story.Evening.Skip(TimeSpan.FromHours(1)), 70);
        story.Open("Home");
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

    /// <summary>What one player writes and decides, the others read in their own games.</summary>
    static void ExchangeLetters(OnlineStory story)
    {
        foreach ((string text, Action open) in Messages)
        {
            story.Open("Home");
            story.Do("write", open);
            OnlineStory.Type(text);
            story.Click("Send");
        }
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
    static void FillMailbox(OnlineStory story)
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
            if (letter % 3 == 0)
                story.Evening.AskClan("Anna", new OpenMailRequest { MailId = message.Id });
        }
        story.Do("mail", static () => MailboxPopup.Instance.Show());
        // The list must show that it was read.
        story.Click("Leo Letter 59");
        story.Do("close", static () => MailPopup.Instance.Hide());
    }

    static readonly (string Text, Action Open)[] Messages =
    [
        ("Hello Berta", static () => ChatPopup.ShowPrivateChat("Berta")),
        ("Hello clan", static () => ChatPopup.Show(ChatTab.Clan)),
        ("Hello world", static () => ChatPopup.Show(ChatTab.World)),
        ("Dear Carla", static () => WriteMailPopup.EnsureNameAndShow("Carla", "Carla")),
    ];
}
