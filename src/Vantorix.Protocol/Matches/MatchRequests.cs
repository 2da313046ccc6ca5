namespace Vantorix.Protocol;

/// <summary>Asks whether the player is allowed to play matches.</summary>
public sealed class ValidatePvPPrivilegeRequest() : BaseRequest(KorvoRequestType.VALIDATE_PVP_PRIVILEGE)
{
    public string id { get; set; } = "";
}

public sealed class ValidatePvPPrivilegeResponse : BaseResponse
{
    public bool ok { get; set; }

    /// <summary>Reason for a refusal, as text or as a text key. The key takes precedence.</summary>
    public string msg { get; set; } = "";
    public string msgCode { get; set; } = "";
}
