namespace Vantorix.Game;

// Storage keys of other counters and settings. The texts are part of players' saves and must stay as they are.
public static partial class SaveKeys
{
    // Progress.
    public const string CombatPower = "CombatPower";
    public const string DaysPlayed = "DayTotalPlay";

    /// <summary>A copy of <see cref="CampaignLevel"/> that is not encoded.</summary>
    public const string CampaignLevelCopy = "Level";
    public const string HighestBossLevelBeaten = "LevelBoss";
    public const string TriesUntilFirstWin = "FirstWinLevel";
    public const string ShipMissionPassed = "PassLevelSpecial";
    public const string SkinMissionPassed = "PassSkinSpecial";
    public const string ItemsUsedInEndless = "ItemUsedEndless";
    public const string SpareShips = "NumSpaceship";
    public const string EquippedSkin = "SkinActive";

    // What was earned today.
    public const string GoldEarnedToday = "GoldEarnedTodayNew";
    public const string CrystalsEarnedToday = "CrystalEarnedTodayNew";
    public const string CrystalBonusesToday = "TimeReceiveCrystal";
    public const string StonesEarnedToday = "StoneEarnedToday";
    public const string EventCoinsToday = "Ecoin";
    public const string EventLuckyItemsToday = "Elucy";

    // Free rewards and offers.
    public const string FreeRewardClicks = "CountClickRewardedVideo";
    public const string FreeRewardOffersOpened = "CountOpenRewardedVideo";
    public const string FreeRewardsTaken = "CountViewRewardedVideo";
    public const string IgnoredFreeRewardOffers = "TurnDontWatchVideo";
    public const string SubscriptionOffersShown = "CountShowSub";
    public const string BigEventSubscription = "SubBigEvent";
    public const string EventPacksBought = "NumEventPack";
    public const string ShipPackShown = "PackShipShowed";
    public const string SaleItemOfDay = "CurrentSaleItem";

    // Wheels.
    public const string ResultWheelsShown = "CountSpinEndgameShow";
    public const string TotalResultWheelSpins = "CountSpinEndgameSuccess";
    public const string ResultWheelProgress = "ProgressSpinEnd";
    public const string SecondsUntilFreeSpin = "SecFreeSpinNew3";

    // Weekly quests.
    public const string WeeklyQuestSetNumber = "CurrentWeek";
    public const string CurrentWeeklyQuest = "CurrentWeekyQuestNew";
    public const string WeeklyQuestItems = "ItemWeekyQuest";

    // Survival races.
    public const string SurvivalCrystalsDropped = "CrystalDropSurvival";
    public const string SurvivalDaysInFirstPlace = "DayTop1";
    public const string SurvivalRewardState = "StateRewardTopS";
    public const string SurvivalHundredRewardState = "StateRewardTopS1vs100";
    public const string SurvivalSquadRewardState = "StateRewardTopSquad";
    public const string BestSurvivalPlace = "TopS";
    public const string BestSurvivalHundredPlace = "TopS1vs100";
    public const string BestSurvivalSquadPlace = "TopSSquad";

    // Settings, and news that the player has seen.
    public const string AreBoosterButtonsDocked = "DockItems";
    public const string ArePendingChangesShown = "MoreInfo";
    public const string IsChatShown = "ShowChat";
    public const string AreFriendNoticesMuted = "ReceiveNotiSocket";
    public const string AreMatchInvitationsMuted = "ReceiveNotiSocketPvP";
    public const string SeenNewDrone = "SeenNewMini";
    public const string SeenNewShip = "SeenNewShip";
}
