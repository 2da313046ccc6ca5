using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Vantorix.Server;

/// <summary>
/// All that must outlive the server: records by class and id, in one file. Used only by <see cref="Turns"/>, which opens
/// and closes the transactions. A record is read anew each time: to change it, change the copy and put it back.
/// </summary>
public sealed partial class Store : IDisposable
{
    static readonly JsonSerializerOptions Format = new() { IncludeFields = true };

    readonly SqliteConnection file;
    readonly Dictionary<string, SqliteCommand> commands = [];

    public Store(string folder)
    {
        Directory.CreateDirectory(folder);
        file = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = Path.Combine(folder, "vantorix.db"), Pooling = false }.ToString());
        file.Open();
        // A killed process loses nothing that was committed; only a power cut may take the last moments, never half of one.
        Do("PRAGMA journal_mode = WAL");
        Do("PRAGMA synchronous = NORMAL");
        Do("CREATE TABLE IF NOT EXISTS Records (kind TEXT, id TEXT, json TEXT, PRIMARY KEY (kind, id)) WITHOUT ROWID");
        Do("CREATE TABLE IF NOT EXISTS Boards (board TEXT, id TEXT, score INTEGER, since INTEGER, PRIMARY KEY (board, id)) WITHOUT ROWID");
        Do("CREATE INDEX IF NOT EXISTS Places ON Boards (board, score DESC, since, id)");
        IndexOwners();
    }

    public T? Find<T>(string id) where T : class =>
        Read("SELECT json FROM Records WHERE kind = $0 AND id = $1", static r => r.GetString(0), typeof(T).Name, id) is [var json]
            ? JsonSerializer.Deserialize<T>(json, Format) : null;

    /// <summary>An empty one if there is none yet.</summary>
    public T Get<T>(string id) where T : class, new() => Find<T>(id) ?? new T();

    public void Put<T>(string id, T record) where T : class =>
        Do("INSERT OR REPLACE INTO Records VALUES ($0, $1, $2)", typeof(T).Name, id, JsonSerializer.Serialize(record, Format));

    public void Delete<T>(string id) where T : class => Do("DELETE FROM Records WHERE kind = $0 AND id = $1", typeof(T).Name, id);

    /// <summary>In the order of their ids, those that begin so. For kinds of which there are few.</summary>
    public IReadOnlyList<(string Id, T Record)> All<T>(string beginning = "") where T : class =>
        Read("SELECT id, json FROM Records WHERE kind = $0 AND id >= $1 AND id < $2", static r => (r.GetString(0), JsonSerializer.Deserialize<T>(r.GetString(1), Format)!),
            typeof(T).Name, beginning, beginning + '\uffff');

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
