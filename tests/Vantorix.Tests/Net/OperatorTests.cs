/*
 * Checks what the operator of a server can do: send mail, set titles, ban players from features,
 * find them by name, and read their logs, support data and feedback. Players act through typed
 * requests, the operator mostly through SendAsOperator, whose text answer begins with the HTTP
 * status, so many checks compare just its start. The test of the endpoints goes around that helper
 * with bare HTTP requests. The ban tests share CreateLeaders, Ban and ReadLeaderboard, and need
 * the leaders' cards before a leaderboard can tell anything.
 */
using System.Net;
using System.Text;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>What the operator of a server can do for its players, and learn about them.</summary>
public class OperatorTests : GameTest, IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so mail, bans and cards of one test
    /// cannot reach another.
    /// </summary>
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void Mail_with_rewards_from_the_operator_reaches_only_the_chosen_player()
    {
        // Anna's request makes her known to the server. "nobody" has sent none, so mail to that id
        // is answered with 404.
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
        // Single throws if there are two letters, so this also shows that the mail refused with
        // 400 left nothing behind.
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
        // The key of this value is what the test later looks for in the data, to know that it
        // reads a real save.
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        Input.Clipboard = "";
        // Stands for a private chat, which must stay out of what the operator gets.
        SaveData.SetString("PrivateTalks_bert", "hush");
        server.Connect();
        AboutPopup about = AboutPopup.Instance;
        for (int i = 0; i < 4; i++)
            about.ClickVersion();
        // The pause makes the count of taps start again. The next tap is the fifth in all but the
        // first of a new series, so the clipboard stays empty. Four more complete the series: 1 +
        // 4 = 5.
        RunFrames(60);
        about.ClickVersion();
        Assert.Equal("", Input.Clipboard);
        for (int i = 0; i < 4; i++)
            about.ClickVersion();
        // If the decoder returns null, the clipboard itself is searched, so the checks work on
        // compressed and on plain text.
        string data = SupportDecoder.TryDecompress(Input.Clipboard) ?? Input.Clipboard;
        // Without this check, the two that follow would also pass on text that could not be
        // decoded.
        Assert.Contains(SaveKeys.CampaignLevel, data);
        Assert.DoesNotContain("hush", data);
        Assert.DoesNotContain(CurrentPlayer.DevicePassword, data);
        // The data reaches the server some time after the last tap, so the page is asked
        // repeatedly. It must give the operator exactly the text that the player has in his
        // clipboard, plus a line break.
        TestServer.RunUntil(() =>
            server.SendAsOperator($"{ServerEndpoints.SupportData}?id={CurrentPlayer.PlayerId}", null)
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
        // Updates Anna's card, on which she claims the title "Queen", and returns the title that
        // Bert then sees, or an empty text for none. The level differs in each call, so that the
        // card really changes.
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
        // A command without a text takes the title away. The update after it must bring back
        // neither the operator's title nor the claimed one.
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
        // Ship 8 is the one that the page must call Sound Breaker. A ship that the player does not
        // own must not be listed.
        ProtectedData.Set(Ships.GetOwnedKey(8), 1);
        Rewards.Grant(RewardType.Crystal, 40, TransactionSource.GiftCode, null);
        Rewards.Grant(RewardType.Pilot1, 1, TransactionSource.MiniEventBoss, null);
        Rewards.Grant(RewardType.Drone4Skin3, 1, TransactionSource.MiniEventPvP, null);
        // Seven battles on one level and difficulty must appear as a single line with the total 7.
        for (int i = 0; i < 7; i++)
            LevelTries.CountBattle(5, Difficulties.Hard);
        // The rewards above were granted before there was a connection, the entries below come
        // after it. Both kinds must reach the page.
        server.Connect();
        ProfileChangeLog.Instance.LogBossCrystal(CrystalBossMode.Endless, "172", null);
        ProfileChangeLog.Instance.LogMatch("match", MatchKind.PvP1vs1Super, true, null);
        ProfileChangeLog.Instance.LogProfileSnapshot(PlayerSession.OwnProfile, tryUpload: true);
        // The operator's page shows what the server has received, so the log must be empty on the
        // game's side before the page is read.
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
            // Set from within the turn, because the action given to RunInTurn returns nothing. An
            // emoticon or a free text is enough to count as able to chat, so a ban must stop both.
            bool canSend = false;
            server.RunInTurn<Bans>(bans =>
                canSend = bans.CanSend(player, EmoticonTexts.All[0]) || bans.CanSend(player, "Hello")
            );
            return canSend;
        },
    };

    /// <summary>
    /// Two rows are enough for Anna and Bert once CreateLeaders has put them on top.
    /// </summary>
    static ReadLeaderboardResponse ReadLeaderboard(TestServer server, string player) =>
        server.Ask<ReadLeaderboardResponse>(
            player,
            new ReadLeaderboardRequest { IsForAllCountries = true, RowCount = 2 }
        );

    /// <summary>Makes Anna and Bert the best players of the world.</summary>
    void CreateLeaders()
    {
        // The leaderboard also contains simulated players. The values must be high enough to keep
        // them out of the two rows that ReadLeaderboard asks for.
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

    /// <summary>
    /// Bans for three days. Several features are separated by commas, as in "clan,mail". The check
    /// of the status keeps a test from going on without the ban it relies on.
    /// </summary>
    void Ban(string player, string features) =>
        Assert.StartsWith(
            "200",
            server.SendAsOperator($"{ServerEndpoints.BanFromFeatures}?id={player}&to={features}&days=3")
        );

    [Fact]
    public void Ban_closes_only_the_chosen_feature_to_one_player_and_ends_on_time()
    {
        // FindClosed takes a missing place on the leaderboard for a closed feature, so both
        // players need a card first.
        CreateLeaders();
        // Carl receives the mail that the "mail" action sends, so he makes himself known with a
        // request.
        server.ReadMail("carl");
        // Performs each action for real and returns the features whose action failed. This can be
        // repeated, because the "clan" action leaves the clan that it has created.
        string[] FindClosed(string player) =>
            [.. ActionsByFeature.Where(action => !action.Value(server, player)).Select(static action => action.Key)];
        foreach (string feature in ActionsByFeature.Keys)
        {
            // The clock stands between the bans, yet just the newest feature is expected to be
            // closed. A new ban thus replaces the one before: after "clan" and then "mail", the
            // clan is open again.
            Ban("anna", feature);
            Assert.Equal([feature], FindClosed("anna"));
        }
        Assert.Empty(FindClosed("bert"));
        // Slightly more than the three days that Ban asks for.
        server.Clock.Move(TimeSpan.FromDays(3.1));
        Assert.Empty(FindClosed("anna"));
    }

    [Fact]
    public void Player_banned_from_leaderboards_is_hidden_from_others_in_all_of_them()
    {
        CreateLeaders();
        int season = 0;
        // A league is read by its season, which the server tells on joining. The last answer is
        // used for both players.
        foreach (string player in (string[])["anna", "bert"])
            season = server
                .Ask<JoinBossRushResponse>(player, new JoinBossRushRequest { Name = player, SuggestedLevel = 1 })
                .Season;
        IEnumerable<string?> ReadLeague(string player) =>
            server
                .Ask<ReadBossRushLeagueResponse>(player, new ReadBossRushLeagueRequest { Season = season })
                .LeaguePlayers!.Select(static row => row.Name);
        // Joins what Bert sees on the world leaderboard and in his league, so that one check
        // covers both.
        string?[] FindRivals() =>
            [.. ReadLeaderboard(server, "bert").Rows.Select(static row => row.Name), .. ReadLeague("bert")];
        // Anna must appear once in each list before the ban. Otherwise her absence after it would
        // prove nothing.
        Assert.Equal(2, FindRivals().Count(static name => name == "anna"));
        Ban("anna", "leaderboard");
        Assert.DoesNotContain("anna", FindRivals());
        // Her own place in the league decides about her award.
        Assert.Contains("anna", ReadLeague("anna"));
    }

    [Fact]
    public void Deleting_the_account_does_not_lift_a_ban()
    {
        server.Ask<PingResponse>("anna", new PingRequest());
        Ban("anna", "clan,mail");
        // The ping after this uses the same id again, and its answer must still carry both
        // features as combined flags.
        server.Ask<DeleteAccountResponse>("anna", new DeleteAccountRequest());
        Assert.Equal(
            ClosableFeatures.clan | ClosableFeatures.mail,
            server.Ask<PingResponse>("anna", new PingRequest()).ClosedFeatures
        );
    }

    [Fact]
    public void Ban_from_an_unknown_feature_is_refused()
    {
        // Anna is known to the server, so the refusal can only concern the feature.
        server.Ask<PingResponse>("anna", new PingRequest());
        Assert.StartsWith("400", server.SendAsOperator(ServerEndpoints.BanFromFeatures + "?id=anna&to=everything"));
    }

    [Fact]
    public void Operator_finds_players_by_name_whatever_the_letter_case_and_alphabet()
    {
        server.SetCard("anna", new() { Name = "Анна", CampaignLevel = 180 });
        // The fragment differs from the name in the case of all three letters and is Cyrillic, so
        // a comparison of bytes or of ASCII letters would miss it. The row shows name, id and
        // level.
        Assert.Matches("Анна +anna +180", server.SendAsOperator(ServerEndpoints.Players + "?name=аНН", null));
    }

    /// <summary>
    /// A request from this machine may come from a reverse proxy that forwards strangers without naming them, so it is
    /// not trusted either.
    /// </summary>
    [Theory]
    [InlineData("POST", "/clock?ahead=%2B9d")]
    [InlineData("POST", "/leave")]
    [InlineData("POST", "/Leave/")]
    [InlineData("GET", "/progress?id=anna")]
    [InlineData("POST", "/progress")]
    [InlineData("POST", "/correction?id=anna")]
    [InlineData("GET", "/words")]
    [InlineData("GET", "/days")]
    [InlineData("GET", "/levels")]
    [InlineData("GET", "/log?id=anna")]
    [InlineData("GET", "/reports")]
    public async Task Operator_endpoints_refuse_requests_without_the_right_key(string method, string door)
    {
        using HttpClient web = new();
        // Tries no header, an empty one and a key of 64 characters. The request is built anew in
        // each round, because HttpClient does not send the same message twice.
        foreach (string? key in new[] { null, "", new string('0', 64) })
        {
            using HttpRequestMessage asked = new(new(method), $"http://{server.Address}{door}")
            {
                Content = new StringContent("{}", Encoding.UTF8, "application/json"),
            };
            // Null leaves the header out, while an empty text sends it without a value. These are
            // different cases for the server.
            if (key != null)
                asked.Headers.TryAddWithoutValidation(ServerEndpoints.OperatorKeyHeader, key);
            using HttpResponseMessage answer = await web.SendAsync(asked);
            Assert.Equal(HttpStatusCode.Forbidden, answer.StatusCode);
        }
        // Windows has no Unix file modes, and reading them there throws an exception.
        if (!OperatingSystem.IsWindows())
        {
            Assert.Equal(
                UnixFileMode.UserRead | UnixFileMode.UserWrite,
                File.GetUnixFileMode(Path.Combine(server.Folder, ServerFolder.KeyFile))
            );
            // Only the owner may enter the folder. Unlike the key file, a folder needs the execute
            // right to be opened.
            Assert.Equal(
                UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute,
                File.GetUnixFileMode(server.Folder)
            );
        }
    }

    [Fact]
    public void Feedback_from_a_player_is_stored_for_the_operator_without_control_characters()
    {
        // Feedback with a control character is accepted and cleaned, unlike the save data for
        // support, which is refused.
        Assert.Equal(
            ReplyStatus.Ok,
            server
                .Ask<SendFeedbackResponse>(
                    "anna",
                    new SendFeedbackRequest { Text = " More \u001b[2Jwhales! ", GameVersion = "1.2" }
                )
                .Status
        );
        // One character too many is refused, not cut off.
        Assert.Equal(
            ReplyStatus.Refused,
            server
                .Ask<SendFeedbackResponse>(
                    "anna",
                    new SendFeedbackRequest { Text = new('a', SendFeedbackRequest.MaxLength + 1) }
                )
                .Status
        );
        // The escape character would make a terminal clear its screen.
        Assert.Contains("More [2Jwhales!", server.SendAsOperator(ServerEndpoints.FeedbackPage, null));
    }
}
