namespace Vantorix.Server;

/// <summary>A row of a leaderboard.</summary>
public sealed record Place(string Id, long Score);

// Leaderboards. Each is a set of rows in the table Boards, which is sorted by score. Among equal scores, "since" counts
// in which order players have reached them.
public sealed partial class Store
{
    /// <summary>Puts a player on a leaderboard, behind all others with the same score.</summary>
    public void SetScore(string board, string id, long score)
    {
        if (FindScore(board, id) != score)
            Execute(
                "INSERT OR REPLACE INTO Boards VALUES ($0, $1, $2, (SELECT COALESCE(MAX(since), 0) + 1 FROM Boards WHERE board = $0 AND score = $2))",
                board,
                id,
                score
            );
    }

    /// <summary>Returns null if the player is not on the leaderboard.</summary>
    public long? FindScore(string board, string id)
    {
        List<long> scores = Read(
            "SELECT score FROM Boards WHERE board = $0 AND id = $1",
            static row => row.GetInt64(0),
            board,
            id
        );
        return scores.Count > 0 ? scores[0] : null;
    }

    public void RemoveScore(string board, string id) =>
        Execute("DELETE FROM Boards WHERE board = $0 AND id = $1", board, id);

    public void ClearBoard(string board) => Execute("DELETE FROM Boards WHERE board = $0", board);

    /// <summary>Deletes all leaderboards from one name to another in alphabetical order, without the last one.</summary>
    public void ClearBoards(string first, string end) =>
        Execute("DELETE FROM Boards WHERE board >= $0 AND board < $1", first, end);

    /// <summary>Returns the first places, best first.</summary>
    public IReadOnlyList<Place> GetTopPlaces(string board, int count, int skip = 0) =>
        Read(
            "SELECT id, score FROM Boards WHERE board = $0 ORDER BY score DESC, since, id LIMIT $1 OFFSET $2",
            static row => new Place(row.GetString(0), row.GetInt64(1)),
            board,
            count,
            skip
        );

    /// <summary>Returns how many players have at least this score.</summary>
    public int CountAtLeast(string board, long score) =>
        ReadCount("SELECT COUNT(*) FROM Boards WHERE board = $0 AND score >= $1", board, score);

    /// <summary>Returns the place from 1, or 0 if the player is not on the leaderboard.</summary>
    public int GetPlace(string board, string id)
    {
        List<(long Score, long Since)> found = Read(
            "SELECT score, since FROM Boards WHERE board = $0 AND id = $1",
            static row => (row.GetInt64(0), row.GetInt64(1)),
            board,
            id
        );
        if (found.Count == 0)
            return 0;
        int playersAhead = ReadCount(
            "SELECT COUNT(*) FROM Boards WHERE board = $0 AND (score > $1 OR score = $1 AND since < $2)",
            board,
            found[0].Score,
            found[0].Since
        );
        return 1 + playersAhead;
    }

    int ReadCount(string sql, params object[] values) => Read(sql, static row => row.GetInt32(0), values)[0];
}
