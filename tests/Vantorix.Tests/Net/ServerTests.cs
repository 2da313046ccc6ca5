using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json;
using Vantorix.Server;

namespace Vantorix.Tests;

public class ServerTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void Ping_is_answered_and_the_game_follows_the_clock_of_the_server()
    {
        server.Clock.Move(TimeSpan.FromDays(3));
        server.Connect();

        ServerPing.Instance.Send();
        TestServer.RunUntil(static () => ServerPing.HasServerAnswered);
        Assert.Equal(DateTime.UtcNow.AddDays(3), TrustedTime.Instance.UtcNow, TimeSpan.FromMinutes(1));

        server.Clock.Move(TimeSpan.FromDays(4));
        TestServer.RunUntil(static () => TrustedTime.Instance.UtcNow > DateTime.UtcNow.AddDays(6));
    }

    /// <summary>
    /// On the main thread, sending them would delay the frame in which the connection is established.
    /// </summary>
    [Fact]
    public async Task Requests_that_waited_for_the_connection_are_sent_on_a_background_thread()
    {
        // The game's main thread has no synchronization context either. The test's own one would move the requests to
        // another thread by itself.
        SynchronizationContext.SetSynchronizationContext(null);
        int game = Environment.CurrentManagedThreadId;
        int sender = 0;
        IEnumerable<(string, string)> Sender()
        {
            sender = Environment.CurrentManagedThreadId;
            yield break;
        }
        ServerLink.Open(server.Address);
        Task<byte[]?> waiting = ServerLink.Send(
            HttpMethod.Get,
            ServerEndpoints.NewsCards,
            null,
            Sender(),
            TimeSpan.FromSeconds(30)
        );
        TestServer.RunUntil(() => waiting.IsCompleted);
        Assert.NotNull(await waiting);
        Assert.NotEqual(game, sender);
    }

    [Fact]
    public void Leaderboards_rank_real_players_among_simulated_ones_even_after_a_restart()
    {
        PutOnBoard("anna", level: 181, stars: 700);
        server.Restart();
        PutOnBoard("bert", level: 30, stars: 60);

        ReadLeaderboardResponse world = server.Ask<ReadLeaderboardResponse>(
            "bert",
            new ReadLeaderboardRequest { IsForAllCountries = true, RowCount = 100 }
        );
        Assert.Equal("anna", world.Rows[0].Name);
        Assert.Equal(180, world.Rows[0].CampaignLevel);
        Assert.Equal(100, world.Rows.Count);
        Assert.InRange(int.Parse(world.OwnPlace), 2, 301);
        for (int row = 0; row < 100; row += 33)
            Assert.Equal(
                $"{row + 1}",
                server
                    .Ask<ReadPlayerCardResponse>("anna", new ReadPlayerCardRequest { PlayerId = world.Rows[row].Id })
                    .WorldPlace
            );

        ReadEndlessLeaderboardResponse endless = server.Ask<ReadEndlessLeaderboardResponse>(
            "anna",
            new ReadEndlessLeaderboardRequest { Points = int.MaxValue, RowCount = 3 }
        );
        Assert.Equal(("anna", "1", 3), (endless.Rows[0].Name, endless.OwnPlace, endless.Rows.Count));
        ReadEndlessLeaderboardResponse last = server.Ask<ReadEndlessLeaderboardResponse>(
            "bert",
            new ReadEndlessLeaderboardRequest { Points = 1, RowCount = 1 }
        );
        Assert.InRange(int.Parse(last.OwnPlace), 2, last.PlayerCount);
        Assert.Equal(
            "",
            server
                .Ask<ReadEndlessLeaderboardResponse>(
                    "nobody",
                    new ReadEndlessLeaderboardRequest { Points = 500, RowCount = 3 }
                )
                .OwnPlace
        );

        ReadLeaderboardResponse country = server.Ask<ReadLeaderboardResponse>(
            "anna",
            new ReadLeaderboardRequest { CountryCode = "fr", RowCount = 100 }
        );
        Assert.Equal(["anna", "bert"], country.Rows.Select(r => r.Name).Intersect(["anna", "bert"]));
        Assert.All(country.Rows, r => Assert.Equal("fr", r.CountryCode));
    }

    [Fact]
    public void Player_card_is_updated_when_the_player_returns_to_the_home_screen()
    {
        server.Connect();
        _ = StartupRequests.Instance;
        foreach (int level in new[] { 30, 33 })
        {
            ProtectedData.Set(SaveKeys.CampaignLevel, level);
            Scenes.Load("Home");
            TestServer.RunUntil(() => server.Find<PlayerCard>(CurrentPlayer.Id)?.CampaignLevel == level && HasTold());
        }

        // The player has continued on another device. The older progress on this device must not replace the card.
        server.RunInTurn<Vantorix.Server.Store>(static store =>
        {
            PlayerSave saved = store.Find<PlayerSave>(CurrentPlayer.Id)!;
            saved.Version = saved.Version + 1;
            saved.InstallationId = "another";
            saved.CampaignLevel = 60;
            store.Put(CurrentPlayer.Id, saved);
            PlayerCard card = store.Find<PlayerCard>(CurrentPlayer.Id)!;
            card.CampaignLevel = 60;
            store.Put(CurrentPlayer.Id, card);
        });
        ProtectedData.Set(SaveKeys.CampaignLevel, 34);
        Scenes.Load("Home");
        World.RunFrame();
        TestServer.RunUntil(HasTold);
        Assert.Equal(60, server.Find<PlayerCard>(CurrentPlayer.Id)!.CampaignLevel);
        static bool HasTold() => !ProgressSync.Instance.IsBusy && !ServerLink.HasPendingResponses;
    }

    /// <summary>The first card has the highest values that are possible in the game.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1_000_000_000)]
    public void Player_card_shows_no_higher_values_than_possible(int excess)
    {
        server.SetCard(
            "anna",
            new()
            {
                Name = "Anna",
                MatchPoints = 99_999 + excess,
                BestScoreDaysTo2020 = 730 + excess,
                ShipLookDigits = 9_999_999_999 + excess,
                CardLevelDigits = 999_999_999_999 + excess,
                OwnedDroneDigits = 1_111_111_111 + excess,
            }
        );
        PlayerCard card = server.Find<PlayerCard>("anna")!;
        Assert.Equal(
            (99_999, 730, 9_999_999_999, 999_999_999_999, 1_111_111_111),
            (
                card.MatchPoints,
                card.BestScoreDaysTo2020,
                card.ShipLookDigits,
                card.CardLevelDigits,
                card.OwnedDroneDigits
            )
        );
    }

    [Fact]
    public void Percentage_of_beaten_players_grows_with_the_level_but_never_reaches_100()
    {
        PutOnBoard("anna", level: 180, stars: 700);
        int[] beaten =
        [
            .. new[] { 0, 40, 180, int.MaxValue }.Select(level =>
                server
                    .Ask<ReadBeatenPercentResponse>("bert", new ReadBeatenPercentRequest { CampaignLevel = level })
                    .BeatenPercent
            ),
        ];
        Assert.Equal((0, 99, 99), (beaten[0], beaten[2], beaten[3]));
        Assert.InRange(beaten[1], 1, 98);
    }

    [Fact]
    public void Percentage_of_beaten_players_grows_with_the_match_points_but_never_reaches_100()
    {
        int[] beaten =
        [
            .. new[] { 20, 500, int.MaxValue }.Select(points =>
                server
                    .Ask<ReadBeatenPercentResponse>("bert", new ReadBeatenPercentRequest { MatchPoints = points })
                    .BeatenPercent
            ),
        ];
        Assert.InRange(beaten[0], 1, beaten[1] - 1);
        Assert.InRange(beaten[1], 1, 98);
        Assert.Equal(99, beaten[2]);
    }

    void PutOnBoard(string name, int level, int stars) =>
        server.SetCard(
            name,
            new()
            {
                Name = name,
                Id = "somebody-else",
                WorldScore = int.MaxValue,
                CampaignLevel = level,
                Stars = stars,
                CountryCode = "fr",
            }
        );

    [Fact]
    public void Player_id_can_be_used_only_with_the_password_of_its_first_user()
    {
        server.Ask<PingResponse>("anna", new PingRequest());
        SignInResponse thief = new() { PlayerId = "anna", DevicePassword = "a password that was guessed" };
        PingResponse reply = server.AskAs<PingResponse>(thief, new PingRequest(), device: "another");
        Assert.Equal((ReplyStatus.WrongDevicePassword, 0), (reply.Status, reply.ServerTime));
        Assert.Throws<WebSocketException>(() =>
            new TestClient(server, SocialProtocol.Path, "anna", thief.DevicePassword)
        );
    }

    [Fact]
    public void Notice_written_by_the_operator_is_shown_to_players_as_news()
    {
        server.WriteSetting("Notice", """{ "text": "A new season begins!", "page": "" }""");
        server.Connect();
        StartupRequests.ApplyFeatureSwitches(new() { OperatorNotices = 1 });
        TestServer.RunUntil(static () => ServerAnnouncements.OperatorNotice.Text != "");
        Assert.Equal((true, 0), (OperatorNoticePopup.HasUnreadNotice, ServerAnnouncements.OperatorNotice.LinkType));
        OperatorNoticePopup.Instance.Show(ServerAnnouncements.OperatorNotice.Text);
        Assert.False(OperatorNoticePopup.HasUnreadNotice);
    }

    static readonly Dictionary<string, (Action Open, Action Press)> RequestingPopups = new()
    {
        ["a letter with goods"] = (
            static () =>
                MailPopup.Instance.Show(
                    new()
                    {
                        Id = "gift",
                        Items = [MailItem.Gold],
                        ItemAmounts = [5],
                    },
                    static () => { }
                ),
            static () => MailPopup.Instance.ClickClose()
        ),
        ["the end of a season"] = (
            static () => MatchSeasonResultPopup.Instance.Show(1, 100),
            static () => MatchSeasonResultPopup.Instance.ClickClaim()
        ),
    };

    public static TheoryData<string> RequestingPopupNames => [.. RequestingPopups.Keys];

    [Theory, MemberData(nameof(RequestingPopupNames))]
    public void Popup_that_sends_a_request_closes_even_if_there_is_no_server(string popup)
    {
        RequestingPopups[popup].Open();
        BasePopup shown = PopupManager.Instance.OpenPopups[^1];
        RequestingPopups[popup].Press();
        TestServer.RunUntil(() => !shown.Exists());
    }

    /// <summary>
    /// Sends valid, truncated and altered messages to all endpoints. Each must get a response, and the server must go
    /// on.
    /// </summary>
    [Fact]
    public void Malformed_requests_do_not_harm_the_server()
    {
        Random random = new(7);
        byte[][] sound =
        [
            MessageFormat.Pack(new PingRequest()),
            MessageFormat.Pack(new UpdatePlayerCardRequest { Card = new PlayerCard { Name = "x" } }),
            MessageFormat.Pack(new ReadFriendLeaderboardRequest { FriendIds = ["a", "b"] }),
            MessageFormat.Pack(new ReportFirstStartRequest()),
        ];
        string[] doors = [ServerEndpoints.Game, ServerEndpoints.Clan, ServerEndpoints.Reports];
        Parallel.For(
            0,
            10_000,
            new ParallelOptions { MaxDegreeOfParallelism = 8 },
            turn =>
            {
                byte[] message;
                lock (random)
                {
                    message = [.. sound[random.Next(sound.Length)]];
                    if (turn % 3 == 0)
                        message = message[..random.Next(message.Length)];
                    for (int changes = random.Next(4); changes > 0 && message.Length > 0; changes--)
                        message[random.Next(message.Length)] = (byte)random.Next(256);
                }
                using HttpResponseMessage answer = server.PostAs("player-" + turn % 200, doors[turn % 3], message);
                Assert.True(
                    answer.StatusCode
                        is HttpStatusCode.OK
                            or HttpStatusCode.BadRequest
                            or HttpStatusCode.TooManyRequests,
                    $"{answer.StatusCode}"
                );
            }
        );

        Assert.Equal(5, server.Ask<PingResponse>("anna", new PingRequest { SequenceNumber = 5 }).SequenceNumber);
        ReadPlayerCardResponse refused = server.Ask<ReadPlayerCardResponse>(
            "anna",
            new ReadPlayerCardRequest { PlayerId = "nobody" }
        );
        Assert.Equal((ReplyStatus.Refused, null), (refused.Status, refused.PlayerMessage));
        using HttpResponseMessage huge = server.PostAs(
            "anna",
            ServerEndpoints.Game,
            new byte[Limits.MaxMessageBytes + 1],
            ("Expect", "100-continue")
        );
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, huge.StatusCode);
    }

    [Fact]
    public void Request_without_a_server_fails_once_and_succeeds_when_the_server_is_back()
    {
        server.Connect();
        server.Stop();
        TestServer.RunUntil(static () => !ServerLink.IsUp);
        List<bool> answers = [];
        StatusRequests.ReadSaveProtection("me", (success, _) => answers.Add(success));
        TestServer.RunUntil(() => answers.Count > 0);
        server.Restart();
        TestServer.RunUntil(static () => ServerLink.IsUp);
        StatusRequests.ReadSaveProtection("me", (success, _) => answers.Add(success));
        TestServer.RunUntil(() => answers.Count > 1);
        Assert.Equal([false, true], answers);
    }

    [Fact]
    public void Log_tells_why_a_server_cannot_be_reached()
    {
        server.Stop();
        List<string> warnings = [];
        void Note(LogKind kind, string text) => warnings.AddRange(kind == LogKind.Warning ? [text] : []);
        Log.Written += Note;
        try
        {
            ServerLink.Open(server.Address);
            TestServer.RunUntil(() => warnings.Exists(line => line.Contains(server.Address, StringComparison.Ordinal)));
            Assert.Contains(new SocketException((int)SocketError.ConnectionRefused).Message, warnings[^1]);
        }
        finally
        {
            Log.Written -= Note;
            server.Resume();
        }
    }

    /// <summary>
    /// As after the player's machine has slept for a long time: the connection looks open, but nobody is at its other
    /// end.
    /// </summary>
    [Fact]
    public void Client_reconnects_if_the_server_falls_silent()
    {
        ServerLink.SilenceTimeout = TimeSpan.FromSeconds(0.5);
        using TcpListener listener = new(IPAddress.Loopback, 0);
        listener.Start();
        ServerLink.Open(listener.LocalEndpoint.ToString()!);
        TestServer.RunUntil(listener.Pending);
        using TcpClient first = listener.AcceptTcpClient();
        string welcome = JsonSerializer.Serialize(new ServerStatus("", 0, 1, 0)) + "\n";
        first
            .GetStream()
            .Write(
                Encoding.ASCII.GetBytes(
                    $"HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n{welcome.Length:x}\r\n{welcome}\r\n"
                )
            );
        TestServer.RunUntil(static () => ServerLink.IsUp);
        TestServer.RunUntil(listener.Pending);
        ServerLink.Close();
    }

    /// <summary>
    /// A screen that sends several requests at once leaves as many idle connections behind, and all of them are dead
    /// after a change of network.
    /// </summary>
    [Fact]
    public async Task Only_the_first_request_fails_after_a_change_of_network()
    {
        static Task<byte[]?> Ask(double patience) =>
            ServerLink.Send(
                HttpMethod.Get,
                ServerEndpoints.Settings + "Control",
                null,
                [],
                TimeSpan.FromSeconds(patience)
            );
        using NetworkProxy line = new(server.Address);
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => ServerLink.IsUp);
        Assert.DoesNotContain(null, await Task.WhenAll(Enumerable.Range(0, 5).Select(static _ => Ask(20))));
        line.ChangeNetwork();
        Assert.Null(await Ask(0.2));
        Assert.NotNull(await Ask(10));
    }

    [Theory]
    [InlineData("Tournament", "Board")]
    [InlineData("Clan", "Found")]
    public void Screen_that_was_opened_without_a_server_fills_once_the_server_is_back(string scene, string filled)
    {
        server.Connect();
        server.Stop();
        TestServer.RunUntil(static () => !ServerLink.IsUp);
        Scenes.Load(scene);
        for (int i = 0; i < 200; i++, Thread.Sleep(1))
            World.RunFrame();
        Assert.Null(GameObject.Find(filled));
        server.Restart();
        TestServer.RunUntil(() => GameObject.Find(filled) != null);
    }

    [Theory]
    [InlineData("192.168.1.7:5000", "ws://192.168.1.7:5000/friends")]
    [InlineData("[fd00::7]", "ws://[fd00::7]:47210/friends")]
    [InlineData("[fd00::7]:5000", "ws://[fd00::7]:5000/friends")]
    [InlineData("https://http.example.org/", "wss://http.example.org/friends")]
    public void WebSocket_address_is_derived_from_the_address_of_the_server(string server, string place) =>
        Assert.Equal(place, ServerLink.ToWebSocketAddress(ServerLink.GetAddress(server), "/friends").ToString());

    /// <summary>
    /// A player who logs in with the device id of another must not pull that player into the account.
    /// </summary>
    [Fact]
    public void Device_can_be_linked_to_an_account_only_by_its_own_player()
    {
        server.SignIn("thief", "the-thief", device: "victim");
        Assert.Null(server.Find<LinkedDevice>("victim"));
        server.SignIn("victim", "its-owner", device: "victim");
        Assert.NotNull(server.Find<LinkedDevice>("victim"));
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
        foreach (string? key in new[] { null, "", new string('0', 64) })
        {
            using HttpRequestMessage asked = new(new(method), $"http://{server.Address}{door}")
            {
                Content = new StringContent("{}", Encoding.UTF8, "application/json"),
            };
            if (key != null)
                asked.Headers.TryAddWithoutValidation(ServerEndpoints.OperatorKeyHeader, key);
            using HttpResponseMessage answer = await web.SendAsync(asked);
            Assert.Equal(HttpStatusCode.Forbidden, answer.StatusCode);
        }
        if (!OperatingSystem.IsWindows())
        {
            Assert.Equal(
                UnixFileMode.UserRead | UnixFileMode.UserWrite,
                File.GetUnixFileMode(Path.Combine(server.Folder, ServerFolder.KeyFile))
            );
            Assert.Equal(
                UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute,
                File.GetUnixFileMode(server.Folder)
            );
        }
    }

    [Fact]
    public void Feedback_from_a_player_is_stored_for_the_operator_without_control_characters()
    {
        Assert.Equal(
            ReplyStatus.Ok,
            server
                .Ask<SendFeedbackResponse>(
                    "anna",
                    new SendFeedbackRequest { Text = " More \u001b[2Jwhales! ", GameVersion = "1.2" }
                )
                .Status
        );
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
