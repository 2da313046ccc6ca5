/*
 * Drives the hall of fame and the two leaderboard scenes against a test server, and checks the
 * names, places and notices that they show. OpenLeaderboard puts the differing screen types behind
 * one record, so that the same steps can run on both scenes. Each test creates its own server,
 * prepares the profile or connection before it loads a scene, and then alternates between a click
 * or a changed value and a wait for the screen to catch up. Only then does it assert.
 */
namespace Vantorix.Tests;

/// <summary>The hall of fame, and the two leaderboards that list many more players.</summary>
public class HallOfFameTests : GameTest
{
    /// <summary>What the leaderboards of the campaign and of matches have in common.</summary>
    sealed record Leaderboard(
        HangarTab[] Tabs,
        ScrollRect Rows,
        Text OwnName,
        Text Notice,
        GameObject LoadingIndicator
    );

    /// <summary>
    /// The campaign screen is looked up first, and the match screen is taken for granted if it is
    /// missing. A scene with neither ends in a null reference.
    /// </summary>
    static Leaderboard OpenLeaderboard(string scene)
    {
        Scenes.Load(scene);
        TestServer.Run(0.5f);
        if (GameObject.FindFirst<LeaderboardListScreen>() is { } campaign)
            return new(
                campaign.Tabs,
                campaign.List.ScrollView,
                campaign.OwnRow.NameText,
                campaign.NoticeText,
                campaign.LoadingIndicator
            );
        MatchRankingScreen matches = GameObject.FindFirst<MatchRankingScreen>()!;
        return new(
            matches.BoardTabs,
            matches.RankingList.ScrollView,
            matches.OwnRow.NameText,
            matches.NoticeText,
            matches.LoadingNotice
        );
    }

    /// <summary>
    /// Inactive places are left out and the order of Places is kept, so the length is the number of
    /// filled places and an index is a place minus one.
    /// </summary>
    static string[] VisibleNames(HallOfFameScreen hall) =>
        [
            .. hall
                .Places.Where(static place => place.GameObject.IsActiveSelf)
                .Select(static place => place.NameText.Value),
        ];

    [Fact]
    public void Hall_of_fame_shows_the_leaders_in_order_and_a_notice_to_players_without_friends()
    {
        using TestServer server = new();
        server.Connect();
        Scenes.Load("HallOfFame");
        // The screen may not exist in the first frames, so the condition looks for it before it
        // reads the names.
        TestServer.RunUntil(static () =>
            GameObject.FindFirst<HallOfFameScreen>() is { } hall && VisibleNames(hall).Length > 0
        );
        HallOfFameScreen hall = GameObject.FindFirst<HallOfFameScreen>()!;
        string[] world = VisibleNames(hall);
        // All places must be filled. RowCount below is taken from the visible names, so a list
        // that is too short would otherwise agree with an equally short response.
        Assert.Equal(hall.Places.Length, world.Length);
        Assert.Equal(
            server
                .Ask<ReadLeaderboardResponse>(
                    "anna",
                    new ReadLeaderboardRequest { IsForAllCountries = true, RowCount = world.Length }
                )
                .Rows.Select(static best => best.Name),
            world
        );

        // The player follows nobody here, so this tab has to end up empty once loading is over,
        // with a notice in place of the names.
        hall.Tabs[2].Get<WorldButton>()!.Clicked.Raise();
        TestServer.RunUntil(() => !hall.LoadingIndicator.IsActiveSelf);
        Assert.Empty(VisibleNames(hall));
        Assert.NotEqual("", hall.NoticeText.Value);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(GameNumbers.CampaignLevelCount)]
    public void Hall_of_fame_names_the_place_on_which_the_player_stands_among_friends(int level)
    {
        using TestServer server = new();
        TestProfile.Begin(server: server);
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        ProgressStore.SetPlayerName("Anna");
        PlayerSession.PlayerId = CurrentPlayer.PlayerId;
        // Follow goes through the social connection, so the login has to be complete first.
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        SocialConnection.Instance.Follow(Vantorix.Server.SimulatedPlayer.CreateId(5), static _ => { });
        Scenes.Load("HallOfFame");
        TestServer.Run(1);
        HallOfFameScreen hall = GameObject.FindFirst<HallOfFameScreen>()!;
        hall.Tabs[2].Get<WorldButton>()!.Clicked.Raise();
        // Two rows are the followed player and Anna herself. Waiting for both keeps the names of
        // the tab that was open before from being counted.
        TestServer.RunUntil(() => VisibleNames(hall).Length == 2);
        // The expected place comes from the order shown, so the test need not know on which side
        // of the other player a level puts Anna. If she is listed second, the index is 1 and the
        // place 2.
        int place = 1 + Array.IndexOf(VisibleNames(hall), "Anna");
        Assert.Equal(Localizer.Localize("hall_of_fame_place", place), hall.OwnPlaceText.Value);
    }

