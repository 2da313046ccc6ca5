namespace Vantorix.Game;

// Storage keys of offers, quests, events and daily counters. The texts are part of players' saves and must stay as they
// are.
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
    public const string DailyFreeRewardCooldownEnd = "NVRC";
    public const string FreeGoldCooldownEnd = "SVGC";
    public const string FreeCrystalsCooldownEnd = "SVCC";
    public const string BossEventGiftCooldownEnd = "VEBC";
    public const string StoneEventGiftCooldownEnd = "VESC";
    public const string MatchEventGiftCooldownEnd = "VEPVPC";
    public const string FreeNormalChestTime = "TVNC4";
    public const string FreeEpicChestTime = "TVEC4";
    public const string FreeMythicalChestTime = "TVMC4";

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
    public const string ShopPacksBoughtToday = "SPBT";
    public const string BossBundlesBoughtToday = "RHS";
    public const string ZorvanePacksBought = "ZSB";
    public const string ZorvaneFreeRewardsTaken = "NVZ";
    public const string AdRemovalBought = "SKB";
    public const string TotalSpentDollars = "UVI";

    // Daily and weekly quests.
    public const string DailyQuestProgress = "DQPR";
    public const string DailyQuestClaimed = "CDQ";
    public const string DailyQuestStageClaimed = "CDQS";
    public const string WeeklyQuestProgress = "WQP";
    public const string WeeklyQuestClaimed = "CWQ";
    public const string WeeklyQuestStageClaimed = "WQS";
    public const string HuntNextUnlockTime = "CountDownWeekyQuest2";
    public const string HuntEnd = "TimeWeekyQuest";
    public const string HuntStepUnlockTime = "TimeWaittingQuest";

    // The mission track and the battle pass.
    public const string MissionTrackProgress = "BattlePassProgress";
    public const string MissionTrackStep = "CurrentQuestBattle";
    public const string MissionTrackPassBought = "BattlePassBuyed";
    public const string MissionTrackQuestClaimed = "QuestClaimBattlePass";
    public const string MissionTrackGiftClaimed = "BattleFullClaimed";
    public const string BattlePassBought = "BBN4";
    public const string BattlePassExperience = "BEN4";
    public const string BattlePassFreeClaimed = "BBFC4";
    public const string BattlePassPaidClaimed = "BBPC4";

    // The wheel and its event.
    public const string IsFreeSpinUsed = "SFRE";
    public const string SpinsLeftToday = "SFRE_REMAIN";
    public const string IsSecondFreeSpinUsed = "SVIDEO";
    public const string EventWheelTickets = "NUM_SEVE_";
    public const string EventEnergySpent = "ECon_";
    public const string SpinQuestClaimed = "ClaimSpinQ_";
    public const string IsEventWheelExplained = "FirstShowSpinE_";
    public const string HasSpunEventWheel = "FSE_2022";

    // Other events.
    public const string StoneBundlesBoughtToday = "MISE";
    public const string MatchEventCoins = "MPVPC";
    public const string MatchEventFreeRewards = "MPVPV";
    public const string MatchEventPurchases = "MPVPLE";
    public const string EventTokens = "SEC";
    public const string EventBoardPoints = "SEP";
    public const string EventBoardTurns = "BEM3";
    public const string EventBoardStageClaimed = "BESC3";
    public const string EventBoardMissesInARow = "BEC133";
    public const string GiftBoxes = "ETEG3";
    public const string OpenedGiftBoxes = "ETEGB3";
    public const string GiftBoxPrizeClaimed = "ETEGS3";
    public const string ClearedCampaignQuestClaimed = "ClearedCampaign_Quest_IsClaimed";
    public const string ClearedCampaignTabBought = "ClearedCampaign_Tab_IsPaid";
    public const string AnniversaryMoneySpent = "AniversaryPurchase_SpendCash";
    public const string AnniversaryQuestClaimed = "AniversaryPurchase_Quest_IsClaimed";
    public const string CrystalGoalSpent = "VNTXGifts_TotalCrystal";
    public const string CrystalGoalClaimed = "VNTXGift_Quest_IsClaimed";
    public const string EnergyGoalPassBought = "ConsumeEnergy_IsPaid";
    public const string EnergyGoalSpent = "ConsumeEnergy_Total_Energy";
    public const string EnergyGoalClaimed = "ConsumeEnergy_Quest_IsClaimed";

    // Equipment and progress.
    public const string ShipSkinLevel = "PowerSkinShip";
    public const string ShipCostumeOwned = "SCOST";
    public const string EquippedShipCostume = "SCOSTU";
    public const string PilotSquadUnlocked = "PQUL";
    public const string MiniBossStage = "MNBS";
    public const string ChestExperience = "EXPC2";
}
