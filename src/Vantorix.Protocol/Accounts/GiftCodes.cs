namespace Vantorix.Protocol;

public sealed class GetGiftcodeAwardRequest() : BaseRequest(KorvoRequestType.GET_GIFTCODE_AWARD)
{
    /// <summary>As the player typed it.</summary>
    public string code { get; set; } = "";
    public UserFootprint? uf { get; set; }
}

/// <summary>What a code brings.</summary>
public sealed class Giftcode
{
    public string code { get; set; } = "";

    /// <summary>The award's title. An installation takes each title once.</summary>
    public string Tit { get; set; } = "";

    /// <summary>The goods by name, such as {"CRYSTAL": 5}.</summary>
    public string Set1 { get; set; } = "";
}

public sealed class GetGiftcodeAwardResponse : BaseResponse
{
    /// <summary>None with a second invitation: goods come with the first alone.</summary>
    public Giftcode? data { get; set; }
    public InvitationOutcome met { get; set; }
}
