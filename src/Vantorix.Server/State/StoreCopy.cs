using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Vantorix.Server;

/// <summary>
/// A copy of the state from the last hour. It takes the place of a file that cannot be read any more, which is kept aside:
/// a damaged disk costs an hour, never everything.
/// </summary>
public sealed class StoreCopy : IDisposable
{
    public const string StateFile = "vantorix.db", CopyFile = "vantorix.copy.db";
    const string HalfCopy = CopyFile + ".new";
    public const int Malformed = 11;
    const int NoStateAtAll = 26;

    /// <summary>What lies beside the state while it is open belongs to it.</summary>
    public static readonly string[] Parts = ["", "-wal", "-shm"];

    static readonly TimeSpan Age = TimeSpan.FromHours(1);

    readonly string folder;
    readonly ServerLog log;
    readonly Timer timer;
    readonly Lock copying = new();
    SqliteConnection? source;
    bool hasEnded;

    public StoreCopy(ServerOptions options, ServerLog log, Store store)
    {
        (folder, this.log) = (options.Folder, log);
        // Of a state that has only just begun there is nothing to keep.
        timer = new Timer(_ => Make(), null, store.IsNew ? Age : TimeSpan.Zero, Age);
    }

    public static bool IsDamage(SqliteException error) => error.SqliteErrorCode is Malformed or NoStateAtAll;

    /// <summary>An empty file is no state either: begun anew, it would soon have replaced the copy.</summary>
    public static bool IsMissing(string folder) =>
        File.Exists(Path.Combine(folder, CopyFile)) && new FileInfo(Path.Combine(folder, StateFile)) is not { Exists: true, Length: > 0 };

    /// <summary>
    /// To take it costs a day at most. Of a damaged state no new one can be made: a server that went on with it has an old one.
    /// After a kill, the last days of a quiet server may still lie beside its file.
    /// </summary>
    public static bool IsRecent(string folder) => File.Exists(Path.Combine(folder, CopyFile))
        && new[] { StateFile, StateFile + "-wal" }.Max(file => File.GetLastWriteTimeUtc(Path.Combine(folder, file))) - File.GetLastWriteTimeUtc(Path.Combine(folder, CopyFile)) < TimeSpan.FromDays(1);

    /// <summary>A state that is damaged in one place is worth more than a copy that cannot be read.</summary>
    public static bool IsSound(string folder)
    {
        try
        {
            using SqliteConnection copy = new(new SqliteConnectionStringBuilder { DataSource = Path.Combine(folder, CopyFile), Mode = SqliteOpenMode.ReadOnly, Pooling = false }.ToString());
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

    /// <summary>Without a copy the state begins anew.</summary>
    public static void TakePlace(string folder)
    {
        string aside = $"damaged-{DateTime.UtcNow.ToString("yyyyMMdd-HHmmss-fff", CultureInfo.InvariantCulture)}.db";
        // What the old file had still to take in must never reach the new one.
        foreach (string end in Parts)
        {
            if (File.Exists(Path.Combine(folder, StateFile + end)))
                File.Move(Path.Combine(folder, StateFile + end), Path.Combine(folder, aside + end));
        }
        bool hasCopy = File.Exists(Path.Combine(folder, CopyFile));
        if (hasCopy)
            File.Move(Path.Combine(folder, CopyFile), Path.Combine(folder, StateFile));
        new ServerLog(folder).Tell($"the state could not be read and lies in {aside}; " + (hasCopy ? $"its copy of {File.GetLastWriteTimeUtc(Path.Combine(folder, StateFile)):u} took its place, and what came later is lost" : "there was no copy, so all begins anew"));
    }

    /// <summary>Beside all turns, which go on meanwhile.</summary>
    void Make()
    {
        string half = Path.Combine(folder, HalfCopy);
        try
        {
            lock (copying)
            {
                // One of a date that is still to come was made while the machine had a wrong one.
                if (hasEnded || (DateTime.UtcNow - File.GetLastWriteTimeUtc(Path.Combine(folder, CopyFile))).Duration() < Age / 2)
                    return;
                // Where somebody has deleted the state, the last copy is all that is left: an empty one must not take its place.
                source = new SqliteConnection(Store.Connection(folder, SqliteOpenMode.ReadWrite));
                source.Open();
            }
            File.Delete(half);
            OwnFile.Close(half);
            using (SqliteCommand copy = source.CreateCommand())
            {
                copy.CommandText = "VACUUM INTO $0";
                copy.Parameters.AddWithValue("$0", half);
                copy.ExecuteNonQuery();
            }
            using (FileStream written = new(half, FileMode.Open, FileAccess.ReadWrite))
                written.Flush(flushToDisk: true);
            File.Move(half, Path.Combine(folder, CopyFile), overwrite: true);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            // It may have taken the last room, which the log needs.
            Drop(half);
            if (!hasEnded)
                log.Tell($"no copy of the state could be made: {error.Message}");
        }
        finally
        {
            lock (copying)
            {
                source?.Dispose();
                source = null;
            }
        }
    }

    /// <summary>An error here would end the server: nobody waits for its hourly copy.</summary>
    static void Drop(string half)
    {
        try
        {
            File.Delete(half);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The next copy tries again.
        }
    }

    public void Dispose()
    {
        lock (copying)
        {
            hasEnded = true;
            if (source?.Handle is { } handle)
                SQLitePCL.raw.sqlite3_interrupt(handle);
        }
        using ManualResetEvent done = new(false);
        if (timer.Dispose(done))
            done.WaitOne();
    }
}
