using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Asks whether the server still supports this version of the game.</summary>
public sealed class CheckVersionRequest() : BaseRequest(GameRequestType.CheckVersion)
{
    /// <summary>Version times 100: 1.5 is 150.</summary>
    [JsonPropertyName("appVersion")]
    public int GameVersion { get; set; }
}

public sealed class CheckVersionResponse : BaseResponse
{
    [JsonPropertyName("needUpdate")]
    public bool ShouldUpdate { get; set; }

    /// <summary>Whether the game cannot be played without the update.</summary>
    [JsonPropertyName("force")]
    public bool IsUpdateRequired { get; set; }

    /// <summary>Message from the operator; usually empty.</summary>
    [JsonPropertyName("msg")]
    public string OperatorMessage { get; set; } = "";

    /// <summary>Download page of the newest version, if the operator has set one.</summary>
    [JsonPropertyName("actionLink")]
    public string DownloadPage { get; set; } = "";
}
