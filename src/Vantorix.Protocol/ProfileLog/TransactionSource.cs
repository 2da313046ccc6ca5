namespace Vantorix.Protocol;

/// <summary>
/// Why a player's resources have changed. One transaction can change several of them. All are then logged with the same
/// source, and with the same token, which binds them together.
/// </summary>
/// <remarks>
/// Logs contain the numbers. The names are fixed as well, even misspelt ones: the game looks up the values of other
/// enums by them (RewardSources), and the operator's pages show them.
/// </remarks>
public enum TransactionSource
{
    None = 0,

    // Quests and gifts. Names that end in X2 stand for rewards that were doubled.
    Achievement = 1,
    DailyQuest = 8,
    DailyQuestX2 = 37,
    WeekyQuest = 19, // Weekly quests and the weekly hunt
    WeekyQuestX2 = 36,
    OnlineQuest = 43, // A quest of the mission track
    ZorvaneMission = 93, // For completing half or all of the mission track
    BattlePass = 62,
    DailyGift = 10,
    DailyGiftX2 = 35,
    VIPdailyReward = 7, // What VIP players get in addition to the daily gift
    VIPreward = 6, // The one-time gift of a VIP level
    Comeback = 48, // For players who return after a week or more
    InviteFriends = 9,
    FirstLoginFB = 49, // For creating an account
    GiftCode = 11,
    Inbox = 32, // Attached to a mail

    // Battles and game modes.
    BossDrop = 3, // Dropped by a boss
    BossReward = 15, // For beating a boss with three stars
    LuckyBonus = 33, // Carried by the lucky enemy that crosses the screen
    NewbieEndgame = 94, // For the first win of some early levels
    FrozenGift = 57, // In the frozen gift that appears after some levels
    VideoReward = 16, // A free bonus after a battle, or free event coins
    MaxVideoToday = 53, // The gift that comes with the last free bonus of a day
    Endless = 25,
    DailyChalenge = 47,
    DroneMission = 34,
    SpecialMode = 18, // Missions for ships and skins, and the first win of a level in some modes
    WinHeroMode = 44, // Planets, and the small games of some bosses
    MiniBossReward = 95,
    BossWorld = 17, // The world boss
    BossRush = 91,
    Tournament = 13,

    // Events.
    Event = 12, // Nearly all events
    EventMatrix = 97, // The prize board of the big event
    MiniEvent = 52, // The drone event and the stone event
    MiniEventBoss = 71, // The boss event
    MiniEventPvP = 56, // The match event

    // Matches.
    PvP = 2, // Gold and energy for playing
    PvPBet = 68, // Stakes and what they win
    PvPArena = 28,
    PVPSurvival = 42,
    WinStreak = 51,
    TodayPvP = 50, // Daily rewards for match points
    PVPReward = 24, // The one-time reward of a match level
    PVPRewardSeason = 38, // The reward that a match level brings once a season
    PVPSeason = 59, // Paid when a season ends

    // Clans.
    ClanReward = 27,
    ClanAid = 30, // What clan members give each other
    ShopClan = 26, // The usual goods of the clan market
    ClanMarket = 31, // The special offers of the clan market

    // Chests, wheels and the matrix.
    Chest = 4,
    Spin = 20, // All wheels that are not listed below
    SpinX2 = 21,
    SpinVip = 22, // The wheel of fortune for players with a strong fleet
    SpinX2Vip = 23,
    SpinEndgame = 41, // The wheel after a battle
    SpinEndless = 45, // The wheel after an endless run
    Matrix = 77,
    MatrixEndGame = 78, // A piece that is offered after a victory

    // The shop.
    IAP = 5, // Goods that are bought in the shop
    IAP_Matrix = 64, // Stones in place of pieces that the player does not need any more
    Subscription = 14,
    StarterPack = 96,
    Grateful = 39, // Gifts after the first purchase
    Exchange = 76, // Goods that are sold for crystals
    LiveOps = 73, // The skin of the week
    RentShip = 74,
    WatchVideoInShop = 58, // Free goods
    NotEnoughCrystalAds = 46, // Free crystals for players who lack them

    // The hangar.
    BuyShip = 69,
    UpgradeShip = 75, // A level of firepower, or a higher weapon limit
    UpShip = 85, // A higher expert rank
    EvolveShip = 86,
    Promotion = 10000, // The promotion of a ship, drone or skin, which unlocks further levels
    SpaceSkin = 70, // A new skin of a ship
    ShipSkin = 80, // A level of a ship's skin
    Drone = 82, // A new drone, or a level of one
    DroneSkin = 79, // A level of a drone's skin
    Talent = 81,
    Card = 72, // A talent card
    Fusion = 83, // Evolve stones that are merged into another
    Transfer = 84, // Stones in place of pieces that an old save still contains
    HextechCraftKey = 87, // The key to a golden chest
    HextechCraftShip = 88, // A golden ship
    HextechMerge = 89, // A part of a golden ship, made from two others

    // The roguelite mode.
    UniX_Game = 2000, // Coins that a run has brought
    UniX_Upgrade = 2001, // For reading how ships are upgraded
    UniX_Talent = 2002,
    UniX_Map = 2006, // Energy for a run, and coins for reading about the chapters
    UniX_Map_Reward = 2003, // The reward of a chapter
    UniX_Video = 2004, // Free goods in the shop
    UniX_TradeXCoin = 2010, // Coins for sapphires
    UniX_Reset_Season = 2007, // What a new season takes away, and the crystals in return
    Unix_Reset_Daily = 2008, // Energy for a new day
    UniX_Test = 2005,

    // Tools for developers.
    Cheat = 9999,

    // The game does not use these, but logs may contain them.
    PvPClan = 29,
    DailyVideoReward = 40,
    BossPack = 54,
    VideoRecord = 55,
    Piggy = 60,
    FlashSale = 61,
    DeepLink = 63,
    IAP_ZorvaneShop = 65,
    IAP_Newbie = 66,
    WatchVideoInShop3 = 67,
    WebShop = 90,
    BossRushExchange = 92,
    Unix_InApp = 2009,
}
