namespace Vantorix.Tests;

public class DailyGiftTests : GameTest
{
    static readonly DateTime Monday = new(2031, 3, 3, 10, 0, 0, DateTimeKind.Utc);

    public DailyGiftTests()
    {
        DeviceClock.SystemClock = static () => Monday;
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
    }

    /// <summary>Closes the popup of the daily gift with a double click.</summary>
    static void ClaimTwice()
    {
        Run(1.5f);
        RewardPopup.Instance.ClickClaim();
        RewardPopup.Instance.ClickClaim();
        Run(1);
    }

    /// <summary>Opens the home screen of an advanced player, and claims the gift that appears there.</summary>
    static void ClaimTodaysGift()
    {
        TypicalPlayers.SetUpPlayer(60);
        Scenes.Load("Home");
        TestServer.RunUntil(static () => HomeScreen.GiftDay > 0 && RewardPopup.Instance.IsOpen);
        ClaimTwice();
    }

    [Fact]
    public void Daily_gifts_pay_exactly_what_the_calendar_shows()
    {
        // Two ids share the icon of the bomb. The energy of the roguelite mode is refilled each day.
        RewardType[] goods =
        [
            .. Enum.GetValues<RewardType>().Except([RewardType.UniverseXEnergy]).DistinctBy(Rewards.FindIcon),
        ];
        int[] Count() => [.. goods.Select(Rewards.GetOwnedAmount)];
        DailyGiftPopup.Instance.Show(0);
        List<string> wrong = [];
        foreach ((int day, DailyGiftCell cell) in DailyGiftPopup.Instance.DayCells.Index())
        {
            int[] before = Count();
            DeviceClock.SystemClock = () => Monday.AddDays(day);
            HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
            string paid = string.Join(
                ", ",
                goods
                    .Zip(before, Count())
                    .Where(static good => good.Second != good.Third)
                    .Select(static good =>
                        $"{Rewards.FindIcon(good.First)?.Name} {Rewards.FormatAmount(good.First, good.Third - good.Second, "")}"
                    )
            );
            string shown = $"{cell.Icon.Sprite!.Name} {cell.AmountText.Value}";
            if (paid != shown)
                wrong.Add($"day {day + 1}: {paid} instead of {shown}");
        }
        Assert.Empty(wrong);
    }

    /// <summary>The operator may correct the day of the gift, but the game must not wait for that.</summary>
    [Fact]
    public void Daily_gift_advances_by_itself_even_where_the_operator_may_correct_its_day()
    {
        OperatorRules.Current.CanCorrectDailyGifts = true;
        for (int day = 1; day <= 3; day++)
        {
            DateTime now = Monday.AddDays(day - 1);
            DeviceClock.SystemClock = () => now;
            HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
            Assert.Equal((day, day), (DailyGifts.LastClaimedDay, PlayHistory.GetDaysPlayed()));
        }
    }

    [Fact]
    public void Daily_gift_is_paid_exactly_once_even_if_the_game_is_killed()
    {
        HomeScreen.BeginDayIfNew();
        TestProfile.Restart();
        Assert.Equal(0, Rewards.GetOwnedAmount(RewardType.Gold));

        HomeScreen.BeginDayIfNew();
        World.RunFrame();
        TestProfile.Restart();
        Assert.Equal(1000, Rewards.GetOwnedAmount(RewardType.Gold));
        HomeScreen.BeginDayIfNew();
        Assert.Equal(1000, Rewards.GetOwnedAmount(RewardType.Gold));
    }

    [Fact]
    public void Subscription_still_pays_its_day_if_the_player_leaves_before_claiming_the_daily_gift()
    {
        TestStore.Buy("subgold");
        int paid = Rewards.GetOwnedAmount(RewardType.Gold);
        DeviceClock.SystemClock = static () => Monday.AddDays(1);
        HomeScreen.BeginDayIfNew();
        World.RunFrame();
        int gift = Rewards.GetOwnedAmount(RewardType.Gold) - paid;
        for (int visit = 0; visit < 3; visit++)
        {
            TestProfile.Restart();
            HomeScreen.BeginDayIfNew();
            World.RunFrame();
        }
        Assert.Equal(paid + gift + 3000, Rewards.GetOwnedAmount(RewardType.Gold));
    }

