using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

// The server has three parts, each with its own path, request types and base classes: the game server, the clan server,
// which also handles mail and survival races, and the report server.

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
    /// Unique id of a deal, which is a request that costs or earns the player something. The server executes each deal
    /// only once, however often the game sends it. Empty for all other requests.
    /// </summary>
    [JsonPropertyName("deal")]
    public string DealId { get; set; } = "";

    /// <summary>
    /// Whether the game only wants to know how the deal ended, because it has lost the response. If the deal never
    /// reached the server, it is cancelled now.
    /// </summary>
    [JsonPropertyName("isQuestion")]
    public bool IsOutcomeRequest { get; set; }
}

/// <summary>What all responses have in common.</summary>
public interface IReply
{
    /// <summary>
    /// <see cref="ReplyStatus.Ok"/>, or the reason for a refusal. Many requests have reasons of their own.
    /// </summary>
    int Status { get; set; }

    /// <summary>
    /// The sender's player id. If he has just created an account, it is that of the device's next guest, who logs in with
    /// the same id from now on. Null if the request was refused.
    /// </summary>
    string? SenderId { get; set; }
}

/// <summary>Base of all responses of the game server.</summary>
public class BaseResponse : IReply
{
    [JsonPropertyName("status")]
    public int Status { get; set; }

    [JsonPropertyName("_i")]
    public string? SenderId { get; set; }

    /// <summary>A message for the player, usually empty.</summary>
    [JsonPropertyName("_m")]
    public string? PlayerMessage { get; set; }
}

/// <summary>Base of all responses of the clan server.</summary>
public class ClanBaseResponse : IReply
{
    [JsonPropertyName("status")]
    public int Status { get; set; }

    [JsonPropertyName("_i")]
    public string? SenderId { get; set; }
}

/// <summary>
/// Status codes that mean the same for every request. The clan server also uses <see cref="ClanStatusCode"/>.
/// </summary>
public static class ReplyStatus
{
    public const int Ok = 0;
    public const int Refused = 1;
    public const int WrongDevicePassword = -3;
}
