/*
 * Gives each place that offers a rewarded video a fixed number, from 0 to 45 without gaps or
 * repeats. Because the numbers are written out, reordering the names changes nothing, but
 * renumbering one changes the meaning of any integer already saved or sent.
 */
namespace Vantorix.Game;

/// <summary>Where a rewarded video is offered.</summary>
public enum PlacementName
{
    /// <summary>
    /// An unset PlacementName equals ClanBoss, because C# enums start out as 0.
    /// </summary>
    ClanBoss = 0, DailyChallenge = 1, BossWorld = 2, Survival = 3, BonusEnergy = 4, ZorvaneShop = 5, FrozenGift = 6,
    RetryBooster = 7, X2Reward = 8, SpinEndGame = 9, SpinEndless = 10, VideoRecord = 11, NotEnoughGold = 12,
    BossMode3Star = 13, MiniEventBoss = 14, MiniEventPVP = 15, MiniEventStone = 16, DoubleGold = 17, BonusGold = 18,
    BonusCrystal = 19, BackUpShip = 20, SaveMe = 21, ChestVideo = 22, OfflineGold = 23, SuperLeague = 24,
    FreeGold = 25, FreeToday = 26, FreeCrystal = 27, FreeEventCoin = 28, BossEasy = 29, BossMedium = 30,
    BossHard = 31, Spin = 32, BonusClanPoint = 33, DefaultRewardedVideo = 34, DailyGoldCrystal = 35,
    DailyTicket = 36, DailyStone = 37, DailyNormalChest = 38, DailyEpicChest = 39, DailyMythicalChest = 40,
    DailyPilotEnergy = 41, BossRush = 42, UniverseXTalent = 43, UniverseXMap = 44, RenewRushShop = 45,
}
