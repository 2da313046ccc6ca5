using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>One change to a player's possessions or progress.</summary>
public sealed class ProfileChange
{
    /// <summary>Kind of change.</summary>
    [JsonPropertyName("m")]
    public string Kind { get; set; } = "";

    /// <summary>Sequence number of the message, counted per installation from 1.</summary>
    [JsonPropertyName("i")]
    public int SequenceNumber { get; set; }

    /// <summary>Time in milliseconds since 1970, and campaign level.</summary>
    [JsonPropertyName("t")]
    public long Time { get; set; }

    [JsonPropertyName("c")]
    public int CampaignLevel { get; set; }

    /// <summary>Version of the game times 100, and number of the player's session.</summary>
    [JsonPropertyName("av")]
    public int GameVersion { get; set; }

    [JsonPropertyName("s")]
    public int Session { get; set; }

    /// <summary>Details of the change as JSON with short names.</summary>
    [JsonPropertyName("v")]
    public string DetailsJson { get; set; } = "";
}

public sealed class UpdateProfileRequest() : BaseRequest(GameRequestType.UpdateProfileLog)
{
    [JsonPropertyName("messages")]
    public List<ProfileChange> Changes { get; set; } = [];

    /// <summary>Id of the installation. Each one numbers its own messages.</summary>
    [JsonPropertyName("inst")]
    public string InstallationId { get; set; } = "";

    /// <summary>The last correction that the game has applied.</summary>
    [JsonPropertyName("corrected")]
    public int LastAppliedCorrection { get; set; }
}

public sealed class UpdateProfileResponse : BaseResponse
{
    /// <summary>Correction by the server's operator as JSON, and its number; empty if there is none.</summary>
    [JsonPropertyName("profile")]
    public string CorrectionJson { get; set; } = "";

    [JsonPropertyName("correction")]
    public int CorrectionNumber { get; set; }

    /// <summary>Number up to which the server has received all messages.</summary>
    [JsonPropertyName("last")]
    public int LastReceivedNumber { get; set; }
}
