/*
 * Turns each claim, purchase or exchange into a single LogChange call, made of a kind and short
 * keys with their values. The methods keep no state and check nothing, so the caller decides when
 * a claim counts and calls once for it. Arguments go in as given, except that the pass level is
 * shifted and the pass flags become 1 or 0. A key has a meaning only together with its kind: "ti"
 * holds a wheel in one entry and a friend step in another. The binding token goes under "bt" in
 * every entry, even when it is null.
 */
namespace Vantorix.Game;

// Rewards that the player claims, and what he buys or exchanges for them.
public partial class ProfileChangeLog
{
    // Names of events in the log.
    const string BossEventName = "EVB2_2023_T10";
    /// <summary>
    /// Written into entries as the value of "en", so another text here would make later entries
    /// name another event.
    /// </summary>
    const string StoneEventName = "EVS2_2023_T10";
    const string MatchEventName = "EVP2_2023_T9";
    const string GiftBoxEventName = "EVE1_2023_T4";

    // Quests

    public void LogAchievementReward(string? achievement, int step, string? bindingToken)
    {
        // The server does not show "clt", which is always 1.
        LogChange("ClaimAchievement", ("ac", achievement), ("lv", step), ("bt", bindingToken), ("clt", 1));
    }

    /// <param name="level">The level of the pass. The log counts it from 0.</param>
    /// <param name="isPassReward">Whether the reward is only for those who have bought the pass.</param>
    public void LogBattlePassReward(int season, int level, bool isPassReward, string? bindingToken) =>
        LogChange(
            "ClaimBattlePass",
            ("sn", season),
            ("vl", level - 1),
            ("bp", isPassReward ? 1 : 0),
            ("bt", bindingToken)
        );

    /// <summary>
    /// The task goes in unshifted: task 3 is logged as 3, whereas level 3 of the battle pass is
    /// logged as 2.
    /// </summary>
    public void LogDailyTaskReward(int task, string? bindingToken) =>
        LogChange("ClaimDailyTask", ("qi", task), ("bt", bindingToken));

    /// <summary>
    /// "da" is a fixed text here, not a day as in the daily gift entry. The doubling goes in as a
    /// bool, while the pass flags are turned into 1 or 0.
    /// </summary>
    public void LogHuntReward(int step, bool isDoubled, string? bindingToken) =>
        LogChange("ClaimWeekyQuest", ("da", "chooseLevel"), ("qi", step), ("db", isDoubled), ("bt", bindingToken));

    /// <inheritdoc cref="LogBattlePassReward"/>
    public void LogMissionTrackReward(bool isPassReward, int quest, string? bindingToken) =>
        LogChange("ClaimOnlineQuest", ("qi", quest), ("bt", bindingToken), ("ti", isPassReward ? 1 : 0));

    public void LogZorvaneMissionReward(int index, string? bindingToken) =>
        LogChange("ClaimZorvaneMission", ("id", index), ("bt", bindingToken));

    /// <summary>
    /// This claim and the three after it have the same shape, so the kind alone tells them apart:
    /// index 2 gives "qi" 2 in all four.
    /// </summary>
    public void LogAnniversaryPurchaseReward(int index, string? bindingToken) =>
        LogChange("ClaimAnniversaryPurchaseQuest", ("qi", index), ("bt", bindingToken));

    public void LogCrystalSpendingReward(int index, string? bindingToken) =>
        LogChange("ClaimSpendCrystalQuest", ("qi", index), ("bt", bindingToken));

    public void LogEnergySpendingReward(int index, string? bindingToken) =>
        LogChange("ClaimConsumeEnergyQuest", ("qi", index), ("bt", bindingToken));

    public void LogClearedCampaignReward(int index, string? bindingToken) =>
        LogChange("ClaimClearedCampaignQuest", ("qi", index), ("bt", bindingToken));

    // Events

    public void LogEventRankReward(int rank, string? bindingToken) =>
        LogChange("ClaimEvent", ("en", EventRuns.BigEventName), ("rk", rank), ("bt", bindingToken));

    /// <summary>
    /// Names the same event as the rank reward, but under its own kind and with the item in "id"
    /// instead of a rank in "rk".
    /// </summary>
    public void LogEventExchange(int item, string? bindingToken) =>
        LogChange("ClaimEventNormal", ("en", EventRuns.BigEventName), ("id", item), ("bt", bindingToken));

