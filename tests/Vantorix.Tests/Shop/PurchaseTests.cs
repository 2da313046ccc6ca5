/*
 * Checks what the player receives and pays when buying in the shop, mostly by purchases through
 * ProductStore.PayAndGrant. Tests walk the product catalogue, top up the purse through
 * BuyWithFullPurse, buy, and compare saved amounts before and after. Balances, goods and passes
 * live in static game state, so loops over products wipe the save at the start of each round.
 * Other tests drive the store card, restart the game around a purchase, or move the clock to check
 * daily coins.
 */
namespace Vantorix.Tests;

public sealed class PurchaseTests : GameTest
{
    static readonly DateTime Morning = new(2026, 3, 2, 9, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Play money grows with the date, so a fixed clock keeps exact balances predictable. Tests
    /// that need time to pass replace this clock themselves.
    /// </summary>
    public PurchaseTests() => DeviceClock.SystemClock = static () => Morning;

    static Product FindProduct(string sku) => ProductCatalog.Find(sku)!;

    /// <summary>
    /// Adds 20000 cents to the present balance instead of replacing it, so a caller can work out
    /// the purse beforehand as Balance + 20000. A campaignPart of 0 is passed on for products that
    /// need no part.
    /// </summary>
    static PurchaseResult BuyWithFullPurse(Product product, int campaignPart = 0)
    {
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 20000);
        return ProductStore.PayAndGrant(product, campaignPart);
    }

    /// <summary>
    /// Returns the goods that can be counted. Random ones cannot, nor can clan gold, which is stored on the server.
    /// </summary>
    static IEnumerable<(RewardType Id, int Amount)> Counted(Product product) =>
        product
            .Contents.Items.Where(static good =>
                StoredNames.TryParse<RewardType>(good.Name, out _)
                && !good.Name.StartsWith("RANDOM")
                && good.Name != "CLAN_GOLD"
            )
            .Select(static good => (good.DisplayedReward, good.Amount));

    /// <summary>
    /// Adds up the stock of stones 1 to 10, because a random stone may land in any of them and just
    /// the total can be foretold.
    /// </summary>
    static int Stones => Enumerable.Range(1, 10).Sum(StoneStock.GetCount);

    /// <summary>
    /// Totals the pieces of items 0 to 98 in ranks 0 to 4, so a random draw is seen whichever item
    /// it hits.
    /// </summary>
    static int ItemPieces =>
        Enumerable
            .Range(0, 5)
            .Sum(static rank => Enumerable.Range(0, 99).Sum(item => MatrixStock.GetPieces(rank, item)));

