/*
 * Sends the given points and a fixed row count through the shared request base with two tries; the
 * callback must accept a null response.
 */
namespace Vantorix.Game;

public sealed class ReadEndlessLeaderboardBehaviour
    : RequestBehaviour<ReadEndlessLeaderboardRequest, ReadEndlessLeaderboardResponse>
{
    const int RowCount = 100;

    public void Read(int points, Action<ReadEndlessLeaderboardResponse?> done) =>
        SendRequest(new() { Points = points, RowCount = RowCount }, done, tries: 2);
}

public partial class GameRequests
{
    public static ReadEndlessLeaderboardBehaviour ReadEndlessLeaderboard =>
        GetOrAddBehaviour<ReadEndlessLeaderboardBehaviour>();
}
