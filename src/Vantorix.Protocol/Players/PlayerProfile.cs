using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// A player as others see him: on leaderboards, on his player card, and as an opponent. In the long numbers each digit
/// stands for one ship, card or drone; the leftmost is the first.
/// </summary>
public class PlayerProfile
{
    /// <summary>The name.</summary>
    [JsonPropertyName("n")]
    public string Name = "";

    /// <summary>Score for the world leaderboard: <see cref="WorldScoreOf"/>.</summary>
    [JsonPropertyName("a")]
    public int WorldScore;

    /// <summary>Milestone points of the endless mode.</summary>
    [JsonPropertyName("b")]
    public int EndlessPoints;

    /// <summary>The campaign level.</summary>
    [JsonPropertyName("c")]
    public int CampaignLevel;

    /// <summary>Total number of stars.</summary>
    [JsonPropertyName("d")]
    public int Stars;

    /// <summary>The combat power.</summary>
    [JsonPropertyName("e")]
    public int CombatPower;

    /// <summary>Power of the best ship, its highest possible power, and its place in the hangar from 0.</summary>
    [JsonPropertyName("f")]
    public int BestShipPower;

    [JsonPropertyName("g")]
    public int BestShipMaxPower;

    [JsonPropertyName("h")]
    public int BestShipIndex;

    /// <summary>Percentage of matches won.</summary>
    [JsonPropertyName("winRate")]
    public float WinPercentage;

    /// <summary>The id.</summary>
    [JsonPropertyName("k")]
    public string Id = "";

    [JsonPropertyName("idCountry")]
    public string CountryCode = "";

    /// <summary>Days from the best score to 1 January 2020; negative for later scores.</summary>
    [JsonPropertyName("timeSpan")]
    public int BestScoreDaysTo2020;

    [JsonPropertyName("pvpPoint")]
    public int MatchPoints;

    [JsonPropertyName("listSpaceShip")]
    public long ShipLookDigits;

    [JsonPropertyName("listCard")]
    public long CardLevelDigits;

    [JsonPropertyName("listMiniShip")]
    public int OwnedDroneDigits;

    [JsonPropertyName("vip")]
    public int VipLevel;

    [JsonPropertyName("clanName")]
    public string ClanName = "";

    [JsonPropertyName("clanAvatar")]
    public int ClanEmblem;

    /// <summary>Score on the requested leaderboard.</summary>
    [JsonPropertyName("weight")]
    public int LeaderboardScore;

    [JsonPropertyName("listEvolve")]
    public int[] EvolveLevels = new int[14];

    [JsonPropertyName("fvShip")]
    public int FavouriteShip;

    [JsonPropertyName("fvShipSkin")]
    public int FavouriteShipSkin;

    [JsonPropertyName("fvWings")]
    public int FavouriteWing;

    /// <summary>Whether the player is logged in to an account.</summary>
    [JsonPropertyName("isFb")]
    public bool IsSignedIn;

    [JsonPropertyName("offlineAvatar")]
    public int Avatar;

    [JsonPropertyName("listDroneSkin")]
    public int[] DroneSkins = new int[10];

    [JsonPropertyName("listExpertItem")]
    public int[] ExpertItems = new int[24];

    /// <summary>Player level.</summary>
    [JsonPropertyName("userLv")]
    public int PlayerLevel;

    [JsonPropertyName("listTalentLevel")]
    public int[] TalentLevels = new int[13];

    [JsonPropertyName("isPro")]
    public bool HasTitle;

    [JsonPropertyName("proTitle")]
    public string Title = "";

    [JsonPropertyName("lastSeasonTitle")]
    public int LastSeasonTitle;

    /// <summary>Captain of the crew, his level, and the two co-pilots.</summary>
    [JsonPropertyName("pu")]
    public int Captain;

    [JsonPropertyName("pl")]
    public int CaptainLevel;

    [JsonPropertyName("pu1")]
    public int FirstCoPilot;

    [JsonPropertyName("pu2")]
    public int SecondCoPilot;

    /// <summary>Ships 11 to 14.</summary>
    [JsonPropertyName("ns")]
    public int[] NewShipLooks = new int[4];

    /// <summary>Costume of each ship.</summary>
    [JsonPropertyName("co")]
    public int[] ShipCostumes = new int[14];

    /// <summary>Boss rush level.</summary>
    [JsonPropertyName("br")]
    public int BossRushLevel;

    public static int WorldScoreOf(int level, int stars, int endlessPoints) =>
        endlessPoints + 10_000 * stars + 10_000_000 * level;
}

/// <summary>A player's data as sent to the server, with a summary of the account.</summary>
[StoredAs("UserScore")]
public class PlayerScore : PlayerProfile
{
    [JsonPropertyName("uf")]
    public AccountSummary? AccountSummary;
}
