/*
 * Takes reports about currencies, chests, ships, drones, cards and purchases without acting on
 * them. Balances, ownership and purchases are not changed here, since the bodies are empty; a
 * caller must do the real work itself and cannot rely on a report for it. No method returns a
 * value, so a caller learns nothing from the call either.
 */
namespace Vantorix.Game;

// What features report about the economy, progression and purchases.
public partial class AnalysticManager
{
    /// <summary>
    /// The method and its parameter type have the same name. In the signature the type is meant,
    /// but in an expression inside this class the bare name finds the method, so a member of the
    /// type needs a qualified name there. The same holds for SpendGold, CollectCrystal,
    /// SpendCrystal, CollectEnergy and CollectTicket.
    /// </summary>
    public void CollectGold(CollectGold channel, int amount, PVPType pvpType) { }
    public void LogEvent_EarnCurrency(string currency, int amount, PVPType pvpType) { }
    public void SpendGold(SpendGold channel, int amount) { }
    public void CollectCrystal(CollectCrystal channel, int amount, PVPType pvpType) { }
    public void SpendCrystal(SpendCrystal channel, int amount) { }
    public void LogEvent_SpendCurrency(string item, string currency, int amount) { }
    /// <summary>
    /// The amount comes first here, the reverse of CollectGold and CollectCrystal, and there is no
    /// PVPType.
    /// </summary>
    public void CollectEnergy(int amount, CollectEnergy source) { }
    public void CollectTicket(int count, CollectTicket where) { }
    public void Collect_Stone(int stone, CollectStone where) { }
    public void ChestNormalOpen() { }
    public void ChestEpicOpen() { }
    public void ChestMythicalOpen() { }
    public void CollectNormalChest(CollectChest where) { }
    public void CollectEpicChest(CollectChest where) { }
    public void CollectMythicalChest(CollectChest where) { }
    public void Spin(int slot) { }
    public void ClickSkipSpin() { }
    public void ClickDontShowAgain() { }
    public void UnlockCard(int type, string cardId) { }
    public void ShipBuy(int ship) { }
    public void ShipBuyNoCash(int ship) { }
    public void UpdateShipLimit(int ship, int level) { }
    public void UpdateShipPower(int ship, int level) { }
    public void BuySkin(int ship, int skin) { }
    public void BuyMiniShip(int drone, int currency, int level) { }
    /// <summary>
    /// Has times between drone and currency, which BuyMiniShip lacks. With ints throughout, only
    /// the number of arguments separates the two calls: three for buying, four for an update.
    /// </summary>
    public void UpdateMiniShip(int drone, int times, int currency, int level) { }
    public void Evolve_Success(int ship) { }
    /// <summary>
    /// Takes the stone, whereas Evolve_Success takes the ship; both are ints.
    /// </summary>
    public void Evolve_Fusion(int stone) { }
    public void ExpertRankShip(int ship, int rank) { }
    public void OwnedMatrixItem(string kind, string item) { }
    public void OpenMatrix(string kind) { }
    public void PopupMatrixEndgameShow(int position, TypeBuyMatrix pack) { }
    public void PopupMatrixEndgameBuy(int position, TypeBuyMatrix pack) { }
    public void PopupMatrixEndgameCancel(int position, TypeBuyMatrix pack) { }
    public void MiniEventDroneExchange(int item) { }
    public void VipGet(int level) { }
    public void VipPoint50() { }
    public void VipPoint100() { }
    public void IAP(string productId) { }
    public void NewInappSucess(string productId) { }
    /// <summary>
    /// Three ints follow the product id, so named arguments help to keep times, spend and notSpend
    /// apart.
    /// </summary>
    public void IapTimes(string productId, int times, int spend, int notSpend) { }
    public void FirstIap(string productId) { }
    public void NewFirstInapp(string productId) { }
    public void IapX2Gold(string productId) { }
    public void IapX2Crystal(string productId) { }
    public void BuyStonePackInappSuccess(string stone) { }
    public void BuyStarterPackSuccess() { }
    public void PopupShow(string productId) { }
    public void ClickBuyAfterShowPopup(string productId) { }
    public void LogEvent_PresentOffer(string category, string id, string name) { }
    public void BestSaleShow(BestSalePack pack, string kind) { }
    public void FailedReadDataBestSale() { }
    public void GratefulClaimSuccess(int stage, int gift) { }
    public void SetTotalGoldSpend(int amount) { }
    public void SetTotalCrystalSpend(int amount) { }
    public void SetUserValueIAP(int price) { }
    /// <summary>
    /// The campaign level is the one value handed over; gold, crystal and purchase values have
    /// setters of their own above.
    /// </summary>
    public void SendUserValues(int campaignLevel) { }
}
