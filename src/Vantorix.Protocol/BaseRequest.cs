using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Base of all requests to the game server.</summary>
public abstract class BaseRequest(GameRequestType type)
{
    [JsonPropertyName("type")]
    public GameRequestType Type { get; } = type;
}

/// <summary>Base of all requests to the clan server.</summary>
public abstract class ClanBaseRequest(ClanRequestType type)
{
    [JsonPropertyName("type")]
    public ClanRequestType Type { get; } = type;

    /// <summary>
    /// Unique id of a request that costs or earns the player something. The server executes each id only once. Empty
    /// for all other requests.
    /// </summary>
    [JsonPropertyName("deal")]
    public string DealId { get; set; } = "";

    /// <summary>
    /// Whether to ask only for the result of an earlier deal. If that deal never reached the server, it is cancelled.
    /// </summary>
    [JsonPropertyName("isQuestion")]
    public bool IsDealQuestion { get; set; }
}

/// <summary>Common to the responses of all servers.</summary>
public interface IReply
{
    /// <summary>0 is success.</summary>
    int Status { get; set; }
}

/// <summary>Base of all responses of the game server.</summary>
public class BaseResponse : IReply
{
    [JsonPropertyName("status")]
    public int Status { get; set; }

    /// <summary>A message for the player, usually empty.</summary>
    [JsonPropertyName("_m")]
    public string? PlayerMessage { get; set; }
}

/// <summary>Base of all responses of the clan server.</summary>
public class ClanBaseResponse : IReply
{
    [JsonPropertyName("status")]
    public int Status { get; set; }
}

/// <summary>Status codes that mean the same for every request. The clan server has further ones.</summary>
public static class ReplyStatus
{
    public const int Ok = 0;
    public const int Refused = 1;
    public const int WrongPassword = -3;
}
