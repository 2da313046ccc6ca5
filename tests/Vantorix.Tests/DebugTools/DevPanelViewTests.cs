/*
 * Exercises the developer panel and its tools for speed, clock, ship, drone, bosses, items and
 * rewards against a running game. Tests open the panel first, then call a tool directly or raise
 * the click of a named button through Press. Those that need enemies go through OpenInBattle,
 * which also starts an immortal battle. Results are read from the game's own state, such as
 * Battlefield, PlayerController or ProtectedData, and settings of a flying drone are checked after
 * a further frame.
 */
namespace Vantorix.Tests;

public class DevPanelViewTests : GameTest
{
    static DevPanel Open()
    {
        DevPanel.Open();
        return DevPanel.Instance!;
    }

    /// <summary>
    /// Finds the button by the name of its object, hidden ones included. Single throws when no
    /// button or more than one has that name, so names must stay unique within the panel.
    /// </summary>
    static void Press(DevPanel panel, string name) =>
        panel.GetAllInChildren<Button>(inactive: true).Single(button => button.GameObject.Name == name).Clicked.Raise();

    /// <summary>
    /// The two halves of the slider have different scales: 0 to 50 covers speeds 0 to 1, so 25
    /// gives 0.5, while 50 to 100 covers 1 to 10. The test also converts the speed back to the
    /// slider position.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(25, 0.5f)]
    [InlineData(50, 1)]
    [InlineData(100, 10)]
    public void Middle_of_the_speed_slider_is_normal_speed(float slider, float scale)
    {
        DevPanel panel = Open();
        panel.Speed.SelectTimeScale(slider);
        Assert.Equal(scale, GameSpeed.Current, 3);
        Assert.Equal(slider, panel.Speed.TimeScaleToSlider(scale), 3);
    }

    [Fact]
    public void Toggle_decides_whether_the_game_follows_the_clock_of_its_server()
    {
        DevPanel panel = Open();
        // The server clock is set 40 days ahead. The check below asks for more than 39, which
        // leaves a day of tolerance for the time that passes during the test.
        TrustedTime.FollowServerClock(DateTimeOffset.UtcNow.AddDays(40).ToUnixTimeMilliseconds(), 1);
        Toggle follows = panel
            .GetAllInChildren<Toggle>(inactive: true)
            .Single(static one => one.Transform.Parent!.GameObject.Name == "Use server clock");
        // Starts with off, so that the last step also proves that the toggle can be switched off
        // again after it was on.
        foreach (bool on in new[] { false, true, false })
        {
            follows.IsOn = on;
            Assert.Equal(on, TrustedTime.Instance.UtcNow > DateTime.UtcNow.AddDays(39));
        }
    }

    /// <summary>Starts a battle in which several enemies fly already.</summary>
    static DevPanel OpenInBattle()
    {
        DevPanel panel = Open();
        // Immortality keeps the ship in play while the battle runs on until three enemies have
        // appeared.
        new DevBattle { Level = 1, IsImmortal = true }.Start();
        RunUntil(static () => Battlefield.Enemies.Count >= 3);
        return panel;
    }

    [Fact]
    public void Controls_change_the_ship_during_a_battle()
    {
        ShipTools tools = OpenInBattle().Ship;
        tools.SwitchShip(3);
        tools.SetWeaponPower(8);
        tools.SetCurrentSkin(2);
        PlayerController ship = PlayerController.Instance;
        // Weapon power 8 is read back as level 7, because the level counts from zero. Ship and
        // skin keep their numbers.
        Assert.Equal((3, 7, 2), (ship.CurrentShip, ship.Power.Level, ShipTools.GetCurrentSkin()));
    }

    [Fact]
    public void Bombs_wound_or_destroy_all_enemies()
    {
        BattleTools tools = OpenInBattle().Battle;
        tools.DoBombsOnlyWound = true;
        tools.DropBomb();
        // A wounding bomb leaves an enemy between 0.5 and 2 health, so it is still in the list for
        // the second bomb to destroy.
        Assert.All(Battlefield.Enemies, static enemy => Assert.InRange(enemy.Health, 0.5f, 2));
        tools.DoBombsOnlyWound = false;
        tools.DropBomb();
        Assert.Empty(Battlefield.Enemies);
    }

    [Fact]
    public void Controls_change_a_drone_that_is_already_flying()
    {
        DevPanel panel = OpenInBattle();
        panel.BattleStart.Drone = 3;
        // Lets the drone appear first. The three settings after this frame must then reach an
        // existing drone, not merely one created later.
        World.RunFrame();
        panel.BattleStart.DroneSkin = 2;
        panel.BattleStart.DronePower = 7;
        panel.BattleStart.DroneEvolveStage = 3;
        World.RunFrame();
        DroneController drone = PlayerShip.Instance.FindDrone(3)!.Get<DroneController>()!;
        Assert.Equal(
            (true, 2, 7, 3),
            (drone.GameObject.IsActive, drone.ShownSkin, drone.PowerLevel, drone.EvolveStage)
        );
    }

    [Fact]
    public void Deaths_of_an_immortal_ship_are_only_counted()
    {
        DevPanel panel = OpenInBattle();
        panel.SetPanelShown(true);
        panel.Battle.KillShip();
        World.RunFrame();
        // The kill raises the count to 1, yet the ship is not dead after the next frame.
        Assert.Equal(
            (1, false, false),
            (panel.Battle.DeathCount, PlayerShip.Instance.CanDie, PlayerShip.Instance.IsDead)
        );
    }

