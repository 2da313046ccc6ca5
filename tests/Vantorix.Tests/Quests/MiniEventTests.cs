namespace Vantorix.Tests;

public class MiniEventTests : IDisposable
{
    static readonly DateTime Holiday = new(2031, 6, 18, 10, 0, 0, DateTimeKind.Utc);
    readonly Func<DateTime> usualClock = DeviceClock.SystemClock;

    public MiniEventTests()
    {
        TestProfile.CreatePlayer();
        DeviceClock.SystemClock = static () => Holiday;
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.InitInstance();
        DecodeData.Set(SaveKeys.LEVEL, 31);
        Begin(1);
    }

    public void Dispose() => DeviceClock.SystemClock = usualClock;

    static void Begin(int run) =>
        GAMESTATE.miniEventInfo = [
            .. Enum.GetValues<MiniEvent>()
                .Select(kind => new EventMiniInfo
                {
                    id = run,
                    type = (int)kind,
                    enable = true,
                    endTime = new DateTimeOffset(Holiday.AddDays(3)).ToUnixTimeMilliseconds(),
                }),
        ];

    static void Give(TypeRewardAll id, int amount) => Rewards.Grant(id, amount, TransactionSource.Cheat, null);

    [Fact]
    public void Collected_medals_unlock_offers_whose_prices_rise_and_which_reset_with_the_next_event()
    {
        const int Pieces = 1;
        const int Skin = 4;
        MiniExchange bosses = MiniExchange.Bosses;
        Give(TypeRewardAll.CRYSTAL, 650);
        ItemManager.AddBossMedal(999);
        Assert.Null(bosses.Buy(Pieces));
        ItemManager.AddBossMedal(1);
        Assert.Equal(
            [6, 8, 10, 12, 14, 14],
            Enumerable
                .Range(0, 6)
                .Select(_ =>
                {
                    int price = bosses.PriceOf(Pieces).Crystals;
                    bosses.Buy(Pieces);
                    return price;
                })
        );
        Assert.Equal((600, 1000), (DecodeData.Get(SaveKeys.CRYSTAl), bosses.Gathered));
        ItemManager.AddBossMedal(1500);
        Assert.NotNull(bosses.Buy(Skin));
        Assert.Equal((0, 1), (DecodeData.Get(SaveKeys.CRYSTAl), ItemManager.GetDroneSkin(9, 4)));

        Begin(2);
        Assert.Equal((0, 0, true), (bosses.Gathered, bosses.Bought(Pieces), bosses.IsUsedUp(Skin)));
    }

    /// <summary>Otherwise, the player would get a single evolve stone for the price of a ship piece.</summary>
    [Fact]
    public void Pieces_are_not_sold_to_players_who_already_own_everything_that_they_could_complete()
    {
        const int Pieces = 1;
        Give(TypeRewardAll.CRYSTAL, 650);
        ItemManager.AddBossMedal(1000);
        MatrixItem[] drawn = [.. MatrixItem.Of(MatrixRank.RANK_A).Where(static item => item.IsInPieces)];
        foreach (MatrixItem item in drawn.Skip(1))
            Give(item.Reward, 1);
        Assert.True(MiniExchange.Bosses.HasRedDot(Pieces));
        Give(drawn[0].Reward, 1);
        Assert.Equal(
            (false, true, 1),
            (
                MiniExchange.Bosses.HasRedDot(Pieces),
                MiniExchange.Bosses.IsUsedUp(Pieces),
                MiniExchange.Bosses.Offers[Pieces].Good().Spare
            )
        );
        Assert.Null(MiniExchange.Bosses.Buy(Pieces));
        Assert.Equal(650, DecodeData.Get(SaveKeys.CRYSTAl));
    }

