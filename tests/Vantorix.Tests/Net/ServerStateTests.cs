/*
 * Damages, deletes or locks the files in which the server keeps its data, then checks what it
 * recovers, logs or refuses. Some tests drive a whole TestServer, which they stop before touching
 * its files and resume afterwards; others open a Store directly on a folder of their own, or run
 * the Launcher for its exit code. Write, Cut and the table of damages alter files in place, while
 * Save and Load store and fetch one player's progress as the evidence. Steps that could hang have
 * a time limit, so a blocked server fails the test.
 */
using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Tests that the server gets its stored data back, whatever has happened to the state file.</summary>
public class ServerStateTests
{
    /// <summary>
    /// Ways to spoil a file, by the name that the theory shows for each. They need the file to be
    /// closed, and they are deterministic, so a failure can be repeated.
    /// </summary>
    static readonly Dictionary<string, Action<string>> Damages = new()
    {
        ["no head"] = static file => Write(file, new byte[16]),
        ["half of it"] = static file => Cut(file, new FileInfo(file).Length / 2),
        ["a page"] = static file => Write(file, new byte[4096], at: 4096),
        ["noise"] = static file => Write(file, [.. Enumerable.Range(0, 5000).Select(static i => (byte)(i * i / 7))]),
        ["another text"] = static file => File.WriteAllText(file, "This is no state."),
        ["empty"] = static file => Cut(file, 0),
        ["gone"] = File.Delete,
    };

    public static TheoryData<string> Kinds => [.. Damages.Keys];

    /// <summary>
    /// Overwrites bytes in place. OpenWrite does not truncate, so what lies before and after them
    /// is kept: 4096 bytes at 4096 change only bytes 4096 to 8191.
    /// </summary>
    static void Write(string file, byte[] over, long at = 0)
    {
        using FileStream stream = File.OpenWrite(file);
        stream.Position = at;
        stream.Write(over);
    }

    /// <summary>
    /// Shortens the file to its first bytes; a length of 0 leaves an empty file, which is a
    /// different case from a missing one.
    /// </summary>
    static void Cut(string file, long length)
    {
        using FileStream stream = File.OpenWrite(file);
        stream.SetLength(length);
    }

    /// <summary>
    /// Uploads under the same player, installation and save number each time, and fails the test at
    /// once if the server does not accept it.
    /// </summary>
    static void Save(TestServer server, string data) =>
        Assert.True(
            server
                .Ask<UploadSaveResponse>(
                    "anna",
                    new UploadSaveRequest
                    {
                        Save = new()
                        {
                            ProgressJson = data,
                            InstallationId = "i",
                            SaveNumber = 1,
                        },
                    }
                )
                .IsAccepted
        );

    /// <summary>
    /// Gives null if the server has no save for the player, which is how a test recognizes an empty
    /// state.
    /// </summary>
    static string? Load(TestServer server) =>
        server.Ask<DownloadSaveResponse>("anna", new DownloadSaveRequest()).Save?.ProgressJson;

    [Theory, MemberData(nameof(Kinds))]
    public void Damaged_state_file_is_replaced_by_its_copy(string damage)
    {
        using TestServer server = new();
        Save(server, "{<1>}");
        server.Restart();
        string copy = Path.Combine(server.Folder, StoreCopy.CopyFile);
        // The copy appears some time after the restart, so the test has to wait for it before it
        // may spoil the state file.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(copy), TimeSpan.FromSeconds(30)));
        // Without the stop, the running server could still write to the file that is being
        // damaged.
        server.Stop();
        Damages[damage](Path.Combine(server.Folder, StoreCopy.StateFile));
        server.Resume();
        Assert.Equal("{<1>}", Load(server));
    }

    [Fact]
    public void State_file_with_a_damaged_page_stays_in_use_if_its_copy_cannot_be_read()
    {
        const int Page = 4096;
        // The text of 409,600 characters takes up about a hundred pages and so makes up nearly the
        // whole file.
        const int Long = 100 * Page;
        string folder = TestProfile.CreateFolder();
        string state = Path.Combine(folder, StoreCopy.StateFile);
        using (Store store = new(folder))
        {
            store.Put("anna", new PlayerSave { ProgressJson = "1" });
            store.Put("ben", new PlayerSave { ProgressJson = new string('b', Long) });
        }
        File.WriteAllText(Path.Combine(folder, StoreCopy.CopyFile), "This is no copy.");
        // Half of Long is 50 pages, so the zeros start 204,800 bytes before the end, amid ben's
        // text. Anna's small record is not touched and can still be read.
        Write(state, new byte[Page], at: new FileInfo(state).Length - Long / 2);
        using Store damaged = new(folder);
        // Only the damaged state file holds this record, so finding it proves that the file was
        // not given up for an unreadable copy.
        Assert.Equal("1", damaged.Find<PlayerSave>("anna")?.ProgressJson);
    }

