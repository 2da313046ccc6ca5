namespace Vantorix.Server;

/// <summary>Requests that every game sends when it starts.</summary>
public sealed class PlayerRequests(ServerClock clock, Bans bans) : Requests
{
    public PingRespone Ping(Call call, PingRequest request) =>
        new()
        {
            id = request.id,
            ts = clock.UtcMilliseconds,
            b = bans.Of(call.Id),
        };

    /// <summary>Always answers that this version of the game may overwrite the account's save on the server.</summary>
    public GetEncryptionStatusResponse EncryptionStatus(Call call, GetEncryptionStatusRequest request) => new();

    public UpdateLastVersionResponse LastVersion(Call call, UpdateLastVersionRequest request) => new() { ok = true };
}
