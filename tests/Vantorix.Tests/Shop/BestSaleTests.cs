/*
 * Checks when a best sale runs, which packs it offers to whom, and how the shop, top bar and
 * purchase popup react to it. A sale starts from an announcement, which a test builds by hand in
 * StartBestSale, takes from SaleCalendar, or requests from a TestServer. The device judges a
 * running sale by DeviceClock.SystemClock, while the server answers by its own clock, so a test
 * has to move the clock that the checked side reads.
 */
namespace Vantorix.Tests;

public class BestSaleTests : ShopTest
{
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
    public void Best_sale_lasts_its_full_days_on_each_device_and_is_announced_until_its_last_day()
    {
        using TestServer server = new();
        // Asks the server anew on each call, so the answer follows the server's clock. It is null
        // when no sale is announced.
        SaleAnnouncement? Announced() => server.Ask<ReadSaleResponse>("anna", new ReadSaleRequest()).Sale;
        DateTime start = new(2026, 3, 28, 9, 0, 0, DateTimeKind.Utc);
        server.SkipTo(start);
        SaleAnnouncement sale = Announced()!;
        DeviceClock.SystemClock = () => start;
        BestSale.StartSale(sale);
        Assert.True(BestSale.IsRunning);
        // The end is the start plus DayCount days. One minute before it the sale still runs, and
        // one minute after it the sale is over.
        DeviceClock.SystemClock = () => start.AddDays(sale.DayCount).AddMinutes(-1);
        Assert.True(BestSale.IsRunning);
        DeviceClock.SystemClock = () => start.AddDays(sale.DayCount).AddMinutes(1);
        Assert.False(BestSale.IsRunning);
        // Games that start on the last day still learn of it.
        server.Clock.Move(TimeSpan.FromDays(sale.DayCount - 0.1));
        Assert.NotNull(Announced());
        // This adds to the move before it. The server is then almost twice DayCount days past the
        // start, well beyond the end.
        server.Clock.Move(TimeSpan.FromDays(sale.DayCount));
        Assert.Null(Announced());
    }

    [Fact]
    public void Best_sale_sells_three_packs_a_day_and_saves_at_least_two_fifths_of_the_price()
    {
        StartBestSale(goods: 1);
        // Saving two fifths leaves at most 0.6 of the usual price. A pack that usually costs 9.99
        // may cost no more than 5.99 here.
        Assert.All(
            BestSale.Offers,
            static offer => Assert.InRange(offer.Product.Dollars, 0, offer.UsualProduct.Dollars * 0.6)
        );
        // Only the first offer is bought, but the checks cover all offers, because the limit of
        // three purchases is shared. After zero, one and two purchases nothing is sold out, and
        // after the third everything is.
        for (int purchase = 0; purchase < 3; purchase++)
        {
            Assert.All(BestSale.Offers, static offer => Assert.False(offer.IsSoldOut));
            TestStore.Buy(BestSale.Offers.First().Product.Id);
        }
        Assert.All(BestSale.Offers, static offer => Assert.True(offer.IsSoldOut));
    }

    /// <summary>The monthly pack appears in every sale that is marked for it. Event coins are only sold during events.</summary>
    [Fact]
    public void Each_best_sale_of_a_year_has_its_packs_and_appears_on_one_tab_of_the_shop()
    {
        // 26 sales, 14 days apart, cover a year. Even rounds are event sales and odd ones are not,
        // so both kinds are checked through all seasons.
        for (int sale = 0; sale < 26; sale++)
        {
            bool isEvent = sale % 2 == 0;
            // Steps of 14 days keep the weekday, so each start is a Friday at 1:00 UTC, from 10
            // April 2026 to 26 March 2027.
            DateTime friday = new DateTime(2026, 4, 10, 1, 0, 0, DateTimeKind.Utc).AddDays(14 * sale);
            DeviceClock.SystemClock = () => friday;
            SaleAnnouncement announced = SaleCalendar.FindSale(friday, isEvent)!;
            BestSale.StartSale(announced);
            // Comparing two booleans checks both directions: the monthly pack comes first if
            // PackMonth is set, and must not come first otherwise. The next line does the same for
            // event coins in the last place.
            Assert.Equal(announced.PackMonth > 0, BestSale.Offers.First().Product.Contents.Name == "month");
            Assert.Equal(isEvent, BestSale.Offers.Last().Product.Contents.Name == "event_coins");
            // Fails if no tab has an offer, and also if two or more have one.
            Assert.Single(Enum.GetValues<ShopContents.Tab>(), static tab => BestSale.FindOffer(tab) != null);
        }
    }