    /// <summary>
    /// If a server with few players is killed, its changes of the last days may be only in the -wal file, while the
    /// state file itself is older.
    /// </summary>
    [Theory]
    [InlineData(0, "2")]
    [InlineData(5, "1")]
    public void Copy_replaces_a_state_with_a_damaged_page_only_if_that_costs_a_day_at_most(
        int daysSinceLastWrite,
        string kept
    )
    {
        // The copy holds "1" for anna, the state's -wal file "2". If that file was written today,
        // the copy is five days behind and the state stays, which gives "2". If both are five days
        // old, the copy costs nothing and replaces the state, which gives "1".
        const int Page = 4096;
        const int Long = 100 * Page;
        string folder = TestProfile.CreateFolder();
        string killed = Path.Combine(folder, "killed");
        string state = Path.Combine(killed, StoreCopy.StateFile);
        string copy = Path.Combine(killed, StoreCopy.CopyFile);
        Directory.CreateDirectory(killed);
        using (Store store = new(folder))
        {
            store.Put("anna", new PlayerSave { ProgressJson = "1" });
            store.Put("ben", new PlayerSave { ProgressJson = new string('b', Long) });
        }
        // Taken after the store is closed, when SQLite has moved its pending changes into the main
        // file, so this one file is complete.
        File.Copy(Path.Combine(folder, StoreCopy.StateFile), copy);
        using (Store store = new(folder))
        {
            store.Put("anna", new PlayerSave { ProgressJson = "2" });
            // Both files are taken while the store is still open, as a kill would leave them.
            // Closing it first would merge the -wal file into the state and remove it.
            foreach (string part in new[] { "", "-wal" })
                File.Copy(Path.Combine(folder, StoreCopy.StateFile + part), state + part);
        }
        Write(state, new byte[Page], at: new FileInfo(state).Length - Long / 2);
        // The times are set after the last write, because writing the damaged page would renew
        // them.
        File.SetLastWriteTimeUtc(state, DateTime.UtcNow.AddDays(-5));
        File.SetLastWriteTimeUtc(copy, DateTime.UtcNow.AddDays(-5));
        File.SetLastWriteTimeUtc(state + "-wal", DateTime.UtcNow.AddDays(-daysSinceLastWrite));
        using Store next = new(killed);
        Assert.Equal(kept, next.Find<PlayerSave>("anna")?.ProgressJson);
    }

    [Fact]
    public void Unreadable_state_without_a_copy_is_kept_aside_and_the_server_starts_empty()
    {
        using TestServer server = new();
        Save(server, "{1}");
        server.Stop();
        Damages["no head"](Path.Combine(server.Folder, StoreCopy.StateFile));
        server.Resume();
        Assert.Null(Load(server));
        // The unreadable file must still exist under a new name, so that an operator can try to
        // rescue data from it.
        Assert.Single(Directory.GetFiles(server.Folder, "damaged-*.db"));
    }

    [Fact]
    public void Copy_is_not_overwritten_after_the_state_file_was_deleted_under_a_running_server()
    {
        // Windows normally refuses to delete a file that is open, so the situation cannot be
        // produced there.
        if (OperatingSystem.IsWindows())
            return;
        string folder = TestProfile.CreateFolder();
        string state = Path.Combine(folder, StoreCopy.StateFile);
        string copy = Path.Combine(folder, StoreCopy.CopyFile);
        using (Store begun = new(folder))
            begun.Put("anna", new PlayerSave { ProgressJson = "1" });
        File.Copy(state, copy);
        File.SetLastWriteTimeUtc(copy, DateTime.UtcNow.AddHours(-1));
        using (Store running = new(folder))
        {
            // The open store keeps working on the deleted file, which no longer has a name in the
            // folder.
            File.Delete(state);
            using StoreCopy next = new(new ServerOptions { Folder = folder }, new ServerLog(folder), running);
            // The appearance of the log is the sign that the copying has run and reported
            // something. Checking earlier would pass without having tested anything.
            Assert.True(
                SpinWait.SpinUntil(() => File.Exists(Path.Combine(folder, "server.log")), TimeSpan.FromSeconds(30))
            );
        }
        using Store again = new(folder);
        // The state file is gone, so the record can come only from the copy, which must therefore
        // have been left intact.
        Assert.Equal("1", again.Find<PlayerSave>("anna")?.ProgressJson);
    }

