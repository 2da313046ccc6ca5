namespace Vantorix.Protocol;

public enum MemberType
{
    LEADER = 0,
    MEMBER = 1,
    NOT_JOIN = 2,
    SUBLEADER = 3,
    ELDER = 4,
}

/// <summary>Activities that earn clan points.</summary>
public enum ClanPointSupply
{
    DailyQuest = 0,
    WeeklyQuest = 1,
    Tournament = 2,
    PvP = 3,
    BossWorld = 4,
    Event = 5,
    SignInByAds = 6,
    PvPFriends = 7,
    WeeklyQuest2 = 8,
}

/// <summary>Items that clan members can ask each other for.</summary>
public enum ClanAidType
{
    CHEST_EPIC = 1,
    CHEST_NORMAL = 2,
    _1_CRYSTAL = 3,
    _10000_GOLD = 4,
    _2000_GOLD = 5,
    BOOSTER_B = 6,
    BOOSTER_SUPER = 7,
    BOOSTER_SHIELD = 8,
    BOOSTER_BOMB = 9,
    BOOSTER_HEART = 10,
    SHIP_4 = 11,
    SHIP_5 = 12,
    SHIP_6 = 13,
    SHIP_7 = 14,
    SHIP_8 = 15,
    SHIP_9 = 16,
    SHIP_10 = 17,
    _10_Energy = 18,
}

/// <summary>Status codes of the clan server.</summary>
public enum ClanStt
{
    OK = 0,
    ERROR = 1,
    INVALID_PARAM = 100,
    USER_NOT_JOIN_CLAN = 101,
    FORBIDDEN_ACCESS = 102,
    LEADER_SHALL_NOT_LEAVE = 103,
    REACHED_LIMIT = 105,
    NOT_IN_BOSS_TIME = 110,
    BOSS_ONGOING = 111,
    BOSS_TIME_INVALID = 112,
    CLAN_HAD_OTHER_PVP_MATCH = 113,
    NEED_CLAIM_OLD_AID = 115,
    AID_HAD_BEEN_APPROVED = 117,
    REACHED_MAX_CLAN_REQUEST = 122,
    NOT_ENOUGH_CONDITION = 124,
    USER_HAD_JOINED_CLAN = 1000,
    CLAN_EXISTED = 1001,
    USER_NOT_FOUND = 1002,
    NOT_ENOUGH_GOLD = 1003,
    CLAN_NOT_EXIST = 1004,
    CLAN_IS_FULL = 1006,
}

public sealed class ClanInfo
{
    public int clanId { get; set; }
    public string name { get; set; } = "";
    public string description { get; set; } = "";

    /// <summary>Number of the emblem, from 0. The golden emblems follow the common ones.</summary>
    public int avatar { get; set; }

    /// <summary>Campaign level that new members need; 0 for none.</summary>
    public int reqLevel { get; set; }

    /// <summary>Gold that new members pay to join.</summary>
    public int joinFee { get; set; }

    public int clanPoint { get; set; }

    /// <summary>Clan gold in the treasury.</summary>
    public int clanGold { get; set; }

    /// <summary>Rank among all clans; only set in lists of clans.</summary>
    public int rank { get; set; }

    public int memberCount { get; set; }
    public int maxSize { get; set; }
}

public sealed class MemberInfo
{
    public string userId { get; set; } = "";
    public string name { get; set; } = "";

    /// <summary>0 for a player without a clan.</summary>
    public int clanId { get; set; }

    public MemberType memberType { get; set; } = MemberType.MEMBER;
    public int point { get; set; }
    public int avaOff { get; set; }

    /// <summary>Time of the last visit, in milliseconds since 1970.</summary>
    public long actTime { get; set; }

    /// <summary>Clan gold to spend in the market.</summary>
    public int gold { get; set; }

    /// <summary>Combat power; only set for players who ask to join.</summary>
    public int power { get; set; }

    /// <summary>
    /// End of the clan pass, in milliseconds since 1970. Until then the member's clan points count double.
    /// </summary>
    public long subEnd { get; set; }
}

/// <summary>A member's reward for one month.</summary>
public sealed class MemberRewardHistory
{
    /// <summary>12 * year + month. The game remembers it to show each reward only once.</summary>
    public int month { get; set; }

    /// <summary>The member's share of everything the clan earned, from 0 to 1.</summary>
    public float rate { get; set; }

    /// <summary>The member's reward in clan gold; already credited.</summary>
    public int prize { get; set; }

    /// <summary>Clan gold earned by the whole clan.</summary>
    public int total { get; set; }
}

public sealed class ClanAid
{
    public string aidId { get; set; } = "";
    public string userId { get; set; } = "";
    public string name { get; set; } = "";
    public int avaOff { get; set; }
    public ClanAidType aidType { get; set; }
    public long time { get; set; }

    /// <summary>Whether somebody has given the item. It then waits for the player who asked.</summary>
    public bool approved { get; set; }

    /// <summary>Name of the giver.</summary>
    public string aidedName { get; set; } = "";
}

/// <summary>Counts of things in the clan that a member can collect or should respond to.</summary>
public sealed class ClanNews
{
    /// <summary>Daily check-in, if still open, and awards for clan points to collect.</summary>
    public int own { get; set; }

    /// <summary>Players waiting to be admitted.</summary>
    public int members { get; set; }

    /// <summary>Requested items that have been given and can be collected.</summary>
    public int help { get; set; }

    /// <summary>Free fights left against the clan boss.</summary>
    public int boss { get; set; }
}
