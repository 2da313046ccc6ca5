namespace Vantorix.Tests;

public sealed class PurchaseTests : IDisposable
{
    static readonly DateTime Morning = new(2026, 3, 2, 9, 0, 0, DateTimeKind.Utc);

    readonly Func<DateTime> usualClock = DeviceClock.Device;

    public PurchaseTests()
    {
        DeviceClock.Device = static () => Morning;
        NewPlayer();
    }

    public void Dispose() => DeviceClock.Device = usualClock;

    static void NewPlayer()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
    }

    static Product Of(string sku) => ProductCatalog.Find(sku)!;

    static PurchaseCallBack BuyWithFullPurse(Product product, int extra = 0)
    {
        DecodeData.Set("PlayMoneyDC", PlayMoney.Held + 20000);
        return InAppManager.Pay(product, extra);
    }

    /// <summary>What can be counted of the goods; clan gold is kept by its server.</summary>
    static IEnumerable<(TypeRewardAll Id, int Amount)> Counted(Product product) => product.Goods.Goods
        .Where(static good => Enum.TryParse<TypeRewardAll>(good.Name, out _) && !good.Name.StartsWith("RANDOM") && good.Name != "CLAN_GOLD")
        .Select(static good => (good.Picture, good.Amount));

    static int Stones => Enumerable.Range(1, 10).Sum(ItemManager.GetEvolveStone);

    static int ItemPieces => Enumerable.Range(0, 5).Sum(static rank => Enumerable.Range(0, 99).Sum(item => ItemManager.GetValueItem(rank, item)));

    [Fact]
    public void Every_product_pays_its_row_and_owes_only_what_is_chosen()
    {
        Assert.Equal(266, ProductCatalog.All.Count);
        FlashSaleManager.currentSkinFlash = SkinMatrixSale.SKIN4_3;
        List<string> wrong = [];
        foreach (Product product in ProductCatalog.All)
        {
            MGEncryptedData.DeleteAll(false);
            ItemManager.SetPilotMonthly(3);
            DecodeData.Set(GAMESTATE.Energy_Time, 1);
            (TypeRewardAll Id, int Amount)[] goods = [.. Counted(product)];
            int[] before = [.. goods.Select(static good => Rewards.Owned(good.Id))];
            (int stones, int pieces) = (Stones, ItemPieces);
            IReadOnlyList<PackGood> pack = product.Goods.Goods;
            PurchaseCallBack result = BuyWithFullPurse(product);
            bool arrived = goods.Zip(before).All(static pair => Rewards.IsUnlock(pair.First.Id) ? Rewards.Owned(pair.First.Id) == 1 : Rewards.Owned(pair.First.Id) - pair.Second == pair.First.Amount);
            int drawnStones = pack.Where(static good => good.Name is "RANDOM_EVOLVE_STONE" || good.Name.StartsWith("EVOLVE_STONE")).Sum(static good => good.Amount);
            int drawnPieces = pack.Where(static good => good.Name != "PIECE" && good.Name.Contains("PIECES")).Sum(static good => good.Amount);
            bool ships = pack.Where(static good => good.Name == "SHIP").All(static good => Ships.IsOwned(good.Amount));
            if (!result.success || !arrived || !ships || Stones - stones != drawnStones || ItemPieces - pieces != drawnPieces
                || OwedGoods.Count != pack.Count(static good => good.Name.StartsWith("CHOICE")) || DecodeData.Get(GAMESTATE.VIP_POINT) != product.Dollars)
                wrong.Add(product.Id);
        }
        Assert.Empty(wrong);
    }

    /// <summary>Also on the store's card before, and among the rewards after.</summary>
    [Fact]
    public void A_ship_is_sold_as_that_ship() =>
        Assert.All(ProductCatalog.All.Where(static product => product.Kind == IapStatus.UnLock), static product =>
        {
            PackGood good = product.Goods.Goods.Single();
            Assert.Equal(ItemInfo.Ship(good.Amount), ItemInfo.Of(good.Picture));
            Assert.Equal(Sprite.Load(ShipLooks.SpriteOf(good.Amount)), good.Icon);
        });

    /// <summary>What packs without goods promise, by the name of the pack. A clan's pass is kept by its server, and waiting is no longer sold.</summary>
    static readonly Dictionary<string, Func<bool>> Rights = new()
    {
        ["double_gold"] = static () => GameManager.Raised(1000) == 2000,
        ["gold_subscription"] = static () => GameManager.Raised(1000) == 1200,
        ["crystal_subscription"] = static () => ClientSubscriptionManager.IsActive(SubscriptionState.CrystalSubcription),
        ["legendary_subscription"] = static () => ClientSubscriptionManager.IsActive(SubscriptionState.LegendarySubscription),
        ["battle_subscription"] = static () => UISpinEndgame.IsSubscribed,
        ["double_crystals"] = static () => ShopShelves.Of(ShopShelves.Tab.Crystals).Count(static offer => offer.IsDoubled) > 3,
        ["universe_pass"] = static () => UniverseXManager.XMapRewardIAP,
        ["sub_event_pass"] = static () => EventMode.CoinsOf(1) > 1 && ItemManager.GetSubEvent() == 1,
        ["double_wins"] = static () => ItemManager.PVPSaleActive(won: true) == 1,
        ["no_losses"] = static () => ItemManager.PVPSaleActive(won: false) == 2,
        ["wins_and_losses"] = static () => ItemManager.PVPSaleActive(won: true) == 1 && ItemManager.PVPSaleActive(won: false) == 2,
        ["battle_pass"] = static () => BattlePassManager.GetBattlePassBought() == 1,
        ["mission_pass"] = static () => OnlineQuestManager.GetBattlePassBought() == 1,
        ["campaign_pass"] = static () => NewbieEventManager.GetIsClearedCampaignTabPaid(1),
        ["energy_pass"] = NewbieEventManager.GetIsConsumeEnergyPaid,
    };

    [Fact]
    public void A_pack_without_goods_opens_what_it_promises()
    {
        string[] elsewhere = ["clan_pass", "no_videos"];
        foreach (Product product in ProductCatalog.All.Where(product => product.Goods.Goods.Count == 0 && !elsewhere.Contains(product.Goods.Name)))
        {
            MGEncryptedData.DeleteAll(false);
            UniverseXManager.Instance.SetXMapRewardIAP(false);
            Func<bool> isOpen = Rights[product.Goods.Name];
            Assert.False(isOpen(), product.Id);
            BuyWithFullPurse(product, extra: 1);
            Assert.True(isOpen(), product.Id);
        }
    }

    /// <summary>Ships, looks and cards, packs that are sold once, and rights that run.</summary>
    [Fact]
    public void What_the_player_has_for_good_is_not_sold_again()
    {
        IapStatus[] once = [IapStatus.Subscription, IapStatus.BossPack, IapStatus.StartPack, IapStatus.BattlePass, IapStatus.ZorvanePass, IapStatus.UnLock];
        foreach (Product product in ProductCatalog.All)
        {
            MGEncryptedData.DeleteAll(false);
            Assert.True(BuyWithFullPurse(product).success);
            bool isWorthIt = product.Goods.Goods.Any(static good => good.ShownAmount > 0 && !good.IsOwnedForGood);
            int purse = PlayMoney.Held + 20000;
            bool isSold = BuyWithFullPurse(product).success;
            Assert.Equal(isSold ? purse - product.Price : purse, PlayMoney.Held);
            Assert.False(isSold && (once.Contains(product.Kind) || (product.Goods.Goods.Count > 0 && !isWorthIt)), $"{product.Id} was sold twice");
        }
    }

    /// <summary>Talents rise for gold, too.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void Nobody_pays_for_cards_that_his_talents_have_outgrown(int startPower, bool isSold)
    {
        foreach ((TalentID talent, int level) in new[] { (TalentID.DAMAGE, 9), (TalentID.SUPER_TIME, 12), (TalentID.POWER_UP, startPower) })
            ItemManager.SetTalentLevel(talent, level, TalentSource.Convert, null);
        Assert.Equal(isSold, BuyWithFullPurse(Of("goldcards")).success);
        Assert.Equal((3, isSold), (ItemManager.GetTalentLevel(TalentID.POWER_UP), DecodeData.Get(GAMESTATE.CRYSTAl) > 0));
    }

    [Fact]
    public void Pieces_that_are_drawn_never_belong_to_a_skin_that_is_owned()
    {
        MatrixItem[] owned = [MatrixItem.Of(MatrixRank.RANK_S)[0], MatrixItem.Of(MatrixRank.RANK_S)[9]];
        foreach (MatrixItem skin in owned)
            skin.Unlock(ItemSource.Iap, null);
        for (int pack = 0; pack < 5; pack++)
            Assert.Equal(4, PackGoods.Parse("S_PIECES 2 S_PIECES 2 S_PIECES 2 S_PIECES 2").Grant(null, TransactionSource.IAP).Ids.Distinct().Count());
        Assert.Equal((0, 40), (owned.Sum(static skin => skin.Collected), ItemPieces));
    }

    /// <summary>A product of each kind, and what is bought for gold, crystals and coins.</summary>
    static readonly Dictionary<string, Func<bool>> Purchases = new(ProductCatalog.All.GroupBy(static product => product.Kind)
        .Select(static kind => KeyValuePair.Create(kind.Key.ToString(), () => InAppManager.Pay(kind.First(static product => !ShopShelves.IsOwned(product))).success)))
    {
        ["lent ship"] = static () => RentedShip.TryRent(RentedShip.Offered, forDay: true),
        ["skin of the week"] = static () => LiveOffer.TryBuy(LiveOffer.Ship),
        ["boss rush shop"] = static () => RushShop.Buy(0) != null,
        ["talent"] = static () => UniverseXTalent.TryBuy(UniverseXTalent.Find(1, TALENT_SIDE.Middle)!),
        ["step of the pass"] = BattlePassManager.TrySkip,
    };

    public static TheoryData<string> KindsOfPurchase => [.. Purchases.Keys];

    /// <summary>All of it, or nothing and the money.</summary>
    [Theory, MemberData(nameof(KindsOfPurchase))]
    public void A_kill_after_a_purchase_loses_nothing(string kind)
    {
        static string Wealth() => $"{PlayMoney.Held} {SyncDataUtil.GetAllPlayerPrefData().Digest()}";
        foreach ((string key, int amount) in new[] { (GAMESTATE.LEVEL, 60), (GAMESTATE.GOLD, 900_000), (GAMESTATE.CRYSTAl, 9_000), (GAMESTATE.BOSS_RUSH_COIN, 90_000), (GAMESTATE.X_COIN, 9_000), ("PlayMoneyDC", PlayMoney.Held + 20_000) })
            DecodeData.Set(key, amount);
        ItemManager.SetPilotMonthly(3);
        foreach (int ship in new[] { 1, 2, 3, 4, 5 })
            Ships.Own(ship);
        RushShop.Renew();
        World.Tick();
        string before = Wealth();
        Assert.True(Purchases[kind]());
        TestProfile.Restart();
        Assert.Equal(before, Wealth());

        Assert.True(Purchases[kind]());
        World.Tick();
        string after = Wealth();
        Assert.NotEqual(before, after);
        TestProfile.Restart();
        Assert.Equal(after, Wealth());
    }

    [Fact]
    public void Two_quick_taps_on_the_stores_card_buy_once()
    {
        int answers = 0;
        InAppManager.Buy("crystal3", _ => answers++);
        TestShip.Run(0.5f);
        UIStoreCard card = UIStoreCard.Instance;
        card.btnBuy.OnClick.Raise();
        card.btnBuy.OnClick.Raise();
        TestShip.Run(1);
        Assert.Equal((1, 501, 20), (answers, PlayMoney.Held, DecodeData.Get(GAMESTATE.CRYSTAl)));
    }

    [Fact]
    public void Owed_goods_come_once_at_the_next_start()
    {
        OwedGoods.Add(new PackGood("PIECE", 5), "t1");
        World.Tick();
        MGEncryptedData.WriteBeforeQuit();
        TestProfile.Restart();
        OwedGoods.PayAll();
        OwedGoods.PayAll();
        Assert.Equal(5, ItemManager.GetPiece());
    }

    [Fact]
    public void An_owed_good_that_nobody_knows_any_more_keeps_no_other_back()
    {
        OwedGoods.Add(new PackGood("FORGOTTEN_GOOD", 1), "t1");
        OwedGoods.Add(new PackGood("PIECE", 5), "t1");
        OwedGoods.PayAll();
        Assert.Equal((5, 1), (ItemManager.GetPiece(), OwedGoods.Count));
    }

    [Fact]
    public void The_purse_starts_with_ten_dollars_gets_one_a_day_and_never_goes_below_nothing()
    {
        Assert.Equal(1000, PlayMoney.Held);
        Assert.False(InAppManager.Pay(Of("crystal5")).success);
        Assert.True(InAppManager.Pay(Of("crystal4")).success);
        Assert.Equal((1, 50), (PlayMoney.Held, DecodeData.Get(GAMESTATE.CRYSTAl)));
        DeviceClock.Device = static () => Morning.AddDays(3);
        Assert.Equal(301, PlayMoney.Held);
        Assert.Equal(301, PlayMoney.Held);
        // A wrong date, and the right one again.
        foreach (int day in (int[])[403, 3])
        {
            DeviceClock.Device = () => Morning.AddDays(day);
            Assert.Equal(3301, PlayMoney.Held);
        }
    }

    [Theory]
    [InlineData(1, 1000, 600)]
    [InlineData(20, 1500, 600)]
    [InlineData(26, 1500, 1200)]
    [InlineData(100, 3000, 2400)]
    [InlineData(121, 3000, 3000)]
    public void Gold_for_a_video_grows_with_the_level_and_so_does_its_wait(int level, int gold, int seconds)
    {
        DecodeData.Set(GAMESTATE.LEVEL, level);
        Assert.Equal((gold, seconds), (UIDialogBuyItem.GoldForVideo, UIDialogBuyItem.GetCooldownFreeGold()));
    }

    [Fact]
    public void Whoever_leaves_the_big_event_while_the_card_closes_has_left()
    {
        List<string> errors = [];
        Action<LogKind, string> listen = (kind, text) =>
        {
            if (kind >= LogKind.Error)
                errors.Add(text);
        };
        TestProfile.Begin();
        Scenes.Load("EventsHome");
        TestShip.Run(0.2f);
        Scenes.Load("Event");
        TestShip.Run(0.5f);
        GameObject.Find("Event/Tabs/Coins")!.GetInChildren<Button>()!.Click();
        TestShip.Run(0.2f);
        GameObject.FindFirst<EventScreen>()!.coinPacks.GetInChildren<OfferCard>()!.button.Click();
        TestShip.Run(0.5f);
        Assert.True(UIStoreCard.hasInstance);
        Log.Written += listen;
        UIStoreCard.Instance.btnCancel.Click();
        Scenes.Load("Home");
        TestShip.Run(1);
        Log.Written -= listen;
        Assert.False(UIStoreCard.hasInstance);
        Assert.Empty(errors);
    }
}
