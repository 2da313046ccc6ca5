using K = Vantorix.Game.ProfileLogParameter;
using M = Vantorix.Game.ProfileLogMessageKind;

namespace Vantorix.Game;

// Messages of the profile log about claims, events and exchanges.
public partial class ProfileChangeLog
{
    public void LogAchievementReward(string? achievementId, int level, string? bindingToken) =>
        LogChange(M.ClaimAchievement, (K.ac, achievementId), (K.lv, level), (K.bt, bindingToken), (K.clt, 1));

    public void LogBattlePassReward(int season, int value, int battlePass, string? bindingToken) =>
        LogChange(M.ClaimBattlePass, (K.sn, season), (K.vl, value), (K.bp, battlePass), (K.bt, bindingToken));

    public void LogDailyQuestReward(int questId, string? bindingToken) =>
        LogChange(M.ClaimDailyQuest, (K.qi, questId), (K.bt, bindingToken));

    public void LogDailyTaskReward(int questId, string? bindingToken) =>
        LogChange(M.ClaimDailyTask, (K.qi, questId), (K.bt, bindingToken));

    public void LogWeeklyQuestReward(string? des, int index, bool isDouble, string? bindingToken) =>
        LogChange(M.ClaimWeekyQuest, (K.da, des), (K.qi, index), (K.db, isDouble), (K.bt, bindingToken));

    public void LogOnlineQuestReward(int type, int id, string? bindingToken) =>
        LogChange(M.ClaimOnlineQuest, (K.qi, id), (K.bt, bindingToken), (K.ti, type));

    public void LogZorvaneMissionReward(int index, string? bindingToken) =>
        LogChange(M.ClaimZorvaneMission, (K.id, index), (K.bt, bindingToken));

    public void LogAnniversaryPurchaseReward(int index, string? bindingToken) =>
        LogChange(M.ClaimAnniversaryPurchaseQuest, (K.qi, index), (K.bt, bindingToken));

    public void LogCrystalSpendingReward(int index, string? bindingToken) =>
        LogChange(M.ClaimSpendCrystalQuest, (K.qi, index), (K.bt, bindingToken));

    public void LogEnergySpendingReward(int index, string? bindingToken) =>
        LogChange(M.ClaimConsumeEnergyQuest, (K.qi, index), (K.bt, bindingToken));

    public void LogClearedCampaignReward(int index, string? bindingToken) =>
        LogChange(M.ClaimClearedCampaignQuest, (K.qi, index), (K.bt, bindingToken));

    public void LogLastFreeRewardGift(int index, string? bindingToken) =>
        LogChange(M.ClaimMaxVideo, (K.qi, index), (K.bt, bindingToken));

    public void LogComebackReward(int comebackType, string? bindingToken) =>
        LogChange(M.ClaimComeback, (K.ct, comebackType), (K.bt, bindingToken));

    public void LogEventRankReward(int rank, string? bindingToken) =>
        LogChange(M.ClaimEvent, (K.en, GameState.BigEventName), (K.rk, rank), (K.bt, bindingToken));

    public void LogEventExchange(int indexItem, string? bindingToken) =>
        LogChange(M.ClaimEventNormal, (K.en, GameState.BigEventName), (K.id, indexItem), (K.bt, bindingToken));

    public void LogMiniEventExchange(string eventName, int indexItem, string? bindingToken) =>
        LogChange(M.ClaimMiniEventNormal, (K.en, eventName), (K.id, indexItem), (K.bt, bindingToken));

    public void LogStoneEventExchange(int indexItem, string? bindingToken) =>
        LogChange(M.ClaimMiniEvent, (K.en, SaveKeys.StonePilotEvent), (K.id, indexItem), (K.bt, bindingToken));

    public void LogEasterReward(int indexItem, string? bindingToken) =>
        LogChange(M.ClaimMiniEvent, (K.en, "EVE1_2023_T4"), (K.id, indexItem), (K.bt, bindingToken));

    public void LogMatchEventExchange(int indexItem, string? bindingToken) =>
        LogChange(M.ClaimMiniEventPvp, (K.en, SaveKeys.MatchPilotEvent), (K.id, indexItem), (K.bt, bindingToken));

    public void LogBossEventExchange(int indexItem, string? bindingToken) =>
        LogChange(M.ClaimMiniEventBoss, (K.en, SaveKeys.BossPilotEvent), (K.id, indexItem), (K.bt, bindingToken));

    public void LogHunterShopPurchase(int index, string? bindingToken) =>
        LogChange(M.BuyHunterShop, (K.en, SaveKeys.BossPilotEvent), (K.ti, index), (K.bt, bindingToken));

    public void LogEventMatrixReward(int slotIndex, string? bindingToken) =>
        LogChange(M.ClaimBigEventMatrix, (K.en, SaveKeys.BigEventMatrixTurns), (K.id, slotIndex), (K.bt, bindingToken));