    /// <param name="slot">The place on the event's prize board.</param>
    public void LogEventBoardReward(int slot, string? bindingToken) =>
        LogChange("ClaimBigEventMatrix", ("en", SaveKeys.EventBoardTurns), ("id", slot), ("bt", bindingToken));

    /// <summary>
    /// Shares the event name and the key "id" with the board reward. Slot 3 and stage 3 therefore
    /// differ only by the kind.
    /// </summary>
    public void LogEventBoardStageReward(int stage, string? bindingToken) =>
        LogChange("ClaimEventMatrixStage", ("en", SaveKeys.EventBoardTurns), ("id", stage), ("bt", bindingToken));

    /// <summary>
    /// The caller supplies the event name here, while the three exchanges that follow take theirs
    /// from the constants above.
    /// </summary>
    public void LogMiniEventExchange(string eventName, int item, string? bindingToken) =>
        LogChange("ClaimMiniEventNormal", ("en", eventName), ("id", item), ("bt", bindingToken));

    /// <summary>
    /// The gift box reward uses this kind, too. Only "en" shows whether "id" is an item of this
    /// event or a stage of that one.
    /// </summary>
    public void LogStoneEventExchange(int item, string? bindingToken) =>
        LogChange("ClaimMiniEvent", ("en", StoneEventName), ("id", item), ("bt", bindingToken));

    public void LogMatchEventExchange(int item, string? bindingToken) =>
        LogChange("ClaimMiniEventPvp", ("en", MatchEventName), ("id", item), ("bt", bindingToken));

    public void LogBossEventExchange(int item, string? bindingToken) =>
        LogChange("ClaimMiniEventBoss", ("en", BossEventName), ("id", item), ("bt", bindingToken));

    /// <summary>
    /// Carries the same event name as the boss event exchange, but the item is under "ti" rather
    /// than "id".
    /// </summary>
    public void LogHunterShopPurchase(int item, string? bindingToken) =>
        LogChange("BuyHunterShop", ("en", BossEventName), ("ti", item), ("bt", bindingToken));

    public void LogGiftBoxReward(int stage, string? bindingToken) =>
        LogChange("ClaimMiniEvent", ("en", GiftBoxEventName), ("id", stage), ("bt", bindingToken));

    // Gifts

    public void LogDailyGift(int dayIndex, string? bindingToken) =>
        LogChange("ClaimDailyGift", ("da", dayIndex), ("bt", bindingToken), ("dy", TrustedTime.Instance.Now.DayOfYear));

    /// <summary>
    /// "ct" holds days here, but the chest in chest entries and the number of turns in matrix
    /// entries.
    /// </summary>
    public void LogComebackReward(int daysAway, string? bindingToken) =>
        LogChange("ClaimComeback", ("ct", daysAway), ("bt", bindingToken));

    public void LogLastFreeRewardGift(int index, string? bindingToken) =>
        LogChange("ClaimMaxVideo", ("qi", index), ("bt", bindingToken));

    /// <summary>
    /// Nothing but the token goes with the kind, so the entry says that a gift was claimed, not
    /// which one or what was in it.
    /// </summary>
    public void LogFrozenGift(string? bindingToken) => LogChange("ClaimFrozenGift", ("bt", bindingToken));

    public void LogGiftCode(string? code, string? bindingToken) =>
        LogChange("UseGiftCode", ("id", code), ("bt", bindingToken));

    /// <summary>
    /// The code is under "cd" here and under "id" for a typed gift code. Either may be null and is
    /// handed on without a check.
    /// </summary>
    public void LogGiftLink(string? code, string? bindingToken) =>
        LogChange("ClaimDeepLink", ("cd", code), ("bt", bindingToken));

    public void LogMailReward(string? mailId, string? bindingToken) =>
        LogChange("ClaimMail", ("id", mailId), ("bt", bindingToken));

    public void LogFriendReward(int step, string? bindingToken) =>
        LogChange("ClaimInviteFriends", ("ti", step), ("bt", bindingToken));

