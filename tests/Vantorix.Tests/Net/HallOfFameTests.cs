namespace Vantorix.Tests;

public class HallOfFameTests
{
    static string[] VisibleNames(Hall hall) =>
        [.. hall.places.Where(static place => place.GameObject.ActiveSelf).Select(static place => place.name.Value)];

    [Fact]
    public void Hall_of_fame_shows_the_leaders_in_order_and_a_notice_to_players_without_friends()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        server.Connect();
        Scenes.Load("HallOfTheBest");
        TestServer.RunUntil(static () => GameObject.FindFirst<Hall>() is { } hall && VisibleNames(hall).Length > 0);
        Hall hall = GameObject.FindFirst<Hall>()!;
        string[] world = VisibleNames(hall);
        Assert.Equal(hall.places.Length, world.Length);
        Assert.Equal(
            server
                .Ask<QueryLeaderboardResponse>(
                    "anna",
                    new QueryLeaderboardRequest { global = true, size = world.Length }
                )
                .records.Select(static best => best.n),
            world
        );

        hall.tabs[2].Get<EventClickButton>()!.OnClickButton.Raise();
        TestServer.RunUntil(() => !hall.loading.ActiveSelf);
        Assert.Empty(VisibleNames(hall));
        Assert.NotEqual("", hall.notice.Value);
    }

    [Theory, InlineData("NewLeaderBoard"), InlineData(UIPVPRanking.Scene)]
    public void Boards_show_a_new_name_right_after_it_was_changed_on_the_player_card(string scene)
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        SyncDataUtil.SetNameUser("Anna");
        GAMESTATE.user_id = CurrentPlayer.Id;
        server.Connect();
        Scenes.Load(scene);
        (GameObject loading, Text name) Board() =>
            GameObject.FindFirst<ManagerLeaderBoard>() is { } board ? (board.loading, board.ownRow.txtName)
            : GameObject.FindFirst<UIPVPRanking>() is { } ranking ? (ranking.loading, ranking.ownRow.txtName)
            : default;
        TestServer.RunUntil(() => Board() is { loading.ActiveSelf: false, name.Value: "Anna" });
        ProfileBehaviour.Visit(GAMESTATE.user_id);
        UIInputName.Instance.Show(null);
        TestServer.RunUntil(static () => UIInputName.Instance.IsShowed);
        UIInputName.Instance.inputName.Value = "Berta";
        UIInputName.Instance.ClickCreate();
        TestServer.RunUntil(static () => PopupManager.Instance.popupStacks is [UIPlayerCard]);
        UIPlayerCard.Instance.Hide();
        TestServer.RunUntil(() => Board().name.Value == "Berta");
    }

    /// <summary>The player has switched to another tab in the meantime, and back.</summary>
    [
        Theory,
        InlineData("NewLeaderBoard", true),
        InlineData("NewLeaderBoard", false),
        InlineData(UIPVPRanking.Scene, true),
        InlineData(UIPVPRanking.Scene, false)
    ]
    public void Late_or_lost_response_to_an_earlier_request_does_not_reset_the_scroll_position(
        string scene,
        bool isLost
    )
    {
        using TestServer server = new();
        using NetworkProxy line = new(server.Address);
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        ServerLink.Open(line.Address);
        Scenes.Load(scene);
        TestServer.Run(0.5f);
        GAMESTATE.Us.idCountry = "us";
        (HangarTab[] tabs, GameObject loading, Text notice, ScrollRect rows) =
            GameObject.FindFirst<ManagerLeaderBoard>() is { } board
                ? (board.tabs, board.loading, board.txtNotice, board.list.recyclableScrollRect)
            : GameObject.FindFirst<UIPVPRanking>() is { } ranking
                ? (ranking.tabs, ranking.loading, ranking.txtNotice, ranking.list.recyclableScrollRect)
            : default;
        line.HoldNext();
        tabs[1].button.Click();
        TestServer.RunUntil(() => line.IsHolding);
        tabs[0].button.Click();
        tabs[1].button.Click();
        TestServer.RunUntil(() => !loading.ActiveSelf);
        rows.NormalizedPosition = new(0, 0.5f);
        if (isLost)
            ServerLink.Close();
        else
            line.ReleaseResponse();
        TestServer.Run(0.5f);
        Assert.Equal(0.5f, rows.NormalizedPosition.Y, 0.01f);
        Assert.DoesNotContain(notice.Value, new[] { "msg_check_internet", Localizer.Localize("msg_check_internet") });
    }
}
