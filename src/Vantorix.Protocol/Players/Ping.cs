using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// Sent regularly while the game is connected. The response brings the server's time, and what has changed for the
/// player.
/// </summary>
public sealed class PingRequest() : BaseRequest(GameRequestType.Ping)
{
    [JsonPropertyName("id")]
    public int SequenceNumber { get; set; }

    /// <summary>Local time minus UTC.</summary>
    [JsonPropertyName("ud")]
    public int UtcOffsetSeconds { get; set; }
}

public sealed class PingResponse : BaseResponse
{
    [JsonPropertyName("id")]
    public int SequenceNumber { get; set; }

    /// <summary>Server time in milliseconds since 1970.</summary>
    [JsonPropertyName("ts")]
    public long ServerTime { get; set; }

    /// <summary>New password for the player's id; null to keep the old one.</summary>
    [JsonPropertyName("s")]
    public string? NewDevicePassword { get; set; }

    /// <summary>Features from which the player is currently banned.</summary>
    [JsonPropertyName("b")]
    public ClosableFeatures ClosedFeatures { get; set; }
}
