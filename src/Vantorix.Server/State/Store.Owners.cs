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

    void IndexOwners()
    {
        Execute($"CREATE INDEX IF NOT EXISTS Owners ON Records ({OwnerExpression})");
        Execute("CREATE INDEX IF NOT EXISTS PlacesOfOne ON Boards (id)");
    }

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
}