    /// <summary>A skin's icon looks like the ship or drone itself, and its price takes months to collect.</summary>
    [Theory]
    [InlineData(TypeRewardAll.DRONE10_SKIN3, 10, false)]
    [InlineData(TypeRewardAll.SKIN_SHIP_106, 10, true)]
    [InlineData(TypeRewardAll.TWIN_POWER_10, 10, true)]
    [InlineData(TypeRewardAll.SHIP_COSTUME_WORLDCUP_7, 7, true)]
    public void Player_is_warned_before_buying_a_skin_for_a_ship_or_drone_that_is_not_owned(
        TypeRewardAll look,
        int number,
        bool isForShip
    )
    {
        string question = Rewards.PurchaseQuestion(new(look, 1), new Price(Tickets: 130, Crystals: 350).Text);
        Assert.All(
            (string[])[ItemInfo.Of(look).Name, "130", "350"],
            part => Assert.Contains(part, question, StringComparison.Ordinal)
        );
        string Asked()
        {
            Rewards.ConfirmExchange(new(look, 1), question, static () => { });
            return DialogConfirm.Instance.textContent.Value;
        }
        string warning = Localizer.Localize(isForShip ? "rush_ship_not_owned" : "rush_drone_not_owned");
        Assert.Contains(warning, Asked(), StringComparison.Ordinal);
        if (isForShip)
            Ships.Own(number);
        else
            ItemManager.SetMiniShip(number);
        Assert.Equal(question, Asked());
    }

    /// <summary>A golden chest costs the coins of a whole event, and each one needs a key of its own.</summary>
    [Theory]
    [InlineData(TypeRewardAll.HEXTECH_CHEST, TypeRewardAll.HEXTECH_KEY, "golden_no_key")]
    [InlineData(TypeRewardAll.HEXTECH_KEY, TypeRewardAll.HEXTECH_CHEST, "golden_no_chest")]
    public void Player_is_warned_before_buying_a_golden_chest_without_a_key_or_a_key_without_a_chest(
        TypeRewardAll thing,
        TypeRewardAll other,
        string warning
    )
    {
        bool IsTold()
        {
            Rewards.ConfirmExchange(new(thing, 1), "", static () => { });
            return DialogConfirm.Instance.textContent.Value.Contains(
                Localizer.Localize(warning),
                StringComparison.Ordinal
            );
        }
        Assert.True(IsTold());
        Give(other, 1);
        Assert.False(IsTold());
        Give(thing, 1);
        Assert.Equal(thing == TypeRewardAll.HEXTECH_CHEST, IsTold());
    }

    [Fact]
    public void Drone_skin_offer_is_pointed_out_only_to_players_who_own_the_drone()
    {
        const int Look = 3;
        Give(TypeRewardAll.CRYSTAL, 5000);
        Give(TypeRewardAll.TICKET_MINISHIP, 500);
        ItemManager.AddItemWeeklyQuestEvent(600);
        Assert.False(MiniExchange.Drones.HasRedDot(Look));
        ItemManager.SetMiniShip(3);
        Assert.True(MiniExchange.Drones.HasRedDot(Look));
    }

    /// <summary>
    /// The coins expire with the event. Before its last day, players may be saving them for something bigger.
    /// </summary>
    [Fact]
    public void Match_coins_that_can_still_buy_something_are_pointed_out_on_the_last_day()
    {
        EventListEntry way = Array.Find(EventListEntry.All, static way => way.Title == "champion_title")!;
        Give(TypeRewardAll.EVENT_COIN_PVP, 20);
        Assert.False(way.HasRedDot);
        DeviceClock.SystemClock = static () => Holiday.AddDays(2.5);
        Assert.True(way.HasRedDot);
        Assert.Equal(Localizer.Localize("event_spend_in", "12:00:00"), way.Time);
        Assert.NotNull(MatchEvent.Buy(0));
        Assert.False(way.HasRedDot);
    }

