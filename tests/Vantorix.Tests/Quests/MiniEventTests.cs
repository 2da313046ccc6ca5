/*
 * Covers the events that run for a few days: their running state, the medals dropped by bosses,
 * the offers unlocked by gathered items, the milestones with their passes, and the free shop
 * items. The constructor starts all events, and some tests start them again with a chosen length
 * or selection. Give grants currencies and items through Rewards, so most tests only set up a
 * balance, act once and compare what was paid or refused.
 */
namespace Vantorix.Tests;

public class MiniEventTests : GameTest
{
    public MiniEventTests() => TestEvents.StartAll();

    [Theory]
    [InlineData(true, 1, true)]
    [InlineData(true, -1, false)]
    [InlineData(false, 1, false)]
    public void Event_runs_until_its_end_unless_the_operator_has_switched_it_off(bool isEnabled, int days, bool runs)
    {
        // A length of -1 day puts the end into the past, so the event is over although it is
        // enabled.
        TestEvents.Start(days);
        EventRuns.MiniEventList!.ForEach(info => info.IsEnabled = isEnabled);
        Assert.All(Enum.GetValues<MiniEvent>(), kind => Assert.Equal(runs, MiniEvents.IsRunning(kind)));
    }

    static void Give(RewardType id, int amount) => Rewards.Grant(id, amount, TransactionSource.Cheat, null);

    [Fact]
    public void Collected_medals_unlock_offers_whose_prices_rise_and_which_reset_with_the_next_event()
    {
        const int Pieces = 1;
        const int Skin = 4;
        OfferTrack bosses = OfferTrack.Bosses;
        Give(RewardType.Crystal, 650);
        // One medal short of the 1000 that the offer needs. The purchase is refused although there
        // are enough crystals.
        CampaignRecords.AddBossMedals(999);
        Assert.Null(bosses.Buy(Pieces));
        CampaignRecords.AddBossMedals(1);
        Assert.Equal(
            [6, 8, 10, 12, 14, 14],
            Enumerable
                .Range(0, 6)
                .Select(_ =>
                {
                    // The price has to be read before buying, since each purchase can raise it.
                    int price = bosses.GetPrice(Pieces).Crystals;
                    bosses.Buy(Pieces);
                    return price;
                })
        );
        // Only five of the six purchases succeed: 6 + 8 + 10 + 12 + 14 = 50 crystals, which leaves
        // 600 of 650. The sixth is refused, so its price is still 14. Medals only unlock offers
        // and are not spent, so the total stays at 1000.
        Assert.Equal((600, 1000), (ProtectedData.Get(SaveKeys.Crystals), bosses.GatheredItems));
        // With 2500 medals the skin is unlocked, and it costs exactly the 600 crystals that are
        // left.
        CampaignRecords.AddBossMedals(1500);
        Assert.NotNull(bosses.Buy(Skin));
        Assert.Equal((0, true), (ProtectedData.Get(SaveKeys.Crystals), PlayerHangar.IsDroneSkinOwned(9, 4)));

        // A higher run number stands for the next event. Medals and purchase counts start again
        // from 0, but the skin stays sold out because the player still owns it.
        EventRuns.MiniEventList!.ForEach(static info => info.RunNumber++);
        Assert.Equal((0, 0, true), (bosses.GatheredItems, bosses.GetBoughtCount(Pieces), bosses.IsSoldOut(Skin)));
    }

    /// <summary>Otherwise, the player would get a single evolve stone for the price of a ship piece.</summary>
    [Fact]
    public void Pieces_are_not_sold_to_players_who_already_own_everything_that_they_could_complete()
    {
        const int Pieces = 1;
        Give(RewardType.Crystal, 650);
        CampaignRecords.AddBossMedals(1000);
        MatrixItem[] drawn = [.. MatrixItem.GetItems(MatrixRank.A).Where(static item => item.IsInPieces)];
        // All items but one are owned, so the pieces still have something to complete and the
        // offer is pointed out. Granting the last item turns the same offer into a sold-out one.
        foreach (MatrixItem item in drawn.Skip(1))
            Give(item.Reward, 1);
        Assert.True(OfferTrack.Bosses.HasRedDot(Pieces));
        Give(drawn[0].Reward, 1);
        Assert.Equal(
            (false, true, 1),
            (
                OfferTrack.Bosses.HasRedDot(Pieces),
                OfferTrack.Bosses.IsSoldOut(Pieces),
                OfferTrack.Bosses.Offers[Pieces].CreateItem().SparePieces
            )
        );
        Assert.Null(OfferTrack.Bosses.Buy(Pieces));
        // The refused purchase must not take any crystals.
        Assert.Equal(650, ProtectedData.Get(SaveKeys.Crystals));
    }

    [Fact]
    public void Drone_skin_offer_is_pointed_out_only_to_players_who_own_the_drone()
    {
        const int Look = 3;
        Give(RewardType.Crystal, 5000);
        Give(RewardType.DroneTicket, 500);
        EventCounters.AddDroneEventItems(600);
        Assert.False(OfferTrack.Drones.HasRedDot(Look));
        // Crystals, tickets and event items already suffice at this point, so owning the drone is
        // the only condition that changes.
        PlayerHangar.SetDroneOwned(3);
        Assert.True(OfferTrack.Drones.HasRedDot(Look));
    }

