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

    /// <param name="CampaignPart">The part of the campaign that a campaign pass is for. 0 for other products.</param>
    /// <param name="Rewards">The rewards that will be shown.</param>
    sealed record Purchase(Product Product, int CampaignPart, RewardList Rewards);

    static readonly Dictionary<PurchaseCategory, Action<Purchase>> EffectByCategory = new()
    {
        [PurchaseCategory.Sale] = static bought => ApplySalePack(bought.Product),
        [PurchaseCategory.BuyItem] = static bought => ApplyItemPack(bought.Product),
        [PurchaseCategory.StartPack] = static bought => StarterPack.MarkPackBought(bought.Product.Pack),
        [PurchaseCategory.PiggyBank] = static _ => PiggyBank.StartNextBank(),
        [PurchaseCategory.MonthlySale] = static bought => MonthlySale.CountPurchase(bought.Product.Pack),
        [PurchaseCategory.ZorvaneShop] = static bought => ZorvaneShop.SetPackBought(bought.Product.Pack, true),
        [PurchaseCategory.Subscription] = static bought =>
            Subscriptions.StartTerm((SubscriptionKind)bought.Product.Pack, bought.Rewards),
        [PurchaseCategory.BestSale] = static _ => OfferCounters.AddBestSalePacksBoughtToday(1),
        [PurchaseCategory.Event] = static _ => OfferCounters.SetEventSubscriptionOwned(true),
        [PurchaseCategory.PVPSale] = static bought => StartMatchBoosts(bought.Product.Pack),
        [PurchaseCategory.BattlePass] = static bought =>
            bought.Rewards.AppendAll(BattlePassManager.ActivateBoughtPass()),
        [PurchaseCategory.ZorvanePass] = static _ => MissionTrack.SetPassBought(true),
        [PurchaseCategory.BossPack] = static bought => BossPacks.MarkBought(bought.Product.Pack),
        [PurchaseCategory.ClearedCampaign] = static bought =>
            ProtectedData.Set(SaveKeys.ClearedCampaignTabBought + bought.CampaignPart, 1),
        [PurchaseCategory.ConsumeEnergy] = static _ =>
            ProtectedData.Set(SaveKeys.EnergyGoalPassBought + EventRuns.GetMiniEventName(MiniEvent.Energy), 1),
        [PurchaseCategory.Clan] = GrantClanPass,
        [PurchaseCategory.UniverseX] = static bought => UniverseXManager.Instance.ApplyPurchase(bought.Product.Pack),
        // The game has no adverts. This only ends the sale of the product.
        [PurchaseCategory.SkipAds] = static _ => ProtectedData.Set(SaveKeys.AdRemovalBought, 1),
    };

    public static void Apply(Product product, int campaignPart, RewardList rewards) =>
        EffectByCategory.GetValueOrDefault(product.Kind)?.Invoke(new Purchase(product, campaignPart, rewards));

    /// <summary>The other clan pack contains nothing but goods.</summary>
    static void GrantClanPass(Purchase purchase)
    {
        if (purchase.Product.Id == ClanPass.Sku)
            ClanPass.AddPurchase(purchase.Rewards.BindingToken);
    }

    static void ApplySalePack(Product product)
    {
        // The sale of the day can be bought once, on any screen.
        if (SaleOfTheDay.IsRunning && SaleOfTheDay.Sells(product.Pack))
            OfferCounters.AddSalePacksBoughtToday(1);
        if ((SalePackType)product.Pack == SalePackType.DoubledCrystals)
            SaleOfTheDay.AreCrystalsDoubled = true;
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
        const int AdRemovalPack = 106;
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
                OfferCounters.SetGoldPacksBoughtToday(1);
                break;
            case AdRemovalPack:
                // This value is only part of the record of the save (SaveRecord.txt).
                SaveData.SetInt("RemoveAdsNew", 1);
                break;
        }
    }

    /// <summary>Pack 1 doubles what a win brings, 2 makes a defeat cost nothing, and 3 does both.</summary>
    static void StartMatchBoosts(int pack)
    {
        if (pack is 1 or 3)
            MatchBoosts.DoubleWins();
        if (pack is 2 or 3)
            MatchBoosts.MakeDefeatsFree();
    }
}
