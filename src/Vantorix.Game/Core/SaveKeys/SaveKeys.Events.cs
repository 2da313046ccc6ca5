namespace Vantorix.Game;

// Storage keys of offers, quests, events and daily counters. The texts are part of players' saves and must stay as they
// are.
//
// Where a comment such as "+ ship" follows, the code appends the number or name of that thing.
public static partial class SaveKeys
{
    // When each reminder was last shown.
    public const string FreeGoldReminderTime = "TimeShowNotiFreeGold";
    public const string SpinReminderTime = "TimeShowNotiSpinVideo";
    public const string DailyQuestReminderTime = "TimeShowNotiDailyQuest";
    public const string AchievementReminderTime = "TimeShowNotiAchivement";
    public const string DailyFreeRewardReminderTime = "TimeShowNotiFreeToday";
    public const string LastReminderTime = "TimeShowNotiShowed";

    // When something becomes available again.
    public const string EasyBossCooldownEnd = "CountDownBossEasy";
    public const string MediumBossCooldownEnd = "CountDownBossMedium";
    public const string HardBossCooldownEnd = "CountDownBossHard";
    public const string FreeEnergyCooldownEnd = "NVEC";
    public const string DailyFreeRewardCooldownEnd = "NVRC"; // + kind of reward
    public const string FreeGoldCooldownEnd = "SVGC";
    public const string FreeCrystalsCooldownEnd = "SVCC";
    public const string BossEventGiftCooldownEnd = "VEBC";
    public const string StoneEventGiftCooldownEnd = "VESC";
    public const string MatchEventGiftCooldownEnd = "VEPVPC";
    public const string FreeNormalChestCooldownEnd = "TVNC4";
    public const string FreeEpicChestCooldownEnd = "TVEC4";
    public const string FreeMythicalChestCooldownEnd = "TVMC4";

    // The calendar.
    public const string LastResetDayOfYear = "DayGameNew";
    public const string LastResetYear = "YearGameNew";
    public const string CurrentWeekNumber = "WOY";
    public const string CurrentMonthNumber = "MOY";

    // Offers and purchases.
    public const string StarterPackEnd = "StartPackTime";
    public const string IsStarterPackSeen = "SetStarterTime";
    public const string StarterPackDaysClaimed = "SP3D";
    public const string SalePackEnd = "SalePackTime";
    public const string SalePacksBoughtToday = "SALEPBT";
    public const string SaleDay = "CountDaySaleNew";
    public const string BestSaleDay = "DayReceiveBestsale";
    public const string BestSalePacksBoughtToday = "BSPBT";
    public const string ShopPacksBoughtToday = "SPBT"; // + pack
    public const string BossBundlesBoughtToday = "RHS"; // + bundle
    public const string ZorvanePacksBought = "ZSB"; // + pack
    public const string ZorvaneFreeRewardsTaken = "NVZ"; // + pack
    public const string AdRemovalBought = "SKB";
    public const string TotalSpentDollars = "UVI";

    // Daily and weekly quests.
    public const string DailyQuestProgress = "DQPR"; // + quest
    public const string DailyQuestClaimed = "CDQ"; // + quest
    public const string DailyQuestStageClaimed = "CDQS"; // + stage
    public const string WeeklyQuestProgress = "WQP"; // + quest
    public const string WeeklyQuestClaimed = "CWQ"; // + quest
    public const string WeeklyQuestStageClaimed = "WQS"; // + stage
    public const string HuntNextUnlockTime = "CountDownWeekyQuest2";
    public const string HuntEnd = "TimeWeekyQuest";
    public const string HuntStepUnlockTime = "TimeWaittingQuest";

    // The mission track and the battle pass.
    public const string MissionTrackProgress = "BattlePassProgress"; // + track
    public const string MissionTrackStep = "CurrentQuestBattle"; // + track
    public const string MissionTrackPassBought = "BattlePassBuyed";
    public const string MissionTrackQuestClaimed = "QuestClaimBattlePass"; // + track and quest
    public const string MissionTrackGiftClaimed = "BattleFullClaimed"; // + season
    public const string BattlePassBought = "BBN4"; // + season
    public const string BattlePassExperience = "BEN4"; // + season
    public const string BattlePassFreeClaimed = "BBFC4"; // + season and level
    public const string BattlePassPaidClaimed = "BBPC4"; // + season and level

    // The wheel and its event.
    public const string IsFreeSpinUsed = "SFRE";
    public const string SpinsLeftToday = "SFRE_REMAIN";
    public const string IsSecondFreeSpinUsed = "SVIDEO";
    public const string EventWheelTickets = "NUM_SEVE_"; // + season
    public const string EventEnergySpent = "ECon_"; // + season
    public const string SpinQuestClaimed = "ClaimSpinQ_"; // + season and quest
    public const string IsEventWheelExplained = "FirstShowSpinE_"; // + season
    public const string HasSpunEventWheel = "FSE_2022";

    // Other events.
    public const string StoneBundlesBoughtToday = "MISE"; // + bundle
    public const string MatchEventCoins = "MPVPC"; // + event
    public const string MatchEventFreeRewards = "MPVPV"; // + event
    public const string MatchEventPurchases = "MPVPLE"; // + event and offer
    public const string EventTokens = "SEC"; // + event
    public const string EventBoardPoints = "SEP"; // + event and place
    public const string EventBoardTurns = "BEM3"; // + event
    public const string EventBoardStageClaimed = "BESC3"; // + event and stage
    public const string EventBoardMissesInARow = "BEC133"; // + event
    public const string GiftBoxes = "ETEG3"; // + month
    public const string OpenedGiftBoxes = "ETEGB3"; // + month
    public const string GiftBoxPrizeClaimed = "ETEGS3"; // + month and stage
    public const string ClearedCampaignQuestClaimed = "ClearedCampaign_Quest_IsClaimed"; // + part and quest
    public const string ClearedCampaignTabBought = "ClearedCampaign_Tab_IsPaid"; // + part
    public const string AnniversaryMoneySpent = "AniversaryPurchase_SpendCash"; // + event
    public const string AnniversaryQuestClaimed = "AniversaryPurchase_Quest_IsClaimed"; // + event and goal
    public const string CrystalGoalSpent = "VNTXGifts_TotalCrystal"; // + event
    public const string CrystalGoalClaimed = "VNTXGift_Quest_IsClaimed"; // + event and goal
    public const string EnergyGoalPassBought = "ConsumeEnergy_IsPaid"; // + event
    public const string EnergyGoalSpent = "ConsumeEnergy_Total_Energy"; // + event
    public const string EnergyGoalClaimed = "ConsumeEnergy_Quest_IsClaimed"; // + event and goal

    // Equipment and progress.
    public const string ShipSkinLevel = "PowerSkinShip"; // + ship and skin
    public const string ShipCostumeOwned = "SCOST"; // + ship and costume
    public const string EquippedShipCostume = "SCOSTU"; // + ship
    public const string PilotSquadUnlocked = "PQUL"; // + squad
    public const string MiniBossStage = "MNBS";
    public const string ChestExperience = "EXPC2"; // + kind of chest
}
