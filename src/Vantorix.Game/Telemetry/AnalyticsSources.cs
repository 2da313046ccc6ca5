using System.Text.Json.Serialization;

namespace Vantorix.Game;

// Values in analytics events. The server receives their names, and adds up how often each occurred. These names stay as
// they are, even misspelt ones; where the code has a better one, an attribute contains the name for the server.

/// <summary>Where gold came from.</summary>
public enum GoldSource
{
    /// <summary>Collected in a battle.</summary>
    Campaign = 0,

    /// <summary>From planets, and the small games of some bosses.</summary>
    HeroMode = 1,

    /// <summary>The free reward that doubles the gold of a battle.</summary>
    WatchVideoX2 = 2,

    /// <summary>Another free reward after a battle.</summary>
    WatchVideoBonus = 3,

    /// <summary>Bought for crystals by a player who lacked it for something else.</summary>
    NotEnoughGold = 4,

    /// <summary>A free reward for such a player.</summary>
    NotEnoughGoldAds = 5,
    GilfCode = 6,

    /// <summary>Earned while the game was closed.</summary>
    GoldOffline = 7,

    // RewardSources finds these by the name of a TransactionSource, where each is explained.
    BattlePass = 8,
    BossPack = 9,
    BossReward = 10,
    BossRush = 11,
    BossWorld = 12,
    Chest = 13,
    ClanReward = 14,
    Comeback = 15,
    DailyChalenge = 16,
    DailyGift = 17,
    DailyGiftX2 = 18,
    DailyQuest = 19,
    DailyQuestX2 = 20,
    DailyVideoReward = 21,
    DeepLink = 22,
    DroneMission = 23,
    Endless = 24,
    Event = 25,
    FlashSale = 26,
    FrozenGift = 27,
    Grateful = 28,
    Iap = 29,
    Inbox = 30,
    InviteFriends = 31,
    LuckyBonus = 32,
    MiniEvent = 33,
    OnlineQuest = 34,
    Piggy = 35,
    PvP = 36,
    PvPArena = 37,
    PvPClan = 38,
    PVPReward = 39,
    PVPRewardSeason = 40,
    PVPSeason = 41,
    PVPSurvival = 42,
    ShopClan = 43,
    SpecialMode = 44,
    Spin = 45,
    SpinEndgame = 46,
    SpinEndless = 47,
    SpinX2 = 48,
    Subscription = 49,
    TodayPvP = 50,
    Tournament = 51,
    VideoRecord = 52,
    VIPdailyreward = 53,
    VIPreward = 54,
    WatchVideoInShop = 55,
    WeekyQuest = 56,
    WeekyQuestX2 = 57,
    WinStreak = 58,
}

/// <summary>What gold was spent on. <see cref="PaymentPurpose"/> contains most of them.</summary>
public enum GoldUse
{
    /// <summary>Anything for a single battle, and all that has no value of its own here.</summary>
    ItemInGame = 0,
    ChangeAvatar = 1,
    CreateClan = 2,
    DailyChallenge = 3,
    DonateClan = 4,
    JoinClan = 5,

    /// <summary>A higher expert rank of a ship.</summary>
    RankUp = 6,

    /// <summary>A revive.</summary>
    Relife = 7,
    Ship = 8,

    /// <summary>A new drone, or a level of one.</summary>
    UpgradeMiniShip = 9,
    UpgradeDroneSkin = 10,
    UpgradeSkin = 11,
    UpgradeSpaceship = 12,

    // RewardSources finds these by the name of a TransactionSource, where each is explained.
    BossWorld = 13,
    Card = 14,
    ClanMarket = 15,
    Fusion = 16,
    PvP = 17,
    PvPArena = 18,
    PvPClan = 19,
    SpaceSkin = 20,
    Spin = 21,
    Subscription = 22,
    Talent = 23,
    Tournament = 24,
}

/// <summary>Where play energy came from.</summary>
public enum EnergySource
{
    /// <summary>Bought for crystals.</summary>
    Crystal = 0,

