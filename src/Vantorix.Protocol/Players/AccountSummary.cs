using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// A request that includes a summary of the sender's account. It is filled in when the request is sent, and never
/// passed on to other players.
/// </summary>
public interface IWithAccountSummary
{
    AccountSummary? AccountSummary { get; set; }
}

/// <summary>A summary of the account and its progress, included in some requests.</summary>
public class AccountSummary
{
    [JsonPropertyName("platform")]
    public DeviceType Platform { get; set; }

    [JsonPropertyName("appVer")]
    public string GameVersionText { get; set; } = "";

    [JsonPropertyName("secVer")]
    public int SecurityVersion { get; set; }

    [JsonPropertyName("ver")]
    public int GameVersion { get; set; }

    [JsonPropertyName("lPow")]
    public int[] ShipPowerLimits { get; set; } = [];

    [JsonPropertyName("sPow")]
    public int[] ShipPowers { get; set; } = [];

    [JsonPropertyName("skin")]
    public int[] ShipSkins { get; set; } = [];

    [JsonPropertyName("evolve")]
    public int[] ShipEvolveLevels { get; set; } = [];

    [JsonPropertyName("dPow")]
    public int[] DronePowers { get; set; } = [];

    [JsonPropertyName("card")]
    public int[] CardLevels { get; set; } = [];

    [JsonPropertyName("sp")]
    public int StartCombatPower { get; set; }

    [JsonPropertyName("vip")]
    public int VipLevel { get; set; }

    [JsonPropertyName("userId")]
    public string UserId { get; set; } = "";

    [JsonPropertyName("cp")]
    public int CombatPower { get; set; }

    [JsonPropertyName("maxtrix")]
    public string Matrix { get; set; } = "";

    [JsonPropertyName("deviceId")]
    public string DeviceId { get; set; } = "";

    [JsonPropertyName("dayPlay")]
    public int DaysPlayed { get; set; }

    [JsonPropertyName("iTime")]
    public long InstallTime { get; set; }

    [JsonPropertyName("cc")]
    public string CountryCode { get; set; } = "";

    [JsonPropertyName("afcc")]
    public string InstallCountryCode { get; set; } = "";

    [JsonPropertyName("afid")]
    public string InstallId { get; set; } = "";

    [JsonPropertyName("gld")]
    public int Gold { get; set; }

    [JsonPropertyName("cry")]
    public int Crystals { get; set; }

    [JsonPropertyName("st")]
    public int EvolveStones { get; set; }

    [JsonPropertyName("tkt")]
    public int Tickets { get; set; }

    [JsonPropertyName("pc")]
    public int ShipPieces { get; set; }

    [JsonPropertyName("vipP")]
    public int VipPoints { get; set; }

    [JsonPropertyName("pvpP")]
    public int MatchPoints { get; set; }

    [JsonPropertyName("lv")]
    public int CampaignLevel { get; set; }

    [JsonPropertyName("star")]
    public int Stars { get; set; }

    [JsonPropertyName("sessCnt")]
    public int SessionCount { get; set; }
}
