namespace Vantorix.Game;

/// <summary>
/// What a purchase does besides granting its goods, by kind of product. A feature that sells something other than goods
/// has its row here.
/// </summary>
static class PurchaseEffects
{
    const string DoubledGoldKey = "x2Inapp";

    /// <summary>
    /// The gold packs that the best sale can double once, by their amount of gold. The place in the list is part of the
    /// storage key.
    /// </summary>
    static readonly int[] DoubledGoldPacks = [4000, 400000, 13000, 30000, 70000, 200000];

    /// <param name="Extra">
    /// The number that was passed to <see cref="ProductStore.Buy"/>: which part of the campaign a pass is for. Other
    /// products do not use it.
    /// </param>
    /// <param name="Rewards">The rewards that will be shown.</param>
    sealed record Purchase(Product Product, int Extra, RewardList Rewards);

    static readonly Dictionary<PurchaseCategory, Action<Purchase>> EffectByCategory = new()
    {
        [PurchaseCategory.Sale] = static bought => ApplySalePack(bought.Product),
        [PurchaseCategory.BuyItem] = static bought => ApplyItemPack(bought.Product),
        [PurchaseCategory.StartPack] = static bought => StarterPack.MarkPackBought(bought.Product.Pack),
        [PurchaseCategory.PiggyBank] = static _ => PiggyBank.StartNextBank(),
        [PurchaseCategory.MonthlySale] = static bought => MonthlySale.CountPurchase(bought.Product.Pack),
        [PurchaseCategory.ZorvaneShop] = static bought => OfferCounters.SetZorvanePackBought(bought.Product.Pack, true),
        [PurchaseCategory.Subscription] = static bought =>
            Subscriptions.StartTerm((SubscriptionKind)bought.Product.Pack, bought.Rewards),
        [PurchaseCategory.BestSale] = static _ => OfferCounters.AddBestSalePurchasesToday(1),
        [PurchaseCategory.Event] = static _ => OfferCounters.SetEventSubscriptionOwned(true),
        [PurchaseCategory.PVPSale] = static bought => StartMatchBoosts(bought.Product.Pack),
        [PurchaseCategory.BattlePass] = static bought =>
            bought.Rewards.AppendAll(BattlePassManager.ActivateBoughtPass()),
        [PurchaseCategory.ZorvanePass] = static _ => MissionTrack.SetPassBought(true),
        [PurchaseCategory.BossPack] = static bought => BossOffer.MarkBought(bought.Product.Pack),
        [PurchaseCategory.ClearedCampaign] = static bought =>
            ProtectedData.Set(SaveKeys.ClearedCampaignTabBought + bought.Extra, 1),
        [PurchaseCategory.ConsumeEnergy] = static _ =>
            ProtectedData.Set(SaveKeys.EnergyGoalPassBought + EventRuns.GetMiniEventName(MiniEvent.ConsumeEnergy), 1),
        [PurchaseCategory.Clan] = GrantClanPass,
        [PurchaseCategory.UniverseX] = static bought => UniverseXManager.Instance.ApplyPurchase(bought.Product.Pack),
        [PurchaseCategory.SkipAds] = static _ => ProtectedData.Set(SaveKeys.AdRemovalBought, 1),
    };

    public static void Apply(Product product, int extra, RewardList rewards) =>
        EffectByCategory.GetValueOrDefault(product.Kind)?.Invoke(new Purchase(product, extra, rewards));

    /// <summary>The other clan pack contains nothing but goods.</summary>
    static void GrantClanPass(Purchase purchase)
    {
        if (purchase.Product.Id == ClanPass.Sku)
            ClanPass.AddPurchase(purchase.Rewards.BindingToken);
    }

    static void ApplySalePack(Product product)
    {
        SalePackType pack = (SalePackType)product.Pack;
        // The sale of the day can be bought once, on any screen.
        if (SaleOfTheDay.IsRunning && SaleOfTheDay.Sells(product.Pack))
            OfferCounters.AddSalePacksBoughtToday(1);
        if (pack == SalePackType.DoubledCrystals)
            SaleOfTheDay.AreCrystalsDoubled = true;
        OfferCounters.ResetSalePackShows(pack);
        OfferCounters.ResetSalePackSkips(pack);
    }

    /// <summary>Returns the pack's place in the list, from 1; 0 if it is never doubled.</summary>
    static int GetDoubledGoldNumber(int gold) => Array.IndexOf(DoubledGoldPacks, gold) + 1;

    /// <summary>Whether the next purchase of this pack is doubled.</summary>
    public static bool IsGoldDoubled(int gold) => SaveData.GetInt(DoubledGoldKey + GetDoubledGoldNumber(gold)) == 1;

    /// <summary>Doubles the next purchase of each gold pack.</summary>
    public static void EnableGoldDoubling()
    {
        for (int number = 1; number <= DoubledGoldPacks.Length; number++)
            SaveData.SetInt(DoubledGoldKey + number, 1);
    }

    static void ApplyItemPack(Product product)
    {
        const int RemoveAdsPack = 106;
        int doubledGoldNumber = GetDoubledGoldNumber(product.Pack);
        bool wasDoubledGold = product.Times > 1 && doubledGoldNumber > 0;
        if (wasDoubledGold)
            SaveData.SetInt(DoubledGoldKey + doubledGoldNumber, 0);
        switch (product.Pack)
        {
            case ShopContents.DoubleGoldPack:
                BattleGold.IsDoubled = true;
                break;
            case ShopContents.DailyGoldPack:
                OfferCounters.SetGoldPackBoughtToday(1);
                break;
            case RemoveAdsPack:
                SaveData.SetInt("RemoveAdsNew", 1);
                break;
        }
    }

    /// <summary>Lasts an hour. Pack 1 doubles what a win brings, 2 makes a defeat cost nothing, 3 does both.</summary>
    static void StartMatchBoosts(int pack)
    {
        DateTime end = TrustedTime.Instance.Now.AddHours(1);
        if (pack is 1 or 3)
        {
            Counters.WriteTimestamp(SaveKeys.DoubleWinsPackEnd, end);
            OfferCounters.SetDoubleWinPointsBought(1);
        }
        if (pack is 2 or 3)
        {
            Counters.WriteTimestamp(SaveKeys.NoLossesPackEnd, end);
            OfferCounters.SetLossProtectionBought(1);
        }
    }
}
