using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Asks whether the player is allowed to play matches.</summary>
public sealed class AskToPlayMatchesRequest() : BaseRequest(GameRequestType.ValidatePvpPrivilege)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";
}

public sealed class AskToPlayMatchesResponse : BaseResponse
{
    [JsonPropertyName("ok")]
    public bool IsAllowed { get; set; }

    /// <summary>Reason for a refusal, as text or as a text key. The key takes precedence.</summary>
    [JsonPropertyName("msg")]
    public string RefusalText { get; set; } = "";

    [JsonPropertyName("msgCode")]
    public string RefusalTextKey { get; set; } = "";
}
