/*
 * Uses up a long list of limits on a Monday and then moves the clock, to see which of them are
 * available again after a day, a week and a month. A limit consists of a name, a function that
 * counts what is left and an action that uses some of it. The test gathers all limits, exhausts
 * them, and only then calls FindUsedUpAfter with growing numbers of days. Nothing is used again in
 * between, so whatever is still missing dates from the Monday.
 */
namespace Vantorix.Tests;

public class LimitResetTests : GameTest
{
    /// <summary>
    /// The day matters: one day later is still the same week, 7 days later is a new week in the
    /// same month, and 31 days later is 3 April, a new month.
    /// </summary>
    static readonly DateTime Monday = new(2031, 3, 3, 10, 0, 0, DateTimeKind.Utc);

    /// <summary>Some packs are only granted after several claims.</summary>
    static void ClaimCompletely(ShopFreeReward pack)
    {
        // Claims at least once, and goes on until no further claim is announced.
        do pack.MakeClaim();
        while (pack.NextClaim() != null);
    }

    [Fact]
    public void Everything_that_is_used_up_is_available_again_on_the_next_day_or_in_the_next_week_or_month()
    {
        TestProfile.Begin(static () => Monday);
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        DailyGifts.BeginDay(1);
        // Where the game counts uses, the entry subtracts them from 1, so that a single use
        // already counts as used up: 1 - 0 before it, 1 - 1 after it. The others return the
        // remaining number directly.
        List<(string Name, Func<int> CountLeft, Action Use)> limits =
        [
            ("best sale", () => BestSale.PurchasesLeftToday, () => OfferCounters.AddBestSalePacksBoughtToday(1)),
            ("boss rush", BossRushState.GetFreeTurns, () => BossRushState.AddFreeTurns(-1)),
            ("boss rush for crystals", BossRushState.GetCrystalTurns, () => BossRushState.AddCrystalTurns(-1)),
            ("boss rush as a reward", BossRushState.GetExtraFreeTurns, () => BossRushState.AddExtraFreeTurns(-1)),
            ("matrix", () => MatrixBoard.PaidTurns, () => MatrixBoard.PaidTurns--),
            ("matrix offer", () => 1 - MatrixStock.GetOffersToday(7), () => MatrixStock.CountOffer(7)),
            (
                "gold pack",
                () => 1 - OfferCounters.GetGoldPacksBoughtToday(),
                () => OfferCounters.SetGoldPacksBoughtToday(1)
            ),
            (
                "sale pack",
                () => 1 - OfferCounters.GetSalePacksBoughtToday(),
                () => OfferCounters.AddSalePacksBoughtToday(1)
            ),
            ("lucky items", () => 1 - EventCounters.GetLuckyItemsToday(), () => EventCounters.AddLuckyItemsToday(1)),
            ("wheels", () => 1 - BattleWheelCounters.ShownToday, BattleWheelCounters.CountShown),
            ("lucky wheel", () => LuckyWheelSpins.LeftToday, LuckyWheelSpins.Use),
            ("stones", () => 1 - StoneStock.GetDroppedToday(4), () => StoneStock.CountDropped(4)),
            (
                "shop pack",
                () => 1 - OfferCounters.GetShopPacksBoughtToday(7),
                () => OfferCounters.SetShopPacksBoughtToday(7, 1)
            ),
            ("weekly pack", () => ZorvaneShop.IsPackBought(9) ? 0 : 1, () => ZorvaneShop.SetPackBought(9, true)),
            (
                "roguelite energy",
                () => UniverseXWallet.Energy,
                () => UniverseXWallet.AddEnergy(-1, TransactionSource.Cheat, null)
            ),
        ];
        foreach (BossRushShopRenewal kind in Enum.GetValues<BossRushShopRenewal>())
            limits.Add(($"shop {kind}", () => BossRushShop.GetRenewalsLeft(kind), () => BossRushShop.UseRenewal(kind)));
        foreach (string mode in new[] { "Campaign", "PvP", "Endless" })
            limits.Add(
                (mode, () => 1 - EventCounters.GetModeCoinsToday(mode), () => EventCounters.AddModeCoinsToday(mode, 1))
            );
        for (int index = 0; index < MiniEventShop.Bosses.Bundles.Count; index++)
        {
            // The lambdas need a copy, because a for loop has one variable for all its rounds.
            // They would otherwise see its final value, which is past the last bundle.
            int bundle = index;
            limits.Add(
                (
                    $"boss bundle {bundle}",
                    () => MiniEventShop.Bosses.GetPurchasesLeftToday(bundle),
                    () => OfferCounters.CountBossBundlePurchase(bundle)
                )
            );
        }
        for (int index = 0; index < MiniEventShop.Stones.Bundles.Count; index++)
        {
            int bundle = index;
            limits.Add(
                (
                    $"stone bundle {bundle}",
                    () => MiniEventShop.Stones.GetPurchasesLeftToday(bundle),
                    () => OfferCounters.CountStoneBundlePurchase(bundle)
                )
            );
        }
        foreach (ShopFreeReward gift in DailyFreeRewards.All.Concat(ShopFreeRewards.CrystalRewards))
            limits.Add((gift.TitleKey, () => gift.IsLeftToday() ? 1 : 0, () => gift.MakeClaim()));
        // Index pairs the periods with the pages 0, 1 and 2.
        foreach ((int page, string period) in new[] { "daily", "weekly", "monthly" }.Index())
        {
            ShopFreeReward pack = ZorvaneShop.GetFreePack(page);
            limits.Add(($"{period} free pack", () => pack.IsReady ? 1 : 0, () => ClaimCompletely(pack)));
        }

        foreach ((string name, Func<int> countLeft, Action use) in limits)
        {
            // Repeats until nothing is left, however many uses the limit allows.
            for (int left = countLeft(); countLeft() > 0; left = countLeft())
            {
                // One use does not have to lower the count at once, so up to nine are tried. The
                // bound keeps a limit that never falls from hanging the test, and the assertion
                // then names it.
                for (int tries = 0; countLeft() == left && tries < 9; tries++)
                    use();
                Assert.True(countLeft() < left, name);
            }
        }
        // The names appear in the order in which the limits were added.
        Assert.Equal(["weekly pack", "weekly free pack", "monthly free pack"], FindUsedUpAfter(days: 1));
        Assert.Equal(["monthly free pack"], FindUsedUpAfter(days: 7));
        Assert.Empty(FindUsedUpAfter(days: 31));

        IEnumerable<string> FindUsedUpAfter(int days)
        {
            // The clock must move before the new day begins. Monday was day 1, hence the extra one
            // in the number of the day.
            DeviceClock.SystemClock = () => Monday.AddDays(days);
            DailyGifts.BeginDay(days + 1);
            // This query runs only when the assertion reads it, which happens before the next call
            // moves the clock again.
            return limits.Where(static limit => limit.CountLeft() <= 0).Select(static limit => limit.Name);
        }
    }
}
