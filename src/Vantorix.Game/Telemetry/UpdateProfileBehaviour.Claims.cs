/*
 * Records claimed rewards, event exchanges, spins, chests and clan purchases, each through one
 * Queue call. Most values come straight from the caller, but some methods add a fixed event name,
 * the current event from GAMESTATE or the day from TrustedTime. Several actions send the same keys
 * and are told apart by message id, and in one case two actions share the id and differ by event
 * name. Before changing an id, a key or an event constant, compare the neighbouring methods that
 * use it.
 */
using K = Vantorix.Game.UpdateProfileKey;
using M = Vantorix.Game.UpdateProfileMessageId;

namespace Vantorix.Game;

// Messages of the profile log about claims, events and exchanges.
public partial class UpdateProfileBehaviour
{
    /// <summary>
    /// K.clt is the constant 1 in this message, whatever the achievement or level.
    /// </summary>
    public void OnClaimAchievement(string? achievementId, int level, string? bindingToken) =>
        Queue(M.ClaimAchievement, (K.ac, achievementId), (K.lv, level), (K.bt, bindingToken), (K.clt, 1));

    /// <summary>
    /// K.vl holds the claimed value here and the VIP level in OnClaimVip.
    /// </summary>
    public void OnClaimBattlePass(int season, int value, int battlePass, string? bindingToken) =>
        Queue(M.ClaimBattlePass, (K.sn, season), (K.vl, value), (K.bp, battlePass), (K.bt, bindingToken));

    /// <summary>
    /// Has the same pairs as OnClaimDailyTask, so quest 3 and task 3 differ only in their message
    /// ids.
    /// </summary>
    public void OnClaimDailyQuest(int questId, string? bindingToken) =>
        Queue(M.ClaimDailyQuest, (K.qi, questId), (K.bt, bindingToken));

    public void OnClaimDailyTask(int questId, string? bindingToken) =>
        Queue(M.ClaimDailyTask, (K.qi, questId), (K.bt, bindingToken));

    /// <summary>
    /// K.da takes the text des here, a date in the battle messages and an index in
    /// OnClaimDailyGift. K.db is a bool here but a boss difficulty in OnCampaignEndGame.
    /// </summary>
    public void OnClaimWeeklyQuest(string? des, int index, bool isDouble, string? bindingToken) =>
        Queue(M.ClaimWeekyQuest, (K.da, des), (K.qi, index), (K.db, isDouble), (K.bt, bindingToken));

    /// <summary>
    /// The id goes under K.qi, as in the other quest messages, and type goes under K.ti. Both
    /// parameters are ints, so their order at the call matters.
    /// </summary>
    public void OnClaimOnlineQuest(int type, int id, string? bindingToken) =>
        Queue(M.ClaimOnlineQuest, (K.qi, id), (K.bt, bindingToken), (K.ti, type));

    public void OnClaimZorvaneMission(int index, string? bindingToken) =>
        Queue(M.ClaimZorvaneMission, (K.id, index), (K.bt, bindingToken));

    /// <summary>
    /// This and the next four quest methods queue an index under K.qi. The index has meaning only
    /// within its own message id, because index 0 can occur in each of them.
    /// </summary>
    public void OnClaimAnniversaryPurchaseQuest(int index, string? bindingToken) =>
        Queue(M.ClaimAnniversaryPurchaseQuest, (K.qi, index), (K.bt, bindingToken));

    public void OnClaimSpendCrystalQuest(int index, string? bindingToken) =>
        Queue(M.ClaimSpendCrystalQuest, (K.qi, index), (K.bt, bindingToken));

    public void OnClaimConsumeEnergyQuest(int index, string? bindingToken) =>
        Queue(M.ClaimConsumeEnergyQuest, (K.qi, index), (K.bt, bindingToken));

    public void OnClaimClearedCampaignQuest(int index, string? bindingToken) =>
        Queue(M.ClaimClearedCampaignQuest, (K.qi, index), (K.bt, bindingToken));

    public void OnClaimMaxVideo(int index, string? bindingToken) =>
        Queue(M.ClaimMaxVideo, (K.qi, index), (K.bt, bindingToken));

    public void OnClaimComeback(int comebackType, string? bindingToken) =>
        Queue(M.ClaimComeback, (K.ct, comebackType), (K.bt, bindingToken));

