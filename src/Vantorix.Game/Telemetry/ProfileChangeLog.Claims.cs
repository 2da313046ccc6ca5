using Key = Vantorix.Game.ProfileLogParameter;
using Kind = Vantorix.Game.ProfileLogMessageKind;

namespace Vantorix.Game;

// Messages of the profile log about claims, events and exchanges. ProfileLogParameter explains their keys.
// The binding token is the same for all changes caused by one action.
public partial class ProfileChangeLog
{
    public void LogAchievementReward(string? achievement, int step, string? bindingToken) =>
        LogChange(Kind.ClaimAchievement, (Key.ac, achievement), (Key.lv, step), (Key.bt, bindingToken), (Key.clt, 1));

    /// <param name="level">The level of the pass. The log counts it from 0.</param>
    public void LogBattlePassReward(int season, int level, int battlePass, string? bindingToken) =>
        LogChange(
            Kind.ClaimBattlePass,
            (Key.sn, season),
            (Key.vl, level - 1),
            (Key.bp, battlePass),
            (Key.bt, bindingToken)
        );

    public void LogDailyQuestReward(int quest, string? bindingToken) =>
        LogChange(Kind.ClaimDailyQuest, (Key.qi, quest), (Key.bt, bindingToken));

    public void LogDailyTaskReward(int task, string? bindingToken) =>
        LogChange(Kind.ClaimDailyTask, (Key.qi, task), (Key.bt, bindingToken));

    public void LogHuntReward(string? choice, int step, bool isDoubled, string? bindingToken) =>
        LogChange(Kind.ClaimWeekyQuest, (Key.da, choice), (Key.qi, step), (Key.db, isDoubled), (Key.bt, bindingToken));

    public void LogOnlineQuestReward(int questKind, int questId, string? bindingToken) =>
        LogChange(Kind.ClaimOnlineQuest, (Key.qi, questId), (Key.bt, bindingToken), (Key.ti, questKind));

    public void LogZorvaneMissionReward(int index, string? bindingToken) =>
        LogChange(Kind.ClaimZorvaneMission, (Key.id, index), (Key.bt, bindingToken));

    public void LogAnniversaryPurchaseReward(int index, string? bindingToken) =>
        LogChange(Kind.ClaimAnniversaryPurchaseQuest, (Key.qi, index), (Key.bt, bindingToken));

    public void LogCrystalSpendingReward(int index, string? bindingToken) =>
        LogChange(Kind.ClaimSpendCrystalQuest, (Key.qi, index), (Key.bt, bindingToken));

    public void LogEnergySpendingReward(int index, string? bindingToken) =>
        LogChange(Kind.ClaimConsumeEnergyQuest, (Key.qi, index), (Key.bt, bindingToken));

    public void LogClearedCampaignReward(int index, string? bindingToken) =>
        LogChange(Kind.ClaimClearedCampaignQuest, (Key.qi, index), (Key.bt, bindingToken));

    public void LogLastFreeRewardGift(int index, string? bindingToken) =>
        LogChange(Kind.ClaimMaxVideo, (Key.qi, index), (Key.bt, bindingToken));

    public void LogComebackReward(int daysAway, string? bindingToken) =>
        LogChange(Kind.ClaimComeback, (Key.ct, daysAway), (Key.bt, bindingToken));

    public void LogEventRankReward(int rank, string? bindingToken) =>
        LogChange(Kind.ClaimEvent, (Key.en, EventRuns.BigEventName), (Key.rk, rank), (Key.bt, bindingToken));

    public void LogEventExchange(int item, string? bindingToken) =>
        LogChange(Kind.ClaimEventNormal, (Key.en, EventRuns.BigEventName), (Key.id, item), (Key.bt, bindingToken));

    public void LogMiniEventExchange(string eventName, int item, string? bindingToken) =>
        LogChange(Kind.ClaimMiniEventNormal, (Key.en, eventName), (Key.id, item), (Key.bt, bindingToken));

    public void LogStoneEventExchange(int item, string? bindingToken) =>
        LogChange(Kind.ClaimMiniEvent, (Key.en, SaveKeys.StoneEventName), (Key.id, item), (Key.bt, bindingToken));

    public void LogGiftBoxReward(int stage, string? bindingToken) =>
        LogChange(Kind.ClaimMiniEvent, (Key.en, "EVE1_2023_T4"), (Key.id, stage), (Key.bt, bindingToken));

    public void LogMatchEventExchange(int item, string? bindingToken) =>
        LogChange(Kind.ClaimMiniEventPvp, (Key.en, SaveKeys.MatchEventName), (Key.id, item), (Key.bt, bindingToken));

    public void LogBossEventExchange(int item, string? bindingToken) =>
        LogChange(Kind.ClaimMiniEventBoss, (Key.en, SaveKeys.BossEventName), (Key.id, item), (Key.bt, bindingToken));

    public void LogHunterShopPurchase(int item, string? bindingToken) =>
        LogChange(Kind.BuyHunterShop, (Key.en, SaveKeys.BossEventName), (Key.ti, item), (Key.bt, bindingToken));

