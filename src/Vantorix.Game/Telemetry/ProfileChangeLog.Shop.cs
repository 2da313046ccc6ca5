namespace Vantorix.Game;

// Messages of the profile log about the shop: purchases and free gifts.
public partial class ProfileChangeLog
{
    /// <summary>Logs the purchase, and what it unlocks, such as a ship or the battle pass.</summary>
    public void LogPurchaseAndUnlocks(Product product, string transaction)
    {
        LogProductPurchase(
            new StorePurchase(product.Id, transaction),
            product.Dollars,
            VipStatus.Level,
            product.Pack,
            product.Kind
        );
        foreach (int ship in product.Contents.Items.Select(static item => item.UnlockedShip).OfType<int>())
            LogShipPurchase(ship, product.Id, transaction);
        switch (product.Kind)
        {
            case PurchaseCategory.BattlePass:
                LogBattlePassUnlocked(transaction);
                break;
            case PurchaseCategory.Subscription:
                LogOneTimeSubscriptionReward(product.Id, transaction);
                break;
            case PurchaseCategory.ZorvaneShop:
                LogZorvaneShopPurchase(product.Pack, transaction);
                break;
        }
    }

    public void LogFreeShopGift(FreeRewardPlace place, RewardList rewards)
    {
        RewardAmounts amounts = new();
        for (int i = 0; i < rewards.Ids.Count; i++)
            amounts.Add(rewards.Ids[i], rewards.Amounts[i]);
        if (place == FreeRewardPlace.ZorvaneShop)
            LogShopGift(pack: 0, [.. rewards.Ids], rewards.BindingToken, amounts);
        else if (place is >= FreeRewardPlace.DailyGoldCrystal and <= FreeRewardPlace.DailyMythicalChest)
            LogDailyShopGift(place - FreeRewardPlace.DailyGoldCrystal, claims: 1, rewards.BindingToken, amounts);
        else
            LogSecondShopGift(rewards.BindingToken);
    }
}