    /// <summary>
    /// The event name is read from GAMESTATE at the time of the call, as in OnExchangeEvent. A
    /// claim for an event that is ending has to be logged before nameEvent is replaced.
    /// </summary>
    public void OnClaimEvent(int rank, string? bindingToken) =>
        Queue(M.ClaimEvent, (K.en, GAMESTATE.nameEvent), (K.rk, rank), (K.bt, bindingToken));

    public void OnExchangeEvent(int indexItem, string? bindingToken) =>
        Queue(M.ClaimEventNormal, (K.en, GAMESTATE.nameEvent), (K.id, indexItem), (K.bt, bindingToken));

    /// <summary>
    /// The caller names the event here, so the message does not depend on the current nameEvent.
    /// </summary>
    public void OnExchangeMiniEvent(string eventName, int indexItem, string? bindingToken) =>
        Queue(M.ClaimMiniEventNormal, (K.en, eventName), (K.id, indexItem), (K.bt, bindingToken));

    /// <summary>
    /// Shares ClaimMiniEvent with OnClaimEasterHoliday, so only the event name under K.en separates
    /// the two. That name is a constant from SaveKeys, and changing it would also change what is
    /// logged.
    /// </summary>
    public void OnExchangeEventStone(int indexItem, string? bindingToken) =>
        Queue(M.ClaimMiniEvent, (K.en, SaveKeys.EVENT_STONE_PILOT), (K.id, indexItem), (K.bt, bindingToken));

    public void OnClaimEasterHoliday(int indexItem, string? bindingToken) =>
        Queue(M.ClaimMiniEvent, (K.en, "EVE1_2023_T4"), (K.id, indexItem), (K.bt, bindingToken));

    public void OnExchangeEventPvp(int indexItem, string? bindingToken) =>
        Queue(M.ClaimMiniEventPvp, (K.en, SaveKeys.EVENT_PVP_PILOT), (K.id, indexItem), (K.bt, bindingToken));

    public void OnExchangeEventBoss(int indexItem, string? bindingToken) =>
        Queue(M.ClaimMiniEventBoss, (K.en, SaveKeys.EVENT_BOSS_PILOT), (K.id, indexItem), (K.bt, bindingToken));

    /// <summary>
    /// Uses the same event name as OnExchangeEventBoss, but has its own message id and puts the
    /// index under K.ti instead of K.id.
    /// </summary>
    public void OnBuyHunterShop(int index, string? bindingToken) =>
        Queue(M.BuyHunterShop, (K.en, SaveKeys.EVENT_BOSS_PILOT), (K.ti, index), (K.bt, bindingToken));

    public void OnClaimBigEventMatrix(int slotIndex, string? bindingToken) =>
        Queue(M.ClaimBigEventMatrix, (K.en, SaveKeys.BIG_EVENT_MATRIX), (K.id, slotIndex), (K.bt, bindingToken));

    /// <summary>
    /// Sends the same event name and keys as OnClaimBigEventMatrix. K.id is a stage here and a slot
    /// there, which only the message id reveals.
    /// </summary>
    public void OnClaimEventMatrixStage(int stage, string? bindingToken) =>
        Queue(M.ClaimEventMatrixStage, (K.en, SaveKeys.BIG_EVENT_MATRIX), (K.id, stage), (K.bt, bindingToken));

    public void OnBuyLiveOps(string? reference, int index, string? bindingToken) =>
        Queue(M.BuyLiveOps, (K.rt, reference), (K.id, index), (K.bt, bindingToken));

    /// <summary>
    /// Besides the gift index, the day of the year is taken from TrustedTime rather than from the
    /// caller. It runs from 1 to 366, so 1 February gives 32, and it holds no year, so the same
    /// number returns each year. K.dy in OnUnixEndGame is a count of days played instead.
    /// </summary>
    public void OnClaimDailyGift(int dateIndex, string? bindingToken) =>
        Queue(M.ClaimDailyGift, (K.da, dateIndex), (K.bt, bindingToken), (K.dy, TrustedTime.Instance.Now.DayOfYear));

    public void OnClaimFrozenGift(string? bindingToken) => Queue(M.ClaimFrozenGift, (K.bt, bindingToken));

    public void OnClaimGiftCode(string? code, string? bindingToken) =>
        Queue(M.UseGiftCode, (K.id, code), (K.bt, bindingToken));

