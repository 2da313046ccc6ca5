namespace Vantorix.Protocol;

public sealed class GetEncryptionStatusRequest() : BaseRequest(KorvoRequestType.GET_ENCRYPTION_STATUS)
{
    public string id { get; set; } = "";
}

public sealed class GetEncryptionStatusResponse : BaseResponse
{
    /// <summary>The account is marked: its progress on the server must not be written over.</summary>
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
    /// <summary>The server accepts the version of this store.</summary>
    public bool ok { get; set; }
}
