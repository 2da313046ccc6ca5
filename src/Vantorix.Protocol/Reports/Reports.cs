namespace Vantorix.Protocol;

/// <summary>Requests to the report server. The numeric values are part of the protocol.</summary>
public enum ARRequestType
{
    PING = 1,
    USER_RETENTION = 2,
    USER_ACTIVITY = 3,
    FIRST_OPEN = 4,
    SESSION_START = 5,
    USER_ENGAGEMENT = 6,
    USER_DEBUG_LOG = 7,
    READ_APPSFLYER_USER_INFO = 2000,
    HOW_PLAYERS_FARE = 2001,
}

public enum ActivityType
{
    AD_INTER = 0,
    AD_REWARD = 1,
    IAP = 2,
}

public abstract class ARBaseRequest(ARRequestType type)
{
    public ARRequestType type { get; } = type;
}

public class ARBaseResponse : IReply
{
    public int status { get; set; }
}

/// <summary>Fields that all reports about a player share.</summary>
public abstract class PlayerReport(ARRequestType type) : ARBaseRequest(type)
{
    public string id { get; set; } = "";
    public string os { get; set; } = "";
    public string country { get; set; } = "";
    public string? campaign { get; set; }
    public long delayMs { get; set; }
}

public sealed class FirstOpenRequest() : PlayerReport(ARRequestType.FIRST_OPEN);

public sealed class SessionStartRequest() : PlayerReport(ARRequestType.SESSION_START);

public sealed class UserRetentionRequest() : PlayerReport(ARRequestType.USER_RETENTION);

/// <summary>Reports revenue from a purchase or an advert.</summary>
public sealed class UserActivityRequest() : PlayerReport(ARRequestType.USER_ACTIVITY)
{
    public string? network { get; set; }
    public int custom { get; set; }
    public ActivityType actType { get; set; }
    public float amount { get; set; }
    public string currency { get; set; } = "";
}

public enum PerfIssue
{
    MiniFreeze = 0,
    Cache_TooManyMsgs = 10,
}

/// <summary>
/// Reports that the game froze for a moment, or that too many profile changes are waiting to be sent.
/// </summary>
public sealed class PerfReportRequest() : ARBaseRequest(ARRequestType.USER_DEBUG_LOG)
{
    public string id { get; set; } = "";
    public string os { get; set; } = "";
    public string dv { get; set; } = "";
    public int lT { get; set; }
    public string d { get; set; } = "";
}

/// <summary>Reads how the player found the game, and the developer's remote settings.</summary>
public sealed class ReadAppsflyerUserInfoRequest() : ARBaseRequest(ARRequestType.READ_APPSFLYER_USER_INFO)
{
    public string cusUId { get; set; } = "";
    public int vip { get; set; }
    public int cp { get; set; }
    public int level { get; set; }
}

/// <summary>Install attribution of a player.</summary>
public sealed class AppsflyerUserInfo
{
    public string? appsflyer_device_id { get; set; }
    public string? country_code { get; set; }
    public string? media_source { get; set; }
    public string? campaign { get; set; }
    public int campaign_type { get; set; }
    public long install_time { get; set; }
}

public sealed class ReadAppsflyerUserInfoResponse : ARBaseResponse
{
    public AppsflyerUserInfo? info { get; set; }

    /// <summary>JSON object of settings by key.</summary>
    public string remoteCfg { get; set; } = "";
}
