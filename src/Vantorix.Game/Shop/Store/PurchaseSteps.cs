namespace Vantorix.Game;

/// <summary>
/// What a purchase does besides granting its goods, by kind of product. A feature that sells something other than goods
/// has its row here.
/// </summary>
static class PurchaseSteps
{
    /// <summary>
    /// The product, the extra number that was passed to <see cref="InAppManager.Buy"/>, and the rewards that will be
    /// shown.
    /// </summary>
    sealed record Purchase(Product Product, int Extra, RewardList Rewards);

    static readonly Dictionary<IapStatus, Action<Purchase>> Steps = new()
    {
        [IapStatus.Sale] = static bought => AfterSalePurchase(bought.Product),
        [IapStatus.BuyItem] = static bought => AfterItemPurchase(bought.Product),
        [IapStatus.StartPack] = static bought => StarterPack.Count(bought.Product.Pack),
        [IapStatus.PiggyBank] = static _ => PiggyBank.Renew(),
        [IapStatus.MonthlySale] = static bought => MonthlySale.Count(bought.Product.Pack),
        [IapStatus.ZorvaneShop] = static bought => ItemManager.SetPackBought(bought.Product.Pack, 1),
        [IapStatus.Subscription] = static bought =>
            ClientSubscriptionManager.Start((SubscriptionState)bought.Product.Pack, bought.Rewards),
        [IapStatus.BestSale] = static _ => ItemManager.AddBestSaleBoughtToday(1),
        [IapStatus.Event] = static _ => ItemManager.SetSubEvent(1),
        [IapStatus.PVPSale] = static bought => ProtectMatches(bought.Product.Pack),
        [IapStatus.BattlePass] = static bought => bought.Rewards.Add(BattlePassManager.Activate()),
        [IapStatus.ZorvanePass] = static _ => OnlineQuestManager.SetBattlePassBought(1),
        [IapStatus.BossPack] = static bought => BossOffer.MarkBought(bought.Product.Pack),
        [IapStatus.ClearedCampaign] = static bought =>
            DecodeData.Set(SaveKeys.CLEAREDCAMPAIGN_TAB_IS_PAID + bought.Extra, 1),
        [IapStatus.ConsumeEnergy] = static _ =>
            DecodeData.Set(SaveKeys.CONSUME_ENERGY_IS_PAID + GAMESTATE.NameOf(MiniEvent.CONSUME_ENERGY), 1),
        [IapStatus.Clan] = GrantClanPass,
        [IapStatus.UniverseX] = static bought => UniverseXManager.Instance.ApplyPurchase(bought.Product.Pack),
        [IapStatus.SkipAds] = static _ => DecodeData.Set(SaveKeys.SKIP_ADS_BOUGHT, 1),
    };

    public static void Run(Product product, int extra, RewardList rewards) =>
        Steps.GetValueOrDefault(product.Kind)?.Invoke(new Purchase(product, extra, rewards));

    /// <summary>The other clan pack contains nothing but goods.</summary>
    static void GrantClanPass(Purchase bought)
    {
        if (bought.Product.Id == ClanPass.Sku)
            ClanPass.AddPurchase(bought.Rewards.BindingToken);
    }

    static void AfterSalePurchase(Product product)
    {
        SalePackType pack = (SalePackType)product.Pack;
        // The sale of the day can be bought once, on any screen.
        if (SaleOfTheDay.IsRunning && SaleOfTheDay.Sells(product.Pack))
            ItemManager.AddSaleBoughtToday(1);
        if (pack == SalePackType.X2InappCrystal)
            SaleOfTheDay.DoublesCrystals = true;
        ItemManager.ResetCountSaleShow(pack);
        ItemManager.ResetCountNotSaleShow(pack);
    }

    /// <summary>
    /// The gold packs whose next purchase can be doubled. The place in the list is part of the storage key.
    /// </summary>
    static readonly int[] DoubledGoldPacks = [4000, 400000, 13000, 30000, 70000, 200000];

    const string DoubledGoldKey = "x2Inapp";

    static int DoubledGoldIndex(int gold) => Array.IndexOf(DoubledGoldPacks, gold) + 1;

    /// <summary>Whether the next purchase of this pack is doubled.</summary>
    public static bool IsGoldDoubled(int gold) => MGEncryptedData.GetInt(DoubledGoldKey + DoubledGoldIndex(gold)) == 1;

    /// <summary>Doubles the next purchase of each gold pack.</summary>
    public static void EnableGoldDoubling()
    {
        for (int index = 1; index <= DoubledGoldPacks.Length; index++)
            MGEncryptedData.SetInt(DoubledGoldKey + index, 1);
    }

    static void AfterItemPurchase(Product product)
    {
        const int RemoveAdsPack = 106;
        int doubledGold = DoubledGoldIndex(product.Pack);
        if (product.Times > 1 && doubledGold > 0)
            MGEncryptedData.SetInt(DoubledGoldKey + doubledGold, 0);
        switch (product.Pack)
        {
            case ShopShelves.DoubleGoldPack:
                GameManager.IsGoldDoubled = true;
                break;
            case ShopShelves.DailyGoldPack:
                ItemManager.SetIAPGoldToday(1);
                break;
            case RemoveAdsPack:
                MGEncryptedData.SetInt("RemoveAdsNew", 1);
                break;
        }
    }

    /// <summary>Lasts an hour. Pack 1 doubles what a win brings, 2 makes a defeat cost nothing, 3 does both.</summary>
    static void ProtectMatches(int pack)
    {
        DateTime end = TrustedTime.Instance.Now.AddHours(1);
        if (pack is 1 or 3)
        {
            ItemManager.WriteTimestamp(SaveKeys.PVP_SALE_WIN, end);
            ItemManager.SetPvPX2Bought(1);
        }
        if (pack is 2 or 3)
        {
            ItemManager.WriteTimestamp(SaveKeys.PVP_SALE_LOSE, end);
            ItemManager.SetPvPZeroBought(1);
        }
    }
}
