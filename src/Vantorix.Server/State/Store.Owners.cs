using System.Text.RegularExpressions;

namespace Vantorix.Server;

// Whose a record is says its id: a player's, or one that ends with "/" and a player's. So whatever a feature keeps is found.
public sealed partial class Store
{
    const string Owner = "replace(id, rtrim(id, replace(id, '/', '')), '')";

    /// <summary>Where it looks like this, no word of a record can be taken for it.</summary>
    const int ShortestUniqueId = 28;

    void IndexOwners()
    {
        Do($"CREATE INDEX IF NOT EXISTS Owners ON Records ({Owner})");
        Do("CREATE INDEX IF NOT EXISTS PlacesOfOne ON Boards (id)");
    }

    List<(string Kind, string Id, string Json)> OwnedBy(string owner) =>
        Read($"SELECT kind, id, json FROM Records WHERE {Owner} = $0", static r => (r.GetString(0), r.GetString(1), r.GetString(2)), owner);

    /// <summary>All records of that owner, and its places on all boards.</summary>
    public void Forget(string owner)
    {
        Do($"DELETE FROM Records WHERE {Owner} = $0", owner);
        Do("DELETE FROM Boards WHERE id = $0", owner);
    }

    public void Copy(string from, string to, IEnumerable<Type> kinds)
    {
        foreach (Type kind in kinds)
            Do("INSERT OR IGNORE INTO Records SELECT kind, $0, json FROM Records WHERE kind = $1 AND id = $2", to, kind.Name, from);
    }

    public static bool CanMove(string owner) => owner.Length >= ShortestUniqueId;

    /// <summary>
    /// Gives all records and places of one owner to another, and whoever they mention mentions the new one. What the new one has
    /// already, it keeps; of two places the better counts.
    /// </summary>
    /// <param name="staying">Kinds that remain where they are.</param>
    /// <param name="copied">Kinds that both have from then on.</param>
    /// <param name="alsoMentionedIn">Records that are not mentioned by their ids.</param>
    public void Move(string from, string to, IReadOnlyCollection<Type> staying, IReadOnlyCollection<Type> copied, IEnumerable<string> alsoMentionedIn)
    {
        if (!CanMove(from))
            throw new ArgumentException("Such an id may stand for something else in a record.", nameof(from));
        (string before, string after) = ($"\"{from}\"", $"\"{to}\"");
        HashSet<string> mentioned = [.. alsoMentionedIn];
        foreach ((string kind, string id, string json) in OwnedBy(from).Where(record => staying.All(type => type.Name != record.Kind)))
        {
            Do("INSERT OR IGNORE INTO Records VALUES ($0, $1, $2)", kind, id[..^from.Length] + to, json.Replace(before, after, StringComparison.Ordinal));
            if (copied.All(type => type.Name != kind))
                Do("DELETE FROM Records WHERE kind = $0 AND id = $1", kind, id);
            mentioned.UnionWith(Words().Matches(json).Select(static word => word.Groups[1].Value));
        }
        foreach (string other in mentioned.Where(other => other != from).SelectMany(static other => new[] { other, Shared + other }))
            Do($"UPDATE Records SET json = replace(json, $0, $1) WHERE {Owner} = $2 AND id = $2 AND instr(json, $0)", before, after, other);
        // Whoever has a letter of his answers it, and who hears nothing of him goes on so. Players choose their ids: nothing else that reads like one may change.
        Do("UPDATE Records SET json = replace(json_set(json, '$.blocked', json(replace(coalesce(json_extract(json, '$.blocked'), '[]'), $0, $1))), '\"userId\":' || $0, '\"userId\":' || $1) WHERE kind = $2 AND instr(json, $0)", before, after, nameof(Mailbox));
        Do("INSERT INTO Boards SELECT board, $1, score, since FROM Boards WHERE id = $0 ON CONFLICT DO UPDATE SET score = excluded.score, since = excluded.since WHERE excluded.score > score", from, to);
        Do("DELETE FROM Boards WHERE id = $0", from);
    }

    [GeneratedRegex("\"([A-Za-z0-9_:-]{4,64})\"")]
    private static partial Regex Words();
}
