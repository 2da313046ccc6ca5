namespace Vantorix.Game;

/// <summary>Says that this player is there, and sets the clock.</summary>
public sealed class Ping : RequestBehaviour<PingRequest, PingRespone>
{
    /// <summary>The server has answered in this run.</summary>
    public static bool gotPing { get; private set; }

    static Ping() => World.OnReset(static () => gotPing = false);

    public void Request(int id) => PostRequest(new() { id = id, ud = TrustedTime.utcDif }, 5);

    /// <summary>A proof that somebody has typed takes the place of the old one only when the server takes it.</summary>
    public void Try(string proof, Action<bool> done) => Exchange.Begin<PingRequest, PingRespone>(this, Doors.Game, Doors.PasswordHeader, new(), 5, 1, reply =>
    {
        if (reply is { status: ReplyStatus.Ok })
            SyncUtils.SetPassword(proof);
        done(reply is { status: ReplyStatus.Ok });
    }, speaker: (WhoPlays.Id, WhoPlays.Trim(proof)));

    public override void Process(PingRespone? data)
    {
        gotPing = true;
        if (data == null)
            return;
        if (data is { status: ReplyStatus.Ok, s.Length: > 0 })
            SyncUtils.SetPassword(data.s);
        if (data.status == ReplyStatus.Ok)
            Closed.Take(data.b);
        if (data.ts != 0)
            TrustedTime.SetKorvoTime(data.ts);
    }
}
