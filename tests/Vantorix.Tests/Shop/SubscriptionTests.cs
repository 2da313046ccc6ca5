/*
 * Tests what subscriptions pay, how long they last and which clock decides that. Each test starts
 * a term by a purchase or StartTerm, moves the device clock and reads the state again. Claims and
 * probes change the state they report, so their order matters.
 */
namespace Vantorix.Tests;

public class SubscriptionTests : ShopTest
{
    [Theory]
    [InlineData(SubscriptionKind.GoldenSubscription)]
    [InlineData(SubscriptionKind.CrystalSubscription)]
    [InlineData(SubscriptionKind.LegendarySubscription)]
    public void Subscription_pays_its_goods_once_on_each_day_of_its_term(SubscriptionKind kind)
    {
        TestStore.Buy(Subscriptions.Products[kind]);
        int term = Subscriptions.GetTermDays(kind);
        List<int> paidDays = [];
        // Runs two days past the last paid one, so that a payment after the end would be noticed.
        // With a term of 7, days 0 to 8 are tried and 1 to 6 must pay.
        for (int day = 0; day <= term + 1; day++)
        {
            DeviceClock.SystemClock = () => Noon.AddDays(day);
            if (Subscriptions.ClaimDailyGoods()?.Kind == kind)
                paidDays.Add(day);
            // Eleven hours after noon is still the same day, so a second claim must return
            // nothing.
            DeviceClock.SystemClock = () => Noon.AddDays(day).AddHours(11);
            Assert.Null(Subscriptions.ClaimDailyGoods());
        }
        // The first day is paid with the purchase.
        Assert.Equal(Enumerable.Range(1, term - 1), paidDays);
        Assert.False(Subscriptions.IsActive(kind));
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
        // Changes the stored type while the term is running. The terms told then change as well,
        // so they are looked up by this value and not copied at the start.
        ProtectedData.Set("TypeGoldSub", 99);
        string unknown = Told();
        DeviceClock.SystemClock = static () => Noon.AddDays(31);
        string next = Told();
        // Removed before the assertion, so that a failure does not leave the changed setting
        // behind in the shared instance.
        settings.Remove(nameof(RemoteSettingKey.subscription_controller));
        Assert.Equal(("30 3000", "7 10000", "10 8000"), (running, unknown, next));
    }

    [Fact]
    public void Battle_subscription_grants_a_wheel_turn_and_a_free_race_until_it_ends()
    {
        static int FreeRaces() => SurvivalPricing.GetForToday().FreeRacesLeft;
        // Tries to add a spin and returns the increase, so spins from earlier calls do not matter.
        // Without the subscription nothing is added and the result is 0.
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
        // The purchase was made on day 1, so this is seven days and one minute later, and both
        // benefits must be gone.
        DeviceClock.SystemClock = static () => Noon.AddDays(8).AddMinutes(1);
        Assert.Equal(usual, (Turns(), FreeRaces()));
    }

    /// <summary>The device's clock may be wrong, and is used until a server reports the time.</summary>
    [Fact]
    public void Clock_that_jumps_does_not_end_a_subscription_or_pass_that_was_paid_for()
    {
        Subscriptions.StartTerm(SubscriptionKind.GoldenSubscription, new RewardList());
        // Called before the pass is bought, so that the purchase belongs to the current track.
        MissionTrack.RenewAndGetTimeLeft();
        MissionTrack.SetPassBought(true);
        DeviceClock.SystemClock = static () => Noon.AddYears(1);
        Assert.False(Subscriptions.IsActive(SubscriptionKind.GoldenSubscription));
        // The server's time is five hours before the recorded start. The subscription must count
        // as active even then, and not only between its start and its end.
        TrustedTime.FollowServerClock(new DateTimeOffset(Noon.AddHours(-5)).ToUnixTimeMilliseconds(), 1);
        Assert.True(Subscriptions.IsActive(SubscriptionKind.GoldenSubscription));
        // Renewal runs only after the time is corrected, and must not discard the pass that was
        // bought.
        MissionTrack.RenewAndGetTimeLeft();
        Assert.True(MissionTrack.IsPassBought());
    }
}
