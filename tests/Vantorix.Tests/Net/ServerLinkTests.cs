/*
 * Runs the game's side of the connection, ServerLink and the screens and requests that use it,
 * against a server that stops, restarts, falls silent or moves its clock. Connecting and answering
 * take time, so the tests wait with TestServer.RunUntil for one state before the next step relies
 * on it. Two tests put something else at the other end: a bare TcpListener that stops talking, and
 * a NetworkProxy that cuts the line. ServerLink is used through static members, while the server
 * belongs to the test instance, which xUnit creates anew for each test.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>The game's connection to its server.</summary>
public sealed class ServerLinkTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void Ping_is_answered_and_the_game_follows_the_clock_of_the_server()
    {
        // Moved before the connection exists, so the game has to take over the difference from the
        // first contact.
        server.Clock.Move(TimeSpan.FromDays(3));
        server.Connect();

        ServerPing.Instance.Send();
        TestServer.RunUntil(static () => ServerPing.HasServerAnswered);
        Assert.Equal(DateTime.UtcNow.AddDays(3), TrustedTime.Instance.UtcNow, TimeSpan.FromMinutes(1));

        server.Clock.Move(TimeSpan.FromDays(4));
        // The clock is now 3 + 4 = 7 days ahead. The threshold of 6 cannot be reached with the
        // first move alone and leaves a day to spare. No further ping is sent here, so the game
        // must learn of the change by itself.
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
        // An iterator runs only when it is enumerated. Passed as the headers, it therefore records
        // the thread that builds the request, and adds no header.
        IEnumerable<(string, string)> Sender()
        {
            sender = Environment.CurrentManagedThreadId;
            yield break;
        }
        ServerLink.Open(server.Address);
        // Follows Open without any wait in between, so that the request has to wait for the
        // connection.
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
    public void Request_without_a_server_fails_once_and_succeeds_when_the_server_is_back()
    {
        server.Connect();
        server.Stop();
        // The game must have noticed the loss first, so that the request meets a link that is
        // known to be down.
        TestServer.RunUntil(static () => !ServerLink.IsUp);
        List<bool> answers = [];
        StatusRequests.ReadSaveProtection("me", (success, _) => answers.Add(success));
        TestServer.RunUntil(() => answers.Count > 0);
        server.Restart();
        TestServer.RunUntil(static () => ServerLink.IsUp);
        StatusRequests.ReadSaveProtection("me", (success, _) => answers.Add(success));
        TestServer.RunUntil(() => answers.Count > 1);
        // Exactly two answers: the failed request is reported once and is not reported again as a
        // success after the restart.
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
            // Warnings about other things may come first, so this waits for one that names the
            // address.
            TestServer.RunUntil(() => warnings.Exists(line => line.Contains(server.Address, StringComparison.Ordinal)));
            // The expected text is taken from the system itself, so the test does not depend on
            // its language.
            Assert.Contains(new SocketException((int)SocketError.ConnectionRefused).Message, warnings[^1]);
        }
        finally
        {
            // The event is static and would otherwise keep calling this handler after the test.
            Log.Written -= Note;
            server.Resume();
        }
    }

    /// <summary>When a server restarts, a thousand games may have lost it at the same moment.</summary>
    [Theory]
    [InlineData("127.0.0.1", false)]
    [InlineData("https://example.org", true)]
    public void Games_return_to_a_distant_server_at_different_times(string address, bool isSpread)
    {
        TimeSpan delay = TimeSpan.FromSeconds(10);
        ServerLink.OpenUnwatched(address);
        // A random delay could equal the original once by chance, but hardly nine times in a row.
        // For the local address, all nine must be unchanged.
        Assert.Equal(isSpread, Enumerable.Range(0, 9).Any(_ => ServerLink.SpreadOut(delay) != delay));
    }

    /// <summary>
    /// As after the player's machine has slept for a long time: the connection looks open, but nobody is at its other
    /// end.
    /// </summary>
    [Fact]
    public void Client_reconnects_if_the_server_falls_silent()
    {
        // Shortened so that the test does not have to wait for the usual time.
        ServerLink.SilenceTimeout = TimeSpan.FromSeconds(0.5);
        using TcpListener listener = new(IPAddress.Loopback, 0);
        listener.Start();
        ServerLink.Open(listener.LocalEndpoint.ToString()!);
        TestServer.RunUntil(listener.Pending);
        using TcpClient first = listener.AcceptTcpClient();
        string welcome = JsonSerializer.Serialize(new ServerStatus("", 0, 1, 0)) + "\n";
        // Sends a single chunk, its length in hexadecimal, but not the empty chunk that would end
        // the response. The game thus sees an open connection on which nothing more arrives.
        first
            .GetStream()
            .Write(
                Encoding.ASCII.GetBytes(
                    $"HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n{welcome.Length:x}\r\n{welcome}\r\n"
                )
            );
        TestServer.RunUntil(static () => ServerLink.IsUp);
        // The first connection has already been accepted, so a pending one can only be a new
        // attempt.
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
        // Five requests at the same time need several connections, which then stay behind idle.
        Assert.DoesNotContain(null, await Task.WhenAll(Enumerable.Range(0, 5).Select(static _ => Ask(20))));
        line.ChangeNetwork();
        // 0.2 seconds are enough to run into a dead connection, but not to recover from it.
        Assert.Null(await Ask(0.2));
        // If only the connection that failed were given up, this request could pick the next dead
        // one and fail as well.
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
        // Gives the screen 200 frames in which it could fill. Without them, the check below would
        // prove nothing.
        for (int i = 0; i < 200; i++, Thread.Sleep(1))
            World.RunFrame();
        Assert.Null(GameObject.Find(filled));
        server.Restart();
        TestServer.RunUntil(() => GameObject.Find(filled) != null);
    }

    /// <summary>
    /// For each popup, how to open it and which button sends its request. The test receives only
    /// the name, which the test runner can display, and looks up the actions here.
    /// </summary>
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
        // The popup opened last is at the end of the list. It is remembered before the button is
        // pressed, because it leaves the list when it closes.
        BasePopup shown = PopupManager.Instance.OpenPopups[^1];
        RequestingPopups[popup].Press();
        TestServer.RunUntil(() => !shown.Exists());
    }

    [Fact]
    public void WebSocket_address_is_derived_from_the_address_of_the_server()
    {
        // An address without a scheme gets ws and, if it names no port, 47210; the colons within
        // an IPv6 address must not pass for a port. https becomes wss, and the host
        // "http.example.org" reveals a replacement that also changes the name.
        Dictionary<string, string> webSocketAddresses = new()
        {
            ["192.168.1.7:5000"] = "ws://192.168.1.7:5000/friends",
            ["[fd00::7]"] = "ws://[fd00::7]:47210/friends",
            ["[fd00::7]:5000"] = "ws://[fd00::7]:5000/friends",
            ["https://http.example.org/"] = "wss://http.example.org/friends",
        };
        // Keys and values of a dictionary are enumerated in the same order, so each result is
        // compared with its own expectation.
        Assert.Equal(
            webSocketAddresses.Values,
            webSocketAddresses.Keys.Select(static address =>
                ServerLink.ToWebSocketAddress(ServerLink.GetAddress(address), "/friends").ToString()
            )
        );
    }
}
