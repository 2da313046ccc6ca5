/*
 * Turns each gain, expense, chest, upgrade or offer into one RecordEvent call with a fixed set of
 * parameters. The methods hold no state and check nothing, so callers decide when something is
 * worth reporting and must avoid repeated calls. Some names are fixed, while others end in a ship
 * number or card id. Parameter keys differ in spelling and case between similar events, so they
 * cannot be copied from one method to another.
 */
namespace Vantorix.Game;

// Analytics events about the economy and progression. Their names stay as they are, even misspelt ones, because the
// server adds up the numbers by name.
public partial class AnalyticsManager
{
    // Gold and crystals.

    public void ReportGoldEarned(GoldSource source, int amount, MatchKind pvpType) =>
        RecordEvent("Earn_Gold", ("Chanel", source), ("Value", amount), ("PVPType", pvpType));

    /// <summary>
    /// All currencies share this event, and only the "currency" text separates them, so callers
    /// must spell each currency the same way every time.
    /// </summary>
    public void ReportCurrencyEarned(string currency, int amount, MatchKind pvpType) =>
        RecordEvent("earn_virtual_currency", ("currency", currency), ("amount", amount), ("pvpType", pvpType));

    /// <summary>
    /// Sends the amount just as it is given and adds nothing to the SpendingTotals that
    /// ReportFirstLevelWin reads.
    /// </summary>
    public void ReportGoldSpent(GoldUse use, int amount) =>
        RecordEvent("Spend_Gold", ("Chanel", use), ("Value", amount));

    public void ReportCurrencySpent(string item, string currency, int amount) =>
        RecordEvent("spend_virtual_currency", ("item", item), ("currency", currency), ("amount", amount));

    // Other items.

    public void ReportTicketsEarned(int count, DroneTicketSource source) =>
        RecordEvent("CollectTicket", ("Count", count), ("Where", source));

    /// <summary>
    /// The source key is "where" here but "Where" for tickets and chests.
    /// </summary>
    public void ReportStoneEarned(int stone, EvolveStoneSource source) =>
        RecordEvent("CollectStone", ("typeStone", stone), ("where", source));

    // Chests and the wheel.

    public void ReportNormalChestOpened() => RecordEvent("Chest_Normal_Open");

    /// <summary>
    /// The kind of chest is part of the event name and not a parameter, so another kind would need
    /// its own events for opening and collecting.
    /// </summary>
    public void ReportEpicChestOpened() => RecordEvent("Chest_Epic_Open");

    public void ReportMythicalChestOpened() => RecordEvent("Chest_Mythical_Open");

    public void ReportNormalChestEarned(ChestSource source) => RecordEvent("Chest_Normal_Collect", ("Where", source));

    public void ReportEpicChestEarned(ChestSource source) => RecordEvent("Chest_Epic_Collect", ("Where", source));

    public void ReportMythicalChestEarned(ChestSource source) =>
        RecordEvent("Chest_Mythical_Collect", ("Where", source));

    public void ReportWheelSpin(int slot) => RecordEvent("Spin", ("Type", slot));

    public void ReportWheelSkipped() => RecordEvent("ClickSkipSpinEndGame");

    public void ReportWheelHidden() => RecordEvent("ClickDontShowAgainSpin");

    // Ships, drones and talents.

    public void ReportTalentCardUnlocked(int level, string cardId) =>
        RecordEvent("Card_Unlock_" + cardId, ("type", level));

    /// <summary>
    /// The ship number goes into the name and the level into the parameter "Ship": ship 4 at level
    /// 20 sends "Ship_Update_Limit4" with Ship = 20. Both arguments are integers, so swapping them
    /// would still compile.
    /// </summary>
    public void ReportShipLimitUpgrade(int ship, int level) => RecordEvent("Ship_Update_Limit" + ship, ("Ship", level));

    public void ReportShipPowerUpgrade(int ship, int level) =>
        RecordEvent("Ship_Upgrade_Power" + ship, ("Ship", level));

    /// <summary>
    /// Skin 2 of ship 3 sends "Ship_Skin_Buy3" with Type = 2.
    /// </summary>
    public void ReportSkinPurchase(int ship, int skin) => RecordEvent("Ship_Skin_Buy" + ship, ("Type", skin));

    public void ReportDronePurchase(int drone, int currency, int level) =>
        RecordEvent("BuyMiniShip", ("Type", drone), ("Currency", currency), ("Level", level));

    /// <summary>
    /// Sends one event however large the number of times is. That number stands second, before the
    /// currency, so the argument order differs from ReportDronePurchase.
    /// </summary>
    public void ReportDroneUpgrade(int drone, int times, int currency, int level) =>
        RecordEvent("UpgradeMiniShip", ("Type", drone), ("Times", times), ("Currency", currency), ("Level", level));

    public void ReportShipEvolved(int ship) => RecordEvent("EvolveSuccess", ("Ship", ship));

    public void ReportStoneFusion(int stone) => RecordEvent("EvolveFusion", ("Stone", stone));

    public void ReportShipExpertRank(int ship, int rank) =>
        RecordEvent("ExpertRankShip", ("ship", ship), ("expertRank", rank));

    // The matrix.

    /// <param name="rank">The stored name of the item's <see cref="MatrixRank"/>.</param>
    public void ReportMatrixItemEarned(string rank, string item) =>
        RecordEvent("OwnedMatrixItem", ("typeItem", rank), ("itemName", item));

    public void ReportMatrixTurn(string kind) => RecordEvent("OpenMatrix", ("typeOpen", kind));

    /// <summary>
    /// Showing, buying and cancelling send the same two parameters, so the three events can be
    /// compared for one position and pack. A change to the keys has to be made in all three.
    /// </summary>
    public void ReportMatrixOfferShown(int position, MatrixPack pack) =>
        RecordEvent("PopupMatrixEndgameShow", ("posShow", position), ("typePack", pack));

    public void ReportMatrixOfferBought(int position, MatrixPack pack) =>
        RecordEvent("PopupMatrixEndgameBuy", ("posShow", position), ("typePack", pack));

    public void ReportMatrixOfferCancelled(int position, MatrixPack pack) =>
        RecordEvent("PopupMatrixEndgameCancel", ("posShow", position), ("typePack", pack));

    // Events, VIP levels and offers.

    public void ReportDroneEventExchange(int item) => RecordEvent("MiniEventDroneExchange", ("itemId", item));

    /// <summary>
    /// The threshold exists just in the event name. The caller must notice that the points were
    /// reached, here and in the next method.
    /// </summary>
    public void ReportFiftyVipPoints() => RecordEvent("VipPoint50");

    public void ReportHundredVipPoints() => RecordEvent("VipPoint100");

    public void ReportBestSaleShown(BestSalePack pack, string kind) =>
        RecordEvent("BestSaleShow", ("packName", pack), ("type", kind));

    public void ReportUnreadableBestSale() => RecordEvent("FailedReadDataBestSale");

    /// <summary>
    /// Stage and gift are both integers and are told apart by position alone.
    /// </summary>
    public void ReportThankYouGift(int stage, int gift) =>
        RecordEvent("GratefulClaimSuccess", ("Stage", stage), ("NumGift", gift));
}
