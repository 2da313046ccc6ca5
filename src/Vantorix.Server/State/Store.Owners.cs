using System.Text.RegularExpressions;

namespace Vantorix.Server;

// Records by owner. A record's id is its owner's id, or ends with "/" and the owner's id, so that all records of a
// player are found whichever feature stores them.
public sealed partial class Store
{
    /// <summary>
    /// Returns the owner's id in SQL, which has no function for the part after the last "/". From "report/7/anna",
    /// rtrim leaves "report/7/". The outer replace then removes this from the whole id.
    /// </summary>
    const string OwnerExpression = "replace(id, rtrim(id, replace(id, '/', '')), '')";

    /// <summary>Ids of at least this length cannot be mistaken for any other text in a record.</summary>
    const int ShortestUniqueId = 28;

    void IndexOwners()
    {
        Execute($"CREATE INDEX IF NOT EXISTS Owners ON Records ({OwnerExpression})");
        Execute("CREATE INDEX IF NOT EXISTS PlacesOfOne ON Boards (id)");
    }

    List<(string Kind, string Id, string Json)> GetOwnedRecords(string owner) =>
        Read(
            $"SELECT kind, id, json FROM Records WHERE {OwnerExpression} = $0",
            static row => (row.GetString(0), row.GetString(1), row.GetString(2)),
            owner
        );

    /// <summary>Deletes all records of this owner, and his places on all leaderboards.</summary>
    public void DeleteOwner(string owner)
    {
        Execute($"DELETE FROM Records WHERE {OwnerExpression} = $0", owner);
        Execute("DELETE FROM Boards WHERE id = $0", owner);
    }

    /// <summary>
    /// Copies the records of these kinds from one owner to another. Records that the second one already has are kept.
    /// </summary>
    public void CopyRecords(string from, string to, IEnumerable<Type> kinds)
    {
        foreach (Type kind in kinds)
            Execute(
                "INSERT OR IGNORE INTO Records SELECT kind, $0, json FROM Records WHERE kind = $1 AND id = $2",
                to,
                StoredNames.Get(kind),
                from
            );
    }

    /// <summary>
    /// Whether <see cref="MoveOwner"/> can replace this id wherever it appears. A short one such as "anna" could also
    /// be a word that somebody has written.
    /// </summary>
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
    public void MoveOwner(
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
        HashSet<string> stayingKinds = [.. staying.Select(static type => StoredNames.Get(type))];
        HashSet<string> copiedKinds = [.. copied.Select(static type => StoredNames.Get(type))];
        // Players and clans whose records may mention the owner. He mentions them, too: friends, for example, have each
        // other's ids in their records.
        HashSet<string> relatedIds = [.. alsoMentionedIn];
        foreach ((string kind, string id, string json) in GetOwnedRecords(from))
        {
            if (stayingKinds.Contains(kind))
                continue;
            string idBeforeOwner = id[..^from.Length];
            Execute(
                "INSERT OR IGNORE INTO Records VALUES ($0, $1, $2)",
                kind,
                idBeforeOwner + to,
                json.Replace(oldQuoted, newQuoted, StringComparison.Ordinal)
            );
            if (!copiedKinds.Contains(kind))
                Execute("DELETE FROM Records WHERE kind = $0 AND id = $1", kind, id);
            relatedIds.UnionWith(FindPossibleIds(json));
        }
        relatedIds.Remove(from);
        foreach (string id in relatedIds)
        {
            ReplaceInRecords(id, oldQuoted, newQuoted);
            ReplaceInRecords(SharedPrefix + id, oldQuoted, newQuoted);
        }
        ReplaceInMailboxes(oldQuoted, newQuoted);
        MovePlaces(from, to);
    }

    /// <summary>Returns all texts in a record that may be ids.</summary>
    static IEnumerable<string> FindPossibleIds(string json) =>
        PossibleIdPattern().Matches(json).Select(static match => match.Groups[1].Value);

    [GeneratedRegex("\"([A-Za-z0-9_:-]{4,64})\"")]
    private static partial Regex PossibleIdPattern();

    /// <summary>Replaces a text in all records with this id.</summary>
    void ReplaceInRecords(string id, string oldQuoted, string newQuoted) =>
        Execute(
            $"""
            UPDATE Records SET json = replace(json, $0, $1)
            WHERE {OwnerExpression} = $2 AND id = $2 AND instr(json, $0)
            """,
            oldQuoted,
            newQuoted,
            id
        );

    /// <summary>
    /// Replaces an id in all mailboxes, but only where it stands for the sender of a message or a blocked player. What
    /// players have written must not change, even if it looks like an id.
    /// </summary>
    void ReplaceInMailboxes(string oldQuoted, string newQuoted)
    {
        string mailboxKind = StoredNames.Get(typeof(Mailbox));
        // Senders of messages:
        Execute(
            """
            UPDATE Records SET json = replace(json, '"userId":' || $0, '"userId":' || $1)
            WHERE kind = $2 AND instr(json, $0)
            """,
            oldQuoted,
            newQuoted,
            mailboxKind
        );
        // Blocked players:
        Execute(
            """
            UPDATE Records
            SET json = json_set(json, '$.blocked', json(replace(json_extract(json, '$.blocked'), $0, $1)))
            WHERE kind = $2 AND instr(json, $0) AND instr(json_extract(json, '$.blocked'), $0)
            """,
            oldQuoted,
            newQuoted,
            mailboxKind
        );
    }

    /// <summary>Moves an owner's places on all leaderboards. If both are on one, the better score counts.</summary>
    void MovePlaces(string from, string to)
    {
        Execute(
            """
            INSERT INTO Boards SELECT board, $1, score, since FROM Boards WHERE id = $0
            ON CONFLICT DO UPDATE SET score = excluded.score, since = excluded.since WHERE excluded.score > score
            """,
            from,
            to
        );
        Execute("DELETE FROM Boards WHERE id = $0", from);
    }
}
