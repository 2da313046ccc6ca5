using System.Text.Encodings.Web;
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Vantorix.Server;

/// <summary>
/// Everything that must outlive the server: records by class and id, and leaderboards, in one SQLite file. Each call
/// returns a new copy of a record. To change the record, change the copy and put it back. The store can only be used
/// within a turn: <see cref="TurnQueue"/> opens and closes the transactions.
/// </summary>
public sealed partial class Store : IDisposable
{
    /// <summary>Characters are not escaped, because they could then take up six times the space.</summary>
    static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>
    /// Limit for the characters of a record. No player's data comes near it, and a longer record would slow down the
    /// turns of all players.
    /// </summary>
    const int MaxRecordLength = 2 << 20;

    /// <summary>Name of an SQL function: whether its first text contains the second, in any letter case.</summary>
    const string ContainsText = "contains_text";

    /// <summary>Stands before the ids of records that belong to no player (see <see cref="ISharedRecord"/>).</summary>
    const string SharedPrefix = ":";

    /// <summary>The name under which a class is stored. Found only once for each class.</summary>
    static class StoredName<T>
    {
        public static readonly string Value = StoredNames.Get(typeof(T));
    }

    readonly SqliteConnection connection;

    /// <summary>Prepared commands by their SQL text.</summary>
    readonly Dictionary<string, SqliteCommand> commands = [];

    /// <summary>Whether there are no records yet.</summary>
    public bool IsNew { get; }

    /// <summary>
    /// Opens the state in this folder. If it is damaged, its copy takes its place, or else an empty state.
    /// </summary>
    public Store(string folder)
    {
        Directory.CreateDirectory(folder);
        if (StoreCopy.IsStateMissing(folder))
            StoreCopy.Restore(folder);
        // If the state is damaged, try again with the copy. If the copy is damaged too, the last attempt begins with an
        // empty state.
        for (int retries = 2; ; retries--)
        {
            ProtectFiles(folder);
            // Check this first, because opening the state changes the dates of the files next to it.
            bool hasRecentCopy = StoreCopy.IsCopyRecent(folder);
            connection = CreateConnection(folder);
            try
            {
                connection.Open();
                CreateTables();
                if (hasRecentCopy)
                    RejectDamagedState(folder);
                IsNew = Read("SELECT 1 FROM Records LIMIT 1", static row => row.GetInt32(0)).Count == 0;
                return;
            }
            catch (SqliteException error) when (StoreCopy.IsDamage(error) && retries > 0)
            {
                Dispose();
                commands.Clear();
                StoreCopy.Restore(folder);
            }
        }
    }

    static SqliteConnection CreateConnection(string folder)
    {
        SqliteConnection connection = new(CreateConnectionString(folder));
        // SQLite itself ignores the letter case of English letters only.
        connection.CreateFunction(
            ContainsText,
            static (string? text, string part) => text?.Contains(part, StringComparison.OrdinalIgnoreCase) == true,
            isDeterministic: true
        );
        return connection;
    }

    /// <summary>
    /// Checks the whole file, because SQLite itself notices damage only when it reads the damaged part. Without an
    /// intact copy, a damaged state is better than none.
    /// </summary>
    /// <exception cref="SqliteException">The state is damaged, and the copy is not.</exception>
    void RejectDamagedState(string folder)
    {
        bool isDamaged = Read("PRAGMA quick_check(1)", static row => row.GetString(0)) is not ["ok"];
        if (isDamaged && StoreCopy.IsCopyIntact(folder))
            throw new SqliteException("The database is damaged.", StoreCopy.CorruptError);
    }

    /// <summary>
    /// Protects the state from other users of this machine. The state file is created if it is missing.
    /// </summary>
    static void ProtectFiles(string folder)
    {
        foreach (string suffix in StoreCopy.FileSuffixes)
        {
            string name = StoreCopy.StateFile + suffix;
            string path = Path.Combine(folder, name);
            bool isStateFile = suffix == "";
            if (!isStateFile && !File.Exists(path))
                continue;
            if (!PrivateFile.Restrict(path))
                new ServerLog(folder).WriteAndPrint(
                    $"Cannot protect {name} from other users of this machine. Check who owns the data folder."
                );
        }
    }

    internal static string CreateConnectionString(
        string folder,
        SqliteOpenMode mode = SqliteOpenMode.ReadWriteCreate
    ) =>
        new SqliteConnectionStringBuilder
        {
            DataSource = Path.Combine(folder, StoreCopy.StateFile),
            Mode = mode,
            Pooling = false,
        }.ToString();

    void CreateTables()
    {
        // A confirmed change must survive a power failure a moment later. This makes each write slow, but all waiting
        // turns share one.
        Execute("PRAGMA journal_mode = WAL");
        Execute("PRAGMA synchronous = FULL");
        Execute("BEGIN IMMEDIATE");
        CreateRecords();
        RenameOldRecords();
        Execute(
            "CREATE TABLE IF NOT EXISTS Boards (board TEXT, id TEXT, score INTEGER, since INTEGER, PRIMARY KEY (board, id)) WITHOUT ROWID"
        );
        Execute("CREATE INDEX IF NOT EXISTS Places ON Boards (board, score DESC, since, id)");
        IndexOwners();
        Execute("COMMIT");
    }

    void CreateRecords()
    {
        // Older servers have created the table without row ids. It is replaced, because only with them are long rows
        // stored apart from their keys, so that a lookup does not read other players' data.
        bool isOld =
            Read(
                "SELECT 1 FROM sqlite_master WHERE name = 'Records' AND sql LIKE '%WITHOUT ROWID%'",
                static row => row.GetInt32(0)
            ).Count > 0;
        if (isOld)
            Execute("ALTER TABLE Records RENAME TO OldRecords");
        Execute("CREATE TABLE IF NOT EXISTS Records (kind TEXT, id TEXT, json TEXT, PRIMARY KEY (kind, id))");
        if (isOld)
        {
            Execute("INSERT INTO Records SELECT kind, id, json FROM OldRecords");
            Execute("DROP TABLE OldRecords");
        }
    }

