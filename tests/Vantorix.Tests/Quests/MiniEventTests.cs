namespace Vantorix.Tests;

public class MiniEventTests : GameTest
{
    static readonly DateTime Holiday = new(2031, 6, 18, 10, 0, 0, DateTimeKind.Utc);

    public MiniEventTests()
    {
        DeviceClock.SystemClock = static () => Holiday;
        SessionRunner.EnsureInstance();
        ProtectedData.Set(SaveKeys.CampaignLevel, 31);
        Begin(1);
    }

    static void Begin(int run) =>
        EventRuns.MiniEventList = [
            .. Enum.GetValues<MiniEvent>()
                .Select(kind => new MiniEventInfo
                {
                    RunNumber = run,
                    Kind = (int)kind,
                    IsEnabled = true,
                    EndTime = new DateTimeOffset(Holiday.AddDays(3)).ToUnixTimeMilliseconds(),
                }),
        ];

    [Theory]
    [InlineData(true, 1, true)]
    [InlineData(true, -1, false)]
    [InlineData(false, 1, false)]
    public void Event_runs_until_its_end_unless_the_operator_has_switched_it_off(bool isEnabled, int days, bool runs)
    {
        foreach (MiniEventInfo info in EventRuns.MiniEventList!)
        {
            info.IsEnabled = isEnabled;
            info.EndTime = new DateTimeOffset(Holiday.AddDays(days)).ToUnixTimeMilliseconds();
        }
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
        CampaignRecords.AddBossMedals(999);
        Assert.Null(bosses.Buy(Pieces));
        CampaignRecords.AddBossMedals(1);
        Assert.Equal(
            [6, 8, 10, 12, 14, 14],
            Enumerable
                .Range(0, 6)
                .Select(_ =>
                {
                    int price = bosses.GetPrice(Pieces).Crystals;
                    bosses.Buy(Pieces);
                    return price;
                })
        );
        Assert.Equal((600, 1000), (ProtectedData.Get(SaveKeys.Crystals), bosses.GatheredItems));
        CampaignRecords.AddBossMedals(1500);
        Assert.NotNull(bosses.Buy(Skin));
        Assert.Equal((0, true), (ProtectedData.Get(SaveKeys.Crystals), PlayerHangar.IsDroneSkinOwned(9, 4)));

        Begin(2);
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
        Assert.Equal(650, ProtectedData.Get(SaveKeys.Crystals));
    }

    /// <summary>A skin's icon looks like the ship or drone itself, and its price takes months to collect.</summary>
    [Theory]
    [InlineData(RewardType.Drone10Skin3, 10, false)]
    [InlineData(RewardType.Ship10Skin6, 10, true)]
    [InlineData(RewardType.TwinPower10, 10, true)]
    [InlineData(RewardType.Ship7SportCostume, 7, true)]
    public void Player_is_warned_before_buying_a_skin_for_a_ship_or_drone_that_is_not_owned(
        RewardType look,
        int number,
        bool isForShip
    )
    {
        string question = ExchangeQuestion.Format(new(look, 1), new Price(Tickets: 130, Crystals: 350).Text);
        Assert.All(
            (string[])[ItemInfo.Of(look).Name, "130", "350"],
            part => Assert.Contains(part, question, StringComparison.Ordinal)
        );
        string Asked()
        {
            ExchangeQuestion.Ask(new(look, 1), question, static () => { });
            return ConfirmPopup.Instance.ContentText.Value;
        }
        string warning = Localizer.Localize(isForShip ? "reward_needs_ship" : "reward_needs_drone");
        Assert.Contains(warning, Asked(), StringComparison.Ordinal);
        if (isForShip)
            Ships.Unlock(number);
        else
            PlayerHangar.SetDroneOwned(number);
        Assert.Equal(question, Asked());
    }

    /// <summary>A golden chest costs the coins of a whole event, and each one needs a key of its own.</summary>
    [Theory]
    [InlineData(RewardType.GoldenChest, RewardType.GoldenKey, "golden_no_key")]
    [InlineData(RewardType.GoldenKey, RewardType.GoldenChest, "golden_no_chest")]
    public void Player_is_warned_before_buying_a_golden_chest_without_a_key_or_a_key_without_a_chest(
        RewardType thing,
        RewardType other,
        string warning
    )
    {
        bool IsTold()
        {
            ExchangeQuestion.Ask(new(thing, 1), "", static () => { });
            return ConfirmPopup.Instance.ContentText.Value.Contains(
                Localizer.Localize(warning),
                StringComparison.Ordinal
            );
        }
        Assert.True(IsTold());
        Give(other, 1);
        Assert.False(IsTold());
        Give(thing, 1);
        Assert.Equal(thing == RewardType.GoldenChest, IsTold());
    }

    [Fact]
    public void Drone_skin_offer_is_pointed_out_only_to_players_who_own_the_drone()
    {
        const int Look = 3;
        Give(RewardType.Crystal, 5000);
        Give(RewardType.DroneTicket, 500);
        EventCounters.AddDroneEventItems(600);
        Assert.False(OfferTrack.Drones.HasRedDot(Look));
        PlayerHangar.SetDroneOwned(3);
        Assert.True(OfferTrack.Drones.HasRedDot(Look));
    }

    /// <summary>
    /// The coins expire with the event. Before its last day, players may be saving them for something bigger.
    /// </summary>
    [Fact]
    public void Match_coins_that_can_still_buy_something_are_pointed_out_on_the_last_day()
    {
        EventListEntry way = Array.Find(EventListEntry.All, static way => way.TitleKey == "champion_title")!;
        Give(RewardType.MatchCoin, 20);
        Assert.False(way.HasRedDot);
        DeviceClock.SystemClock = static () => Holiday.AddDays(2.5);
        Assert.True(way.HasRedDot);
        Assert.Equal(Localizer.Localize("event_spend_in", "12:00:00"), way.CountdownText);
        Assert.NotNull(MatchEvent.Buy(0));
        Assert.False(way.HasRedDot);
    }