    /// <summary>Rewards that were reached are paid later on the home screen.</summary>
    [Fact]
    public void Claiming_on_a_page_that_stayed_open_after_its_event_tells_that_the_event_is_over()
    {
        GameStart.Register();
        NewbieEventManager.CompleteConsumeEnergyQuest(MilestoneTable.All.energy[0].at);
        UIConsumeEnergy.Instance.Show();
        ClaimAfter(Holiday.AddDays(3));
        DeviceClock.SystemClock = static () => Holiday.AddDays(9);
        SpendingGoals.Crystals.Count(SpendingGoals.Crystals.Goals[0].at);
        UIVNTXGifts.Instance.Show();
        ClaimAfter(Holiday.AddDays(10));

        static void ClaimAfter(DateTime end)
        {
            TestShip.Run(3);
            DeviceClock.SystemClock = () => end.AddDays(1);
            ToastManager.instance.textToast.Value = "";
            GameObject
                .FindAll<TaskRow>()
                .First(static row => row.word.Value == Localizer.Localize("btn_claim"))
                .button.Click();
            Assert.Equal(Localizer.Localize("event_over"), ToastManager.instance.textToast.Value);
            PopupManager.Instance.HideAllPopup();
            TestShip.Run(1);
        }
    }

    [Fact]
    public void Event_that_ends_while_the_list_of_events_is_open_is_shown_there_as_over()
    {
        EventListEntry way = Array.Find(EventListEntry.All, static way => way.Title == "champion_title")!;
        Assert.NotEqual(Localizer.Localize("event_over"), way.Time);
        DeviceClock.SystemClock = static () => Holiday.AddDays(3.1);
        Assert.Equal(Localizer.Localize("event_over"), way.Time);
    }

    [Fact]
    public void Event_offer_is_greyed_out_until_the_player_has_enough_coins()
    {
        GameStart.Register();
        UIEventPVP.Instance.Show();
        UIEventPVP.Instance.tabs[1].button.Click();
        OfferCard offer = UIEventPVP.Instance.offers.GameObject.GetAllInChildren<OfferCard>().First();
        (Color, bool) Shown() => (offer.price[0].amount.Color, offer.button.GameObject.Get<Image>()!.Effects.Grey > 0);
        Assert.Equal((PriceTag.UnaffordableColor, true), Shown());
        Give(TypeRewardAll.EVENT_COIN_PVP, 20);
        TestShip.Run(1);
        Assert.Equal((Color.White, false), Shown());
    }

