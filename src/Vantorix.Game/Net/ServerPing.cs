namespace Vantorix.Game;

/// <summary>Tells the server regularly that this player is online, and sets the clock.</summary>
public sealed class ServerPing : PersistentSingleton<ServerPing>
{
    const int TimeoutSeconds = 5;
    const float FirstPingSeconds = 30;
    const float PingInterval = 180;

    // Developers see sooner whether the server answers.
    const float DeveloperFirstPingSeconds = 2;
    const float DeveloperPingInterval = 12;

    int nextPingNumber = 1;

    /// <summary>Whether the server has answered since the game started.</summary>
    public static bool HasServerAnswered { get; private set; }

    static ServerPing() => World.OnReset(static () => HasServerAnswered = false);

    protected override void Start()
    {
        Send();
        bool isDeveloper = DevPanel.Instance.Exists();
        CallRepeatedly(
            nameof(Send),
            isDeveloper ? DeveloperFirstPingSeconds : FirstPingSeconds,
            isDeveloper ? DeveloperPingInterval : PingInterval
        );
    }

    public void Send()
    {
        GameRequests.Send<PingResponse>(
            new PingRequest { SequenceNumber = nextPingNumber, UtcOffsetSeconds = TrustedTime.UtcOffsetSeconds },
            HandleResponse,
            TimeoutSeconds
        );
        nextPingNumber++;
    }

    static void HandleResponse(PingResponse? reply)
    {
        if (reply == null)
            return;
        HasServerAnswered = true;
        if (reply.Status == ReplyStatus.Ok)
        {
            if (reply.NewPassword is { Length: > 0 })
                ServerIdentity.StoreProof(reply.NewPassword);
            ClosedFeatures.SetFlags(reply.ClosedFeatures);
        }
        if (reply.ServerTime != 0)
            TrustedTime.StoreServerTime(reply.ServerTime);
    }

    /// <summary>
    /// Sends a ping with a password that the player has typed. If the server accepts the password, it replaces the old
    /// one.
    /// </summary>
    public static void TryProof(string proof, Action<bool> onDone) =>
        RequestExchange.Send<PingRequest, PingResponse>(
            Instance,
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
                onDone(isAccepted);
            },
            credentials: (CurrentPlayer.Id, CurrentPlayer.RemoveWhiteSpace(proof))
        );
}
