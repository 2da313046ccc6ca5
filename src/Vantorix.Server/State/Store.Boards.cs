namespace Vantorix.Server;

/// <summary>A row of a leaderboard.</summary>
public sealed record Place(string Id, long Score);

// Leaderboards in order of score. Reading the top or a single place reads no player records.
public sealed partial class Store
{
    /// <summary>Players with equal scores are listed in the order in which they reached them.</summary>
    public void SetScore(string board, string id, long score)
    {
        if (ScoreOf(board, id) != score)
            Execute(
                "INSERT OR REPLACE INTO Boards VALUES ($0, $1, $2, (SELECT COALESCE(MAX(since), 0) + 1 FROM Boards WHERE board = $0 AND score = $2))",
                board,
                id,
                score
            );
    }

    public long? ScoreOf(string board, string id) =>
        Read("SELECT score FROM Boards WHERE board = $0 AND id = $1", static r => r.GetInt64(0), board, id)
            is [var score]
            ? score
            : null;

    public void RemoveScore(string board, string id) =>
        Execute("DELETE FROM Boards WHERE board = $0 AND id = $1", board, id);

    public void ClearBoard(string board) => Execute("DELETE FROM Boards WHERE board = $0", board);

    public IReadOnlyList<Place> Top(string board, int count, int skip = 0) =>
        Read(
            "SELECT id, score FROM Boards WHERE board = $0 ORDER BY score DESC, since, id LIMIT $1 OFFSET $2",
            static r => new Place(r.GetString(0), r.GetInt64(1)),
            board,
            count,
            skip
        );

    /// <summary>Returns how many players have at least this score.</summary>
    public int CountFrom(string board, long score) =>
        Read("SELECT COUNT(*) FROM Boards WHERE board = $0 AND score >= $1", static r => r.GetInt32(0), board, score)[
            0
        ];

    /// <summary>Returns the place from 1, or 0 if the player is not on the leaderboard.</summary>
    public int PlaceOf(string board, string id)
    {
        if (
            Read(
                "SELECT score, since FROM Boards WHERE board = $0 AND id = $1",
                static r => (r.GetInt64(0), r.GetInt64(1)),
                board,
                id
            )
            is not [var (score, since)]
        )
            return 0;
        return 1
            + Read(
                "SELECT COUNT(*) FROM Boards WHERE board = $0 AND (score > $1 OR score = $1 AND since < $2)",
                static r => r.GetInt32(0),
                board,
                score,
                since
            )[0];
    }
}
