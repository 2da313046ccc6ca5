namespace Vantorix.Tests;

public class SpendingGoalsTests : GameTest
{
    DateTime now = new(2031, 12, 16, 10, 0, 0, DateTimeKind.Utc);

    public SpendingGoalsTests()
    {
        DeviceClock.SystemClock = () => now;
        SessionRunner.EnsureInstance();
        Rewards.Grant(RewardType.Crystal, 1000, TransactionSource.Cheat, null);
    }

    [Fact]
    public void Only_spending_during_the_event_counts_and_each_goal_pays_once()
    {
        SpendingGoals crystals = SpendingGoals.CrystalWeek;
        SpendingGoals anniversary = SpendingGoals.Anniversary;
        Assert.True(Wallet.TryPay(60, CrystalUse.Spin, null, TransactionSource.None));
        now = now.AddDays(7);
        Assert.Null(crystals.Claim(0));
        Assert.True(Wallet.TryPay(60, CrystalUse.Spin, null, TransactionSource.None));
        Assert.Equal((60, true, false), (crystals.SpentAmount, crystals.CanClaim(0), crystals.CanClaim(1)));
        Assert.NotNull(crystals.Claim(0));
        Assert.Null(crystals.Claim(0));

        Product bought = ProductCatalog.Find("ticket10")!;
        Assert.True(ProductStore.PayAndGrant(bought).Success);
        Assert.Equal(bought.Dollars, anniversary.SpentAmount);

        now = now.AddMonths(1);
        Assert.Equal((0, false, false), (crystals.SpentAmount, crystals.IsClaimed(0), anniversary.IsRunning));
    }

    /// <summary>The device's clock may be wrong, and is used until a server reports the time.</summary>
    [Fact]
    public void Clock_that_jumps_does_not_end_a_subscription_or_pass_that_was_paid_for()
    {
        DateTime right = now;
        Subscriptions.StartTerm(SubscriptionKind.GoldenSubscription, new RewardList());
        MissionTrack.RenewAndGetTimeLeft();
        MissionTrack.SetPassBought(true);
        now = right.AddYears(1);
        Assert.False(Subscriptions.IsActive(SubscriptionKind.GoldenSubscription));
        TrustedTime.FollowServerClock(new DateTimeOffset(right.AddHours(-5)).ToUnixTimeMilliseconds(), 1);
        Assert.True(Subscriptions.IsActive(SubscriptionKind.GoldenSubscription));
        Assert.Equal((7, true), (MissionTrack.RenewAndGetTimeLeft().Days, MissionTrack.IsPassBought()));
    }
}