    [Fact]
    public void Each_kind_of_match_lists_its_own_quests_with_claimed_ones_last()
    {
        GameStart.Register();
        ItemManager.SetMiniEventPvPClaim(0, 0, 1);
        UIEventPVP.Instance.Show();
        string First(int mode)
        {
            UIEventPVP.Instance.modes[mode].button.Click();
            return UIEventPVP.Instance.quests.content.Transform.Child(0).GameObject.Get<TaskRow>()!.title.Value;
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
        GameStart.Register();
        Rng.Seed(1);
        SideLevels.Of(mode).Begin(2);
        Begin(1);
        TestShip.Run(2);
        for (int half = 0; half < 600 && ItemManager.GetBossMedal() == 0; half++)
        {
            Player.Instance.canDie = false;
            Enemy[] met = [.. GameManager.aliveEnemies];
            TestShip.Run(0.5f);
            foreach (Enemy enemy in met.Where(static enemy => enemy.IsAlive()))
            {
                if (enemy.isBoss)
                    enemy.BossDes();
                else if (!enemy.boss)
                    enemy.Kill();
            }
        }
        Assert.InRange(ItemManager.GetBossMedal(), 1, 200);
        Assert.Equal(ItemManager.GetBossMedal(), GameManager.Instance.bossMedal);
    }

    /// <summary>Campaign, boss levels and boss rush pay medals with the result of the battle.</summary>
    [Fact]
    public void Every_other_mode_except_the_festival_pays_medals_for_a_defeated_boss()
    {
        GamePlayMode[] withResult = [GamePlayMode.Campaign, GamePlayMode.BossCampaign, GamePlayMode.BossRush];
        foreach (BattleMode mode in BattleMode.All.Where(mode => !withResult.Contains(mode.Id)))
        {
            TinyBoss tiny = new([1]);
            Begin(1);
            GameManager battle = GameManager.Instance;
            battle.Mode = mode;
            battle.bossCurrent = 5;
            int before = ItemManager.GetBossMedal();
            tiny.Boss.BossDes();
            Assert.True(
                ItemManager.GetBossMedal() > before == (mode.Id != GamePlayMode.Event),
                $"{mode.Id}: {ItemManager.GetBossMedal() - before}"
            );
        }
    }

    [Fact]
    public void Event_board_pays_for_enough_points_and_lands_on_its_main_prize_within_13_turns()
    {
        const int Chest = 3;
        const int ChestNeeds = 3;
        const int Runs = 12;
        ItemManager.AddEventCoin(
            Runs * EventMatrix.CostOfTen + 100,
            EventCoinSource.EventLevel,
            TransactionSource.None,
            null
        );
        List<int> landings = [];
        while (EventMatrix.Run(isTen: true) is { } run)
            landings.AddRange(run.Landings);
        Assert.Null(EventMatrix.Run(isTen: false));
        Assert.Equal((10 * Runs, 100), (EventMatrix.Turns, ItemManager.GetEventCoin()));
        Assert.True(
            landings
                .Chunk(13)
                .Where(static turns => turns.Length == 13)
                .All(static turns => turns.Contains(EventMatrix.Main))
        );
        int onChest = landings.Count(static place => place == Chest);
        Assert.Equal(
            (onChest / ChestNeeds, onChest % ChestNeeds),
            (ItemManager.GetChest(TypeChest.NormalChest), EventMatrix.Points(Chest))
        );

        int points = EventMatrix.Points(EventMatrix.Main);
        Assert.Equal(
            [true, true, true, false],
            Enumerable.Range(0, 4).Select(static stage => EventMatrix.Collect(stage) != null)
        );
        Assert.Equal((points + 1, true), (EventMatrix.Points(EventMatrix.Main), EventMatrix.Collect(1) == null));
    }

    [Fact]
    public void Stone_event_pays_each_complete_kind_once_and_unlocks_its_offers_in_two_steps()
    {
        Give(TypeRewardAll.CRYSTAL, 1000);
        for (int kind = 1; kind <= 5; kind++)
            Give(TypeRewardAll.EVOLVE_STONE_1 + kind - 1, 20);
        Assert.Equal(
            [true, true, true, true, true, false],
            Enumerable.Range(1, 6).Select(static kind => StoneEvent.Claim(kind) != null)
        );
        Assert.Null(StoneEvent.Claim(1));
        Assert.Equal([true, false, false], StoneEvent.Offers.Select(static offer => StoneEvent.Buy(offer) != null));
        Assert.Equal((1, 12), (ItemManager.GetSuperWing(12), ItemManager.GetSuperWingUsing()));
        for (int kind = 6; kind <= 10; kind++)
            Give(TypeRewardAll.EVOLVE_STONE_1 + kind - 1, 30);
        Assert.Equal([true, true, true], StoneEvent.Offers.Select(static offer => StoneEvent.Buy(offer) != null));
        Assert.Equal((1, 300), (ItemManager.GetSuperWingStar(12), DecodeData.Get(SaveKeys.CRYSTAl)));
        UIEventStone.Instance.Show();
        Button star = GameObject.FindAll<OfferCard>().First().button;
        for (int frame = 0; frame < 30; frame++)
            World.Tick();
        Assert.True(star.CanBeClicked(0));
        star.Click();
        World.Tick();
        // A double tap must neither buy a third star nor close the description of the second one.
        Button over = UIItemInfo.instance!.Transform.Find("Dim")!.GameObject.Get<Button>()!;
        Assert.Equal((2, false, false), (ItemManager.GetSuperWingStar(12), star.CanBeClicked(0), over.CanBeClicked(0)));
        for (int frame = 0; frame < 30; frame++)
            World.Tick();
        Assert.True(over.CanBeClicked(0));
    }

    /// <summary>Outside the event, stones for ships that the player does not own are useless.</summary>
    [Fact]
    public void Player_with_few_ships_can_still_complete_all_kinds_of_stones()
    {
        for (int ship = 1; ship <= 5; ship++)
            Ships.Own(ship);
        while (!Enumerable.Range(1, 5).All(StoneEvent.IsComplete))
            Give(TypeRewardAll.RANDOM_EVOLVE_STONE, 1);
        Assert.Equal(5, StoneEvent.CompleteKinds);
        Assert.Equal(0, StoneEvent.Gathered(6));
        for (int i = 0; i < 2000; i++)
            Give(TypeRewardAll.RANDOM_EVOLVE_STONE, 1);
        Assert.Equal(StoneEvent.Kinds, StoneEvent.CompleteKinds);
    }

    [Fact]
    public void Milestones_pay_once_and_a_pass_bought_later_also_pays_for_those_reached_before()
    {
        NewbieEventManager.CompleteConsumeEnergyQuest(120);
        Assert.Equal(
            [true, false],
            Enumerable.Range(0, 2).Select(static _ => NewbieEventManager.ClaimConsumeEnergyQuest(0) != null)
        );
        Assert.Null(NewbieEventManager.ClaimConsumeEnergyQuest(2));
        Assert.Null(NewbieEventManager.ClaimClearedCampaignQuest(0, 0));
        DecodeData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 5000);
        Assert.All(
            ["consumeenergy999", "clearedcampaign1"],
            static sku => Assert.True(InAppManager.Pay(ProductCatalog.Find(sku)!).success)
        );
        Assert.Equal(
            [1, 2, 0],
            Enumerable
                .Range(0, 3)
                .Select(static index => NewbieEventManager.ClaimConsumeEnergyQuest(index)?.Ids.Count ?? 0)
        );
        Assert.Equal(
            [true, false],
            Enumerable.Range(0, 2).Select(static _ => NewbieEventManager.ClaimClearedCampaignQuest(0, 6) != null)
        );
        Assert.Null(NewbieEventManager.ClaimClearedCampaignQuest(0, 7));
    }