    /// <summary>A free reward.</summary>
    VideoAds = 1,

    // RewardSources finds these by the name of a TransactionSource. All others count as gift codes.
    GiftCode = 2,
    Iap = 3,
    Spin = 4,
    SpinEndgame = 5,
    SpinEndless = 6,
    SpinVip = 7,
}

/// <summary>Where drone tickets came from.</summary>
public enum DroneTicketSource
{
    Quest = 0,

    [JsonStringEnumMemberName("Inapp")]
    Purchase = 1,

    [JsonStringEnumMemberName("BossMode")]
    BossReward = 2,
}

/// <summary>Where evolve stones came from.</summary>
public enum EvolveStoneSource
{
    Campaign = 0,

    /// <summary>A chest of any kind.</summary>
    ChestNormal = 1,
    DailyChallenge = 2,

    /// <summary>Found in Hell.</summary>
    HeroMode = 3,

    // RewardSources also finds these by the name of a TransactionSource, where each is explained.
    Endless = 4,
    Fusion = 5,
    Pvp = 6,
    SpecialMode = 7,
    Spin = 8,
    SpinEndgame = 9,
    Tournament = 10,
    VideoRecord = 11,
}

/// <summary>Buttons for free rewards whose appearance is counted.</summary>
public enum FreeRewardButton
{
    [JsonStringEnumMemberName("Rivive")]
    Revive = 0,

    [JsonStringEnumMemberName("XDoubleGold")]
    DoubleGold = 1,

    [JsonStringEnumMemberName("Spin")]
    BattleWheel = 2,
    BonusGold = 3,
    RetryBooster = 4,

    // Not counted yet.
    VideoInShop = 5,
    ClanBoss = 6,
    WorldBoss = 7,
    FreeToday = 8,
    Record = 9,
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

/// <summary>Game modes that the analytics distinguish.</summary>
public enum ReportedMode
{
    [JsonStringEnumMemberName("Camgpaign")]
    Campaign = 0,

    [JsonStringEnumMemberName("BossMode")]
    BossCampaign = 1,

    [JsonStringEnumMemberName("BossWorld")]
    WorldBoss = 2,

    [JsonStringEnumMemberName("EndLess")]
    Endless = 3,

    [JsonStringEnumMemberName("Tourmament")]
    Tournament = 4,
    Event = 5,

    /// <summary>Missions for ships and skins.</summary>
    [JsonStringEnumMemberName("SpecialMode")]
    Mission = 6,

    /// <summary>Planets and Hell.</summary>
    [JsonStringEnumMemberName("HeroMode")]
    Planet = 7,

    [JsonStringEnumMemberName("DailyChalenge")]
    DailyChallenge = 8,
    Survival = 9,

    // Matches.
    [JsonStringEnumMemberName("PvP2")]
    TwoPlayers = 10,

    [JsonStringEnumMemberName("PvP4")]
    FourPlayers = 11,

    [JsonStringEnumMemberName("PvPTeam")]
    Teams = 12,

    [JsonStringEnumMemberName("PvPArena")]
    Arena = 13,

    [JsonStringEnumMemberName("PvP2Champion")]
    Champion = 14,
    ClanTour = 15,
}

/// <summary>The size of a match: two players or four.</summary>
public enum MatchSize
{
    [JsonStringEnumMemberName("PVP2")]
    TwoPlayers = 0,

    [JsonStringEnumMemberName("PVP4")]
    FourPlayers = 1,
}

/// <summary>Kinds of battle of which every start is counted in detail.</summary>
public enum ChosenContentKind
{
    Campaign = 0,

    [JsonStringEnumMemberName("Multiplayer")]
    Match = 1,
}

/// <summary>Features that are opened from a menu.</summary>
public enum MenuFeature
{
    DailyGift = 0,
    Invitation = 1,
    GiftCode = 2,

    [JsonStringEnumMemberName("Cards")]
    NewsCards = 3,
}
