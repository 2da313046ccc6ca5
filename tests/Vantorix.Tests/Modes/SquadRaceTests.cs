/*
 * Checks squad races from entry by number to the rematch. The first tests fly a race locally with
 * the helpers of TestRace, while the later ones connect to a TestServer and work through the same
 * popups and lobby that players use. There, another player is played by AskClan, which sends a
 * request under a different id. Because answers arrive some frames later, these tests wait with
 * RunUntil for a visible state, such as a member count of "2/4", before they go on.
 */
using static Vantorix.Tests.TestRace;

namespace Vantorix.Tests;

/// <summary>Survival races that several friends enter as a squad.</summary>
public class SquadRaceTests : GameTest
{
    /// <summary>
    /// xUnit creates a new instance for every test and every row of a theory, so each one starts
    /// with a freshly set up player.
    /// </summary>
    public SquadRaceTests() => TypicalPlayers.SetUpPlayer(40);

    /// <summary>While the player is flying, the names must not cover any enemies.</summary>
    [Fact]
    public void Names_of_the_squad_are_above_the_enemies_only_while_the_player_watches()
    {
        Fly(SurvivalRaceKind.SurvivalSquad);
        SurvivalHud panel = GameObject.FindFirst<SurvivalHud>()!;
        // Reads the layer anew at each call, because the same canvas has to change its layer
        // between the two checks.
        bool IsAboveEnemies() =>
            SortingLayers.IndexOf(panel.SquadList.GetInParent<Canvas>()!.SortingLayer)
            > SortingLayers.IndexOf("Enemies");
        Assert.False(IsAboveEnemies());
        SurvivalRace.Current!.LoseShip();
        Run(1);
        Assert.True(panel.WatchingNotice.IsActiveSelf && IsAboveEnemies());
    }

    /// <summary>
    /// The place that the squad reaches counts for all members. Without a squad, there is nothing to wait for.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_a_minute_offline_the_player_stays_in_the_race_only_while_a_squad_member_flies(bool hasMate)
    {
        Fly(SurvivalRaceKind.SurvivalSquad);
        SurvivalRace race = SurvivalRace.Current!;
        // The shared SquadId is what makes this racer a mate. Without it, "mate" would be just
        // another opponent.
        if (hasMate)
            race.State.Racers.Add(new() { PlayerId = "mate", SquadId = race.Me!.SquadId });
        const int Minute = 60;
        // Lets a minute pass on the race's clock in one step, so that the test need not run that
        // long.
        race.Clock.IgnoreStandstill(-Minute);
        Run(1);
        // With a mate, the player counts as defeated but sees no popup, since the squad flies on.
        // Alone, the popup appears instead and IsDefeated stays false.
        Assert.Equal((hasMate, !hasMate), (race.IsDefeated, ConfirmPopup.HasInstance && ConfirmPopup.Instance.IsShown));
    }

    [Fact]
    public void Input_field_for_the_squad_number_is_focused_again_after_a_wrong_number()
    {
        using TestServer server = new();
        ProgressStore.SetPlayerName("Player");
        server.Connect();
        SquadEntryPopup window = SquadEntryPopup.Instance;
        window.Show(SquadEntry.Join, isMasterLeague: false);
        MatchSetupTests.EnterInvalidCode(window.SquadNumberInput, "survival_squad_not_found");
        Assert.True(window.IsShown);
    }

    [Fact]
    public void Squad_can_start_its_race_after_a_failed_attempt()
    {
        using TestServer server = new();
        server.Connect();
        // The number is 0 because a new squad has none yet. The one it receives is read from the
        // lobby's label below, and Berta needs it to join.
        SquadLobbyScreen.EnterSquad(SquadEntry.Create, 0, SurvivalPrice.Free, isMasterLeague: false, static () => { });
        TestServer.RunUntil(static () => GameObject.FindFirst<SquadLobbyScreen>() is { MemberCountText.Value: "1/4" });
        SquadLobbyScreen lobby = GameObject.FindFirst<SquadLobbyScreen>()!;
        int squad = int.Parse(lobby.SquadNumberText.Value);
        server.AskClan("berta", new JoinSquadRequest { Name = "Berta", SquadId = squad });
        TestServer.RunUntil(() => lobby.MemberCountText.Value == "2/4");
        // The connection is cut before the click, so this start must fail, and the popup is the
        // sign that it did. The second click then shows that the lobby has not remained stuck in
        // the first attempt.
        ServerLink.Close();
        lobby.StartButton.Click();
        TestServer.RunUntil(static () => ConfirmPopup.HasInstance);
        ConfirmPopup.Instance.Hide();
        server.Connect();
        lobby.StartButton.Click();
        TestServer.RunUntil(static () => Scenes.ActiveName == SurvivalRace.WaitingRoomScene);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Again_after_a_squad_race_brings_the_same_players_into_the_same_league(bool isMasterLeague)
    {
        const int Squad = 4711;
        using TestServer server = new();
        ProgressStore.SetPlayerName("Player");
        server.Connect();
        // Opens the race directly with a squad number, as no flown battle is needed for the
        // rematch. League and number have to be taken from here by the result screen, which is
        // given neither.
        SurvivalRace.OpenWaitingRoom(
            new()
            {
                OwnId = "me",
                Race = new() { WavesJson = SurvivalRace.CreateLevelData() },
            },
            SurvivalPrice.Free,
            isMasterLeague,
            Squad
        );
        new GameObject("Result").Add<SurvivalResultScreen>().ClickRematch();
        TestServer.Run(0.5f);
        SquadEntryPopup.Instance.PayRow.FreeButton.Click();
        TestServer.RunUntil(static () => GameObject.FindFirst<SquadLobbyScreen>() is { MemberCountText.Value: "1/4" });
        // Berta also asks to create the squad, just as her own rematch button would. The count of
        // "2/4" proves that the second request for the same number joins the existing squad
        // instead of failing or opening another.
        server.AskClan("berta", new CreateSquadRequest { Name = "Berta", SquadId = Squad });
        SquadLobbyScreen lobby = GameObject.FindFirst<SquadLobbyScreen>()!;
        TestServer.RunUntil(() => lobby.MemberCountText.Value == "2/4");
        lobby.StartButton.Click();
        // Current can still be null while the race is being set up. The comparison with true turns
        // that into "not yet".
        TestServer.RunUntil(static () =>
            SurvivalRace.Current?.State.Racers.Exists(static racer => racer.Name == "Berta") == true
        );
        Assert.Equal(isMasterLeague, SurvivalRace.Current!.IsInMasterLeague);
    }
}
