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
            if (reply.NewDevicePassword is { Length: > 0 })
                ServerIdentity.StoreDevicePassword(reply.NewDevicePassword);
            ClosedFeatures.SetFlags(reply.ClosedFeatures);
        }
        if (reply.ServerTime != 0)
            TrustedTime.StoreServerTime(reply.ServerTime);
    }

    /// <summary>
    /// Sends a ping with a device password that the player has typed. If the server accepts it, it replaces the old
    /// one.
    /// </summary>
    public static void TryDevicePassword(string password, Action<bool> onDone) =>
        RequestExchange.Send<PingResponse>(
            Instance,
            ServerEndpoints.Game,
            new PingRequest(),
            reply =>
            {
                bool isAccepted = reply is { Status: ReplyStatus.Ok };
                if (isAccepted)
                    ServerIdentity.StoreDevicePassword(password);
                onDone(isAccepted);
            },
            new(TimeoutSeconds) { Credentials = (CurrentPlayer.LoginId, CurrentPlayer.RemoveWhiteSpace(password)) }
        );
}
