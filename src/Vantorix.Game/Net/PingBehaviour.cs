namespace Vantorix.Game;

/// <summary>Tells the server that this player is online, and sets the clock.</summary>
public sealed class PingBehaviour : RequestBehaviour<PingRequest, PingResponse>
{
    const int TimeoutSeconds = 5;

    /// <summary>Whether the server has answered since the game started.</summary>
    public static bool HasServerAnswered { get; private set; }

    static PingBehaviour() => World.OnReset(static () => HasServerAnswered = false);

    public void SendPing(int number) =>
        SendAndProcess(
            new() { SequenceNumber = number, UtcOffsetSeconds = TrustedTime.UtcOffsetSeconds },
            TimeoutSeconds
        );

    /// <summary>
    /// Sends a ping with a password that the player has typed. If the server accepts the password, it replaces the old
    /// one.
    /// </summary>
    public void TryProof(string proof, Action<bool> done) =>
        RequestExchange.Send<PingRequest, PingResponse>(
            this,
            ServerEndpoints.Game,
            ServerEndpoints.PasswordHeader,
            new(),
            TimeoutSeconds,
            tries: 1,
            reply =>
            {
                bool isAccepted = reply is { Status: ReplyStatus.Ok };
                if (isAccepted)
                    ServerIdentity.StoreProof(proof);
                done(isAccepted);
            },
            credentials: (CurrentPlayer.Id, CurrentPlayer.RemoveWhiteSpace(proof))
        );

    public override void HandleResponse(PingResponse? data)
    {
        HasServerAnswered = true;
        if (data == null)
            return;
        if (data.Status == ReplyStatus.Ok)
        {
            if (data.NewPassword is { Length: > 0 })
                ServerIdentity.StoreProof(data.NewPassword);
            ClosedFeatures.SetFlags(data.ClosedFeatures);
        }
        if (data.ServerTime != 0)
            TrustedTime.StoreServerTime(data.ServerTime);
    }
}
