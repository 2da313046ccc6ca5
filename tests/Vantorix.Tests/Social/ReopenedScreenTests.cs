/*
 * Checks that screens and popups leave nothing behind when they are opened repeatedly. The
 * constructor logs a named player with a clan in to a simulated server, since the social screens
 * and popups visited here build on that state. The tests then open the same things more than once
 * and compare a measure between rounds: the number of event subscribers, the sizes of the boxes in
 * a popup, or the requests sent in a fixed time. Time passes only through the Run calls, so each
 * opening or closing needs one before its effect can be measured.
 */
namespace Vantorix.Tests;

/// <summary>Screens must behave the same however often they have been opened before.</summary>
public sealed class ReopenedScreenTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public ReopenedScreenTests()
    {
        TestProfile.Begin(server: server);
        TypicalPlayers.SetUpPlayer(40);
        ProgressStore.SetPlayerName("Anna");
        SaveData.SetInt(MatchHub.WelcomeKey, 1);
        server.CreateClan();
        // Login finishes some frames after the connection, so the tests must not start before it
        // has.
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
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
        // The first round is the baseline. Subscribers that are made once and stay for good are in
        // both counts, so the arrays differ only if a visit adds or loses some.
        int[] before = VisitAll();
        Assert.Equal(before, VisitAll());

        int[] VisitAll()
        {
            foreach (string scene in (string[])["Clan", "LeaderboardList", MatchHub.Scene])
            {
                Scenes.Load(scene);
                TestServer.Run(0.5f);
            }
            foreach (Action open in popups)
            {
                open();
                TestServer.Run(0.5f);
                // Closing takes time as well, so the counts are read only after another half
                // second.
                PopupManager.Instance.HideAllPopups();
                TestServer.Run(0.5f);
            }
            SocialConnection connection = SocialConnection.Instance;
            return
            [
                connection.FriendActivity.Count,
                connection.FollowedPlayersChanged.Count,
                connection.InvitationEnded.Count,
                PublicChat.Global.Changed.Count,
                PublicChat.Clan.Changed.Count,
                PublicChat.MessageLost.Count,
                OwnClanBattle.Changed.Count,
            ];
        }
    }

    /// <summary>
    /// A closing popup is reused if it is opened again. Rows and sizes from before must not be added to the new ones.
    /// </summary>
    [Fact]
    public void Popup_that_is_opened_again_while_it_closes_looks_the_same()
    {
        // The mail needs one amount for each attachment: 13 items with 5 of each.
        MailItem[] attachments = [.. Enumerable.Repeat(MailItem.Gold, 13)];
        MailMessage mail = new() { Items = attachments, ItemAmounts = [.. attachments.Select(static _ => 5)] };
        Action[] popups =
        [
            static () => MatchTodayPopup.Instance.Show(),
            static () => EventListPopup.Instance.Show(),
            static () => EvolveRankPopup.Instance.Show(ship: 1),
            () => MailPopup.Instance.Show(mail, static () => { }),
            static () => NewsCardPopup.Instance.ShowCard(new()),
            static () => ChooseEmblemPopup.Instance.Show(0, ("", ""), static _ => { }),
            static () => FriendsAtLevelPopup.Instance.Show([new()]),
            static () => BossRushCraftPopup.Instance.Show(slot: 0),
        ];
        List<string> changedPopups = [];
        Scenes.Load("Home");
        TestServer.Run(1);
        foreach (Action open in popups)
        {
            // Clears away the popup of the previous round, so that the last open popup below is
            // the one just opened.
            PopupManager.Instance.HideAllPopups();
            TestServer.Run(0.5f);
            open();
            TestServer.Run(0.5f);
            BasePopup popup = PopupManager.Instance.OpenPopups[^1];
            Vector2[] before = GetSizes(popup);
            // A single frame is too short for the popup to finish closing, so the next call meets
            // it halfway. Assert.Same then proves that this object was reused; otherwise the sizes
            // of two different popups would be compared.
            popup.Hide(null);
            World.RunFrame();
            open();
            TestServer.Run(0.5f);
            Assert.Same(popup, PopupManager.Instance.OpenPopups[^1]);
            if (!before.SequenceEqual(GetSizes(popup)))
                changedPopups.Add(popup.GameObject.Name);
        }
        Assert.Empty(changedPopups);

        // Takes the boxes anywhere below the popup. A leftover row makes the list longer, and a
        // size that was added twice changes an entry.
        static Vector2[] GetSizes(BasePopup popup) =>
            [
                .. GameObject
                    .FindAll<UIRect>()
                    .Where(box => box.Transform.IsPartOf(popup.Transform))
                    .Select(static box => box.SizeDelta),
            ];
    }

    /// <summary>
    /// Most screens check for news every few seconds. A timer that is started with each response would double the
    /// number of requests again and again.
    /// </summary>
    [Theory]
    [InlineData("Clan")]
    [InlineData("ClanBoss")]
    [InlineData(ClanTourScreen.SceneName)]
    [InlineData(MatchHub.Scene)]
    public void Open_screen_sends_a_steady_number_of_requests(string scene)
    {
        const int MaxRequests = 5;

        DevPanel.Open();
        Scenes.Load(scene);
        TestServer.Run(1);
        // If each reload left one more timer running, four would be active when the counting
        // starts.
        for (int change = 0; change < 3; change++)
        {
            ClanScreen.ReloadIfOpen();
            TestServer.Run(1);
        }
        List<string> requests = [];
        // Listening starts only now, so the burst of requests from loading and reloading does not
        // count.
        Log.Written += AddRequest;
        TestServer.RunSteadily(30);
        Log.Written -= AddRequest;
        // Assert.All passes on an empty list, so a screen that sends nothing would otherwise
        // succeed.
        Assert.NotEmpty(requests);
        Assert.All(
            requests.CountBy(static name => name),
            static request => Assert.InRange(request.Value, 1, MaxRequests)
        );

        // Keeps the word after the prefix: "[RR] Request Ranking 20" is counted as "Ranking".
        // Other log lines are ignored.
        void AddRequest(LogKind kind, string text)
        {
            const string Start = "[RR] Request ";
            if (text.StartsWith(Start, StringComparison.Ordinal))
                requests.Add(text[Start.Length..].Split(' ')[0]);
        }
    }
}
