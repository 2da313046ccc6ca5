/*
 * Tests free rewards that are earned through one or more claims, with limits per day or per week.
 * MakeClaim advances a reward and returns true on the claim that pays it out, while NextClaim
 * gives the coming step and the number of steps. The tests move the device clock and tell
 * DailyGifts the new day, because both take part in a change of day.
 */
namespace Vantorix.Tests;

public class ShopFreeRewardTests : ShopTest
{
    [Fact]
    public void Free_reward_that_takes_several_claims_counts_two_claims_a_day()
    {
        ShopFreeReward ticket = DailyFreeRewards.All[1];
        ShopFreeReward chest = DailyFreeRewards.All[3];
        // This reward takes two claims: the first only counts and returns false, the second pays
        // out. Two claims also use up the day, as the next check shows.
        Assert.Equal([false, true], [ticket.MakeClaim(), ticket.MakeClaim()]);
        Assert.False(ticket.IsLeftToday());
        // The next one takes as many claims again.
        Assert.Equal([false, true], [ticket.MakeClaim(), ticket.MakeClaim()]);
        Assert.Equal([false, false], [chest.MakeClaim(), chest.MakeClaim()]);
        // After two of four claims the next is the third, hence (3, 4). The day's limit is reached
        // although the reward is still unpaid.
        Assert.Equal((false, (3, 4)), (chest.IsLeftToday(), chest.NextClaim()));
        Assert.True(chest.TimeUntilReady() > TimeSpan.Zero);
    }

    [Fact]
    public void Free_rewards_have_separate_daily_limits_as_shown()
    {
        ShopFreeReward[] gifts = [.. DailyFreeRewards.All, .. ShopFreeRewards.CrystalRewards];
        for (int day = 0; day < 2; day++)
        {
            // The lambda captures the loop variable itself, so the clock follows day as it
            // increases.
            DeviceClock.SystemClock = () => Noon.AddDays(day);
            DailyGifts.BeginDay(day + 1);
            foreach (ShopFreeReward gift in gifts)
            {
                Assert.True(gift.IsLeftToday());
                // Gifts without a counter fall back to the expected number, so this compares only
                // those that have one.
                Assert.Equal(
                    DailyFreeRewards.ClaimsPerDay,
                    gift.ClaimsLeftToday?.Invoke() ?? DailyFreeRewards.ClaimsPerDay
                );
                // Uses up one gift before the next is checked. Since the next must still have its
                // full number of claims, a shared limit would fail here.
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
            // Tuple elements are evaluated from left to right, so the next step and the waiting
            // time are read after the claim. The cast drops fractions of an hour.
            Assert.Equal(days[day], (week.MakeClaim(), week.NextClaim(), (int)week.TimeUntilReady().TotalHours));
            Assert.Equal(
                (false, OfferPopup.FormatTimeLeft(week.TimeUntilReady())),
                (week.IsReady, week.AvailabilityText)
            );
        }
        // The fourth day falls within the 60 hours that follow the payout, so the pack must still
        // be closed.
        BeginDay(days.Length);
        Assert.False(week.IsReady);

        static void BeginDay(int day)
        {
            DeviceClock.SystemClock = () => Noon.AddDays(day);
            DailyGifts.BeginDay(day + 1);
        }
    }

    [Fact]
    public void One_tap_claims_all_steps_of_a_free_reward_that_have_no_pause_between_them()
    {
        FreeRewardCard.ClaimAll([ShopFreeRewards.CrystalRewards[3]]);
        Assert.Equal(
            (3, false),
            (ProtectedData.Get(SaveKeys.Crystals), ShopFreeRewards.CrystalRewards[3].IsLeftToday())
        );
        // This reward pauses between its steps, so one tap completes only the first of four.
        FreeRewardCard.ClaimAll([DailyFreeRewards.All[3]]);
        Assert.Equal((2, 4), DailyFreeRewards.All[3].NextClaim());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Server_operator_can_switch_off_free_gold_in_the_shop(int gifts)
    {
        OperatorSettings.FreeGoldSwitch = gifts;
        ShopPopup.Show(ShopContents.Tab.Gold);
        Run(0.5f);
        // The switch value doubles as the expected number of cards: 0 means no card and no red
        // dot, 1 means one card and a dot.
        Assert.Equal(
            (gifts, gifts == 1),
            (GameObject.FindAll<FreeRewardCard>().Count(), ShopPopup.Instance.Tabs[0].RedDot.IsActive)
        );
    }
}
