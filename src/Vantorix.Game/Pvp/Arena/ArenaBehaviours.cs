namespace Vantorix.Game;

public sealed class PushPvPArenaBehaviour : RequestBehaviour<PushPvPArenaRequest, PushPvPArenaResponse>
{
    /// <summary>
    /// Reports the run to the leaderboard. If the request is lost, the entry stays out of date until the next win.
    /// </summary>
    public void Request(int wins, int hearts) => SendRequest(new() { win = wins, lose = hearts }, static _ => { });
}

public sealed class ReadTopPvPArenaBehaviour : RequestBehaviour<ReadTopPvPArenaRequest, ReadTopPvPArenaResponse>
{
    const int Rows = 100;

    public void Request(Action<ReadTopPvPArenaResponse?> done) => SendRequest(new() { size = Rows }, done);
}

public partial class GameRequests
{
    public static PushPvPArenaBehaviour PushPvPArena => Sender<PushPvPArenaBehaviour>();
    public static ReadTopPvPArenaBehaviour ReadTopPvPArena => Sender<ReadTopPvPArenaBehaviour>();
}
