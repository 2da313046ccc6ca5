using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>A player as others see him: on leaderboards, on his player card, and as an opponent.</summary>
public class PlayerProfile
{
    [JsonPropertyName("n")]
    public string Name = "";

    /// <summary>Score for the world leaderboard, calculated by <see cref="CalculateWorldScore"/>.</summary>
    [JsonPropertyName("a")]
    public int WorldScore;

    /// <summary>Milestone points of the endless mode.</summary>
    [JsonPropertyName("b")]
    public int EndlessPoints;

    [JsonPropertyName("c")]
    public int CampaignLevel;

    /// <summary>Stars of all campaign levels together.</summary>
    [JsonPropertyName("d")]
    public int Stars;

    [JsonPropertyName("e")]
    public int CombatPower;

    [JsonPropertyName("f")]
    public int BestShipPower;

    /// <summary>Highest power to which the best ship can be upgraded.</summary>
    [JsonPropertyName("g")]
    public int BestShipMaxPower;

    /// <summary>Place of the best ship in the hangar, from 0.</summary>
    [JsonPropertyName("h")]
    public int BestShipIndex;

    /// <summary>Percentage of matches won.</summary>
    [JsonPropertyName("winRate")]
    public float WinPercent;

    [JsonPropertyName("k")]
    public string Id = "";

    [JsonPropertyName("idCountry")]
    public string CountryCode = "";

    /// <summary>
    /// Days from the best score to 1 January 2020. This is negative today. Of two equal scores, the earlier one has the
    /// higher number.
    /// </summary>
    [JsonPropertyName("timeSpan")]
    public int BestScoreDaysTo2020;

    [JsonPropertyName("pvpPoint")]
    public int MatchPoints;

    /// <summary>
    /// One digit for each of the ships 1 to 10, from left to right: 0 if the player does not own it, 9 if it is golden,
    /// otherwise the number of its best skin plus 1.
    /// </summary>
    [JsonPropertyName("listSpaceShip")]
    public long ShipLookDigits;

    /// <summary>One digit for the level of each card, from left to right.</summary>
    [JsonPropertyName("listCard")]
    public long CardLevelDigits;

    /// <summary>One digit for each drone, from left to right: 1 if owned.</summary>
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

    // Lists of ships, drones, items and talents begin with the first one.

    /// <summary>Evolve stage that each ship has reached.</summary>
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

    [JsonPropertyName("userLv")]
    public int PlayerLevel;

    [JsonPropertyName("listTalentLevel")]
    public int[] TalentLevels = new int[13];

    [JsonPropertyName("isPro")]
    public bool HasTitle;

    /// <summary>Title that the operator has given to the player.</summary>
    [JsonPropertyName("proTitle")]
    public string Title = "";

    /// <summary>Title that the player has earned in matches last season; 0 for none.</summary>
    [JsonPropertyName("lastSeasonTitle")]
    public int LastSeasonTitle;

    /// <summary>Number of the pilot who is captain of the crew; 0 for none.</summary>
    [JsonPropertyName("pu")]
    public int Captain;

    [JsonPropertyName("pl")]
    public int CaptainLevel;

    [JsonPropertyName("pu1")]
    public int FirstCoPilot;

    [JsonPropertyName("pu2")]
    public int SecondCoPilot;

    /// <summary>The same for the ships 11 to 14, which have no place in <see cref="ShipLookDigits"/>.</summary>
    [JsonPropertyName("ns")]
    public int[] NewShipLooks = new int[4];

    [JsonPropertyName("co")]
    public int[] ShipCostumes = new int[14];

    [JsonPropertyName("br")]
    public int BossRushLevel;

    /// <summary>Combines three numbers into one score. Levels count most, then stars, then endless points.</summary>
    public static int CalculateWorldScore(int level, int stars, int endlessPoints) =>
        endlessPoints + 10_000 * stars + 10_000_000 * level;
}

/// <summary>A player's data as sent to the server, with a summary of the account.</summary>
[StoredAs("UserScore")]
public class PlayerCard : PlayerProfile
{
    [JsonPropertyName("uf")]
    public AccountSummary? AccountSummary;
}
