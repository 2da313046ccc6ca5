/*
 * Checks how SaleOfTheDay picks a daily pack, how long the pack runs and how its price reaches the
 * hangar and the event popups. Most tests prepare the profile with owned ships, a sale day or
 * saved numbers, call ChooseTodaysPack and then read the outcome. Time comes from
 * DeviceClock.SystemClock, which a test replaces to move on. The clock and the sale day have to be
 * set before the pack is chosen, since the choice and the end time follow from them.
 */
namespace Vantorix.Tests;

public class DailyOfferTests : ShopTest
{
    [Fact]
    public void Hangar_shows_the_regular_price_as_soon_as_a_sale_ends()
    {
        const int Ship = 8;
        // The running sale is written straight into the save, as pack 13, today's day of the year
        // and an end one hour after Noon, so nothing depends on a choice.
        SaveData.SetInt(SaleOfTheDay.PackKey, 13);
        SaveData.SetInt("TimeSale", Noon.DayOfYear);
        PlayerValues.WriteTimestamp(SaveKeys.SalePackEnd, Noon.AddHours(1));
        Scenes.Load("Hangar");
        World.RunFrame();
        HangarScreen.Instance!.ClickShip(Ship);
        HangarDetailsPanel hangar = HangarScreen.Instance.DetailsPanel;
        // The first character of the price is cut off, so that only the number is compared,
        // together with the state of the badge.
        string Price() => $"{hangar.StorePriceText.Value[1..]} {hangar.SaleBadge.IsActive}";
        Assert.Equal("19.99 True", Price());
        // This is one hour past the end. The panel stays open and no ship is clicked again, so the
        // price has to change by itself within the frames that follow.
        DeviceClock.SystemClock = static () => Noon.AddHours(2);
        RunFrames(60);
        Assert.Equal("29.99 False", Price());
    }

    [Fact]
    public void Ship_on_daily_sale_costs_no_more_in_the_hangar()
    {
        static string Sold() => ShopContents.GetCurrentVersion(ProductCatalog.Find("spaceship5")!).Id;
        Assert.Equal("spaceship5", Sold());
        SaleOfTheDay.ChooseTodaysPack();
        Assert.Equal("spaceship5sale", Sold());
        // Buying the reduced product uses up the offer, so the lookup has to fall back to the
        // regular one.
        TestStore.Buy("spaceship5sale");
        Assert.Equal("spaceship5", Sold());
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
    public void Daily_offer_ends_when_the_player_gets_its_ship_in_another_way()
    {
        SaleOfTheDay.ChooseTodaysPack();
        Assert.True(SaleOfTheDay.IsRunning);
        // Without a sale day being set, the chosen pack is the one with ship 5, as spaceship5sale
        // shows in the test above.
        Ships.Unlock(5);
        Assert.False(SaleOfTheDay.IsRunning);
    }

    [Theory]
    [InlineData(-2, 8)]
    [InlineData(9, 3)]
    public void Daily_offer_ends_after_eight_hours_or_at_midnight(int afterNoon, int hours)
    {
        // Two hours before Noon is 10:00, and eight hours later is still the same day. Nine hours
        // after Noon is 21:00, where midnight cuts the offer down to three hours.
        DeviceClock.SystemClock = () => Noon.AddHours(afterNoon);
        SaleOfTheDay.ChooseTodaysPack();
        Assert.Equal(TimeSpan.FromHours(hours), SaleOfTheDay.EndTime - TrustedTime.Instance.Now);
    }

    /// <summary>The same day of the year is a new day all the same.</summary>
    [Fact]
    public void Offers_appear_again_when_the_player_returns_after_exactly_a_year()
    {
        SaveData.SetInt(SaveKeys.DaysPlayed, 12);
        for (int year = 0; year < 2; year++)
        {
            DeviceClock.SystemClock = () => Noon.AddYears(year);
            // In the second pass the save still holds the pack and the seen news of a year ago,
            // with the same day of the year. Neither may count as today's.
            Assert.Equal((false, true), (SaleOfTheDay.IsRunning, SeenNews.UpdateRedDot("Place", 1)));
            SaleOfTheDay.ChooseTodaysPack();
            SeenNews.MarkSeen("Place", 1);
            // Pacing lets one offer start and refuses the next. The second pass proves that this
            // block has also expired.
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
        // Day 10 lies past the nine days with fixed offers that are tested below.
        OfferCounters.SetSaleDay(10);
        int[] packs =
        [
            .. Enumerable
                .Range(0, 60)
                .Select(static day =>
                {
                    // The query runs while the array is being built, day after day, so each choice
                    // sees what the earlier days have saved.
                    DeviceClock.SystemClock = () => Noon.AddDays(day);
                    SaleOfTheDay.ChooseTodaysPack();
                    PlayHistory.CountDayPlayed();
                    return SaveData.GetInt(SaleOfTheDay.PackKey);
                }),
        ];
        // The first three days lack three predecessors and are skipped. Day 3 is compared with
        // days 0 to 2, day 4 with days 1 to 3.
        Assert.All(packs.Index().Skip(3), day => Assert.DoesNotContain(day.Item, packs[(day.Index - 3)..day.Index]));
    }

    /// <summary>On these days, the offers are not random.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(9)]
    public void Each_of_the_first_days_has_an_offer_that_the_player_does_not_own(int ships)
    {
        OwnFirstShips(ships);
        for (int day = 1; day <= 9; day++)
        {
            // The lambda shares the loop variable, which is fine as long as the clock is read
            // within the same pass.
            DeviceClock.SystemClock = () => Noon.AddDays(day);
            OfferCounters.SetSaleDay(day);
            SaleOfTheDay.ChooseTodaysPack();
            Assert.True(SaleOfTheDay.IsRunning, $"day {day}");
        }
    }

    [Fact]
    public void Packs_with_ships_are_offered_less_often_to_players_who_own_one_of_them()
    {
        SalePackType[] packs = [SalePackType.FourShips, SalePackType.TwoShips, SalePackType.UltraPack];
        // The weights are stored in an array before the ships are unlocked. A lazy query would
        // read them afterwards and compare them with themselves.
        int[] before = [.. packs.Select(SalePackOdds.GetWeight)];
        foreach (int ship in new[] { 4, 8 })
            ProductStore.UnlockShip(ship);
        Assert.All(
            packs.Zip(before),
            static pack => Assert.InRange(SalePackOdds.GetWeight(pack.First), 1, pack.Second - 1)
        );
    }

    [Theory]
    [InlineData(7, false)]
    [InlineData(8, true)]
    public void Daily_stone_pack_opens_by_itself_only_if_the_player_owns_the_ship(int ships, bool opens)
    {
        OwnFirstShips(ships);
        SaveData.SetInt(SaleOfTheDay.PackKey, (int)SalePackType.StonePack8);
        // Opening by itself is judged by the price, where up to 1000 counts as yes.
        Assert.Equal(opens, SaleOfTheDay.Price <= 1000);
    }
}
