using System.Runtime.CompilerServices;
using System.Text;
using Microsoft.Data.Sqlite;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>
/// A real server for one test, with a free port and an empty folder. <see cref="Connect"/> connects the game of the
/// test. Other players are simple clients of the server.
/// </summary>
sealed partial class TestServer : IDisposable
{
    static readonly HttpClient Web = new();

    readonly string folder = Path.Combine(TestProfile.Home, "server-" + Guid.NewGuid().ToString("N"));
    readonly double matchWaitFactor;
    readonly Limits limits;
    GameServer server;

    /// <param name="limits">Needed only by tests of the limits. By default, clients are practically unlimited.</param>
    /// <param name="version">The version whose database the server opens. By default, it begins with an empty one.</param>
    public TestServer(
        double matchPace = 1,
        double matchPatience = 1,
        Limits? limits = null,
        EarlierVersion? version = null
    )
    {
        (MatchPace, this.matchWaitFactor, this.limits) = (matchPace, matchPatience, limits ?? Unlimited);
        version?.CopyServer(folder);
        server = Start();
    }

    /// <summary>Takes effect when the server starts the next time.</summary>
    public double MatchPace { get; set; }

    public string Address => "127.0.0.1:" + server.Port;

    /// <summary>Folder in which the server keeps all its files.</summary>
    public string Folder => folder;

    public ServerClock Clock => Get<ServerClock>();

    /// <summary>
    /// Returns what the server has logged since the last call. If it has logged an exception, the test fails, unless it
    /// has taken it here.
    /// </summary>
    public string TakeLog()
    {
        string file = Path.Combine(folder, "server.log");
        string text = File.Exists(file) ? File.ReadAllText(file) : "";
        File.Delete(file);
        return text;
    }

    /// <summary>Returns one of the server's own objects.</summary>
    public T Get<T>()
        where T : notnull => server.Get<T>();

    /// <summary>Tests play through days within seconds, which would exceed the usual limits.</summary>
    static readonly Limits Unlimited = new(burst: 1_000_000);

    GameServer Start() =>
        GameServer
            .Start(
                new ServerOptions
                {
                    Port = server?.Port ?? 0,
                    Folder = folder,
                    KeepsRunning = true,
                    Limits = limits,
                    MatchSpeed = MatchPace,
                    MatchWaitFactor = matchWaitFactor,
                }
            )
            .GetAwaiter()
            .GetResult();

    /// <summary>Stops the server and starts it again with everything that it has stored.</summary>
    public void Restart()
    {
        Stop();
        Resume();
    }

    public void Resume() => server = Start();

    public void Stop() => server.DisposeAsync().AsTask().GetAwaiter().GetResult();

