using System.Text.RegularExpressions;

namespace Vantorix.Server;

// Records by owner. A record's id is its owner's id, or ends with "/" and the owner's id, so that all records of a
// player are found whichever feature stores them.
public sealed partial class Store
{
    const string OwnerExpression = "replace(id, rtrim(id, replace(id, '/', '')), '')";

    /// <summary>Ids of at least this length cannot be mistaken for any other word in a record.</summary>
    const int ShortestUniqueId = 28;

    void IndexOwners()
    {
        Execute($"CREATE INDEX IF NOT EXISTS Owners ON Records ({OwnerExpression})");
        Execute("CREATE INDEX IF NOT EXISTS PlacesOfOne ON Boards (id)");
    }

    List<(string Kind, string Id, string Json)> OwnedBy(string owner) =>
        Read(
            $"SELECT kind, id, json FROM Records WHERE {OwnerExpression} = $0",
            static r => (r.GetString(0), r.GetString(1), r.GetString(2)),
            owner
        );

    /// <summary>Deletes all records of this owner, and his places on all leaderboards.</summary>
    public void DeleteOwner(string owner)
    {
        Execute($"DELETE FROM Records WHERE {OwnerExpression} = $0", owner);
        Execute("DELETE FROM Boards WHERE id = $0", owner);
    }

    public void Copy(string from, string to, IEnumerable<Type> kinds)
    {
        foreach (Type kind in kinds)
            Execute(
                "INSERT OR IGNORE INTO Records SELECT kind, $0, json FROM Records WHERE kind = $1 AND id = $2",
                to,
                StoredNames.Of(kind),
                from
            );
    }

    public static bool CanMove(string owner) => owner.Length >= ShortestUniqueId;

    /// <summary>
    /// Transfers all records and leaderboard places of one owner to another, and replaces his id in records that
    /// mention him. Records that the new owner already has are kept, and of two places the better one counts.
    /// </summary>
    /// <param name="staying">Kinds of records that stay with the old owner.</param>
    /// <param name="copied">Kinds of records that both owners have afterwards.</param>
    /// <param name="alsoMentionedIn">
    /// Ids of further records that may mention the owner, but whose ids do not appear in his own records.
    /// </param>
    public void Move(
        string from,
        string to,
        IReadOnlyCollection<Type> staying,
        IReadOnlyCollection<Type> copied,
        IEnumerable<string> alsoMentionedIn
    )
    {
        if (!CanMove(from))
            throw new ArgumentException(
                "The id is so short that other texts in the records may look like it.",
                nameof(from)
            );
        string oldQuoted = $"\"{from}\"";
        string newQuoted = $"\"{to}\"";
        HashSet<string> mentioned = [.. alsoMentionedIn];
        IEnumerable<(string Kind, string Id, string Json)> moving = OwnedBy(from)
            .Where(record => staying.All(type => StoredNames.Of(type) != record.Kind));
        foreach ((string kind, string id, string json) in moving)
        {
            Execute(
                "INSERT OR IGNORE INTO Records VALUES ($0, $1, $2)",
                kind,
                id[..^from.Length] + to,
                json.Replace(oldQuoted, newQuoted, StringComparison.Ordinal)
            );
            if (copied.All(type => StoredNames.Of(type) != kind))
                Execute("DELETE FROM Records WHERE kind = $0 AND id = $1", kind, id);
            mentioned.UnionWith(Words().Matches(json).Select(static match => match.Groups[1].Value));
        }
        IEnumerable<string> others = mentioned
            .Where(id => id != from)
            .SelectMany(static id => new[] { id, SharedPrefix + id });
        foreach (string other in others)
            Execute(
                $"UPDATE Records SET json = replace(json, $0, $1) WHERE {OwnerExpression} = $2 AND id = $2 AND instr(json, $0)",
                oldQuoted,
                newQuoted,
                other
            );
        // In mailboxes, replace only the senders of messages and the blocked players. Players choose their own ids, so
        // any other text that looks like one must not change.
        Execute(
            "UPDATE Records SET json = replace(json_set(json, '$.blocked', json(replace(coalesce(json_extract(json, '$.blocked'), '[]'), $0, $1))), '\"userId\":' || $0, '\"userId\":' || $1) WHERE kind = $2 AND instr(json, $0)",
            oldQuoted,
            newQuoted,
            StoredNames.Of(typeof(Mailbox))
        );
        Execute(
            "INSERT INTO Boards SELECT board, $1, score, since FROM Boards WHERE id = $0 ON CONFLICT DO UPDATE SET score = excluded.score, since = excluded.since WHERE excluded.score > score",
            from,
            to
        );
        Execute("DELETE FROM Boards WHERE id = $0", from);
    }

    [GeneratedRegex("\"([A-Za-z0-9_:-]{4,64})\"")]
    private static partial Regex Words();
}
