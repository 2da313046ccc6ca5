/*
 * Checks how reports about play become the totals that the operator reads. Some tests let the game
 * itself report after Connect and wait with RunUntil, because such reports arrive later. Others
 * build a report and post it with SendReport, which returns after the server's answer, so they can
 * check at once. The server keeps its totals under keys made from its own UTC date, by day or by
 * month and level, and moving its clock therefore starts new totals. The last tests read the
 * operator's pages as a browser would.
 */
using System.Net;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>The statistics that the server's operator can read.</summary>
public sealed class PlayStatisticsTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void Played_levels_reach_the_server_as_totals()
    {
        server.Connect();
        PlayStatistics tally = PlayStatistics.Instance;
        // The battles up to the unfinished one make five tries: defeats in waves 3 and 5, two
        // wins, and one that never ends. The first win came with the third try, hence 3 tries
        // until the first win.
        Fly(waves: 3);
        Fly(waves: 5);
        Fly(isWon: true);
        // A star marks the level as already won, so the next win counts as a win but not as a
        // first one.
        ProtectedData.Set(SaveKeys.LevelStars + 7, 1);
        Fly(isWon: true);
        // Begun but not ended, this counts as a try and neither as a win nor as a defeat.
        tally.BeginLevel(7, Difficulties.Normal);
        AnalyticsManager.Instance.ReportGoldEarned(GoldSource.Chest, 700, default);
        AnalyticsManager.Instance.ReportMailAddress("anna@example.org");
        tally.SendReports();
        // The event of the mail address is recorded last, and its arrival shows that the report
        // has been counted.
        TestServer.RunUntil(() => Events().ContainsKey("Email"));
        // The key consists of the month, the level with three digits and the difficulty, which is
        // 0 for these battles.
        LevelStatistics fare = server.Find<LevelStatistics>($"{server.Clock.UtcNow:yyyy-MM} 007 0")!;
        Assert.Equal((5, 2, 1, 3), (fare.TryCount, fare.WinCount, fare.FirstWinCount, fare.TriesUntilFirstWins));
        // The index is the wave, so the defeats stand at 3 and 5.
        Assert.Equal([0, 0, 0, 1, 0, 1], fare.DefeatsByWave);
        Assert.Contains(Events().Keys, static name => name.StartsWith("Earn_Gold Chest", StringComparison.Ordinal));

        void Fly(int waves = 0, bool isWon = false)
        {
            tally.BeginLevel(7, Difficulties.Normal);
            tally.EndLevel(7, Difficulties.Normal, isWon, waves);
        }
        // Returns an empty dictionary while the day has no events, so that it can be called in a
        // waiting loop.
        Dictionary<string, int> Events() => server.Find<DayEvents>($"{server.Clock.UtcNow:yyyy-MM-dd}")?.Counts ?? [];
    }

    [Fact]
    public void Too_many_unsent_changes_are_counted_as_a_long_log_and_not_as_a_stall()
    {
        // Without upload the changes stay in the log, and the low threshold makes the few changes
        // of this test too many.
        server.WriteSetting("ProfileLog", """{ "upload": false, "lsMsgTh": 1 }""");
        server.Connect();
        ProtectedData.Set(SaveKeys.CampaignLevel, 5);
        Rewards.Grant(RewardType.Crystal, 40, TransactionSource.GiftCode, null);
        // Fetches the settings after the changes were made, so the log is already too long when
        // the threshold arrives.
        ProfileChangeLog.Instance.DownloadSettings();
        TestServer.RunUntil(() => Today.PendingChangesReports > 0);
        Assert.Equal(0, Today.ShortFreezes);
    }

    [Fact]
    public void Repeated_report_counts_only_once_and_an_impossible_one_never()
    {
        // The second "first" is dropped for its repeated id. Two reports remain: 2 * 5 = 10
        // minutes and 2 * 3 = 6 battles.
        foreach (string id in (string[])["first", "first", "second"])
            SendReport(
                new ReportPlayStatisticsRequest
                {
                    ReportId = id,
                    PlayedMinutes = 5,
                    BattleCount = 3,
                }
            );
        SendReport(new ReportPlayStatisticsRequest { ReportId = "negative", PlayedMinutes = -100 });
        // Level 0 does not exist. The whole report is dropped, with its minute too, or the total
        // would be 11.
        SendReport(
            new ReportPlayStatisticsRequest
            {
                ReportId = "impossible level",
                PlayedMinutes = 1,
                LevelStatistics = [new() { Level = 0 }],
            }
        );
        Assert.Equal((10, 6), (Today.Minutes, Today.Battles));
    }

    [Fact]
    public void Report_of_a_newer_version_counts_without_its_new_levels()
    {
        // Unlike level 0, a level above the last one may come from a newer game. Just that entry
        // is left out, while the minutes and level 7 still count.
        SendReport(
            new ReportPlayStatisticsRequest
            {
                ReportId = "newer",
                PlayedMinutes = 5,
                LevelStatistics =
                [
                    new() { Level = 7, TryCount = 2 },
                    new() { Level = CampaignLevels.Count + 1, TryCount = 2 },
                ],
            }
        );
        Assert.Equal(5, Today.Minutes);
        Assert.Equal(2, server.Find<LevelStatistics>($"{server.Clock.UtcNow:yyyy-MM} 007 0")!.TryCount);
    }

    /// <summary>
    /// Posts a report as the given player. The answer must be a success even for a report that the
    /// server does not count, so a test has to look at the totals to see a refusal.
    /// </summary>
    void SendReport(ReportBaseRequest told, string player = "anna")
    {
        using HttpResponseMessage answer = server.PostAs(player, ServerEndpoints.Reports, MessageFormat.Pack(told));
        answer.EnsureSuccessStatusCode();
    }

    [Fact]
    public void Play_time_and_installs_reported_by_a_single_player_are_limited()
    {
        for (int i = 0; i < 50; i++)
        {
            // Each report has its own id, so it is the limit that stops them and not the check for
            // repetition. Of 50 * 5000 = 250,000 minutes, 10,000 count.
            SendReport(new ReportPlayStatisticsRequest { ReportId = "n" + i, PlayedMinutes = 5000 });
            SendReport(new ReportFirstStartRequest());
            SendReport(new ReportReturnRequest());
        }
        Assert.Equal((10_000, 1, 0), (Today.Minutes, Today.NewPlayers, Today.ReturningPlayers));
    }

    [Fact]
    public void Player_who_reports_invented_events_leaves_room_for_real_ones()
    {
        // Each round continues the numbers of the one before, which makes 10 * 500 = 5000
        // different names. They must not use up the room for the event that Bert reports
        // afterwards.
        for (int i = 0; i < 10; i++)
            SendReport(
                new ReportPlayStatisticsRequest
                {
                    ReportId = "n" + i,
                    EventCounts = Enumerable.Range(500 * i, 500).ToDictionary(static n => "rubbish" + n, static _ => 1),
                }
            );
        SendReport(new ReportPlayStatisticsRequest { ReportId = "n", EventCounts = { ["Campaign_Play"] = 3 } }, "bert");
        Assert.Equal(3, server.Find<DayEvents>($"{server.Clock.UtcNow:yyyy-MM-dd}")!.Counts["Campaign_Play"]);
    }

    [Fact]
    public void Player_who_starts_on_another_day_counts_as_returned_and_only_once_a_day()
    {
        server.Connect();
        Start(1);
        Start(2);
        Assert.Equal((1, 0), (Today.NewPlayers, Today.ReturningPlayers));
        // Today now reads the record of the new day, so its sessions count from 1 again.
        server.Clock.Move(TimeSpan.FromDays(1));
        // The game must have noticed the new date before it starts again, or it would still report
        // for the day before.
        TestServer.RunUntil(() => TrustedTime.Instance.UtcNow.Date == server.Clock.UtcNow.Date);
        Start(1);
        Start(2);
        Assert.Equal((0, 1), (Today.NewPlayers, Today.ReturningPlayers));

        // Starts one session and waits until the day has the given total. The argument is the
        // expected total, not a number of starts.
        void Start(int sessions)
        {
            PlayerReports.Instance.ReportSessionAfterDelay();
            TestServer.RunUntil(() => Today.Sessions == sessions);
        }
    }

    [Fact]
    public void New_player_is_counted_on_the_map_and_not_again_on_the_home_screen()
    {
        server.Connect();
        Scenes.Load("CampaignMap");
        TestServer.RunUntil(() => Today.Sessions > 0);
        Scenes.Load("Home");
        // Leaves the home screen time for a wrong second report. The player then starts once more,
        // and the total of 2 shows that the home screen added none.
        Run(12);
        PlayerReports.Instance.ReportSessionAfterDelay();
        TestServer.RunUntil(() => Today.Sessions > 1);
        Assert.Equal((1, 0, 2), (Today.NewPlayers, Today.ReturningPlayers, Today.Sessions));
    }

    /// <summary>
    /// Reads the record anew at each use, and gives an empty one while the day has no reports, so
    /// it can be used in waiting loops.
    /// </summary>
    DayStatistics Today => server.Find<DayStatistics>($"{server.Clock.UtcNow:yyyy-MM-dd}") ?? new();

    /// <summary>A browser cannot send the operator's key in a header.</summary>
    [Fact]
    public async Task Page_in_the_server_folder_opens_the_others_but_does_not_let_web_pages_send_commands()
    {
        string page = await File.ReadAllTextAsync(Path.Combine(server.Folder, "pages.html"));
        // The page holds the key as a form value without quotation marks, so it ends at the
        // closing bracket of the tag.
        string key = page.Split("value=")[1].Split('>')[0];
        using HttpClient browser = new(new SocketsHttpHandler { CookieContainer = new CookieContainer() })
        {
            BaseAddress = new($"http://{server.Address}"),
        };
        // Asks for pages as a browser does. The cookie container keeps what the server sets at
        // sign-in and sends it with later requests.
        browser.DefaultRequestHeaders.Add("Accept", "text/html");
        // Browsers send this for a local file.
        browser.DefaultRequestHeaders.Add("Origin", "null");
        using HttpResponseMessage refused = await browser.PostAsync(
            new Uri(ServerEndpoints.OperatorPages, UriKind.Relative),
            new FormUrlEncodedContent([new("key", new string('0', 64))])
        );
        Assert.Equal(HttpStatusCode.Forbidden, refused.StatusCode);
        using HttpResponseMessage days = await browser.PostAsync(
            new Uri(ServerEndpoints.OperatorPages, UriKind.Relative),
            new FormUrlEncodedContent([new("key", key)])
        );
        Assert.Contains("<h2>Days</h2>", await days.Content.ReadAsStringAsync(), StringComparison.Ordinal);
        using HttpResponseMessage clock = await browser.PostAsync(
            new Uri(ServerEndpoints.Clock + "?ahead=%2B9d", UriKind.Relative),
            null
        );
        // The cookies from the successful sign-in go along with this request. They open pages, but
        // must not be enough to move the clock.
        Assert.Equal(HttpStatusCode.Forbidden, clock.StatusCode);
    }

    [Fact]
    public void Texts_of_players_are_escaped_on_the_pages_of_the_operator()
    {
        // Reads a page with the operator's key in the header, but asks for HTML, because escaping
        // matters only there.
        string ReadInBrowser(string path)
        {
            using HttpResponseMessage page = server.Send(
                HttpMethod.Get,
                path,
                [],
                (ServerEndpoints.OperatorKeyHeader, ServerFolder.ReadKey(server.Folder)),
                ("Accept", "text/html")
            );
            using StreamReader text = new(page.Content.ReadAsStream());
            return text.ReadToEnd();
        }
        server.Ask<SendFeedbackResponse>(
            "anna",
            new SendFeedbackRequest { Text = "<script>alert(1)</script>", GameVersion = "1" }
        );
        // Stored directly, without a player's request. The time of the message is beyond any date,
        // and the page must still be built.
        server.Store(
            "bert/anna",
            new AbuseReport
            {
                ReportedPlayerId = "bert",
                Reasons = [0, 0, 1, 0],
                PrivateMessages =
                [
                    new()
                    {
                        SenderId = "bert",
                        Time = long.MaxValue,
                        Text = "You <b>fool</b>!",
                    },
                ],
            }
        );
        Assert.Contains("&lt;script&gt;", ReadInBrowser(ServerEndpoints.FeedbackPage));
        Assert.Contains("You &lt;b&gt;fool&lt;/b&gt;!", ReadInBrowser(ServerEndpoints.AbuseReportsPage + "?id=bert"));
    }
}
