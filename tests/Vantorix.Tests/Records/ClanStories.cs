/*
 * Plays through clan battles, tours and the daily care of a clan, step by step on one story
 * object. Steps that the player takes go through clicks on the screen, while other people act by
 * messages or requests sent to the server directly. Most steps depend on the screen that the
 * previous one left open, so their order matters. Some stories also skip days or write a record to
 * the server, to reach a state that would take long to play.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Evenings on which clans compete.</summary>
static class ClanStories
{
    /// <summary>All fights of a battle against a simulated clan.</summary>
    public static void PlayBattle(OnlineStory story)
    {
        story.Open("Clan");
        story.Click("Clan battle", 5);
        story.Click("Accept", 5);
        story.Click("Into battle", 5);
        for (int fight = 0; fight < ClanBattleRules.FightsPerMember; fight++)
        {
            story.Click("Fight!", 20);
            story.FlyMatch();
            story.LeaveMatch();
            // The lobby is opened again after each match, because the next round looks for its
            // buttons there.
            story.Open("ClanBattle");
            story.Click("My clan");
            story.Click("Fights");
            story.Click("Opponents");
        }
        story.OpenLater("Clan");
    }

    /// <summary>
    /// Emma leads the other clan. She and Anna invite each other in all ways before they agree. In the second battle,
    /// Emma wins.
    /// </summary>
    public static void FightEmma(OnlineStory story)
    {
        BeginBattleAgainstEmma(story);
        // Emma is in the game, but not in the lobby.
        story.Click("Fight!");
        SocialRequest busyAnswer = new(
            SocialProtocol.DeclineInvitation,
            PartnerId: "Anna",
            Detail: SocialProtocol.BusyAnswer
        );
        // This answer goes through Emma's connection for friends, as her lobby connection is only
        // made in the next step.
        story.Do("Emma is busy", () => story.Community.Friends["Emma"].Send(busyAnswer));
        // The same client serves both battles. Emma enters once for each battle, but does not
        // enter again after the connection was lost and restored.
        DirectConnections.Client emma = story.Evening.Connections.ConnectAs(ClanLobbyProtocol.Path, "Emma");
        Send("enters", new(ClanLobbyProtocol.Enter, Version: RoomLink.Version, CanPayStake: true));
        story.Do("connection lost", () => story.Evening.Connections.IsNetworkUp = false, 5);
        story.Do("connection back", () => story.Evening.Connections.IsNetworkUp = true, 15);
        Send("writes", new(ClanLobbyProtocol.SendChat, Text: "Ready?"));
        story.Click("Fight!");
        Send("refuses", new(ClanLobbyProtocol.Decline, "Anna"));
        story.Click("Fight!");
        story.Click("Cancel");
        // Waits three seconds longer than an invitation lasts, so this one expires, while the one
        // before it was cancelled by hand.
        story.Click("Fight!", SocialProtocol.InvitationSeconds + 3);
        Send("invites", new(ClanLobbyProtocol.Invite, "Anna"));
        story.Click("Refuse");
        Send("invites", new(ClanLobbyProtocol.Invite, "Anna"));
        Send("withdraws", new(ClanLobbyProtocol.Decline, "Anna"));
        Send("invites", new(ClanLobbyProtocol.Invite, "Anna"));
        // Here Anna accepts Emma's invitation. In the second battle it is the other way round, so
        // both directions lead to a fight.
        story.Click("Accept");
        MeetEmma(story, emma, flightSeconds: 30);
        story.OpenLater("1 h later", TimeSpan.FromHours(1), "Clan");

        BeginBattleAgainstEmma(story);
        Send("enters", new(ClanLobbyProtocol.Enter, Version: RoomLink.Version, CanPayStake: true));
        story.Click("Fight!");
        Send("accepts", new(ClanLobbyProtocol.Accept, "Anna"));
        // Emma's ships last 400 seconds instead of 30, which makes the difference between losing
        // and winning.
        MeetEmma(story, emma, flightSeconds: 400);

        void Send(string name, ClanLobbyMessage message) => story.Do("Emma " + name, () => emma.Send(message));
    }

    /// <summary>
    /// Anna's challenge must have reached the server before it is read, or the list is empty and
    /// the index fails. Emma has no screen in this story, so she accepts by a request, and only
    /// then can Anna go into battle.
    /// </summary>
    static void BeginBattleAgainstEmma(OnlineStory story)
    {
        story.Open("Clan");
        story.Click("Clan battle", 5);
        story.Click("Challenge");
        string challenge = story.Evening.AskClan("Emma", new ReadClanBattleRequest()).ReceivedChallenges[0].Id;
        AnswerClanChallengeRequest answer = new() { ChallengeId = challenge, IsAccepted = true };
        story.Do("Emma accepts", () => story.Evening.AskClan("Emma", answer));
        story.Click("Into battle", 5);
    }

    /// <summary>Emma joins the room of the fight, and loses her ships after some seconds.</summary>
    static void MeetEmma(OnlineStory story, DirectConnections.Client emma, double flightSeconds)
    {
        // The rival has to be in place before the flight starts, since the flight only returns
        // when the match has been flown.
        story.AddRival(emma, ClanLobbyProtocol.FightAgreed, flightSeconds);
        story.FlyMatch();
        story.LeaveMatch();
    }

    /// <summary>The last win of a tour, its prizes, and the next tour.</summary>
    public static void PlayTour(OnlineStory story)
    {
        ClanMember anna = story.Evening.AskClan("Anna", new ReadClanMembersRequest()).Members[0];
        ClanTourTimes tour = ClanTourTimes.At(story.Evening.Server.Clock.UtcMilliseconds);
        ClanTourPlayerScore score = new()
        {
            PlayerId = "Anna",
            Name = "Anna",
            ClanId = anna.ClanId,
            WinCount = 10,
            WinStreak = 0,
            MaxWinStreak = 2,
        };
        // Writes the running tour straight to the server, with ten wins for Anna and eleven for
        // her clan. The key comes from the server's clock and the clan from the server's answer,
        // so the record belongs to the current tour and to her real clan. It must be stored before
        // the screen is opened.
        story.Evening.Server.Store(
            tour.Key,
            new ClanTour
            {
                Number = tour.Number,
                ScoresByPlayer = { ["Anna"] = score },
                WinsByClan = { [anna.ClanId] = 11 },
            }
        );
        story.Open(ClanTourScreen.SceneName);
        story.Click("Play", 12);
        story.FlyMatch();
        story.LeaveMatch();
        story.Click("Play", 30);
        // Leaving needs a match in progress, hence the longer wait after the click. The question
        // that it raises is answered by the next click.
        story.Do("leave", static () => MatchFlow.Current!.AskToLeave());
        story.Click("Yes", 5);
        story.Open(ClanTourScreen.SceneName);
        story.OpenLater("1 h later", TimeSpan.FromHours(1), ClanTourScreen.SceneName);
        story.OpenLater("10 min later", TimeSpan.FromMinutes(10), ClanTourScreen.SceneName);
        story.Click("Rankings");
        // The number only names the step. Each call moves one ranking further, from the first to
        // the fourth.
        for (int ranking = 2; ranking <= 4; ranking++)
            story.Do($"ranking {ranking}", static () => ClanTourRankingsPopup.Instance.SwitchRanking(1));
        story.ReadMail();
        story.OpenLater("next tour", TimeSpan.FromHours(1), ClanTourScreen.SceneName);
    }

    /// <summary>Anna looks after her clan on a few days, and again in the next months.</summary>
    public static void LeadClan(OnlineStory story)
    {
        // Each number counts from the visit before, so the visits fall on days 1, 2, 4, 35 and
        // 105. Buttons that exist only on some of them are tried, while a plain click expects its
        // button on each visit.
        foreach (int days in (int[])[1, 1, 2, 31, 70])
        {
            story.Do($"{days} days later", () => story.Evening.Skip(TimeSpan.FromDays(days)));
            story.Open("Clan");
            // These close the result of the last clan battle, and the reward of the last month.
            story.TryClick("Back");
            story.TryClick("OK");
            ClanPoints.Earn(ClanPointSource.WeeklyQuest, 2000);
            story.TryClick("One more place");
            story.TryClick("Yes");
            story.Click("Donate");
            story.TryClick("Give");
            story.Click("Members");
            story.TryClick("Accept");
            // A refused player does not ask again.
            story.TryClick("Refuse");
            // Accepts all players who still ask, after one was accepted and one refused. It ends
            // when no such button is left.
            while (story.TryClick("Accept")) { }
            story.Click("Help");
            story.TryClick("Claim");
            story.TryClick("Ask");
            story.Do("chat", static () => ChatPopup.Show(ChatTab.Clan));
            OnlineStory.Type("Hello!");
            story.Click("Send", 30);
            story.Do("battles", ClanBattlePopup.Instance.Open);
            story.TryClick("Accept");
        }
    }

    /// <summary>Dora joins a clan of simulated players, and earns many points for it.</summary>
    public static void MakeCareer(OnlineStory story)
    {
        // This changes who sits at the screen. The requests below name their sender themselves, so
        // they must say Dora as well.
        story.PlayAs("Dora");
        int clan = story.Evening.AskClan("Dora", new SearchClanRequest { ClanName = "Zenith" }).Clans[0].Id;
        story.Evening.AskClan(
            "Dora",
            new AskToJoinClanRequest { ClanId = clan, CampaignLevel = OnlineCommunity.Level }
        );
        // An empty step that only lets a minute pass after the request to join.
        story.Do("wait", static () => { }, 60);
        ClanPass.AddPurchase("purchase");
        for (int week = 1; week <= 5; week++)
        {
            story.Do($"week {week}", () => story.Evening.Skip(TimeSpan.FromDays(7)));
            // The index into the weekly limits is also the value of the source, so the sources
            // must be numbered from 0 in the same order. The week is skipped first, so each round
            // earns in a new one.
            for (int source = 0; source < ClanRules.MaxWeeklyPointsBySource.Length; source++)
                ClanPoints.Earn((ClanPointSource)source, 5000);
            story.Open("Clan");
            story.Click("Members");
            story.Do("chat", static () => ChatPopup.Show(ChatTab.Clan));
        }
    }
}