    [Fact]
    public void Event_offer_is_greyed_out_until_the_player_has_enough_coins()
    {
        MatchEventPopup.Instance.Show();
        MatchEventPopup.Instance.PageTabs[1].Button.Click();
        OfferCard offer = MatchEventPopup.Instance.OfferGrid.GameObject.GetAllInChildren<OfferCard>().First();
        (Color, bool) Shown() =>
            (offer.PriceTags[0].AmountText.Color, offer.Button.GameObject.Get<Image>()!.Effects.Grey > 0);
        Assert.Equal((PriceTag.UnaffordableColor, true), Shown());
        Give(RewardType.MatchCoin, 20);
        Run(1);
        Assert.Equal((Color.White, false), Shown());
    }

    [Fact]
    public void Each_kind_of_match_lists_its_own_quests_with_claimed_ones_last()
    {
        MatchRecords.SetEventRewardClaimed(0, 0, true);
        MatchEventPopup.Instance.Show();
        string First(int mode)
        {
            MatchEventPopup.Instance.ModeTabs[mode].Button.Click();
            return MatchEventPopup
                .Instance.QuestList.Content.Transform.GetChild(0)
                .GameObject.Get<TaskRow>()!
                .TitleText.Value;
        }
        Assert.Equal(
            [Localizer.Localize("champion_beat", 10), Localizer.Localize("champion_beat", 5)],
            new[] { 0, 1 }.Select(First)
        );
    }

    /// <summary>Covers large bosses that appear without an announcement, and small ones.</summary>
    [Theory]
    [InlineData("Daily")]
    [InlineData("SmallBosses")]
    public void Boss_defeated_in_the_middle_of_a_battle_drops_medals(string mode)
    {
        GameRandom.Seed(1);
        SideMode.FindByName(mode).StartLevel(2);
        Begin(1);
        Run(2);
        for (int half = 0; half < 600 && CampaignRecords.GetBossMedals() == 0; half++)
        {
            PlayerShip.Instance.CanDie = false;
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
        Assert.Equal(CampaignRecords.GetBossMedals(), BattleManager.Instance.Medals.Earned);
    }

    /// <summary>Campaign, boss levels and boss rush pay medals with the result of the battle.</summary>
    [Fact]
    public void Every_other_mode_except_the_festival_pays_medals_for_a_defeated_boss()
    {
        BattleModeId[] withResult = [BattleModeId.Campaign, BattleModeId.BossCampaign, BattleModeId.BossRush];
        foreach (BattleMode mode in BattleMode.All.Where(mode => !withResult.Contains(mode.Id)))
        {
            TinyBoss tiny = new([1]);
            Begin(1);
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
    public void Event_board_pays_for_enough_points_and_lands_on_its_main_prize_within_13_turns()
    {
        const int Chest = 3;
        const int ChestNeeds = 3;
        const int Runs = 12;
        EventCounters.AddCoins(
            Runs * EventPrizeBoard.CoinsForTenTurns + 100,
            EventCoinSource.EventLevel,
            TransactionSource.None,
            null
        );
        List<int> landings = [];
        while (EventPrizeBoard.PayAndPlayTurns(isTen: true) is { } run)
            landings.AddRange(run.Landings);
        Assert.Null(EventPrizeBoard.PayAndPlayTurns(isTen: false));
        Assert.Equal((10 * Runs, 100), (EventPrizeBoard.TurnCount, EventCounters.GetCoins()));
        Assert.True(
            landings
                .Chunk(13)
                .Where(static turns => turns.Length == 13)
                .All(static turns => turns.Contains(EventPrizeBoard.MainPlace))
        );
        int onChest = landings.Count(static place => place == Chest);
        Assert.Equal(
            (onChest / ChestNeeds, onChest % ChestNeeds),
            (ItemStock.GetChests(ChestType.NormalChest), EventPrizeBoard.GetPoints(Chest))
        );

        int points = EventPrizeBoard.GetPoints(EventPrizeBoard.MainPlace);
        Assert.Equal(
            [true, true, true, false],
            Enumerable.Range(0, 4).Select(static stage => EventPrizeBoard.ClaimStage(stage) != null)
        );
        Assert.Equal(
            (points + 1, true),
            (EventPrizeBoard.GetPoints(EventPrizeBoard.MainPlace), EventPrizeBoard.ClaimStage(1) == null)
        );
    }

    [Fact]
    public void Milestones_pay_once_and_a_pass_bought_later_also_pays_for_those_reached_before()
    {
        MilestoneRewards.CountSpentEnergy(120);
        Assert.Equal(
            [true, false],
            Enumerable.Range(0, 2).Select(static _ => MilestoneRewards.ClaimEnergyRewards(0) != null)
        );
        Assert.Null(MilestoneRewards.ClaimEnergyRewards(2));
        Assert.Null(MilestoneRewards.ClaimCampaignReward(0, 0));
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 5000);
        Assert.All(
            ["consumeenergy999", "clearedcampaign1"],
            static sku => Assert.True(ProductStore.PayAndGrant(ProductCatalog.Find(sku)!).Success)
        );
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
        DeviceClock.SystemClock = static () => Holiday.AddDays(1);
        DailyGifts.BeginDay(2);
        Run(1);
        Assert.Equal([false, false], AreGrey());
    }
}
