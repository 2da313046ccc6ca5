/*
 * Moves the game's clock into and out of two spending events and checks what each one counts. The
 * clock reads the field through a lambda, so assigning a new date is enough to change the time for
 * the game. A test pays or buys something, then compares the event's total before, during and
 * after its run.
 */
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
    public void Only_crystals_spent_during_the_event_count_and_each_goal_pays_once()
    {
        SpendingGoals goals = SpendingGoals.CrystalWeek;
        Assert.True(Wallet.TryPay(60, CrystalUse.Spin, null, TransactionSource.None));
        now = now.AddDays(7);
        // The 60 crystals paid a week earlier must not reach goal 0, or the total below would be
        // 120.
        Assert.Null(goals.Claim(0));
        Assert.True(Wallet.TryPay(60, CrystalUse.Spin, null, TransactionSource.None));
        Assert.Equal((60, true, false), (goals.SpentAmount, goals.CanClaim(0), goals.CanClaim(1)));
        Assert.NotNull(goals.Claim(0));
        Assert.Null(goals.Claim(0));
        now = now.AddMonths(1);
        Assert.Equal((0, false), (goals.SpentAmount, goals.IsClaimed(0)));
    }

    [Fact]
    public void Anniversary_counts_the_price_of_each_purchase()
    {
        now = now.AddDays(7);
        Product product = ProductCatalog.Find("ticket10")!;
        TestStore.Buy(product.Id);
        Assert.Equal(product.Dollars, SpendingGoals.Anniversary.SpentAmount);
        now = now.AddMonths(1);
        Assert.False(SpendingGoals.Anniversary.IsRunning);
    }
}
