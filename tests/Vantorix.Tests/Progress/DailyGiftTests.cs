/*
 * Drives the daily gift, the subscription and the welcome back gift through a simulated clock. A
 * test sets DeviceClock.SystemClock to a day and calls HomeScreen.BeginDayIfNew, then compares
 * what the player owns or what RewardPopup shows. Where isOnHomeScreen is false, the goods are
 * read straight after the call; at home, payment is expected only once a frame has run. The
 * constructor begins a level 1 profile on UsualDay, and day offsets count from there.
 */
namespace Vantorix.Tests;

public class DailyGiftTests : HomeTest
{
    public DailyGiftTests() => BeginOnAUsualDay(level: 1);

    [Fact]
    public void Daily_gifts_pay_exactly_what_the_calendar_shows()
    {
        // Two ids share the icon of the bomb. The energy of the roguelite mode is refilled each day.
        RewardType[] goods =
        [
            .. Enum.GetValues<RewardType>().Except([RewardType.UniverseXEnergy]).DistinctBy(Rewards.FindIcon),
        ];
        // Keeps the order of goods, so that Zip can pair each good with its amounts before and
        // after the day.
        int[] Count() => [.. goods.Select(Rewards.GetOwnedAmount)];
        DailyGiftPopup.Instance.Show(0);
        List<string> wrong = [];
        foreach ((int day, DailyGiftCell cell) in DailyGiftPopup.Instance.DayCells.Index())
        {
            int[] before = Count();
            // The first index is 0, so the first cell belongs to UsualDay itself and is reported
            // as day 1.
            DeviceClock.SystemClock = () => UsualDay.AddDays(day);
            HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
            // Only goods whose amount has changed are joined, so a gift that pays a second kind
            // gives a longer text and no longer matches the cell.
            string paid = string.Join(
                ", ",
                goods
                    .Zip(before, Count())
                    .Where(static good => good.Second != good.Third)
                    .Select(static good =>
                        $"{Rewards.FindIcon(good.First)?.Name} {Rewards.FormatAmount(good.First, good.Third - good.Second, "")}"
                    )
            );
            string shown = $"{cell.Icon.Sprite!.Name} {cell.AmountText.Value}";
            if (paid != shown)
                wrong.Add($"day {day + 1}: {paid} instead of {shown}");
        }
        Assert.Empty(wrong);
    }

    /// <summary>The operator may correct the day of the gift, but the game must not wait for that.</summary>
    [Fact]
    public void Daily_gift_advances_by_itself_even_where_the_operator_may_correct_its_day()
    {
        OperatorRules.Current.CanCorrectDailyGifts = true;
        for (int day = 1; day <= 3; day++)
        {
            DateTime now = UsualDay.AddDays(day - 1);
            DeviceClock.SystemClock = () => now;
            HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
            Assert.Equal((day, day), (DailyGifts.LastClaimedDay, PlayHistory.GetDaysPlayed()));
        }
    }

    [Fact]
    public void Daily_gift_is_paid_exactly_once_even_if_the_game_is_killed()
    {
        HomeScreen.BeginDayIfNew();
        TestProfile.Restart();
        // The restart came before any frame had run, so the gift must still be unpaid and not
        // lost.
        Assert.Equal(0, Rewards.GetOwnedAmount(RewardType.Gold));

        HomeScreen.BeginDayIfNew();
        World.RunFrame();
        TestProfile.Restart();
        Assert.Equal(1000, Rewards.GetOwnedAmount(RewardType.Gold));
        // The same day begins again after the payment, and the gold must stay at 1000.
        HomeScreen.BeginDayIfNew();
        Assert.Equal(1000, Rewards.GetOwnedAmount(RewardType.Gold));
    }

    [Fact]
    public void Subscription_still_pays_its_day_if_the_player_leaves_before_claiming_the_daily_gift()
    {
        TestStore.Buy("subgold");
        int paid = Rewards.GetOwnedAmount(RewardType.Gold);
        DeviceClock.SystemClock = static () => UsualDay.AddDays(1);
        HomeScreen.BeginDayIfNew();
        World.RunFrame();
        // Holds only the gold that the second day has brought so far, since the amount after the
        // purchase is subtracted.
        int gift = Rewards.GetOwnedAmount(RewardType.Gold) - paid;
        // All three visits fall on the same day, so the 3000 must arrive once and not three times.
        for (int visit = 0; visit < 3; visit++)
        {
            TestProfile.Restart();
            HomeScreen.BeginDayIfNew();
            World.RunFrame();
        }
        Assert.Equal(paid + gift + 3000, Rewards.GetOwnedAmount(RewardType.Gold));
    }

