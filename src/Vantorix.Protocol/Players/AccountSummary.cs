using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// A request that includes a summary of the sender's account. It is filled in when the request is sent, and never
/// passed on to other players.
/// </summary>
public interface IHasAccountSummary
{
    AccountSummary? AccountSummary { get; set; }
}

/// <summary>
/// A summary of the account and its progress, included in some requests. Lists about ships, drones and cards begin with
/// the first one.
/// </summary>
public class AccountSummary
{
    [JsonPropertyName("platform")]
    public DeviceType Platform { get; set; }

    [JsonPropertyName("appVer")]
    public string GameVersionText { get; set; } = "";

    /// <summary>Version of the format in which the game protects its save file.</summary>
    [JsonPropertyName("secVer")]
    public int SecurityVersion { get; set; }

    /// <summary>Version times 100: 1.5 is 150.</summary>
    [JsonPropertyName("ver")]
    public int GameVersion { get; set; }

    /// <summary>Power to which the player can upgrade each ship at the moment.</summary>
    [JsonPropertyName("lPow")]
    public int[] ShipPowerLimits { get; set; } = [];

    [JsonPropertyName("sPow")]
    public int[] ShipPowers { get; set; } = [];

    [JsonPropertyName("skin")]
    public int[] ShipSkins { get; set; } = [];

    [JsonPropertyName("evolve")]
    public int[] ShipEvolveStages { get; set; } = [];

    [JsonPropertyName("dPow")]
    public int[] DronePowers { get; set; } = [];

    [JsonPropertyName("card")]
    public int[] CardLevels { get; set; } = [];

    /// <summary>Combat power if the player flew the first ship.</summary>
    [JsonPropertyName("sp")]
    public int FirstShipCombatPower { get; set; }

    [JsonPropertyName("vip")]
    public int VipLevel { get; set; }

    [JsonPropertyName("userId")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("cp")]
    public int CombatPower { get; set; }

    /// <summary>Always empty.</summary>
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

    /// <summary>Country in which the game was installed.</summary>
    [JsonPropertyName("afcc")]
    public string InstallCountryCode { get; set; } = "";

    /// <summary>The report server's id for the installation.</summary>
    [JsonPropertyName("afid")]
    public string InstallId { get; set; } = "";

    [JsonPropertyName("gld")]
    public int Gold { get; set; }

    [JsonPropertyName("cry")]
    public int Crystals { get; set; }

    [JsonPropertyName("st")]
    public int EvolveStones { get; set; }

    [JsonPropertyName("tkt")]
    public int DroneTickets { get; set; }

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
