using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Vantorix.Server;

/// <summary>
/// Copies the state every hour. If the state file cannot be read any more, it is moved aside, and the copy takes its
/// place. So a damaged disk costs an hour of progress, and never everything.
/// </summary>
public sealed class StoreCopy : IDisposable
{
    public const string StateFile = "vantorix.db";
    public const string CopyFile = "vantorix.copy.db";
    const string UnfinishedCopyFile = CopyFile + ".new";

    /// <summary>SQLite's error codes for a damaged database, and for a file that is not a database.</summary>
    public const int CorruptError = 11;
    const int NotADatabaseError = 26;

    /// <summary>Suffixes of the state file and of the files that SQLite keeps next to it while it is open.</summary>
    public static readonly string[] FileSuffixes = ["", "-wal", "-shm"];

    static readonly TimeSpan CopyInterval = TimeSpan.FromHours(1);

    readonly string folder;
    readonly ServerLog log;
    readonly Timer timer;
    readonly Lock copyLock = new();

    /// <summary>
    /// Connection to the state while it is being copied, otherwise null. <see cref="Dispose"/> interrupts it.
    /// </summary>
    SqliteConnection? source;
    bool isDisposed;

    public StoreCopy(ServerOptions options, ServerLog log, Store store)
    {
        folder = options.Folder;
        this.log = log;
        // A new state has nothing worth copying yet, so the first copy can wait.
        timer = new Timer(_ => CreateCopy(), null, store.IsNew ? CopyInterval : TimeSpan.Zero, CopyInterval);
    }

    public static bool IsDamage(SqliteException error) => error.SqliteErrorCode is CorruptError or NotADatabaseError;

    /// <summary>
    /// Whether the state is missing although there is a copy. An empty file counts as missing, because a server that
    /// started with it would soon overwrite the copy.
    /// </summary>
    public static bool IsStateMissing(string folder) =>
        File.Exists(Path.Combine(folder, CopyFile))
        && new FileInfo(Path.Combine(folder, StateFile)) is not { Exists: true, Length: > 0 };

    /// <summary>
    /// Whether the copy is at most a day older than the state. It can be older, because a damaged state cannot be
    /// copied, but the server may run on with it.
    /// </summary>
    public static bool IsCopyRecent(string folder)
    {
        if (!File.Exists(Path.Combine(folder, CopyFile)))
            return false;
        // If the server was killed, its latest changes are still in the -wal file.
        DateTime stateTime = File.GetLastWriteTimeUtc(Path.Combine(folder, StateFile));
        DateTime logTime = File.GetLastWriteTimeUtc(Path.Combine(folder, StateFile + "-wal"));
        DateTime lastChange = stateTime > logTime ? stateTime : logTime;
        return lastChange - File.GetLastWriteTimeUtc(Path.Combine(folder, CopyFile)) < TimeSpan.FromDays(1);
    }

    /// <summary>Whether the copy can be read, and is not damaged itself.</summary>
    public static bool IsCopyIntact(string folder)
    {
        try
        {
            using SqliteConnection copy = new(
                new SqliteConnectionStringBuilder
                {
                    DataSource = Path.Combine(folder, CopyFile),
                    Mode = SqliteOpenMode.ReadOnly,
                    Pooling = false,
                }.ToString()
            );
            copy.Open();
            using SqliteCommand check = copy.CreateCommand();
            check.CommandText = "PRAGMA quick_check(1)";
            return check.ExecuteScalar() is "ok";
        }
        catch (SqliteException)
        {
            return false;
        }
    }

    /// <summary>
    /// Moves the state aside and replaces it with the copy. Without a copy, the server begins with an empty state.
    /// </summary>
    public static void Restore(string folder)
    {
        string time = DateTime.UtcNow.ToString("yyyyMMdd-HHmmss-fff", CultureInfo.InvariantCulture);
        string damagedFile = $"damaged-{time}.db";
        // Move the -wal file too, because changes that were meant for the old state must never be applied to the new
        // one.
        foreach (string suffix in FileSuffixes)
        {
            if (File.Exists(Path.Combine(folder, StateFile + suffix)))
                File.Move(Path.Combine(folder, StateFile + suffix), Path.Combine(folder, damagedFile + suffix));
        }
        bool hasCopy = File.Exists(Path.Combine(folder, CopyFile));
        if (hasCopy)
            File.Move(Path.Combine(folder, CopyFile), Path.Combine(folder, StateFile));
        string replacement = hasCopy
            ? $"The backup of {File.GetLastWriteTimeUtc(Path.Combine(folder, StateFile)):u} is used instead. Later changes are lost."
            : "There is no backup, so the server starts with an empty one.";
        new ServerLog(folder).WriteAndPrint($"Cannot read the database, which is kept as {damagedFile}. {replacement}");
    }

    /// <summary>Makes a new copy on a timer thread, while turns go on.</summary>
    void CreateCopy()
    {
        string unfinishedFile = Path.Combine(folder, UnfinishedCopyFile);
        try
        {
            lock (copyLock)
            {
                if (isDisposed || HasNewCopy())
                    return;
                // Do not create a missing state. If somebody has deleted it, the last copy is all that is left, and an
                // empty one must not replace it.
                source = new SqliteConnection(Store.CreateConnectionString(folder, SqliteOpenMode.ReadWrite));
                source.Open();
            }
            WriteCopy(source, unfinishedFile);
            File.Move(unfinishedFile, Path.Combine(folder, CopyFile), overwrite: true);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            // The unfinished copy may have filled the disk, and the log needs room.
            DeleteUnfinished(unfinishedFile);
            if (!isDisposed)
                log.WriteAndPrint($"Cannot back up the database: {error.Message}");
        }
        finally
        {
            lock (copyLock)
            {
                source?.Dispose();
                source = null;
            }
        }
    }

    /// <summary>Whether the last copy is less than half an hour old, as after a restart of the server.</summary>
    bool HasNewCopy()
    {
        // A copy with a date in the future was made while the machine's clock was wrong, so it does not count as new.
        TimeSpan age = DateTime.UtcNow - File.GetLastWriteTimeUtc(Path.Combine(folder, CopyFile));
        return age.Duration() < CopyInterval / 2;
    }

    /// <summary>Copies the state to a file. Returns when the copy is really on disk.</summary>
    static void WriteCopy(SqliteConnection source, string file)
    {
        File.Delete(file);
        PrivateFile.Restrict(file);
        using (SqliteCommand copy = source.CreateCommand())
        {
            copy.CommandText = "VACUUM INTO $0";
            copy.Parameters.AddWithValue("$0", file);
            copy.ExecuteNonQuery();
        }
        using FileStream stream = new(file, FileMode.Open, FileAccess.ReadWrite);
        stream.Flush(flushToDisk: true);
    }

    /// <summary>
    /// Deletes an unfinished copy. Errors are ignored, because an exception on the timer thread would end the server.
    /// </summary>
    static void DeleteUnfinished(string unfinishedFile)
    {
        try
        {
            File.Delete(unfinishedFile);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The next copy tries again.
        }
    }

    /// <summary>Interrupts a copy that is being made, and waits until it has ended.</summary>
    public void Dispose()
    {
        lock (copyLock)
        {
            isDisposed = true;
            if (source?.Handle is { } handle)
                SQLitePCL.raw.sqlite3_interrupt(handle);
        }
        using ManualResetEvent done = new(false);
        if (timer.Dispose(done))
            done.WaitOne();
    }
}