    [Fact]
    public void Every_product_grants_its_listed_goods_and_owes_only_goods_of_choice()
    {
        Assert.NotEmpty(ProductCatalog.All);
        List<string> wrong = [];
        foreach (Product product in ProductCatalog.All)
        {
            // Wiping comes first, because goods from the previous product would distort the counts
            // and could make this one unsellable. The settings below must follow it, or they would
            // be wiped as well.
            SaveData.DeleteAll(false);
            SavedValues.SetInt("FlashSkinShow", (int)WeeklySaleSkin.Ship4Skin3);
            PilotChoice.ChosenPilot = 3;
            ProtectedData.Set(SaveKeys.Energy, 1);
            (RewardType Id, int Amount)[] goods = [.. Counted(product)];
            // Keeps the order of goods, since Zip pairs the two arrays by position.
            int[] before = [.. goods.Select(static good => Rewards.GetOwnedAmount(good.Id))];
            int stones = Stones;
            int pieces = ItemPieces;
            IReadOnlyList<PackItem> pack = product.Contents.Items;
            PurchaseResult result = BuyWithFullPurse(product);
            // An unlockable good must end at exactly 1, while others must grow by their listed
            // amount: with 1 energy before and 10 listed, 11 are needed. A product that listed the
            // same countable good twice would fail, as each entry is compared with the whole
            // growth.
            bool arrived = goods
                .Zip(before)
                .All(static pair =>
                    Rewards.IsUnlockable(pair.First.Id)
                        ? Rewards.GetOwnedAmount(pair.First.Id) == 1
                        : Rewards.GetOwnedAmount(pair.First.Id) - pair.Second == pair.First.Amount
                );
            // Stones named in the pack count along with random ones, because Stones can't tell
            // them apart. A pack with 3 random and 5 named stones must raise the total by 8.
            int drawnStones = pack.Where(static good =>
                    good.Name is "RANDOM_EVOLVE_STONE" || good.Name.StartsWith("EVOLVE_STONE")
                )
                .Sum(static good => good.Amount);
            int drawnPieces = pack.Where(static good => good.Name != "PIECE" && good.Name.Contains("PIECES"))
                .Sum(static good => good.Amount);
            // For a SHIP good, Amount is the number of the ship and not a quantity. A pack without
            // ships passes, since All is true for an empty sequence.
            bool ships = pack.Where(static good => good.Name == "SHIP").All(static good => Ships.IsOwned(good.Amount));
            Check(result.Success, "is not sold");
            Check(arrived, "does not grant its goods");
            Check(ships, "does not unlock its ships");
            Check(Stones - stones == drawnStones, "does not grant its random stones");
            Check(ItemPieces - pieces == drawnPieces, "does not grant its random pieces");
            // Goods of choice are recorded as owed until the player picks, one entry for each such
            // good whatever its amount.
            Check(
                OwedGoods.Count == pack.Count(static good => good.Name.StartsWith("CHOICE")),
                "does not owe its goods of choice"
            );
            // Compares the total itself and not a difference, which works because the save was
            // wiped before the purchase.
            Check(ProtectedData.Get(SaveKeys.VipPoints) == product.Dollars, "does not grant its VIP points");

            // Collects problems instead of failing at once, so one run names all products that are
            // wrong and not just the first.
            void Check(bool isRight, string problem)
            {
                if (!isRight)
                    wrong.Add($"{product.Id} {problem}");
            }
        }
        Assert.Empty(wrong);
    }

    /// <summary>The store card before the purchase and the reward list after it must show the same ship.</summary>
    [Fact]
    public void Ship_products_show_the_name_and_icon_of_their_ship() =>
        Assert.All(
            ProductCatalog.All.Where(static product => product.Kind == PurchaseCategory.UnLock),
            static product =>
            {
                // Single throws if such a product holds more or less than one good, so a bundle of
                // ships can't use this kind without changing the test.
                PackItem good = product.Contents.Items.Single();
                Assert.Equal(ItemInfo.OfShip(good.Amount), ItemInfo.Of(good.DisplayedReward));
                Assert.Equal(Sprite.Load(ShipLooks.GetSpriteName(good.Amount)), good.Icon);
            }
        );

    /// <summary>
    /// Effects of the packs without goods, by name of the pack. The clan pass is missing because the server stores it,
    /// and no_videos because it is not for sale.
    /// </summary>
    static readonly Dictionary<string, Func<bool>> PackEffects = new()
    {
        ["double_gold"] = static () => BattleGold.AddPurchasedBonus(1000) == 2000,
        ["gold_subscription"] = static () => BattleGold.AddPurchasedBonus(1000) == 1200,
        ["crystal_subscription"] = static () => Subscriptions.IsActive(SubscriptionKind.CrystalSubscription),
        ["legendary_subscription"] = static () => Subscriptions.IsActive(SubscriptionKind.LegendarySubscription),
        ["battle_subscription"] = static () => ResultWheelPopup.IsSubscribed,
        ["double_crystals"] = static () =>
            ShopContents.GetOffers(ShopContents.Tab.Crystals).Count(static offer => offer.IsDoubled) > 3,
        ["universe_pass"] = static () => UniverseXManager.HasPass,
        ["sub_event_pass"] = static () => EventMode.GetCoinsPerWave(1) > 1 && OfferCounters.HasEventSubscription(),
        ["double_wins"] = static () => MatchBoosts.AreWinsDoubled,
        ["no_losses"] = static () => MatchBoosts.AreDefeatsFree,
        ["wins_and_losses"] = static () => MatchBoosts.AreWinsDoubled && MatchBoosts.AreDefeatsFree,
        ["battle_pass"] = static () => BattlePassManager.IsPassBought(),
        ["mission_pass"] = static () => MissionTrack.IsPassBought(),
        ["campaign_pass"] = static () => MilestoneRewards.IsCampaignPartBought(1),
        ["energy_pass"] = MilestoneRewards.IsEnergyPassBought,
    };

