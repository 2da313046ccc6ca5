namespace Vantorix.Tests;

public class DailyGiftTests : IDisposable
{
    static readonly DateTime Monday = new(2031, 3, 3, 10, 0, 0, DateTimeKind.Utc);
    readonly Func<DateTime> usualClock = DeviceClock.SystemClock;

    public DailyGiftTests()
    {
        TestProfile.CreatePlayer();
        DeviceClock.SystemClock = static () => Monday;
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.InitInstance();
        ItemManager.StartSession();
    }

    public void Dispose()
    {
        DeviceClock.SystemClock = usualClock;
        Input.Backend = null;
    }

    static void Run(float seconds)
    {
        for (int frame = 0; frame < seconds * 60; frame++)
            World.Tick();
    }

    /// <summary>Claims twice.</summary>
    static void ClaimTwice()
    {
        Run(1.5f);
        UIRewardAll.instance.ClickClaim();
        UIRewardAll.instance.ClickClaim();
        Run(1);
    }

    [Fact]
    public void Daily_gifts_of_28_days_pay_exactly_what_the_calendar_shows()
    {
        DecodeData.Set(NewbieEventManager.EndedKey, 1); // Its quests would pay, too.
        for (int day = 1; day <= UIDailyGiftNew.Days; day++)
        {
            DateTime now = Monday.AddDays(day - 1);
            DeviceClock.SystemClock = () => now;
            HomeController.CheckDailyGift();
            Assert.Equal(day, HomeController.dayReturn);
            ClaimTwice();
            HomeController.CheckDailyGift();
        }
        TestProfile.Restart();
        (TypeRewardAll Id, int Amount)[] sums =
        [
            (TypeRewardAll.GOLD, 11000),
            (TypeRewardAll.CRYSTAL, 12),
            (TypeRewardAll.ITEM_POWER, 3),
            (TypeRewardAll.ITEM_SUPER, 5),
            (TypeRewardAll.ITEM_SHIELD, 3),
            (TypeRewardAll.ITEM_MISSILE, 3),
            (TypeRewardAll.ITEM_LIFE, 5),
            (TypeRewardAll.EVOLVE_STONE_3, 0),
            (TypeRewardAll.EVOLVE_STONE_4, 1),
            (TypeRewardAll.EVOLVE_STONE_10, 1),
            (TypeRewardAll.NORMAL_CHEST, 1),
            (TypeRewardAll.EPIC_CHEST, 1),
            (TypeRewardAll.MYTHICAL_CHEST, 1),
        ];
        Assert.Equal(sums, sums.Select(sum => (sum.Id, Rewards.Owned(sum.Id))));
        Assert.Equal(28, ItemManager.GetDayTotalPlay());
    }

    /// <summary>The operator may correct the day of the gift, but the game must not wait for that.</summary>
    [Fact]
    public void Daily_gift_advances_by_itself_even_where_the_operator_may_correct_its_day()
    {
        UpdateProfileBehaviour.config.sOWDGift = true;
        for (int day = 1; day <= 3; day++)
        {
            DateTime now = Monday.AddDays(day - 1);
            DeviceClock.SystemClock = () => now;
            HomeController.CheckDailyGift(isHere: false);
            Assert.Equal((day, day), (SyncUtils.dailyGiftClaimedDay, ItemManager.GetDayTotalPlay()));
        }
    }

    [Fact]
    public void Daily_gift_is_paid_exactly_once_even_if_the_game_is_killed()
    {
        HomeController.CheckDailyGift();
        TestProfile.Restart();
        Assert.Equal(0, Rewards.Owned(TypeRewardAll.GOLD));

        HomeController.CheckDailyGift();
        World.Tick();
        TestProfile.Restart();
        Assert.Equal(1000, Rewards.Owned(TypeRewardAll.GOLD));
        HomeController.CheckDailyGift();
        Assert.Equal(1000, Rewards.Owned(TypeRewardAll.GOLD));
    }

    [Fact]
    public void Subscription_still_pays_its_day_if_the_player_leaves_before_claiming_the_daily_gift()
    {
        InAppManager.Pay(ProductCatalog.Find("subgold")!);
        int paid = Rewards.Owned(TypeRewardAll.GOLD);
        DeviceClock.SystemClock = static () => Monday.AddDays(1);
        HomeController.CheckDailyGift();
        World.Tick();
        int gift = Rewards.Owned(TypeRewardAll.GOLD) - paid;
        for (int visit = 0; visit < 3; visit++)
        {
            TestProfile.Restart();
            HomeController.CheckDailyGift();
            World.Tick();
        }
        Assert.Equal(paid + gift + 3000, Rewards.Owned(TypeRewardAll.GOLD));
    }

