namespace Vantorix.Server;

/// <summary>What every game asks when it starts.</summary>
public sealed class PlayerRequests(ServerClock clock, Bans bans) : Requests
{
    public PingRespone Ping(Call call, PingRequest request) => new() { id = request.id, ts = clock.UtcMilliseconds, b = bans.Of(call.Id) };

    /// <summary>No account is closed to this version of the game.</summary>
    public GetEncryptionStatusResponse EncryptionStatus(Call call, GetEncryptionStatusRequest request) => new();

    public UpdateLastVersionResponse LastVersion(Call call, UpdateLastVersionRequest request) => new() { ok = true };
}
