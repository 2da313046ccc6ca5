namespace Vantorix.Game;

// Storage keys of other counters and settings. The texts are part of players' saves and must stay as they are.
//
// Where a comment such as "+ ship" follows, the code appends the number or name of that thing.
public static partial class SaveKeys
{
    // Progress.
    public const string CombatPower = "CombatPower";
    public const string DaysPlayed = "DayTotalPlay";

    /// <summary>A copy of <see cref="CampaignLevel"/> that is not encoded.</summary>
    public const string CampaignLevelCopy = "Level";
    public const string HighestBossLevelBeaten = "LevelBoss";
    public const string TriesBeforeFirstWin = "FirstWinLevel"; // + level
    public const string ShipMissionPassed = "PassLevelSpecial"; // + mission
    public const string SkinMissionPassed = "PassSkinSpecial"; // + mission
    public const string ItemsUsedInEndless = "ItemUsedEndless"; // + item
    public const string ExtraShips = "NumSpaceship"; // + ship
    public const string EquippedSkin = "SkinActive"; // + ship

    // What was earned today.
    public const string GoldEarnedToday = "GoldEarnedTodayNew";
    public const string CrystalsEarnedToday = "CrystalEarnedTodayNew";
    public const string CrystalBonusesToday = "TimeReceiveCrystal";
    public const string StonesEarnedToday = "StoneEarnedToday";
    public const string EventCoinsToday = "Ecoin"; // + mode
    public const string EventLuckyItemsToday = "Elucy";

    // Free rewards and offers.
    public const string FreeRewardClicks = "CountClickRewardedVideo";
    public const string FreeRewardOffersOpened = "CountOpenRewardedVideo";
    public const string FreeRewardsTaken = "CountViewRewardedVideo";
    public const string IgnoredFreeRewardOffers = "TurnDontWatchVideo";
    public const string SubscriptionOffersShown = "CountShowSub"; // + kind of offer
    public const string BigEventSubscription = "SubBigEvent"; // + event
    public const string EventPacksBought = "NumEventPack"; // + event and pack
    public const string ShipPackShown = "PackShipShowed"; // + ship
    public const string DailySalePack = "CurrentSaleItem"; // + day

    // Wheels.
    public const string BattleWheelsShownToday = "CountSpinEndgameShow";
    public const string SpinsTowardsGift = "ProgressSpinEnd";
    public const string SecondsUntilFreeSpin = "SecFreeSpinNew3";

    // The weekly hunt.
    public const string HuntItemKind = "CurrentWeek";
    public const string HuntStep = "CurrentWeekyQuestNew";
    public const string HuntItems = "ItemWeekyQuest";

    // Survival races.
    public const string CrystalsFromSurvivalToday = "CrystalDropSurvival";
    public const string SurvivalDaysInFirstPlace = "DayTop1";
    public const string SurvivalRewardClaimed = "StateRewardTopS"; // + place
    public const string Survival100RewardClaimed = "StateRewardTopS1vs100"; // + place
    public const string SurvivalSquadRewardClaimed = "StateRewardTopSquad"; // + place
    public const string BestSurvivalPlace = "TopS";
    public const string BestSurvival100Place = "TopS1vs100";
    public const string BestSurvivalSquadPlace = "TopSSquad";

    // Settings, and news that the player has seen.
    public const string AreBoosterButtonsDocked = "DockItems";
    public const string ArePendingChangesShown = "MoreInfo";
    public const string IsChatShown = "ShowChat";
    public const string AreFriendNoticesMuted = "ReceiveNotiSocket";
    public const string AreMatchInvitationsMuted = "ReceiveNotiSocketPvP";
    public const string SeenNewDrone = "SeenNewMini"; // + drone
    public const string SeenNewShip = "SeenNewShip"; // + ship
}