    [Fact]
    public void Regular_packs_are_replaced_by_better_sale_packs_while_a_sale_runs()
    {
        static string Sold(string sku) => BestSale.FindBestDeal(ProductCatalog.Find(sku)!).Id;
        Assert.Equal("crystal4", Sold("crystal4"));
        StartBestSale(goods: 1);
        // Only crystal4 has a better counterpart in this sale. The other two packs must come back
        // unchanged, so a running sale does not replace everything.
        Assert.Equal(
            ("crystal3", "crystal7bestsale", "ticket10"),
            (Sold("crystal3"), Sold("crystal4"), Sold("ticket10"))
        );
        // Uses up the three purchases of the day without buying. The sale has not ended, but its
        // pack can no longer be bought, so the regular one must return.
        OfferCounters.AddBestSalePacksBoughtToday(3);
        Assert.Equal("crystal4", Sold("crystal4"));
    }

    [Fact]
    public void Each_pack_of_gold_is_doubled_once_during_a_best_sale()
    {
        // Fetches the offer again on each call, so that the last check sees the state after the
        // purchase and not an offer from before it.
        static ShopOffer Gold() => ShopContents.GetOffers(ShopContents.Tab.Gold).First();
        StartBestSale(goods: 1);
        Assert.True(Gold().IsDoubled);
        TestStore.Buy(Gold().Product.Id);
        Assert.False(Gold().IsDoubled);
    }

    [Fact]
    public void Top_bar_labels_crystals_while_a_sale_runs_even_if_the_screen_stays_open()
    {
        static bool IsLabelled()
        {
            // The label is read only after a frame has run, which gives the open top bar the
            // chance to notice the change.
            World.RunFrame();
            return TopBar.IsCrystalSaleShown;
        }
        // The scene is loaded once, before the sale. Loading it again later would hide a label
        // that is only set when the screen opens.
        Scenes.Load("Hangar");
        Assert.False(IsLabelled());
        StartBestSale(goods: 1);
        Assert.True(IsLabelled());
        // The sale began two hours before Noon and lasts three days, so it ended two hours before
        // this time.
        DeviceClock.SystemClock = static () => Noon.AddDays(3);
        Assert.False(IsLabelled());
    }

    /// <summary>
    /// The offer depends on the goods of the sale as well as on the missing amount. In the last
    /// case 5000 crystals are missing but only 1,800 are offered, so an offer appears even if it
    /// cannot cover the need.
    /// </summary>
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
        // The range drops the first character of the price, the currency sign, so that only the
        // number is compared.
        Assert.Equal(
            offered,
            $"{PurchasePopup.Instance.AmountText.Value} {PurchasePopup.Instance.StorePriceText.Value[1..]}"
        );
    }

    /// <summary>
    /// The last two cases are consecutive days, 4 and 5 June, and must report the same goods.
    /// </summary>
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

    /// <summary>
    /// Cases on the same date sit on both sides of a limit. Event coins need level 20, and level 19
    /// gets tickets instead. Stones need 8 ships, and 7 give crystals. On 22 May, level 12 gets the
    /// mythical goods and level 11 gets crystals.
    /// </summary>
    [Theory]
    [InlineData(4, 10, true, 19, 3, "tickets")]
    [InlineData(4, 10, true, 20, 3, "event_coins")]
    [InlineData(4, 24, true, 19, 7, "crystals")]
    [InlineData(4, 24, false, 60, 7, "crystals")]
    [InlineData(4, 24, false, 60, 8, "stones")]
    [InlineData(5, 22, false, 11, 3, "crystals")]
    [InlineData(5, 22, false, 12, 3, "mythical")]
    public void Best_sale_offers_other_goods_if_the_player_cannot_use_the_planned_ones(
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
        // Level and ships are set before the sale starts, because the offers depend on them and
        // not only on the date.
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        OwnFirstShips(ships);
        BestSale.StartSale(SaleCalendar.FindSale(friday, isEvent)!);
        // The planned goods are the last offer. The sale must also be running, so a player who
        // cannot use the plan still gets a sale.
        Assert.Equal((true, sold), (BestSale.IsRunning, BestSale.Offers.Last().Product.Contents.Name));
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
        // Waits for the answer, so that the next check shows that there is no sale yet, and not
        // merely that the reply is still on its way.
        TestServer.RunUntil(static () => !ServerLink.HasPendingResponses);
        Assert.False(BestSale.IsRunning);
        // Moves the server from 23:00 on 9 April to 1:00 on 10 April, when the sale has begun.
        server.Clock.Move(TimeSpan.FromHours(2));
        // The wait itself is the final check. It asks again in each round, as a game that stays
        // open would, until an answer starts the sale.
        TestServer.RunUntil(static () =>
        {
            BestSale.RequestSale();
            return BestSale.IsRunning;
        });
    }
}