    [Fact]
    public void Daily_gift_also_comes_on_the_same_date_of_a_later_year()
    {
        DateTime newYear = new(2031, 1, 1, 10, 0, 0, DateTimeKind.Utc);
        // The index counts gifts while the year moves the clock: 1 January of 2031, 2033 and 2034
        // must give days 1, 2 and 3. Comparing only day and month would miss the later two.
        foreach ((int index, int year) in new[] { 0, 2, 3 }.Index())
        {
            DeviceClock.SystemClock = () => newYear.AddYears(year);
            HomeScreen.BeginDayIfNew();
            Assert.Equal(index + 1, DailyGifts.LastClaimedDay);
            CloseDailyGift();
        }
        // Each return after such a long absence also brings a welcome gift.
        Assert.Equal(2, Rewards.GetOwnedAmount(RewardType.MythicalChest));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Daily_gift_and_earlier_rewards_are_shown_one_after_the_other_with_their_own_titles(bool isHome)
    {
        HomeScreen.BeginDayIfNew();
        CloseDailyGift();
        UnclaimedRewards.ShowRecorded();
        UnclaimedRewards.Add(new RewardList().AddGranted(RewardType.Gold, 500));
        DeviceClock.SystemClock = static () => UsualDay.AddDays(1);
        // In this case the day has already begun elsewhere, and the call at home must still show
        // its gift.
        if (!isHome)
            HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
        HomeScreen.BeginDayIfNew();
        (string, int)[] told = [Told(), Told()];
        Assert.Equal(
            [(Localizer.Localize("title_day", 2), 3), (Localizer.Localize("reward_earned_before"), 500)],
            told
        );
        HomeScreen.BeginDayIfNew();
        Assert.False(RewardPopup.Instance.IsOpen);

        static (string, int) Told()
        {
            // The popup gets time to open, and its texts are read before the claim, which makes
            // way for the next reward.
            Run(1.5f);
            RewardPopup shown = RewardPopup.Instance;
            (string, int) first = (shown.HeaderLineText.Value, shown.ListCards[0].Amount);
            shown.ClickClaim();
            return first;
        }
    }

    [Fact]
    public void Welcome_back_gift_is_shown_at_home_even_if_the_day_began_on_another_screen()
    {
        HomeScreen.BeginDayIfNew();
        List<string> told = [];
        // Day 9 follows nine days of absence, but day 10 comes directly after it, so it has the
        // usual title with 3 for the third gift.
        foreach (int day in (int[])[9, 10])
        {
            CloseDailyGift();
            DeviceClock.SystemClock = () => UsualDay.AddDays(day);
            HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
            HomeScreen.BeginDayIfNew();
            told.Add(RewardPopup.Instance.HeaderLineText.Value);
        }
        Assert.Equal([Localizer.Localize("daily_gift_days_away", 9), Localizer.Localize("title_day", 3)], told);
    }

    [Theory]
    [InlineData(WelcomeCurrency.LessGold)]
    [InlineData(WelcomeCurrency.MoreGold)]
    [InlineData(WelcomeCurrency.Crystals)]
    public void Player_who_returns_after_a_week_or_more_gets_a_gift_that_grows_with_the_absence(
        WelcomeCurrency currency
    )
    {
        Assert.Empty(WelcomeBack.GetGiftPrizes(6, currency));
        Prize[][] gifts = [.. new[] { 7, 20, 40 }.Select(days => WelcomeBack.GetGiftPrizes(days, currency))];
        Assert.All(
            gifts.Zip(gifts.Skip(1)),
            static pair =>
            {
                // The first prize must grow strictly from 7 to 20 to 40 days, while the Id of the
                // last may stay the same.
                Assert.True(pair.First[0].Amount < pair.Second[0].Amount);
                Assert.True(pair.First[^1].Id <= pair.Second[^1].Id);
            }
        );
    }
}
