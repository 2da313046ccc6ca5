namespace Vantorix.Protocol;

public sealed class GetEncryptionStatusRequest() : BaseRequest(KorvoRequestType.GET_ENCRYPTION_STATUS)
{
    public string id { get; set; } = "";
}

public sealed class GetEncryptionStatusResponse : BaseResponse
{
    /// <summary>Whether the account is marked, so that its progress on the server must not be overwritten.</summary>
    public bool e { get; set; }
}

public sealed class UpdateLastVersionRequest() : BaseRequest(KorvoRequestType.UPDATE_LAST_VERSION)
{
    public string id { get; set; } = "";
    public int ver { get; set; }
    public int lastVer { get; set; }
    public string platform { get; set; } = "";
}

public sealed class UpdateLastVersionResponse : BaseResponse
{
    /// <summary>Whether the server accepts the version of the local save file.</summary>
    public bool ok { get; set; }
}