    [Fact]
    public void Event_page_that_stays_open_after_its_event_sells_nothing()
    {
        Give(TypeRewardAll.CRYSTAL, 100);
        UIEventBoss.Instance.Show();
        UIEventBoss.Instance.tabs[1].button.Click();
        Button second = GameObject.FindAll<TaskRow>().ElementAt(1).button;
        second.Click();
        Assert.Equal((80, 120), (DecodeData.Get(SaveKeys.CRYSTAl), ItemManager.GetBossMedal()));
        UIEventPVP.Instance.Show();
        UIEventPVP.Instance.tabs[2].button.Click();
        UIConsumeEnergy.Instance.Show();
        DeviceClock.SystemClock = static () => Holiday.AddDays(4);
        second.Click();
        UIEventPVP.Instance.shop.content.Transform.Child(1).GameObject.Get<TaskRow>()!.button.Click();
        UIConsumeEnergy.Instance.ClickPaid();
        Assert.Equal((80, false), (DecodeData.Get(SaveKeys.CRYSTAl), UIStoreCard.hasInstance));
    }

    [Fact]
    public void Event_exchange_that_stays_open_after_its_event_closes_when_used()
    {
        ItemManager.AddItemWeeklyQuestEvent(1000);
        UIEventDrone.Instance.Show();
        UIEventPVP.Instance.Show();
        UIEventPVP.Instance.tabs[1].button.Click();
        DeviceClock.SystemClock = static () => Holiday.AddDays(4);
        Assert.All(
            [
                (UIEventDrone.Instance.offers, (BasePopup)UIEventDrone.Instance),
                (UIEventPVP.Instance.offers, UIEventPVP.Instance),
            ],
            static page =>
            {
                Assert.True(page.Item2.IsShowed);
                page.Item1.GameObject.GetAllInChildren<OfferCard>().First().button.Click();
                Assert.False(page.Item2.IsShowed);
            }
        );
    }

