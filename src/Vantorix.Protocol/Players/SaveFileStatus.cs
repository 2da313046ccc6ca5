using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Asks whether the account is protected.</summary>
public sealed class ReadSaveProtectionRequest() : BaseRequest(GameRequestType.ReadSaveProtection)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";
}

public sealed class ReadSaveProtectionResponse : BaseResponse
{
    /// <summary>
    /// Whether the account's progress on the server must not be overwritten. The game then loads it without a question.
    /// </summary>
    [JsonPropertyName("e")]
    public bool IsSaveProtected { get; set; }
}

/// <summary>Asks whether the game may use its local save file, which another version may have written.</summary>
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
    [JsonPropertyName("ok")]
    public bool IsAccepted { get; set; }
}