    /// <summary>An error that cannot be written to the log must still reach the operator.</summary>
    [Fact]
    public void Error_is_printed_to_the_console_if_the_log_file_cannot_be_written()
    {
        string folder = TestProfile.CreateFolder();
        // A directory of this name makes it impossible to open the log as a file.
        Directory.CreateDirectory(Path.Combine(folder, "server.log"));
        // The error writer belongs to the whole process, so it has to be put back even if the test
        // fails.
        TextWriter console = Console.Error;
        using StringWriter heard = new();
        try
        {
            Console.SetError(heard);
            new ServerLog(folder).Write("The disk is full.\n   at Store.Put");
        }
        finally
        {
            Console.SetError(console);
        }
        // The console gets just the first line of the error, without the stack trace that follows
        // it.
        Assert.Equal("The disk is full.", heard.ToString().Trim());
    }

    [Fact]
    public async Task Request_that_fails_because_the_disk_is_full_is_answered_and_logged()
    {
        using TestServer server = new();
        Save(server, "{1}");
        // SQLite does not go below the present size, so this freezes the file at the pages it has.
        // The 500,000 digits need over 120 more and fail as on a full disk.
        server.RunInTurn<Store>(static store => store.Execute("PRAGMA max_page_count = 1"));
        UploadSaveRequest large = new()
        {
            Save = new()
            {
                ProgressJson = $"{{{new string('1', 500_000)}}}",
                InstallationId = "i",
                SaveNumber = 1,
            },
        };
        // Run on another thread with a time limit, so that a request that never gets a response
        // fails the test instead of blocking it.
        UploadSaveResponse refused = await Task.Run(() => server.Ask<UploadSaveResponse>("bert", large))
            .WaitAsync(TimeSpan.FromSeconds(30));
        Assert.False(refused.IsAccepted);
        Assert.Contains("disk is full", server.TakeLog());
        Assert.Equal("{1}", Load(server));
    }

    [Fact]
    public void Damaged_record_that_breaks_a_page_of_the_operator_is_logged()
    {
        using TestServer server = new();
        server.Ask<SendFeedbackResponse>("anna", new SendFeedbackRequest { Text = "Hello" });
        // There is no WHERE, so every record becomes a lone brace, which is not valid JSON.
        server.RunInTurn<Store>(static store => store.Execute("UPDATE Records SET json = '{'"));
        Assert.StartsWith("500", server.SendAsOperator(ServerEndpoints.FeedbackPage, null));
        Assert.Contains(ServerEndpoints.FeedbackPage, server.TakeLog());
    }

    [Fact]
    public async Task Server_shuts_down_even_if_its_database_refuses_every_change()
    {
        using TestServer server = new();
        // From here on SQLite refuses each change on this connection, while reading still works.
        server.RunInTurn<Store>(static store => store.Execute("PRAGMA query_only = 1"));
        // The action does nothing itself, yet its caller has to learn that the database failed:
        // the task is expected to end with the database's exception.
        Task waiting = Task.Run(() => server.RunInTurn<Store>(static _ => { }));
        // The server must have met the failure before it is stopped, or the test would cover an
        // ordinary shutdown.
        TestServer.WaitUntil(() => server.TakeLog().Contains("Cannot write to the database", StringComparison.Ordinal));
        await Task.Run(server.Stop).WaitAsync(TimeSpan.FromSeconds(30));
        await Assert.ThrowsAsync<Microsoft.Data.Sqlite.SqliteException>(() => waiting);
    }

    /// <summary>
    /// Stands for a terminal whose output is held up: each line waits for the signal before it is
    /// recorded. The queue is concurrent because lines may be written on one thread while the test
    /// counts them on another.
    /// </summary>
    sealed class PausedConsole(WaitHandle goesOn) : StringWriter
    {
        public readonly ConcurrentQueue<string?> Lines = [];

        public override void WriteLine(string? line)
        {
            goesOn.WaitOne();
            Lines.Enqueue(line);
        }
    }

    /// <summary>Settings are read while other players wait, and every mistake in them is printed.</summary>
    [Fact]
    public async Task Paused_terminal_does_not_block_the_server()
    {
        using ManualResetEvent goesOn = new(false);
        PausedConsole terminal = new(goesOn);
        // The terminal is still blocked here, so this ends in time only if Print does not wait for
        // the line to be written.
        await Task.Run(() => Array.ForEach(["one", "two", "three"], line => ServerLog.Print(line, terminal)))
            .WaitAsync(TimeSpan.FromSeconds(30));
        // The event stays set, so this releases the waiting lines and lets later ones through at
        // once.
        goesOn.Set();
        ServerLog.Print("four", terminal);
        // Print may return before its line is out, so the test waits for the fourth line before it
        // compares the order.
        Assert.True(SpinWait.SpinUntil(() => terminal.Lines.Count == 4, TimeSpan.FromSeconds(30)));
        Assert.Equal(["one", "two", "three", "four"], terminal.Lines);
    }

