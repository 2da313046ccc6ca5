using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A clan as the server stores it.</summary>
public sealed class Clan
{
    /// <summary>What everybody can see.</summary>
    [JsonPropertyName("info")]
    public ClanInfo Info = new();

    [JsonPropertyName("members")]
    public List<string> MemberIds = [];

    /// <summary>Players who have asked to join.</summary>
    [JsonPropertyName("asking")]
    public List<string> ApplicantIds = [];

    /// <summary>Simulated players who were rejected or removed, and do not ask again.</summary>
    [JsonPropertyName("refused")]
    public List<string> RejectedSimulatedIds = [];

    /// <summary>When the next simulated player asks to join, in milliseconds since 1970.</summary>
    [JsonPropertyName("nextAsking")]
    public long NextSimulatedRequestTime;

    /// <summary>Items for which members have asked, until they are claimed.</summary>
    [JsonPropertyName("aids")]
    public List<ClanAid> AskedItems = [];
}

/// <summary>
/// Everything about a player that has to do with clans, also if he is in none. What he has earned stays with him when
/// he changes clans. Days are counted from 1970.
/// </summary>
[StoredAs("ClanMate")]
public sealed class ClanPlayer
{
    /// <summary>What the members of his clan can see.</summary>
    [JsonPropertyName("member")]
    public ClanMember Member = new();

    [JsonIgnore]
    public string Id => Member.PlayerId;

    [JsonIgnore]
    public bool IsSimulated => SimulatedPlayer.IsSimulated(Id);

    /// <summary>Whether he is the leader of his clan or one of the deputies, who may do almost the same.</summary>
    [JsonIgnore]
    public bool IsLeaderOrDeputy => Member.Role is ClanRole.Leader or ClanRole.Deputy;

    /// <summary>When he asked to join each of the clans that have not answered yet.</summary>
    [JsonPropertyName("asked")]
    public Dictionary<int, long> JoinRequestTimesByClan = [];

    /// <summary>Fees that he has paid with these requests.</summary>
    [JsonPropertyName("fees")]
    public Dictionary<int, int> PaidFeesByClan = [];

    [JsonPropertyName("joined")]
    public int JoinDay;

    [JsonPropertyName("attended")]
    public int LastCheckInDay;

    [JsonPropertyName("donated")]
    public int LastDonationDay;

    /// <summary>When he last got the clan points for his VIP level.</summary>
    [JsonPropertyName("honoured")]
    public int LastVipClanPointsDay;

    /// <summary>When he last asked other members for an item.</summary>
    [JsonPropertyName("askedOn")]
    public int LastAidRequestDay;

    /// <summary>When he last gave an item to another member.</summary>
    [JsonPropertyName("gaveOn")]
    public int LastGiftDay;

    /// <summary>Number of items that he gave on that day.</summary>
    [JsonPropertyName("gave")]
    public int GiftsOnLastDay;

    /// <summary>Number of awards for clan points that he has claimed.</summary>
    [JsonPropertyName("claimed")]
    public int ClaimedAwardCount;

    /// <summary>When he last used the clan market.</summary>
    [JsonPropertyName("marketDay")]
    public int MarketDay;

    // What he did in the market on that day.

    [JsonPropertyName("renewed")]
    public int RenewalCount;

    [JsonPropertyName("forTreasury")]
    public int TreasuryGoldAdded;

    [JsonPropertyName("bought")]
    public int ClanGoldBought;

    // Things that he still gets after he has left a clan.

    /// <summary>
    /// Item that was given to the player, but not claimed before he left his clan. He receives it in the next one.
    /// </summary>
    [JsonPropertyName("kept")]
    public ClanAid? UnclaimedAid;

    /// <summary>Clans that he has left, latest first. Their bosses may still owe him awards.</summary>
    [JsonPropertyName("former")]
    public List<int> FormerClanIds = [];

    // Clan points of each week, which are limited.

    /// <summary>
    /// Clan points of the last weeks, with a number for each <see cref="ClanPointSource"/>. The numbers of the latest
    /// week come first, then those of the week before, and so on.
    /// </summary>
    [JsonPropertyName("given")]
    public int[] PointsByWeekAndSource = [];

    /// <summary>The latest week in <see cref="PointsByWeekAndSource"/>, counted from 1970.</summary>
    [JsonPropertyName("week")]
    public int PointsWeek;

    /// <summary>The last reports of points that were counted, latest first.</summary>
    [JsonPropertyName("reports")]
    public string[] CountedReportIds = [];

    // Clan points of each month, for which ClanMonthRewards pays him.

    [JsonPropertyName("month")]
    public int CurrentMonth;

    [JsonPropertyName("monthPoints")]
    public int CurrentMonthPoints;

    [JsonPropertyName("pointsBefore")]
    public int PreviousMonthPoints;

    /// <summary>Points of still earlier months for which he was never rewarded.</summary>
    [JsonPropertyName("unpaid")]
    public int OlderUnpaidPoints;

    [JsonPropertyName("paidMonth")]
    public int LastPaidMonth;

    /// <summary>Latest first.</summary>
    [JsonPropertyName("months")]
    public List<ClanMonthReward> MonthRewards = [];

    /// <summary>The purchase that has started or extended his clan pass.</summary>
    [JsonPropertyName("pass")]
    public string LastPassPurchaseId = "";
}
