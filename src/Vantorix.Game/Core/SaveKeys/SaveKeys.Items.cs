namespace Vantorix.Game;

// Storage keys of items, skins, pilots, seasons and subscriptions. The texts are part of players' saves and must stay
// as they are.
public static partial class SaveKeys
{
    // The matrix, a board with pieces of items.
    public const string MatrixSlotItem = "MCurrentItem";
    public const string MatrixItemAmount = "MValueItem";
    public const string MatrixFreeTurns = "MFreeTurn";
    public const string MatrixPaidTurnsLeft = "MPaidTurn";
    public const string MatrixTurnCount = "CountOpenMatrix";
    public const string MatrixOffersToday = "CountMPEG";

    // Ships, drones, talents and expert items.
    public const string ExpertItems = "ExI";
    public const string ShipExpertExperience = "ExExpShip";
    public const string ShipExpertRank = "ExRankShip";
    public const string ShipSkinPromoted = "PRSP";
    public const string DroneSkinOwned = "SNDE";
    public const string EquippedDroneSkin = "SNDEA";
    public const string DroneSkinLevel = "PSNDE";
    public const string DroneSkinPromoted = "PRDR";
    public const string TalentLevel = "TLVNEW2";
    public const string TwinPower = "TP2";

    /// <summary>Applies to all battles, although the text of the key only mentions matches.</summary>
    public const string IsShipMergingEnabled = "ShipUsePvP";
    public const string OldShipsFourthSkinReset = "RSSK2104N";

    // Pilots.
    public const string Captain = "PLU";
    public const string PilotOwned = "PLUN";
    public const string PilotEnergy = "PLEY";
    public const string PilotExperience = "PLEXP";
    public const string PilotRechargeItems = "IRE";
    public const string PilotEnergyRegenerationTime = "PLR2";
    public const string CoPilot = "CPUS";
    public const string CoPilotSeatUnlocked = "CPUL";

    // Matches against other players.
    public const string Energy = "Timedasd2";
    public const string SeasonMatches = "NPVPMatch";
    public const string SeasonWins = "NPVPWinMatch";
    public const string PvpPointsToday = "PPVPToday";
    public const string FirstMatchTodayPlayed = "FPVPM";
    public const string TodaysPvpRewardClaimed = "CPVPToday";
    public const string FirstMatchRewardClaimed = "MPVPT";
    public const string PvpWinStreak = "WSPVP";
    public const string PvpWinStreakStage = "CSSPVP";
    public const string PvpWinStreakRewardClaimed = "CWSPVP";
    public const string PvpShipSkin = "SkinUsePvP";
    public const string PvpDroneSkin = "DroneSkinUsePvP";
    public const string PvpWings = "WingUsePvP";
    public const string OpponentsBeatenIn1vs1 = "OP_DEFEATED_1VS1";
    public const string OpponentsBeatenIn1vs3 = "OP_DEFEATED_1VS3";
    public const string OpponentsBeatenIn2vs2 = "OP_DEFEATED_2VS2";
    public const string OpponentsBeatenInSurvival = "OP_DEFEATED_SURVIVAL";
    public const string SurvivalStonesToday = "StoneSurToday";
    public const string SurvivalMasterWinsToday = "TOP1MASTER";
    public const string SurvivalMasterRewardClaimed = "CTOP1MASTER";
    public const string SuperLeagueMatchesToday = "RSPL";

    // Seasons of matches.
    public const string JoinedPvpSeason = "SSJ";
    public const string PvpSeasonRewardClaimed = "PvPSeasonClaimed";
    public const string PreviousGlobalPvpRank = "PVPOldRankGlobal";
    public const string PastSeasonPoints = "SSHP2";
    public const string DoubleWinsPackEnd = "PVPSALEWIN";
    public const string DoubleWinsPackBought = "PVPSALEWINB";
    public const string NoLossesPackEnd = "PVPSALELOSE";
    public const string NoLossesPackBought = "PVPSALELOSEB";

    // Events.
    public const string MiniEventExchanges = "CountExME2";
    public const string BossEventExchanges = "CountExMEB3";
    public const string StoneEventStones = "MStoneCollect1";
    public const string StoneEventQuestsDone = "MStoneQuestDone1";
    public const string MatchEventRewardClaimed = "MINI_EVENT_PVP_CLAIM";
    public const string DroneEventItems = "ItemWeekyQuestEvent";

    // The skin on sale each week, and the skin that the mission track gives.
    public const string SkinOnSale = "SMSalingNEW";
    public const string SkinSaleNumber = "SMCountNEW";
    public const string SkinSalePackBought = "SMBuyedN";
    public const string SkinSaleStartDay = "DAYSM";
    public const string MissionTrackRewardSkin = "QSKM";

    // Flash sales. The keys of the stones are followed by the kind of stone, such as "FLSTONETIME4", so they differ
    // from those of the pieces.
    public const string FlashSaleCooldownEnd = "FSCOOLDOWN3";
    public const string GoldFlashSaleEnd = "FLGOLDTIME";
    public const string GoldFlashSaleCooldownEnd = "FLGOLDCD";
    public const string CrystalFlashSaleEnd = "FLCRYSTALTIME";
    public const string CrystalFlashSaleCooldownEnd = "FLCRYSTALCD";
    public const string StoneFlashSaleEnd = "FLSTONETIME";
    public const string StoneFlashSaleCooldownEnd = "FLSTONECD";
    public const string PieceFlashSaleEnd = "FLSTONETIME";
    public const string PieceFlashSaleCooldownEnd = "FLSTONECD";
    public const string SkinFlashSaleEnd = "FLSTONETIME3";
    public const string SkinFlashSaleCooldownEnd = "FLSTONECD3";

    // Other offers, subscriptions and free gifts.
    public const string MonthlySalePackBought = "MSP";
    public const string MonthlySalePilotPack = "MSPL";
    public const string BattleSubscription = "SubBattle";
    public const string BattleSubscriptionDays = "TotalDayInBattleSubscription";
    public const string PiggyBankItem = "PIGGYITEM";
    public const string PiggyBankExperience = "PIGGYEXP";
    public const string PiggyBankLevel = "PIGGYLEVEL";
    public const string WaitingPiggyBankExperience = "PIGGYEXPE";
    public const string GoldPurchasesToday = "IAPGoldToday";
    public const string FreeRewardPrizeProgress = "VideoRecordToday";
    public const string FreeRewardsTakenByKind = "VideoRemainToday";
    public const string FreeCrystalPacksTaken = "CVideo";
    public const string FreeRewardsOnFirstDay = "VDW1";
    public const string FrozenGiftTaken = "FrozenShow";
    public const string OfflineGoldStartTime = "TimOffG";

    // Chests and the shop of the boss rush.
    public const string NormalChestsOpened = "CountOpenNormal";
    public const string EpicChestsOpened = "CountOpenEpic";
    public const string MythicalChestsOpened = "CountOpenMythical";
    public const string BossRushShopItem = "BRISP";
    public const string BossRushShopItemBought = "BRISPB";
    public const string BossRushShopGoldenPart = "RSHSL";
    public const string BossRushShopRenewals = "RENEWRS";

    // Other counters.
    public const string TotalSessions = "SessP";
    public const string BossMedals = "BossMedal";
    public const string BossRushOrbs = "BOSST";
    public const string TotalGoldSpent = "TTGS";
    public const string TotalCrystalsSpent = "TTCS";
}
