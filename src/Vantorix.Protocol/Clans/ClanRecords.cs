namespace Vantorix.Protocol;

public enum MemberType { LEADER = 0, MEMBER = 1, NOT_JOIN = 2, SUBLEADER = 3, ELDER = 4 }

/// <summary>What a member does for the clan.</summary>
public enum ClanPointSupply
{
    DailyQuest = 0, WeeklyQuest = 1, Tournament = 2, PvP = 3, BossWorld = 4, Event = 5, SignInByAds = 6, PvPFriends = 7, WeeklyQuest2 = 8,
}

/// <summary>What clan members ask each other for.</summary>
public enum ClanAidType
{
    CHEST_EPIC = 1, CHEST_NORMAL = 2, _1_CRYSTAL = 3, _10000_GOLD = 4, _2000_GOLD = 5, BOOSTER_B = 6,
    BOOSTER_SUPER = 7, BOOSTER_SHIELD = 8, BOOSTER_BOMB = 9, BOOSTER_HEART = 10, SHIP_4 = 11, SHIP_5 = 12,
    SHIP_6 = 13, SHIP_7 = 14, SHIP_8 = 15, SHIP_9 = 16, SHIP_10 = 17, _10_Energy = 18,
}

/// <summary>Why the clan server says no.</summary>
public enum ClanStt
{
    OK = 0, ERROR = 1, INVALID_PARAM = 100, USER_NOT_JOIN_CLAN = 101, FORBIDDEN_ACCESS = 102, LEADER_SHALL_NOT_LEAVE = 103,
    REACHED_LIMIT = 105, NOT_IN_BOSS_TIME = 110, BOSS_ONGOING = 111, BOSS_TIME_INVALID = 112, CLAN_HAD_OTHER_PVP_MATCH = 113, NEED_CLAIM_OLD_AID = 115, AID_HAD_BEEN_APPROVED = 117,
    REACHED_MAX_CLAN_REQUEST = 122, NOT_ENOUGH_CONDITION = 124, USER_HAD_JOINED_CLAN = 1000, CLAN_EXISTED = 1001, USER_NOT_FOUND = 1002, NOT_ENOUGH_GOLD = 1003, CLAN_NOT_EXIST = 1004, CLAN_IS_FULL = 1006,
}

public sealed class ClanInfo
{
    public int clanId { get; set; }
    public string name { get; set; } = "";
    public string description { get; set; } = "";

    /// <summary>The emblem, from 0. The golden ones follow the common ones.</summary>
    public int avatar { get; set; }

    /// <summary>The campaign level that newcomers need; 0 for all.</summary>
    public int reqLevel { get; set; }

    /// <summary>Gold that newcomers bring.</summary>
    public int joinFee { get; set; }

    public int clanPoint { get; set; }

    /// <summary>The treasury.</summary>
    public int clanGold { get; set; }

    /// <summary>Its place among all clans, in lists of them.</summary>
    public int rank { get; set; }

    public int memberCount { get; set; }
    public int maxSize { get; set; }
}

public sealed class MemberInfo
{
    public string userId { get; set; } = "";
    public string name { get; set; } = "";

    /// <summary>0 for who is in none.</summary>
    public int clanId { get; set; }

    public MemberType memberType { get; set; } = MemberType.MEMBER;
    public int point { get; set; }
    public int avaOff { get; set; }

    /// <summary>When he was last here, in milliseconds since 1970.</summary>
    public long actTime { get; set; }

    /// <summary>Clan gold, to be spent in the market.</summary>
    public int gold { get; set; }

    /// <summary>His combat power, where he asks to join.</summary>
    public int power { get; set; }

    /// <summary>Until then his clan points count twice; in milliseconds since 1970.</summary>
    public long subEnd { get; set; }
}

/// <summary>What a month as a member has brought.</summary>
public sealed class MemberRewardHistory
{
    /// <summary>By this the game knows whether it has shown it.</summary>
    public int month { get; set; }

    /// <summary>His part of all that the clan has earned, from 0 to 1.</summary>
    public float rate { get; set; }

    /// <summary>In clan gold; it is already his.</summary>
    public int prize { get; set; }

    /// <summary>Of the whole clan.</summary>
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

    /// <summary>Somebody gave it; it waits for who asked.</summary>
    public bool approved { get; set; }

    /// <summary>Who that was.</summary>
    public string aidedName { get; set; } = "";
}

/// <summary>How much of his clan calls a member: what is free to take, or waits for his answer.</summary>
public sealed class ClanNews
{
    /// <summary>Reporting in, and awards for his points.</summary>
    public int own { get; set; }

    /// <summary>Players who want to join.</summary>
    public int members { get; set; }

    /// <summary>Help that has come.</summary>
    public int help { get; set; }

    /// <summary>Free fights against the clan's boss.</summary>
    public int boss { get; set; }
}
