namespace Vantorix.Protocol;

// Where a player's possessions come from, and what he uses them for. The log contains the numeric values, and analytics
// the names. Some names are also looked up in TransactionSource, so all must stay as they are, old spellings included.

/// <summary>Where crystals came from.</summary>
public enum CrystalSource
{
    Achievement = 0,
    PvP = 1,
    BossDrop = 2,
    Chest = 3,
    Iap = 4,
    VIPreward = 5,
    VIPdailyReward = 6,
    DailyQuest = 7,
    InviteFriends = 8,
    DailyGift = 9,
    GiftCode = 10,
    Event = 11,
    Tourament = 12,
    Subscription = 13,
    BossReward = 14,
    VideoReward = 15,
    BossWorld = 16,
    SpecialMode = 17,
    WeekyQuest = 18,
    Spin = 19,
    PVPReward = 20,
    Endless = 21,
    ShopClan = 22,
    ClanReward = 23,
    PvPArena = 24,
    PvPClan = 25,

    /// <summary>Clan aid.</summary>
    Cho = 26,
    ClanMarket = 27,
    Inbox = 28,
    LuckyBonus = 29,
    DroneMission = 30,
    DailyGiftX2 = 31,
    WeekyQuestX2 = 32,
    DailyQuestX2 = 33,
    SpinX2 = 34,
    PVPRewardSeason = 35,
    Grateful = 36,
    DailyVideoReward = 37,
    SpinEndgame = 38,
    PVPSurvival = 39,
    OnlineQuest = 40,
    WinHeroMode = 41,
    SpinEndless = 42,
    NotEnoughCrystalAds = 43,
    DailyChalenge = 44,
    Comeback = 45,
    FirstLoginFB = 46,
    TodayPvP = 47,
    WinStreak = 48,
    MiniEvent = 49,
    MaxVideoToday = 50,
    BossPack = 51,
    VideoRecord = 52,
    MiniEventPvP = 53,
    FrozenGift = 54,
    WatchVideoInShop = 55,
    PVPSeason = 56,
    Piggy = 57,
    FlashSale = 58,
    BattlePass = 59,
    DeepLink = 60,
    IapMatrix = 61,
    IapZorvaneShop = 62,
    IapNewbie = 63,
    WatchVideoInShop2 = 64,
    WatchVideoInShop3 = 65,
    BossRush = 66,
    StarterPack = 67,
    UniXReward = 68,
}

/// <summary>What crystals were spent on.</summary>
public enum CrystalUse
{
    PvP = 0,
    BuyChest = 1,
    Spin = 2,
    BuyShip = 3,
    SpaceSkin = 4,
    Card = 5,
    RentSpaceship = 6,
    Tournament = 7,
    LiveOps = 8,
    Rent = 9,
    Relife = 10,
    UpdateSpaceShip = 11,
    Endless = 12,
    PvPArena = 13,
    DonateClan = 14,
    CreateClan = 15,
    ChangeAvatar = 16,
    PlayClanBoss = 17,
    ExchangeGold = 18,
    ExchangeItem = 19,
    PvPClan = 20,

    /// <summary>Clan aid.</summary>
    Cho = 21,
    ClanMarket = 22,
    NotEnoughGold = 23,
    Survival = 24,
    PaidUser = 25,
    DailyChallenge = 26,
    BuyEnergy = 27,
    RunMatrix = 28,
    RunMatrixMulti = 29,
    BuyMatrixEndgame = 30,
    UnlockDroneSkin = 31,
    UpgradeSkin = 32,
    MiniEventDrone = 33,
    RelifeSpecial = 34,
    Talent = 35,
    MiniEventBoss = 36,
    ExchangeMatrix = 37,
    BattlePass = 38,
    Pilot = 39,
    ItemInGame = 40,
    MiniEventStone = 41,
    GiftCode = 42,
    HextechMerge = 43,
    BossRush = 44,
}