    /// <summary>
    /// The code goes under K.cd, whereas OnClaimGiftCode sends its code under K.id.
    /// </summary>
    public void OnClaimDeepLink(string? code, string? bindingToken) =>
        Queue(M.ClaimDeepLink, (K.cd, code), (K.bt, bindingToken));

    public void OnClaimAwardFromMail(string? inboxId, string? bindingToken) =>
        Queue(M.ClaimMail, (K.id, inboxId), (K.bt, bindingToken));

    public void OnClaimInviteFriend(int type, string? bindingToken) =>
        Queue(M.ClaimInviteFriends, (K.ti, type), (K.bt, bindingToken));

    public void OnFirstLoginFB(string? bindingToken) => Queue(M.FirstLoginFB, (K.bt, bindingToken));

    public void OnClaimVip(int vipLevel, string? bindingToken) =>
        Queue(M.ClaimVip, (K.vl, vipLevel), (K.bt, bindingToken));

    public void OnClaimGrateful(int index, string? bindingToken) =>
        Queue(M.ClaimGrateful, (K.id, index), (K.bt, bindingToken));

    /// <summary>
    /// K.ct holds the chest type here and in OnBuyChest, but the turn in OnRunMatrix and the
    /// comeback type in OnClaimComeback.
    /// </summary>
    public void OnOpenChest(TypeChest stoneType, TypeOpenChest openType, string? bindingToken) =>
        Queue(M.OpenChest, (K.ct, stoneType), (K.sr, openType), (K.bt, bindingToken));

    public void OnBuyChest(TypeChest stoneType, string? bindingToken) =>
        Queue(M.BuyChest, (K.ct, stoneType), (K.bt, bindingToken));

    public void OnSpin(int type, string? bindingToken) => Queue(M.Spin, (K.ti, type), (K.bt, bindingToken));

    public void OnSpinEndGame(int spinType, int rollIndex, string? bindingToken) =>
        Queue(M.SpinEndGame, (K.st, spinType), (K.ri, rollIndex), (K.bt, bindingToken));

    public void OnCollectRewardProgress(int typeSpin, int type, string? bindingToken) =>
        Queue(M.CollectRewardProgress, (K.ti, type), (K.bt, bindingToken));

    /// <summary>
    /// Two ints describe the purchase: typeBuy goes under K.ta and type under K.ti. The index is a
    /// text and may be null.
    /// </summary>
    public void OnBuyCard(int typeBuy, int type, string? index, string? bindingToken) =>
        Queue(M.BuyCard, (K.ta, typeBuy), (K.ti, type), (K.id, index), (K.bt, bindingToken));

    public void OnRunMatrix(int type, int turn, string? bindingToken) =>
        Queue(M.RunMatrix, (K.ti, type), (K.ct, turn), (K.bt, bindingToken));

    public void OnBuyMatrix(int typeBuy, string? bindingToken) =>
        Queue(M.BuyMatrixEndGame, (K.ti, typeBuy), (K.bt, bindingToken));

    public void OnExchangeItem(TypeExchange type, int valueBuy, string? bindingToken) =>
        Queue(M.ExchangeItem, (K.ti, type), (K.ca, valueBuy), (K.bt, bindingToken));

    /// <summary>
    /// K.pi is the item type here, while the survival messages use it for the PvP type.
    /// </summary>
    public void OnBuyClanPackage(int typeItem, int typeMoney, string? bindingToken) =>
        Queue(M.BuyClanPackage, (K.pi, typeItem), (K.tm, typeMoney), (K.bt, bindingToken));

    public void OnBuyClanItem(ClanMarket index, string? bindingToken) =>
        Queue(M.BuyClanItem, (K.id, index), (K.bt, bindingToken));

    public void OnClaimClanReward(int packId, string? bindingToken) =>
        Queue(M.ClaimClanReward, (K.ti, packId), (K.bt, bindingToken));

    /// <summary>
    /// No quantity is sent, and the direction lies in the message id alone: OnMinusItemClanAid
    /// queues the same pairs for a removal.
    /// </summary>
    public void OnAddItemClanAid(ClanAidType type, string? bindingToken) =>
        Queue(M.AddItemClanAid, (K.at, type), (K.bt, bindingToken));

    public void OnMinusItemClanAid(ClanAidType type, string? bindingToken) =>
        Queue(M.MinusItemClanAid, (K.at, type), (K.bt, bindingToken));
}