    [Fact]
    public void Every_pack_without_goods_has_its_promised_effect()
    {
        string[] elsewhere = ["clan_pass", "no_videos"];
        foreach (
            Product product in ProductCatalog.All.Where(product =>
                product.Contents.Items.Count == 0 && !elsewhere.Contains(product.Contents.Name)
            )
        )
        {
            SaveData.DeleteAll(false);
            // The pass is reset on the manager too, because the effect has to be off before the
            // purchase.
            UniverseXManager.Instance.SetHasPass(false);
            // A new pack without goods needs an entry in PackEffects or in the exceptions above.
            // Otherwise this lookup throws and the test fails.
            Func<bool> isOpen = PackEffects[product.Contents.Name];
            // Without this check, an effect that is on from the start would pass as a result of
            // the purchase.
            Assert.False(isOpen(), product.Id);
            // Part 1 matches the campaign_pass entry, which asks whether part 1 is bought.
            BuyWithFullPurse(product, campaignPart: 1);
            Assert.True(isOpen(), product.Id);
        }
    }

    /// <summary>Covers ships, skins, cards, packs that are sold once, and running subscriptions and passes.</summary>
    [Fact]
    public void Products_that_the_player_owns_for_good_are_not_sold_again()
    {
        PurchaseCategory[] once =
        [
            PurchaseCategory.Subscription,
            PurchaseCategory.BossPack,
            PurchaseCategory.StartPack,
            PurchaseCategory.BattlePass,
            PurchaseCategory.ZorvanePass,
            PurchaseCategory.UnLock,
        ];
        foreach (Product product in ProductCatalog.All)
        {
            SaveData.DeleteAll(false);
            Assert.True(BuyWithFullPurse(product).Success);
            // Read after the first purchase, so it tells whether a second one would still bring
            // something that the player lacks.
            bool isWorthIt = product.Contents.Items.Any(static good => good.ShownAmount > 0 && !good.IsAlreadyOwned);
            // Repeats the sum that BuyWithFullPurse is about to store, which gives the balance
            // just before payment.
            int purse = PlayMoney.Balance + 20000;
            bool isSold = BuyWithFullPurse(product).Success;
            // A sale must cost exactly its price, and a refusal must cost nothing.
            Assert.Equal(isSold ? purse - product.PriceInCents : purse, PlayMoney.Balance);
            // Products without goods may be sold again unless their kind is in the list. Products
            // with goods may be sold again while at least one good is still worth having.
            Assert.False(
                isSold && (once.Contains(product.Kind) || (product.Contents.Items.Count > 0 && !isWorthIt)),
                $"{product.Id} was sold twice"
            );
        }
    }

    /// <summary>Talents can also be raised with gold, beyond the levels that the cards grant.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void Gold_cards_are_not_sold_if_the_talents_have_reached_their_level(int startPower, bool isSold)
    {
        // Damage and SuperTime already stand at their card levels, so PowerUp alone decides
        // whether the cards have anything to give.
        foreach (
            (TalentId talent, int level) in new[]
            {
                (TalentId.Damage, 9),
                (TalentId.SuperTime, 12),
                (TalentId.PowerUp, startPower),
            }
        )
            TalentLevels.Set(talent, level, TalentSource.Convert, null);
        Assert.Equal(isSold, BuyWithFullPurse(FindProduct("goldcards")).Success);
        // PowerUp ends at 3 in both cases: the sale raises it from 2, or it was there already.
        // Crystals come with the cards, so a refused sale must leave none.
        Assert.Equal((3, isSold), (TalentLevels.Get(TalentId.PowerUp), ProtectedData.Get(SaveKeys.Crystals) > 0));
    }