    [Fact]
    public void Daily_gift_also_comes_on_the_same_date_of_a_later_year()
    {
        DateTime newYear = new(2031, 1, 1, 10, 0, 0, DateTimeKind.Utc);
        foreach (int year in (int[])[0, 2, 3])
        {
            DeviceClock.SystemClock = () => newYear.AddYears(year);
            HomeScreen.BeginDayIfNew();
            Run(1);
            Assert.Equal(HomeScreen.GiftDay, DailyGifts.LastClaimedDay);
            ClaimTwice();
        }
        // Each return after such a long absence also brings a welcome gift.
        Assert.Equal(2, Rewards.GetOwnedAmount(RewardType.MythicalChest));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Daily_gift_and_earlier_rewards_are_shown_one_after_the_other_with_their_own_titles(bool isHome)
    {
        HomeScreen.BeginDayIfNew();
        ClaimTwice();
        UnclaimedRewards.ShowRecorded();
        UnclaimedRewards.Add(new RewardList().AddGranted(RewardType.Gold, 500));
        DeviceClock.SystemClock = static () => Monday.AddDays(1);
        if (!isHome)
            HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
        HomeScreen.BeginDayIfNew();
        (string, int)[] told = [Told(), Told()];
        Assert.Equal(
            [(Localizer.Localize("title_day", 2), 3), (Localizer.Localize("reward_earned_before"), 500)],
            told
        );
        HomeScreen.BeginDayIfNew();
        Assert.False(RewardPopup.Instance.IsOpen);

        static (string, int) Told()
        {
            Run(1.5f);
            RewardPopup shown = RewardPopup.Instance;
            (string, int) first = (shown.HeaderLineText.Value, shown.ListCards[0].Amount);
            shown.ClickClaim();
            return first;
        }
    }

    [Fact]
    public void Welcome_back_gift_is_shown_at_home_even_if_the_day_began_on_another_screen()
    {
        HomeScreen.BeginDayIfNew();
        List<string> told = [];
        foreach (int day in (int[])[9, 10])
        {
            ClaimTwice();
            DeviceClock.SystemClock = () => Monday.AddDays(day);
            HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
            HomeScreen.BeginDayIfNew();
            told.Add(RewardPopup.Instance.HeaderLineText.Value);
        }
        Assert.Equal([Localizer.Localize("daily_gift_days_away", 9), Localizer.Localize("title_day", 3)], told);
    }

    [Theory]
    [InlineData(WelcomeCurrency.LessGold)]
    [InlineData(WelcomeCurrency.MoreGold)]
    [InlineData(WelcomeCurrency.Crystals)]
    public void Player_who_returns_after_a_week_or_more_gets_a_gift_that_grows_with_the_absence(
        WelcomeCurrency currency
    )
    {
        Assert.Empty(WelcomeBack.GetGiftPrizes(6, currency));
        Prize[][] gifts = [.. new[] { 7, 20, 40 }.Select(days => WelcomeBack.GetGiftPrizes(days, currency))];
        Assert.All(
            gifts.Zip(gifts.Skip(1)),
            static pair =>
            {
                Assert.True(pair.First[0].Amount < pair.Second[0].Amount);
                Assert.True(pair.First[^1].Id <= pair.Second[^1].Id);
            }
        );
    }

    [Theory, InlineData(false), InlineData(true)]
    public void No_popup_opens_and_no_button_moves_while_the_player_uses_the_pointer_or_the_keyboard(bool isOnKeys)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        ScriptedInput hand = new();
        Input.Source = hand;
        Scenes.Load("Home");
        World.RunFrame();
        HomeScreen home = HomeScreen.Instance;
        HomeEntry[] Side() => [.. HomeEntries.All.Where(way => home.FindButton(way) is { GameObject.IsActive: true })];
        HomeEntry[] before = Side();
        ProtectedData.Set(SaveKeys.CampaignLevel, 5);
        for (int frame = 0; frame < 600; frame++)
        {
            if (!isOnKeys)
                hand.Move(new(frame % 200, 300));
            else if (hand.IsIdle)
                hand.PressKey(Key.Left);
            World.RunFrame();
            // Responses from the server may arrive at any time.
            UnreadMail.SetCounts(frame / 300, 0);
        }
        Assert.Equal((0, false, false), (HomeScreen.GiftDay, RewardPopup.Instance.IsOpen, home.CanAutoOpen));
        Assert.Equal(before, Side());
        // The desktop has intercepted a shortcut, so the game never receives the release of the key.
        hand.HoldKey(Key.Shift);
        TestServer.RunUntil(static () => RewardPopup.Instance.IsOpen);
        Run(1);
        Assert.NotEqual(before, Side());
    }

