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
}
