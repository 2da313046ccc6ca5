namespace Vantorix.Server;

/// <summary>Requests that every game sends when it starts.</summary>
public sealed class PlayerRequests(ServerClock clock, Bans bans) : RequestGroup
{
    /// <summary>Tells a game the time, and what is closed to its player.</summary>
    public PingResponse Ping(Sender sender, PingRequest request) =>
        new()
        {
            SequenceNumber = request.SequenceNumber,
            ServerTime = clock.UtcMilliseconds,
            ClosedFeatures = bans.GetClosedFeatures(sender.PlayerId),
        };

    /// <summary>Always answers that this version of the game may overwrite the account's save on the server.</summary>
    public ReadSaveProtectionResponse ReadSaveProtection(Sender sender, ReadSaveProtectionRequest request) => new();

    /// <summary>Always accepts the version.</summary>
    public CheckSaveVersionResponse CheckSaveVersion(Sender sender, CheckSaveVersionRequest request) =>
        new() { IsAccepted = true };
}
