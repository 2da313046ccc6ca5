namespace Vantorix.Protocol;

public sealed class GetGiftcodeAwardRequest() : BaseRequest(KorvoRequestType.GET_GIFTCODE_AWARD)
{
    /// <summary>As the player typed it.</summary>
    public string code { get; set; } = "";
    public UserFootprint? uf { get; set; }
}

/// <summary>Contents of a gift code.</summary>
public sealed class Giftcode
{
    public string code { get; set; } = "";

    /// <summary>Title of the gift. Each installation accepts a title only once.</summary>
    public string Tit { get; set; } = "";

    /// <summary>Items and amounts as JSON, such as {"CRYSTAL": 5}.</summary>
    public string Set1 { get; set; } = "";
}

public sealed class GetGiftcodeAwardResponse : BaseResponse
{
    /// <summary>Null for a second invitation: only the first one a player enters grants items.</summary>
    public Giftcode? data { get; set; }
    public InvitationOutcome met { get; set; }
}
