using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A player's standing in a season.</summary>
public class BossRushStanding
{
    public int Season;
    public int League = 1;

    /// <summary>The group of ten players in his league with whom he competes, from 0.</summary>
    public int Group;

    /// <summary>The highest level that he has unlocked.</summary>
    public int Level = 1;
    public int Points;

    /// <summary>Copies the standing, but keeps a level that is higher.</summary>
    public void CopyFrom(BossRushStanding other)
    {
        Season = other.Season;
        League = other.League;
        Group = other.Group;
        Level = Math.Max(Level, other.Level);
        Points = other.Points;
    }
}

/// <summary>
/// A player's boss rush record. The fields that it inherits are his standing in the last season in which he took part.
/// </summary>
[StoredAs("RushPlayer")]
public sealed class BossRushPlayer : BossRushStanding
{
    public string Name = "";

    [JsonPropertyName("Country")]
    public string CountryCode = "";
    public int Avatar;

    /// <summary>Standing in the season that he was in before this one.</summary>
    [JsonPropertyName("Left")]
    public BossRushStanding PreviousStanding = new();

    /// <summary>Number of the last fight that was counted.</summary>
    [JsonPropertyName("Fight")]
    public int LastFightNumber;

    /// <summary>Day of the season on which he last fought, from 0.</summary>
    [JsonPropertyName("Day")]
    public int LastFightDay;

    [JsonPropertyName("Fights")]
    public int FightsOnLastDay;

    /// <summary>Awards of finished seasons, oldest first.</summary>
    [JsonPropertyName("Awards")]
    public List<BossRushAward> UnclaimedAwards = [];

    /// <summary>Season whose award was claimed last.</summary>
    public int ClaimedSeason;

    /// <summary>Id of the request that claimed it.</summary>
    [JsonPropertyName("ClaimMark")]
    public long LastClaimId;
}
