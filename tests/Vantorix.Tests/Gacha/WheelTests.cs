namespace Vantorix.Tests;

public class WheelTests
{
    [Theory]
    [InlineData(0, 0, 15, false, 1)]
    [InlineData(60, 0, 15, false, 0)]
    [InlineData(60, 1, 15, false, 0)]
    [InlineData(60, 1, 20, false, 1)]
    [InlineData(60, 0, 15, true, 3)]
    public void Home_screen_badge_counts_the_available_free_turns_and_chests(
        int secondsToWait,
        int matrixTurns,
        int level,
        bool hasChests,
        int waiting
    )
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.LEVEL, level);
        foreach (TypeChest kind in hasChests ? [] : Chests.Kinds)
            Chests.OpenForVideo(kind);
        ItemManager.secFreeSpin = secondsToWait;
        MatrixBoard.FreeTurns = matrixTurns;
        Assert.Equal(waiting, SpinController.Waiting);
    }

    [Fact]
    public void Free_turn_counts_as_used_if_the_game_closes_while_the_wheel_is_turning()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.UpdateData();
        SpinController.Show(SpinController.Type.Spin);
        TestShip.Run(1);
        SpinController.Instance.btnFree.Click();
        World.Quit();
        TestProfile.Restart();
        ItemManager.UpdateData();
        Assert.Equal(SpinController.FreeTurnInterval(0), ItemManager.secFreeSpin);
    }

    /// <summary>Bright and dark slots that rush past can trigger photosensitive seizures.</summary>
    [Fact]
    public void Wheel_is_sharp_only_while_it_turns_slowly_or_stands_still()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        SpinController.Show(SpinController.Type.Spin);
        TestShip.Run(1);
        WheelFace wheel = SpinController.Instance.wheel;
        wheel.TurnTo(0, static () => { });
        TestShip.Run(1);
        Assert.InRange(wheel.face.Alpha, 0, 0.1f);
        TestShip.Run(5);
        Assert.Equal(1, wheel.face.Alpha);
    }

    [Fact]
    public void Wallet_does_not_reveal_the_prize_of_a_wheel_before_it_is_claimed()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DecodeData.Set(SaveKeys.LEVEL, 15);
        Scenes.Load("Home");
        TestShip.Run(0.5f);
        SpinController.Show();
        TestShip.Run(0.5f);
        int energy = ItemManager.GetPVPEnergy();
        string shown = Wallet.Instance.txtEnergy!.Value;
        // A player's first turn for a video always gives energy.
        SpinController.Instance.btnVideo.OnClick.Raise();
        TestShip.Run(3);
        Assert.Equal(
            (true, energy + 10, shown),
            (WheelFace.IsAnyTurning, ItemManager.GetPVPEnergy(), Wallet.Instance.txtEnergy!.Value)
        );
        TestShip.Run(6);
        Assert.Equal((true, shown), (UIRewardAll.instance.IsOpen, Wallet.Instance.txtEnergy!.Value));
        while (UIRewardAll.instance.IsOpen)
        {
            UIRewardAll.instance.GoBack();
            TestShip.Run(1);
        }
        TestShip.Run(2);
        Assert.StartsWith($"{energy + 10}/", Wallet.Instance.txtEnergy!.Value);
    }

    [Theory]
    [InlineData(49, 0)]
    [InlineData(50, 0.025f)]
    [InlineData(500, 0.25f)]
    [InlineData(9000, 0.25f)]
    public void Ship_wheel_wins_as_often_as_the_size_of_its_winning_sector_suggests(int crystals, float chance)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.CRYSTAl, crystals);
        Assert.Equal(chance, ShipWheel.Chance);
        Rng.Seed(7);
        int wins = Enumerable
            .Range(0, 4000)
            .Count(static _ =>
            {
                bool hasWon = ShipWheel.TakeTurn().Won != null;
                Assert.Equal(hasWon, Ships.IsOwned(ShipWheel.Ship));
                // Take the ship away again, because the wheel is only for players who do not own it.
                DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(ShipWheel.Ship), 0);
                return hasWon;
            });
        Assert.Equal(chance, wins / 4000f, 0.02f);
        Assert.Equal(crystals, DecodeData.Get(SaveKeys.CRYSTAl));
    }

    [Theory]
    [InlineData(49, 0)]
    [InlineData(50, 1)]
    public void Ship_wheel_sells_a_turn_only_to_players_who_have_enough_crystals_to_win(int crystals, int turns)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.CRYSTAl, crystals);
        DecodeData.Set(SaveKeys.GOLD, ShipWheel.TurnPrice);
        SpinNewSpaceShip.Show();
        TestShip.Run(0.5f);
        SpinNewSpaceShip.Instance.btnAdd.OnClick.Raise();
        Assert.Equal((turns, (1 - turns) * ShipWheel.TurnPrice), (ShipWheel.Turns, DecodeData.Get(SaveKeys.GOLD)));
    }

    [Theory]
    [InlineData(25, false)]
    [InlineData(26, true)]
    public void Wheel_of_the_endless_mode_contains_a_crystal_only_from_level_26_on(int level, bool hasCrystal)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.LEVEL, level);
        UISpinEndless.Show(null);
        TestShip.Run(0.5f);
        Assert.Equal(
            hasCrystal,
            UISpinEndless
                .Instance.wheel.GameObject.GetAllInChildren<Image>()
                .Exists(static image => image.Sprite == Rewards.Icon(TypeRewardAll.CRYSTAL))
        );
    }

    /// <summary>The run continues after the claim, so another popup would hide it.</summary>
    [Fact]
    public void Claiming_a_reward_during_a_battle_does_not_open_the_reward_of_a_subscription()
    {
        TestBattle.Begin();
        ClientSubscriptionManager.Start(SubscriptionState.GoldenSubscription, new());
        ItemManager.WriteTimestamp(
            "TimeGet" + SubscriptionState.GoldenSubscription,
            TrustedTime.Instance.Now.AddDays(-1)
        );
        UIRewardAll.instance.isAllowShowSub = true;
        UIRewardAll.instance.ShowGold(1);
        TestShip.Run(2);
        UIRewardAll.instance.ClickClaim();
        Assert.False(UIRewardAll.instance.IsOpen);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Remaining_time_of_a_drone_is_paused_while_the_wheel_of_an_endless_run_is_open(bool turns)
    {
        int went = 0;
        TestBattle.Begin(scene: "EndLess");
        BonusMiniController.ShowDrone(0);
        TestShip.Run(1);
        MiniShipController drone = GameObject.FindFirst<MiniShipController>()!;
        float left = drone.timeLife;
        UISpinEndless.Show(() => went++);
        TestShip.Run(2);
        (turns ? UISpinEndless.Instance.btnSpin : UISpinEndless.Instance.btnSkip).OnClick.Raise();
        if (turns)
        {
            TestShip.Run(8);
            Assert.Equal(left, drone.timeLife, 0.1f);
            UIRewardAll.instance.ClickClaim();
        }
        TestShip.Run(3);
        Assert.Equal(1, went);
        Assert.InRange(left - drone.timeLife, 1.5f, 3.1f);
    }

    /// <summary>The prize is already won, so it is saved with the interrupted run.</summary>
    [Fact]
    public void Battle_item_won_on_the_endless_wheel_is_saved_if_the_game_closes_before_the_claim()
    {
        Dictionary<TypeRewardAll, Func<bool>> untested = new()
        {
            [TypeRewardAll.ITEM_MISSILE] = static () => SavedEndlessRun.HasBomb,
            [TypeRewardAll.ITEM_SHIELD] = static () => SavedEndlessRun.HasShield,
            [TypeRewardAll.ITEM_LIFE] = static () => SavedEndlessRun.HasExtraLife,
            [TypeRewardAll.ITEM_POWER] = static () => SavedEndlessRun.HasPowerBooster,
            [TypeRewardAll.ITEM_SUPER] = static () => SavedEndlessRun.HasSuperBooster,
        };
        for (int seed = 1; untested.Count > 0; seed++)
        {
            TestBattle.Begin(scene: "EndLess");
            TestShip.Run(2);
            Rng.Seed(seed);
            UISpinEndless.Show(null);
            TestShip.Run(1);
            UISpinEndless.Instance.btnSpin.OnClick.Raise();
            TestShip.Run(8);
            TypeRewardAll prize = UIRewardAll.instance.itemReward[0].Id;
            if (!untested.Remove(prize, out Func<bool>? isSaved))
                continue;
            World.Quit();
            Assert.Equal((prize, true, true), (prize, SavedEndlessRun.Exists, isSaved()));
        }
    }

    [Fact]
    public void Double_click_on_skip_closes_the_wheel_after_a_battle_only_once()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        int went = 0;
        UISpinEndgame.Show(() => went++);
        TestShip.Run(0.5f);
        UISpinEndgame popup = UISpinEndgame.Instance;
        popup.btnSkip.OnClick.Raise();
        popup.btnSkip.OnClick.Raise();
        TestShip.Run(1);
        Assert.Equal(1, went);
    }

    [Fact]
    public void Free_turns_of_a_subscriber_add_up_over_several_battles_until_they_are_used()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(40);
        MGEncryptedData.SetInt("FirstShowSpinEndgame", 1);
        InAppManager.Pay(ProductCatalog.Find("subbattle")!);
        for (int battle = 0; battle < 2; battle++)
        {
            GameManager.levelScene = 40;
            GameManager.difficultLevelCampaign = 0;
            Scenes.Load("Level");
            TestShip.Run(2);
            GameManager.Instance.Win();
        }
        UISpinEndgame.Show(null);
        for (int press = 0; press < 5 && UISpinEndgame.hasInstance; press++)
        {
            TestShip.Run(1);
            UISpinEndgame.Instance.btnSpinFree.OnClick.Raise();
            TestShip.Run(6);
            UIRewardAll.instance.ClickClaim();
            TestShip.Run(2);
        }
        Assert.Equal((2, false), (MGEncryptedData.GetInt(SaveKeys.SPIN_ENDGAME_SUCCESS), UISpinEndgame.IsDue));
    }

    [Fact]
    public void Wheel_event_starts_and_ends_by_the_calendar_and_resets_its_quests_every_year()
    {
        TestProfile.CreatePlayer();
        TrustedTime.utcDif = 0;
        Func<DateTime> usual = DeviceClock.SystemClock;
        try
        {
            bool RunsOn(int year, int day)
            {
                DeviceClock.SystemClock = () => new DateTime(year, 1, 1, 12, 0, 0).AddDays(day - 1);
                ItemManager.CheckSpinEvent();
                return ItemManager.isSpinEvent;
            }
            Assert.True(RunsOn(2027, 60));
            Assert.Equal(43200, ItemManager.timeSpinEvent);
            // Simulates a machine that slept for six hours.
            DeviceClock.SystemClock = static () => new DateTime(2027, 3, 1, 18, 0, 0);
            Assert.Equal(21600, ItemManager.timeSpinEvent);
            ItemManager.SetClaimSpinQuest(1, 1);
            Assert.False(RunsOn(2027, 61));
            Assert.True(RunsOn(2028, 60));
            Assert.Equal(0, ItemManager.GetClaimSpinQuest(1));
        }
        finally
        {
            DeviceClock.SystemClock = usual;
        }
    }

    [Fact]
    public void Back_key_first_returns_from_the_event_wheel_to_the_lucky_wheel_and_then_closes_the_popup()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DecodeData.Set(SaveKeys.LEVEL, 15);
        Scenes.Load("Home");
        TestShip.Run(0.1f);
        ItemManager.isSpinEvent = true;
        ItemManager.spinEventSeason = 1;
        ItemManager.timeSpinEvent = 90000;
        ItemManager.SetFirstSpinDetail(1);
        MGEncryptedData.SetInt(SpinController.TurnsKey, 5);
        SpinController.Show();
        TestShip.Run(0.5f);
        SpinController popup = SpinController.Instance;

        Rng.Seed(
            Enumerable
                .Range(1, 100)
                .First(static seed =>
                {
                    Rng.Seed(seed);
                    return WheelTable.Lucky.Slots[WheelTable.Lucky.Draw()].IsShip;
                })
        );
        popup.btnOwn.OnClick.Raise();
        popup.Hide();
        TestShip.Run(5.5f);
        Assert.True(popup.btnEventCrystal.GameObject.ActiveSelf);
        Assert.Equal(
            WheelTable.Event.Slots.Count,
            Enumerable
                .Range(0, popup.wheel.disc.Transform.ChildCount)
                .Count(place => popup.wheel.disc.Transform.Child(place).GameObject.ActiveSelf)
        );

        popup.Hide();
        Assert.Equal(
            (true, false, true),
            (popup.IsShowed, popup.btnEventCrystal.GameObject.ActiveSelf, popup.btnOwn.GameObject.ActiveSelf)
        );
        popup.Hide();
        Assert.False(popup.IsShowed);
    }
}
