namespace Vantorix.Protocol;

// Where a player's possessions come from, and what he uses them for. The log contains the numeric values, and analytics
// the names. The game also finds most values by the name of a TransactionSource (RewardSources). So all names must stay
// as they are, old spellings included.

/// <summary>Where crystals came from.</summary>
public enum CrystalSource
{
    Achievement = 0,
    PvP = 1, // Matches
    BossDrop = 2, // Dropped by a boss
    Chest = 3,
    Iap = 4, // Bought in the shop
    VIPreward = 5, // The one-time gift of a VIP level
    VIPdailyReward = 6, // What VIP players get in addition to the daily gift
    DailyQuest = 7,
    DailyQuestX2 = 33, // X2 stands for rewards that were doubled
    WeekyQuest = 18,
    WeekyQuestX2 = 32,
    OnlineQuest = 40, // A quest of the mission track
    DailyGift = 9,
    DailyGiftX2 = 31,
    InviteFriends = 8,
    GiftCode = 10,
    Inbox = 28, // Attached to a mail
    Comeback = 45, // For players who return after a week or more
    FirstLoginFB = 46, // For creating an account
    BattlePass = 59,
    Event = 11,
    MiniEvent = 49,
    MiniEventPvP = 53, // The match event
    Tourament = 12,
    Endless = 21,
    SpecialMode = 17, // The first win of a level in some modes
    WinHeroMode = 41, // Planets, and the small games of some bosses
    DailyChalenge = 44,
    DroneMission = 30,
    BossWorld = 16, // The world boss
    BossRush = 66,
    BossReward = 14, // For beating a boss with three stars
    LuckyBonus = 29, // Carried by the lucky enemy that crosses the screen
    FrozenGift = 54, // In the frozen gift that appears after some levels
    VideoReward = 15, // A free bonus after a battle
    MaxVideoToday = 50, // The gift that comes with the last free bonus of a day
    PVPReward = 20, // The one-time reward of a match level
    PVPRewardSeason = 35, // The reward that a match level brings once a season
    PVPSeason = 56, // Paid when a season of matches ends
    PVPSurvival = 39,
    PvPArena = 24,
    TodayPvP = 47, // Daily rewards for match points
    WinStreak = 48,
    ClanReward = 23,
    ClanMarket = 27, // The special offers of the clan market
    ShopClan = 22, // The usual goods of the clan market
    Spin = 19, // The wheel of fortune
    SpinX2 = 34,
    SpinEndgame = 38, // The wheel after a battle
    SpinEndless = 42, // The wheel after an endless run
    Subscription = 13,
    StarterPack = 67,
    Grateful = 36, // Gifts after the first purchase
    WatchVideoInShop = 55, // Free goods of the shop
    NotEnoughCrystalAds = 43, // Free crystals for players who lack them

    // The game does not use these, but logs may contain them.
    PvPClan = 25,
    Cho = 26, // A gift of a clan member
    DailyVideoReward = 37,
    BossPack = 51,
    VideoRecord = 52,
    Piggy = 57,
    FlashSale = 58,
    DeepLink = 60,
    IapMatrix = 61,
    IapZorvaneShop = 62,
    IapNewbie = 63,
    WatchVideoInShop2 = 64,
    WatchVideoInShop3 = 65,
    UniXReward = 68,
}

/// <summary>What crystals were spent on.</summary>
public enum CrystalUse
{
    BuyShip = 3, // A new ship, a new drone, or a level of a drone
    UpdateSpaceShip = 11, // A level or an evolve stage of a ship
    SpaceSkin = 4, // A new skin
    UpgradeSkin = 32, // A level of a skin
    Rent = 9, // A ship for rent
    LiveOps = 8, // The skin of the week
    Pilot = 39,
    Talent = 35, // A talent, or the fusion of evolve stones
    Card = 5, // A talent card
    ItemInGame = 40, // Boosters
    Relife = 10, // A revive in a battle
    BuyChest = 1,
    Spin = 2, // The event wheel
    BuyEnergy = 27,
    RunMatrix = 28, // A turn at the matrix
    RunMatrixMulti = 29, // Several turns at the matrix
    BuyMatrixEndgame = 30, // A matrix piece that is offered after a victory
    ExchangeGold = 18, // Gold from the shop
    ExchangeItem = 19, // Items from the shop
    ExchangeMatrix = 37, // Pieces of matrix items from the shop
    NotEnoughGold = 23, // Gold that was missing for a purchase
    BattlePass = 38,
    MiniEventDrone = 33,
    MiniEventBoss = 36,
    MiniEventStone = 41,
    DailyChallenge = 26,
    BossRush = 44,
    Tournament = 7,
    Endless = 12,
    PvP = 0,
    PvPArena = 13,
    CreateClan = 15,
    DonateClan = 14,
    ChangeAvatar = 16, // A new clan emblem
    PlayClanBoss = 17,
    ClanMarket = 22,
    GiftCode = 42, // Taken by a gift code with a negative amount
    HextechMerge = 43, // A part of a golden ship, made from two others

    // The game does not use these, but logs may contain them.
    RentSpaceship = 6,
    PvPClan = 20,
    Cho = 21, // A gift to a clan member
    Survival = 24,
    PaidUser = 25,
    UnlockDroneSkin = 31,
    RelifeSpecial = 34,
}

/// <summary>Where pieces came from or went.</summary>
public enum PieceSource
{
    None = 0,