    /// <summary>
    /// Updates the state of an older server: only clans had a chat there, and shared records had no prefix.
    /// </summary>
    void RenameOldRecords()
    {
        Execute("UPDATE OR REPLACE Records SET kind = 'ChannelTalk' WHERE kind = 'ClanTalk'");
        IEnumerable<Type> sharedTypes = typeof(Store)
            .Assembly.GetTypes()
            .Where(static type => type.IsAssignableTo(typeof(ISharedRecord)));
        foreach (Type shared in sharedTypes)
            Execute(
                "UPDATE OR IGNORE Records SET id = $1 || replace(id, '/', '/' || $1) WHERE kind = $0 AND substr(id, 1, 1) <> $1",
                StoredNames.Get(shared),
                SharedPrefix
            );
    }

    /// <summary>
    /// Returns the id with which a record is stored. Each part of a shared record's id gets the prefix, because each
    /// could look like a player's id.
    /// </summary>
    static string GetStoredId<T>(string id) =>
        typeof(T).IsAssignableTo(typeof(ISharedRecord))
            ? SharedPrefix + id.Replace("/", "/" + SharedPrefix, StringComparison.Ordinal)
            : id;

    /// <summary>Returns null if there is no such record.</summary>
    public T? Find<T>(string id)
        where T : class
    {
        List<string> found = Read(
            "SELECT json FROM Records WHERE kind = $0 AND id = $1",
            static row => row.GetString(0),
            StoredName<T>.Value,
            GetStoredId<T>(id)
        );
        return found.Count > 0 ? JsonSerializer.Deserialize<T>(found[0], Format) : null;
    }

    /// <summary>Returns an empty record if there is none yet.</summary>
    public T Get<T>(string id)
        where T : class, new() => Find<T>(id) ?? new T();

    /// <summary>Stores a record, and replaces the one that has the same id.</summary>
    /// <exception cref="Refusal">The record is too long.</exception>
    public void Put<T>(string id, T record)
        where T : class
    {
        string json = JsonSerializer.Serialize(record, Format);
        if (json.Length > MaxRecordLength)
            throw new Refusal(ReplyStatus.Refused);
        Execute(
            "INSERT INTO Records VALUES ($0, $1, $2) ON CONFLICT DO UPDATE SET json = excluded.json",
            StoredName<T>.Value,
            GetStoredId<T>(id),
            json
        );
    }

    public void Delete<T>(string id)
        where T : class =>
        Execute("DELETE FROM Records WHERE kind = $0 AND id = $1", StoredName<T>.Value, GetStoredId<T>(id));

    /// <summary>
    /// Returns the records whose ids begin with the prefix, ordered by id. Meant for kinds with few records.
    /// </summary>
    public IReadOnlyList<(string Id, T Record)> GetAll<T>(string prefix = "")
        where T : class
    {
        // No id contains this character, so all ids with the prefix come before it.
        const char AfterAllOthers = '\uffff';
        int sharedPrefixLength = GetStoredId<T>("").Length;
        return Read(
            "SELECT id, json FROM Records WHERE kind = $0 AND id >= $1 AND id < $2 ORDER BY id",
            row =>
            {
                string id = row.GetString(0)[sharedPrefixLength..];
                return (id, JsonSerializer.Deserialize<T>(row.GetString(1), Format)!);
            },
            StoredName<T>.Value,
            GetStoredId<T>(prefix),
            GetStoredId<T>(prefix) + AfterAllOthers
        );
    }

    /// <summary>
    /// Returns some of the records in which this member contains the text, in any letter case. All records of the kind
    /// are searched, but only matches are deserialised.
    /// </summary>
    public IReadOnlyList<(string Id, T Record)> Search<T>(string member, string text, int maxCount)
        where T : class =>
        Read(
            $"SELECT id, json FROM Records WHERE kind = $0 AND {ContainsText}(json_extract(json, '$.' || $1), $2) LIMIT $3",
            static row => (row.GetString(0), JsonSerializer.Deserialize<T>(row.GetString(1), Format)!),
            StoredName<T>.Value,
            StoredNames.Get(typeof(T).GetMember(member)[0]),
            text,
            maxCount
        );

    internal bool IsInTransaction => SQLitePCL.raw.sqlite3_get_autocommit(connection.Handle) == 0;

    internal void Execute(string sql, params object[] values) => Prepare(sql, values).ExecuteNonQuery();

    List<T> Read<T>(string sql, Func<SqliteDataReader, T> readRow, params object[] values)
    {
        using SqliteDataReader reader = Prepare(sql, values).ExecuteReader();
        List<T> rows = [];
        while (reader.Read())
            rows.Add(readRow(reader));
        return rows;
    }

    /// <summary>
    /// Compiles each SQL text only once. Values are always passed as parameters and never become part of the text.
    /// </summary>
    SqliteCommand Prepare(string sql, object[] values)
    {
        if (!commands.TryGetValue(sql, out SqliteCommand? command))
        {
            command = connection.CreateCommand();
            command.CommandText = sql;
            for (int i = 0; i < values.Length; i++)
                command.Parameters.Add(new SqliteParameter("$" + i, null));
            commands[sql] = command;
        }
        for (int i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i];
        return command;
    }

    public void Dispose()
    {
        foreach (SqliteCommand command in commands.Values)
            command.Dispose();
        connection.Dispose();
    }
}
