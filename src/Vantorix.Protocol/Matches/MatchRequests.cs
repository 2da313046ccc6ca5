namespace Vantorix.Protocol;

/// <summary>Whether this player may fly matches at all.</summary>
public sealed class ValidatePvPPrivilegeRequest() : BaseRequest(KorvoRequestType.VALIDATE_PVP_PRIVILEGE)
{
    public string id { get; set; } = "";
}

public sealed class ValidatePvPPrivilegeResponse : BaseResponse
{
    public bool ok { get; set; }

    /// <summary>Why not: a text, or the key of one, which comes first.</summary>
    public string msg { get; set; } = "";
    public string msgCode { get; set; } = "";
}
