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

    /// <summary>Rewards that were reached are paid later on the home screen.</summary>
    [Fact]
    public void Claiming_on_a_page_that_stayed_open_after_its_event_tells_that_the_event_is_over()
    {
        MilestoneRewards.CountSpentEnergy(MilestoneTable.All.EnergyMilestones[0].SpentEnergy);
        EnergyEventPopup.Instance.Show();
        ClaimAfter(Holiday.AddDays(3));
        DeviceClock.SystemClock = static () => Holiday.AddDays(9);
        SpendingGoals.CrystalWeek.CountSpending(SpendingGoals.CrystalWeek.Goals[0].SpentAmount);
        CrystalWeekPopup.Instance.Show();
        ClaimAfter(Holiday.AddDays(10));

        static void ClaimAfter(DateTime end)
        {
            Run(3);
            DeviceClock.SystemClock = () => end.AddDays(1);
            ToastManager.Instance.MessageText.Value = "";
            GameObject
                .FindAll<TaskRow>()
                .First(static row => row.ButtonText.Value == Localizer.Localize("btn_claim"))
                .Button.Click();
            Assert.Equal(Localizer.Localize("event_over"), ToastManager.Instance.MessageText.Value);
            PopupManager.Instance.HideAllPopups();
            Run(1);
        }
    }

    [Fact]
    public void Event_that_ends_while_the_list_of_events_is_open_is_shown_there_as_over()
    {
        EventListEntry way = Array.Find(EventListEntry.All, static way => way.TitleKey == "champion_title")!;
        Assert.NotEqual(Localizer.Localize("event_over"), way.CountdownText);
        DeviceClock.SystemClock = static () => Holiday.AddDays(3.1);
        Assert.Equal(Localizer.Localize("event_over"), way.CountdownText);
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
    public void Stone_event_pays_each_complete_kind_once_and_unlocks_its_offers_in_two_steps()
    {
        Give(RewardType.Crystal, 1000);
        for (int kind = 1; kind <= 5; kind++)
            Give(StoneStock.GetReward(kind), 20);
        Assert.Equal(
            [true, true, true, true, true, false],
            Enumerable.Range(1, 6).Select(static kind => StoneEvent.Claim(kind) != null)
        );
        Assert.Null(StoneEvent.Claim(1));
        Assert.Equal([true, false, false], StoneEvent.Offers.Select(static offer => StoneEvent.Buy(offer) != null));
        Assert.Equal((true, 12), (PlayerHangar.IsWingOwned(12), EquippedLooks.GetWing()));
        for (int kind = 6; kind <= 10; kind++)
            Give(StoneStock.GetReward(kind), 30);
        Assert.Equal([true, true, true], StoneEvent.Offers.Select(static offer => StoneEvent.Buy(offer) != null));
        Assert.Equal((1, 300), (PlayerHangar.GetWingStars(12), ProtectedData.Get(SaveKeys.Crystals)));
        StoneEventPopup.Instance.Show();
        Button star = GameObject.FindAll<OfferCard>().First().Button;
        RunFrames(30);
        Assert.True(star.CanBeClicked(0));
        star.Click();
        World.RunFrame();
        // A double tap must neither buy a third star nor close the description of the second one.
        Button over = ItemInfoPopup.Instance!.Transform.Find("Backdrop")!.GameObject.Get<Button>()!;
        Assert.Equal((2, false, false), (PlayerHangar.GetWingStars(12), star.CanBeClicked(0), over.CanBeClicked(0)));
        RunFrames(30);
        Assert.True(over.CanBeClicked(0));
    }

    /// <summary>Outside the event, stones for ships that the player does not own are useless.</summary>
    [Fact]
    public void Player_with_few_ships_can_still_complete_all_kinds_of_stones()
    {
        for (int ship = 1; ship <= 5; ship++)
            Ships.Unlock(ship);
        while (!Enumerable.Range(1, 5).All(StoneEvent.IsComplete))
            Give(RewardType.RandomEvolveStone, 1);
        Assert.Equal(5, StoneEvent.CompleteKindCount);
        Assert.Equal(0, StoneEvent.GetGatheredStones(6));
        for (int i = 0; i < 2000; i++)
            Give(RewardType.RandomEvolveStone, 1);
        Assert.Equal(StoneEvent.KindCount, StoneEvent.CompleteKindCount);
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
    public void Event_page_that_stays_open_after_its_event_sells_nothing()
    {
        Give(RewardType.Crystal, 100);
        BossEventPopup.Instance.Show();
        BossEventPopup.Instance.Tabs[1].Button.Click();
        Button second = GameObject.FindAll<TaskRow>().ElementAt(1).Button;
        second.Click();
        Assert.Equal((80, 120), (ProtectedData.Get(SaveKeys.Crystals), CampaignRecords.GetBossMedals()));
        MatchEventPopup.Instance.Show();
        MatchEventPopup.Instance.PageTabs[2].Button.Click();
        EnergyEventPopup.Instance.Show();
        DeviceClock.SystemClock = static () => Holiday.AddDays(4);
        second.Click();
        MatchEventPopup.Instance.CoinSourceList.Content.Transform.GetChild(1).GameObject.Get<TaskRow>()!.Button.Click();
        EnergyEventPopup.Instance.ClickBuyPass();
        Assert.Equal((80, false), (ProtectedData.Get(SaveKeys.Crystals), StorePurchasePopup.HasInstance));
    }

    [Fact]
    public void Event_exchange_that_stays_open_after_its_event_closes_when_used()
    {
        EventCounters.AddDroneEventItems(1000);
        DroneEventPopup.Instance.Show();
        MatchEventPopup.Instance.Show();
        MatchEventPopup.Instance.PageTabs[1].Button.Click();
        DeviceClock.SystemClock = static () => Holiday.AddDays(4);
        Assert.All(
            [
                (DroneEventPopup.Instance.Offers, (BasePopup)DroneEventPopup.Instance),
                (MatchEventPopup.Instance.OfferGrid, MatchEventPopup.Instance),
            ],
            static page =>
            {
                Assert.True(page.Item2.IsShown);
                page.Item1.GameObject.GetAllInChildren<OfferCard>().First().Button.Click();
                Assert.False(page.Item2.IsShown);
            }
        );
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

    [
        Theory,
        InlineData("pvpevent199"),
        InlineData("consumeenergy999"),
        InlineData("subevent"),
        InlineData("ecoin199"),
        InlineData("xpass")
    ]
    public void Purchase_dialog_that_stays_open_after_the_event_sells_nothing_for_it(string sku)
    {
        BigEvent.StoreInfo(
            new()
            {
                Id = 1,
                IsEnabled = true,
                EndTime = new DateTimeOffset(Holiday.AddDays(3)).ToUnixTimeMilliseconds(),
            }
        );
        UniverseXManager.Instance.StartNewSeasonIfDue();
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 5000);
        bool? IsSold(int days)
        {
            bool? isSold = null;
            ProductStore.Buy(sku, bought => isSold = bought.Success);
            Run(1);
            DeviceClock.SystemClock = () => Holiday.AddDays(days);
            StorePurchasePopup.Instance.BuyButton.Click();
            Run(1);
            return isSold;
        }
        Assert.Equal((true, false), (IsSold(0), IsSold(20)));
    }

    [Fact]
    public void Gift_box_opened_before_the_first_visit_to_the_home_screen_still_counts()
    {
        GiftBoxes.AddBoxTo(new(), TransactionSource.None);
        Assert.NotNull(GiftBoxes.OpenBox());
        GiftBoxes.ResetForNewYear();
        Assert.Equal(1, EventCounters.GetOpenedGiftBoxes());
    }

    [Fact]
    public void Gift_boxes_are_opened_one_by_one_and_pay_rewards_for_the_number_opened()
    {
        Assert.True(GiftBoxes.IsRunning);
        Give(RewardType.GiftBox, 15);
        Assert.Null(GiftBoxes.Claim(0));
        Assert.Equal(15, Enumerable.Range(0, 16).Count(static _ => GiftBoxes.OpenBox() != null));
        Assert.Equal([true, false, false], new[] { 0, 0, 1 }.Select(static stage => GiftBoxes.Claim(stage) != null));
        Assert.Equal(1, Enumerable.Range(1, GameNumbers.PilotCount).Count(static pilot => PilotManager.IsOwned(pilot)));
        EventCounters.AddOpenedGiftBoxes(45);
        Ships.Unlock(1);
        // The skin is for the only ship that the player owns.
        Assert.Contains((RewardType)GiftBoxes.Claim(2)!.Ids[0], new[] { RewardType.Ship1Skin2, RewardType.Ship1Skin3 });
        DeviceClock.SystemClock = static () => Holiday.AddDays(8);
        Assert.False(GiftBoxes.IsRunning);
    }

    [Theory]
    [InlineData(6, WelcomeCurrency.LessGold, 0, RewardType.None)]
    [InlineData(7, WelcomeCurrency.LessGold, 2000, RewardType.NormalChest)]
    [InlineData(14, WelcomeCurrency.MoreGold, 5000, RewardType.NormalChest)]
    [InlineData(29, WelcomeCurrency.MoreGold, 10000, RewardType.EpicChest)]
    [InlineData(30, WelcomeCurrency.Crystals, 10, RewardType.MythicalChest)]
    public void Player_who_returns_after_a_week_or_more_gets_a_gift_that_grows_with_the_absence(
        int days,
        WelcomeCurrency currency,
        int amount,
        RewardType chest
    )
    {
        Prize[] gift = WelcomeBack.GetGiftPrizes(days, currency);
        Assert.Equal(
            (amount, chest),
            (gift.FirstOrDefault()?.Amount ?? 0, gift.LastOrDefault()?.Id ?? RewardType.None)
        );
    }
}
