using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

public enum ClanRole
{
    [JsonStringEnumMemberName("LEADER")]
    Leader = 0,

    [JsonStringEnumMemberName("MEMBER")]
    Member = 1,

    [JsonStringEnumMemberName("NOT_JOIN")]
    None = 2,

    [JsonStringEnumMemberName("SUBLEADER")]
    Deputy = 3,

    [JsonStringEnumMemberName("ELDER")]
    Elder = 4,
}

/// <summary>Activities that earn clan points.</summary>
public enum ClanPointSource
{
    DailyQuest = 0,
    WeeklyHunt = 1,
    Tournament = 2,
    PvP = 3,
    BossWorld = 4,
    Event = 5,
    FreeRewardAfterCheckIn = 6,
    PvPFriends = 7,
    WeeklyQuest = 8,
}

/// <summary>
/// Items that clan members can ask each other for. The statistics contain these names, so they must not change.
/// </summary>
public enum ClanAidType
{
    ChestEpic = 1,
    ChestNormal = 2,
    Crystal1 = 3,
    Gold10000 = 4,
    Gold2000 = 5,

    /// <summary>The power booster.</summary>
    BoosterB = 6,
    BoosterSuper = 7,
    BoosterShield = 8,
    BoosterBomb = 9,

    /// <summary>An extra life.</summary>
    BoosterHeart = 10,

    // Extra ships for a single battle.
    Ship4 = 11,
    Ship5 = 12,
    Ship6 = 13,
    Ship7 = 14,
    Ship8 = 15,
    Ship9 = 16,
    Ship10 = 17,
    Energy10 = 18,
}

/// <summary>Why the clan server has refused a request.</summary>
public enum ClanStatusCode
{
    Ok = 0,
    Error = 1,
    InvalidRequest = 100,
    NotInClan = 101,
    NotAllowed = 102,
    LeaderCannotLeave = 103,
    ReachedLimit = 105,
    BossNotOpen = 110,
    BossOngoing = 111,
    InvalidBossTime = 112,
    ClanAlreadyInBattle = 113,
    AidNotClaimed = 115,
    AidAlreadyGiven = 117,
    TooManyJoinRequests = 122,
    ConditionsNotMet = 124,
    AlreadyInClan = 1000,
    ClanNameTaken = 1001,
    PlayerNotFound = 1002,
    NotEnoughGold = 1003,
    ClanNotFound = 1004,
    ClanIsFull = 1006,
}

/// <summary>A clan as everybody sees it.</summary>
public sealed class ClanInfo
{
    [JsonPropertyName("clanId")]
    public int Id { get; set; }

    [JsonPropertyName("name")]
    public string Name { get; set; } = "";

    [JsonPropertyName("description")]
    public string Description { get; set; } = "";

    /// <summary>Number of the emblem, from 0. The golden emblems follow the common ones.</summary>
    [JsonPropertyName("avatar")]
    public int Emblem { get; set; }

    /// <summary>Campaign level that new members need; 0 for none.</summary>
    [JsonPropertyName("reqLevel")]
    public int RequiredLevel { get; set; }

    /// <summary>Gold that new members pay to join.</summary>
    [JsonPropertyName("joinFee")]
    public int JoinFee { get; set; }

    [JsonPropertyName("clanPoint")]
    public int Points { get; set; }

    /// <summary>Clan gold in the treasury.</summary>
    [JsonPropertyName("clanGold")]
    public int TreasuryGold { get; set; }

    /// <summary>Rank among all clans; only set in lists of clans.</summary>
    [JsonPropertyName("rank")]
    public int Rank { get; set; }

    [JsonPropertyName("memberCount")]
    public int MemberCount { get; set; }

    [JsonPropertyName("maxSize")]
    public int MaxMemberCount { get; set; }
}

/// <summary>A player as his clan sees him. Players without a clan have one of these, too.</summary>
public sealed class ClanMember
{
    [JsonPropertyName("userId")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("name")]
    public string Name { get; set; } = "";

    /// <summary>0 for a player without a clan.</summary>
    [JsonPropertyName("clanId")]
    public int ClanId { get; set; }

    [JsonPropertyName("memberType")]
    public ClanRole Role { get; set; } = ClanRole.Member;

    [JsonPropertyName("point")]
    public int ClanPoints { get; set; }

    [JsonPropertyName("avaOff")]
    public int Avatar { get; set; }

    /// <summary>Time of the last visit, in milliseconds since 1970.</summary>
    [JsonPropertyName("actTime")]
    public long LastVisitTime { get; set; }

    /// <summary>Clan gold to spend in the market.</summary>
    [JsonPropertyName("gold")]
    public int ClanGold { get; set; }

    /// <summary>Combat power; only set for players who ask to join.</summary>
    [JsonPropertyName("power")]
    public int CombatPower { get; set; }

    /// <summary>
    /// End of the clan pass, in milliseconds since 1970. Until then the member's clan points count double.
    /// </summary>
    [JsonPropertyName("subEnd")]
    public long PassEndTime { get; set; }
}

/// <summary>A member's reward for one month.</summary>
public sealed class ClanMonthReward
{
    /// <summary>12 * year + month. The game remembers it to show each reward only once.</summary>
    [JsonPropertyName("month")]
    public int Month { get; set; }

    /// <summary>The member's share of everything the clan earned, from 0 to 1.</summary>
    [JsonPropertyName("rate")]
    public float Share { get; set; }

    /// <summary>The member's reward in clan gold; already credited.</summary>
    [JsonPropertyName("prize")]
    public int ClanGold { get; set; }

    /// <summary>Clan gold earned by the whole clan.</summary>
    [JsonPropertyName("total")]
    public int TotalClanGold { get; set; }
}

/// <summary>A member's request for an item, which another member can give him.</summary>
public sealed class ClanAid
{
    [JsonPropertyName("aidId")]
    public string Id { get; set; } = "";

    [JsonPropertyName("userId")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("name")]
    public string Name { get; set; } = "";

    [JsonPropertyName("avaOff")]
    public int Avatar { get; set; }

    [JsonPropertyName("aidType")]
    public ClanAidType Item { get; set; }

    [JsonPropertyName("time")]
    public long Time { get; set; }

    /// <summary>Whether somebody has given the item. It then waits for the player who asked.</summary>
    [JsonPropertyName("approved")]
    public bool IsGiven { get; set; }

    /// <summary>Name of the giver.</summary>
    [JsonPropertyName("aidedName")]
    public string GiverName { get; set; } = "";
}

/// <summary>Counts of things in the clan that a member can claim or should respond to.</summary>
public sealed class ClanNotificationCounts
{
    /// <summary>Daily check-in, if still open, and awards for clan points to claim.</summary>
    [JsonPropertyName("own")]
    public int OwnRewards { get; set; }

    /// <summary>Players waiting to be admitted.</summary>
    [JsonPropertyName("members")]
    public int JoinRequests { get; set; }

    /// <summary>Requested items that have been given and can be claimed.</summary>
    [JsonPropertyName("help")]
    public int ClaimableAid { get; set; }

    /// <summary>Free fights left against the clan boss.</summary>
    [JsonPropertyName("boss")]
    public int FreeBossFights { get; set; }
}
