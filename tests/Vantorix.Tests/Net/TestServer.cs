using Microsoft.Data.Sqlite;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>
/// A server of one's own: a free port, an empty folder. <see cref="Connect"/> joins the game of this test to it;
/// <see cref="Ask"/> speaks for other players.
/// </summary>
sealed class TestServer : IDisposable
{
    static readonly HttpClient Web = new();

    readonly string folder = Path.Combine(TestProfile.Home, "server-" + Guid.NewGuid().ToString("N"));
    readonly List<LiveVisitor> visitors = [];
    readonly double matchPatience;
    readonly Limits limits;
    GameServer server;

    /// <param name="limits">For who tries what a real server takes.</param>
    public TestServer(double matchPace = 1, double matchPatience = 1, Limits? limits = null)
    {
        (MatchPace, this.matchPatience, this.limits) = (matchPace, matchPatience, limits ?? Wide);
        server = Start();
    }

    /// <summary>From its next start.</summary>
    public double MatchPace { get; set; }

    public IReadOnlyList<LiveVisitor> Visitors => visitors;

    public string Address => "127.0.0.1:" + server.Port;

    /// <summary>Where it keeps everything.</summary>
    public string Folder => folder;

    public ServerClock Clock => server.Get<ServerClock>();

    /// <summary>Days of play pass in seconds here: what is too much for a player is not for a test.</summary>
    static readonly Limits Wide = new(burst: 1_000_000);

    GameServer Start() => GameServer.Start(new ServerOptions { Port = server?.Port ?? 0, Folder = folder, Stays = true, Limits = limits, MatchPace = MatchPace, MatchPatience = matchPatience }).GetAwaiter().GetResult();

    /// <summary>As if it had been ended and started again, with all that it had stored.</summary>
    public void Restart()
    {
        Stop();
        Resume();
    }

    public void Resume() => server = Start();

    public void Stop() => server.DisposeAsync().AsTask().GetAwaiter().GetResult();

