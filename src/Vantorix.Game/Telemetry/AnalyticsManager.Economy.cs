namespace Vantorix.Game;

// Analytics events about the economy, progression and purchases.
public partial class AnalyticsManager
{
    public void CollectGold(CollectGold channel, int amount, PVPType pvpType) =>
        Send("Earn_Gold", ("Chanel", channel), ("Value", amount), ("PVPType", pvpType));

    public void LogEvent_EarnCurrency(string currency, int amount, PVPType pvpType) =>
        Send("earn_virtual_currency", ("currency", currency), ("amount", amount), ("pvpType", pvpType));

    public void SpendGold(SpendGold channel, int amount) => Send("Spend_Gold", ("Chanel", channel), ("Value", amount));

    public void CollectCrystal(CollectCrystal channel, int amount, PVPType pvpType) =>
        Send("Earn_Crystal", ("Chanel", channel), ("Value", amount), ("PVPType", pvpType));

    public void LogEvent_SpendCurrency(string item, string currency, int amount) =>
        Send("spend_virtual_currency", ("item", item), ("currency", currency), ("amount", amount));

    public void CollectTicket(int count, CollectTicket where) =>
        Send("CollectTicket", ("Count", count), ("Where", where));

    public void Collect_Stone(int stone, CollectStone where) =>
        Send("CollectStone", ("typeStone", stone), ("where", where));

    public void ChestNormalOpen() => Send("Chest_Normal_Open");

    public void ChestEpicOpen() => Send("Chest_Epic_Open");

    public void ChestMythicalOpen() => Send("Chest_Mythical_Open");

    public void CollectNormalChest(CollectChest where) => Send("Chest_Normal_Collect", ("Where", where));

    public void CollectEpicChest(CollectChest where) => Send("Chest_Epic_Collect", ("Where", where));

    public void CollectMythicalChest(CollectChest where) => Send("Chest_Mythical_Collect", ("Where", where));

    public void Spin(int slot) => Send("Spin", ("Type", slot));

    public void ClickSkipSpin() => Send("ClickSkipSpinEndGame");

    public void ClickDontShowAgain() => Send("ClickDontShowAgainSpin");

    public void UnlockCard(int type, string cardId) => Send("Card_Unlock_" + cardId, ("type", type));

    public void UpdateShipLimit(int ship, int level) => Send("Ship_Update_Limit" + ship, ("Ship", level));

    public void UpdateShipPower(int ship, int level) => Send("Ship_Upgrade_Power" + ship, ("Ship", level));

    public void BuySkin(int ship, int skin) => Send("Ship_Skin_Buy" + ship, ("Type", skin));

    public void BuyMiniShip(int drone, int currency, int level) =>
        Send("BuyMiniShip", ("Type", drone), ("Currency", currency), ("Level", level));

    public void UpdateMiniShip(int drone, int times, int currency, int level) =>
        Send("UpgradeMiniShip", ("Type", drone), ("Times", times), ("Currency", currency), ("Level", level));

    public void Evolve_Success(int ship) => Send("EvolveSuccess", ("Ship", ship));

    public void Evolve_Fusion(int stone) => Send("EvolveFusion", ("Stone", stone));

    public void ExpertRankShip(int ship, int rank) => Send("ExpertRankShip", ("ship", ship), ("expertRank", rank));

    public void OwnedMatrixItem(string kind, string item) =>
        Send("OwnedMatrixItem", ("typeItem", kind), ("itemName", item));

    public void OpenMatrix(string kind) => Send("OpenMatrix", ("typeOpen", kind));

    public void PopupMatrixEndgameShow(int position, TypeBuyMatrix pack) =>
        Send("PopupMatrixEndgameShow", ("posShow", position), ("typePack", pack));

    public void PopupMatrixEndgameBuy(int position, TypeBuyMatrix pack) =>
        Send("PopupMatrixEndgameBuy", ("posShow", position), ("typePack", pack));

    public void PopupMatrixEndgameCancel(int position, TypeBuyMatrix pack) =>
        Send("PopupMatrixEndgameCancel", ("posShow", position), ("typePack", pack));

    public void MiniEventDroneExchange(int item) => Send("MiniEventDroneExchange", ("itemId", item));

    public void VipPoint50() => Send("VipPoint50");

    public void VipPoint100() => Send("VipPoint100");

    public void IAP(string productId) => Send("InappGame", ("sku", productId));

    public void IapTimes(string productId, int times) => Send("InappGameTimes", ("Sku", productId), ("Times", times));

    public void FirstIap(string productId) => Send("FirstIAP", ("SKU", productId));

    public void IapX2Gold(string productId) => Send("IapX2Gold", ("Sku", productId));

    public void IapX2Crystal(string productId) => Send("IapX2Crystal", ("Sku", productId));

    public void BuyStonePackInappSuccess(string stone) => Send("BuyStonePack", ("TypeStone", stone));

    public void BuyStarterPackSuccess() => Send("BuyStarterPackSuccess");

    public void PopupShow(string productId) => Send("PopupShow", ("Sku", productId));

    public void ClickBuyAfterShowPopup(string productId) => Send("ClickBuyAfterShowPopup", ("Sku", productId));

    public void LogEvent_PresentOffer(string category, string id, string name) =>
        Send("view_cart", ("category", category), ("id", id), ("name", name));

    public void BestSaleShow(BestSalePack pack, string kind) =>
        Send("BestSaleShow", ("packName", pack), ("type", kind));

    public void FailedReadDataBestSale() => Send("FailedReadDataBestSale");

    public void GratefulClaimSuccess(int stage, int gift) =>
        Send("GratefulClaimSuccess", ("Stage", stage), ("NumGift", gift));
}
