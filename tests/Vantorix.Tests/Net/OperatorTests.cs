using System.Text.RegularExpressions;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Tests what the operator of a server can set up and do for its players.</summary>
public class OperatorTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    static string MailIdsOf(TestServer server) =>
        string.Join(
            ' ',
            server.AskClan("anna", new ReadBroadcastsRequest()).Messages.Select(static letter => letter.Id).Order()
        );

    static T GetSettings<T>(TestServer server)
        where T : class, new() => server.Get<SettingsFiles>().Get<T>();

    /// <summary>
    /// Mistakes in settings files: the file, its text, the line that the log must name, and what must still hold.
    /// </summary>
    static readonly (string File, string Text, int Line, Func<TestServer, bool> Holds)[] SettingsMistakes =
    [
        (
            "Control",
            "{\n \"isEvent\": 0,\n \"isEvents\": 0 }",
            3,
            static server => server.Ask<ReadMiniEventsResponse>("anna", new ReadMiniEventsRequest()).Events!.Count == 0
        ),
        (
            "Control",
            "{ \"isEvent\": \"no\" }",
            1,
            static server => server.Ask<ReadMiniEventsResponse>("anna", new ReadMiniEventsRequest()).Events!.Count > 0
        ),
        (
            "Mail",
            "[\n { \"id\": \"a\", \"title\": \"A\", \"text\": \"A\" },\n { \"id\": \"b\", \"title\": \"B\", \"text\": \"B\", \"goods\": { \"GOLD\": -5 } } ]",
            3,
            static server => MailIdsOf(server) is "a welcome"
        ),
        ("Mail", "[\n { \"id\": \"a\"", 2, static server => MailIdsOf(server) is "welcome"),
        (
            "Mail",
            "[ { \"id\": \"a\", \"title\": \"A\", \"text\": \"A\" },\n { \"id\": \"a\", \"title\": \"B\", \"text\": \"B\" } ]",
            2,
            static server => MailIdsOf(server) is "a welcome"
        ),
        (
            "Notice",
            "{ \"text\": \"Come!\",\n\n \"page\": \"file:///etc/passwd\" }",
            3,
            static server =>
                server.Ask<ReadOperatorNoticeResponse>("anna", new ReadOperatorNoticeRequest()).Notice
                    is { Text: "Come!", Url: "", LinkType: 0 }
        ),
        (
            "Versions",
            "{ \"newest\": 100.5, \"oldest\": 100,\n \"message\": 7 }",
            2,
            static server =>
                !server.Ask<CheckVersionResponse>("anna", new CheckVersionRequest { GameVersion = 100 }).ShouldUpdate
        ),
        (
            "Offers",
            "{ \"skin\": { \"ship\": 5, \"skin\": 2, \"from\": \"2026-12-24\" },\n \"sale\": { \"kind\": \"crystals\", \"from\": \"2026-13-01\" } }",
            2,
            static server => GetSettings<OperatorOffers>(server) is { SkinOffer.Ship: 5, BigSale: null }
        ),
        (
            "Offers",
            "{ \"skin\": { \"ship\": 5, \"skin\": 2, \"from\": \"2026-12-24\" },\n \"lent\": { \"ship\": 9, \"from\": \"2026-12-24\", \"countries\": [ \"Germany\" ] } }",
            2,
            static server => GetSettings<OperatorOffers>(server) is { SkinOffer.Ship: 5, ShipRental: null }
        ),
        (
            "Offers",
            "{ \"skin\": { \"ship\": 5, \"skin\": 2, \"from\": \"2026-12-24\" },\n \"lent\": { \"ship\": 11, \"from\": \"2026-12-24\" } }",
            2,
            static server => GetSettings<OperatorOffers>(server) is { SkinOffer.Ship: 5, ShipRental: null }
        ),
        (
            "ProfileLog",
            "{ \"limit\": 77,\n \"shipDmgMul\": [1, -2] }",
            2,
            static server => GetSettings<PlayerRules>(server) is { MaxPendingChanges: 77, DamageFactorsByShip: [] }
        ),
        (
            "Remote",
            "{ \"cooldown_video_bonus_gold\": 7,\n \"time_save_me_count\": 500 }",
            2,
            static server =>
                GetSettings<ChangedSettings>(server).Keys.Single() == RemoteSettingKey.cooldown_video_bonus_gold
        ),
        (
            "Remote",
            "{ \"cooldown_video_bonus_gold\": 7,\n \"time_countdowm_energy\": \"60\" }",
            2,
            static server =>
                GetSettings<ChangedSettings>(server).Keys.Single() == RemoteSettingKey.cooldown_video_bonus_gold
        ),
        (
            "Remote",
            "{ \"cooldown_video_bonus_gold\": 7, \"data_config_level_of_defficult\": { \"PackData\": [ { \"data\": [\n { \"hpBoss\": -20 } ] } ] } }",
            2,
            static server =>
                GetSettings<ChangedSettings>(server).ContainsKey(RemoteSettingKey.cooldown_video_bonus_gold)
        ),
        (
            "Guides",
            "[ { \"place\": \"Endless\", \"page\": \"https://example.org/\" },\n { \"place\": \"Clan\", \"page\": \"file:///etc/passwd\" } ]",
            2,
            static server => GetSettings<GuidePages>(server) is [{ Place: GuidePlace.Endless }]
        ),
        (
            "GiftCodes",
            "{ \"SUN\": { \"title\": \"Sun\", \"goods\": { \"GOLD\": 5 } },\n \"MOON\": { \"title\": \"Moon\", \"goods\": { \"GOLDD\": 5 } } }",
            2,
            static server =>
                server.Ask<RedeemGiftCodeResponse>("anna", new RedeemGiftCodeRequest { Code = "sun" }).Gift != null
        ),
        (
            "GiftCodes",
            "{ \"SUN\": { \"title\": \"Sun\", \"goods\": { \"GOLD\": 5 } },\n \"MOON\": { \"title\": \"Moon\", \"goods\": { \"DAILY_QUEST_POINT\": 5 } } }",
            2,
            static server =>
                server.Ask<RedeemGiftCodeResponse>("anna", new RedeemGiftCodeRequest { Code = "sun" }).Gift != null
        ),
        (
            "GiftCodes",
            "{ \"DAWN\": { \"title\": \"Dawn\", \"goods\": { \"GOLD\": 5 } },\n \"Dawn\": { \"title\": \"No\", \"goods\": { \"GOLD\": 6 } } }",
            2,
            static server =>
                server.Ask<RedeemGiftCodeResponse>("anna", new RedeemGiftCodeRequest { Code = "dawn" }).Gift!.Title
                == "Dawn"
        ),
    ];

    [Fact]
    public void Mistake_in_a_settings_file_is_logged_with_its_line_and_affects_nothing_else()
    {
        Assert.Equal("", server.TakeLog());
        foreach ((string file, string text, int line, Func<TestServer, bool> holds) in SettingsMistakes)
        {
            server.WriteSetting(file, text);
            server.Restart();
            Assert.Contains($"Settings/{file}.json, line {line}: ", server.TakeLog());
            Assert.True(holds(server), text);
            File.Delete(Path.Combine(server.Folder, "Settings", file + ".json"));
        }
    }

    /// <summary>Usually the file belongs to another user.</summary>
    [Fact]
    public void Settings_file_that_cannot_be_opened_is_logged_without_a_line_number()
    {
        server.WriteSetting("Notice", """{ "text": "Tonight at eight!" }""");
        using (
            new FileStream(
                Path.Combine(server.Folder, "Settings", "Notice.json"),
                FileMode.Open,
                FileAccess.ReadWrite,
                FileShare.None
            )
        )
            server.Restart();
        Assert.Contains("Settings/Notice.json: ", server.TakeLog());
    }

    [Fact]
    public void Last_valid_settings_stay_in_force_while_their_file_cannot_be_read()
    {
        server.WriteSetting("Notice", """{ "text": "Tonight at eight!" }""");
        Assert.Equal(
            "Tonight at eight!",
            server.Ask<ReadOperatorNoticeResponse>("anna", new ReadOperatorNoticeRequest()).Notice!.Text
        );
        server.WriteSetting("Notice", """{ "text": "Tonight at nine!""");
        Assert.Equal(
            "Tonight at eight!",
            server.Ask<ReadOperatorNoticeResponse>("anna", new ReadOperatorNoticeRequest()).Notice!.Text
        );
    }

    /// <summary>
    /// The operator's first own entry must not remove the ones that come with the game. Of two with the same name, the
    /// operator's counts.
    /// </summary>
    [Fact]
    public void Gift_codes_and_mail_and_skins_of_the_operator_are_added_to_the_default_ones()
    {
        string? Enter(string code) =>
            server.Ask<RedeemGiftCodeResponse>("anna", new RedeemGiftCodeRequest { Code = code }).Gift?.Title;
        server.WriteSetting(
            "GiftCodes",
            """{ "SUMMER": { "title": "Summer", "goods": { "GOLD": 5 } }, "starlight": { "title": "His", "goods": { "GOLD": 5 } } }"""
        );
        server.WriteSetting("Mail", """[ { "id": "summer", "title": "Summer", "text": "It is here" } ]""");
        server.WriteSetting("SkinSets", """{ "3/1/7": { "*": "main=#ffffff" } }""");
        Assert.Equal(
            ("Summer", "Welcome", "His"),
            (Enter("SUMMER"), Enter(FirstGiftCodePopup.FirstCode), Enter("STARLIGHT"))
        );
        Assert.Equal("summer welcome", MailIdsOf(server));
        using HttpResponseMessage skin = server.Send(HttpMethod.Get, ServerEndpoints.SkinVariants + "sh3/sk1/va6", []);
        Assert.True(skin.IsSuccessStatusCode);
    }

    [Fact]
    public void Gift_code_can_be_limited_to_a_single_player_or_to_a_last_day()
    {
        bool Enter(string player, string code) =>
            server.Ask<RedeemGiftCodeResponse>(player, new RedeemGiftCodeRequest { Code = code }).Gift != null;
        string today = server.Clock.UtcNow.ToString("yyyy-MM-dd");
        server.WriteSetting(
            "GiftCodes",
            $$"""{ "ONE": { "title": "1", "goods": { "GOLD": 5 }, "once": true }, "TODAY": { "title": "2", "goods": { "GOLD": 5 }, "until": "{{today}}" } }"""
        );
        Assert.True(Enter("anna", "one"));
        // The response may have been lost, so the same player can redeem the code again.
        Assert.True(Enter("anna", "one"));
        Assert.False(Enter("bert", "ONE"));
        Assert.True(Enter("anna", "today"));
        server.Clock.Move(TimeSpan.FromDays(1));
        Assert.False(Enter("anna", "one"));
        Assert.False(Enter("bert", "today"));
    }

    [Fact]
    public void Sale_set_by_the_operator_replaces_the_regular_one_and_is_limited_to_its_countries()
    {
        SaleAnnouncement? Sale(string player) => server.Ask<ReadSaleResponse>(player, new ReadSaleRequest()).Sale;
        server.SkipTo(new(2027, 1, 1, 12, 0, 0));
        server.SetCard("anna", new() { Name = "anna", CountryCode = "fr" });
        Assert.NotNull(Sale("bert"));
        server.WriteSetting(
            "Offers",
            """{ "sale": { "kind": "Stones", "from": "2027-01-01", "days": 2, "countries": ["FR"] } }"""
        );
        Assert.Equal((5, 2), (Sale("anna")!.Goods, Sale("anna")!.DayCount));
        Assert.Null(Sale("bert"));
        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.NotNull(Sale("anna"));
        server.Clock.Move(TimeSpan.FromDays(1));
        Assert.Null(Sale("anna"));
    }

    /// <summary>Event coins cannot be spent at any other time.</summary>
    [Fact]
    public void Event_coins_are_on_sale_only_while_the_event_runs()
    {
        server.Clock.MachineTime = static () => new(2027, 3, 13, 12, 0, 0, DateTimeKind.Utc);
        SaleGoods? Sold() => (SaleGoods?)server.Ask<ReadSaleResponse>("anna", new ReadSaleRequest()).Sale?.Goods;
        Assert.Equal(SaleGoods.EventCoins, Sold());
        server.WriteSetting("Control", """{ "isEvent": 0 }""");
        Assert.True(Sold() is not (null or SaleGoods.EventCoins));
        server.WriteSetting("Offers", """{ "sale": { "kind": "Coins", "from": "2027-03-13" } }""");
        Assert.Null(Sold());
        server.WriteSetting("Control", "{ }");
        Assert.Equal(SaleGoods.EventCoins, Sold());
    }

    [Fact]
    public void Skin_and_rental_ship_set_by_the_operator_are_offered_at_their_prices_until_the_last_day()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        ProtectedData.Set(Ships.GetOwnedKey(5), 1);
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
        ProtectedData.Set(SaveKeys.Crystals, 40);
        Assert.True(WeeklySkinOffer.TryBuy(5));
        Assert.Equal(
            (true, 7, 0),
            (Skins.IsOwned(5, 2), ProtectedData.Get(SaveKeys.Crystals), WeeklySkinOffer.ChooseShip())
        );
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
        server.Stop();
        TestServer.RunUntil(static () => !ServerLink.MayAnswer);
        _ = (ReportServerSettings.Instance, StartupRequests.Instance);
        VersionCheck.CheckOnce();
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
        World.RunFrame();
        server.Connect();
        server.Stop();
        TestServer.RunUntil(static () => !ServerLink.MayAnswer);
        asker.RequestOperatorSettings();
        StartupRequests.ApplyFeatureSwitches(new() { BossMode = 0 });
        TestServer.RunUntil(static () => !ServerLink.HasPendingResponses);
        server.Resume();
        TestServer.RunUntil(static () => ServerLink.IsUp);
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
        TestServer.RunUntil(static () => !ServerAnnouncements.IsUpdateChecked);
        Assert.False(ConfirmPopup.HasInstance);
        Scenes.Load("Home");
        TestServer.RunUntil(static () => ConfirmPopup.HasInstance);
    }

    [Fact]
    public void Update_notice_never_replaces_an_open_dialog_and_is_repeated_if_the_update_is_required()
    {
        server.WriteSetting("Versions", """{ "newest": 100000, "oldest": 100000 }""");
        server.Connect();
        ConfirmPopup.Instance.Show("Buy it?", static () => { });
        VersionCheck.CheckOnce();
        TestServer.RunUntil(static () => !ServerAnnouncements.IsUpdateChecked);
        Assert.Equal("Buy it?", ConfirmPopup.Instance.ContentText.Value);
        // Each round is another visit to the home screen, where something else closes the notice.
        for (int visit = 0; visit < 2; visit++)
        {
            PopupManager.Instance.HideAllPopups();
            TestServer.RunUntil(static () => !ConfirmPopup.HasInstance);
            VersionCheck.CheckOnce();
            TestServer.RunUntil(static () => ConfirmPopup.HasInstance);
            Assert.Equal(Localizer.Localize("update_needed"), ConfirmPopup.Instance.ContentText.Value);
        }
    }

    [Fact]
    public void Mail_with_rewards_from_the_operator_reaches_only_the_chosen_player()
    {
        server.Ask<PingResponse>("anna", new PingRequest());
        Assert.StartsWith(
            "404",
            server.SendAsOperator(
                ServerEndpoints.SendMail + "?id=nobody",
                """{ "title": "Sorry", "text": "For the trouble" }"""
            )
        );
        Assert.StartsWith(
            "400 Line 2",
            server.SendAsOperator(
                ServerEndpoints.SendMail + "?id=anna",
                "{ \"title\": \"Sorry\", \"text\": \"For the trouble\",\n \"goods\": { \"CRYSTALS\": 5 } }"
            )
        );
        Assert.StartsWith(
            "200",
            server.SendAsOperator(
                ServerEndpoints.SendMail + "?id=anna",
                """{ "title": "Sorry", "text": "For the trouble", "goods": { "CRYSTAL": 5 } }"""
            )
        );
        MailMessage letter = server.ReadMail("anna").Single();
        Assert.Equal(
            ("Sorry", MailItem.Crystal, 5),
            (letter.Title, letter.Items.Single(), letter.ItemAmounts.Single())
        );
        Assert.Empty(server.ReadMail("bert"));
    }

    [Fact]
    public void Five_quick_taps_on_the_version_send_the_save_data_without_password_and_private_chats()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        Input.Clipboard = "";
        SaveData.SetString("PrivateTalks_bert", "hush");
        server.Connect();
        AboutPopup about = AboutPopup.Instance;
        for (int i = 0; i < 4; i++)
            about.ClickVersion();
        RunFrames(60);
        about.ClickVersion();
        Assert.Equal("", Input.Clipboard);
        for (int i = 0; i < 4; i++)
            about.ClickVersion();
        string data = SupportDecoder.TryDecompress(Input.Clipboard) ?? Input.Clipboard;
        Assert.Contains(SaveKeys.CampaignLevel, data);
        Assert.DoesNotContain("hush", data);
        Assert.DoesNotContain(CurrentPlayer.DevicePassword, data);
        TestServer.RunUntil(() =>
            server.SendAsOperator($"{ServerEndpoints.SupportData}?id={CurrentPlayer.Id}", null)
            == $"200 {Input.Clipboard}\n"
        );
        // Control sequences in the data would be executed by the operator's terminal.
        Assert.Equal(
            ReplyStatus.Refused,
            server
                .Ask<SendSaveToSupportResponse>(
                    "anna",
                    new SendSaveToSupportRequest { CompressedSave = "\u001b]0;mine\a" }
                )
                .Status
        );
    }

    [Fact]
    public void Player_title_can_be_set_only_by_the_operator_and_survives_updates_of_the_card()
    {
        string TitleAt(int level)
        {
            server.SetCard(
                "anna",
                new()
                {
                    Name = "Anna",
                    CampaignLevel = level,
                    HasTitle = true,
                    Title = "Queen",
                }
            );
            return
                server.Ask<ReadPlayerCardResponse>("bert", new ReadPlayerCardRequest { PlayerId = "anna" }).Card
                    is { HasTitle: true } card
                ? card.Title
                : "";
        }
        Assert.Equal("", TitleAt(5));
        Assert.StartsWith("200", server.SendAsOperator(ServerEndpoints.SetTitle + "?id=anna", "Champion of May"));
        Assert.Equal("Champion of May", TitleAt(6));
        Assert.StartsWith("200", server.SendAsOperator(ServerEndpoints.SetTitle + "?id=anna"));
        Assert.Equal("", TitleAt(7));
    }

    /// <summary>
    /// For complaints such as "my ship is gone", the operator must see what a player owns and where it came from,
    /// without looking up numbers.
    /// </summary>
    [Fact]
    public void Log_page_of_a_player_shows_items_and_their_sources_in_words()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 5);
        ProtectedData.Set(Ships.GetOwnedKey(8), 1);
        Rewards.Grant(RewardType.Crystal, 40, TransactionSource.GiftCode, null);
        Rewards.Grant(RewardType.Pilot1, 1, TransactionSource.MiniEventBoss, null);
        Rewards.Grant(RewardType.Drone4Skin3, 1, TransactionSource.MiniEventPvP, null);
        for (int i = 0; i < 7; i++)
            LevelTries.CountBattle(5, Difficulties.Hard);
        server.Connect();
        ProfileChangeLog.Instance.LogBossCrystal(CrystalBossMode.Endless, "172", null);
        ProfileChangeLog.Instance.LogMatch("match", MatchKind.PvP1vs1Super, true, null);
        ProfileChangeLog.Instance.LogProfileSnapshot(PlayerSession.OwnProfile, tryUpload: true);
        TestServer.RunUntil(static () => ProfileChangeLog.Instance.PendingCount == 0);
        string page = server.SendAsOperator($"{ServerEndpoints.LogPage}?id={ServerIdentity.GetDeviceId()}", null);
        Assert.Matches(@"Ship +Sound Breaker", page);
        Assert.DoesNotContain("Solar Crown", page);
        Assert.Matches(@"Level 5, hard +7", page);
        Assert.Matches(@"obtain crystal.*amount 40, then 40, source gift code", page);
        Assert.Matches(@"obtain pilot.*source boss", page);
        Assert.Matches(@"unlock drone skin.*by match", page);
        Assert.Matches(@"play boss.*in endless", page);
        Assert.Matches(@"play match.*in match 1vs1 super", page);
    }

    [Fact]
    public void Settings_for_single_players_or_clans_apply_only_to_them()
    {
        string Settings(string player)
        {
            using HttpResponseMessage answer = server.Send(
                HttpMethod.Get,
                $"{ServerEndpoints.Settings}ProfileLog?id={player}",
                []
            );
            using StreamReader words = new(answer.Content.ReadAsStream());
            return words.ReadToEnd();
        }
        server.WriteSetting("ProfileLog", """{ "limit": 77 }""");
        server.WriteSetting("Players", """{ "anna, dora": { "hAllPL": true }, "carl": { "hAllPL": 3 } }""");
        server.SetCard("bert", new() { Name = "bert", CampaignLevel = 180 });
        server.CreateClan("bert", "Faces");
        int clan = server.AskClan("anna", new ReadFullClanInfoRequest { PlayerId = "bert" }).Clan.Id;
        server.WriteSetting("Clans", $$"""{ "{{clan}}": { "hTChat": true, "limit": 78 }, "0": { "limit": 79 } }""");
        foreach (
            (string player, string limit, string isClosed, ClosableFeatures banned) in new[]
            {
                ("anna", "77", "true", ClosableFeatures.none),
                ("bert", "78", "false", ClosableFeatures.typedChat),
                ("carl", "77", "false", ClosableFeatures.none),
                ("dora", "77", "true", ClosableFeatures.none),
            }
        )
        {
            Assert.Matches($"\"limit\":{limit},.*\"hAllPL\":{isClosed}", Settings(player));
            Assert.Equal(banned, server.Ask<PingResponse>(player, new PingRequest()).ClosedFeatures);
        }
    }

    /// <summary>What a player can do while he is not banned from a feature.</summary>
    static readonly Dictionary<string, Func<TestServer, string, bool>> ActionsByFeature = new()
    {
        ["clan"] = static (server, player) =>
            server.AskClan(player, new CreateClanRequest { Clan = new() { Name = "Clan of " + player } }).Status == 0
            && server.AskClan(player, new LeaveClanRequest()).Status == 0,
        ["mail"] = static (server, player) => server.SendMail(player, "carl") == ClanStatusCode.Ok,
        ["leaderboard"] = static (server, player) => ReadLeaderboard(server, player).OwnPlace != "--",
        ["pvp"] = static (server, player) =>
            server.Ask<AskToPlayMatchesResponse>(player, new AskToPlayMatchesRequest()).RefusalTextKey != "closed_pvp",
        ["chat"] = static (server, player) =>
        {
            bool canSend = false;
            server.RunInTurn<Bans>(bans => canSend = bans.CanSend(player, EmoticonTexts.All[0]));
            return canSend;
        },
    };

    static ReadLeaderboardResponse ReadLeaderboard(TestServer server, string player) =>
        server.Ask<ReadLeaderboardResponse>(
            player,
            new ReadLeaderboardRequest { IsForAllCountries = true, RowCount = 2 }
        );

    /// <summary>Makes Anna and Bert the best players of the world.</summary>
    void CreateLeaders()
    {
        foreach (string player in (string[])["anna", "bert"])
            server.SetCard(
                player,
                new()
                {
                    Name = player,
                    CampaignLevel = 180,
                    Stars = 700,
                }
            );
    }

    void Ban(string player, string features) =>
        Assert.StartsWith(
            "200",
            server.SendAsOperator($"{ServerEndpoints.BanFromFeatures}?id={player}&to={features}&days=3")
        );

    [Fact]
    public void Ban_closes_only_the_chosen_feature_to_one_player_and_ends_on_time()
    {
        CreateLeaders();
        server.ReadMail("carl");
        string[] FindClosed(string player) =>
            [.. ActionsByFeature.Where(action => !action.Value(server, player)).Select(static action => action.Key)];
        foreach (string feature in ActionsByFeature.Keys)
        {
            Ban("anna", feature);
            Assert.Equal([feature], FindClosed("anna"));
        }
        Assert.Empty(FindClosed("bert"));
        server.Clock.Move(TimeSpan.FromDays(3.1));
        Assert.Empty(FindClosed("anna"));
    }

    [Fact]
    public void Player_banned_from_leaderboards_is_hidden_from_others_in_all_of_them()
    {
        CreateLeaders();
        int season = 0;
        foreach (string player in (string[])["anna", "bert"])
            season = server
                .Ask<JoinBossRushResponse>(player, new JoinBossRushRequest { Name = player, SuggestedLevel = 1 })
                .Season;
        string?[] FindRivals() =>
            [
                .. ReadLeaderboard(server, "bert").Rows.Select(static row => row.Name),
                .. server
                    .Ask<ReadBossRushLeagueResponse>("bert", new ReadBossRushLeagueRequest { Season = season })
                    .LeaguePlayers!.Select(static row => row.Name),
            ];
        Assert.Equal(2, FindRivals().Count(static name => name == "anna"));
        Ban("anna", "leaderboard");
        Assert.DoesNotContain("anna", FindRivals());
    }

    [Fact]
    public void Deleting_the_account_does_not_lift_a_ban()
    {
        server.Ask<PingResponse>("anna", new PingRequest());
        Ban("anna", "clan,mail");
        server.Ask<DeleteAccountResponse>("anna", new DeleteAccountRequest());
        Assert.Equal(
            ClosableFeatures.clan | ClosableFeatures.mail,
            server.Ask<PingResponse>("anna", new PingRequest()).ClosedFeatures
        );
    }

    [Fact]
    public void Operator_finds_players_by_name_and_is_told_that_there_is_no_such_feature_to_ban_them_from()
    {
        CreateLeaders();
        Assert.Matches(@"anna +anna +180", server.SendAsOperator(ServerEndpoints.Players + "?name=ANN", null));
        Assert.StartsWith("400", server.SendAsOperator(ServerEndpoints.BanFromFeatures + "?id=anna&to=everything"));
    }

    [Fact]
    public void Emoticons_and_match_invitations_still_work_while_typed_chat_is_disabled()
    {
        server.WriteSetting("Control", """{ "isTypedChat": 0 }""");
        TestClient anna = server.ConnectFriend("anna", "Anna");
        anna.Send(new { c = SocialProtocol.ReadWorldChat });
        anna.Send(new { c = SocialProtocol.SendWorldMessage, t = "Hello" });
        Assert.Equal("Hello", anna.Receive<ChatMessage>(SocialProtocol.NotDelivered).Text);
        anna.Send(new { c = SocialProtocol.SendWorldMessage, t = ":)" });
        Assert.Equal(
            ":)",
            anna.Receive<ChatHistoryMessage>(SocialProtocol.NewWorldMessages)
                .Messages.Single(static line => line.SenderId == "anna")
                .Text
        );
        TestClient bert = server.ConnectFriend("bert", "Bert");
        bert.Send(new { c = SocialProtocol.SendWorldMessage, t = MatchInviteMessage.CreateMessage("12345") });
        Assert.Equal(
            "match:12345",
            anna.Receive<ChatHistoryMessage>(SocialProtocol.NewWorldMessages)
                .Messages.Single(static line => line.SenderId == "bert")
                .Text
        );
    }

    /// <summary>
    /// The README next to the settings files must describe every setting, and none that does not exist.
    /// </summary>
    [Fact]
    public void Settings_README_names_all_settings_and_its_examples_are_valid()
    {
        string page = File.ReadAllText(Path.Combine(server.Folder, "Settings", "README.md"));
        IEnumerable<string> names = Enum.GetNames<RemoteSettingKey>()
            .Concat(SettingsFiles.Names)
            .Concat(
                typeof(FeatureSwitches)
                    .GetFields()
                    .Concat(typeof(PlayerRules).GetFields())
                    .Select(static field => StoredNames.Get(field))
            );
        string[] undescribed = [.. names.Where(name => !page.Contains($"`{name}`"))];
        Assert.Empty(undescribed);
        Assert.Empty(Enum.GetValues<RemoteSettingKey>().Except(SettingRule.RulesByKey.Keys));
        GroupCollection[] examples =
        [
            .. Regex
                .Matches(page, @"^## (\w+)\.json\n(?:(?!## ).*\n)*?```json\n((?:.*\n)*?)```", RegexOptions.Multiline)
                .Select(static found => found.Groups),
        ];
        Assert.InRange(examples.Length, 5, 20);
        foreach (GroupCollection example in examples)
            server.WriteSetting(example[1].Value, example[2].Value);
        server.Restart();
        Assert.DoesNotContain(".json", server.TakeLog());
        // An operator who starts with the examples must not lock out players with the current version.
        Assert.False(
            server
                .Ask<CheckVersionResponse>("anna", new CheckVersionRequest { GameVersion = AppVersion.Number })
                .IsUpdateRequired
        );
    }
}