    [Fact]
    public void Free_item_in_an_event_shop_is_greyed_out_until_it_is_available_again()
    {
        UIEventBoss.Instance.Show();
        UIEventBoss.Instance.tabs[1].button.Click();
        UIEventPVP.Instance.Show();
        UIEventPVP.Instance.tabs[2].button.Click();
        Assert.All(
            [UIEventBoss.Instance.shop, UIEventPVP.Instance.shop],
            static shop =>
            {
                Button free = shop.content.Transform.Child(0).GameObject.Get<TaskRow>()!.button;
                bool IsGrey() => free.Get<Image>()!.Effects.Grey > 0;
                Assert.False(IsGrey());
                free.Click();
                TestShip.Run(1);
                Assert.True(IsGrey());
            }
        );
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
        TimeEvent.StoreInfo(
            new()
            {
                id = 1,
                enable = true,
                endTime = new DateTimeOffset(Holiday.AddDays(3)).ToUnixTimeMilliseconds(),
            }
        );
        UniverseXManager.Instance.CheckingCurrentSeason();
        DecodeData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 5000);
        bool? IsSold(int days)
        {
            bool? isSold = null;
            InAppManager.Buy(sku, bought => isSold = bought.success);
            TestShip.Run(1);
            DeviceClock.SystemClock = () => Holiday.AddDays(days);
            UIStoreCard.Instance.btnBuy.Click();
            TestShip.Run(1);
            return isSold;
        }
        Assert.Equal((true, false), (IsSold(0), IsSold(20)));
    }

    [Fact]
    public void Gift_box_opened_before_the_first_visit_to_the_home_screen_still_counts()
    {
        GiftBoxes.AddTo(new(), TransactionSource.None);
        Assert.NotNull(GiftBoxes.OpenBox());
        GiftBoxes.BeginYear();
        Assert.Equal(1, ItemManager.GetEasterEggBreak());
    }

    [Fact]
    public void Gift_boxes_are_opened_one_by_one_and_pay_rewards_for_the_number_opened()
    {
        Assert.True(GiftBoxes.IsRunning);
        Give(TypeRewardAll.EASTER_EGG, 15);
        Assert.Null(GiftBoxes.Claim(0));
        Assert.Equal(15, Enumerable.Range(0, 16).Count(static _ => GiftBoxes.OpenBox() != null));
        Assert.Equal([true, false, false], new[] { 0, 0, 1 }.Select(static stage => GiftBoxes.Claim(stage) != null));
        Assert.Equal(
            1,
            Enumerable.Range(1, GameNumbers.MAX_PILOT).Count(static pilot => PilotManager.GetPilotUnlock(pilot) == 1)
        );
        ItemManager.AddEasterEggBreak(45);
        Ships.Own(1);
        // The skin is for the only ship that the player owns.
        Assert.Contains(
            (TypeRewardAll)GiftBoxes.Claim(2)!.Ids[0],
            new[] { TypeRewardAll.SKIN_SHIP_12, TypeRewardAll.SKIN_SHIP_13 }
        );
        DeviceClock.SystemClock = static () => Holiday.AddDays(8);
        Assert.False(GiftBoxes.IsRunning);
    }

    [Theory]
    [InlineData(6, 0, 0, TypeRewardAll.NONE)]
    [InlineData(7, 0, 2000, TypeRewardAll.NORMAL_CHEST)]
    [InlineData(14, 1, 5000, TypeRewardAll.NORMAL_CHEST)]
    [InlineData(29, 1, 10000, TypeRewardAll.EPIC_CHEST)]
    [InlineData(30, 2, 10, TypeRewardAll.MYTHICAL_CHEST)]
    public void Player_who_returns_after_a_week_or_more_gets_a_gift_that_grows_with_the_absence(
        int days,
        int group,
        int amount,
        TypeRewardAll chest
    )
    {
        Prize[] gift = WelcomeBack.GiftFor(days, group);
        Assert.Equal(
            (amount, chest),
            (gift.FirstOrDefault()?.Amount ?? 0, gift.LastOrDefault()?.Id ?? TypeRewardAll.NONE)
        );
    }
}
