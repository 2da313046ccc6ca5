namespace Vantorix.Protocol;

/// <summary>Source of a resource change, logged together with its binding token.</summary>
public enum TransactionSource
{
    None = 0, Achievement = 1, PvP = 2, BossDrop = 3, Chest = 4, IAP = 5, VIPreward = 6, VIPdailyReward = 7,
    DailyQuest = 8, InviteFriends = 9, DailyGift = 10, GiftCode = 11, Event = 12, Tournament = 13,
    Subscription = 14, BossReward = 15, VideoReward = 16, BossWorld = 17, SpecialMode = 18, WeekyQuest = 19,
    Spin = 20, SpinX2 = 21, SpinVip = 22, SpinX2Vip = 23, PVPReward = 24, Endless = 25, ShopClan = 26,
    ClanReward = 27, PvPArena = 28, PvPClan = 29, ClanAid = 30, ClanMarket = 31, Inbox = 32, LuckyBonus = 33,
    DroneMission = 34, DailyGiftX2 = 35, WeekyQuestX2 = 36, DailyQuestX2 = 37, PVPRewardSeason = 38, Grateful = 39,
    DailyVideoReward = 40, SpinEndgame = 41, PVPSurvival = 42, OnlineQuest = 43, WinHeroMode = 44, SpinEndless = 45,
    NotEnoughCrystalAds = 46, DailyChalenge = 47, Comeback = 48, FirstLoginFB = 49, TodayPvP = 50, WinStreak = 51,
    MiniEvent = 52, MaxVideoToday = 53, BossPack = 54, VideoRecord = 55, MiniEventPvP = 56, FrozenGift = 57,
    WatchVideoInShop = 58, PVPSeason = 59, Piggy = 60, FlashSale = 61, BattlePass = 62, DeepLink = 63,
    IAP_Matrix = 64, IAP_ZorvaneShop = 65, IAP_Newbie = 66, WatchVideoInShop3 = 67, PvPBet = 68, BuyShip = 69,
    SpaceSkin = 70, MiniEventBoss = 71, Card = 72, LiveOps = 73, RentShip = 74, UpgradeShip = 75, Exchange = 76,
    Matrix = 77, MatrixEndGame = 78, DroneSkin = 79, ShipSkin = 80, Talent = 81, Drone = 82, Fusion = 83,
    Transfer = 84, UpShip = 85, EvolveShip = 86, HextechCraftKey = 87, HextechCraftShip = 88, HextechMerge = 89,
    WebShop = 90, BossRush = 91, BossRushExchange = 92, ZorvaneMission = 93, NewbieEndgame = 94,
    MiniBossReward = 95, StarterPack = 96, EventMatrix = 97, UniX_Game = 2000, UniX_Upgrade = 2001,
    UniX_Talent = 2002, UniX_Map_Reward = 2003, UniX_Video = 2004, UniX_Test = 2005, UniX_Map = 2006,
    UniX_Reset_Season = 2007, Unix_Reset_Daily = 2008, Unix_InApp = 2009, UniX_TradeXCoin = 2010, Cheat = 9999,
    Promotion = 10000,
}
