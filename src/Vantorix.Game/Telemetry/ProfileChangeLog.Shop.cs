/*
 * Turns shop events into log entries by handing a kind and short-named details to LogChange. A
 * purchase can yield several: LogPurchaseAndUnlocks logs the product first, then any ships in it,
 * then an entry for some categories. The transaction is passed along to link them. Rentals and
 * gifts yield one entry per call, under a binding token that comes with the call.
 */
namespace Vantorix.Game;

// Purchases, subscriptions and free gifts.
public partial class ProfileChangeLog
{
    const string PurchaseKind = "IapDone";

    /// <summary>Logs the purchase, and what it unlocks, such as a ship or the battle pass.</summary>
    public void LogPurchaseAndUnlocks(Product product, string transaction)
    {
        LogProductPurchase(product, transaction);
        // Items without a ship have null here, which OfType drops: null, 4, null gives one entry,
        // for ship 4.
        foreach (int ship in product.Contents.Items.Select(static item => item.UnlockedShip).OfType<int>())
            LogShipPurchase(ship, product.Id, transaction);
        switch (product.Kind)
        {
            case PurchaseCategory.BattlePass:
                LogChange("UnlockBattlePass", ("sn", BattlePassManager.GetSeasonNumber()), ("bt", transaction));
                break;
            case PurchaseCategory.Subscription:
                LogChange("ClaimOneSubscription", ("sk", product.Id), ("bt", transaction));
                break;
            case PurchaseCategory.ZorvaneShop:
                LogChange("BuyZorvaneShop", ("ti", product.Pack), ("bt", transaction));
                break;
        }
    }

    void LogProductPurchase(Product product, string transaction)
    {
        // Each dollar brings one VIP point.
        int vipPoints = product.Dollars;
        // The VIP level is read at this moment, so it reflects the new points only if they were
        // credited before the call.
        LogChange(
            PurchaseKind,
            ("co", product.Pack),
            ("it", product.Kind),
            ("sk", product.Id),
            ("vp", vipPoints),
            ("vl", VipStatus.Level),
            ("tr", transaction),
            ("bt", transaction)
        );
    }

    public void LogDailySubscriptionReward(int kind, string? bindingToken) =>
        LogChange("ClaimSubscription", ("ti", kind), ("bt", bindingToken));

    public void LogShipRented(int seconds, string? bindingToken) =>
        LogChange("RentSpaceShip", ("rt", seconds), ("bt", bindingToken));

    /// <summary>Logs the gift for a player who cannot afford something.</summary>
    /// <param name="resource">0 for gold, 1 for crystals.</param>
    public void LogMissingResourceGift(int resource, string? bindingToken) =>
        LogChange("WatchNotEnoughCrystal", ("ti", resource), ("bt", bindingToken));

    public void LogFreeShopGift(FreeRewardPlace place, RewardList rewards)
    {
        // Ids and amounts are matched by position, and repeated ids are summed: ids 0, 1, 0 with
        // amounts 50, 2, 30 give 80 for id 0 and 2 for id 1.
        Dictionary<int, int> amountById = [];
        for (int i = 0; i < rewards.Ids.Count; i++)
        {
            int id = rewards.Ids[i];
            amountById[id] = amountById.GetValueOrDefault(id).AddSaturated(rewards.Amounts[i]);
        }
        string token = rewards.BindingToken;
        // The daily places are sent as their distance from DailyGoldCrystal, which itself gives 0,
        // so reordering the enum changes "vt". Places outside both branches send just the token,
        // without the rewards.
        if (place == FreeRewardPlace.ZorvaneShop)
            LogChange("WatchVideoInShop", ("pi", 0), ("it", rewards.Ids), ("bt", token), ("rp", amountById));
        else if (place is >= FreeRewardPlace.DailyGoldCrystal and <= FreeRewardPlace.DailyMythicalChest)
            LogChange(
                "VideoRecord",
                ("vt", place - FreeRewardPlace.DailyGoldCrystal),
                ("vw", 1),
                ("bt", token),
                ("rp", amountById)
            );
        else
            LogChange("WatchVideoInShop2", ("bt", token));
    }
}
