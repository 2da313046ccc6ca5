namespace Vantorix.Protocol;

public sealed class PingRequest() : BaseRequest(KorvoRequestType.PING)
{
    /// <summary>Sequence number of the ping.</summary>
    public int id { get; set; }

    /// <summary>Local time minus UTC in seconds.</summary>
    public int ud { get; set; }
}

public sealed class PingRespone : BaseResponse
{
    public int id { get; set; }

    /// <summary>Server time in milliseconds since 1970.</summary>
    public long ts { get; set; }

    /// <summary>New password for the player's id; null to keep the old one.</summary>
    public string? s { get; set; }

    /// <summary>Features from which the player is currently banned.</summary>
    public BFlag b { get; set; }
}
