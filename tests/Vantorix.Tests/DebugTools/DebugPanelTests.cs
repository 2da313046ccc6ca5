namespace Vantorix.Tests;

public class DebugPanelTests
{
    static MGDebugHotkey Open()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        MGDebugHotkey.Open();
        return MGDebugHotkey.instance!;
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(25, 0.5f)]
    [InlineData(50, 1)]
    [InlineData(100, 10)]
    public void The_middle_of_the_speed_slider_is_the_usual_speed(float slider, float scale)
    {
        MGDebugHotkey panel = Open();
        panel.OnSetTimeScale(slider);
        Assert.Equal(scale, TimeScale.Current, 3);
        Assert.Equal(slider, panel.TimeScaleToSlider(scale), 3);
    }

    [Fact]
    public void It_says_whether_the_game_follows_the_clock_of_its_server()
    {
        MGDebugHotkey panel = Open();
        TrustedTime.Follow(DateTimeOffset.UtcNow.AddDays(40).ToUnixTimeMilliseconds(), 1);
        Toggle follows = panel.GetAllInChildren<Toggle>(inactive: true).Single(static one => one.Transform.Parent!.GameObject.Name == "Server's clock");
        foreach (bool on in new[] { false, true, false })
        {
            follows.IsOn = on;
            Assert.Equal(on, TrustedTime.Instance.UtcNow > DateTime.UtcNow.AddDays(39));
        }
    }

    [Fact]
    public void In_a_battle_its_controls_change_the_ship_and_the_enemies()
    {
        MGDebugHotkey panel = Open();
        new DevBattle { Level = 1, Immortal = true }.Begin();
        for (int i = 0; i < 60 * 20 && GameManager.aliveEnemies.Count < 3; i++)
            World.Tick();
        Assert.False(Player.Instance.canDie);

        panel.OnSetGunType(3);
        panel.OnSetBulletLevel(8);
        panel.OnSetShipSkin(2);
        PlayerController ship = PlayerController.Instance;
        Assert.Equal((2, 7, 2), (ship.typeBull, ship.levelBull, MGDebugHotkey.GetShipSkin()));

        panel.bombTo1HP = true;
        panel.DropBomb();
        Assert.All(GameManager.aliveEnemies, static enemy => Assert.InRange(enemy.hp, 0.5f, 2));
        panel.bombTo1HP = false;
        panel.DropBomb();
        Assert.Empty(GameManager.aliveEnemies);

        panel.testDrone = 3;
        World.Tick();
        // One after the other, as it flies.
        (panel.testDroneSkin, panel.testDronePower, panel.testDroneEvolve) = (2, 7, 3);
        World.Tick();
        MiniShipController drone = ship.player.miniShip[2].Get<MiniShipController>()!;
        Assert.Equal((true, 2, 7, 3), (drone.GameObject.Active, drone.indexSkinActive, drone.levelPower, drone.evolveLevel));

        panel.ShowDebug(true);
        panel.Suicide();
        World.Tick();
        Assert.Equal("1", panel.txtDeaths);
        Assert.False(ship.player.isDead);
    }

    [Fact]
    public void What_must_not_happen_stops_the_game_and_stands_in_the_open_log()
    {
        Open();
        MGDebugHotkey.ThrowException("crystals from nowhere");
        World.Tick();
        Assert.Equal(0, TimeScale.Current);
        Assert.Contains(GameObject.FindFirst<DevLog>()!.GetAllInChildren<Text>(), static line => line.Value.Contains("crystals from nowhere"));
    }

    [Fact]
    public void At_home_it_gives_what_has_a_name_and_tells_the_sales_to_come_without_a_trace()
    {
        Open();
        DecodeData.Set(GAMESTATE.LEVEL, 60);
        foreach (string text in new[] { "crystal 30", "SKIN_SHIP_53", "CRYSTALS 5", "crystal -5", "crystal five", "7 7", "" })
            MGDebugHotkey.Give(text);
        Assert.Equal((30, true), (DecodeData.Get(GAMESTATE.CRYSTAl), Rewards.Owned(TypeRewardAll.SKIN_SHIP_53) > 0));
        string before = MGEncryptedData.GetDataString();
        MGDebugHotkey.TellSales(100);
        Assert.Equal(before, MGEncryptedData.GetDataString());
    }

    [Fact]
    public void At_home_it_finishes_the_weeks_missions_and_gives_the_wheel_and_the_matrix_their_turns_back()
    {
        MGDebugHotkey panel = Open();
        DecodeData.Set(GAMESTATE.LEVEL, OnlineQuestManager.FirstLevel);
        ItemManager.UseSpinRemainToday();
        MatrixBoard.RenewIfDue();
        MatrixBoard.PaidTurns = 0;
        foreach (string name in new[] { "Missions +1000", "Spins anew", "Matrix anew" })
            panel.GetAllInChildren<Button>(inactive: true).Single(button => button.GameObject.Name == name).OnClick.Raise();
        Assert.Equal((OnlineQuestManager.Kinds, 10, MatrixBoard.TurnsADay, true), (OnlineQuestManager.Waiting, ItemManager.GetSpinRemainToday(), MatrixBoard.PaidTurns, MatrixBoard.RenewIfDue()));
    }

    [Fact]
    public void At_home_it_hands_out_expert_items_and_teaches_ships_to_carry_them()
    {
        MGDebugHotkey panel = Open();
        void Press(string name) => panel.GetAllInChildren<Button>(inactive: true).Single(button => button.GameObject.Name == name).OnClick.Raise();
        foreach (string text in new[] { "3 1500", "3 -5", "0 10", "ship 10", "" })
            MGDebugHotkey.Teach(text);
        Assert.Equal(1500, Inventory.GetExpExpert(3));
        Press("All experts");
        Assert.Equal((ItemManager.ReadyExpertItems.Length, true), (Inventory.listItem.Count(static item => item.type == (int)ExpertItemRarity.Mythical), ExpertSlots.IsOpen(3, 2)));
        Press("No experts");
        Assert.Equal((0, 0, false, 0), (Inventory.listItem.Count, MatrixItem.OfExpert(ExpertItemId.Amplifier).Collected, ExpertSlots.IsOpen(3, 1), Inventory.GetExpExpert(3)));
    }

    [Fact]
    public void The_boss_rush_pays_for_each_place_and_begins_anew_with_an_empty_purse_and_a_whole_day()
    {
        Open();
        GAMESTATE.raidLeague = new();
        UIBossRush.Instance.Show();
        MGDebugHotkey.WinRush(1);
        RushShop.Renew(RushShop.ByVideo);
        Assert.Equal((150, 0), (RushState.GetBossRushCoin(), RushShop.RenewalsLeft(RushShop.ByVideo)));
        Assert.Equal("150", UIBossRush.Instance.txtCoin.Value);
        MGDebugHotkey.ResetRush();
        Assert.Equal((0, 1, false), (RushState.GetBossRushCoin(), RushShop.RenewalsLeft(RushShop.ByVideo), UIBossRush.Instance.IsShowed));
    }

    [Fact]
    public void Each_boss_of_the_list_can_be_met_and_none_spoils_later_battles()
    {
        MGDebugHotkey panel = Open();
        Assert.True(panel.bossIds.Length > 20);
        panel.OnEditDD(panel.bossIds.Length - 1);
        panel.ddBossDif = 2;
        panel.LoadBossLevel();
        for (int i = 0; i < 60 * 4; i++)
            World.Tick();
        Assert.NotNull(GameObject.FindFirst<MGBossVariant>()?.instObject);
        Assert.False(MGDebugHotkey.waitingBossLoad);
        panel.OnEndEditCustomBossId("nobody");
        panel.LoadBossLevel();
        for (int i = 0; i < 60 * 4; i++)
            World.Tick();
        Assert.False(MGDebugHotkey.waitingBossLoad);
        Assert.NotNull(GameObject.FindFirst<MGBossVariant>()?.instObject);
    }
}
