using Vantorix.Desktop;

namespace Vantorix.Tests;

public sealed class OfferTests : GameTest
{
    static readonly DateTime Noon = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);

    public OfferTests()
    {
        DeviceClock.SystemClock = static () => Noon;
        TrustedTime.UtcOffsetSeconds = 0;
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
    }

    static string[] FlashPictures => [.. FlashSales.GetRunningSales().Select(static flash => flash.Picture)];

    /// <summary>Starts a sale of three days.</summary>
    static void StartBestSale(int goods) =>
        BestSale.StartSale(
            new()
            {
                StartTimeText = Noon.AddHours(-2)
                    .ToBinary()
                    .ToString(System.Globalization.CultureInfo.InvariantCulture),
                Goods = goods,
                DayCount = 3,
            }
        );

    [Fact]
    public void Flash_sale_starts_on_the_second_day_ends_after_20_minutes_and_then_pauses()
    {
        FlashSales.StartGoldSale(5000);
        Assert.Empty(FlashPictures);
        PlayHistory.CountDayPlayed();
        PlayHistory.CountDayPlayed();
        Assert.True(OfferPacing.TryStartOffer());
        FlashSales.StartGoldSale(5000);
        Assert.Equal(["icons/gold-pile"], FlashPictures);
        FlashSales.StartCrystalSale(5);
        Assert.Single(FlashPictures);
        DeviceClock.SystemClock = static () => Noon.AddMinutes(21);
        Assert.Empty(FlashPictures);
        FlashSales.StartGoldSale(5000);
        Assert.Empty(FlashPictures);
        // After half an hour, other goods can be on sale. The next sale of gold starts a day after the last one.
        DeviceClock.SystemClock = static () => Noon.AddMinutes(31);
        FlashSales.StartGoldSale(5000);
        Assert.Empty(FlashPictures);
        FlashSales.StartCrystalSale(5);
        Assert.Equal(["icons/crystal-pile"], FlashPictures);
        DeviceClock.SystemClock = static () => Noon.AddDays(1).AddMinutes(1);
        FlashSales.StartGoldSale(5000);
        Assert.Equal(["icons/gold-pile"], FlashPictures);
        DeviceClock.SystemClock = static () => Noon.AddDays(1).AddMinutes(22);
        Assert.Empty(FlashPictures);
    }

    [Fact]
    public void Flash_sale_ends_when_its_pack_is_bought()
    {
        PlayHistory.CountDayPlayed();
        PlayHistory.CountDayPlayed();
        FlashSales.StartGoldSale(5000);
        FlashSales.GetRunningSales().Single().Open();
        Run(1);
        OfferPopup.Instance.BuyButton.Click();
        Run(1);
        StorePurchasePopup.Instance.BuyButton.Click();
        Run(1);
        Assert.Empty(FlashPictures);
    }

    [Fact]
    public void Offers_appear_if_the_player_has_at_least_their_price()
    {
        PlayHistory.CountDayPlayed();
        PlayHistory.CountDayPlayed();
        Assert.Equal(
            [true, true, false],
            Enumerable.Range(-1, 3).Select(static cents => OfferPacing.CanAddOffer(PlayMoney.Balance + cents))
        );
    }

    [Theory]
    [InlineData(SubscriptionKind.GoldenSubscription)]
    [InlineData(SubscriptionKind.CrystalSubscription)]
    [InlineData(SubscriptionKind.LegendarySubscription)]
    public void Subscription_grants_its_daily_goods_without_the_others(SubscriptionKind kind)
    {
        Subscriptions.StartTerm(kind, new());
        DeviceClock.SystemClock = static () => Noon.AddDays(1);
        Assert.Equal(kind, Subscriptions.ClaimDailyGoods()?.Kind);
        Assert.Null(Subscriptions.ClaimDailyGoods());
    }

    [Fact]
    public void Player_who_lacks_a_single_pilot_can_choose_it()
    {
        int[] pilots = [.. Enumerable.Range(1, GameNumbers.PilotCount)];
        foreach (int pilot in pilots)
            PilotManager.SetOwned(pilot, true, PilotSource.None, null);
        Assert.Empty(PilotChoice.MissingPilots);
        foreach (int pilot in pilots)
        {
            PilotManager.SetOwned(pilot, false, PilotSource.None, null);
            Assert.Equal([pilot], PilotChoice.MissingPilots);
            PilotManager.SetOwned(pilot, true, PilotSource.None, null);
        }
    }

    [Fact]
    public void Sale_of_skin_pieces_ends_once_the_skin_is_complete()
    {
        PlayHistory.CountDayPlayed();
        PlayHistory.CountDayPlayed();
        MatrixItem skin = MatrixItem.Find(MatrixPieces.GetSkinReward(WeeklySaleSkin.Ship4Skin3))!;
        skin.AddPieces(skin.TotalPieces - 4, ItemSource.Matrix, null);
        FlashSales.StartSkinSale(4, 3);
        Assert.Single(FlashPictures);
        skin.AddPieces(4, ItemSource.Matrix, null);
        Assert.Empty(FlashPictures);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Leaving_an_incomplete_skin_in_the_hangar_starts_a_sale_of_its_pieces(bool byKey)
    {
        PlayHistory.CountDayPlayed();
        PlayHistory.CountDayPlayed();
        MatrixItem skin = MatrixItem.Find(MatrixPieces.GetSkinReward(WeeklySaleSkin.Ship4Skin3))!;
        skin.AddPieces(skin.TotalPieces - 4, ItemSource.Matrix, null);
        Scenes.Load("Hangar");
        World.RunFrame();
        HangarScreen hangar = HangarScreen.Instance!;
        hangar.ClickShip(4);
        hangar.DetailsPanel.ShowTab(HangarDetailsPanel.SkinTab);
        hangar.DetailsPanel.SkinsPage.ClickSkin(3);
        Assert.Empty(FlashPictures);
        Action leave = byKey ? SceneBackKey.Instance.HandleKey : hangar.ClickHome;
        leave();
        Assert.Single(FlashPictures);
    }

    [Fact]
    public void Regular_packs_are_replaced_by_better_sale_packs_while_a_sale_runs()
    {
        static string Sold(string sku) => BestSale.FindBestDeal(ProductCatalog.Find(sku)!).Id;
        Assert.Equal("crystal4", Sold("crystal4"));
        StartBestSale(goods: 1);
        Assert.Equal(
            ("crystal3", "crystal7bestsale", "ticket10"),
            (Sold("crystal3"), Sold("crystal4"), Sold("ticket10"))
        );
        OfferCounters.AddBestSalePacksBoughtToday(3);
        Assert.Equal("crystal4", Sold("crystal4"));
    }

    [Fact]
    public void Top_bar_labels_crystals_while_a_sale_runs_even_if_the_screen_stays_open()
    {
        static bool IsLabelled()
        {
            World.RunFrame();
            return TopBar.IsCrystalSaleShown;
        }
        Scenes.Load("Hangar");
        Assert.False(IsLabelled());
        StartBestSale(goods: 1);
        Assert.True(IsLabelled());
        DeviceClock.SystemClock = static () => Noon.AddDays(3);
        Assert.False(IsLabelled());
    }

    [Fact]
    public void Hangar_shows_the_regular_price_as_soon_as_a_sale_ends()
    {
        const int Ship = 8;
        SaveData.SetInt(SaleOfTheDay.PackKey, 13);
        SaveData.SetInt("TimeSale", Noon.DayOfYear);
        PlayerValues.WriteTimestamp(SaveKeys.SalePackEnd, Noon.AddHours(1));
        Scenes.Load("Hangar");
        World.RunFrame();
        HangarScreen.Instance!.ClickShip(Ship);
        HangarDetailsPanel hangar = HangarScreen.Instance.DetailsPanel;
        string Price() => $"{hangar.StorePriceText.Value[1..]} {hangar.SaleBadge.IsActive}";
        Assert.Equal("19.99 True", Price());
        DeviceClock.SystemClock = static () => Noon.AddHours(2);
        RunFrames(60);
        Assert.Equal("29.99 False", Price());
    }

    [Fact]
    public void Declining_to_buy_crystals_offers_one_free_crystal_and_starts_a_flash_sale()
    {
        static bool IsOffered()
        {
            PurchasePopup.OfferMissingCrystals(50);
            Run(0.5f);
            PurchasePopup.Instance.Hide();
            Run(1);
            return PurchasePopup.HasInstance;
        }
        PlayHistory.CountDayPlayed();
        PlayHistory.CountDayPlayed();
        Assert.True(IsOffered());
        Assert.Equal(["icons/crystal-pile"], FlashPictures);
        Assert.Equal("btn_free", PurchasePopup.Instance.TitleText.Key);
        PurchasePopup.Instance.FreeRewardButton.Click();
        Run(400);
        Assert.Equal(1, ProtectedData.Get(SaveKeys.Crystals));
        Assert.False(IsOffered());
    }

    [Fact]
    public void Double_tap_on_back_does_not_close_the_free_gold_offer_that_has_just_opened()
    {
        static bool IsOffered(float after)
        {
            PopupManager.Instance.HideTopPopup();
            for (int i = 0; i < after * 60; i++)
                World.RunFrame();
            return PurchasePopup.HasInstance;
        }
        PurchasePopup.OfferMissingGold(1000);
        Assert.Equal((true, true, true, false), (IsOffered(0.5f), IsOffered(0.3f), IsOffered(1), IsOffered(1)));
    }

    /// <summary>The player lacks gold, then the crystals to buy it with, and is asked whether to buy those.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Declining_to_buy_what_is_missing_leads_to_no_further_question(int accepted)
    {
        PurchasePopup.OfferMissingGold(50_000);
        Run(0.5f);
        for (int question = 0; question < accepted; question++)
        {
            PurchasePopup.Instance.BuyButton.Click();
            Run(0.5f);
        }
        Assert.Equal(accepted == 2, StorePurchasePopup.HasInstance);
        PopupManager.Instance.HideTopPopup();
        Run(1);
        // Only a free gift may follow.
        Assert.DoesNotContain(
            PopupManager.Instance.OpenPopups,
            static popup => popup is not PurchasePopup { FreeRewardButton.GameObject.IsActive: true }
        );
    }

    /// <summary>Each row opens a popup and returns its button.</summary>
    static readonly Dictionary<string, Func<Button>> SinglePurchases = new()
    {
        ["subscription"] = static () =>
        {
            SubscriptionPopup.Show(SubscriptionKind.CrystalSubscription);
            return SubscriptionPopup.Instance.BuyButton;
        },
        ["piggy bank"] = static () =>
        {
            PiggyBankPopup.Show();
            return PiggyBankPopup.Instance.BuyButton;
        },
        ["offer"] = static () =>
        {
            OfferPopup.Show(new("crystal4"));
            return OfferPopup.Instance.BuyButton;
        },
    };

    public static TheoryData<string> SinglePurchaseNames => [.. SinglePurchases.Keys];

    [Theory, MemberData(nameof(SinglePurchaseNames))]
    public void Offer_closes_after_the_purchase_but_stays_open_if_it_was_cancelled(string name)
    {
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 20_000);
        Button button = SinglePurchases[name]();
        Run(0.5f);
        foreach (bool isBought in new[] { false, true })
        {
            button.Click();
            Run(0.5f);
            StorePurchasePopup card = StorePurchasePopup.Instance;
            (isBought ? card.BuyButton : card.CancelButton).Click();
            Run(0.5f);
            Assert.Equal(isBought, !button.Exists());
        }
    }

    [Fact]
    public void Player_who_buys_missing_crystals_is_asked_again_whether_to_buy_the_gold()
    {
        PurchasePopup.OfferMissingGold(3000);
        for (int question = 0; question < 2; question++)
        {
            Run(0.5f);
            PurchasePopup.Instance.BuyButton.Click();
        }
        Run(0.5f);
        StorePurchasePopup.Instance.BuyButton.Click();
        Run(0.5f);
        Assert.Equal(Localizer.Localize("msg_not_enough_gold"), PurchasePopup.Instance.QuestionText.Value);
    }

    [Theory]
    [InlineData(1, 300, "x400 19.99")]
    [InlineData(3, 30, "x40 4.99")]
    [InlineData(3, 90, "x100 9.99")]
    [InlineData(3, 5000, "x1,800 99.99")]
    public void Offer_for_missing_crystals_gives_as_much_for_the_price_as_the_shop_during_a_sale(
        int sale,
        int missing,
        string offered
    )
    {
        StartBestSale(goods: sale);
        PurchasePopup.OfferMissingCrystals(missing);
        Assert.Equal(
            offered,
            $"{PurchasePopup.Instance.AmountText.Value} {PurchasePopup.Instance.StorePriceText.Value[1..]}"
        );
    }

    [Fact]
    public void Reduced_products_cross_out_the_price_that_they_have_without_the_sale()
    {
        (Product Regular, Product Reduced)[] pairs =
        [
            .. from regular in ProductCatalog.All
            let reduced = ProductCatalog.Find(regular.Id + "sale")
            where reduced != null
            select (regular, reduced),
        ];
        Assert.NotEmpty(pairs);
        Assert.All(pairs, static pair => Assert.Equal(pair.Regular.PriceText, new Offer(pair.Reduced.Id).UsualPrice));
    }

    [Fact]
    public void Ship_on_daily_sale_costs_no_more_in_the_hangar()
    {
        static string Sold() => ShopContents.GetCurrentVersion(ProductCatalog.Find("spaceship5")!).Id;
        Assert.Equal("spaceship5", Sold());
        SaleOfTheDay.ChooseTodaysPack();
        Assert.Equal("spaceship5sale", Sold());
        TestStore.Buy("spaceship5sale");
        Assert.Equal("spaceship5", Sold());
    }

    [Fact]
    public void Daily_offer_ends_when_the_player_gets_its_ship_in_another_way()
    {
        SaleOfTheDay.ChooseTodaysPack();
        Assert.True(SaleOfTheDay.IsRunning);
        Ships.Unlock(5);
        Assert.False(SaleOfTheDay.IsRunning);
    }

    /// <summary>The same day of the year is a new day all the same.</summary>
    [Fact]
    public void Offers_appear_again_when_the_player_returns_after_exactly_a_year()
    {
        SaveData.SetInt(SaveKeys.DaysPlayed, 12);
        for (int year = 0; year < 2; year++)
        {
            DeviceClock.SystemClock = () => Noon.AddYears(year);
            Assert.Equal((false, true), (SaleOfTheDay.IsRunning, SeenNews.UpdateRedDot("Place", 1)));
            SaleOfTheDay.ChooseTodaysPack();
            SeenNews.MarkSeen("Place", 1);
            Assert.Equal(
                (true, true, false),
                (SaleOfTheDay.IsRunning, OfferPacing.TryStartOffer(), OfferPacing.TryStartOffer())
            );
        }
    }

    [Fact]
    public void Daily_offer_differs_from_those_of_the_last_three_days()
    {
        Ships.Unlock(10);
        SaveData.SetInt(SaveKeys.DaysPlayed, 12);
        OfferCounters.SetSaleDay(10);
        int[] packs =
        [
            .. Enumerable
                .Range(0, 60)
                .Select(static day =>
                {
                    DeviceClock.SystemClock = () => Noon.AddDays(day);
                    SaleOfTheDay.ChooseTodaysPack();
                    PlayHistory.CountDayPlayed();
                    return SaveData.GetInt(SaleOfTheDay.PackKey);
                }),
        ];
        Assert.All(packs.Index().Skip(3), day => Assert.DoesNotContain(day.Item, packs[(day.Index - 3)..day.Index]));
    }

    [Theory]
    [InlineData(-2, 8)]
    [InlineData(9, 3)]
    public void Daily_offer_ends_after_eight_hours_or_at_midnight(int afterNoon, int hours)
    {
        DeviceClock.SystemClock = () => Noon.AddHours(afterNoon);
        SaleOfTheDay.ChooseTodaysPack();
        Assert.Equal(TimeSpan.FromHours(hours), SaleOfTheDay.EndTime - TrustedTime.Instance.Now);
    }

    [Fact]
    public void Running_subscription_keeps_its_terms_when_those_of_new_ones_change()
    {
        static string Told() =>
            $"{Subscriptions.GetTermDays(SubscriptionKind.GoldenSubscription)} {Subscriptions.GetDailyGoods(SubscriptionKind.GoldenSubscription).Items[0].Amount}";
        Dictionary<string, object> settings = RemoteSettings.Instance.OperatorValues;
        Subscriptions.StartTerm(SubscriptionKind.GoldenSubscription, new());
        settings[nameof(RemoteSettingKey.subscription_controller)] = 1;
        string running = Told();
        ProtectedData.Set("TypeGoldSub", 99);
        string unknown = Told();
        DeviceClock.SystemClock = static () => Noon.AddDays(31);
        string next = Told();
        settings.Remove(nameof(RemoteSettingKey.subscription_controller));
        Assert.Equal(("30 3000", "7 10000", "10 8000"), (running, unknown, next));
    }

    [Fact]
    public void Drone_tickets_on_daily_sale_cost_no_more_in_the_drone_event()
    {
        TestEvents.Start(days: 9, MiniEvent.Drones);
        ProductStore.UnlockShip(9);
        OfferCounters.SetSaleDay(4);
        SaleOfTheDay.ChooseTodaysPack();
        DroneEventPopup.Instance.ClickBuyTickets();
        Assert.Equal(ProductStore.GetPriceText("ticket10sale"), StorePurchasePopup.Instance.PriceText.Value);
    }

    [Fact]
    public void Amounts_in_packs_are_readable_on_a_small_screen()
    {
        Text.Fonts = new SystemFonts(static _ => default);
        ShopPopup.Show(ShopContents.Tab.Packs);
        Run(1);
        Text[] numbers =
        [
            .. GameObject
                .FindAll<GoodsView>()
                .SelectMany(static view => view.GetAllInChildren<RewardCard>())
                .Where(static good => good.Amount > 0)
                .Select(static good => good.AmountText),
        ];
        Assert.NotEmpty(numbers);
        Assert.All(
            numbers,
            static number =>
                Assert.InRange(
                    number.ShownSize * number.Transform.WorldScale.X * Camera.PixelsPerUnit,
                    17,
                    number.FontSize
                )
        );
    }

    [Fact]
    public void Shop_updates_which_packs_are_affordable_when_the_cards_on_top_of_it_close()
    {
        static bool Waits() =>
            GameObject
                .FindAll<ProductCard>()
                .Single(static card => card.GameObject.Name == "crystal4")
                .WaitNote.IsActive;
        ShopPopup.Show(ShopContents.Tab.Crystals);
        Run(1);
        Assert.False(Waits());
        TalentCardsPopup.Show();
        Run(1);
        Assert.True(PlayMoney.TryPay(199));
        TalentCardsPopup.Instance.Hide();
        Run(1);
        Assert.True(Waits());
    }

    [Fact]
    public void Offer_that_ends_while_the_list_is_open_disappears_and_does_not_open()
    {
        const int Ship = 2;
        Ships.Unlock(Ship);
        OfferListPopup.Instance.ShowOnTop();
        World.RunFrame();
        OfferRow row = GameObject
            .FindAll<OfferRow>()
            .Single(static row => row.NameText.Value == Localizer.Localize("weekly_skin_title"));
        Assert.True(row.GameObject.IsActive);
        row.Button.Clicked.Raise();
        ProtectedData.Set($"{SaveKeys.ShipSkinOwned}{Ship}1", 1);
        World.RunFrame();
        Assert.False(row.GameObject.IsActive);
        Run(1);
        Assert.False(WeeklySkinPopup.HasInstance);
    }

    [Fact]
    public void Weekly_skin_does_not_change_at_new_year()
    {
        static WeeklySaleSkin On(int year, int month, int day)
        {
            DeviceClock.SystemClock = () => new DateTime(year, month, day, 12, 0, 0, DateTimeKind.Utc);
            SkinOfTheWeek.StartNextIfDue();
            return SkinOfTheWeek.Current;
        }
        WeeklySaleSkin first = On(2026, 12, 29);
        Assert.NotEqual(default, first);
        Assert.Equal(first, On(2027, 1, 3));
        Assert.NotEqual(first, On(2027, 1, 5));
    }

    [Fact]
    public void Packs_with_ships_are_offered_less_often_to_players_who_own_one_of_them()
    {
        SalePackType[] packs = [SalePackType.FourShips, SalePackType.TwoShips, SalePackType.UltraPack];
        int[] before = [.. packs.Select(SalePackOdds.GetWeight)];
        foreach (int ship in new[] { 4, 8 })
            ProductStore.UnlockShip(ship);
        Assert.All(
            packs.Zip(before),
            static pack => Assert.InRange(SalePackOdds.GetWeight(pack.First), 1, pack.Second - 1)
        );
    }

    [Fact]
    public void The_piggy_bank_fills_evenly_and_pays_out_once()
    {
        EventCounters.AddWaitingPiggyBankExperience(2000);
        Assert.Equal(23, PiggyBank.DepositEarnedExperience());
        Assert.True(PiggyBank.IsFull);
        Assert.Equal(
            "GOLD 2000, CRYSTAL 15, EVOLVE_STONE_1 2, EVOLVE_STONE_2 2, EVOLVE_STONE_3 2, EVOLVE_STONE_4 2",
            string.Join(", ", PiggyBank.Goods.Select(static good => $"{good.Name} {good.Amount}"))
        );
        TestStore.Buy(PiggyBank.Sku);
        Assert.Equal(
            (2000, 15, 2),
            (ProtectedData.Get(SaveKeys.Gold), ProtectedData.Get(SaveKeys.Crystals), EventCounters.GetPiggyBankLevel())
        );
        Assert.Equal(4000, Assert.Single(PiggyBank.Goods).Amount);
        Assert.Equal((0, 0), (PiggyBank.FilledShare, PiggyBank.DepositEarnedExperience()));
    }

    [Fact]
    public void Experience_fills_the_piggy_bank_only_once()
    {
        EventCounters.AddWaitingPiggyBankExperience(120);
        Assert.Equal((2, 0), (PiggyBank.DepositEarnedExperience(), PiggyBank.DepositEarnedExperience()));
        EventCounters.AddWaitingPiggyBankExperience(30);
        Assert.Equal(1, PiggyBank.DepositEarnedExperience());
    }

    [Fact]
    public void Pack_of_the_monthly_sale_is_sold_as_often_as_its_card_says()
    {
        static ShopOffer Pack() => MonthlySale.Packs.First();
        int limit = int.Parse(Pack().PurchaseCountText!.Split('/')[1]);
        for (int purchase = 0; purchase < limit; purchase++)
        {
            Assert.Equal(($"{purchase}/{limit}", false), (Pack().PurchaseCountText, Pack().IsSoldOut));
            TestStore.Buy(Pack().Product.Id);
        }
        Assert.True(Pack().IsSoldOut);
    }

    [Fact]
    public void The_piggy_bank_also_pays_what_the_latest_battles_have_earned()
    {
        EventCounters.AddWaitingPiggyBankExperience(100);
        PiggyBankPopup.Show();
        TestStore.Buy(PiggyBank.Sku);
        Assert.Equal((1, 1), (ProtectedData.Get(SaveKeys.Crystals), StoneStock.GetCount(1)));
    }

    [Fact]
    public void Purchased_pilot_stays_owed_until_the_player_chooses_one()
    {
        TestStore.Buy("monthlysale6");
        SaveData.WriteBeforeQuit();
        TestProfile.Restart();
        OwedGoods.GrantAll();
        Assert.Equal(1, OwedGoods.Count);
        Assert.True(ChoosePilotPopup.HasInstance);
        PilotChoice.ChosenPilot = 7;
        Assert.Equal(RewardType.Pilot7, new PackItem(PilotChoice.ItemName, 1).DisplayedReward);
        OwedGoods.GrantAll();
        Assert.Equal((0, true), (OwedGoods.Count, PilotManager.IsOwned(7)));
    }

    [Fact]
    public void Pilot_of_the_month_can_still_be_chosen_in_the_sale_after_closing_the_choice()
    {
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 5000);
        MonthlySalePopup.Show();
        Run(0.5f);
        TestStore.Buy("monthlysale6");
        ChoosePilotPopup.Instance.Hide();
        Run(1);
        Assert.False(ChoosePilotPopup.HasInstance);
        MonthlySalePopup.Instance.ChoosePilotButton.Clicked.Raise();
        Assert.True(ChoosePilotPopup.HasInstance);
        Run(0.5f);
        ChoosePilotPopup.Instance.PilotContainer.GameObject.GetAllInChildren<Button>().ElementAt(6).Clicked.Raise();
        ChoosePilotPopup.Instance.DoneButton.Clicked.Raise();
        Run(1);
        Assert.Equal(
            (true, PilotBook.LoadPortrait(7), false),
            (
                PilotManager.IsOwned(7),
                MonthlySalePopup.Instance.PilotImage.Sprite,
                MonthlySalePopup.Instance.ChoosePilotText.GameObject.IsActiveSelf
            )
        );
    }

    [Fact]
    public void Monthly_pack_shows_and_grants_a_substitute_if_the_player_owns_all_pilots()
    {
        foreach (int pilot in PilotChoice.MissingPilots.ToArray())
            Rewards.Grant(NumberedRewards.FindPilot(pilot), 1, TransactionSource.None, null);
        PackItem good = new(PilotChoice.ItemName, 1);
        RewardType told = good.DisplayedReward;
        int amount = good.ShownAmount;
        int before = Rewards.GetOwnedAmount(told);
        good.Grant(new RewardList(), TransactionSource.IAP);
        Assert.Equal((true, before + amount), (amount > 1, Rewards.GetOwnedAmount(told)));
    }

    [Fact]
    public void Two_quick_taps_rent_one_ship_and_pay_once()
    {
        int price = RentedShip.DayPrice;
        Rewards.Grant(RewardType.Crystal, 3 * price, TransactionSource.None, null);
        RentShipPopup.Show();
        Run(0.5f);
        RentShipPopup.Instance.RentDayButton.Clicked.Raise();
        Run(0.5f);
        PurchasePopup question = PurchasePopup.Instance;
        question.BuyButton.Clicked.Raise();
        question.BuyButton.Clicked.Raise();
        Run(0.5f);
        Assert.Equal((2 * price, Noon.AddDays(1)), (ProtectedData.Get(SaveKeys.Crystals), RentedShip.EndTime));
    }

    [Fact]
    public void Weekly_skin_is_sold_once_a_week_and_never_for_a_rented_ship()
    {
        ProtectedData.Set(SaveKeys.Crystals, 1000);
        RentedShip.TryRent(RentedShip.OfferedShip, forDay: false);
        Assert.Equal(0, WeeklySkinOffer.ChooseShip());
        foreach (int owned in new[] { 4, 5 })
            ProtectedData.Set(Ships.GetOwnedKey(owned), 1);
        int ship = WeeklySkinOffer.ChooseShip();
        int left = ProtectedData.Get(SaveKeys.Crystals) - WeeklySkinOffer.GetPrice(ship).Crystals;
        Assert.True(WeeklySkinOffer.TryBuy(ship));
        Assert.False(WeeklySkinOffer.TryBuy(ship));
        Assert.Equal(
            (true, left, 0),
            (Skins.IsOwned(ship, 1), ProtectedData.Get(SaveKeys.Crystals), WeeklySkinOffer.ChooseShip())
        );
        DeviceClock.SystemClock = static () => Noon.AddDays(7);
        Assert.Equal(9 - ship, WeeklySkinOffer.ChooseShip());
        // The player may win other ships while he saves for the skin. That must not change the offer.
        foreach (int won in new[] { 2, 3, 6, 7 })
        {
            ProtectedData.Set(Ships.GetOwnedKey(won), 1);
            Assert.Equal(9 - ship, WeeklySkinOffer.ChooseShip());
        }
    }

    [Fact]
    public void Starter_pack_can_be_claimed_once_a_day()
    {
        SaveData.SetInt(SaveKeys.DaysPlayed, 30);
        TestStore.Buy(StarterPack.CurrentSku);
        StarterPack.ClaimNextDay();
        Assert.Equal((1, 0), (StarterPack.ClaimedDays, ItemStock.GetChests(ChestType.NormalChest)));
        DeviceClock.SystemClock = static () => Noon.AddDays(1);
        StarterPack.ClaimNextDay();
        StarterPack.ClaimNextDay();
        Assert.Equal((2, 1), (StarterPack.ClaimedDays, ItemStock.GetChests(ChestType.NormalChest)));
        Assert.True(StarterPack.IsOffered);
        DeviceClock.SystemClock = static () => Noon.AddDays(2);
        StarterPack.ClaimNextDay();
        Assert.False(StarterPack.IsOffered);
    }

    [Fact]
    public void Starter_pack_countdown_begins_when_the_player_first_opens_it()
    {
        static string After(int days, int hours = 0)
        {
            DeviceClock.SystemClock = () => Noon.AddDays(days).AddHours(hours);
            return OfferCatalog.Running.Any(static offer => offer.TextKey == "pack_starter") ? "offered" : "gone";
        }
        Assert.Equal(["offered", "offered"], [After(0), After(10)]);
        StarterPackPopup.Show();
        Run(1);
        Assert.Equal(
            ["startpack3sub", "offered", StarterPack.UsualSku, "gone"],
            [StarterPack.CurrentSku, After(10, 6), StarterPack.CurrentSku, After(15)]
        );
    }

    [Fact]
    public void Beginner_packs_are_sold_once_each_and_are_cheaper_before_the_first_purchase()
    {
        Assert.Equal(["pack9sale", "pack121sale"], Beginners());
        TestStore.Buy("pack9sale");
        Assert.Equal(["pack121"], Beginners());
        Assert.False(StarterPack.IsBought);

        static IEnumerable<string> Beginners() =>
            ShopContents
                .GetOffers(ShopContents.Tab.Packs)
                .Select(static offer => offer.Product)
                .Where(static product => product.Kind == PurchaseCategory.StartPack)
                .Select(static product => product.Id);
    }

    static void Own(int ships, int pilots = 0)
    {
        for (int ship = 1; ship <= ships; ship++)
            Ships.Unlock(ship);
        for (int pilot = 1; pilot <= pilots; pilot++)
            PilotManager.SetOwned(pilot, true, PilotSource.None, null);
    }

    [Theory]
    [InlineData(6, 3, 0, "matrixturns8 pilotenergy2 ball20 normal3 shield10 stonesrare stonesepic")]
    [InlineData(20, 4, 0, "pilotenergy2 ball20 stonesrare stonesepic")]
    [InlineData(60, 5, 0, "pilotenergy2 ball20 stonesepic")]
    [InlineData(150, 8, 1, "")]
    public void Shop_does_not_list_items_that_the_player_cannot_use_yet(
        int level,
        int ships,
        int pilots,
        string missing
    )
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        Own(ships, pilots);
        HashSet<string> sold =
        [
            .. ShopContents.GetOffers(ShopContents.Tab.Items).Select(static offer => offer.Product.Id),
        ];
        Assert.Equal(
            missing,
            string.Join(
                ' ',
                new[]
                {
                    "matrixturns8",
                    "pilotenergy2",
                    "ball20",
                    "normal3",
                    "ticket10",
                    "shield10",
                    "stonesrare",
                    "stonesepic",
                }.Where(id => !sold.Contains(id))
            )
        );
    }

    /// <summary>
    /// Sales and events also sell items that the shop does not list yet, so the store card must explain what is
    /// missing.
    /// </summary>
    [Theory]
    [InlineData("stonepack8sale", 8, "")]
    [InlineData("stonepack8sale", 7, "store_ships_to_come", 8)]
    [InlineData("monthlysale2", 5, "store_ships_to_come", 6, 7)]
    [InlineData("pilotenergy2", 8, "pilot_none")]
    [InlineData("hextechchests8", 8, "golden_no_key")]
    [InlineData("hextechkeys8", 8, "golden_no_chest")]
    public void Store_card_explains_what_the_player_needs_before_he_can_use_the_goods(
        string sku,
        int ships,
        string key,
        params int[] named
    )
    {
        Own(ships);
        ProductStore.Buy(sku);
        Assert.Equal(
            key == ""
                ? ""
                : Localizer.Localize(
                    key,
                    string.Join(", ", named.Select(static ship => HangarDetailsPanel.GetShipName(ship, 0)))
                ),
            StorePurchasePopup.Instance.DescriptionText.Value
        );
    }

    [Theory]
    [InlineData(7, false)]
    [InlineData(8, true)]
    public void Daily_stone_pack_opens_by_itself_only_if_the_player_owns_the_ship(int ships, bool opens)
    {
        Own(ships);
        SaveData.SetInt(SaleOfTheDay.PackKey, (int)SalePackType.StonePack8);
        Assert.Equal(opens, SaleOfTheDay.Price <= 1000);
    }

    [Fact]
    public void Invitation_to_a_first_purchase_appears_in_the_second_session_of_a_day_at_most_twice()
    {
        PlayHistory.CountDayPlayed();
        PlayHistory.CountDayPlayed();
        PlayHistory.CountSessionToday();
        Assert.False(FirstPurchase.TryInvite());
        PlayHistory.CountSessionToday();
        Assert.Equal(
            [true, false, true, false],
            Enumerable
                .Range(0, 4)
                .Select(static visit =>
                {
                    if (visit != 1)
                    {
                        SessionNotices.HasShownFirstPurchaseOffer = false;
                        SaveData.SetInt("OfferedOn", 0);
                    }
                    return FirstPurchase.TryInvite();
                })
        );
    }

    [Fact]
    public void Subscription_pays_once_a_day_until_it_ends()
    {
        TestStore.Buy("subgold");
        Assert.Equal(23000, ProtectedData.Get(SaveKeys.Gold));
        Assert.Null(Subscriptions.ClaimDailyGoods());
        DeviceClock.SystemClock = static () => Noon.AddDays(1);
        Assert.NotNull(Subscriptions.ClaimDailyGoods());
        DeviceClock.SystemClock = static () => Noon.AddDays(1).AddHours(11);
        Assert.Null(Subscriptions.ClaimDailyGoods());
        Assert.Equal(26000, ProtectedData.Get(SaveKeys.Gold));
        DeviceClock.SystemClock = static () => Noon.AddDays(31);
        Assert.Null(Subscriptions.ClaimDailyGoods());
        Assert.False(Subscriptions.IsActive(SubscriptionKind.GoldenSubscription));
    }

    [Fact]
    public void Battle_subscription_grants_a_wheel_turn_and_a_free_race_until_it_ends()
    {
        static int FreeRaces() => SurvivalPricing.GetForToday().FreeRacesLeft;
        static int Turns()
        {
            int before = ResultWheelPopup.EarnedSpins;
            ResultWheelPopup.AddEarnedSpin();
            return ResultWheelPopup.EarnedSpins - before;
        }
        // The first day has more free races, so skip it.
        FreeRaces();
        DeviceClock.SystemClock = static () => Noon.AddDays(1);
        (int, int) usual = (0, FreeRaces());
        Assert.Equal(usual, (Turns(), FreeRaces()));
        TestStore.Buy("subbattle");
        Assert.Equal((1, usual.Item2 + 1), (Turns(), FreeRaces()));
        DeviceClock.SystemClock = static () => Noon.AddDays(8).AddMinutes(1);
        Assert.Equal(usual, (Turns(), FreeRaces()));
    }

    [Fact]
    public void Big_sale_lasts_its_full_days_from_the_first_announcement_and_sells_three_packs_a_day()
    {
        using TestServer server = new();
        SaleAnnouncement? Announced() => server.Ask<ReadSaleResponse>("anna", new ReadSaleRequest()).Sale;
        server.SkipTo(new(2026, 3, 28, 9, 0, 0));
        SaleAnnouncement sale = Announced()!;
        DeviceClock.SystemClock = static () => new(2026, 3, 28, 9, 0, 0, DateTimeKind.Utc);
        BestSale.StartSale(sale);
        Assert.True(BestSale.IsRunning);
        Assert.All(
            BestSale.Offers,
            static offer => Assert.InRange(offer.Product.Dollars, 0, offer.UsualProduct.Dollars * 0.6)
        );
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 5000);
        for (int i = 0; i < 3; i++)
            ProductStore.PayAndGrant(BestSale.Offers.First().Product);
        Assert.Equal("gold8000x2", SmallestGold());
        TestStore.Buy("gold8000x2");
        Assert.Equal("item199", SmallestGold());
        Assert.Equal(0, BestSale.PurchasesLeftToday);
        Assert.All(BestSale.Offers, static offer => Assert.True(offer.IsSoldOut));
        DeviceClock.SystemClock = static () => new(2026, 3, 31, 8, 0, 0, DateTimeKind.Utc);
        Assert.True(BestSale.IsRunning);
        DeviceClock.SystemClock = static () => new(2026, 3, 31, 9, 0, 1, DateTimeKind.Utc);
        Assert.False(BestSale.IsRunning);
        // The server still announces the sale on its last day, for games that start then.
        server.Clock.Move(TimeSpan.FromDays(2.9));
        Assert.NotNull(Announced());
        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.Null(Announced());

        // The monthly pack appears in every sale that is marked for it. Event coins are only sold during events.
        for (int sales = 0; sales < 26; sales++)
        {
            DateTime friday = new DateTime(2026, 4, 10, 1, 0, 0, DateTimeKind.Utc).AddDays(14 * sales);
            DeviceClock.SystemClock = () => friday;
            SaleAnnouncement next = SaleCalendar.FindSale(friday, isEvent: sales % 2 == 0)!;
            BestSale.StartSale(next);
            Assert.Equal(
                (next.PackMonth > 0, sales % 2 == 0),
                (
                    BestSale.Offers.First().Product.Contents.Name == "month",
                    BestSale.Offers.Last().Product.Contents.Name == "event_coins"
                )
            );
            Assert.Single(Enum.GetValues<ShopContents.Tab>(), static tab => BestSale.FindOffer(tab) != null);
        }

        static string SmallestGold() => ShopContents.GetOffers(ShopContents.Tab.Gold).First().Product.Id;
    }

    [Theory]
    [InlineData(5, 8, 6)]
    [InlineData(6, 4, 3)]
    [InlineData(6, 5, 3)]
    public void Sale_that_began_before_an_event_keeps_its_goods(int month, int day, int kind)
    {
        using TestServer server = new();
        server.SkipTo(new(2027, month, day, 18, 0, 0));
        Assert.Equal(kind, server.Ask<ReadSaleResponse>("anna", new ReadSaleRequest()).Sale!.Goods);
    }

    [Theory]
    [InlineData(4, 10, true, 19, 3, "tickets")]
    [InlineData(4, 10, true, 20, 3, "event_coins")]
    [InlineData(4, 24, true, 19, 7, "crystals")]
    [InlineData(4, 24, false, 60, 7, "crystals")]
    [InlineData(4, 24, false, 60, 8, "stones")]
    [InlineData(5, 22, false, 11, 3, "crystals")]
    [InlineData(5, 22, false, 12, 3, "mythical")]
    public void Big_sale_offers_other_goods_if_the_player_cannot_use_the_planned_ones(
        int month,
        int day,
        bool isEvent,
        int level,
        int ships,
        string sold
    )
    {
        DateTime friday = new(2026, month, day, 1, 0, 0, DateTimeKind.Utc);
        DeviceClock.SystemClock = () => friday;
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        Own(ships);
        BestSale.StartSale(SaleCalendar.FindSale(friday, isEvent)!);
        Assert.Equal((true, sold), (BestSale.IsRunning, BestSale.Offers.Last().Product.Contents.Name));
    }

    [Theory]
    [InlineData(0, "0")]
    [InlineData(7, "7")]
    public void Skin_offered_by_the_server_operator_shows_its_price_on_the_button_even_if_it_is_free(
        int crystals,
        string shown
    )
    {
        ProtectedData.Set(Ships.GetOwnedKey(5), 1);
        ServerAnnouncements.OperatorOffers = new()
        {
            SkinOffer = new()
            {
                Ship = 5,
                CrystalPrice = crystals,
                FirstDay = DateOnly.FromDateTime(Noon),
            },
        };
        WeeklySkinPopup.Show();
        Run(0.5f);
        Assert.Equal(
            shown,
            Assert
                .Single(WeeklySkinPopup.Instance.PriceTag.Parts, static part => part.GameObject.IsActiveSelf)
                .AmountText.Value
        );
    }

    [Fact]
    public void Sale_that_begins_while_the_game_is_open_is_announced_without_a_restart()
    {
        using TestServer server = new();
        ProtectedData.Set(SaveKeys.CampaignLevel, 10);
        server.SkipTo(new(2026, 4, 9, 23, 0, 0));
        server.Connect();
        // The first request of a run waits for the country code.
        bool isPlaceKnown = false;
        Countries.Instance.RequestOwnCode(() => isPlaceKnown = true);
        TestServer.RunUntil(() => isPlaceKnown);
        BestSale.RequestSale();
        TestServer.RunUntil(static () => !ServerLink.HasPendingResponses);
        Assert.False(BestSale.IsRunning);
        server.Clock.Move(TimeSpan.FromHours(2));
        TestServer.RunUntil(static () =>
        {
            BestSale.RequestSale();
            return BestSale.IsRunning;
        });
    }

    [Fact]
    public void Rented_ship_flies_with_upgrades_and_is_unselected_everywhere_when_its_time_is_up()
    {
        ProtectedData.Set(SaveKeys.Crystals, 70);
        int ship = RentedShip.OfferedShip;
        Assert.True(RentedShip.TryRent(ship, forDay: false));
        Assert.Equal(
            (true, 7, 3, 60),
            (
                Ships.IsAvailable(ship),
                Ships.GetBattlePowerLevel(ship),
                Ships.GetBattleLimitLevel(ship),
                ProtectedData.Get(SaveKeys.Crystals)
            )
        );
        Assert.Equal(
            (true, false),
            (Pickup.GetUnlockedShipFlags(canBorrow: true)[ship], Pickup.GetUnlockedShipFlags(canBorrow: false)[ship])
        );
        // A rented ship does not count as owned: it unlocks no other ship and cannot be upgraded.
        Assert.Equal(
            (false, false, 0, 0),
            (
                Ships.IsOwned(ship),
                Ships.IsReadyFor(ship + 1, ship),
                Ships.GetPowerLevel(ship),
                Ships.GetLimitLevel(ship)
            )
        );
        Ships.Unlock(3);
        BossRushState.ShipNumber = ship;
        Assert.Equal(ship, BossRushState.ShipNumber);
        FavouriteShip.Choose(ship);
        Assert.Equal((ship, 1), (FavouriteShip.Shown.Ship, SpecialMatchRules.ShownShip.Ship));
        DeviceClock.SystemClock = static () => Noon.AddMinutes(61);
        Assert.Equal(
            (false, 0, 0, 3),
            (
                Ships.IsAvailable(ship),
                Ships.GetBattlePowerLevel(ship),
                Ships.GetBattleLimitLevel(ship),
                BossRushState.ShipNumber
            )
        );
    }

    [Fact]
    public void A_rented_ship_is_locked_again_in_the_open_hangar_when_its_time_is_up()
    {
        ProtectedData.Set(SaveKeys.Crystals, 70);
        int ship = RentedShip.OfferedShip;
        RentedShip.TryRent(ship, forDay: false);
        Scenes.Load("Hangar");
        Run(0.2f);
        HangarScreen.Instance!.Select(ship);
        Run(0.5f);
        Assert.False(HangarScreen.Instance.ShipCards[ship - 1].LockMark.IsActiveSelf);
        DeviceClock.SystemClock = static () => Noon.AddMinutes(61);
        Run(0.5f);
        Assert.True(HangarScreen.Instance.ShipCards[ship - 1].LockMark.IsActiveSelf);
    }

    [Fact]
    public void Open_loadout_shows_the_price_of_a_rented_ship_again_when_its_time_is_up()
    {
        ProtectedData.Set(SaveKeys.Crystals, 70);
        int ship = RentedShip.OfferedShip;
        RentedShip.TryRent(ship, forDay: false);
        StartingShipPopup.Instance.ShowOnTop();
        Run(0.5f);
        StartingShipRow choice = StartingShipPopup.Instance.ShipRows.Single(choice =>
            choice.NameText.Value == HangarDetailsPanel.GetShipName(ship, 0)
        );
        Assert.Equal(Localizer.Localize("loadout_ship_free"), choice.PriceText.Value);
        DeviceClock.SystemClock = static () => Noon.AddMinutes(61);
        Run(0.1f);
        Assert.Equal(Localizer.FormatNumber(ExtraShips.GetPrice(ship)), choice.PriceText.Value);
    }

    [Fact]
    public void Thank_you_offer_after_the_first_purchase_grants_one_gift_per_tier()
    {
        Assert.False(ThankYouGifts.IsRunning);
        TestStore.Buy("crystal3");
        Assert.True(ThankYouGifts.IsRunning);
        ThankYouGifts.StartOffer();
        int gold = ProtectedData.Get(SaveKeys.Gold);
        ThankYouGifts.Claim(0, 0);
        ThankYouGifts.Claim(0, 0);
        ThankYouGifts.Claim(1, 0);
        Assert.Equal(gold + 6000, ProtectedData.Get(SaveKeys.Gold));
        TestStore.Buy("crystal3");
        ThankYouGifts.Claim(1, 0);
        Assert.Equal(gold + 36000, ProtectedData.Get(SaveKeys.Gold));
        DeviceClock.SystemClock = static () => Noon.AddHours(25);
        Assert.False(ThankYouGifts.IsRunning);
        // Purchases after the end of the offer must not unlock its gifts.
        ThankYouGifts.PayLeftoversAfterEnd();
        TestStore.Buy("crystal5");
        ThankYouGifts.PayLeftoversAfterEnd();
        Assert.Equal(
            (true, false),
            (ThankYouGifts.EarnedPoints >= ThankYouGifts.Tiers[2].Points, ThankYouGifts.IsClaimed(2))
        );
    }

    [Fact]
    public void Boss_pack_is_offered_every_sixteen_levels_for_one_day_and_sold_once()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 15);
        BossOffer.StartNextOffer();
        Assert.False(BossOffer.IsRunning);
        ProtectedData.Set(SaveKeys.CampaignLevel, 33);
        BossOffer.StartNextOffer();
        Assert.True(BossOffer.IsRunning);
        TestStore.Buy("bosspack5");
        Assert.False(BossOffer.IsRunning);
        BossOffer.StartNextOffer();
        Assert.True(BossOffer.IsRunning);
        DeviceClock.SystemClock = static () => Noon.AddHours(25);
        BossOffer.StartNextOffer();
        Assert.False(BossOffer.IsRunning);
    }

    /// <summary>
    /// Bosses 1, 5, 9 and so on have a pack, from when the campaign has passed them until the pack is bought.
    /// </summary>
    [Fact]
    public void Every_fourth_boss_that_the_player_has_passed_offers_a_pack()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        Assert.Equal([1], Enumerable.Range(1, GameNumbers.BossCount).Where(BossPacks.HasPack));
        ProtectedData.Set(SaveKeys.CampaignLevel, 180);
        Assert.Equal(10, Enumerable.Range(1, GameNumbers.BossCount).Count(BossPacks.HasPack));
        TestStore.Buy("bosspack25");
        Assert.Equal([1, 9], Enumerable.Range(1, 12).Where(BossPacks.HasPack));
    }

    [Fact]
    public void Free_reward_that_takes_several_claims_counts_two_claims_a_day()
    {
        ShopFreeReward ticket = DailyFreeRewards.All[1];
        ShopFreeReward chest = DailyFreeRewards.All[3];
        Assert.Equal([false, true], [ticket.MakeClaim(), ticket.MakeClaim()]);
        Assert.False(ticket.IsLeftToday());
        // The next one takes as many claims again.
        Assert.Equal([false, true], [ticket.MakeClaim(), ticket.MakeClaim()]);
        Assert.Equal([false, false], [chest.MakeClaim(), chest.MakeClaim()]);
        Assert.Equal((false, (3, 4)), (chest.IsLeftToday(), chest.NextClaim()));
        Assert.True(chest.TimeUntilReady() > TimeSpan.Zero);
    }

    [Fact]
    public void Free_rewards_have_separate_daily_limits_as_shown()
    {
        ShopFreeReward[] gifts = [.. DailyFreeRewards.All, .. ShopFreeRewards.CrystalRewards];
        for (int day = 0; day < 2; day++)
        {
            DeviceClock.SystemClock = () => Noon.AddDays(day);
            DailyGifts.BeginDay(day + 1);
            foreach (ShopFreeReward gift in gifts)
            {
                Assert.True(gift.IsLeftToday());
                Assert.Equal(
                    DailyFreeRewards.ClaimsPerDay,
                    gift.ClaimsLeftToday?.Invoke() ?? DailyFreeRewards.ClaimsPerDay
                );
                while (gift.IsLeftToday())
                    gift.MakeClaim();
            }
        }
    }

    [Fact]
    public void Weekly_free_pack_is_granted_once_after_claims_on_three_days()
    {
        ShopFreeReward week = ZorvaneShop.GetFreePack(1);
        (bool IsPaid, (int, int)? Next, int Hours)[] days =
        [
            (false, (2, 3), 12),
            (false, (3, 3), 12),
            (true, null, 60),
        ];
        for (int day = 0; day < days.Length; day++)
        {
            BeginDay(day);
            Assert.True(week.IsReady);
            Assert.Equal(days[day], (week.MakeClaim(), week.NextClaim(), (int)week.TimeUntilReady().TotalHours));
            Assert.Equal(
                (false, OfferPopup.FormatTimeLeft(week.TimeUntilReady())),
                (week.IsReady, week.AvailabilityText)
            );
        }
        BeginDay(days.Length);
        Assert.False(week.IsReady);

        static void BeginDay(int day)
        {
            DeviceClock.SystemClock = () => Noon.AddDays(day);
            DailyGifts.BeginDay(day + 1);
        }
    }

    [Fact]
    public void Piece_packs_are_sold_until_all_their_items_are_complete()
    {
        static bool Sells(int page, string sku) => ZorvaneShop.GetOffers(page).Any(offer => offer.Product.Id == sku);
        Assert.Equal((true, true), (Sells(1, "zorvane12"), Sells(2, "zorvane21")));
        MatrixItem.Find(RewardType.Ship5Skin3)!.Unlock(ItemSource.Iap, null);
        foreach (MatrixItem item in MatrixItem.GetItems(MatrixRank.B))
        {
            Assert.True(Sells(1, "zorvane12"));
            item.Unlock(ItemSource.Iap, null);
        }
        Assert.Equal(
            (false, true, false, true),
            (Sells(1, "zorvane12"), Sells(1, "zorvane13"), Sells(2, "zorvane21"), Sells(2, "zorvane22"))
        );
    }

    [Theory]
    [InlineData("CHOICE_B")]
    [InlineData("CHOICE_A")]
    [InlineData("CHOICE_S")]
    [InlineData("CHOICE_EXPERT")]
    public void Weekly_packs_include_pieces_of_choice_of_every_kind(string kind) =>
        Assert.Contains(ZorvaneShop.GetOffers(1), offer => offer.Product.Contents.Items[0].Name == kind);

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Server_operator_can_switch_off_free_gold_in_the_shop(int gifts)
    {
        OperatorSettings.FreeGoldSwitch = gifts;
        ShopPopup.Show(ShopContents.Tab.Gold);
        Run(0.5f);
        Assert.Equal(
            (gifts, gifts == 1),
            (GameObject.FindAll<FreeRewardCard>().Count(), ShopPopup.Instance.Tabs[0].RedDot.IsActive)
        );
    }

    [Fact]
    public void One_tap_claims_all_steps_of_a_free_reward_that_have_no_pause_between_them()
    {
        FreeRewardCard.ClaimAll([ShopFreeRewards.CrystalRewards[3]]);
        Assert.Equal(
            (3, false),
            (ProtectedData.Get(SaveKeys.Crystals), ShopFreeRewards.CrystalRewards[3].IsLeftToday())
        );
        FreeRewardCard.ClaimAll([DailyFreeRewards.All[3]]);
        Assert.Equal((2, 4), DailyFreeRewards.All[3].NextClaim());
    }

    [Fact]
    public void Buying_a_feature_card_raises_its_talent()
    {
        ProtectedData.Set(SaveKeys.Gold, 5000);
        ProtectedData.Set(SaveKeys.CampaignLevel, 2);
        Assert.False(TalentCards.TryBuy(SaveKeys.CardDamage));
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        Assert.True(TalentCards.TryBuy(SaveKeys.CardDamage));
        Assert.Equal(
            (0, 1, true),
            (
                ProtectedData.Get(SaveKeys.Gold),
                TalentCards.GetLevel(SaveKeys.CardDamage),
                TalentLevels.CountTrainedLevels() > 0
            )
        );
        // Cards are part of the shop, so the daily quest counts the purchase.
        Assert.Equal(1, QuestManager.Instance.Daily.GetProgress((int)DailyQuest.Buy));
    }

    [Fact]
    public void Feature_card_received_as_a_bonus_raises_its_talent()
    {
        ProtectedData.Set(SaveKeys.CardShieldTime, 1);
        TalentCardsPopup.Show();
        World.RunFrame();
        Assert.True(TalentLevels.Get(TalentLevels.GetCardTalent(SaveKeys.CardShieldTime, 1).Talent) > 0);
    }

    [Fact]
    public void Card_screen_announces_beside_the_price_that_the_next_visit_brings_the_card_for_free()
    {
        string said = Localizer.Localize("talent_card_gift");
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        foreach (int level in new[] { 0, 1 })
        {
            TalentCardsPopup.Show();
            Run(1);
            Assert.Equal(
                (level, level == 0),
                (
                    TalentCards.GetLevel(SaveKeys.CardSuperTime),
                    TalentCardsPopup.Instance.DetailsView.RequirementText.Value == said
                )
            );
            TalentCardsPopup.Instance.Hide();
            Run(1);
        }
    }

    [Theory]
    [InlineData(SaveKeys.CardShieldTime)]
    [InlineData(SaveKeys.CardSlowBullet)]
    public void Talent_card_names_the_VIP_level_that_grants_it(string card)
    {
        int told = int.Parse(string.Concat(TalentCards.FindFreeSourceText(card)!.Where(char.IsDigit)));
        VipStatus.SetLevel(told - 1);
        Assert.Equal(0, TalentCards.GetLevel(card));
        VipStatus.SetLevel(told);
        Assert.Equal((1, null), (TalentCards.GetLevel(card), TalentCards.FindFreeSourceText(card)));
    }

    /// <summary>The talent must rise even if the player never opens the card screen.</summary>
    [Fact]
    public void Feature_card_from_a_gift_code_raises_its_talent_at_once()
    {
        GiftCodeRequests.GrantGift(
            new RedeemedGift
            {
                Code = "C",
                Title = "T",
                ItemsJson = """{"CARD_DAMAGE_GOLD":1}""",
            }
        );
        Assert.Equal(9, TalentLevels.Get(TalentId.Damage));
    }

    [Fact]
    public void Every_third_lost_battle_shows_another_running_offer_until_all_were_shown()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        Assert.All(Enumerable.Range(0, 6), static _ => Assert.Null(ResultOffers.RollNextOffer()));
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        ListedOffer?[] shown = [.. Enumerable.Range(0, 60).Select(static _ => ResultOffers.RollNextOffer())];
        Assert.All(shown.Index(), static battle => Assert.True(battle.Item == null || battle.Index % 3 == 1));
        Assert.Equal(
            OfferCatalog.Running.Select(static offer => offer.TextKey),
            shown.OfType<ListedOffer>().Select(static offer => offer.TextKey)
        );
    }
}
