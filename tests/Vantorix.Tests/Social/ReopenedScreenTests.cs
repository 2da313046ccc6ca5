namespace Vantorix.Tests;

/// <summary>Screens must behave the same however often they have been opened before.</summary>
public sealed class ReopenedScreenTests : IDisposable
{
    readonly TestServer server = new();

    public ReopenedScreenTests()
    {
        TestProfile.Begin(server: server);
        TypicalPlayers.SetUpPlayer(40);
        ProgressStore.SetPlayerName("Anna");
        SaveData.SetInt(MatchHub.WelcomeKey, 1);
        bool hasClan = false;
        ClanRequests.Send(new CreateClanRequest { Clan = new() { Name = "Comets" } }, _ => hasClan = true);
        TestServer.RunUntil(() => hasClan && SocialConnection.Instance.IsLoggedIn);
        OwnClan.Store("Comets", 0);
    }

    public void Dispose() => server.Dispose();

    [Fact]
    public void Closed_screens_do_not_stay_subscribed_to_news()
    {
        Action[] popups =
        [
            static () => ChatPopup.Show(ChatTab.World),
            static () => ChatPopup.Show(ChatTab.Clan),
            static () => MatchInvitePopup.Show(new PlayerInfo("bert", "Bert", 1)),
            static () => MatchSetupPopup.Open(withFriends: true),
            static () => PopupManager.Instance.ShowPlayerCard(new PlayerProfile { Id = "bert" }, null, false),
            static () => ClanBattlePopup.Instance.Open(),
        ];
        int[] before = VisitAll();
        Assert.Equal(before, VisitAll());

        int[] VisitAll()
        {
            foreach (string scene in (string[])["ClanHome", "NewLeaderBoard", MatchHub.Scene])
            {
                Scenes.Load(scene);
                TestServer.Run(0.5f);
            }
            foreach (Action open in popups)
            {
                open();
                TestServer.Run(0.5f);
                PopupManager.Instance.HideAllPopups();
                TestServer.Run(0.5f);
            }
            SocialConnection connection = SocialConnection.Instance;
            return
            [
                connection.FriendActivity.Count,
                connection.FollowedPlayersChanged.Count,
                connection.InvitationEnded.Count,
                PublicChat.World.Changed.Count,
                PublicChat.Clan.Changed.Count,
                PublicChat.MessageLost.Count,
                OwnClanBattle.Changed.Count,
            ];
        }
    }

    /// <summary>
    /// Most screens check for news every few seconds. A timer that is started with each response would double the
    /// number of requests again and again.
    /// </summary>
    [Theory]
    [InlineData("ClanHome")]
    [InlineData("BossClan")]
    [InlineData(ClanTourScreen.SceneName)]
    [InlineData(MatchHub.Scene)]
    public void Open_screen_sends_a_steady_number_of_requests(string scene)
    {
        DevPanel.Open();
        Scenes.Load(scene);
        TestServer.Run(1);
        for (int change = 0; change < 3; change++)
        {
            ClanScreen.ReloadIfOpen();
            TestServer.Run(1);
        }
        List<string> requests = [];
        Log.Written += AddRequest;
        TestServer.Run(30);
        Log.Written -= AddRequest;
        Assert.True(requests.Count <= 12, string.Join('\n', requests));

        void AddRequest(LogKind kind, string text)
        {
            if (text.StartsWith("[RR] Request", StringComparison.Ordinal))
                requests.Add(text);
        }
    }
}
