using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Redeems a gift code, or a friend's invitation code.</summary>
public sealed class RedeemGiftCodeRequest() : BaseRequest(GameRequestType.RedeemGiftCode)
{
    /// <summary>As the player typed it.</summary>
    [JsonPropertyName("code")]
    public string Code { get; set; } = "";

    [JsonPropertyName("uf")]
    public AccountSummary? AccountSummary { get; set; }
}

/// <summary>The gift for a code.</summary>
public sealed class RedeemedGift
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

public sealed class RedeemGiftCodeResponse : BaseResponse
{
    /// <summary>
    /// Null if the code belongs to an invitation, and the player has joined with another one before. Only his first
    /// invitation brings a gift.
    /// </summary>
    [JsonPropertyName("data")]
    public RedeemedGift? Gift { get; set; }

    /// <summary>None for an ordinary gift code.</summary>
    [JsonPropertyName("met")]
    public InvitationOutcome InvitationOutcome { get; set; }
}
