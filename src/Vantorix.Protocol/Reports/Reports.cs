using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Requests to the report server. The numeric values are part of the protocol.</summary>
public enum ReportRequestType
{
    Ping = 1,
    ReportReturn = 2,
    ReportRevenue = 3,
    ReportFirstStart = 4,
    ReportSession = 5,
    UserEngagement = 6, // Not used
    ReportPerformanceIssue = 7,
    ReadSourceAndSettings = 2000,
    ReportPlayStatistics = 2001,
}

public enum RevenueType
{
    AdvertBetweenScreens = 0,
    AdvertForReward = 1,
    Purchase = 2,
}

/// <summary>Base of all requests to the report server.</summary>
public abstract class ReportBaseRequest(ReportRequestType type)
{
    [JsonPropertyName("type")]
    public ReportRequestType Type { get; } = type;
}

/// <summary>Base of all responses of the report server.</summary>
public class ReportBaseResponse : IReply
{
    [JsonPropertyName("status")]
    public int Status { get; set; }

    [JsonPropertyName("_i")]
    public string? SenderId { get; set; }
}

/// <summary>Fields that all reports about a player share.</summary>
public abstract class PlayerReportRequest(ReportRequestType type) : ReportBaseRequest(type)
{
    [JsonPropertyName("id")]
    public string DeviceId { get; set; } = "";

    [JsonPropertyName("os")]
    public string OperatingSystem { get; set; } = "";

    [JsonPropertyName("country")]
    public string CountryCode { get; set; } = "";

    /// <summary>Advertising campaign that has brought the player, if any.</summary>
    [JsonPropertyName("campaign")]
    public string? AdvertCampaign { get; set; }

    /// <summary>Time from the reported event to the request. The game always sends 0.</summary>
    [JsonPropertyName("delayMs")]
    public long DelayMilliseconds { get; set; }
}

/// <summary>Reports that the game was started for the first time.</summary>
public sealed class ReportFirstStartRequest() : PlayerReportRequest(ReportRequestType.ReportFirstStart);

/// <summary>Reports every start of the game.</summary>
public sealed class ReportSessionRequest() : PlayerReportRequest(ReportRequestType.ReportSession);

/// <summary>Reports that the player has returned on another day.</summary>
public sealed class ReportReturnRequest() : PlayerReportRequest(ReportRequestType.ReportReturn);

/// <summary>Reports revenue from a purchase or an advert.</summary>
public sealed class ReportRevenueRequest() : PlayerReportRequest(ReportRequestType.ReportRevenue)
{
    [JsonPropertyName("network")]
    public string? AdvertNetwork { get; set; }

    /// <summary>Not used.</summary>
    [JsonPropertyName("custom")]
    public int Custom { get; set; }

    [JsonPropertyName("actType")]
    public RevenueType RevenueType { get; set; }

    [JsonPropertyName("amount")]
    public float Amount { get; set; }

    [JsonPropertyName("currency")]
    public string Currency { get; set; } = "";
}

public enum PerformanceIssue
{
    ShortFreeze = 0,
    TooManyPendingChanges = 10,
}

/// <summary>
/// Reports that the game froze for a moment, or that too many profile changes are waiting to be sent.
/// </summary>
public sealed class ReportPerformanceIssueRequest() : ReportBaseRequest(ReportRequestType.ReportPerformanceIssue)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("os")]
    public string OperatingSystem { get; set; } = "";

    [JsonPropertyName("dv")]
    public string DeviceId { get; set; } = "";

    /// <summary>A <see cref="PerformanceIssue"/>.</summary>
    [JsonPropertyName("lT")]
    public int Issue { get; set; }

    [JsonPropertyName("d")]
    public string Description { get; set; } = "";
}

/// <summary>Reads how the player found the game, and the operator's remote settings.</summary>
public sealed class ReadSourceAndSettingsRequest() : ReportBaseRequest(ReportRequestType.ReadSourceAndSettings)
{
    [JsonPropertyName("cusUId")]
    public string DeviceId { get; set; } = "";

    [JsonPropertyName("vip")]
    public int VipLevel { get; set; }

    [JsonPropertyName("cp")]
    public int CombatPower { get; set; }

    [JsonPropertyName("level")]
    public int CampaignLevel { get; set; }
}

/// <summary>How a player found the game.</summary>
public sealed class InstallSource
{
    [JsonPropertyName("appsflyer_device_id")]
    public string? InstallId { get; set; }

    [JsonPropertyName("country_code")]
    public string? CountryCode { get; set; }

    [JsonPropertyName("media_source")]
    public string? AdvertSource { get; set; }

    [JsonPropertyName("campaign")]
    public string? AdvertCampaign { get; set; }

    /// <summary>Not used.</summary>
    [JsonPropertyName("campaign_type")]
    public int AdvertCampaignType { get; set; }

    [JsonPropertyName("install_time")]
    public long InstallTime { get; set; }
}

public sealed class ReadSourceAndSettingsResponse : ReportBaseResponse
{
    [JsonPropertyName("info")]
    public InstallSource? Source { get; set; }

    /// <summary>JSON object of settings by key.</summary>
    [JsonPropertyName("remoteCfg")]
    public string RemoteSettingsJson { get; set; } = "";
}
