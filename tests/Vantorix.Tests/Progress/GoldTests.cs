/*
 * Compares the gold formulas for campaign levels and daily challenges, then follows gold into the
 * wallet through the bonus after a battle, the offline popup and direct earning. The formula tests
 * only call functions and compare the results. The popup tests first replace the clock or write a
 * start time, then show the panel, let frames run and press its button, and read the outcome last,
 * so the order of these steps matters.
 */
namespace Vantorix.Tests;

public class GoldTests : GameTest
{
    [Fact]
    public void Later_levels_and_higher_difficulties_never_pay_less()
    {
        int[] levels = [.. Enumerable.Range(1, GameNumbers.CampaignLevelCount)];
        // Level 1 has no predecessor, so the comparison starts with level 2. Equal pay is accepted
        // here, whereas the harder difficulty below must pay strictly more.
        Assert.All(
            levels.Skip(1),
            static level =>
                Assert.True(
                    BattleGold.GetLevelGold(level, Difficulties.Normal, 1)
                        >= BattleGold.GetLevelGold(level - 1, Difficulties.Normal, 1)
                )
        );
        Assert.All(
            levels,
            static level =>
                Assert.True(
                    BattleGold.GetLevelGold(level, Difficulties.Crazy, 1)
                        > BattleGold.GetLevelGold(level, Difficulties.Normal, 1)
                )
        );
    }

    /// <summary>Every fourth level has a boss, who pays as well.</summary>
    [Theory]
    [InlineData(20)]
    [InlineData(21)]
    public void Repeated_level_pays_a_tenth(int level)
    {
        int first = BattleGold.GetTotalLevelGold(level, Difficulties.Normal, 1, 0);
        // The range leaves room for rounding down only: if the first amount were 1005, results
        // from 90.45 to 100.5 would pass, so 100 is fine and 101 is not.
        Assert.InRange(BattleGold.GetTotalLevelGold(level, Difficulties.Normal, 10, 0), 0.09f * first, 0.1f * first);
    }

    [Fact]
    public void Higher_difficulty_and_player_level_increase_the_gold_of_a_daily_challenge()
    {
        int[] gold =
        [
            DailyChallengeRewards.CalculateGold(1000, playerLevel: 1, Difficulties.Normal),
            DailyChallengeRewards.CalculateGold(1000, playerLevel: 100, Difficulties.Normal),
            DailyChallengeRewards.CalculateGold(1000, playerLevel: 100, Difficulties.Hard),
            DailyChallengeRewards.CalculateGold(1000, playerLevel: 100, Difficulties.Crazy),
        ];
        Assert.True(gold[0] >= 1000);
        // Distinct drops repeated amounts and Order sorts them, so this holds only if the gold
        // rises strictly from entry to entry.
        Assert.Equal(gold.Distinct().Order(), gold);
    }

    [Fact]
    public void Gold_bonus_after_battles_is_limited_each_day_and_the_last_one_brings_a_gift()
    {
        DateTime midnight = new(2027, 2, 3, 0, 0, 0, DateTimeKind.Utc);
        List<int> gifts = [];
        TestProfile.Begin(() => midnight);
        BattleEarnings.Gold = 1000;
        for (int battle = 0; battle < 80; battle++)
        {
            // The last of the 80 battles starts at 19:45, so all of them fall on the same day and
            // the limit is not renewed in between.
            DateTime now = midnight.AddMinutes(15 * battle);
            DeviceClock.SystemClock = () => now;
            ResultBonusPanel panel = Templates.Create("UI/ResultBonusPanel").Get<ResultBonusPanel>()!;
            panel.Show();
            if (panel.GoldBonusPanel!.IsActive)
            {
                panel.BonusButton!.Click();
                Run(1);
                RewardPopup.Instance.ClickSkipReveal();
                gifts.Add(RewardPopup.Instance.ListCards.Count(static card => card.GameObject.IsActive));
                RewardPopup.Instance.GoBack();
            }
            panel.GameObject.DestroyNow();
        }
        // One entry was added per offered bonus: six offers in 80 battles, of which the sixth
        // shows a second card, the gift.
        Assert.Equal([1, 1, 1, 1, 1, 2], gifts);
    }

    [Fact]
    public void Offline_gold_keeps_growing_while_its_popup_is_open()
    {
        static void Leave(int hours) =>
            PlayerValues.WriteTimestamp(SaveKeys.OfflineGoldStartTime, TrustedTime.Instance.Now.AddHours(-hours));
        Leave(1);
        OfflineGoldPopup.Instance.Show();
        World.RunFrame();
        int first = OfflineGold.EarnedGold;
        // The start moves back while the popup is open. If the popup kept the amount from its
        // opening, it would pay only the gold of one hour instead of about nine times as much.
        Leave(9);
        World.RunFrame();
        OfflineGoldPopup.Instance.PayGoldAndClose(1);
        Assert.InRange(ProtectedData.Get(SaveKeys.Gold), 8 * first, 10 * first);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(1, true)]
    [InlineData(180, false)]
    [InlineData(180, true)]
    public void Offline_gold_is_paid_at_the_rate_that_its_popup_shows(int level, bool hasPass)
    {
        const int Hours = 10;
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        BattlePassManager.SetPassBought(hasPass);
        // The extra second is too short for more gold, but makes up for rounding.
        PlayerValues.WriteTimestamp(
            SaveKeys.OfflineGoldStartTime,
            TrustedTime.Instance.Now.AddHours(-Hours).AddSeconds(-1)
        );
        OfflineGoldPopup popup = OfflineGoldPopup.Instance;
        popup.Show();
        (string total, string rate) = (popup.GoldText.Value, popup.GoldRateText.Value);
        popup.ClickClaimDouble();
        Run(1);
        int gold = Wallet.Gold;
        // Ten hours have 120 periods of five minutes, and the rate is the gold of one period: 1200
        // gold would go with a rate of 10.
        Assert.Equal(
            (
                Localizer.FormatNumber(gold),
                Localizer.Localize("offline_gold_rate", Localizer.FormatNumber(gold / (Hours * 12f), "0.#"))
            ),
            (total, rate)
        );
    }

    [Fact]
    public void Wallet_stops_at_the_largest_amount_and_refuses_payments_that_it_cannot_cover()
    {
        Wallet.EarnGold(1200, GoldSource.Campaign);
        Wallet.EarnGold(0, GoldSource.Campaign);
        Assert.Equal(1200, Wallet.GoldEarnedToday);
        Assert.False(Wallet.TryPay(1201, GoldUse.Ship));
        Assert.True(Wallet.TryPay(200, GoldUse.Ship));
        Assert.Equal(1000, ProtectedData.Get(SaveKeys.Gold));
        // The wallet still holds 1000, so a plain addition would overflow into a negative balance.
        Wallet.EarnGold(int.MaxValue, GoldSource.Campaign);
        Assert.Equal(int.MaxValue, Wallet.Gold);
        Wallet.SpendCrystals(5, CrystalUse.Spin, null, TransactionSource.GiftCode);
        Assert.Equal(0, Wallet.Crystals);
    }
}
