namespace Vantorix.Protocol;

public sealed class PingRequest() : BaseRequest(KorvoRequestType.PING)
{
    /// <summary>Counts the sender's pings.</summary>
    public int id { get; set; }

    /// <summary>Local time minus UTC in seconds.</summary>
    public int ud { get; set; }
}

public sealed class PingRespone : BaseResponse
{
    public int id { get; set; }

    /// <summary>The server's time in milliseconds since 1970.</summary>
    public long ts { get; set; }

    /// <summary>A new password for the player's id, if there is one.</summary>
    public string? s { get; set; }

    /// <summary>What is closed to this player now.</summary>
    public BFlag b { get; set; }
}
