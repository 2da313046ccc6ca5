/*
 * Operates the developer panel as its user would and checks the effect on the game and its saved
 * data. Each test begins with Open, which prepares a player, the saved data and the game before it
 * shows the panel. Some controls are called as methods, others are found by the name of their
 * object and clicked, which also tests their wiring. Effects that the game picks up in its loop
 * need a World.Tick before they can be checked.
 */
namespace Vantorix.Tests;

public class DebugPanelTests
{
    /// <summary>
    /// The order matters: the player and the saved data have to exist before the game is registered
    /// and the panel opens, which sets the instance returned here.
    /// </summary>
    static MGDebugHotkey Open()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        MGDebugHotkey.Open();
        return MGDebugHotkey.instance!;
    }

    /// <summary>
    /// The lower half of the slider goes from 0 to 1 and the upper half from 1 to 10, so 25 means
    /// 0.5. The test converts in both directions, as the panel also has to place the slider for a
    /// given speed.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(25, 0.5f)]
    [InlineData(50, 1)]
    [InlineData(100, 10)]
    public void Middle_of_the_speed_slider_is_normal_speed(float slider, float scale)
    {
        MGDebugHotkey panel = Open();
        panel.OnSetTimeScale(slider);
        Assert.Equal(scale, TimeScale.Current, 3);
        Assert.Equal(slider, panel.TimeScaleToSlider(scale), 3);
    }

    [Fact]
    public void Toggle_decides_whether_the_game_follows_the_clock_of_its_server()
    {
        MGDebugHotkey panel = Open();
        // The server is 40 days ahead. The check below asks for more than 39, which leaves a day
        // of tolerance for the time the test takes.
        TrustedTime.Follow(DateTimeOffset.UtcNow.AddDays(40).ToUnixTimeMilliseconds(), 1);
        Toggle follows = panel
            .GetAllInChildren<Toggle>(inactive: true)
            .Single(static one => one.Transform.Parent!.GameObject.Name == "Use server clock");
        // Goes through both changes, so it also shows that the server's time is dropped again
        // after it was in use.
        foreach (bool on in new[] { false, true, false })
        {
            follows.IsOn = on;
            Assert.Equal(on, TrustedTime.Instance.UtcNow > DateTime.UtcNow.AddDays(39));
        }
    }

    [Fact]
    public void Controls_change_the_ship_and_the_enemies_during_a_battle()
    {
        MGDebugHotkey panel = Open();
        new DevBattle { Level = 1, Immortal = true }.Begin();
        // Waits for at least three enemies, for 1200 ticks at most, so that the bombs below have
        // something to hit.
        for (int i = 0; i < 60 * 20 && GameManager.aliveEnemies.Count < 3; i++)
            World.Tick();
        Assert.False(Player.Instance.canDie);

        panel.OnSetGunType(3);
        panel.OnSetBulletLevel(8);
        panel.OnSetShipSkin(2);
        PlayerController ship = PlayerController.Instance;
        // The panel counts ships and bullet levels from 1, the game counts levels from 0: level 8
        // is stored as 7.
        Assert.Equal((ShipIndex.Ship3, 7, 2), (ship.typeBull, ship.levelBull, MGDebugHotkey.GetShipSkin()));

        // The weak bomb has to come first, since the full one leaves no enemies to check.
        panel.bombTo1HP = true;
        panel.DropBomb();
        Assert.All(GameManager.aliveEnemies, static enemy => Assert.InRange(enemy.hp, 0.5f, 2));
        panel.bombTo1HP = false;
        panel.DropBomb();
        Assert.Empty(GameManager.aliveEnemies);

        panel.testDrone = 3;
        World.Tick();
        // Changed while the drone is already flying.
        panel.testDroneSkin = 2;
        // The drone must take over new values on the next tick, without being created again.
        panel.testDronePower = 7;
        panel.testDroneEvolve = 3;
        World.Tick();
        // Drone 3 of the panel is at index 2 of the array.
        MiniShipController drone = ship.player.miniShip[2].Get<MiniShipController>()!;
        Assert.Equal(
            (true, 2, 7, 3),
            (drone.GameObject.Active, drone.indexSkinActive, drone.levelPower, drone.evolveLevel)
        );

        panel.ShowDebug(true);
        panel.Suicide();
        World.Tick();
        // The death is counted although the ship lives on, because the battle was started as
        // immortal.
        Assert.Equal("1", panel.txtDeaths);
        Assert.False(ship.player.isDead);
    }

    [Fact]
    public void Exception_stops_the_game_and_is_shown_in_the_developer_log()
    {
        Open();
        // The exception does not reach the test itself. After a tick it stands in the log and time
        // is stopped.
        MGDebugHotkey.ThrowException("crystals from nowhere");
        World.Tick();
        Assert.Equal(0, TimeScale.Current);
        Assert.Contains(
            GameObject.FindFirst<DevLog>()!.GetAllInChildren<Text>(),
            static line => line.Value.Contains("crystals from nowhere")
        );
    }

    [Fact]
    public void Item_command_grants_only_valid_names_and_amounts_and_the_sales_preview_changes_no_data()
    {
        Open();
        DecodeData.Set(SaveKeys.LEVEL, 60);
        foreach (
            string text in new[] { "crystal 30", "SKIN_SHIP_53", "CRYSTALS 5", "crystal -5", "crystal five", "7 7", "" }
        )
            MGDebugHotkey.Give(text);
        // Only the first two commands are valid; the second needs no amount. An unknown name, a
        // negative amount, a word for a number, a number for a name and an empty text must change
        // nothing, so the crystals stay at exactly 30.
        Assert.Equal((30, true), (DecodeData.Get(SaveKeys.CRYSTAl), Rewards.Owned(TypeRewardAll.SKIN_SHIP_53) > 0));
        // Compares the whole saved data as text, so a change to any value in it would show.
        string before = MGEncryptedData.GetDataString();
        MGDebugHotkey.LogSales(100);
        Assert.Equal(before, MGEncryptedData.GetDataString());
    }

    [Fact]
    public void Buttons_complete_the_weekly_missions_and_restore_the_turns_of_the_wheel_and_the_matrix()
    {
        MGDebugHotkey panel = Open();
        DecodeData.Set(SaveKeys.LEVEL, OnlineQuestManager.FirstLevel);
        ItemManager.UseSpinRemainToday();
        // Takes today's renewal before the turns are set to 0, so that it cannot refill them later
        // and hide a button that does nothing.
        MatrixBoard.RenewIfDue();
        MatrixBoard.PaidTurns = 0;
        foreach (string name in new[] { "Missions +1000", "Reset spins", "Reset matrix" })
            panel
                .GetAllInChildren<Button>(inactive: true)
                .Single(button => button.GameObject.Name == name)
                .OnClick.Raise();
        // The tuple is evaluated from left to right: PaidTurns is read before RenewIfDue is
        // called, so the turns come from the button. The final true shows that the reset made a
        // renewal due again.
        Assert.Equal(
            (OnlineQuestManager.Kinds, 10, MatrixBoard.TurnsPerDay, true),
            (
                OnlineQuestManager.ClaimableCount,
                ItemManager.GetSpinRemainToday(),
                MatrixBoard.PaidTurns,
                MatrixBoard.RenewIfDue()
            )
        );
    }

    [Fact]
    public void Expert_items_can_be_granted_and_removed_and_ships_trained_to_carry_them()
    {
        MGDebugHotkey panel = Open();
        // Single fails if no button or more than one has the name, and hidden buttons are found
        // too.
        void Press(string name) =>
            panel
                .GetAllInChildren<Button>(inactive: true)
                .Single(button => button.GameObject.Name == name)
                .OnClick.Raise();
        foreach (string text in new[] { "3 1500", "3 -5", "0 10", "ship 10", "" })
            MGDebugHotkey.AddExpertExperience(text);
        // Only "3 1500" counts. The negative amount, the id 0, the word and the empty text leave
        // the total as it is.
        Assert.Equal(1500, Inventory.GetExpExpert(3));
        Press("All expert items");
        Assert.Equal(
            (ItemManager.ReadyExpertItems.Length, true),
            (
                Inventory.listItem.Count(static item => item.type == (int)ExpertItemRarity.Mythical),
                ExpertSlots.IsOpen(3, 2)
            )
        );
        Press("No expert items");
        // Removing the items also resets what belongs to them: the collected count in the matrix,
        // the open slots and the experience granted above.
        Assert.Equal(
            (0, 0, false, 0),
            (
                Inventory.listItem.Count,
                MatrixItem.OfExpert(ExpertItemId.Amplifier).Collected,
                ExpertSlots.IsOpen(3, 1),
                Inventory.GetExpExpert(3)
            )
        );
    }

    [Fact]
    public void Winning_the_boss_rush_pays_coins_and_resetting_it_clears_coins_and_used_renewals()
    {
        Open();
        // Starts from an empty state, so the 150 coins can only come from the win.
        GAMESTATE.raidLeague = new();
        UIBossRush.Instance.Show();
        MGDebugHotkey.WinRush(1);
        RushShop.Renew(RushShop.ByVideo);
        // The renewal by video uses up the only one there is and costs no coins. The reset below
        // brings it back and closes the window.
        Assert.Equal((150, 0), (RushState.GetBossRushCoin(), RushShop.RenewalsLeft(RushShop.ByVideo)));
        Assert.Equal("150", UIBossRush.Instance.txtCoin.Value);
        MGDebugHotkey.ResetRush();
        Assert.Equal(
            (0, 1, false),
            (RushState.GetBossRushCoin(), RushShop.RenewalsLeft(RushShop.ByVideo), UIBossRush.Instance.IsShowed)
        );
    }

    [Fact]
    public void Any_boss_in_the_list_can_be_loaded_and_an_unknown_id_does_not_block_later_battles()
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
        // An unknown id must clear the waiting flag as well, or later battles would go on waiting
        // for a boss. The boss loaded before is still there afterwards.
        panel.OnEndEditCustomBossId("nobody");
        panel.LoadBossLevel();
        for (int i = 0; i < 60 * 4; i++)
            World.Tick();
        Assert.False(MGDebugHotkey.waitingBossLoad);
        Assert.NotNull(GameObject.FindFirst<MGBossVariant>()?.instObject);
    }
}
