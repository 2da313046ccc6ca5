namespace Vantorix.Game;

/// <summary>The result of a purchase. The transaction id links everything that it has changed.</summary>
public sealed record PurchaseCallBack(bool success, int vipPoint = 0, string? transactionId = null)
{
    public bool cancel => !success;
}

/// <summary>
/// Buys products: the store's card asks the player, who pays with play money, receives the goods and gains VIP points.
/// It all happens in one frame, so that the save contains either the whole purchase or nothing of it.
/// </summary>
public static partial class InAppManager
{
    public static string GetPrice(string sku) => GetProduct(sku).PriceText;

    /// <summary>
    /// Opens the store's card for a product. <paramref name="done"/> runs once, after the goods were granted or the
    /// player has declined, and only has to update its screen. The meaning of <paramref name="extra"/> depends on the
    /// kind of product.
    /// </summary>
    public static void Buy(string sku, Action<PurchaseCallBack>? done = null, int extra = 0)
    {
        if (UIStoreCard.hasInstance)
            return;
        Product product = GetProduct(sku);
        UIStoreCard.Instance.Show(
            product,
            () => PayAndNotify(product, extra, done),
            () => done?.Invoke(new PurchaseCallBack(false))
        );
    }

    /// <summary>
    /// Announces a new VIP level last, so that it appears on top of whatever <paramref name="done"/> opens.
    /// </summary>
    static void PayAndNotify(Product product, int extra, Action<PurchaseCallBack>? done)
    {
        int previousVip = ItemManager.vip;
        bool hasEventEnded = HasEventEnded(product);
        if (hasEventEnded)
            ToastManager.instance.Show(Localize("event_over"));
        // Do not move the payment into the call below: without a callback it would be skipped.
        PurchaseCallBack result = hasEventEnded ? new PurchaseCallBack(false) : Pay(product, extra);
        done?.Invoke(result);
        if (ItemManager.vip > previousVip)
            DialogGetVipPoint.Show(ItemManager.vip);
    }

    /// <summary>
    /// Returns whether the product only matters in an event, which may have ended while the card was open.
    /// </summary>
    static bool HasEventEnded(Product product) =>
        product.Kind switch
        {
            IapStatus.PvPEvent => MiniEvents.Find(MiniEvent.PVP_CHAMPION) == null,
            IapStatus.ConsumeEnergy => MiniEvents.Find(MiniEvent.CONSUME_ENERGY) == null,
            IapStatus.Event => TimeEvent.status != TimeEvent.Running,
            IapStatus.UniverseX => UniverseXManager.IsSeasonOver,
            _ => TimeEvent.status == TimeEvent.None
                && product.Goods.Goods is [{ Name: nameof(TypeRewardAll.COIN_EVENT) }],
        };

    public static Product GetProduct(string sku) =>
        ProductCatalog.Find(sku) ?? throw new KeyNotFoundException($"There is no product \"{sku}\" in Products.txt.");

    /// <summary>Buys a product without asking.</summary>
    public static PurchaseCallBack Pay(Product product, int extra = 0)
    {
        if (ShopShelves.IsOwned(product) || !PlayMoney.TryPay(product.Price))
            return new PurchaseCallBack(false);
        string transaction = MGUtils.NewId_FromRandomLong();
        RewardList rewards = OwedGoods.GrantOrOwe(product.Goods.Goods, transaction);
        PurchaseSteps.Run(product, extra, rewards);
        Count(product, transaction);
        rewards.Show(TypeRewardAll.VIP_POINT, product.Dollars);
        MGEncryptedData.Save(false);
        SyncGameManager.SaveBatchData(true, true, SendSaveReason.UnlockShipIap);
        UIRewardAll.instance.Show(rewards);
        ShowProductName(product);
        return new PurchaseCallBack(true, product.Dollars, transaction);
    }

    /// <summary>Shows the name of a product without goods above the reward list, which has no icon for it.</summary>
    static void ShowProductName(Product product)
    {
        if (product.Goods is { Goods.Count: 0 } pack)
            UIRewardAll.instance.SetHeader(
                pack.Title,
                product.Kind == IapStatus.Subscription
                    ? Localize("sub_days_left", ClientSubscriptionManager.DaysLeft((SubscriptionState)product.Pack))
                    : ""
            );
    }

    static void Count(Product product, string transaction)
    {
        bool isFirst = DecodeData.Get(SaveKeys.FIRST_BUY_INAPP) == 0;
        if (isFirst)
            DecodeData.Set(SaveKeys.FIRST_BUY_INAPP, 1);
        int previousVip = ItemManager.vip;
        ItemManager.AddVipPoints(product.Dollars);
        if (ItemManager.vip != previousVip)
            AnalyticsManager.Instance.VipReached(ItemManager.vip);
        SpendingGoals.Anniversary.Count(product.Dollars);
        NewQuestManager.instance?.AddDailyQuestProgress(NewQuestManager.Buy, 1);
        AnalyticsManager.Instance.Purchased(product, isFirst);
        KorvoAnalyticManager.Instance.LTVReport(ActivityType.IAP, null, product.Dollars, "USD");
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnPurchased(product, transaction);
    }

    public static void UnlockShip(int ship)
    {
        Ships.Own(ship);
        SyncGameManager.SaveBatchData(true, false, SendSaveReason.UnlockShipIap);
    }
}
