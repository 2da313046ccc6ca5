namespace Vantorix.Game;

/// <summary>Tells the server that this player is online, and sets the clock.</summary>
public sealed class PingBehaviour : RequestBehaviour<PingRequest, PingResponse>
{
    /// <summary>Whether the server has answered since the game started.</summary>
    public static bool HasServerAnswered { get; private set; }

    static PingBehaviour() => World.OnReset(static () => HasServerAnswered = false);

    public void SendPing(int id) =>
        SendAndProcess(new() { SequenceNumber = id, UtcOffsetSeconds = TrustedTime.UtcOffsetSeconds }, 5);

    /// <summary>
    /// Tries a password that the player has typed. It only replaces the old one if the server accepts it.
    /// </summary>
    public void TryPassword(string proof, Action<bool> done) =>
        RequestExchange.Send<PingRequest, PingResponse>(
            this,
            ServerEndpoints.Game,
            ServerEndpoints.PasswordHeader,
            new(),
            5,
            1,
            reply =>
            {
                if (reply is { Status: ReplyStatus.Ok })
                    ServerIdentity.StoreProof(proof);
                done(reply is { Status: ReplyStatus.Ok });
            },
            credentials: (CurrentPlayer.Id, CurrentPlayer.Trim(proof))
        );

    public override void HandleResponse(PingResponse? data)
    {
        HasServerAnswered = true;
        if (data == null)
            return;
        if (data is { Status: ReplyStatus.Ok, NewPassword.Length: > 0 })
            ServerIdentity.StoreProof(data.NewPassword);
        if (data.Status == ReplyStatus.Ok)
            ClosedFeatures.SetFlags(data.ClosedFeatures);
        if (data.ServerTime != 0)
            TrustedTime.StoreServerTime(data.ServerTime);
    }
}
