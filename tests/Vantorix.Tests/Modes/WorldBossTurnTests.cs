/*
 * Checks the attempts and prizes of the world boss against a clock that the tests set by hand. The
 * constructor sets 8:00 and begins boss 7, so a test starts with all attempts; it then moves the
 * clock with GoTo and compares counts, gold and prizes. These are static state, so the order of
 * the steps matters.
 */
namespace Vantorix.Tests;

/// <summary>What a player can do and earn at the world boss.</summary>
public class WorldBossTurnTests : GameTest
{
    const int Boss = 7;

    public WorldBossTurnTests()
    {
        GoTo(8, 0);
        WorldBossPrizes.BeginBossIfNew(Boss, 0, 0);
    }

    static void GoTo(int hour, int minute) =>
        TrustedTime.FollowServerClock(
            new DateTimeOffset(2026, 5, 1, hour, minute, 0, TimeSpan.Zero).ToUnixTimeMilliseconds(),
            1
        );

    static void UseAllTurns()
    {
        for (int left = WorldBossTurns.MaxCount; left > 0; left--)
        {
            Assert.Equal(left, WorldBossTurns.Count);
            WorldBossTurns.UseOrBuyTurn();
        }
    }

    [Fact]
    public void Attempts_come_back_over_time_and_with_a_new_boss()
    {
        UseAllTurns();
        // The attempts were used up at 8:00. None is back after 29 minutes and one is after 31, so
        // the wait for one is about half an hour.
        GoTo(8, 29);
        Assert.Equal(0, WorldBossTurns.Count);
        GoTo(8, 31);
        Assert.Equal(1, WorldBossTurns.Count);
        GoTo(16, 0);
        Assert.Equal(WorldBossTurns.MaxCount, WorldBossTurns.Count);
        UseAllTurns();
        WorldBossPrizes.BeginBossIfNew(Boss + 1, Boss, 0);
        Assert.Equal(WorldBossTurns.MaxCount, WorldBossTurns.Count);
    }

    /// <summary>The game was closed while the battle loaded. The next free attempt must be as close as before.</summary>
    [Fact]
    public void Attempt_for_gold_gets_cheaper_during_the_wait_and_is_refunded_if_it_never_begins()
    {
        UseAllTurns();
        int price = WorldBossTurns.PriceWithoutTurn;
        Wallet.EarnGold(price, GoldSource.Campaign);
        GoTo(8, 10);
        PaidEntry.AddPayment(PaidEntry.WorldBoss, WorldBossTurns.UseOrBuyTurn()!.Value);
        // The wallet held exactly the price of 8:00, so gold left over shows that the price has
        // dropped by 8:10.
        Assert.InRange(Wallet.Gold, 1, price - 1);
        GoTo(8, 15);
        PaidEntry.Refund();
        // The refund returns gold and no attempt. The free one still comes by 8:31, so buying did
        // not restart the wait.
        Assert.Equal((price, 0), (Wallet.Gold, WorldBossTurns.Count));
        GoTo(8, 31);
        Assert.Equal(1, WorldBossTurns.Count);
    }

    [Fact]
    public void Each_prize_is_paid_once_per_boss_and_unclaimed_ones_when_the_next_boss_comes()
    {
        (WorldBossPrizes.Step first, WorldBossPrizes.Step second) = (WorldBossPrizes.All[0], WorldBossPrizes.All[1]);
        Assert.Null(WorldBossPrizes.Claim(first.Damage - 1));
        Assert.NotNull(WorldBossPrizes.Claim(first.Damage));
        WorldBossPrizes.BeginBossIfNew(Boss, 0, 0);
        Assert.Null(WorldBossPrizes.Claim(first.Damage));
        int gold = Wallet.Gold;
        // The last two arguments are the previous boss and the damage done to it, for which
        // unclaimed prizes are paid.
        WorldBossPrizes.BeginBossIfNew(Boss + 1, Boss, second.Damage);
        Assert.Equal(gold + second.Prize.Amount, Wallet.Gold);
        Assert.NotNull(WorldBossPrizes.Claim(first.Damage));
    }
}
