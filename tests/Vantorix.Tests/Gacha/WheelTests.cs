namespace Vantorix.Tests;

public class WheelTests
{
    [Theory]
    [InlineData(0, 0, 15, false, 1)]
    [InlineData(60, 0, 15, false, 0)]
    [InlineData(60, 1, 15, false, 0)]
    [InlineData(60, 1, 20, false, 1)]
    [InlineData(60, 0, 15, true, 3)]
    public void The_home_screen_tells_of_free_turns_and_chests_that_can_be_taken(int secondsToWait, int matrixTurns, int level, bool hasChests, int waiting)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.LEVEL, level);
        foreach (TypeChest kind in hasChests ? [] : Chests.Kinds)
            Chests.OpenForVideo(kind);
        (ItemManager.secFreeSpin, MatrixBoard.FreeTurns) = (secondsToWait, matrixTurns);
        Assert.Equal(waiting, SpinController.Waiting);
    }

    [Fact]
    public void A_free_turn_is_taken_also_when_the_window_closes_at_once()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.UpdateData();
        SpinController.Show(SpinController.Type.Spin);
        TestShip.Run(1);
        SpinController.Instance.btnFree.Click();
        World.Quit();
        TestProfile.Restart();
        ItemManager.UpdateData();
        Assert.Equal(SpinController.SecondsFree(0), ItemManager.secFreeSpin);
    }

    /// <summary>Bright and dark slots that rush by can give a seizure to whoever is sensitive to light.</summary>
    [Fact]
    public void A_wheel_is_clear_only_while_the_eye_can_follow_it()
    {
        TestProfile.Fresh();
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
    public void No_total_tells_what_a_wheel_will_bring_before_it_is_claimed()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DecodeData.Set(GAMESTATE.LEVEL, 15);
        Scenes.Load("Home");
        TestShip.Run(0.5f);
        SpinController.Show();
        TestShip.Run(0.5f);
        (int energy, string shown) = (ItemManager.GetPVPEnergy(), Wallet.Instance.txtEnergy!.Value);
        // The first turn for a video brings energy.
        SpinController.Instance.btnVideo.OnClick.Raise();
        TestShip.Run(3);
        Assert.Equal((true, energy + 10, shown), (WheelFace.IsAnyTurning, ItemManager.GetPVPEnergy(), Wallet.Instance.txtEnergy!.Value));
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
    public void The_ships_wheel_wins_as_often_as_its_sector_is_wide(int crystals, float chance)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.CRYSTAl, crystals);
        Assert.Equal(chance, ShipWheel.Chance);
        Rng.Seed(7);
        int wins = Enumerable.Range(0, 4000).Count(static _ =>
        {
            bool hasWon = ShipWheel.Turn().Won != null;
            Assert.Equal(hasWon, Ships.IsOwned(ShipWheel.Ship));
            // Nobody turns on for a ship that he has.
            DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(ShipWheel.Ship), 0);
            return hasWon;
        });
        Assert.Equal(chance, wins / 4000f, 0.02f);
        Assert.Equal(crystals, DecodeData.Get(GAMESTATE.CRYSTAl));
    }

    [Theory]
    [InlineData(49, 0)]
    [InlineData(50, 1)]
    public void A_turn_for_a_ship_is_sold_to_who_can_win(int crystals, int turns)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.CRYSTAl, crystals);
        DecodeData.Set(GAMESTATE.GOLD, ShipWheel.TurnPrice);
        SpinNewSpaceShip.Show();
        TestShip.Run(0.5f);
        SpinNewSpaceShip.Instance.btnAdd.OnClick.Raise();
        Assert.Equal((turns, (1 - turns) * ShipWheel.TurnPrice), (ShipWheel.Turns, DecodeData.Get(GAMESTATE.GOLD)));
    }

    [Theory]
    [InlineData(25, false)]
    [InlineData(26, true)]
    public void The_wheel_of_the_endless_mode_holds_a_crystal_once_the_day_may_bring_one(int level, bool hasCrystal)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.LEVEL, level);
        UISpinEndless.Show(null);
        TestShip.Run(0.5f);
        Assert.Equal(hasCrystal, UISpinEndless.Instance.wheel.GameObject.GetAllInChildren<Image>().Exists(static image => image.Sprite == Rewards.Icon(TypeRewardAll.CRYSTAL)));
    }

    /// <summary>The run goes on with it.</summary>
    [Fact]
    public void Behind_a_claim_in_a_battle_no_other_gift_opens()
    {
        TestBattle.Begin();
        ClientSubscriptionManager.Start(SubscriptionState.GoldenSubscription, new());
        ItemManager.WriteTimestamp("TimeGet" + SubscriptionState.GoldenSubscription, TrustedTime.Instance.Now.AddDays(-1));
        UIRewardAll.instance.isAllowShowSub = true;
        UIRewardAll.instance.ShowGold(1);
        TestShip.Run(2);
        UIRewardAll.instance.ClickClaim();
        Assert.False(UIRewardAll.instance.IsOpen);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_drone_does_not_leave_while_the_wheel_of_a_run_is_open(bool turns)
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

    /// <summary>It was won, and waits with the run.</summary>
    [Fact]
    public void What_the_wheel_of_a_run_gives_for_the_fight_is_there_if_the_window_closes_before_the_claim()
    {
        Dictionary<TypeRewardAll, string> kept = new()
        {
            [TypeRewardAll.ITEM_MISSILE] = "ActiveItemBoom",
            [TypeRewardAll.ITEM_SHIELD] = "ActiveItemInvi",
            [TypeRewardAll.ITEM_LIFE] = "ActiveLife",
            [TypeRewardAll.ITEM_POWER] = "ActivePower",
            [TypeRewardAll.ITEM_SUPER] = "ActiveSuper",
        };
        for (int seed = 1; kept.Count > 0; seed++)
        {
            TestBattle.Begin(scene: "EndLess");
            TestShip.Run(2);
            Rng.Seed(seed);
            UISpinEndless.Show(null);
            TestShip.Run(1);
            UISpinEndless.Instance.btnSpin.OnClick.Raise();
            TestShip.Run(8);
            if (!kept.Remove(UIRewardAll.instance.itemReward[0].Id, out string? key))
                continue;
            World.Quit();
            Assert.Equal((key, 1, 1), (key, MGEncryptedData.GetInt("SaveGameNew"), MGEncryptedData.GetInt(key)));
        }
    }

    [Fact]
    public void Two_quick_taps_on_skip_lead_on_from_a_battle_once()
    {
        TestProfile.Fresh();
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
    public void Turns_that_a_subscriber_has_flown_for_wait_until_he_takes_them()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        TypicalPlayers.Become(40);
        MGEncryptedData.SetInt("FirstShowSpinEndgame", 1);
        InAppManager.Pay(ProductCatalog.Find("subbattle")!);
        for (int battle = 0; battle < 2; battle++)
        {
            (GameManager.levelScene, GameManager.difficultLevelCampaign) = (40, 0);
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
        Assert.Equal((2, false), (MGEncryptedData.GetInt(GAMESTATE.SPIN_ENDGAME_SUCCESS), UISpinEndgame.IsDue));
    }

    [Fact]
    public void The_event_of_the_wheel_comes_and_goes_with_the_calendar_and_is_new_each_year()
    {
        TestProfile.Fresh();
        TrustedTime.utcDif = 0;
        Func<DateTime> usual = DeviceClock.Device;
        try
        {
            bool RunsOn(int year, int day)
            {
                DeviceClock.Device = () => new DateTime(year, 1, 1, 12, 0, 0).AddDays(day - 1);
                ItemManager.CheckSpinEvent();
                return ItemManager.isSpinEvent;
            }
            Assert.True(RunsOn(2027, 60));
            Assert.Equal(43200, ItemManager.timeSpinEvent);
            // The machine has slept.
            DeviceClock.Device = static () => new DateTime(2027, 3, 1, 18, 0, 0);
            Assert.Equal(21600, ItemManager.timeSpinEvent);
            ItemManager.SetClaimSpinQuest(1, 1);
            Assert.False(RunsOn(2027, 61));
            Assert.True(RunsOn(2028, 60));
            Assert.Equal(0, ItemManager.GetClaimSpinQuest(1));
        }
        finally
        {
            DeviceClock.Device = usual;
        }
    }

    [Fact]
    public void The_back_key_leaves_the_events_wheel_for_the_lucky_one_and_only_then_the_popup()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DecodeData.Set(GAMESTATE.LEVEL, 15);
        Scenes.Load("Home");
        TestShip.Run(0.1f);
        (ItemManager.isSpinEvent, ItemManager.spinEventSeason, ItemManager.timeSpinEvent) = (true, 1, 90000);
        ItemManager.SetFirstSpinDetail(1);
        MGEncryptedData.SetInt("NumSpin", 5);
        SpinController.Show();
        TestShip.Run(0.5f);
        SpinController popup = SpinController.Instance;

        Rng.Seed(Enumerable.Range(1, 100).First(static seed =>
        {
            Rng.Seed(seed);
            return WheelTable.Lucky.Slots[WheelTable.Lucky.Draw()].IsShip;
        }));
        popup.btnOwn.OnClick.Raise();
        popup.Hide();
        TestShip.Run(5.5f);
        Assert.True(popup.btnEventCrystal.GameObject.ActiveSelf);
        Assert.Equal(WheelTable.Event.Slots.Count, Enumerable.Range(0, popup.wheel.disc.Transform.ChildCount).Count(place => popup.wheel.disc.Transform.Child(place).GameObject.ActiveSelf));

        popup.Hide();
        Assert.Equal((true, false, true), (popup.IsShowed, popup.btnEventCrystal.GameObject.ActiveSelf, popup.btnOwn.GameObject.ActiveSelf));
        popup.Hide();
        Assert.False(popup.IsShowed);
    }
}
