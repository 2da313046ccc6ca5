/*
 * Runs the client's startup requests against a test server and checks the static state that the
 * responses leave behind. A test usually writes the operator's settings, connects, triggers the
 * requests and then calls RunUntil until the awaited value appears, because responses arrive only
 * while frames run. Some tests stop and resume the server in between, to show that a request
 * without a response is sent again. Assertions follow the wait, since earlier they would see the
 * state from before the response.
 */
namespace Vantorix.Tests;

/// <summary>What the game asks the server for when it starts: settings, notices, offers and new versions.</summary>
public sealed class StartupRequestsTests : GameTest, IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so settings written by one test do
    /// not reach the server of another.
    /// </summary>
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void Skin_and_rental_ship_set_by_the_operator_are_offered_at_their_prices_until_the_last_day()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        ProtectedData.Set(Ships.GetOwnedKey(5), 1);
        // This fragment goes into both offers. With two days from today, they cover today and
        // tomorrow. In the raw string below, only double braces insert a value, so single ones
        // stay JSON.
        string days = $"\"from\": \"{server.Clock.UtcNow:yyyy-MM-dd}\", \"days\": 2";
        server.WriteSetting(
            "Offers",
            $$"""{ "skin": { "ship": 5, "skin": 2, "crystals": 33, {{days}} }, "lent": { "ship": 9, "hour": 4, "day": 40, {{days}} } }"""
        );
        server.Connect();
        StartupRequests.Instance.SendAll();
        TestServer.RunUntil(static () => ServerAnnouncements.OperatorOffers.SkinOffer != null);
        Assert.Equal(
            (5, 33, 9, 4, 40),
            (
                WeeklySkinOffer.ChooseShip(),
                WeeklySkinOffer.GetPrice(5).Crystals,
                RentedShip.OfferedShip,
                RentedShip.HourPrice,
                RentedShip.DayPrice
            )
        );
        // 40 crystals minus the price of 33 leaves 7. Once the skin is owned, ChooseShip returns
        // 0, which means that no ship is on offer.
        ProtectedData.Set(SaveKeys.Crystals, 40);
        Assert.True(WeeklySkinOffer.TryBuy(5));
        Assert.Equal(
            (true, 7, 0),
            (Skins.IsOwned(5, 2), ProtectedData.Get(SaveKeys.Crystals), WeeklySkinOffer.ChooseShip())
        );
        // Moves to the first day after the two-day period, when the rental offer must disappear
        // without a new setting.
        server.Clock.Move(TimeSpan.FromDays(2));
        TestServer.RunUntil(static () => RentedShip.OfferedShip == 0);
    }

    [Fact]
    public void Help_button_appears_only_where_the_operator_has_set_a_guide_page()
    {
        server.WriteSetting(
            "Guides",
            """[ { "place": "Clan", "page": "https://example.org/clans" }, { "place": "Level", "level": 24, "page": "https://example.org/24" } ]"""
        );
        server.Connect();
        StartupRequests.Instance.SendAll();
        TestServer.RunUntil(static () => ServerAnnouncements.GuidePages.Count == 2);
        // A guide for a level applies to exactly that level: 24 has a page, while 25 gets an empty
        // address rather than the nearest guide.
        Assert.Equal(
            ("https://example.org/24", ""),
            (
                ServerAnnouncements.GuidePages.FindUrl(GuidePlace.Level, 24),
                ServerAnnouncements.GuidePages.FindUrl(GuidePlace.Level, 25)
            )
        );
        GuideButton mark = Templates.Create("UI/RoundButton").Add<GuideButton>();
        bool IsThere(GuidePlace place)
        {
            mark.Place = place;
            // The button decides on activation whether it stays visible, so it must be switched
            // off and on again after its place changes. For a place without a guide, it is
            // inactive again right after SetActive(true).
            mark.GameObject.SetActive(false);
            mark.GameObject.SetActive(true);
            return mark.GameObject.IsActiveSelf;
        }
        Assert.Equal((true, false), (IsThere(GuidePlace.Clan), IsThere(GuidePlace.ClanBattle)));
    }

    /// <summary>The home screen may be open already, with the settings from the last run.</summary>
    [Fact]
    public void Remote_settings_of_the_operator_take_effect_in_the_same_run()
    {
        // These values play the part of the last run's settings. Each differs from the operator's
        // value below, so the assertions can only hold once the new response has been applied.
        SaveData.SetString(
            "remoteData",
            """{ "is_change_level_of_defficult_new": false, "first_win_rate_min": 1, "time_save_me_count": 20 }"""
        );
        server.WriteSetting(
            "Remote",
            """{ "is_change_level_of_defficult_new": true, "first_win_rate_min": 2, "time_save_me_count": 15 }"""
        );
        ReportServerSettings.Instance.LoadStoredValues();
        StartupRequests.ApplyRemoteSettings();
        (SessionNotices.HomeVisitCount, float[] bands) = (1, [.. PlayerSegments.Expert2TryLimits]);
        server.Connect();
        TestServer.RunUntil(static () => OperatorSettings.ReviveChoiceSeconds == 15);
        Assert.True(ServerAnnouncements.ShouldAdaptToPlayerSkill);
        Assert.Equal(2 * bands[0], PlayerSegments.Expert2TryLimits[0], 3);
    }

    /// <summary>The server may run on a friend's machine, or may still be starting on this one.</summary>
    [Fact]
    public void Settings_and_version_are_requested_again_when_the_server_comes_up_late()
    {
        server.WriteSetting("Remote", """{ "time_save_me_count": 15 }""");
        server.WriteSetting("Versions", """{ "newest": 100000 }""");
        server.Connect();
        // Connecting first gives the client an address, and stopping then leaves it without a
        // server that answers. The wait makes sure that the client has noticed this before
        // anything is requested.
        server.Stop();
        TestServer.RunUntil(static () => !ServerLink.MayAnswer);
        // Reading Instance is enough to create both objects, which then request their settings by
        // themselves.
        _ = (ReportServerSettings.Instance, StartupRequests.Instance);
        VersionCheck.CheckOnce();
        // Gives the first attempts time to run while the server is still down.
        RunFrames(10);
        server.Resume();
        TestServer.RunUntil(static () =>
            ServerAnnouncements.IsWorldBossOpen && OperatorSettings.ReviveChoiceSeconds == 15
        );
        // Every visit to the home screen does this.
        VersionCheck.CheckOnce();
        TestServer.RunUntil(static () => ConfirmPopup.HasInstance);
    }

    [Fact]
    public void Startup_request_whose_response_was_lost_is_repeated_in_the_same_run()
    {
        server.WriteSetting("Notice", """{ "text": "A new season begins!" }""");
        server.WriteSetting("Guides", """[ { "place": "Clan", "page": "https://example.org/clans" } ]""");
        // Created without a server address, it sends no requests by itself.
        StartupRequests asker = StartupRequests.Instance;
        // Lets the new object go through its first frame before there is an address, so that the
        // only request is the explicit one below.
        World.RunFrame();
        server.Connect();
        server.Stop();
        TestServer.RunUntil(static () => !ServerLink.MayAnswer);
        asker.RequestOperatorSettings();
        StartupRequests.ApplyFeatureSwitches(new() { BossMode = 0 });
        // Resuming earlier could let the first request succeed, and then no repetition would be
        // tested.
        TestServer.RunUntil(static () => !ServerLink.HasPendingResponses);
        server.Resume();
        TestServer.RunUntil(static () => ServerLink.IsUp);
        // Keeps frames running for a full retry interval after the link is up, measured in
        // unscaled time.
        for (double last = Time.UnscaledNow + ServerLink.RetrySeconds; Time.UnscaledNow < last; )
            World.RunFrame();
        TestServer.RunUntil(static () =>
            ServerAnnouncements.IsWorldBossOpen
            && ServerAnnouncements.GuidePages.Count > 0
            && ServerAnnouncements.OperatorNotice.Text != ""
        );
    }

    [Fact]
    public void Notice_of_a_newer_version_appears_on_the_home_screen_but_not_over_a_battle()
    {
        TestBattle.Begin(3);
        server.WriteSetting("Versions", """{ "newest": 100000 }""");
        server.Connect();
        VersionCheck.CheckOnce();
        // The cleared flag shows that the check has ended without a notice and is still due. Only
        // then does the absence of a popup prove anything.
        TestServer.RunUntil(static () => !ServerAnnouncements.IsUpdateChecked);
        Assert.False(ConfirmPopup.HasInstance);
        // No second CheckOnce is needed here: loading the home screen brings up the notice.
        Scenes.Load("Home");
        TestServer.RunUntil(static () => ConfirmPopup.HasInstance);
    }

    [Fact]
    public void Update_notice_never_replaces_an_open_dialog_and_is_repeated_if_the_update_is_required()
    {
        // A version below "oldest" must be updated, which selects the "update_needed" text checked
        // below.
        server.WriteSetting("Versions", """{ "newest": 100000, "oldest": 100000 }""");
        server.Connect();
        ConfirmPopup.Instance.Show("Buy it?", static () => { });
        VersionCheck.CheckOnce();
        TestServer.RunUntil(static () => !ServerAnnouncements.IsUpdateChecked);
        Assert.Equal("Buy it?", ConfirmPopup.Instance.ContentText.Value);
        // Each round is another visit to the home screen, where something else closes the notice.
        for (int visit = 0; visit < 2; visit++)
        {
            // The old popup must be gone before the next check, or the wait for HasInstance would
            // end at once on the popup from before. The second round shows that one display does
            // not use up a required notice.
            PopupManager.Instance.HideAllPopups();
            TestServer.RunUntil(static () => !ConfirmPopup.HasInstance);
            VersionCheck.CheckOnce();
            TestServer.RunUntil(static () => ConfirmPopup.HasInstance);
            Assert.Equal(Localizer.Localize("update_needed"), ConfirmPopup.Instance.ContentText.Value);
        }
    }

    [Fact]
    public void Notice_written_by_the_operator_is_shown_to_players_as_news()
    {
        server.WriteSetting("Notice", """{ "text": "A new season begins!", "page": "" }""");
        server.Connect();
        StartupRequests.ApplyFeatureSwitches(new() { OperatorNotices = 1 });
        TestServer.RunUntil(static () => ServerAnnouncements.OperatorNotice.Text != "");
        // An empty page gives link type 0. The notice counts as unread until Show is called with
        // its text.
        Assert.Equal((true, 0), (OperatorNoticePopup.HasUnreadNotice, ServerAnnouncements.OperatorNotice.LinkType));
        OperatorNoticePopup.Instance.Show(ServerAnnouncements.OperatorNotice.Text);
        Assert.False(OperatorNoticePopup.HasUnreadNotice);
    }
}