    [Theory, InlineData("LeaderboardList"), InlineData(MatchRankingScreen.Scene)]
    public void Boards_show_a_new_name_right_after_it_was_changed_on_the_player_card(string scene)
    {
        using TestServer server = new();
        ProgressStore.SetPlayerName("Anna");
        PlayerSession.PlayerId = CurrentPlayer.PlayerId;
        server.Connect();
        Leaderboard board = OpenLeaderboard(scene);
        // The old name has to be on the board before the change. The final wait then needs an
        // update of this open board, not just its first load.
        TestServer.RunUntil(() => board is { LoadingIndicator.IsActiveSelf: false, OwnName.Value: "Anna" });
        PlayerCardLoader.OpenCard(PlayerSession.PlayerId);
        PlayerNamePopup.Instance.Show(null);
        TestServer.RunUntil(static () => PlayerNamePopup.Instance.IsShown);
        PlayerNamePopup.Instance.NameInput.Value = "Berta";
        PlayerNamePopup.Instance.ClickConfirm();
        // The pattern demands exactly one open popup, the card, so the name popup has closed by
        // the time the card is hidden.
        TestServer.RunUntil(static () => PopupManager.Instance.OpenPopups is [PlayerCardPopup]);
        PlayerCardPopup.Instance.Hide();
        TestServer.RunUntil(() => board.OwnName.Value == "Berta");
    }

    /// <summary>The player has switched to another tab in the meantime, and possibly back.</summary>
    [
        Theory,
        InlineData("LeaderboardList", true, true),
        InlineData("LeaderboardList", true, false),
        InlineData("LeaderboardList", false, false),
        InlineData(MatchRankingScreen.Scene, true, true),
        InlineData(MatchRankingScreen.Scene, true, false),
        InlineData(MatchRankingScreen.Scene, false, false)
    ]
    public void Late_or_lost_response_to_an_earlier_request_does_not_change_the_open_tab(
        string scene,
        bool returnsToTab,
        bool isLost
    )
    {
        using TestServer server = new();
        using NetworkProxy line = new(server.Address);
        ServerLink.Open(line.Address);
        Leaderboard board = OpenLeaderboard(scene);
        PlayerSession.OwnProfile.CountryCode = "us";
        // The hold is set before the click, so that it catches what the second tab asks for.
        // Waiting for IsHolding makes sure that this request is under way before the tab changes.
        line.HoldNext();
        board.Tabs[1].Button.Click();
        TestServer.RunUntil(() => line.IsHolding);
        // When the player also goes back, the held response belongs to the same tab that is open
        // again. Comparing tabs would not be enough to tell that it is outdated.
        board.Tabs[0].Button.Click();
        if (returnsToTab)
            board.Tabs[1].Button.Click();
        TestServer.RunUntil(() => !board.LoadingIndicator.IsActiveSelf);
        // A list that is filled again starts at its top.
        board.Rows.ScrollPosition = new(0, 0.5f);
        // The held request ends in one of two ways, by failing with its connection or by being
        // answered late. Neither may touch the rows or the notice.
        if (isLost)
            ServerLink.Close();
        else
            line.ReleaseResponse();
        TestServer.Run(0.5f);
        Assert.Equal(0.5f, board.Rows.ScrollPosition.Y, 0.01f);
        // The notice could hold the key itself or its translation, so both are ruled out.
        Assert.DoesNotContain(
            board.Notice.Value,
            new[] { "msg_check_internet", Localizer.Localize("msg_check_internet") }
        );
    }
}