    [Fact]
    public void Random_pieces_never_belong_to_a_skin_that_the_player_owns()
    {
        MatrixItem[] owned = [MatrixItem.GetItems(MatrixRank.S)[0], MatrixItem.GetItems(MatrixRank.S)[9]];
        foreach (MatrixItem skin in owned)
            skin.Unlock(ItemSource.Iap, null);
        // Each pack has to draw four different skins. Five packs of four entries with 2 pieces
        // each give the 40 pieces expected below, none of them for the two owned skins.
        for (int pack = 0; pack < 5; pack++)
            Assert.Equal(
                4,
                PackContents
                    .Parse("S_PIECES 2 S_PIECES 2 S_PIECES 2 S_PIECES 2")
                    .Grant(null, TransactionSource.IAP)
                    .Ids.Distinct()
                    .Count()
            );
        Assert.Equal((0, 40), (owned.Sum(static skin => skin.CollectedPieces), ItemPieces));
    }

    /// <summary>One product of each kind, and purchases with gold, crystals and coins.</summary>
    static readonly Dictionary<string, Func<bool>> Purchases = new(
        ProductCatalog
            .All.GroupBy(static product => product.Kind)
            .Select(static kind =>
                KeyValuePair.Create(
                    kind.Key.ToString(),
                    () => ProductStore.PayAndGrant(kind.First(static product => !ShopContents.IsOwned(product))).Success
                )
            )
    )
    {
        // These purchases bypass ProductStore and take their price from the currencies that the
        // test below fills in. Each delegate runs anew at every call, so offers are looked up at
        // the time of purchase.
        ["lent ship"] = static () => RentedShip.TryRent(RentedShip.OfferedShip, forDay: true),
        ["skin of the week"] = static () => WeeklySkinOffer.TryBuy(WeeklySkinOffer.ChooseShip()),
        ["boss rush shop"] = static () => BossRushShop.Buy(0) != null,
        ["talent"] = static () => UniverseXTalentTree.TryLearn(UniverseXTalentTree.Find(1, TalentSide.Middle)!),
        ["step of the pass"] = BattlePassManager.TryBuyLevel,
    };

    /// <summary>
    /// Passes names instead of delegates, so each kind becomes a test case of its own that can be
    /// read in the results.
    /// </summary>
    public static TheoryData<string> KindsOfPurchase => [.. Purchases.Keys];

    [Theory, MemberData(nameof(KindsOfPurchase))]
    public void Killing_the_game_after_a_purchase_loses_neither_goods_nor_money(string kind)
    {
        static string Wealth() => $"{PlayMoney.Balance} {ProgressStore.ReadProgress().CalculatePossessionsDigest()}";
        foreach (
            (string key, int amount) in new[]
            {
                (SaveKeys.CampaignLevel, 60),
                (SaveKeys.Gold, 900_000),
                (SaveKeys.Crystals, 9_000),
                (SaveKeys.BossRushCoins, 90_000),
                (SaveKeys.UniverseCoins, 9_000),
                ("PlayMoneyDC", PlayMoney.Balance + 20_000),
            }
        )
            ProtectedData.Set(key, amount);
        PilotChoice.ChosenPilot = 3;
        foreach (int ship in new[] { 1, 2, 3, 4, 5 })
            Ships.Unlock(ship);
        // The boss rush purchase takes offer 0, so offers must be picked before it. The frame
        // after this gets the whole setup saved, or the first restart would lose it.
        BossRushShop.PickOffers();
        World.RunFrame();
        string before = Wealth();
        Assert.True(Purchases[kind]());
        // No frame has run since the purchase, so payment and goods must vanish together. If just
        // one of them had been saved, the wealth would differ from before.
        TestProfile.Restart();
        Assert.Equal(before, Wealth());

        Assert.True(Purchases[kind]());
        World.RunFrame();
        string after = Wealth();
        // Proves that Wealth notices this purchase. Otherwise the comparison after the restart
        // would pass even if the goods were lost.
        Assert.NotEqual(before, after);
        TestProfile.Restart();
        Assert.Equal(after, Wealth());
    }