    [Theory]
    [InlineData("")]
    [InlineData("player")]
    [InlineData("shop")]
    public void Invitation_to_a_mode_waits_for_a_pause_in_the_input_and_yields_to_any_other_popup(string opens)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, HomeEntries.Versus.AnnounceLevel + 6);
        HomeScreen.BeginDayIfNew();
        ClaimTwice();
        ScriptedInput hand = new();
        Input.Source = hand;
        Scenes.Load("Home");
        World.RunFrame();
        ModeInvitationPopup.InviteIfIdle(HomeScreen.Instance);
        if (opens == "shop")
            HomeScreen.Instance.RunWhenReadyForPopup(HomeShopActions.OfferDelaySeconds, OfferCatalog.OpenDueOffer);
        for (int frame = 0; frame < 300; frame++)
        {
            hand.Move(new(frame % 200, 300));
            World.RunFrame();
        }
        Assert.False(ModeInvitationPopup.HasInstance);
        if (opens == "player")
        {
            EventListPopup.Instance.Show();
            Run(1);
            EventListPopup.Instance.Hide();
        }
        Run(4);
        Assert.Equal(opens == "", ModeInvitationPopup.HasInstance);
    }

    [Fact]
    public void Home_screen_left_open_over_midnight_starts_the_new_day_when_the_player_returns()
    {
        Scenes.Load("Home");
        for (int day = 1; day <= 2; day++)
        {
            TestServer.RunUntil(() => HomeScreen.GiftDay == day);
            ClaimTwice();
            TestServer.RunUntil(static () => HomeScreen.Instance is { IsDailyGiftHandled: true, IsIdle: true });
            World.SetInBackground(true);
            // The server has not confirmed yet whether the player has continued elsewhere, and a machine that wakes up
            // corrects its date late.
            ProgressSync.Instance.SyncUntilAccepted(static () => { });
            World.SetInBackground(false);
            Run(0.1f);
            DeviceClock.SystemClock = static () => Monday.AddDays(1);
            Run(4);
            Assert.Equal(day, HomeScreen.GiftDay);
        }
    }

    /// <summary>It shows when there are new free turns.</summary>
    [Fact]
    public void Popup_open_at_midnight_shows_the_new_day_and_the_daily_gift_appears_after_it()
    {
        ClaimTodaysGift();
        TestServer.RunUntil(static () => HomeScreen.Instance is { IsDailyGiftHandled: true, IsIdle: true });
        ProtectedData.Set(SaveKeys.BossRushFreeTurnsLeft, 0);
        ServerAnnouncements.BossRushSeason = new()
        {
            UnlockedLevel = 1,
            League = 1,
            EndMilliseconds = long.MaxValue / 1_000_000,
        };
        BossRushLobbyPopup.Instance.Show();
        Run(1);
        string before = BossRushLobbyPopup.Instance.TurnsText.Value;
        DeviceClock.SystemClock = static () => Monday.AddDays(1);
        Run(4);
        Assert.NotEqual(before, BossRushLobbyPopup.Instance.TurnsText.Value);
        Assert.Equal(
            (Localizer.Localize("boss_rush_free_turns", 2), false),
            (BossRushLobbyPopup.Instance.TurnsText.Value, RewardPopup.Instance.IsOpen)
        );
        ServerAnnouncements.BossRushSeason = new();
        PopupManager.Instance.HideAllPopups();
        TestServer.RunUntil(static () => RewardPopup.Instance.IsOpen);
        Assert.Equal(Localizer.Localize("title_day", 2), RewardPopup.Instance.HeaderLineText.Value);
    }

    [Fact]
    public void New_day_also_begins_if_the_player_starts_a_battle_before_the_daily_gift_appears()
    {
        Scenes.Load("Home");
        TestServer.RunUntil(static () => HomeScreen.GiftDay == 1);
        ClaimTwice();
        // Without a server, this save stays pending.
        ProgressSync.Instance.SyncUntilAccepted(static () => { });
        DeviceClock.SystemClock = static () => Monday.AddDays(1);
        Scenes.Load("Home");
        Run(0.7f);
        Scenes.Load("CampaignMap");
        Run(0.1f);
        QuestManager.Instance.AddDailyQuestProgress(DailyQuest.FlyCampaign, 1);
        int gift = Rewards.GetOwnedAmount(RewardType.PowerBooster);
        Scenes.Load("Home");
        TestServer.RunUntil(static () => RewardPopup.Instance.IsOpen);
        Assert.Equal(
            (2, 3, 1),
            (HomeScreen.GiftDay, gift, QuestManager.Instance.Daily.GetProgress((int)DailyQuest.FlyCampaign))
        );
    }

    /// <summary>The gift waits for a pause in the input, but the free items of the new day do not.</summary>
    [Fact]
    public void Popup_opened_at_home_before_the_daily_gift_appears_already_shows_the_new_day()
    {
        ClaimTodaysGift();
        BossRushState.AddFreeTurns(-1);
        DeviceClock.SystemClock = static () => Monday.AddDays(1);
        ScriptedInput hand = new();
        Input.Source = hand;
        Scenes.Load("Home");
        for (int frame = 0; frame < 180; frame++)
        {
            hand.Move(new(frame % 200, 300));
            World.RunFrame();
        }
        HomeScreen.Instance.FindButton(HomeEntries.Shop)!.Get<Button>()!.Click();
        Run(1);
        Assert.Equal(
            (2, true, false),
            (BossRushState.GetFreeTurns(), ShopPopup.HasInstance, RewardPopup.Instance.IsOpen)
        );
        PopupManager.Instance.HideAllPopups();
        TestServer.RunUntil(static () => RewardPopup.Instance.IsOpen);
        Assert.Equal(
            (2, Localizer.Localize("title_day", 2)),
            (HomeScreen.GiftDay, RewardPopup.Instance.HeaderLineText.Value)
        );
    }

    [Fact]
    public void Endless_run_started_before_the_daily_gift_appears_counts_for_the_new_day()
    {
        ClaimTodaysGift();
        DeviceClock.SystemClock = static () => Monday.AddDays(1);
        Scenes.Load("Home");
        Run(0.7f);
        LoadoutPopup.Instance.Show(true);
        Run(1);
        LoadoutPopup.Instance.StartButton.Click();
        TestServer.RunUntil(static () => Scenes.ActiveName != "Home");
        Run(0.1f);
        Assert.Equal(1, QuestManager.Instance.Daily.GetProgress((int)DailyQuest.FlyEndless));
    }

    /// <summary>Some packs are only granted after several claims.</summary>
    static void ClaimCompletely(ShopFreeReward pack)
    {
        do pack.MakeClaim();
        while (pack.NextClaim() != null);
    }

    [Fact]
    public void Everything_that_is_used_up_is_available_again_on_the_next_day_or_in_the_next_week_or_month()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        DailyGifts.BeginDay(1);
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
        foreach ((int page, string period) in new[] { "daily", "weekly", "monthly" }.Index())
        {
            ShopFreeReward pack = ZorvaneShop.GetFreePack(page);
            limits.Add(($"{period} free pack", () => pack.IsReady ? 1 : 0, () => ClaimCompletely(pack)));
        }

        foreach ((string name, Func<int> countLeft, Action use) in limits)
        {
            for (int left = countLeft(); countLeft() > 0; left = countLeft())
            {
                for (int tries = 0; countLeft() == left && tries < 9; tries++)
                    use();
                Assert.True(countLeft() < left, name);
            }
        }
        Assert.Equal(["weekly pack", "weekly free pack", "monthly free pack"], FindUsedUpAfter(days: 1));
        Assert.Equal(["monthly free pack"], FindUsedUpAfter(days: 7));
        Assert.Empty(FindUsedUpAfter(days: 31));

        IEnumerable<string> FindUsedUpAfter(int days)
        {
            DeviceClock.SystemClock = () => Monday.AddDays(days);
            DailyGifts.BeginDay(days + 1);
            return limits.Where(static limit => limit.CountLeft() <= 0).Select(static limit => limit.Name);
        }
    }
}
