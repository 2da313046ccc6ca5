/*
 * Writes settings files into a test server's folder and checks, mostly through ordinary player
 * requests, which of their contents take effect. A faulty entry must be logged with its file and
 * line, while valid entries, defaults and settings already in force go on working. Other tests
 * cover limits by player, clan, country and day, for which they set the server's clock. Some tests
 * restart the server to have its files read afresh; others expect a running server to pick up the
 * change. The last one holds the README against the names in the code.
 */
using System.Text.RegularExpressions;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>What the operator of a server can set up in its settings files.</summary>
public sealed class SettingsFilesTests : IDisposable
{
    /// <summary>
    /// Belongs to one test only, as xUnit creates a new instance of the class for each, so settings
    /// and clock changes do not leak into others.
    /// </summary>
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Sorts the ids, so the result does not depend on the order of delivery. "a welcome" means
    /// that letter a was accepted beside the built-in one, "welcome" that no letter of the operator
    /// was.
    /// </summary>
    static string MailIdsOf(TestServer server) =>
        string.Join(
            ' ',
            server.AskClan("anna", new ReadBroadcastsRequest()).Messages.Select(static letter => letter.Id).Order()
        );

    /// <summary>
    /// Looks at the settings as the server holds them after reading, where no player request is
    /// needed to show the effect.
    /// </summary>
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
        // Without settings of the operator nothing may be logged, or a message found below could
        // have another cause.
        Assert.Equal("", server.TakeLog());
        foreach ((string file, string text, int line, Func<TestServer, bool> holds) in SettingsMistakes)
        {
            server.WriteSetting(file, text);
            // The restart makes the server read the file from the beginning and report its
            // mistakes during the start.
            server.Restart();
            Assert.Contains($"Settings/{file}.json, line {line}: ", server.TakeLog());
            // The text of the file serves as the message, since all cases run in one test and the
            // failing one would otherwise be unknown.
            Assert.True(holds(server), text);
            // The next case must not meet this mistake again, as several cases use different
            // files.
            File.Delete(Path.Combine(server.Folder, "Settings", file + ".json"));
        }
    }

    /// <summary>Usually the file belongs to another user.</summary>
    [Fact]
    public void Settings_file_that_cannot_be_opened_is_logged_without_a_line_number()
    {
        server.WriteSetting("Notice", """{ "text": "Tonight at eight!" }""");
        // The file is valid and exists, but is held exclusively during the whole restart, so
        // opening it is what fails.
        using (
            new FileStream(
                Path.Combine(server.Folder, "Settings", "Notice.json"),
                FileMode.Open,
                FileAccess.ReadWrite,
                FileShare.None
            )
        )
            server.Restart();
        // The colon follows the file name directly: there is no ", line" part, because no text was
        // read.
        Assert.Contains("Settings/Notice.json: ", server.TakeLog());
    }

    [Fact]
    public void Last_valid_settings_stay_in_force_while_their_file_cannot_be_read()
    {
        server.WriteSetting("Notice", """{ "text": "Tonight at eight!" }""");
        // This request proves that the first text is in force, without which there would be no
        // valid settings to keep.
        Assert.Equal(
            "Tonight at eight!",
            server.Ask<ReadOperatorNoticeResponse>("anna", new ReadOperatorNoticeRequest()).Notice!.Text
        );
        // The closing brace is missing, as in a file that is only half saved. There is no restart,
        // so the server still has the earlier text to fall back on.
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
        // Gives the title of the gift, which tells whose entry was used, or null if the code was
        // refused.
        string? Enter(string code) =>
            server.Ask<RedeemGiftCodeResponse>("anna", new RedeemGiftCodeRequest { Code = code }).Gift?.Title;
        // The second code is written in small letters but entered in capitals below, so it has to
        // replace the built-in code regardless of case.
        server.WriteSetting(
            "GiftCodes",
            """{ "SUMMER": { "title": "Summer", "goods": { "GOLD": 5 } }, "starlight": { "title": "His", "goods": { "GOLD": 5 } } }"""
        );
        server.WriteSetting("Mail", """[ { "id": "summer", "title": "Summer", "text": "It is here" } ]""");
        server.WriteSetting("SkinSets", """{ "3/1/7": { "*": "main=#ffffff" } }""");
        // In turn: a new code of the operator, a built-in one that must survive, and one defined
        // by both, where the operator's title wins.
        Assert.Equal(
            ("Summer", "Welcome", "His"),
            (Enter("SUMMER"), Enter(FirstGiftCodePopup.FirstCode), Enter("STARLIGHT"))
        );
        // Again both sources: the operator's letter and the built-in one.
        Assert.Equal("summer welcome", MailIdsOf(server));
        using HttpResponseMessage skin = server.Send(HttpMethod.Get, ServerEndpoints.SkinVariants + "sh3/sk1/va6", []);
        // The key "3/1/7" is requested as "sh3/sk1/va6": the variant in the address counts one
        // lower than in the settings file.
        Assert.True(skin.IsSuccessStatusCode);
    }

    [Fact]
    public void Gift_code_can_be_limited_to_a_single_player_or_to_a_last_day()
    {
        bool Enter(string player, string code) =>
            server.Ask<RedeemGiftCodeResponse>(player, new RedeemGiftCodeRequest { Code = code }).Gift != null;
        // Taken from the server's clock and not the machine's, because the server compares the
        // last day with its own time.
        string today = server.Clock.UtcNow.ToString("yyyy-MM-dd");
        server.WriteSetting(
            "GiftCodes",
            $$"""{ "ONE": { "title": "1", "goods": { "GOLD": 5 }, "once": true }, "TODAY": { "title": "2", "goods": { "GOLD": 5 }, "until": "{{today}}" } }"""
        );
        Assert.True(Enter("anna", "one"));
        // The response may have been lost, so the same player can redeem the code again.
        Assert.True(Enter("anna", "one"));
        // Anna has used up the code, so it is refused to others, also in another spelling.
        Assert.False(Enter("bert", "ONE"));
        // The day given as "until" still counts.
        Assert.True(Enter("anna", "today"));
        // One day later both codes are closed: the repetition granted to anna has ended, and the
        // last day of the other code is over.
        server.Clock.Move(TimeSpan.FromDays(1));
        Assert.False(Enter("anna", "one"));
        Assert.False(Enter("bert", "today"));
    }

    [Fact]
    public void Sale_set_by_the_operator_replaces_the_regular_one_and_is_limited_to_its_countries()
    {
        // Null means that no sale is announced to this player at the server's present time.
        SaleAnnouncement? Sale(string player) => server.Ask<ReadSaleResponse>(player, new ReadSaleRequest()).Sale;
        server.SkipTo(new(2027, 1, 1, 12, 0, 0));
        // The card has the country in small letters and the settings file in capitals, so the
        // comparison must ignore case. Bert has no card and thus no known country.
        server.SetCard("anna", new() { Name = "anna", CountryCode = "fr" });
        // Shows that a regular sale runs on this day; otherwise the null for bert further down
        // would prove nothing.
        Assert.NotNull(Sale("bert"));
        server.WriteSetting(
            "Offers",
            """{ "sale": { "kind": "Stones", "from": "2027-01-01", "days": 2, "countries": ["FR"] } }"""
        );
        // The kind "Stones" reaches the game as the number 5.
        Assert.Equal((5, 2), (Sale("anna")!.Goods, Sale("anna")!.DayCount));
        // Bert is outside the listed countries, yet he does not get the regular sale back: the
        // operator's sale replaces it for everybody.
        Assert.Null(Sale("bert"));
        // The clock now stands at noon on 4 January, when anna still has a sale. After the next
        // move it is 5 January, and she has none.
        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.NotNull(Sale("anna"));
        server.Clock.Move(TimeSpan.FromDays(1));
        Assert.Null(Sale("anna"));
    }

    /// <summary>Event coins cannot be spent at any other time.</summary>
    [Fact]
    public void Event_coins_are_on_sale_only_while_the_event_runs()
    {
        // Fixes the time at a day on which the regular sale offers event coins while the event
        // runs.
        server.Clock.MachineTime = static () => new(2027, 3, 13, 12, 0, 0, DateTimeKind.Utc);
        // The cast keeps null, so "no sale" and "a sale of other goods" remain distinct results.
        SaleGoods? Sold() => (SaleGoods?)server.Ask<ReadSaleResponse>("anna", new ReadSaleRequest()).Sale?.Goods;
        Assert.Equal(SaleGoods.EventCoins, Sold());
        server.WriteSetting("Control", """{ "isEvent": 0 }""");
        // Switching the event off must not cancel the regular sale, only give it other goods.
        Assert.True(Sold() is not (null or SaleGoods.EventCoins));
        // Here the operator asks for event coins while the event is off. No other goods take their
        // place, so there is no sale at all.
        server.WriteSetting("Offers", """{ "sale": { "kind": "Coins", "from": "2027-03-13" } }""");
        Assert.Null(Sold());
        // An empty object removes the switch, so the event runs by default and the coins come
        // back.
        server.WriteSetting("Control", "{ }");
        Assert.Equal(SaleGoods.EventCoins, Sold());
    }

    [Fact]
    public void Settings_for_single_players_or_clans_apply_only_to_them()
    {
        // Fetches the settings as the text that the game would receive, with the player's id in
        // the query to select the exceptions.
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
        // One key can name several players, separated by commas. Carl's value is a number where a
        // truth value is expected, so it must have no effect.
        server.WriteSetting("Players", """{ "anna, dora": { "hAllPL": true }, "carl": { "hAllPL": 3 } }""");
        server.SetCard("bert", new() { Name = "bert", CampaignLevel = 180 });
        server.CreateClan("bert", "Faces");
        // The clan's id is assigned by the server, so it is looked up through its member before
        // the file can name it.
        int clan = server.AskClan("anna", new ReadFullClanInfoRequest { PlayerId = "bert" }).Clan.Id;
        // The entry for clan 0 checks that players without a clan are not taken for members of a
        // clan with that number: anna must keep 77 and not get 79.
        server.WriteSetting("Clans", $$"""{ "{{clan}}": { "hTChat": true, "limit": 78 }, "0": { "limit": 79 } }""");
        // Only bert is in the clan, so he gets its limit of 78 and its ban on typed chat. The
        // others keep the general 77, and just anna and dora have the setting from the players'
        // file.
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
            // The pattern expects "limit" before "hAllPL" in the answer, so changing the order of
            // these fields breaks the test.
            Assert.Matches($"\"limit\":{limit},.*\"hAllPL\":{isClosed}", Settings(player));
            Assert.Equal(banned, server.Ask<PingResponse>(player, new PingRequest()).ClosedFeatures);
        }
    }

    [Fact]
    public void Emoticons_and_match_invitations_still_work_while_typed_chat_is_disabled()
    {
        server.WriteSetting("Control", """{ "isTypedChat": 0 }""");
        TestClient anna = server.ConnectFriend("anna", "Anna");
        // Anna has to open the world chat first, since she is to receive the new messages in it.
        anna.Send(new { c = SocialProtocol.ReadWorldChat });
        anna.Send(new { c = SocialProtocol.SendWorldMessage, t = "Hello" });
        // The refused text comes back to its sender instead of vanishing silently.
        Assert.Equal("Hello", anna.Receive<ChatMessage>(SocialProtocol.NotDelivered).Text);
        anna.Send(new { c = SocialProtocol.SendWorldMessage, t = ":)" });
        // Single also shows that the refused "Hello" was not delivered along with the emoticon.
        Assert.Equal(
            ":)",
            anna.Receive<ChatHistoryMessage>(SocialProtocol.NewWorldMessages)
                .Messages.Single(static line => line.SenderId == "anna")
                .Text
        );
        TestClient bert = server.ConnectFriend("bert", "Bert");
        // An invitation travels as ordinary chat text, here "match:12345", so the ban must
        // recognize it and let it pass.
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
        // Collects the names as an operator writes them: remote keys, file names and the stored
        // names of the fields, which may differ from the names in the code.
        IEnumerable<string> names = Enum.GetNames<RemoteSettingKey>()
            .Concat(SettingsFiles.Names)
            .Concat(
                typeof(FeatureSwitches)
                    .GetFields()
                    .Concat(typeof(PlayerRules).GetFields())
                    .Select(static field => StoredNames.Get(field))
            );
        // The backquotes make this an exact match, so a name is not found merely as part of a
        // longer one.
        string[] undescribed = [.. names.Where(name => !page.Contains($"`{name}`"))];
        Assert.Empty(undescribed);
        // Each remote key also needs a rule by which its value is checked, so a new key has to be
        // added there too.
        Assert.Empty(Enum.GetValues<RemoteSettingKey>().Except(SettingRule.RulesByKey.Keys));
        // Finds each heading such as "## Mail.json" and the first json block after it, without
        // crossing into the next heading. Group 1 is the file name without its extension, group 2
        // the text of the example.
        GroupCollection[] examples =
        [
            .. Regex
                .Matches(page, @"^## (\w+)\.json\n(?:(?!## ).*\n)*?```json\n((?:.*\n)*?)```", RegexOptions.Multiline)
                .Select(static found => found.Groups),
        ];
        // If the README's format changed and nothing matched, the loop below would do nothing and
        // the test would pass. The lower bound prevents that.
        Assert.InRange(examples.Length, 5, 20);
        foreach (GroupCollection example in examples)
            server.WriteSetting(example[1].Value, example[2].Value);
        // The examples are read together, so they must also be valid side by side.
        server.Restart();
        // Messages about mistakes name their settings file, so the absence of ".json" means that
        // none was reported.
        Assert.DoesNotContain(".json", server.TakeLog());
        // An operator who starts with the examples must not lock out players with the current version.
        Assert.False(
            server
                .Ask<CheckVersionResponse>("anna", new CheckVersionRequest { GameVersion = AppVersion.Number })
                .IsUpdateRequired
        );
    }
}
