/*
 * Sends points and a row count with the ReadTopEndless request type, not one of its own, so
 * changes to that type also affect this class.
 */
namespace Vantorix.Game;

public sealed class ReadEndlessRankBehaviour : RequestBehaviour<ReadTopEndlessRequest, ReadTopEndlessResponse>
{
    const int RowCount = 100;

    public void Read(int points, Action<ReadTopEndlessResponse?> done) =>
        SendRequest(new() { Points = points, RowCount = RowCount }, done, tries: 2);
}

public partial class GameRequests
{
    public static ReadEndlessRankBehaviour ReadEndlessRank => GetOrAddBehaviour<ReadEndlessRankBehaviour>();
}
