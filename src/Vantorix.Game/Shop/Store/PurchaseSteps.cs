namespace Vantorix.Game;

/// <summary>
/// What a purchase does besides its goods, by kind: what it opens, what it counts. A feature that sells a right of its own
/// has its row here.
/// </summary>
static class PurchaseSteps
{
    /// <summary>What was bought, the number that came with the wish, and the list that will be shown.</summary>
    sealed record Purchase(Product Product, int Extra, RewardList Rewards);

    static readonly Dictionary<IapStatus, Action<Purchase>> Steps = new()
    {
        [IapStatus.Sale] = static bought => AfterSale(bought.Product),
        [IapStatus.BuyItem] = static bought => AfterShelf(bought.Product),
        [IapStatus.StartPack] = static bought => StarterPack.Count(bought.Product.Pack),
        [IapStatus.PiggyBank] = static _ => PiggyBank.Renew(),
        [IapStatus.MonthlySale] = static bought => MonthlySale.Count(bought.Product.Pack),
        [IapStatus.ZorvaneShop] = static bought => ItemManager.SetPackBought(bought.Product.Pack, 1),
        [IapStatus.Subscription] = static bought => ClientSubscriptionManager.Start((SubscriptionState)bought.Product.Pack, bought.Rewards),
        [IapStatus.BestSale] = static _ => ItemManager.AddBestSaleBoughtToday(1),
        [IapStatus.Event] = static _ => ItemManager.SetSubEvent(1),
        [IapStatus.PVPSale] = static bought => ProtectMatches(bought.Product.Pack),
        [IapStatus.BattlePass] = static bought => bought.Rewards.Add(BattlePassManager.Activate()),
        [IapStatus.ZorvanePass] = static _ => OnlineQuestManager.SetBattlePassBought(1),
        [IapStatus.BossPack] = static bought => MGEncryptedData.SetInt("BossPack" + bought.Product.Pack, 1),
        [IapStatus.ClearedCampaign] = static bought => DecodeData.Set(GAMESTATE.CLEAREDCAMPAIGN_TAB_IS_PAID + bought.Extra, 1),
        [IapStatus.ConsumeEnergy] = static _ => DecodeData.Set(GAMESTATE.CONSUME_ENERGY_IS_PAID + GAMESTATE.NameOf(MiniEvent.CONSUME_ENERGY), 1),
        [IapStatus.Clan] = TakeClanPass,
        [IapStatus.UniverseX] = static bought => UniverseXManager.Instance.TakePurchase(bought.Product.Pack),
        [IapStatus.SkipAds] = static _ => DecodeData.Set(GAMESTATE.SKIP_ADS_BOUGHT, 1),
    };

    public static void Run(Product product, int extra, RewardList rewards) => Steps.GetValueOrDefault(product.Kind)?.Invoke(new Purchase(product, extra, rewards));

    /// <summary>The other pack of the clans holds nothing but goods.</summary>
    static void TakeClanPass(Purchase bought)
    {
        if (bought.Product.Id == ClanPass.Sku)
            ClanPass.Take(bought.Rewards.BindingToken);
    }

    static void AfterSale(Product product)
    {
        SalePackType pack = (SalePackType)product.Pack;
        // Wherever it was bought: it is sold once.
        if (SaleOfTheDay.IsRunning && SaleOfTheDay.Sells(product.Pack))
            ItemManager.AddSaleBoughtToday(1);
        if (pack == SalePackType.X2InappCrystal)
            MGEncryptedData.SetInt("x2Crystal", 1);
        ItemManager.ResetCountSaleShow(pack);
        ItemManager.ResetCountNotSaleShow(pack);
    }

    /// <summary>The gold packs that double their first purchase, by the place of their mark.</summary>
    static readonly int[] DoubledGold = [4000, 400000, 13000, 30000, 70000, 200000];

    public static int MarkOfDoubledGold(int gold) => Array.IndexOf(DoubledGold, gold) + 1;

    /// <summary>Each gold pack doubles its next purchase.</summary>
    public static void DoubleGoldAgain()
    {
        for (int mark = 1; mark <= DoubledGold.Length; mark++)
            MGEncryptedData.SetInt("x2Inapp" + mark, 1);
    }

    static void AfterShelf(Product product)
    {
        if (product.Times > 1 && MarkOfDoubledGold(product.Pack) is > 0 and var mark)
            MGEncryptedData.SetInt("x2Inapp" + mark, 0);
        (string Key, bool Applies)[] switches = [("x2Gold", product.Pack == 10), ("IAPGoldToday", product.Pack == 29), ("RemoveAdsNew", product.Pack == 106)];
        foreach ((string key, _) in switches.Where(static one => one.Applies))
            MGEncryptedData.SetInt(key, 1);
    }

    /// <summary>For an hour: 1 doubles what a win brings, 2 makes a loss free, 3 both.</summary>
    static void ProtectMatches(int pack)
    {
        DateTime end = TrustedTime.Instance.Now.AddHours(1);
        if (pack is 1 or 3)
        {
            ItemManager.WriteTimestamp("PVPSALEWIN", end);
            ItemManager.SetPvPX2Bought(1);
        }
        if (pack is 2 or 3)
        {
            ItemManager.WriteTimestamp("PVPSALELOSE", end);
            ItemManager.SetPvPZeroBought(1);
        }
    }
}