    /// <summary>Covers large bosses that appear without an announcement, and small ones.</summary>
    [Theory]
    [InlineData("Daily")]
    [InlineData("SmallBosses")]
    public void Boss_defeated_in_the_middle_of_a_battle_drops_medals(string mode)
    {
        GameRandom.Seed(1);
        SideMode.FindByName(mode).StartLevel(2);
        Run(2);
        // Allows up to 300 seconds of battle in steps of half a second, and stops as soon as any
        // medals have arrived.
        for (int half = 0; half < 600 && CampaignRecords.GetBossMedals() == 0; half++)
        {
            PlayerShip.Instance.CanDie = false;
            // Takes a copy, because the list changes while time runs. Enemies that appear during
            // this half second are dealt with in the next round, and those that have vanished are
            // skipped below.
            Enemy[] met = [.. Battlefield.Enemies];
            Run(0.5f);
            foreach (Enemy enemy in met.Where(static enemy => enemy.Exists()))
            {
                if (enemy is BossController boss)
                    boss.Defeat();
                else if (!enemy.IsBossOrPart)
                    enemy.Kill();
            }
        }
        Assert.InRange(CampaignRecords.GetBossMedals(), 1, 200);
        // The medals shown for the battle must match those that the player really received.
        Assert.Equal(CampaignRecords.GetBossMedals(), BattleManager.Instance.Medals.Earned);
    }

    /// <summary>Campaign, boss levels and boss rush pay medals with the result of the battle.</summary>
    [Fact]
    public void Every_other_mode_except_the_festival_pays_medals_for_a_defeated_boss()
    {
        BattleModeId[] withResult = [BattleModeId.Campaign, BattleModeId.BossCampaign, BattleModeId.BossRush];
        foreach (BattleMode mode in BattleMode.All.Where(mode => !withResult.Contains(mode.Id)))
        {
            // Every mode gets a fresh boss and a fresh event, so the medals counted before and
            // after the defeat belong to this mode alone.
            TinyBoss tiny = new([1]);
            TestEvents.Start(days: 3);
            BattleManager battle = BattleManager.Instance;
            battle.Mode = mode;
            battle.Boss.Number = 5;
            int before = CampaignRecords.GetBossMedals();
            tiny.Boss.Defeat();
            Assert.True(
                CampaignRecords.GetBossMedals() > before == (mode.Id != BattleModeId.Event),
                $"{mode.Id}: {CampaignRecords.GetBossMedals() - before}"
            );
        }
    }

    [Fact]
    public void Milestones_pay_once_and_a_pass_bought_later_also_pays_for_those_reached_before()
    {
        // The 120 units reach the milestones 0 and 1, but not 2. Only milestone 0 is claimed
        // before the pass is bought.
        MilestoneRewards.CountSpentEnergy(120);
        Assert.Equal(
            [true, false],
            Enumerable.Range(0, 2).Select(static _ => MilestoneRewards.ClaimEnergyRewards(0) != null)
        );
        Assert.Null(MilestoneRewards.ClaimEnergyRewards(2));
        // This campaign reward belongs to the pass, which the player does not have yet.
        Assert.Null(MilestoneRewards.ClaimCampaignReward(0, 0));
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 5000);
        Assert.All(
            ["consumeenergy999", "clearedcampaign1"],
            static sku => Assert.True(ProductStore.PayAndGrant(ProductCatalog.Find(sku)!).Success)
        );
        // Milestone 0 still owes the reward of the pass, milestone 1 pays both of its rewards at
        // once, and milestone 2 is still out of reach.
        Assert.Equal(
            [1, 2, 0],
            Enumerable.Range(0, 3).Select(static index => MilestoneRewards.ClaimEnergyRewards(index)?.Ids.Count ?? 0)
        );
        Assert.Equal(
            [true, false],
            Enumerable.Range(0, 2).Select(static _ => MilestoneRewards.ClaimCampaignReward(0, 6) != null)
        );
        Assert.Null(MilestoneRewards.ClaimCampaignReward(0, 7));
    }

    [Fact]
    public void Free_item_in_an_event_shop_is_greyed_out_until_the_next_day()
    {
        BossEventPopup.Instance.Show();
        BossEventPopup.Instance.Tabs[1].Button.Click();
        MatchEventPopup.Instance.Show();
        MatchEventPopup.Instance.PageTabs[2].Button.Click();
        Button[] free =
        [
            .. new[] { BossEventPopup.Instance.ShopList!, MatchEventPopup.Instance.CoinSourceList }.Select(
                static shop => shop.Content.Transform.GetChild(0).GameObject.Get<TaskRow>()!.Button
            ),
        ];
        bool[] AreGrey() => [.. free.Select(static button => button.Get<Image>()!.Effects.Grey > 0)];
        Assert.Equal([false, false], AreGrey());
        Array.ForEach(free, static button => button.Click());
        Run(1);
        Assert.Equal([true, true], AreGrey());
        // Both the clock and the login day move on, and the open popups then need time to show the
        // items as available again.
        DeviceClock.SystemClock = static () => TestEvents.Noon.AddDays(1);
        DailyGifts.BeginDay(2);
        Run(1);
        Assert.Equal([false, false], AreGrey());
    }
}