    [Fact]
    public void Impossible_state_stops_the_game_and_is_shown_in_the_developer_log()
    {
        Open();
        ImpossibleState.Report("crystals from nowhere");
        World.RunFrame();
        // A speed of zero means that the report has stopped the game.
        Assert.Equal(0, GameSpeed.Current);
        Assert.Contains(
            GameObject.FindFirst<LogWindow>()!.GetAllInChildren<Text>(),
            static line => line.Value.Contains("crystals from nowhere")
        );
    }

    [Fact]
    public void Item_command_grants_only_valid_names_and_amounts_and_the_sales_preview_changes_no_data()
    {
        Open();
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        // The first two texts are valid: a reward with an amount, and a skin name without one. The
        // others have a wrong name, a negative amount, an amount in words, a number as name, or
        // nothing. Crystals stay at exactly 30, so none of these adds to them.
        foreach (
            string text in new[] { "crystal 30", "SKIN_SHIP_53", "CRYSTALS 5", "crystal -5", "crystal five", "7 7", "" }
        )
            HomeTools.GrantByName(text);
        Assert.Equal(
            (30, true),
            (ProtectedData.Get(SaveKeys.Crystals), Rewards.GetOwnedAmount(RewardType.Ship5Skin3) > 0)
        );
        // Compares the whole save as text, so a change to any stored value by the sales preview
        // would show.
        string before = SaveData.ToText();
        SaleTools.LogSales(100);
        Assert.Equal(before, SaveData.ToText());
    }

    [Fact]
    public void Buttons_complete_the_weekly_missions_and_restore_the_turns_of_the_wheel_and_the_matrix()
    {
        DevPanel panel = Open();
        ProtectedData.Set(SaveKeys.CampaignLevel, MissionTrack.MinPlayerLevel);
        // Uses a spin, renews the matrix and sets its paid turns to 0, so that the reset buttons
        // have something to restore.
        LuckyWheelSpins.Use();
        MatrixBoard.RenewIfDue();
        MatrixBoard.PaidTurns = 0;
        foreach (string name in new[] { "Missions +1000", "Reset spins", "Reset matrix" })
            Press(panel, name);
        // The values are read from left to right. PaidTurns must come before RenewIfDue, because
        // that call may renew the board itself and hide a button that restored nothing. Its result
        // of true shows that the reset made a renewal due again.
        Assert.Equal(
            (MissionTrack.KindCount, 10, MatrixBoard.PaidTurnsPerDay, true),
            (MissionTrack.ClaimableCount, LuckyWheelSpins.LeftToday, MatrixBoard.PaidTurns, MatrixBoard.RenewIfDue())
        );
    }

    [Fact]
    public void Expert_items_can_be_granted_and_removed_and_ships_trained_to_carry_them()
    {
        DevPanel panel = Open();
        // Ship 3 gets 1500 from the first text. The negative amount for the same ship must not
        // reduce it, and the malformed texts must be passed over without an exception.
        foreach (string text in new[] { "3 1500", "3 -5", "0 10", "ship 10", "" })
            ExpertTools.AddExperience(text);
        Assert.Equal(1500, Inventory.GetShipExperience(3));
        Press(panel, "All expert items");
        Assert.Equal(
            (ExpertItemRewards.All.Length, true),
            (
                Inventory.Items.Count(static item => item.Rarity == (int)ExpertItemRarity.Mythical),
                ExpertSlots.IsUnlocked(3, 2)
            )
        );
        // Removal also takes back collected pieces and the experience of the ship, which locks its
        // slots again.
        Press(panel, "No expert items");
        Assert.Equal(
            (0, 0, false, 0),
            (
                Inventory.Items.Count,
                MatrixItem.FromExpertItem(ExpertItemId.Amplifier).CollectedPieces,
                ExpertSlots.IsUnlocked(3, 1),
                Inventory.GetShipExperience(3)
            )
        );
    }

    [Fact]
    public void Winning_the_boss_rush_pays_coins_and_resetting_it_clears_coins_and_used_renewals()
    {
        Open();
        ServerAnnouncements.BossRushSeason = new();
        // The lobby is open while the reward is granted, so the test can see its coin text follow
        // the new balance.
        BossRushLobbyPopup.Instance.Show();
        BossRushTools.GrantReward(1);
        BossRushShop.UseRenewal(BossRushShopRenewal.ForFree);
        // The reward of 150 coins is untouched by the free renewal, which uses up the one that was
        // left.
        Assert.Equal((150, 0), (BossRushState.GetCoins(), BossRushShop.GetRenewalsLeft(BossRushShopRenewal.ForFree)));
        Assert.Equal("150", BossRushLobbyPopup.Instance.CoinsText.Value);
        BossRushTools.Reset();
        Assert.Equal(
            (0, 1, false),
            (
                BossRushState.GetCoins(),
                BossRushShop.GetRenewalsLeft(BossRushShopRenewal.ForFree),
                BossRushLobbyPopup.Instance.IsShown
            )
        );
    }

    [Fact]
    public void Any_boss_in_the_list_can_be_loaded_and_an_unknown_id_does_not_block_later_battles()
    {
        DevPanel panel = Open();
        Assert.True(panel.Boss.Options.Length > 20);
        // Picks the last boss of the list, which also tests the upper end of the index range.
        panel.Boss.Select(panel.Boss.Options.Length - 1);
        panel.Boss.SelectedDifficultyIndex = 2;
        panel.Boss.StartBattle();
        RunFrames(60 * 4);
        Assert.NotNull(GameObject.FindFirst<BossVariant>()?.Bosses[0]);
        Assert.False(BossTools.IsLoading);
        panel.Boss.SetTypedTemplate("nobody");
        panel.Boss.StartBattle();
        RunFrames(60 * 4);
        // An id without a boss must still end the loading state, or the flag would stay set for
        // later battles.
        Assert.False(BossTools.IsLoading);
        Assert.NotNull(GameObject.FindFirst<BossVariant>()?.Bosses[0]);
    }
}
