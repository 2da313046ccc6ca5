namespace Vantorix.Server;

/// <summary>A row of a board. Places count from 1.</summary>
public sealed record Place(string Id, long Score);

// Lists in order of a score. Reading the top, or a place, looks at no other player.
public sealed partial class Store
{
    /// <summary>Equal scores stand in the order in which they were reached.</summary>
    public void SetScore(string board, string id, long score)
    {
        if (ScoreOf(board, id) != score)
            Do("INSERT OR REPLACE INTO Boards VALUES ($0, $1, $2, (SELECT COALESCE(MAX(since), 0) + 1 FROM Boards WHERE board = $0 AND score = $2))", board, id, score);
    }

    public long? ScoreOf(string board, string id) =>
        Read("SELECT score FROM Boards WHERE board = $0 AND id = $1", static r => r.GetInt64(0), board, id) is [var score] ? score : null;

    public void TakeOff(string board, string id) => Do("DELETE FROM Boards WHERE board = $0 AND id = $1", board, id);

    public void ClearBoard(string board) => Do("DELETE FROM Boards WHERE board = $0", board);

    public IReadOnlyList<Place> Top(string board, int count, int skip = 0) =>
        Read("SELECT id, score FROM Boards WHERE board = $0 ORDER BY score DESC, since, id LIMIT $1 OFFSET $2", static r => new Place(r.GetString(0), r.GetInt64(1)), board, count, skip);

    /// <summary>How many have that score or a better one.</summary>
    public int CountFrom(string board, long score) => Read("SELECT COUNT(*) FROM Boards WHERE board = $0 AND score >= $1", static r => r.GetInt32(0), board, score)[0];

    /// <summary>0 for who is not on the board.</summary>
    public int PlaceOf(string board, string id)
    {
        if (Read("SELECT score, since FROM Boards WHERE board = $0 AND id = $1", static r => (r.GetInt64(0), r.GetInt64(1)), board, id) is not [var (score, since)])
            return 0;
        return 1 + Read("SELECT COUNT(*) FROM Boards WHERE board = $0 AND (score > $1 OR score = $1 AND since < $2)", static r => r.GetInt32(0), board, score, since)[0];
    }
}
