using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

// The profile log records every change to what a player has. With it, the server's operator can find out how something
// was won or lost, and correct it.

/// <summary>One change to a player's possessions or progress.</summary>
public sealed class ProfileChange
{
    /// <summary>What has happened, such as "ObtainCrystal".</summary>
    [JsonPropertyName("m")]
    public string Kind { get; set; } = "";

    /// <summary>Each installation counts its changes from 1.</summary>
    [JsonPropertyName("i")]
    public int SequenceNumber { get; set; }

    /// <summary>In milliseconds since 1970.</summary>
    [JsonPropertyName("t")]
    public long Time { get; set; }

    [JsonPropertyName("c")]
    public int CampaignLevel { get; set; }

    /// <summary>Version times 100: 1.5 is 150.</summary>
    [JsonPropertyName("av")]
    public int GameVersion { get; set; }

    /// <summary>Number of the player's session.</summary>
    [JsonPropertyName("s")]
    public int Session { get; set; }

    /// <summary>Details of the change as JSON with short names.</summary>
    [JsonPropertyName("v")]
    public string DetailsJson { get; set; } = "";
}

/// <summary>Uploads the latest changes. The response can contain a correction.</summary>
public sealed class UploadProfileChangesRequest() : BaseRequest(GameRequestType.UploadProfileChanges)
{
    [JsonPropertyName("messages")]
    public List<ProfileChange> Changes { get; set; } = [];

    [JsonPropertyName("inst")]
    public string InstallationId { get; set; } = "";

    /// <summary>The last correction that the game has applied.</summary>
    [JsonPropertyName("corrected")]
    public int LastAppliedCorrection { get; set; }
}

public sealed class UploadProfileChangesResponse : BaseResponse
{
    /// <summary>Correction of the profile by the server's operator, as JSON; empty if there is none.</summary>
    [JsonPropertyName("profile")]
    public string CorrectionJson { get; set; } = "";

    [JsonPropertyName("correction")]
    public int CorrectionNumber { get; set; }

    /// <summary>Sequence number of the latest change that the server has received.</summary>
    [JsonPropertyName("last")]
    public int LastReceivedChange { get; set; }
}