    // Where they came from.
    Chest = 1,
    Matrix = 2,
    Event = 3,
    BattlePass = 4,
    OnlineQuest = 5, // A quest of the mission track
    Iap = 7, // Bought in the shop
    PvpSeason = 8, // Paid when a season of matches ends
    Spin = 22, // The wheel of fortune
    SpinEndGame = 9, // The wheel after a battle
    DailyChallenge = 10,
    BossWorld = 12, // The world boss
    BossRush = 26,
    Grateful = 13, // Gifts after the first purchase
    GiftCode = 19,
    MGBuffer = 20, // Developers' tools

    // Where they went.
    UnlockShip10 = 23, // Any new ship
    MergeShip = 15, // A ship that is merged from others
    UpgradeShip = 24,
    UnlockShipSkin = 21,
    UpgradeShipSkin = 18,
    UnlockDrone = 16,
    UpgradeDrone = 17,
    StoneFusion = 14,

    // The game does not use these, but logs may contain them.
    PvpDailyReward = 6,
    LuckyVaskor = 11,
    Mail = 25,
    UniXReward = 27,
}

/// <summary>Where chests came from.</summary>
public enum ChestSource
{
    Buy = 3, // Bought for crystals
    Iap = 6, // Bought in the shop
    Boss = 2, // For beating a boss
    DailyQuest = 5,
    DailyGift = 8,
    DailyVipReward = 7, // What VIP players get in addition to the daily gift
    VIPreward = 23, // The one-time gift of a VIP level
    GiftCode = 24,
    Comeback = 16, // For players who return after a week or more
    Subscription = 19,
    BattlePass = 21,
    Grateful = 14, // Gifts after the first purchase
    Event = 32,
    MiniEventPvP = 30, // The match event
    Tournament = 0,
    Endless = 1,
    SpecialMode = 9, // Missions
    BossWorld = 18, // The world boss
    BossRush = 35,
    PVPReward = 13, // The one-time reward of a match level
    PVPSeason = 31, // Paid when a season of matches ends
    PVPSurvival = 26,
    TodayPvP = 27, // Daily rewards for match points
    ClanReward = 10,
    ClanMarket = 17, // The special offers of the clan market

    // The game does not use these, but logs may contain them.
    InviteFB = 4,
    Xin = 11, // Clan aid that the player asked for
    Cho = 12, // Clan aid that the player gave
    DayTop1 = 15,
    ItemLucky = 20,
    FirstReward = 22,
    PVPRanking = 25,
    BossPack = 28,
    VideoRecord = 29,
    Mail = 33,
    ZorvaneShopVideo = 34,
    WeeklyQuest = 36,
    UniXReward = 37,
}

/// <summary>Where event coins came from or went.</summary>
public enum EventCoinSource
{
    None = 0,
    Campaign = 2,
    DailyQuest = 3,
    Endless = 4,
    Iap = 5, // Bought in the shop
    Pvp = 7, // Matches
    DailyGift = 8,
    Matrix = 9, // Spent at the prize board of the event
    EventLevel = 10, // Found in a battle of the event

    // The game does not use these, but logs may contain them.
    WeeklyQuest = 1,
    Video = 6,
    WebShop = 11,
}

/// <summary>Where a talent level came from.</summary>
public enum TalentSource
{
    None = 0,
    Spin = 1, // By training, or as a reward
    Convert = 2, // Granted by a talent card
}

/// <summary>Where a pilot or its experience came from.</summary>
public enum PilotSource
{
    None = 0,
    Exchange = 1, // Bought for crystals
    Handle = 2, // A gift, or anything without a value of its own here
    Iap = 3, // Bought in the shop
    Pvp = 4, // The match event
    Boss = 6, // The boss event
    Mini = 7, // Another event
    Force = 8, // Developers' tools
    Upgrade = 11, // A new level of a pilot

    // The game does not use these, but logs may contain them.
    Stone = 5,
    Info = 9,
    Iap2 = 10,
}

/// <summary>Where an expert item came from.</summary>
public enum ItemSource
{
    None = 0,
    Matrix = 1,
    Event = 2,
    Iap = 3, // Bought in the shop
    Spin = 4,
    Compensation = 100, // Granted later, because an earlier version had failed to do so
}

/// <summary>How a ship skin was unlocked.</summary>
public enum SkinUnlockType
{
    None = 0,
    Crystal = 1,
    Piece = 2,
    Gold = 3,
    Merge = 4,
    Matrix = 5,
    Event = 6,
    Iap = 7, // Bought in the shop
    Spin = 8,
    PvpReward = 9, // The one-time reward of a match level
    CollectVip = 11, // The gift of a VIP level
    GiftCode = 99,
    Compensation = 100, // Corrected by a later version of the game

    // The game does not use these, but logs may contain them.
    PvpRewardOld = 10,
    SwipShip = 98,
}

/// <summary>How a drone skin was unlocked.</summary>
public enum DroneUnlockType
{
    None = 0,
    Direct = 1, // In any way that is not listed here
    BossEvent = 2,
    MiniEvent = 3,
    Pvp = 4, // The match event
    GiftCode = 5,
    StarterPack = 7,
    Sync = 6, // Taken over from the server, which is not logged
}

/// <summary>How a chest was opened.</summary>
public enum ChestOpening
{
    Normal = 0,
    Video = 1, // As a free chest
    Iap = 2,
}

/// <summary>Mode in which a boss dropped a crystal.</summary>
public enum CrystalBossMode
{
    Campaign = 1,
    Multiplayer = 2, // A match of two players
    Endless = 3,
    FourPvp = 4, // A match of four players
    Other = 5,
}