    /// <summary>Writes a settings file while the server runs, as its operator would.</summary>
    public void WriteSetting(string name, string json) =>
        File.WriteAllText(
            Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "Settings")).FullName, name + ".json"),
            json
        );

    /// <summary>Offers a mail with crystals to all players.</summary>
    public void OfferMailGift(string id, int crystals) =>
        WriteSetting(
            "Mail",
            $$"""[{ "id": "{{id}}", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": {{crystals}} } }]"""
        );

    /// <summary>Sends a command of the operator, and returns the status code and the text of the response.</summary>
    /// <param name="body">Null for a GET request.</param>
    public string SendAsOperator(string path, string? body = "")
    {
        using HttpResponseMessage response = Send(
            body == null ? HttpMethod.Get : HttpMethod.Post,
            path,
            Encoding.UTF8.GetBytes(body ?? ""),
            (ServerEndpoints.OperatorKeyHeader, ServerFolder.ReadKey(folder))
        );
        return $"{(int)response.StatusCode} {response.Content.ReadAsStringAsync().GetAwaiter().GetResult()}";
    }

    /// <summary>Runs an action in a turn of its own, as if a request had caused it.</summary>
    public void RunInTurn<T>(Action<T> action)
        where T : notnull => server.Get<TurnQueue>().Run(() => action(server.Get<T>())).GetAwaiter().GetResult();

    /// <summary>Connects the game to this server, and runs it until the connection is up.</summary>
    public void Connect()
    {
        ServerLink.Open(Address);
        OperatorProof.CustomServerFolder = folder;
        RunUntil(static () => ServerLink.IsUp);
    }

    /// <summary>Connects the game, and logs its player in to friends and chats.</summary>
    public void LogIn()
    {
        Connect();
        RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
    }

    /// <summary>Lets time pass on the server, as if nobody had played in between. A connected game follows.</summary>
    public void Skip(TimeSpan time)
    {
        Clock.Move(time);
        if (ServerLink.IsUp)
            TrustedTime.FollowServerClock(Clock.UtcMilliseconds, Clock.Speed);
    }

    public void SkipTo(DateTime utc) => Skip(utc - Clock.UtcNow);

    /// <summary>Sends a clan request from the game, and runs it until the response has arrived.</summary>
    public static TReply SendAndWait<TReply>(ClanRequest<TReply> request)
        where TReply : ClanBaseResponse
    {
        TReply? reply = null;
        string? problem = null;
        ClanRequests.Send(request, received => reply = received, text => problem = text);
        RunUntil(() => reply != null || problem != null);
        Assert.Null(problem);
        return reply!;
    }

    /// <summary>
    /// Runs the game until the condition is met. Fails after 30 seconds, which is more than any working machine needs.
    /// </summary>
    /// <param name="conditionText">The condition as it stands in the test, for the error message.</param>
    public static void RunUntil(
        Func<bool> condition,
        [CallerArgumentExpression(nameof(condition))] string conditionText = ""
    )
    {
        for (DateTime deadline = DateTime.UtcNow.AddSeconds(30); !condition(); Thread.Sleep(1))
        {
            Assert.True(DateTime.UtcNow < deadline, $"This did not happen within 30 seconds: {conditionText}");
            World.RunFrame();
        }
    }

    /// <summary>Runs the game for some seconds, and longer if responses from the server are still pending.</summary>
    public static void Run(float seconds)
    {
        // Frames after which a screen that a response has opened accepts taps.
        const int OpeningFrames = 48;

        RunFrames((int)MathF.Round(seconds * 60));
        do
        {
            while (IsResponsePending())
                RunFrames(OpeningFrames);
            // Process the responses that have just arrived, and let the screens that they open fill in their texts.
            // These may send new requests.
            World.RunFrame();
            World.RunFrame();
        } while (IsResponsePending());

        // Runs some frames. If a response arrives in the last ones, as it may on a busy machine, more frames are added.
        static void RunFrames(int frames)
        {
            for (int left = frames; left > 0; left--)
            {
                if (IsResponsePending())
                {
                    RunUntil(static () => !IsResponsePending());
                    left = Math.Max(left, OpeningFrames);
                }
                World.RunFrame();
            }
        }

        // Whether a response is pending. It takes effect only when the "Please wait" overlay has gone.
        static bool IsResponsePending() => ServerLink.HasPendingResponses || WaitingPopup.HasInstance;
    }

    /// <summary>
    /// Runs the same number of frames on each machine. All responses arrive before the next frame, however long they take.
    /// </summary>
    public static void RunSteadily(float seconds)
    {
        for (int left = (int)MathF.Round(seconds * 60); left > 0; left--)
        {
            SpinWait.SpinUntil(static () => !ServerLink.HasPendingResponses, TimeSpan.FromSeconds(30));
            World.RunFrame();
        }
    }

    /// <summary>Waits for something that the server does by itself, without running the game.</summary>
    /// <param name="conditionText">The condition as it stands in the test, for the error message.</param>
    public static void WaitUntil(
        Func<bool> condition,
        [CallerArgumentExpression(nameof(condition))] string conditionText = ""
    )
    {
        for (DateTime deadline = DateTime.UtcNow.AddSeconds(30); !condition(); Thread.Sleep(50))
            Assert.True(DateTime.UtcNow < deadline, $"This did not happen within 30 seconds: {conditionText}");
    }

    /// <summary>Returns a record that the server has stored, or null.</summary>
    public T? Find<T>(string id)
        where T : class => server.Get<TurnQueue>().Run(() => server.Get<Store>().Find<T>(id)).GetAwaiter().GetResult();

    /// <summary>Stores a record as if it had been created on the server.</summary>
    public void Store<T>(string id, T value)
        where T : class => RunInTurn<Store>(store => store.Put(id, value));

    /// <summary>
    /// Returns the kinds of records and the leaderboards that contain a word, whichever feature stores them.
    /// </summary>
    public string[] FindRecordKinds(string word) =>
        [
            .. ReadRecords()
                .Where(record => (record.Id + record.Json).Contains(word, StringComparison.Ordinal))
                .Select(static record => record.Kind)
                .Concat(Query("SELECT board, id FROM Boards").Where(row => row[1] == word).Select(static row => row[0]))
                .Distinct()
                .Order(StringComparer.Ordinal),
        ];

    /// <summary>Returns everything that is stored, as JSON.</summary>
    public IReadOnlyList<(string Kind, string Id, string Json)> ReadRecords() =>
        [
            .. Query("SELECT kind, id, json FROM Records ORDER BY kind, id")
                .Select(static row => (row[0], row[1], row[2])),
        ];

    List<string[]> Query(string sql)
    {
        using SqliteConnection connection = new($"Data Source={Path.Combine(folder, "vantorix.db")};Pooling=False");
        connection.Open();
        using SqliteCommand command = connection.CreateCommand();
        command.CommandText = sql;
        using SqliteDataReader reader = command.ExecuteReader();
        List<string[]> rows = [];
        while (reader.Read())
            rows.Add([.. Enumerable.Range(0, reader.FieldCount).Select(reader.GetString)]);
        return rows;
    }

    /// <summary>
    /// Returns the records whose id belongs to no player. A stranger could choose such an id, and delete the records
    /// together with the account. Friends and messages may be stored before their player's first visit.
    /// </summary>
    IEnumerable<string> FindOrphanedRecords()
    {
        string[] exceptions = [StoredNames.Get(typeof(FriendRecord)), StoredNames.Get(typeof(PendingMessages))];
        string[] ownerKinds = [StoredNames.Get(typeof(Credentials)), StoredNames.Get(typeof(DeletedAccount))];
        (string Kind, string Owner)[] records =
        [
            .. Query("SELECT kind, id FROM Records").Select(static row => (row[0], row[1].Split('/')[^1])),
        ];
        HashSet<string> players =
        [
            .. records.Where(row => ownerKinds.Contains(row.Kind)).Select(static row => row.Owner),
        ];
        return records
            .Where(row =>
                Authenticator.IsValidId(row.Owner)
                && !players.Contains(row.Owner)
                && !exceptions.Contains(row.Kind)
                && !row.Owner.StartsWith("device-of-", StringComparison.Ordinal)
            )
            .Select(static row => $"{row.Kind} {row.Owner}");
    }

    public HttpResponseMessage Post(string path, byte[] body, params (string Name, string Value)[] headers) =>
        Send(HttpMethod.Post, path, body, headers);

    public HttpResponseMessage Send(
        HttpMethod method,
        string path,
        byte[] body,
        params (string Name, string Value)[] headers
    )
    {
        using HttpRequestMessage message = new(method, $"http://{Address}{path}")
        {
            Content = new ByteArrayContent(body),
        };
        foreach ((string name, string value) in headers)
            message.Headers.TryAddWithoutValidation(name, value);
        return Web.Send(message);
    }

    public void Dispose()
    {
        visitors.ForEach(static visitor => visitor.Dispose());
        ServerLink.Close();
        Stop();
        string log = TakeLog();
        Assert.False(log.Contains("Exception", StringComparison.Ordinal), log);
        Assert.Empty(FindOrphanedRecords());
        Directory.Delete(folder, recursive: true);
    }
}
