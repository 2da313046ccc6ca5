namespace Vantorix.Game;

// What features report about claims, events and exchanges.
public partial class UpdateProfileBehaviour
{
    public void OnClaimAchievement(string? achievementId, int level, string? bindingToken) { }
    public void OnClaimBattlePass(int season, int value, int battlePass, string? bindingToken) { }
    public void OnClaimDailyQuest(int questId, string? bindingToken) { }
    public void OnClaimDailyTask(int questId, string? bindingToken) { }
    public void OnClaimWeekyQuest(string? des, int index, bool isDouble, string? bindingToken) { }
    public void OnClaimOnlineQuest(int type, int id, string? bindingToken) { }
    public void OnClaimZorvaneMission(int index, string? bindingToken) { }
    public void OnClaimAniversaryPurchaseQuest(int index, string? bindingToken) { }
    public void OnClaimSpendCrystalQuest(int index, string? bindingToken) { }
    public void OnClaimConsumeEnergyQuest(int index, string? bindingToken) { }
    public void OnClaimClearedCampaignQuest(int index, string? bindingToken) { }
    public void OnClaimMaxVideo(int index, string? bindingToken) { }
    public void OnClaimComeback(int comebackType, string? bindingToken) { }
    public void OnClaimEvent(int rank, string? bindingToken) { }
    public void OnExchangeEvent(int indexItem, string? bindingToken) { }
    public void OnExchangeMiniEvent(int indexItem, string? bindingToken) { }
    public void OnExchangeEventStone(int indexItem, string? bindingToken) { }
    public void OnClaimEasterHoliday(int indexItem, string? bindingToken) { }
    public void OnExchangeEventPvp(int indexItem, string? bindingToken) { }
    public void OnExchangeEventBoss(int indexItem, string? bindingToken) { }
    public void OnBuyHunterShop(int index, string? bindingToken) { }
    public void OnClaimBigEventMatrix(int slotIndex, string? bindingToken) { }
    public void OnClaimEventMatrixStage(int stage, string? bindingToken) { }
    public void OnBuyLiveOps(string? reference, int index, string? bindingToken) { }
    public void OnClaimDailyGift(int dateIndex, string? bindingToken) { }
    public void OnClaimFrozenGift(string? bindingToken) { }
    public void OnClaimGiftCode(string? code, string? bindingToken) { }
    public void OnClaimDeepLink(string? code, string? bindingToken) { }
    public void OnClaimAwardFromMail(string? inboxId, string? bindingToken) { }
    public void OnClaimInviteFriend(int type, string? bindingToken) { }
    public void OnFirstLoginFB(string? bindingToken) { }
    public void OnClaimVip(int vipLevel, string? bindingToken) { }
    public void OnClaimGrateful(int index, string? bindingToken) { }
    public void OnOpenChest(TypeChest stoneType, TypeOpenChest openType, string? bindingToken) { }
    public void OnOpenChest(TypeChest stoneType, int slotIndex, int randomIndex, bool isFixed, int[] randomValuesUsed, string? bindingToken) { }
    public void OnBuyChest(TypeChest stoneType, string? bindingToken) { }
    public void OnSpin(int type, string? bindingToken) { }
    public void OnSpinEndGame(int spinType, int rollIndex, string? bindingToken) { }
    public void OnCollectRewardProgress(int typeSpin, int type, string? bindingToken) { }
    public void OnBuyCard(int typeBuy, int type, string? index, string? bindingToken) { }
    public void OnRunMatrix(int type, int turn, string? bindingToken) { }
    public void OnBuyMatrix(int typeBuy, string? bindingToken) { }
    public void OnExchangeItem(TypeExchange type, int valueBuy, string? bindingToken) { }
    public void OnBuyClanPackage(int typeItem, int typeMoney, string? bindingToken) { }
    public void OnBuyClanItem(ClanMarket index, string? bindingToken) { }
    public void OnClaimClanReward(int packId, string? bindingToken) { }
    public void OnAddItemClanAid(ClanAidType type, string? bindingToken) { }
    public void OnMinusItemClanAid(ClanAidType type, string? bindingToken) { }
}
