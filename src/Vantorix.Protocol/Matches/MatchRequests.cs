using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Asks whether the player is allowed to play matches.</summary>
public sealed class AskToPlayMatchesRequest() : BaseRequest(GameRequestType.AskToPlayMatches)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";
}

public sealed class AskToPlayMatchesResponse : BaseResponse
{
    [JsonPropertyName("ok")]
    public bool IsAllowed { get; set; }

    /// <summary>Reason for a refusal. Ignored if there is a <see cref="RefusalTextKey"/>.</summary>
    [JsonPropertyName("msg")]
    public string RefusalText { get; set; } = "";

    /// <summary>Reason for a refusal, as the key of a text in the game.</summary>
    [JsonPropertyName("msgCode")]
    public string RefusalTextKey { get; set; } = "";
}
