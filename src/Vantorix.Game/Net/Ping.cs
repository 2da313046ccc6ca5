namespace Vantorix.Game;

/// <summary>Tells the server that this player is online, and sets the clock.</summary>
public sealed class Ping : RequestBehaviour<PingRequest, PingRespone>
{
    /// <summary>Whether the server has answered since the game started.</summary>
    public static bool gotPing { get; private set; }

    static Ping() => World.OnReset(static () => gotPing = false);

    public void Request(int id) => PostRequest(new() { id = id, ud = TrustedTime.utcDif }, 5);

    /// <summary>
    /// Tries a password that the player has typed. It only replaces the old one if the server accepts it.
    /// </summary>
    public void TryPassword(string proof, Action<bool> done) =>
        Exchange.Send<PingRequest, PingRespone>(
            this,
            Doors.Game,
            Doors.PasswordHeader,
            new(),
            5,
            1,
            reply =>
            {
                if (reply is { status: ReplyStatus.Ok })
                    SyncUtils.SetPassword(proof);
                done(reply is { status: ReplyStatus.Ok });
            },
            credentials: (CurrentPlayer.Id, CurrentPlayer.Trim(proof))
        );

    public override void Process(PingRespone? data)
    {
        gotPing = true;
        if (data == null)
            return;
        if (data is { status: ReplyStatus.Ok, s.Length: > 0 })
            SyncUtils.SetPassword(data.s);
        if (data.status == ReplyStatus.Ok)
            ClosedFeatures.SetFlags(data.b);
        if (data.ts != 0)
            TrustedTime.SetKorvoTime(data.ts);
    }
}
