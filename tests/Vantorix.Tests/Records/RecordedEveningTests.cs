using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>Compares what happens in matches, races and fights against shared bosses with a record.</summary>
[Trait("Category", "Recorded")]
public sealed class RecordedEveningTests
{
    static readonly MatchTerms[] SearchedMatches =
    [
        new(MatchKind.PvP1vs1, Stake: 1000),
        new(MatchKind.PvP1vs3),
        new(MatchKind.PvP2vs2, Stake: 2, StakeCurrency.Crystal),
        new(MatchKind.PvP1vs1Super),
        new(MatchKind.PvP1vs1Random),
        new(MatchKind.PvP1vs1Champion),
        new(MatchKind.PvP1vs1ClanTour, Stake: 2000),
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
            ("Tournament", static story => PlayBattle(story, "Tournament", "Fight!")),
            ("Clan boss", static story => PlayBattle(story, "ClanBoss", "Fight")),
            ("World boss", static story => PlayBattle(story, "WorldBoss", "Fight")),
            ("Clan battle", PlayClanBattle),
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

    static void FlyMatch(OnlineStory story) => story.Fly(static () => MatchFlow.Current?.Outcome != null);

    static void LeaveMatch(OnlineStory story)
    {
        story.Click("Back", 5);
        ReadHistory(story);
    }

    static void ReadHistory(OnlineStory story) =>
        story.Do(
            "history",
            static () => MatchHistoryPopup.RequestAndShow(new() { Id = CurrentPlayer.Id, Name = "Anna" })
        );

    static void PlaySearchedMatch(OnlineStory story, MatchTerms terms)
    {
        story.Do("search", () => MatchFlow.SearchOpponents(terms), 12);
        FlyMatch(story);
        LeaveMatch(story);
        story.OpenLater(MatchHub.Scene);
    }

    static void PlayArenaRun(OnlineStory story)
    {
        story.Open("Arena");
        story.Click("Join");
        for (int match = 0; match < 2; match++)
        {
            story.Click("Fly!", 12);
            FlyMatch(story);
            LeaveMatch(story);
            story.Open("Arena");
        }
        story.Click("End this run");
        story.Click("Yes", 5);
        story.OpenLater("Arena");
    }

    static void PlayRace(OnlineStory story, SurvivalRaceKind kind)
    {
        story.Do("join", () => SurvivalRace.Join(kind, SurvivalPrice.Free), 30);
        story.Fly(static () => SurvivalRace.Current is not { Result: null });
        story.Click("Back", 5);
        ReadHistory(story);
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
        string room = berta
            .TakeMessages()
            .Select(static text => JsonSerializer.Deserialize<MatchInvitationMessage>(text)!)
            .Last(static message => message.Code == SocialProtocol.InvitationAccepted)
            .RoomName;
        story.Rival = new(
            story.Evening.Connections.ConnectAs(RoomProtocol.Path, "Berta"),
            secondsPerWave: 12,
            flightSeconds: 40
        )
        {
            WantsRematch = true,
        };
        story.Rival.Join(room, "Berta");
        FlyMatch(story);
        story.Click("Again!", 12);
        story.Do("Berta leaves", story.Rival.Leave, 8);
        LeaveMatch(story);
        // The code is random.
        for (int i = 0; i < story.Lines.Count; i++)
            story.Lines[i] = story.Lines[i].Replace(room, "CODE");
    }

    static void LoseConnection(OnlineStory story)
    {
        story.Do("search", static () => MatchFlow.SearchOpponents(new(MatchKind.PvP1vs1, Stake: 1000)), 20);
        story.Do("connection lost", () => story.Evening.Connections.IsNetworkUp = false, 10);
        story.Do("connection back", () => story.Evening.Connections.IsNetworkUp = true, 10);
        story.Do("connection lost", () => story.Evening.Connections.IsNetworkUp = false, 60);
        story.Do("connection back", () => story.Evening.Connections.IsNetworkUp = true, 10);
        ReadHistory(story);
    }

    static void PlayBattle(OnlineStory story, string scene, string button)
    {
        story.Open(scene);
        for (int battle = 0; battle < 2; battle++)
        {
            story.Click(button, 5);
            if (PopupManager.Instance.OpenPopups.LastOrDefault() is LoadoutPopup loadout)
                story.Do("start", () => loadout.StartButton.Click(), 10);
            story.Fly(static () => BattleManager.HasInstance && BattleManager.HasEnded);
            story.Open(scene);
        }
        story.OpenLater("half an hour later", TimeSpan.FromMinutes(30), scene);
        story.OpenLater(scene);
    }

    static void PlayClanBattle(OnlineStory story)
    {
        story.Open("Clan");
        story.Click("Clan battle", 5);
        story.Click("Accept", 5);
        story.Click("Into battle", 5);
        for (int fight = 0; fight < 2; fight++)
        {
            story.Click("Fight!", 20);
            FlyMatch(story);
            LeaveMatch(story);
            story.Open("ClanBattle");
        }
        story.OpenLater("Clan");
    }
}