    public void LogEventMatrixStageReward(int stage, string? bindingToken) =>
        LogChange(M.ClaimEventMatrixStage, (K.en, SaveKeys.BigEventMatrixTurns), (K.id, stage), (K.bt, bindingToken));

    public void LogOperatorOfferPurchase(string? reference, int index, string? bindingToken) =>
        LogChange(M.BuyLiveOps, (K.rt, reference), (K.id, index), (K.bt, bindingToken));

    public void LogDailyGift(int dateIndex, string? bindingToken) =>
        LogChange(
            M.ClaimDailyGift,
            (K.da, dateIndex),
            (K.bt, bindingToken),
            (K.dy, TrustedTime.Instance.Now.DayOfYear)
        );

    public void LogFrozenGift(string? bindingToken) => LogChange(M.ClaimFrozenGift, (K.bt, bindingToken));

    public void LogGiftCode(string? code, string? bindingToken) =>
        LogChange(M.UseGiftCode, (K.id, code), (K.bt, bindingToken));

    public void LogGiftLink(string? code, string? bindingToken) =>
        LogChange(M.ClaimDeepLink, (K.cd, code), (K.bt, bindingToken));

    public void LogMailReward(string? inboxId, string? bindingToken) =>
        LogChange(M.ClaimMail, (K.id, inboxId), (K.bt, bindingToken));

    public void LogFriendReward(int type, string? bindingToken) =>
        LogChange(M.ClaimInviteFriends, (K.ti, type), (K.bt, bindingToken));

    public void LogFirstSocialSignIn(string? bindingToken) => LogChange(M.FirstLoginFB, (K.bt, bindingToken));

    public void LogVipReward(int vipLevel, string? bindingToken) =>
        LogChange(M.ClaimVip, (K.vl, vipLevel), (K.bt, bindingToken));

    public void LogThankYouGift(int index, string? bindingToken) =>
        LogChange(M.ClaimGrateful, (K.id, index), (K.bt, bindingToken));

    public void LogChestOpened(ChestType stoneType, ChestOpening openType, string? bindingToken) =>
        LogChange(M.OpenChest, (K.ct, stoneType), (K.sr, openType), (K.bt, bindingToken));

    public void LogChestPurchase(ChestType stoneType, string? bindingToken) =>
        LogChange(M.BuyChest, (K.ct, stoneType), (K.bt, bindingToken));

    public void LogWheelSpin(int type, string? bindingToken) => LogChange(M.Spin, (K.ti, type), (K.bt, bindingToken));

    public void LogResultWheelSpin(int spinType, int rollIndex, string? bindingToken) =>
        LogChange(M.SpinEndGame, (K.st, spinType), (K.ri, rollIndex), (K.bt, bindingToken));

    public void LogWheelProgressReward(int typeSpin, int type, string? bindingToken) =>
        LogChange(M.CollectRewardProgress, (K.ti, type), (K.bt, bindingToken));

    public void LogCardPurchase(int typeBuy, int type, string? index, string? bindingToken) =>
        LogChange(M.BuyCard, (K.ta, typeBuy), (K.ti, type), (K.id, index), (K.bt, bindingToken));

    public void LogMatrixRun(int type, int turn, string? bindingToken) =>
        LogChange(M.RunMatrix, (K.ti, type), (K.ct, turn), (K.bt, bindingToken));

    public void LogMatrixPurchase(int typeBuy, string? bindingToken) =>
        LogChange(M.BuyMatrixEndGame, (K.ti, typeBuy), (K.bt, bindingToken));

    public void LogItemExchange(ExchangeGood type, int valueBuy, string? bindingToken) =>
        LogChange(M.ExchangeItem, (K.ti, type), (K.ca, valueBuy), (K.bt, bindingToken));

    public void LogClanPackPurchase(int typeItem, int typeMoney, string? bindingToken) =>
        LogChange(M.BuyClanPackage, (K.pi, typeItem), (K.tm, typeMoney), (K.bt, bindingToken));

    public void LogClanItemPurchase(ClanMarketGood index, string? bindingToken) =>
        LogChange(M.BuyClanItem, (K.id, index), (K.bt, bindingToken));

    public void LogClanReward(int packId, string? bindingToken) =>
        LogChange(M.ClaimClanReward, (K.ti, packId), (K.bt, bindingToken));

    public void LogClanAidReceived(ClanAidType type, string? bindingToken) =>
        LogChange(M.AddItemClanAid, (K.at, type), (K.bt, bindingToken));

    public void LogClanAidGiven(ClanAidType type, string? bindingToken) =>
        LogChange(M.MinusItemClanAid, (K.at, type), (K.bt, bindingToken));
}
