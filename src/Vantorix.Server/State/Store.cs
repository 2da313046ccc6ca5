using System.Text.Encodings.Web;
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Vantorix.Server;

/// <summary>
/// All that must outlive the server: records by class and id, in one file. Used only by <see cref="Turns"/>, which opens
/// and closes the transactions. A record is read anew each time: to change it, change the copy and put it back.
/// </summary>
public sealed partial class Store : IDisposable
{
    /// <summary>Letters stay as they are: escaped, some would take six times their place.</summary>
    static readonly JsonSerializerOptions Format = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Nothing that a player keeps comes near it. Whatever grew past it would be read and written by everybody's turn.</summary>
    const int LongestRecord = 2 << 20;

    readonly SqliteConnection file;
    readonly Dictionary<string, SqliteCommand> commands = [];

    /// <summary>Nobody has ever been here.</summary>
    public bool IsNew { get; }

    public Store(string folder)
    {
        Directory.CreateDirectory(folder);
        if (StoreCopy.IsMissing(folder))
            StoreCopy.TakePlace(folder);
        // The file, its copy, and an empty one.
        for (int left = 2; ; left--)
        {
            foreach (string part in StoreCopy.Parts.Where((part, first) => first == 0 || File.Exists(Path.Combine(folder, StoreCopy.StateFile + part))))
            {
                if (!OwnFile.Close(Path.Combine(folder, StoreCopy.StateFile + part)))
                    new ServerLog(folder).Tell($"{StoreCopy.StateFile + part} cannot be closed to other users of this machine");
            }
            // To open the state dates what lies beside it anew.
            bool hasRecentCopy = StoreCopy.IsRecent(folder);
            file = new SqliteConnection(Connection(folder));
            try
            {
                file.Open();
                Build();
                // Elsewhere damage would show only once somebody asks for what lies there.
                if (hasRecentCopy && Read("PRAGMA quick_check(1)", static r => r.GetString(0)) is not ["ok"] && StoreCopy.IsSound(folder))
                    throw new SqliteException("the state is damaged", StoreCopy.Malformed);
                IsNew = Read("SELECT 1 FROM Records LIMIT 1", static r => r.GetInt32(0)).Count == 0;
                return;
            }
            catch (SqliteException error) when (StoreCopy.IsDamage(error) && left > 0)
            {
                Dispose();
                commands.Clear();
                StoreCopy.TakePlace(folder);
            }
        }
    }

    internal static string Connection(string folder, SqliteOpenMode mode = SqliteOpenMode.ReadWriteCreate) =>
        new SqliteConnectionStringBuilder { DataSource = Path.Combine(folder, StoreCopy.StateFile), Mode = mode, Pooling = false }.ToString();

    void Build()
    {
        // Whoever hears that something is done can rely on it, also when the power fails a moment later. All who wait share one write.
        Do("PRAGMA journal_mode = WAL");
        Do("PRAGMA synchronous = FULL");
        Do("BEGIN IMMEDIATE");
        bool isOld = Read("SELECT 1 FROM sqlite_master WHERE name = 'Records' AND sql LIKE '%WITHOUT ROWID%'", static r => r.GetInt32(0)).Count > 0;
        if (isOld)
            Do("ALTER TABLE Records RENAME TO OldRecords");
        // Long rows lie apart from their keys here, so that whoever looks for his own reads no other's.
        Do("CREATE TABLE IF NOT EXISTS Records (kind TEXT, id TEXT, json TEXT, PRIMARY KEY (kind, id))");
        if (isOld)
        {
            Do("INSERT INTO Records SELECT kind, id, json FROM OldRecords");
            Do("DROP TABLE OldRecords");
        }
        // Only clans had a talk once.
        Do("UPDATE OR REPLACE Records SET kind = 'ChannelTalk' WHERE kind = 'ClanTalk'");
        foreach (Type shared in typeof(Store).Assembly.GetTypes().Where(static type => type.IsAssignableTo(typeof(IShared))))
            Do("UPDATE OR IGNORE Records SET id = $1 || replace(id, '/', '/' || $1) WHERE kind = $0 AND substr(id, 1, 1) <> $1", shared.Name, Shared);
        Do("CREATE TABLE IF NOT EXISTS Boards (board TEXT, id TEXT, score INTEGER, since INTEGER, PRIMARY KEY (board, id)) WITHOUT ROWID");
        Do("CREATE INDEX IF NOT EXISTS Places ON Boards (board, score DESC, since, id)");
        IndexOwners();
        Do("COMMIT");
    }

