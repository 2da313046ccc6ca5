using System.Text.Json.Serialization;

namespace Vantorix.Game;

// Values in analytics events. They are sent by name, so the names have to stay as they are, with their mistakes.

/// <summary>Where gold came from.</summary>
public enum GoldSource
{
    Campaign = 0,
    Chest = 1,
    PvP = 2,
    Tournament = 3,
    Iap = 4,
    VIPreward = 5,
    VIPdailyreward = 6,
    Spin = 7,
    DailyQuest = 8,
    InviteFriends = 9,
    DailyGift = 10,
    LoginFB = 11,
    GilfCode = 12,
    Event = 13,
    BossWorld = 14,
    BossReward = 15,
    Subscription = 16,
    SpecialMode = 17,
    WeekyQuest = 18,
    Endless = 19,
    PVPReward = 20,
    WatchVideoInShop = 21,
    WatchVideoBonus = 22,
    WatchVideoX2 = 23,
    RefundJoinClan = 24,
    ShopClan = 25,
    ClanReward = 26,
    PvPArena = 27,
    ShopExchange = 28,
    PvPClan = 29,
    Cho = 30, // Given by a clan member
    Inbox = 31,
    LuckyBonus = 32,
    DroneMission = 33,
    DailyGiftX2 = 34,
    WeekyQuestX2 = 35,
    DailyQuestX2 = 36,
    SpinX2 = 37,
    PVPRewardSeason = 38,
    Grateful = 39,
    DailyVideoReward = 40,
    NotEnoughGold = 41,
    SpinEndgame = 42,
    PVPSurvival = 43,
    OnlineQuest = 44,
    HeroMode = 45,
    SpinEndless = 46,
    NotEnoughGoldAds = 47,
    DailyChalenge = 48,
    Comeback = 49,
    TodayPvP = 50,
    WinStreak = 51,
    GoldOffline = 52,
    MiniEvent = 53,
    BossPack = 54,
    VideoRecord = 55,
    FrozenGift = 56,
    PVPSeason = 57,
    Piggy = 58,
    FlashSale = 59,
    BattlePass = 60,
    DeepLink = 61,
    BossRush = 62,
}

/// <summary>What gold was spent on.</summary>
public enum GoldUse
{
    UpgradeSpaceship = 0,
    PvP = 1,
    Tournament = 2,
    Spin = 3,
    ItemInGame = 4,
    Relife = 5,
    Card = 6,
    Ship = 7,
    Subscription = 8,
    BossWorld = 9,
    UpgradeMiniShip = 10,
    JoinClan = 11,
    CreateClan = 12,
    PvPArena = 13,
    DonateClan = 14,
    ChangeAvatar = 15,
    PvPClan = 16,
    Cho = 17, // Given to a clan member
    ClanMarket = 18,
    Survival = 19,
    Fusion = 20,
    DailyChallenge = 21,
    SpaceSkin = 22,
    UpgradeSkin = 23,
    RankUp = 24,
    UpgradeDroneSkin = 25,
    RelifeSpecial = 26,
    Talent = 27,
}

/// <summary>Where play energy came from.</summary>
public enum EnergySource
{
    Spin = 0,
    SpinVip = 1,
    SpinEndgame = 2,
    SpinEndless = 3,
    Crystal = 4,
    VideoAds = 5,
    Iap = 6,
    GiftCode = 7,
}

/// <summary>Where drone tickets came from.</summary>
public enum DroneTicketSource
{
    Quest = 0,
    Inapp = 1,
    BestSale = 2,
    BossMode = 3,
}

/// <summary>Where evolve stones came from.</summary>
public enum EvolveStoneSource
{
    Spin = 0,
    SpinEndgame = 1,
    ChestNormal = 2,
    ChestEpic = 3,
    ChestMythical = 4,
    Campaign = 5,
    SpecialMode = 6,
    Pvp = 7,
    Fusion = 8,
    FreeToday = 9,
    Endless = 10,
    HeroMode = 11,
    Tournament = 12,
    DailyChallenge = 13,
    VideoRecord = 14,
}

/// <summary>Places that have a button for a free reward.</summary>
public enum FreeRewardButtonPlace
{
    Rivive = 0,
    VideoInShop = 1,
    XDoubleGold = 2,
    Spin = 3,
    BonusGold = 4,
    ClanBoss = 5,
    WorldBoss = 6,
    RetryBooster = 7,
    FreeToday = 8,
    Record = 9,
}

public enum MissionTrackKind
{
    CampaignQuest = 0,
    EndlessQuest = 1,
    BossQuest = 2,
    PvpQuest = 3,
    DoneQuest = 4,
}

/// <summary>Difficulties of a campaign level as the analytics name them.</summary>
public enum ReportedCampaignDifficulty
{
    Medium = Difficulties.Normal,
    Hard = Difficulties.Hard,
    Crazy = Difficulties.Crazy,
}

/// <summary>Difficulties of a separate boss battle as the analytics name them.</summary>
public enum ReportedBossDifficulty
{
    Easy = Difficulties.Normal,
    Medium = Difficulties.Hard,
    Hard = Difficulties.Crazy,
}

/// <summary>Game modes as the analytics name them.</summary>
public enum ReportedMode
{
    Camgpaign = 0,
    BossMode = 1,
    PvP2 = 2,
    PvP4 = 3,
    EndLess = 4,
    Tourmament = 5,
    Event = 6,
    BossWorld = 7,
    SpecialMode = 8,
    PvPArena = 9,
    PvPTeam = 10,
    ClanTour = 11,
    Survival = 12,
    HeroMode = 13,
    DailyChalenge = 14,
    PvP2Champion = 15,
}

/// <summary>The size of a match: two players or four.</summary>
public enum MatchSize
{
    [JsonStringEnumMemberName("PVP2")]
    TwoPlayers = 0,

    [JsonStringEnumMemberName("PVP4")]
    FourPlayers = 1,
}

public enum ChosenContentKind
{
    Campaign = 0,
    Multiplayer = 1,
    Tournament = 2,
    Chat = 3,
    Clan = 4,
    Endless = 5,
    BossMode = 6,
}

/// <summary>Social networks on which the developer can be followed.</summary>
public enum SocialNetwork
{
    FacebookFanpage = 0,
    FacebookGroup = 1,
    Twitter = 2,
    Instagram = 3,
    Telegram = 4,
    Discord = 5,
    Youtube = 6,
}

/// <summary>Features that are opened from a menu.</summary>
public enum MenuPlace
{
    DailyGift = 1,
    Invitation = 2,
    GiftCode = 5,
    Cards = 6,
}