    [Fact]
    public void Two_quick_taps_on_the_store_card_buy_once()
    {
        int answers = 0;
        ProductStore.Buy("crystal3", _ => answers++);
        Run(0.5f);
        StorePurchasePopup card = StorePurchasePopup.Instance;
        // Both taps come without a frame between them, before the card can react by closing. The
        // starting 1000 cents would pay for two at 499 each, so a second sale would show as a
        // balance of 2 instead of 501.
        card.BuyButton.Clicked.Raise();
        card.BuyButton.Clicked.Raise();
        Run(1);
        Assert.Equal((1, 501, 20), (answers, PlayMoney.Balance, ProtectedData.Get(SaveKeys.Crystals)));
    }

    [Fact]
    public void Play_money_starts_with_ten_coins_gets_one_a_day_and_never_goes_below_zero()
    {
        Assert.Equal(1000, PlayMoney.Balance);
        Assert.False(ProductStore.PayAndGrant(FindProduct("crystal5")).Success);
        Assert.True(ProductStore.PayAndGrant(FindProduct("crystal4")).Success);
        // The price of 999 leaves 1 of the 1000 cents, while the dearer crystal5 was refused.
        Assert.Equal((1, 50), (PlayMoney.Balance, ProtectedData.Get(SaveKeys.Crystals)));
        DeviceClock.SystemClock = static () => Morning.AddDays(3);
        // Three days add 100 cents each to the remaining 1. The second read must not credit the
        // same days again.
        Assert.Equal(301, PlayMoney.Balance);
        Assert.Equal(301, PlayMoney.Balance);
        // The date is wrong for a while, then correct again.
        foreach (int day in (int[])[403, 3])
        {
            DeviceClock.SystemClock = () => Morning.AddDays(day);
            Assert.Equal(3301, PlayMoney.Balance);
        }
    }

    [Fact]
    public void Free_gold_and_its_cooldown_grow_with_the_level()
    {
        (int Gold, int Seconds)[] byLevel =
        [
            .. new[] { 1, 30, 130 }.Select(static level =>
            {
                // The level is shared state, so both values are read at once, before the next
                // level overwrites it.
                ProtectedData.Set(SaveKeys.CampaignLevel, level);
                return (PurchasePopup.FreeGoldAmount, PurchasePopup.GetFreeGoldCooldownSeconds());
            }),
        ];
        // Sorting without duplicates leaves a list unchanged just when it strictly rises. Amounts
        // of 5, 5, 7 would be compared with 5, 7 and fail.
        Assert.Equal(byLevel.Select(static row => row.Gold).Distinct().Order(), byLevel.Select(static row => row.Gold));
        Assert.Equal(
            byLevel.Select(static row => row.Seconds).Distinct().Order(),
            byLevel.Select(static row => row.Seconds)
        );
    }

    [Fact]
    public void Leaving_the_event_while_the_store_card_closes_causes_no_errors()
    {
        List<string> errors = [];
        Action<LogKind, string> listen = (kind, text) =>
        {
            if (kind >= LogKind.Error)
                errors.Add(text);
        };
        TestProfile.Begin();
        Scenes.Load("EventsHome");
        Run(0.2f);
        Scenes.Load("Event");
        Run(0.5f);
        GameObject.Find("Event/Tabs/Coins")!.GetInChildren<Button>()!.Click();
        Run(0.2f);
        GameObject.FindFirst<EventScreen>()!.CoinPackOffers.GetInChildren<OfferCard>()!.Button.Click();
        Run(0.5f);
        Assert.True(StorePurchasePopup.HasInstance);
        // Listening starts once the card is open, so errors from loading the event scenes don't
        // count.
        Log.Written += listen;
        // The scene changes with no frame in between, so the card is still closing when its screen
        // goes away. The run that follows gives late callbacks time to fail.
        StorePurchasePopup.Instance.CancelButton.Click();
        Scenes.Load("Home");
        Run(1);
        Log.Written -= listen;
        Assert.False(StorePurchasePopup.HasInstance);
        Assert.Empty(errors);
    }
}
