using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

public sealed class ReadSaveProtectionRequest() : BaseRequest(GameRequestType.ReadSaveProtection)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";
}

public sealed class ReadSaveProtectionResponse : BaseResponse
{
    /// <summary>Whether the account is marked, so that its progress on the server must not be overwritten.</summary>
    [JsonPropertyName("e")]
    public bool IsSaveProtected { get; set; }
}

public sealed class CheckSaveVersionRequest() : BaseRequest(GameRequestType.CheckSaveVersion)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("ver")]
    public int GameVersion { get; set; }

    [JsonPropertyName("lastVer")]
    public int SaveVersion { get; set; }

    [JsonPropertyName("platform")]
    public string Platform { get; set; } = "";
}

public sealed class CheckSaveVersionResponse : BaseResponse
{
    /// <summary>Whether the server accepts the version of the local save file.</summary>
    [JsonPropertyName("ok")]
    public bool IsAccepted { get; set; }
}