    [Fact]
    public void Daily_gift_also_comes_on_the_same_date_of_a_later_year()
    {
        DateTime newYear = new(2031, 1, 1, 10, 0, 0, DateTimeKind.Utc);
        foreach (int year in (int[])[0, 2, 3])
        {
            DeviceClock.SystemClock = () => newYear.AddYears(year);
            HomeController.CheckDailyGift();
            Run(1);
            Assert.Equal(HomeController.dayReturn, SyncUtils.dailyGiftClaimedDay);
            ClaimTwice();
        }
        // Each return after such a long absence also brings a welcome gift.
        Assert.Equal(2, Rewards.Owned(TypeRewardAll.MYTHICAL_CHEST));
    }

    [Fact]
    public void Adding_one_reward_list_to_another_merges_amounts_of_the_same_item()
    {
        RewardList gift = new RewardList().Show(TypeRewardAll.GOLD, 1000);
        RewardList earned = new RewardList()
            .Show(TypeRewardAll.GOLD, 500)
            .ShowPieces(TypeRewardAll.UNLOCK_SPACE8, 2)
            .Show(TypeRewardAll.SPIN, 1);
        gift.Add(earned);
        Assert.Equal([1500, 2, 1], gift.Amounts);
        Assert.Equal([1], gift.Pieces);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Daily_gift_and_earlier_rewards_are_shown_one_after_the_other_with_their_own_titles(bool isHome)
    {
        HomeController.CheckDailyGift();
        ClaimTwice();
        UnclaimedRewards.ShowRecorded();
        UnclaimedRewards.Add(new RewardList().Show(TypeRewardAll.GOLD, 500));
        DeviceClock.SystemClock = static () => Monday.AddDays(1);
        if (!isHome)
            HomeController.CheckDailyGift(isHere: false);
        HomeController.CheckDailyGift();
        (string, int)[] told = [Told(), Told()];
        Assert.Equal([(Localizer.Localize("title_day", 2), 3), (Localizer.Localize("earned_before"), 500)], told);
        HomeController.CheckDailyGift();
        Assert.False(UIRewardAll.instance.IsOpen);

        static (string, int) Told()
        {
            Run(1.5f);
            UIRewardAll shown = UIRewardAll.instance;
            (string, int) first = (shown.txtTimeSub.Value, shown.itemReward[0].Amount);
            shown.ClickClaim();
            return first;
        }
    }

    [Fact]
    public void Welcome_back_gift_is_shown_at_home_even_if_the_day_began_on_another_screen()
    {
        HomeController.CheckDailyGift();
        List<string> told = [];
        foreach (int day in (int[])[9, 10])
        {
            ClaimTwice();
            DeviceClock.SystemClock = () => Monday.AddDays(day);
            HomeController.CheckDailyGift(isHere: false);
            HomeController.CheckDailyGift();
            told.Add(UIRewardAll.instance.txtTimeSub.Value);
        }
        Assert.Equal([Localizer.Localize("welcome_back_days", 9), Localizer.Localize("title_day", 3)], told);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void No_popup_opens_and_no_button_moves_while_the_player_uses_the_pointer_or_the_keyboard(bool isOnKeys)
    {
        GameStart.Register();
        DecodeData.Set(SaveKeys.LEVEL, 60);
        ScriptedInput hand = new();
        Input.Backend = hand;
        Scenes.Load("Home");
        World.Tick();
        HomeController home = HomeController.Instance;
        HomeEntry[] Side() => [.. HomeEntries.All.Where(way => home.ButtonOf(way) is { GameObject.Active: true })];
        HomeEntry[] before = Side();
        DecodeData.Set(SaveKeys.LEVEL, 5);
        for (int frame = 0; frame < 600; frame++)
        {
            if (!isOnKeys)
                hand.Move(new(frame % 200, 300));
            else if (hand.IsIdle)
                hand.PressKey(Key.Left);
            World.Tick();
            // Responses from the server may arrive at any time.
            MailHome.Count(frame / 300, 0);
        }
        Assert.Equal((0, false, false), (HomeController.dayReturn, UIRewardAll.instance.IsOpen, home.CanAutoOpen));
        Assert.Equal(before, Side());
        // The desktop has intercepted a shortcut, so the game never receives the release of the key.
        hand.KeyDown(Key.Shift);
        TestServer.RunUntil(static () => UIRewardAll.instance.IsOpen);
        Run(1);
        Assert.NotEqual(before, Side());
    }

    [Theory]
    [InlineData("")]
    [InlineData("player")]
    [InlineData("shop")]
    public void Invitation_to_a_mode_waits_for_a_pause_in_the_input_and_yields_to_any_other_popup(string opens)
    {
        GameStart.Register();
        DecodeData.Set(SaveKeys.LEVEL, HomeEntries.Versus.AnnounceLevel + 6);
        HomeController.CheckDailyGift();
        ClaimTwice();
        ScriptedInput hand = new();
        Input.Backend = hand;
        Scenes.Load("Home");
        World.Tick();
        UIRecommendPlay.Invite(HomeController.Instance);
        if (opens == "shop")
            HomeController.Instance.WhenReadyForPopup(HomeShopActions.OfferDelay, OfferBook.Suggest);
        for (int frame = 0; frame < 300; frame++)
        {
            hand.Move(new(frame % 200, 300));
            World.Tick();
        }
        Assert.False(UIRecommendPlay.hasInstance);
        if (opens == "player")
        {
            UIEventList.Instance.Show();
            Run(1);
            UIEventList.Instance.Hide();
        }
        Run(4);
        Assert.Equal(opens == "", UIRecommendPlay.hasInstance);
    }

    [Fact]
    public void Home_screen_left_open_over_midnight_starts_the_new_day_when_the_player_returns()
    {
        GameStart.Register();
        Scenes.Load("Home");
        for (int day = 1; day <= 2; day++)
        {
            TestServer.RunUntil(() => HomeController.dayReturn == day);
            ClaimTwice();
            TestServer.RunUntil(static () => HomeController.Instance is { IsDailyGiftHandled: true, IsIdle: true });
            World.SetPaused(true);
            // The server has not confirmed yet whether the player has continued elsewhere, and a machine that wakes up
            // corrects its date late.
            SyncGameManager.Instance.CheckSync(static () => { });
            World.SetPaused(false);
            Run(0.1f);
            DeviceClock.SystemClock = static () => Monday.AddDays(1);
            Run(4);
            Assert.Equal(day, HomeController.dayReturn);
        }
    }

    /// <summary>It shows when there are new free turns.</summary>
    [Fact]
    public void Popup_open_at_midnight_shows_the_new_day_and_the_daily_gift_appears_after_it()
    {
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(60);
        Scenes.Load("Home");
        TestServer.RunUntil(static () => HomeController.dayReturn > 0 && UIRewardAll.instance.IsOpen);
        ClaimTwice();
        TestServer.RunUntil(static () => HomeController.Instance is { IsDailyGiftHandled: true, IsIdle: true });
        DecodeData.Set(SaveKeys.BOSS_RUSH_FREE_TURN, 0);
        GAMESTATE.raidLeague = new()
        {
            lvBoss = 1,
            league = 1,
            timeEnd = long.MaxValue / 1_000_000,
        };
        UIBossRush.Instance.Show();
        Run(1);
        string before = UIBossRush.Instance.txtTurns.Value;
        DeviceClock.SystemClock = static () => Monday.AddDays(1);
        Run(4);
        Assert.NotEqual(before, UIBossRush.Instance.txtTurns.Value);
        Assert.Equal(
            (Localizer.Localize("rush_free_turns", 2), false),
            (UIBossRush.Instance.txtTurns.Value, UIRewardAll.instance.IsOpen)
        );
        GAMESTATE.raidLeague = new();
        PopupManager.Instance.HideAllPopup();
        TestServer.RunUntil(static () => UIRewardAll.instance.IsOpen);
        Assert.Equal(Localizer.Localize("title_day", 2), UIRewardAll.instance.txtTimeSub.Value);
    }

    [Fact]
    public void New_day_also_begins_if_the_player_starts_a_battle_before_the_daily_gift_appears()
    {
        GameStart.Register();
        Scenes.Load("Home");
        TestServer.RunUntil(static () => HomeController.dayReturn == 1);
        ClaimTwice();
        // Without a server, this save stays pending.
        SyncGameManager.Instance.CheckSync(static () => { });
        DeviceClock.SystemClock = static () => Monday.AddDays(1);
        Scenes.Load("Home");
        Run(0.7f);
        Scenes.Load("ChoseLevel");
        Run(0.1f);
        NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.FlyCampaign, 1);
        int gift = Rewards.Owned(TypeRewardAll.ITEM_POWER);
        Scenes.Load("Home");
        TestServer.RunUntil(static () => UIRewardAll.instance.IsOpen);
        Assert.Equal(
            (2, 3, 1),
            (HomeController.dayReturn, gift, NewQuestManager.instance.Daily.GetProgress(NewQuestManager.FlyCampaign))
        );
    }

    /// <summary>The gift waits for a pause in the input, but the free items of the new day do not.</summary>
    [Fact]
    public void Popup_opened_at_home_before_the_daily_gift_appears_already_shows_the_new_day()
    {
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(60);
        Scenes.Load("Home");
        TestServer.RunUntil(static () => HomeController.dayReturn > 0 && UIRewardAll.instance.IsOpen);
        ClaimTwice();
        RushState.AddBossRushFreeTurn(-1);
        DeviceClock.SystemClock = static () => Monday.AddDays(1);
        ScriptedInput hand = new();
        Input.Backend = hand;
        Scenes.Load("Home");
        for (int frame = 0; frame < 180; frame++)
        {
            hand.Move(new(frame % 200, 300));
            World.Tick();
        }
        HomeController.Instance.ButtonOf(HomeEntries.Shop)!.Get<Button>()!.Click();
        Run(1);
        Assert.Equal(
            (2, true, false),
            (RushState.GetBossRushFreeTurn(), DialogShop.hasInstance, UIRewardAll.instance.IsOpen)
        );
        PopupManager.Instance.HideAllPopup();
        TestServer.RunUntil(static () => UIRewardAll.instance.IsOpen);
        Assert.Equal(
            (2, Localizer.Localize("title_day", 2)),
            (HomeController.dayReturn, UIRewardAll.instance.txtTimeSub.Value)
        );
    }

    [Fact]
    public void Endless_run_started_before_the_daily_gift_appears_counts_for_the_new_day()
    {
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(60);
        Scenes.Load("Home");
        TestServer.RunUntil(static () => HomeController.dayReturn > 0 && UIRewardAll.instance.IsOpen);
        ClaimTwice();
        DeviceClock.SystemClock = static () => Monday.AddDays(1);
        Scenes.Load("Home");
        Run(0.7f);
        UILoadout.Instance.Show(true);
        Run(1);
        UILoadout.Instance.btnStart.Click();
        TestServer.RunUntil(static () => Scenes.Active != "Home");
        Run(0.1f);
        Assert.Equal(1, NewQuestManager.instance.Daily.GetProgress(NewQuestManager.FlyEndless));
    }

    [Fact]
    public void Claiming_a_daily_gift_resets_the_limits_of_the_day()
    {
        ItemManager.SetVip(9, 12);
        ItemManager.AddStoneLimitDropToday(4);
        ItemManager.SetShopPackBought(7, 2);
        ItemManager.UseSpinRemainToday();
        ItemManager.SetPackBought(9, 1);
        UniverseXManager.AddXEnergy(2, TransactionSource.Cheat, null);

        RewardList gift = DailyGifts.Claim(9);
        Assert.Equal([5000, 1, 1, 1, 1, 1], gift.Amounts);
        Assert.Equal(
            (5000, 1, 1, 1, 1),
            (
                Wallet.gold,
                Wallet.crystal,
                ItemManager.GetNormalChest(),
                ItemManager.GetEpicChest(),
                ItemManager.GetTicketMiniship()
            )
        );
        Assert.Equal(
            (0, 0, 10, 0, 5),
            (
                ItemManager.GetStoneLimitDropToday(4),
                ItemManager.GetShopPackBought(7),
                ItemManager.GetSpinRemainToday(),
                ItemManager.GetPackBought(9),
                UniverseXManager.XEnergy
            )
        );
        Assert.Equal(4000, ItemManager.GetGoldEarnedToday());
    }
}