    public void LogFirstSocialSignIn(string? bindingToken) => LogChange("FirstLoginFB", ("bt", bindingToken));

    /// <summary>
    /// The battle pass uses "vl" for a level counted from 0, but this one is not shifted: VIP level
    /// 3 is logged as 3.
    /// </summary>
    public void LogVipReward(int vipLevel, string? bindingToken) =>
        LogChange("ClaimVip", ("vl", vipLevel), ("bt", bindingToken));

    public void LogThankYouGift(int index, string? bindingToken) =>
        LogChange("ClaimGrateful", ("id", index), ("bt", bindingToken));

    // Chests, wheels and the matrix

    public void LogChestOpened(ChestType chest, ChestOpening opening, string? bindingToken) =>
        LogChange("OpenChest", ("ct", chest), ("sr", opening), ("bt", bindingToken));

    /// <summary>
    /// Buying and opening are separate kinds with the chest under "ct" in both; only the opening
    /// adds "sr".
    /// </summary>
    public void LogChestPurchase(ChestType chest, string? bindingToken) =>
        LogChange("BuyChest", ("ct", chest), ("bt", bindingToken));

    public void LogWheelSpin(int wheel, string? bindingToken) => LogChange("Spin", ("ti", wheel), ("bt", bindingToken));

    /// <summary>
    /// The wheel is under "st" here, not "ti" as for an ordinary spin, and the slot is logged as
    /// well.
    /// </summary>
    public void LogResultWheelSpin(int wheel, int slot, string? bindingToken) =>
        LogChange("SpinEndGame", ("st", wheel), ("ri", slot), ("bt", bindingToken));

    public void LogWheelProgressReward(int fullBars, string? bindingToken) =>
        LogChange("CollectRewardProgress", ("ti", fullBars), ("bt", bindingToken));

    /// <summary>
    /// One entry covers a whole run: 10 turns of matrix 1 give "ti" 1 and "ct" 10, not ten entries.
    /// </summary>
    public void LogMatrixTurns(int matrix, int turns, string? bindingToken) =>
        LogChange("RunMatrix", ("ti", matrix), ("ct", turns), ("bt", bindingToken));

    public void LogMatrixPurchase(int pack, string? bindingToken) =>
        LogChange("BuyMatrixEndGame", ("ti", pack), ("bt", bindingToken));

    // Purchases with gold and crystals

    /// <param name="currency">0 for gold, 1 for crystals.</param>
    public void LogTalentCardPurchase(int currency, int level, string? card, string? bindingToken) =>
        LogChange("BuyCard", ("ta", currency), ("ti", level), ("id", card), ("bt", bindingToken));

    /// <summary>
    /// Holds the price but no currency, whereas the entries for talent cards and clan packs hold
    /// the currency but no price.
    /// </summary>
    public void LogItemExchange(CrystalTradeKind item, int price, string? bindingToken) =>
        LogChange("ExchangeItem", ("ti", item), ("ca", price), ("bt", bindingToken));

    public void LogWeeklySkinPurchase(string? product, int ship, string? bindingToken) =>
        LogChange("BuyLiveOps", ("rt", product), ("id", ship), ("bt", bindingToken));

    /// <param name="currency">0 for gold, 1 for crystals.</param>
    public void LogClanPackPurchase(int pack, int currency, string? bindingToken) =>
        LogChange("BuyClanPackage", ("pi", pack), ("tm", currency), ("bt", bindingToken));

    // Clans

    public void LogClanItemPurchase(ClanMarketItem item, string? bindingToken) =>
        LogChange("BuyClanItem", ("id", item), ("bt", bindingToken));

    public void LogClanReward(int reward, string? bindingToken) =>
        LogChange("ClaimClanReward", ("ti", reward), ("bt", bindingToken));

    /// <summary>
    /// Receiving and giving aid log the same keys, so the direction lies in the kind alone. Neither
    /// entry has an amount.
    /// </summary>
    public void LogClanAidReceived(ClanAidType item, string? bindingToken) =>
        LogChange("AddItemClanAid", ("at", item), ("bt", bindingToken));

    public void LogClanAidGiven(ClanAidType item, string? bindingToken) =>
        LogChange("MinusItemClanAid", ("at", item), ("bt", bindingToken));
}
