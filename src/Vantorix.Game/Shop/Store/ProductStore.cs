namespace Vantorix.Game;

/// <summary>The result of a purchase. The transaction id links everything that it has changed.</summary>
public sealed record PurchaseResult(bool Success, int VipPoints = 0, string? TransactionId = null)
{
    public bool IsCancelled => !Success;
}

/// <summary>
/// Sells products. After the player has confirmed, they pay with play money, receive the goods and gain VIP points. All
/// of this happens in one frame, so that the save contains either the whole purchase or nothing of it.
/// </summary>
public static partial class ProductStore
{
    public static string GetPriceText(string sku) => GetProduct(sku).PriceText;

    /// <summary>Asks the player to buy a product.</summary>
    /// <param name="done">
    /// Runs once, after the goods were granted or the player has declined. It only has to update its screen.
    /// </param>
    /// <param name="campaignPart">The part of the campaign that a campaign pass is for. 0 for other products.</param>
    public static void Buy(string sku, Action<PurchaseResult>? done = null, int campaignPart = 0)
    {
        if (StorePurchasePopup.HasInstance)
            return;
        Product product = GetProduct(sku);
        StorePurchasePopup.Instance.Show(
            product,
            () => FinishPurchase(product, campaignPart, done),
            () => done?.Invoke(new PurchaseResult(false))
        );
    }

    /// <summary>Sells the product to a player who has confirmed, unless it has become useless meanwhile.</summary>
    static void FinishPurchase(Product product, int campaignPart, Action<PurchaseResult>? done)
    {
        int previousVip = VipStatus.Level;
        PurchaseResult result = new(false);
        if (HasEventEnded(product))
            ToastManager.Instance.Show(Localize("event_over"));
        else
            result = PayAndGrant(product, campaignPart);
        done?.Invoke(result);
        // This comes last, so that it appears on top of whatever the callback opens.
        if (VipStatus.Level > previousVip)
            NewVipLevelPopup.Show(VipStatus.Level);
    }

    /// <summary>
    /// Returns whether the product only matters in an event, which may have ended while the card was open.
    /// </summary>
    static bool HasEventEnded(Product product) =>
        product.Kind switch
        {
            PurchaseCategory.PvPEvent => MiniEvents.FindRunning(MiniEvent.Matches) == null,
            PurchaseCategory.ConsumeEnergy => MiniEvents.FindRunning(MiniEvent.Energy) == null,
            PurchaseCategory.Event => BigEvent.Status != BigEventStatus.Running,
            PurchaseCategory.UniverseX => UniverseXSeason.IsOver,
            _ => BigEvent.Status == BigEventStatus.None
                && product.Contents.Items is [var item]
                && item.Is(RewardType.EventCoin),
        };

    public static Product GetProduct(string sku) =>
        ProductCatalog.Find(sku) ?? throw new KeyNotFoundException($"There is no product \"{sku}\" in Products.txt.");

    /// <summary>Charges the player and grants the goods. Fails if the player has too little money.</summary>
    public static PurchaseResult PayAndGrant(Product product, int campaignPart = 0)
    {
        if (ShopContents.IsOwned(product) || !PlayMoney.TryPay(product.PriceInCents))
            return new PurchaseResult(false);
        string transaction = BindingTokens.Create();
        RewardList rewards = OwedGoods.GrantOrOwe(product.Contents.Items, transaction);
        PurchaseEffects.Apply(product, campaignPart, rewards);
        RecordPurchase(product, transaction);
        rewards.AddGranted(RewardType.VipPoint, product.Dollars);
        SaveData.Save();
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.UnlockShipIap);
        RewardPopup.Instance.Show(rewards);
        ShowProductName(product);
        return new PurchaseResult(true, product.Dollars, transaction);
    }

    /// <summary>Shows the name of a product without goods above the reward list, which has no icon for it.</summary>
    static void ShowProductName(Product product)
    {
        if (product.Contents is { Items.Count: 0 } pack)
            RewardPopup.Instance.SetHeader(
                pack.Title,
                product.Kind == PurchaseCategory.Subscription
                    ? Localize("subscription_days_left", Subscriptions.GetDaysLeft((SubscriptionKind)product.Pack))
                    : ""
            );
    }

    static void RecordPurchase(Product product, string transaction)
    {
        bool isFirst = ProtectedData.Get(SaveKeys.FirstPurchaseState) == 0;
        if (isFirst)
            ProtectedData.Set(SaveKeys.FirstPurchaseState, 1);
        int previousVip = VipStatus.Level;
        VipStatus.AddPoints(product.Dollars);
        if (VipStatus.Level != previousVip)
            AnalyticsManager.Instance.Purchases.ReportVipLevelBought(VipStatus.Level);
        SpendingGoals.Anniversary.CountSpending(product.Dollars);
        QuestManager.Instance?.AddDailyQuestProgress(DailyQuest.Buy, 1);
        AnalyticsManager.Instance.Purchases.ReportPurchase(product, isFirst);
        PlayerReports.Instance.ReportPayment(RevenueType.Purchase, network: null, product.Dollars, "USD");
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogPurchaseAndUnlocks(product, transaction);
    }

    public static void UnlockShip(int ship)
    {
        Ships.Unlock(ship);
        ProgressSync.RequestSave(isUrgent: false, SaveUploadReason.UnlockShipIap);
    }
}