    public void LogEventBoardReward(int slot, string? bindingToken) =>
        LogChange(Kind.ClaimBigEventMatrix, (Key.en, SaveKeys.EventBoardTurns), (Key.id, slot), (Key.bt, bindingToken));

    public void LogEventBoardStageReward(int stage, string? bindingToken) =>
        LogChange(
            Kind.ClaimEventMatrixStage,
            (Key.en, SaveKeys.EventBoardTurns),
            (Key.id, stage),
            (Key.bt, bindingToken)
        );

    public void LogOperatorOfferPurchase(string? product, int ship, string? bindingToken) =>
        LogChange(Kind.BuyLiveOps, (Key.rt, product), (Key.id, ship), (Key.bt, bindingToken));

    public void LogDailyGift(int dayIndex, string? bindingToken) =>
        LogChange(
            Kind.ClaimDailyGift,
            (Key.da, dayIndex),
            (Key.bt, bindingToken),
            (Key.dy, TrustedTime.Instance.Now.DayOfYear)
        );

    public void LogFrozenGift(string? bindingToken) => LogChange(Kind.ClaimFrozenGift, (Key.bt, bindingToken));

    public void LogGiftCode(string? code, string? bindingToken) =>
        LogChange(Kind.UseGiftCode, (Key.id, code), (Key.bt, bindingToken));

    public void LogGiftLink(string? code, string? bindingToken) =>
        LogChange(Kind.ClaimDeepLink, (Key.cd, code), (Key.bt, bindingToken));

    public void LogMailReward(string? mailId, string? bindingToken) =>
        LogChange(Kind.ClaimMail, (Key.id, mailId), (Key.bt, bindingToken));

    public void LogFriendReward(int step, string? bindingToken) =>
        LogChange(Kind.ClaimInviteFriends, (Key.ti, step), (Key.bt, bindingToken));

    public void LogFirstSocialSignIn(string? bindingToken) => LogChange(Kind.FirstLoginFB, (Key.bt, bindingToken));

    public void LogVipReward(int vipLevel, string? bindingToken) =>
        LogChange(Kind.ClaimVip, (Key.vl, vipLevel), (Key.bt, bindingToken));

    public void LogThankYouGift(int index, string? bindingToken) =>
        LogChange(Kind.ClaimGrateful, (Key.id, index), (Key.bt, bindingToken));

    public void LogChestOpened(ChestType chest, ChestOpening opening, string? bindingToken) =>
        LogChange(Kind.OpenChest, (Key.ct, chest), (Key.sr, opening), (Key.bt, bindingToken));

    public void LogChestPurchase(ChestType chest, string? bindingToken) =>
        LogChange(Kind.BuyChest, (Key.ct, chest), (Key.bt, bindingToken));

    public void LogWheelSpin(int wheel, string? bindingToken) =>
        LogChange(Kind.Spin, (Key.ti, wheel), (Key.bt, bindingToken));

    public void LogResultWheelSpin(int wheel, int slot, string? bindingToken) =>
        LogChange(Kind.SpinEndGame, (Key.st, wheel), (Key.ri, slot), (Key.bt, bindingToken));

    public void LogWheelProgressReward(int fullBars, string? bindingToken) =>
        LogChange(Kind.CollectRewardProgress, (Key.ti, fullBars), (Key.bt, bindingToken));

    public void LogTalentCardPurchase(int currency, int level, string? card, string? bindingToken) =>
        LogChange(Kind.BuyCard, (Key.ta, currency), (Key.ti, level), (Key.id, card), (Key.bt, bindingToken));

    public void LogMatrixTurns(int matrix, int turns, string? bindingToken) =>
        LogChange(Kind.RunMatrix, (Key.ti, matrix), (Key.ct, turns), (Key.bt, bindingToken));

    public void LogMatrixPurchase(int pack, string? bindingToken) =>
        LogChange(Kind.BuyMatrixEndGame, (Key.ti, pack), (Key.bt, bindingToken));

    public void LogItemExchange(CrystalTradeKind item, int price, string? bindingToken) =>
        LogChange(Kind.ExchangeItem, (Key.ti, item), (Key.ca, price), (Key.bt, bindingToken));

    public void LogClanPackPurchase(int pack, int currency, string? bindingToken) =>
        LogChange(Kind.BuyClanPackage, (Key.pi, pack), (Key.tm, currency), (Key.bt, bindingToken));

    public void LogClanItemPurchase(ClanMarketItem item, string? bindingToken) =>
        LogChange(Kind.BuyClanItem, (Key.id, item), (Key.bt, bindingToken));

    public void LogClanReward(int reward, string? bindingToken) =>
        LogChange(Kind.ClaimClanReward, (Key.ti, reward), (Key.bt, bindingToken));

    public void LogClanAidReceived(ClanAidType item, string? bindingToken) =>
        LogChange(Kind.AddItemClanAid, (Key.at, item), (Key.bt, bindingToken));

    public void LogClanAidGiven(ClanAidType item, string? bindingToken) =>
        LogChange(Kind.MinusItemClanAid, (Key.at, item), (Key.bt, bindingToken));
}
