namespace Vantorix.Game;

// Storage keys of items, skins, pilots, seasons and subscriptions. The texts are part of players' saves and must stay
// as they are.
//
// Where a comment such as "+ ship" follows, the code appends the number or name of that thing.
public static partial class SaveKeys
{
    // The matrix, a board with pieces of items.
    public const string MatrixSlotItem = "MCurrentItem"; // + slot
    public const string MatrixItemAmount = "MValueItem"; // + rank and item
    public const string MatrixFreeTurns = "MFreeTurn";
    public const string MatrixPaidTurnsLeft = "MPaidTurn";
    public const string MatrixTurnCount = "CountOpenMatrix"; // + kind of turn
    public const string MatrixOffersToday = "CountMPEG"; // + pack

    // Ships, drones, talents and expert items.
    public const string ExpertItems = "ExI";
    public const string ShipExpertExperience = "ExExpShip"; // + ship
    public const string ShipExpertRank = "ExRankShip"; // + ship
    public const string ShipSkinPromoted = "PRSP"; // + ship and skin
    public const string DroneSkinOwned = "SNDE"; // + drone and skin
    public const string EquippedDroneSkin = "SNDEA"; // + drone
    public const string DroneSkinLevel = "PSNDE"; // + drone and skin
    public const string DroneSkinPromoted = "PRDR"; // + drone and skin
    public const string TalentLevel = "TLVNEW2"; // + talent
    public const string TwinPower = "TP2"; // + ship

    /// <summary>Applies to all battles, although the text of the key only mentions matches.</summary>
    public const string IsShipMergingEnabled = "ShipUsePvP"; // + ship
    public const string OldShipsFourthSkinReset = "RSSK2104N";

    // Pilots.
    public const string Captain = "PLU";
    public const string PilotOwned = "PLUN"; // + pilot
    public const string PilotEnergy = "PLEY"; // + pilot
    public const string PilotExperience = "PLEXP"; // + pilot
    public const string PilotRechargeItems = "IRE";
    public const string PilotEnergyRegenerationTime = "PLR2"; // + pilot
    public const string CoPilot = "CPUS"; // + seat
    public const string CoPilotSeatUnlocked = "CPUL"; // + seat

    // Matches against other players.
    public const string Energy = "Timedasd2";
    public const string SeasonMatches = "NPVPMatch";
    public const string SeasonWins = "NPVPWinMatch";
    public const string PvpPointsToday = "PPVPToday";
    public const string FirstMatchTodayPlayed = "FPVPM";
    public const string TodaysPvpRewardClaimed = "CPVPToday"; // + step
    public const string FirstMatchRewardClaimed = "MPVPT";
    public const string PvpWinStreak = "WSPVP";
    public const string PvpWinStreakStage = "CSSPVP";
    public const string PvpWinStreakRewardClaimed = "CWSPVP"; // + step
    public const string PvpShipSkin = "SkinUsePvP"; // + ship
    public const string PvpDroneSkin = "DroneSkinUsePvP"; // + drone
    public const string PvpWings = "WingUsePvP";
    public const string OpponentsBeatenIn1vs1 = "OP_DEFEATED_1VS1";
    public const string OpponentsBeatenIn1vs3 = "OP_DEFEATED_1VS3";
    public const string OpponentsBeatenIn2vs2 = "OP_DEFEATED_2VS2";
    public const string OpponentsBeatenInSurvival = "OP_DEFEATED_SURVIVAL";
    public const string SurvivalStonesToday = "StoneSurToday";
    public const string SurvivalMasterWinsToday = "TOP1MASTER";
    public const string SurvivalMasterRewardClaimed = "CTOP1MASTER";
    public const string SuperLeagueMatchesToday = "RSPL"; // + kind of match

    // Seasons of matches.
    public const string JoinedPvpSeason = "SSJ";
    public const string PvpSeasonRewardClaimed = "PvPSeasonClaimed"; // + level
    public const string PreviousGlobalPvpRank = "PVPOldRankGlobal"; // + leaderboard
    public const string PastSeasonPoints = "SSHP2"; // + season
    public const string DoubleWinsPackEnd = "PVPSALEWIN";
    public const string DoubleWinsPackBought = "PVPSALEWINB";
    public const string NoLossesPackEnd = "PVPSALELOSE";
    public const string NoLossesPackBought = "PVPSALELOSEB";