/// <summary>Where pieces came from or went.</summary>
public enum PieceSource
{
    None = 0,
    Chest = 1,
    Matrix = 2,
    Event = 3,
    BattlePass = 4,
    OnlineQuest = 5,
    PvpDailyReward = 6,
    Iap = 7,
    PvpSeason = 8,
    SpinEndGame = 9,
    DailyChallenge = 10,
    LuckyVaskor = 11,
    BossWorld = 12,
    Grateful = 13,
    StoneFusion = 14,
    MergeShip = 15,
    UnlockDrone = 16,
    UpgradeDrone = 17,
    UpgradeShipSkin = 18,
    GiftCode = 19,
    MGBuffer = 20,
    UnlockShipSkin = 21,
    Spin = 22,
    UnlockShip10 = 23,
    UpgradeShip = 24,
    Mail = 25,
    BossRush = 26,
    UniXReward = 27,
}

/// <summary>Where chests came from.</summary>
public enum ChestSource
{
    Tournament = 0,
    Endless = 1,
    Boss = 2,
    Buy = 3,
    InviteFB = 4,
    DailyQuest = 5,
    Iap = 6,
    DailyVipReward = 7,
    DailyGift = 8,
    SpecialMode = 9,
    ClanReward = 10,

    /// <summary>Clan aid that the player asked for.</summary>
    Xin = 11,

    /// <summary>Clan aid that the player gave.</summary>
    Cho = 12,
    PVPReward = 13,
    Grateful = 14,
    DayTop1 = 15,
    Comeback = 16,
    ClanMarket = 17,
    BossWorld = 18,
    Subscription = 19,
    ItemLucky = 20,
    BattlePass = 21,
    FirstReward = 22,
    VIPreward = 23,
    GiftCode = 24,
    PVPRanking = 25,
    PVPSurvival = 26,
    TodayPvP = 27,
    BossPack = 28,
    VideoRecord = 29,
    MiniEventPvP = 30,
    PVPSeason = 31,
    Event = 32,
    Mail = 33,
    ZorvaneShopVideo = 34,
    BossRush = 35,
    WeeklyQuest = 36,
    UniXReward = 37,
}

/// <summary>Where event coins came from.</summary>
public enum EventCoinSource
{
    None = 0,
    WeeklyQuest = 1,
    Campaign = 2,
    DailyQuest = 3,
    Endless = 4,
    Iap = 5,
    Video = 6,
    Pvp = 7,
    DailyGift = 8,
    Matrix = 9,
    EventLevel = 10,
    WebShop = 11,
}

/// <summary>Where a talent level came from.</summary>
public enum TalentSource
{
    None = 0,
    Spin = 1,
    Convert = 2,
}

/// <summary>Where a pilot or its experience came from.</summary>
public enum PilotSource
{
    None = 0,
    Exchange = 1,
    Handle = 2,
    Iap = 3,
    Pvp = 4,
    Stone = 5,
    Boss = 6,
    Mini = 7,
    Force = 8,
    Info = 9,
    Iap2 = 10,
    Upgrade = 11,
}

/// <summary>Where an expert item came from.</summary>
public enum ItemSource
{
    None = 0,
    Matrix = 1,
    Event = 2,
    Iap = 3,
    Spin = 4,
    Compensation = 100,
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
    Iap = 7,
    Spin = 8,
    PvpReward = 9,
    PvpRewardOld = 10,
    CollectVip = 11,
    SwipShip = 98,
    GiftCode = 99,
    Compensation = 100,
}

/// <summary>How a drone skin was unlocked.</summary>
public enum DroneUnlockType
{
    None = 0,
    Direct = 1,
    BossEvent = 2,
    MiniEvent = 3,
    Pvp = 4,
    GiftCode = 5,
    Sync = 6,
    StarterPack = 7,
}

/// <summary>How a chest was opened.</summary>
public enum ChestOpening
{
    Normal = 0,
    Video = 1,
    Iap = 2,
}

/// <summary>Mode in which a boss dropped a crystal.</summary>
public enum CrystalBossMode
{
    Campaign = 1,
    Multiplayer = 2,
    Endless = 3,
    FourPvp = 4,
    Other = 5,
}
