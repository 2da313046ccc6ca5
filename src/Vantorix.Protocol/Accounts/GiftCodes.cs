using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

public sealed class GetGiftcodeAwardRequest() : BaseRequest(GameRequestType.GetGiftcodeAward)
{
    /// <summary>As the player typed it.</summary>
    [JsonPropertyName("code")]
    public string Code { get; set; } = "";

    [JsonPropertyName("uf")]
    public AccountSummary? AccountSummary { get; set; }
}

/// <summary>Contents of a gift code.</summary>
public sealed class GiftCode
{
    [JsonPropertyName("code")]
    public string Code { get; set; } = "";

    /// <summary>Title of the gift. Each installation accepts a title only once.</summary>
    [JsonPropertyName("Tit")]
    public string Title { get; set; } = "";

    /// <summary>Items and amounts as JSON, such as {"CRYSTAL": 5}.</summary>
    [JsonPropertyName("Set1")]
    public string ItemsJson { get; set; } = "";
}

public sealed class GetGiftcodeAwardResponse : BaseResponse
{
    /// <summary>Null for a second invitation: only the first one a player enters grants items.</summary>
    [JsonPropertyName("data")]
    public GiftCode? Gift { get; set; }

    [JsonPropertyName("met")]
    public InvitationOutcome InvitationOutcome { get; set; }
}