    // Events.
    public const string MiniEventExchanges = "CountExME2";
    public const string BossEventExchanges = "CountExMEB3";
    public const string StoneEventStones = "MStoneCollect1"; // + event
    public const string StoneEventQuestsDone = "MStoneQuestDone1"; // + event
    public const string MatchEventRewardClaimed = "MINI_EVENT_PVP_CLAIM"; // + event, mode and quest
    public const string DroneEventItems = "ItemWeekyQuestEvent"; // + event

    // The skin on sale each week, and the skin that the mission track gives.
    public const string SkinOnSale = "SMSalingNEW";
    public const string SkinSaleNumber = "SMCountNEW";
    public const string SkinSalePackBought = "SMBuyedN"; // + pack
    public const string SkinSaleStartDay = "DAYSM";
    public const string MissionTrackRewardSkin = "QSKM";

    // Flash sales. The keys of the stones are followed by the kind of stone, such as "FLSTONETIME4", so they differ
    // from those of the pieces.
    public const string FlashSaleCooldownEnd = "FSCOOLDOWN3";
    public const string GoldFlashSaleEnd = "FLGOLDTIME";
    public const string GoldFlashSaleCooldownEnd = "FLGOLDCD";
    public const string CrystalFlashSaleEnd = "FLCRYSTALTIME";
    public const string CrystalFlashSaleCooldownEnd = "FLCRYSTALCD";
    public const string StoneFlashSaleEnd = "FLSTONETIME"; // + kind of stone
    public const string StoneFlashSaleCooldownEnd = "FLSTONECD"; // + kind of stone
    public const string PieceFlashSaleEnd = "FLSTONETIME";
    public const string PieceFlashSaleCooldownEnd = "FLSTONECD";
    public const string SkinFlashSaleEnd = "FLSTONETIME3"; // + skin
    public const string SkinFlashSaleCooldownEnd = "FLSTONECD3"; // + skin

    // Other offers, subscriptions and free gifts.
    public const string MonthlySalePackBought = "MSP"; // + month and pack
    public const string MonthlySalePilotPack = "MSPL"; // + month
    public const string BattleSubscription = "SubBattle";
    public const string BattleSubscriptionDays = "TotalDayInBattleSubscription";
    public const string PiggyBankItem = "PIGGYITEM"; // + item
    public const string PiggyBankExperience = "PIGGYEXP";
    public const string PiggyBankLevel = "PIGGYLEVEL";
    public const string WaitingPiggyBankExperience = "PIGGYEXPE";
    public const string GoldPurchasesToday = "IAPGoldToday";
    public const string FreeRewardPrizeProgress = "VideoRecordToday"; // + kind of reward
    public const string FreeRewardsTakenByKind = "VideoRemainToday"; // + kind of reward
    public const string FreeCrystalPacksTaken = "CVideo"; // + pack
    public const string FreeRewardsOnFirstDay = "VDW1";
    public const string FrozenGiftTaken = "FrozenShow"; // + level
    public const string OfflineGoldStartTime = "TimOffG";

    // Chests and the shop of the boss rush.
    public const string NormalChestsOpened = "CountOpenNormal";
    public const string EpicChestsOpened = "CountOpenEpic";
    public const string MythicalChestsOpened = "CountOpenMythical";
    public const string BossRushShopItem = "BRISP"; // + slot
    public const string BossRushShopItemBought = "BRISPB"; // + slot
    public const string BossRushShopGoldenPart = "RSHSL";
    public const string BossRushShopRenewals = "RENEWRS"; // + kind of renewal

    // Other counters.
    public const string TotalSessions = "SessP";
    public const string BossMedals = "BossMedal"; // + event
    public const string BossRushOrbs = "BOSST";
    public const string TotalGoldSpent = "TTGS";
    public const string TotalCrystalsSpent = "TTCS";
}