    /// <summary>SQLite keeps more files next to an open database, and a full disk has no room for them.</summary>
    [Fact]
    public async Task Server_exits_without_a_crash_if_its_state_cannot_be_opened()
    {
        string folder = TestProfile.CreateFolder();
        // SQLite needs this name for its write-ahead log, and a directory in its place stops it
        // from opening the database.
        Directory.CreateDirectory(Path.Combine(folder, StoreCopy.StateFile + "-wal"));
        Assert.Equal(1, await Launcher.Run(["--port", "0", "--folder", folder]));
    }

    /// <summary>The first attempt has already failed when the other server releases the folder.</summary>
    [Fact]
    public async Task Server_starts_as_soon_as_another_one_has_released_its_folder()
    {
        string folder = TestProfile.CreateFolder();
        string port = "";
        Task<int> run;
        // Holds the file exclusively, as another server would. Run returns its task at the first
        // wait, and only then does the block end and release the file.
        using (File.Open(Path.Combine(folder, "running"), FileMode.Create, FileAccess.ReadWrite, FileShare.None))
            run = Launcher.Run(["--port", "0", "--folder", folder]);
        // Also ends if the server gives up, so that the next line can report this at once.
        TestServer.WaitUntil(() => run.IsCompleted || (port = ReadPort()) != "");
        Assert.False(run.IsCompleted);
        using HttpClient client = new();
        // The key is in the folder only once the server has started there, so it is read after the
        // port has appeared.
        client.DefaultRequestHeaders.Add(ServerEndpoints.OperatorKeyHeader, ServerFolder.ReadKey(folder));
        using HttpResponseMessage reply = await client.PostAsync(
            new Uri($"http://localhost:{port}{ServerEndpoints.StopServer}"),
            null
        );
        Assert.True(reply.IsSuccessStatusCode);
        Assert.Equal(0, await run.WaitAsync(TimeSpan.FromSeconds(30)));

        // The server writes its port into this page, which operators open in a browser.
        string ReadPort()
        {
            string page = Path.Combine(folder, "pages.html");
            // For "localhost:5123/" this gives "5123". A missing page or one without a port gives
            // an empty text, and the caller tries again.
            return File.Exists(page) ? Regex.Match(File.ReadAllText(page), @"(?<=localhost:)\d+(?=/)").Value : "";
        }
    }

    [Fact]
    public void State_files_are_not_readable_for_other_users_of_the_machine()
    {
        if (OperatingSystem.IsWindows())
            return;
        const UnixFileMode Others = UnixFileMode.GroupRead | UnixFileMode.OtherRead;
        using TestServer server = new();
        server.Stop();
        // Opens the existing files to everyone first, so that the server has to withdraw the
        // permission and not merely create new files without it.
        foreach (string file in Directory.GetFiles(server.Folder))
            File.SetUnixFileMode(file, File.GetUnixFileMode(file) | Others);
        server.Resume();
        Save(server, "{1}");
        // The pattern also covers the files that SQLite keeps beside the database, such as "-wal".
        // One of the two read bits is enough to fail.
        Assert.DoesNotContain(
            Directory.GetFiles(server.Folder, "*.db*"),
            static file => !OperatingSystem.IsWindows() && (File.GetUnixFileMode(file) & Others) != 0
        );
    }

    [Fact]
    public void State_file_with_an_older_table_layout_can_still_be_used()
    {
        using TestServer server = new();
        Save(server, "{1}");
        server.Stop();
        // Without pooling, disposing the connection really closes the file, so the server can open
        // it again.
        using (
            SqliteConnection file = new($"Data Source={Path.Combine(server.Folder, StoreCopy.StateFile)};Pooling=False")
        )
        {
            file.Open();
            using SqliteCommand change = file.CreateCommand();
            // Rebuilds the table with its rows under another layout. SELECT * relies on the
            // columns coming in the order kind, id, json.
            change.CommandText = """
                CREATE TABLE Old (kind TEXT, id TEXT, json TEXT, PRIMARY KEY (kind, id)) WITHOUT ROWID;
                INSERT INTO Old SELECT * FROM Records;
                DROP TABLE Records;
                ALTER TABLE Old RENAME TO Records;
                """;
            change.ExecuteNonQuery();
        }
        server.Resume();
        Assert.Equal("{1}", Load(server));
        // Reading alone is not enough: writing to the older layout must work too.
        Save(server, "{2}");
    }
}