    /// <summary>As the operator does it, while the server runs.</summary>
    public void WriteSetting(string name, string json) =>
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "Settings")).FullName, name + ".json"), json);

    /// <summary>What its owner brings with each of his requests.</summary>
    public (string Name, string Value) Owner => (Doors.OwnerHeader, ServerFolder.ReadKey(folder));

    /// <summary>Another player's open line, as long as the server lives.</summary>
    public LiveVisitor Visit(string path, string name)
    {
        LiveVisitor visitor = new(this, path, name);
        visitors.Add(visitor);
        return visitor;
    }

    /// <summary>In a turn of its own, as if a request had led there.</summary>
    public void Do<T>(Action<T> act) where T : notnull => server.Get<Turns>().Take(() =>
    {
        act(server.Get<T>());
        return true;
    }).GetAwaiter().GetResult();

    /// <summary>Joins the game and lets it run until it is connected.</summary>
    public void Connect()
    {
        ServerLink.Open(Address);
        OwnerProof.Folder = folder;
        RunUntil(static () => ServerLink.IsUp);
    }

    /// <summary>Lets the game run until that has happened. Fails after a time that no sound machine needs.</summary>
    public static void RunUntil(Func<bool> happened)
    {
        for (DateTime last = DateTime.UtcNow.AddSeconds(30); !happened(); Thread.Sleep(1))
        {
            Assert.True(DateTime.UtcNow < last, "It never happened.");
            World.Tick();
        }
    }

    /// <summary>Lets the game run so long, and hear all that the server has to say to it.</summary>
    public static void Run(float seconds)
    {
        // What an answer opens takes presses by then.
        const int Opening = 48;

        Hear((int)MathF.Round(seconds * 60));
        do
        {
            while (IsDue())
                Hear(Opening);
            // What has come just now is heard, and what that opens writes its texts. It may also ask anew.
            World.Tick();
            World.Tick();
        }
        while (IsDue());

        // On a busy machine an answer may come with the last picture.
        static void Hear(int pictures)
        {
            for (int left = pictures; left > 0; left--)
            {
                if (IsDue())
                {
                    RunUntil(static () => !IsDue());
                    left = Math.Max(left, Opening);
                }
                World.Tick();
            }
        }

        // An answer that has come is seen only when the words "Please wait" have gone.
        static bool IsDue() => ServerLink.IsAwaited || UIWaiting.hasInstance;
    }

    /// <summary>For what the server does by itself.</summary>
    public static void Until(Func<bool> happened)
    {
        for (DateTime last = DateTime.UtcNow.AddSeconds(30); !happened(); Thread.Sleep(50))
            Assert.True(DateTime.UtcNow < last, "It never happened.");
    }

    /// <summary>What the server has stored.</summary>
    public T? Find<T>(string id) where T : class => server.Get<Turns>().Take(() => server.Get<Store>().Find<T>(id)).GetAwaiter().GetResult();

    /// <summary>As if it had come about there.</summary>
    public void Store<T>(string id, T value) where T : class => server.Get<Turns>().Take(() =>
    {
        server.Get<Store>().Put(id, value);
        return true;
    }).GetAwaiter().GetResult();

    /// <summary>The answer that this player gets. A name stands for the same player again and again.</summary>
    public TReply Ask<TReply>(string player, BaseRequest request) where TReply : class => Ask<TReply>(player, Doors.Game, Doors.PasswordHeader, Messages.Pack(request));

    public TReply AskClan<TReply>(string player, ClanBaseRequest request) where TReply : class => Ask<TReply>(player, Doors.Clan, Doors.ClanPasswordHeader, Messages.Pack(request));

    /// <summary>Returns its number. Who has one already keeps that.</summary>
    public int FoundClan(string leader)
    {
        AskClan<ClanBaseResponse>(leader, new CreateClanRequest { clan = new() { name = "Clan of " + leader } });
        return AskClan<ReadClanInfoResponse>(leader, new ReadClanInfoRequest { name = leader }).clan!.clanId;
    }

    /// <summary>The game's player asks there, and is let in.</summary>
    public int JoinClanOf(string leader)
    {
        int clan = FoundClan(leader);
        bool hasAsked = false;
        GameRequests.AskClan(new AskJoinClanRequest { clanId = clan }, _ => hasAsked = true);
        RunUntil(() => hasAsked);
        Assert.Equal(0, AskClan<ClanBaseResponse>(leader, new ApproveJoinClanRequest { userId = SyncUtils.GetDeviceId(), accept = true }).status);
        return clan;
    }

    TReply Ask<TReply>(string player, string door, string passwordHeader, byte[] message, string? proof = null) where TReply : class
    {
        using HttpResponseMessage answer = Post(door, message, (Doors.PlayerHeader, player), (Doors.DeviceHeader, "device-of-" + player), (passwordHeader, proof ?? "the-secret-of-" + player));
        return Messages.Unpack<TReply>(answer.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync().GetAwaiter().GetResult());
    }

    /// <summary>For who has a proof from the server.</summary>
    public TReply AskAs<TReply>(MGMonoAccount_LinkResponse account, BaseRequest request) where TReply : class => Ask<TReply>(account.lId, Doors.Game, Doors.PasswordHeader, Messages.Pack(request), account.pw);

    public TReply AskClanAs<TReply>(MGMonoAccount_LinkResponse account, ClanBaseRequest request) where TReply : class => Ask<TReply>(account.lId, Doors.Clan, Doors.ClanPasswordHeader, Messages.Pack(request), account.pw);

    /// <summary>The kinds of records and the boards in which that word stands, whatever feature keeps them.</summary>
    public string[] PlacesWith(string word)
    {
        using SqliteConnection file = new($"Data Source={Path.Combine(folder, "vantorix.db")};Pooling=False");
        file.Open();
        using SqliteCommand search = file.CreateCommand();
        search.CommandText = "SELECT kind FROM Records WHERE instr(id || json, $word) UNION SELECT board FROM Boards WHERE id = $word ORDER BY 1";
        search.Parameters.AddWithValue("$word", word);
        using SqliteDataReader rows = search.ExecuteReader();
        List<string> places = [];
        while (rows.Read())
            places.Add(rows.GetString(0));
        return [.. places];
    }

    /// <summary>Records under names that the next stranger could choose for himself, and delete with his account. Who is followed or written to has a book and a box before he comes, and nobody deletes where others have gone.</summary>
    IEnumerable<string> FindStray()
    {
        using SqliteConnection file = new($"Data Source={Path.Combine(folder, "vantorix.db")};Pooling=False");
        file.Open();
        using SqliteCommand search = file.CreateCommand();
        search.CommandText = "SELECT kind, id FROM Records";
        using SqliteDataReader rows = search.ExecuteReader();
        List<(string Kind, string Owner)> all = [];
        while (rows.Read())
            all.Add((rows.GetString(0), rows.GetString(1).Split('/')[^1]));
        HashSet<string> players = [.. all.Where(static row => row.Kind is nameof(Credentials) or nameof(DeletedAccount)).Select(static row => row.Owner)];
        return all.Where(row => Gate.IsName(row.Owner) && !players.Contains(row.Owner) && row.Kind is not (nameof(FriendBook) or nameof(LetterBox) or nameof(FormerGuest)) && !row.Owner.StartsWith("device-of-", StringComparison.Ordinal)).Select(static row => $"{row.Kind} {row.Owner}");
    }

    public HttpResponseMessage Post(string path, byte[] body, params (string Name, string Value)[] headers) => Send(HttpMethod.Post, path, body, headers);

    public HttpResponseMessage Send(HttpMethod method, string path, byte[] body, params (string Name, string Value)[] headers)
    {
        using HttpRequestMessage message = new(method, $"http://{Address}{path}") { Content = new ByteArrayContent(body) };
        foreach ((string name, string value) in headers)
            message.Headers.TryAddWithoutValidation(name, value);
        return Web.Send(message);
    }

    public void Dispose()
    {
        visitors.ForEach(static visitor => visitor.Dispose());
        ServerLink.Close();
        Stop();
        Assert.Empty(FindStray());
        Directory.Delete(folder, recursive: true);
    }
}
