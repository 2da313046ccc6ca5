namespace Vantorix.Game;

// Messages of the profile log about the shop: purchases and free gifts.
public partial class UpdateProfileBehaviour
{
    /// <summary>Logs the purchase, and what it unlocks, such as a ship or the battle pass.</summary>
    public void OnPurchased(Product product, string transaction)
    {
        OnIapDone(
            new StoreProduct(product.Id, transaction),
            product.Dollars,
            ItemManager.vip,
            product.Pack,
            product.Kind
        );
        foreach (int ship in product.Goods.Goods.Select(static good => good.Ship).OfType<int>())
            OnUnlockShipIap((ShipType)ship, product.Id, transaction);
        switch (product.Kind)
        {
            case IapStatus.BattlePass:
                OnUnlockBattlePass(transaction);
                break;
            case IapStatus.Subscription:
                OnClaimOneTimeSubscription(product.Id, transaction);
                break;
            case IapStatus.ZorvaneShop:
                OnBuyZorvaneShop(product.Pack, transaction);
                break;
        }
    }

    /// <summary>Logs a gift from the shop that was paid for with a video.</summary>
    public void OnWatchedInShop(PlacementName place, RewardList rewards)
    {
        UPB_ResourcePack goods = new();
        for (int i = 0; i < rewards.Ids.Count; i++)
            goods.Add(rewards.Ids[i], rewards.Amounts[i]);
        if (place == PlacementName.ZorvaneShop)
            OnWatchVideoInShop(0, [.. rewards.Ids], rewards.BindingToken, goods);
        else if (place is >= PlacementName.DailyGoldCrystal and <= PlacementName.DailyMythicalChest)
            OnVideoRecord(place - PlacementName.DailyGoldCrystal, 1, rewards.BindingToken, goods);
        else
            OnWatchVideoInShop2(rewards.BindingToken);
    }
}