    const string Shared = ":";

    static string NameOf<T>(string id) => typeof(T).IsAssignableTo(typeof(IShared)) ? Shared + id.Replace("/", "/" + Shared, StringComparison.Ordinal) : id;

    public T? Find<T>(string id) where T : class =>
        Read("SELECT json FROM Records WHERE kind = $0 AND id = $1", static r => r.GetString(0), typeof(T).Name, NameOf<T>(id)) is [var json]
            ? JsonSerializer.Deserialize<T>(json, Format) : null;

    /// <summary>An empty one if there is none yet.</summary>
    public T Get<T>(string id) where T : class, new() => Find<T>(id) ?? new T();

    public void Put<T>(string id, T record) where T : class
    {
        string json = JsonSerializer.Serialize(record, Format);
        if (json.Length > LongestRecord)
            throw new Refusal(ReplyStatus.Refused);
        Do("INSERT INTO Records VALUES ($0, $1, $2) ON CONFLICT DO UPDATE SET json = excluded.json", typeof(T).Name, NameOf<T>(id), json);
    }

    public void Delete<T>(string id) where T : class => Do("DELETE FROM Records WHERE kind = $0 AND id = $1", typeof(T).Name, NameOf<T>(id));

    /// <summary>In the order of their ids, those that begin so. For kinds of which there are few.</summary>
    public IReadOnlyList<(string Id, T Record)> All<T>(string beginning = "") where T : class =>
        Read("SELECT id, json FROM Records WHERE kind = $0 AND id >= $1 AND id < $2", static r => (r.GetString(0)[NameOf<T>("").Length..], JsonSerializer.Deserialize<T>(r.GetString(1), Format)!),
            typeof(T).Name, NameOf<T>(beginning), NameOf<T>(beginning) + '\uffff');

    /// <summary>Some of those in whose member that word stands, in small letters or capital ones. It looks at all of the kind, but only reads what it finds.</summary>
    public IReadOnlyList<(string Id, T Record)> With<T>(string member, string word, int most) where T : class =>
        Read("SELECT id, json FROM Records WHERE kind = $0 AND instr(lower(json_extract(json, '$.' || $1)), lower($2)) LIMIT $3", static r => (r.GetString(0), JsonSerializer.Deserialize<T>(r.GetString(1), Format)!), typeof(T).Name, member, word, most);

    internal bool IsInTransaction => SQLitePCL.raw.sqlite3_get_autocommit(file.Handle) == 0;

    internal void Do(string sql, params object[] values) => Prepare(sql, values).ExecuteNonQuery();

    List<T> Read<T>(string sql, Func<SqliteDataReader, T> row, params object[] values)
    {
        using SqliteDataReader reader = Prepare(sql, values).ExecuteReader();
        List<T> rows = [];
        while (reader.Read())
            rows.Add(row(reader));
        return rows;
    }

    /// <summary>Each text is compiled once; the values never become part of it.</summary>
    SqliteCommand Prepare(string sql, object[] values)
    {
        if (!commands.TryGetValue(sql, out SqliteCommand? command))
        {
            commands[sql] = command = file.CreateCommand();
            command.CommandText = sql;
            for (int i = 0; i < values.Length; i++)
                command.Parameters.Add(new SqliteParameter("$" + i, null));
        }
        for (int i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i];
        return command;
    }

    public void Dispose()
    {
        foreach (SqliteCommand command in commands.Values)
            command.Dispose();
        file.Dispose();
    }
}
