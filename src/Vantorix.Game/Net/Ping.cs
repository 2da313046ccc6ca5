namespace Vantorix.Game;

/// <summary>Says that this player is there, and sets the clock.</summary>
public sealed class Ping : RequestBehaviour<PingRequest, PingRespone>
{
    /// <summary>The server has answered in this run.</summary>
    public static bool gotPing { get; private set; }

    static Ping() => World.OnReset(static () => gotPing = false);

    public void Request(int id) => PostRequest(new() { id = id, ud = TimeFromToGoogle.utcDif }, 5);

    public override void Process(PingRespone? data)
    {
        gotPing = true;
        if (data == null)
            return;
        if (data is { status: ReplyStatus.Ok, s.Length: > 0 })
            SyncUtils.SetPassword(data.s);
        if (data.ts != 0)
            TimeFromToGoogle.SetKorvoTime(data.ts);
    }
}
