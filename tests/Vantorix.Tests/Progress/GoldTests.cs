namespace Vantorix.Tests;

public class GoldTests : GameTest
{
    [Theory]
    [InlineData(20, 1, 1, 0, 3700)]
    [InlineData(20, 1, 1, 4, 4400)]
    [InlineData(5, 1, 10, 0, 150)]
    [InlineData(61, 1, 0, 0, 5000)]
    [InlineData(101, 1, 0, 0, 6300)]
    public void Campaign_win_pays_for_the_level_and_its_boss_and_pays_less_when_repeated(
        int level,
        int difficulty,
        int ratio,
        int vip,
        int gold
    ) => Assert.Equal(gold, BattleGold.GetTotalLevelGold(level, difficulty, ratio, vip));

    [Fact]
    public void Revive_price_depends_on_the_progress()
    {
        Assert.Equal(
            [1000, 2000, 8000, 3000],
            new[] { (10, 1), (11, 1), (131, 1), (10, 3) }.Select(static c =>
                RevivePrices.GetCampaignPrice(c.Item1, c.Item2)
            )
        );
        Assert.Equal([6000, 1000, 5000, 6000], new[] { 0, 1, 16, 24 }.Select(RevivePrices.GetEndlessPrice));
        Assert.Equal([4000, 1000], new[] { 3, 6 }.Select(RevivePrices.GetTournamentPrice));
    }

    [Theory]
    [InlineData(1234, 150, 2, 2775)]
    [InlineData(95, 0, 1, 90)]
    [InlineData(100, 0, 3, 200)]
    public void Daily_challenge_gold_depends_on_level_and_difficulty(
        int collected,
        int level,
        int difficulty,
        int gold
    ) => Assert.Equal(gold, DailyChallengeRewards.CalculateGold(collected, level, difficulty));

    [Fact]
    public void Gold_bonus_after_battles_is_limited_each_day_and_the_last_one_brings_a_gift()
    {
        DateTime midnight = new(2027, 2, 3, 0, 0, 0, DateTimeKind.Utc);
        List<int> gifts = [];
        TestProfile.Begin(() => midnight);
        BattleEarnings.Gold = 1000;
        for (int battle = 0; battle < 80; battle++)
        {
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
        Wallet.EarnGold(int.MaxValue, GoldSource.Campaign);
        Assert.Equal(int.MaxValue, Wallet.Gold);
        Wallet.SpendCrystals(5, CrystalUse.Spin, null, TransactionSource.GiftCode);
        Assert.Equal(0, Wallet.Crystals);
    }
}
