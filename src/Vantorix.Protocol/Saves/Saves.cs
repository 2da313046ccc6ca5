using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>The whole progress of one player, with a few key figures.</summary>
[StoredAs("SavedDataVersioned")]
public sealed class PlayerSave
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("data")]
    public string ProgressJson { get; set; } = "";

    /// <summary>Version of the server's save that the sender knows; -1 for none.</summary>
    [JsonPropertyName("version")]
    public int Version { get; set; }

    [JsonPropertyName("lv")]
    public int CampaignLevel { get; set; }

    [JsonPropertyName("cp")]
    public int CombatPower { get; set; }

    /// <summary>
    /// Id of the installation, created together with the player's data folder. A device that starts from scratch is a
    /// new installation.
    /// </summary>
    [JsonPropertyName("inst")]
    public string InstallationId { get; set; } = "";

    /// <summary>
    /// Counts the saves sent by this installation, because they may arrive out of order: 1, 2, 3. When the player gives
    /// up his progress for another save, a new series of lower numbers begins: -1048575, -1048574. By the series, the
    /// server can tell that the next saves do not continue the previous ones.
    /// </summary>
    [JsonPropertyName("step")]
    public int SaveNumber { get; set; }

    /// <summary>
    /// The lowest 20 bits of a <see cref="SaveNumber"/> count the saves of a series, up to a million. The bits above
    /// them are the number of the series: 0 for the first one, then -1, -2 and so on.
    /// </summary>
    public const int BitsPerSeries = 20;

    /// <summary>
    /// Digest of everything won and bought. If two saves have the same one, nothing has happened in between.
    /// </summary>
    [JsonPropertyName("have")]
    public string PossessionsDigest { get; set; } = "";

    /// <summary>
    /// Digest of progress that the player can give up without losing it, because it is also stored in another account.
    /// Empty if there is none.
    /// </summary>
    [JsonPropertyName("safe")]
    public string SafeProgressDigest { get; set; } = "";
}

/// <summary>Stores the player's progress on the server.</summary>
public class UploadSaveRequest(GameRequestType type) : BaseRequest(type)
{
    public UploadSaveRequest()
        : this(GameRequestType.UploadSave) { }

    [JsonPropertyName("uf")]
    public AccountSummary? AccountSummary { get; set; }

    [JsonPropertyName("data")]
    public PlayerSave? Save { get; set; }

    [JsonPropertyName("deviceType")]
    public DeviceType DeviceType { get; set; }

    /// <summary>Number of saves since the start of the game.</summary>
    [JsonPropertyName("cs")]
    public int SaveCount { get; set; }

    /// <summary>Time since the start of the game.</summary>
    [JsonPropertyName("ts")]
    public int SecondsSinceStart { get; set; }
}

/// <summary>Stores one of the frequent saves between important events.</summary>
public sealed class UploadFrequentSaveRequest() : UploadSaveRequest(GameRequestType.UploadFrequentSave);

public sealed class UploadSaveResponse : BaseResponse
{
    [JsonPropertyName("s")]
    public string? UnusedText { get; set; }

    /// <summary>Version of the save that the server has stored.</summary>
    [JsonPropertyName("version")]
    public int StoredVersion { get; set; }

    /// <summary>False if the server has a save that the sender does not know.</summary>
    [JsonPropertyName("accepted")]
    public bool IsAccepted { get; set; }

    /// <summary>After a refusal, the save that the server has.</summary>
    [JsonPropertyName("data")]
    public string? ServerSaveJson { get; set; }

    /// <summary>
    /// After a refusal, whether the server's save continues the refused one. The player has then played on elsewhere.
    /// </summary>
    [JsonPropertyName("known")]
    public bool IsContinuationOfSentSave { get; set; }
}

/// <summary>Reads the player's progress from the server.</summary>
public sealed class DownloadSaveRequest() : BaseRequest(GameRequestType.DownloadSave)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("deviceType")]
    public DeviceType DeviceType { get; set; }

    [JsonPropertyName("version")]
    public int KnownVersion { get; set; }
}

public sealed class DownloadSaveResponse : BaseResponse
{
    /// <summary>Null if the server has no save.</summary>
    [JsonPropertyName("data")]
    public PlayerSave? Save { get; set; }

    /// <summary>Not used.</summary>
    [JsonPropertyName("outdated")]
    public bool IsOutdated { get; set; }
}

/// <summary>Deletes everything that the server has stored about the player.</summary>
public sealed class DeleteAccountRequest() : BaseRequest(GameRequestType.DeleteAccount);

public sealed class DeleteAccountResponse : BaseResponse
{
    /// <summary>
    /// Ids whose data was deleted completely: the player's own, and that of the guest who created the account on this
    /// device.
    /// </summary>
    [JsonPropertyName("gone")]
    public List<string> DeletedIds { get; set; } = [];
}
