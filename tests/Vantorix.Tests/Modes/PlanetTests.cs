/*
 * Covers planet battles from the loadout to the result: fleet and energy, rewards, ground traps,
 * the planet's controls, the attack that follows when time is up, and the bosses. All tests but
 * the one for the ground first call PrepareLevel, which fixes the random seed, the player and the
 * saved progress. They then either call the rules directly or begin a scene and advance simulated
 * time with Run, RunUntil or single frames. Test and game share static state such as
 * ProtectedData, CurrentBattle and the Instance properties, so the set-up has to come before the
 * battle begins.
 */
namespace Vantorix.Tests;

public sealed class PlanetTests : GameTest
{
    /// <summary>
    /// Planet and level both count from 1. The player is ten levels above the one that unlocks the
    /// planet, so the planet is open whatever its number.
    /// </summary>
    internal static void PrepareLevel(int planet, int level)
    {
        GameRandom.Seed(10 * planet + level);
        TypicalPlayers.SetUpPlayer(Planet.All[planet - 1].UnlockLevel + 10);
        // One number holds the whole progress, with ten places for each planet: level 4 of planet
        // 2 is stored as 10 * 1 + 4 = 14.
        ProtectedData.Set(SaveKeys.PlanetLevel, 10 * (planet - 1) + level);
        CurrentBattle.Level = level;
    }

    /// <summary>
    /// Planet 2 starts at level 4. A win must move NextLevel to 5, while a loss leaves it at 4 and
    /// the achievement at 0.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_win_on_a_planet_unlocks_the_next_level_and_counts_for_the_achievement(bool isWon)
    {
        const int Level = 4;
        PrepareLevel(2, Level);
        Planet planet = Planet.All[1];
        PlanetRewards.GrantRewards(planet, Level, isWon, 6);
        Assert.Equal(isWon ? Level + 1 : Level, planet.NextLevel);
        // HighestUnlockedLevel is read after the rewards, when a win has already moved it on, so
        // the level just won is one less.
        Assert.Equal(isWon ? Planet.HighestUnlockedLevel - 1 : 0, AchievementManager.HighestPlanetLevelWon);
    }

    [Fact]
    public void Planet_battle_starts_with_the_chosen_fleet_whose_first_ship_determines_the_energy()
    {
        PrepareLevel(1, 1);
        // No fleet has been saved by the test at this point, so this checks the automatic choice.
        // The fleet saved next has another order, which tells the two apart.
        Assert.Equal([6, 5, 4], PlanetFleet.LoadOrChooseBest());
        PlanetFleet.Save([4, 6, 5]);
        int energy = PlayerEnergy.GetAmount();
        LoadoutPopup loadout = OpenLoadout();
        // Energy is compared only after both clicks, so the 4 points are the cost of the pair
        // together.
        loadout.StartButton.Clicked.Raise();
        loadout.StartButton.Clicked.Raise();
        Assert.Equal((4, energy - 4), (BattleEquipment.StartShip, PlayerEnergy.GetAmount()));
        // The ships behind the first one serve for revival, in the order in which they were saved.
        Assert.Equal([6, 5], FleetTables.ReviveShips.Take(2));
    }

    /// <summary>
    /// Opens the loadout for level 1 of the first planet and lets one second pass before the caller
    /// uses its buttons.
    /// </summary>
    static LoadoutPopup OpenLoadout()
    {
        LoadoutPopup.Instance.Show(new PlanetBattle(Planet.All[0], 1));
        Run(1);
        return LoadoutPopup.Instance;
    }

    /// <summary>A ship that avoids all traps also avoids those of the ground.</summary>
    [Theory]
    [InlineData("Terra", false)]
    [InlineData("Terra", true)]
    [InlineData("Hellion", false)]
    [InlineData("Hellion", true)]
    public void Ground_of_a_planet_fires_unless_the_ship_avoids_traps(string planet, bool escapes)
    {
        TestShip ship = new();
        ship.Controller.Enabled = false;
        // A bonus of 1 makes avoiding certain, so the outcome does not hang on a random draw.
        if (escapes)
            ship.Battle.Stats.TrapAvoidChance.AddBonus("test", 1, true);
        GameObject ground = Templates.Create("Planets/" + planet);
        // Removes this gun where the ground has one, so that the pattern shots counted below
        // cannot come from it.
        ground.GetInChildren<RandomBurstGun>()?.GameObject.Destroy();
        bool hasFired = false;
        // Waits for at most 400 * 0.1 = 40 seconds and stops at the first shot. A ship that
        // escapes needs the full time, because only then does the absence of shots mean anything.
        for (int i = 0; i < 400 && !hasFired; i++)
        {
            Run(0.1f);
            hasFired = PatternField.Count > 0;
        }
        Assert.Equal(!escapes, hasFired);
    }

    [Fact]
    public void Defeat_on_a_planet_recommends_an_upgrade_of_the_ship_that_started_the_battle()
    {
        PrepareLevel(1, 1);
        PlanetFleet.Save([4, 6, 5]);
        // The number of the ship is added to the key. Ship 4 leads the fleet saved above, and with
        // power level 0 and plenty of gold it has an upgrade to recommend.
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 4, 0);
        ProtectedData.Set(SaveKeys.Gold, 60_000);
        // This test loads the scene itself instead of using the loadout, so it has to hand over
        // the fleet before that.
        PlanetFleet.TakeIntoBattle();
        Scenes.Load("Terra");
        Run(1.8f);
        BattleManager.Instance.RecordLossAndShowResult();
        Run(0.1f);
        Assert.Contains(
            HangarDetailsPanel.GetShipName(4, 0),
            BattleScreen.Instance!.DefeatPanel!.GetInChildren<BattleResult>()!.RemarkText.Value,
            StringComparison.Ordinal
        );
    }

    [Fact]
    public void Key_switches_to_the_same_ship_as_its_button()
    {
        PrepareLevel(1, 1);
        TestBattle.BeginMode("Terra");
        PlanetHud hud = PlanetHud.Instance!;
        ScriptedInput keyboard = new();
        Input.Source = keyboard;
        int first = PlanetFleet.GetShip(0);
        int second = PlanetFleet.GetShip(1);
        // With two equal ships the sequence below would pass without any switch.
        Assert.NotEqual(first, second);
        // The battle starts with the first ship, so in the order second, first, second, first each
        // press has to change the ship. A key or button without effect would repeat the previous
        // number. Select is lazy, but it still finishes one press and reads its ship before the
        // next.
        Assert.Equal(
            [second, first, second, first],
            new Action[]
            {
                () => keyboard.PressKey(Key.D2),
                () => keyboard.PressKey(Key.D1),
                () => hud.SecondShipButton.Click(),
                () => hud.FirstShipButton.Click(),
            }.Select(press =>
            {
                press();
                keyboard.RunSteps();
                return TheShip.Number;
            })
        );
    }

    /// <summary>Quest items of the week, and evolve stones.</summary>
    [Fact]
    public void Battle_counters_do_not_cover_the_ship_buttons_on_a_planet()
    {
        PrepareLevel(1, 1);
        TestBattle.BeginMode("Terra");
        // Measures the parent of the quest counter, so that the whole group is compared with the
        // buttons and not just one counter.
        Bounds counts = BattleScreen.Instance!.QuestCounter!.Transform.Parent!.GameObject.Get<UIRect>()!.WorldBounds;
        Assert.All(
            [PlanetHud.Instance!.FirstShipButton, PlanetHud.Instance.SecondShipButton],
            ship => Assert.False(ship.Get<UIRect>()!.WorldBounds.Overlaps(counts))
        );
    }

    [Fact]
    public void Element_hint_and_time_is_up_message_never_cover_each_other()
    {
        // The hint leaves a saved flag for its element, which shows whether ShowOnce has really
        // displayed it.
        static bool IsKnown(ElementType element) => SaveData.GetInt("KnowsElement" + (int)element) != 0;
        PrepareLevel(2, 1);
        TestBattle.BeginMode("Biotox");
        ElementHint.ShowOnce(ElementType.Acid);
        PlanetHud.Instance!.ShowTimeUp(TimeUpAttack.Chase);
        Run(0.5f);
        Bounds lesson = BattleManager.Instance.Hud!.MessagePanel!.Get<UIRect>()!.WorldBounds;
        Assert.Equal(
            (true, false),
            (IsKnown(ElementType.Acid), PlanetHud.Instance.TimeUpPanel.Get<UIRect>()!.WorldBounds.Overlaps(lesson))
        );
        // Lets the first hint run out, so that the second part starts with the time-up message
        // alone.
        RunUntil(static () => BattleManager.Instance.Hud.MessageSecondsLeft <= 0);
        PlanetHud.Instance.ShowTimeUp(TimeUpAttack.Chase);
        GameSpeed.Request("test", 0.2f);
        // Tries the hint before every frame for as long as the message is visible. Each attempt
        // must be refused without setting the flag, or the player would never get to see that
        // hint.
        for (; PlanetHud.Instance.TimeUpPanel.IsActive; World.RunFrame())
        {
            ElementHint.ShowOnce(ElementType.Electro);
            Assert.False(IsKnown(ElementType.Electro));
        }
        GameSpeed.Release("test");
    }

    /// <summary>On Hellion they explode: far from the ship each leaves a trap, close to it only fire.</summary>
    [Fact]
    public void Enemies_that_are_left_when_time_is_up_get_a_new_attack()
    {
        PrepareLevel(5, 1);
        TestBattle.BeginMode("Hellion");
        // Takes away the ground's own traps, so that the objects counted below can only stem from
        // the enemies.
        GameObject.FindFirst<PlanetGroundTraps>()!.GameObject.Destroy();
        Run(4);
        Assert.Empty(GameObject.FindAll<PlanetEnemyAddOn>());
        GameObject.FindFirst<PlanetWaveTimer>()!.SecondsLeft = 0;
        Run(0.5f);
        Assert.True(PlanetHud.Instance!.TimeUpPanel.IsActive);
        // The add-on sits on a child object of the enemy, so the enemy itself is found on the
        // parent.
        Enemy[] changed =
        [
            .. GameObject
                .FindAll<PlanetEnemyAddOn>()
                .Select(static outfit => outfit.Transform.Parent!.GameObject.Get<Enemy>()!),
        ];
        // Two enemies are needed: the first for the explosion near the ship, the second for the
        // one far from it.
        Assert.True(changed.Length > 1);
        // Puts the first enemy 1.5 units beside the ship. It must vanish without leaving a trap,
        // whereas the second stays on its way and leaves exactly one a little later.
        changed[0].Transform.Position = TheShip.Transform!.Position + new Vector2(1.5f, 0);
        Run(1.5f);
        Assert.Equal((false, 0), (changed[0].GameObject.IsActive, GameObject.FindAll<ShotOnEnable>().Count));
        Run(0.8f);
        Assert.Equal((false, 1), (changed[1].GameObject.IsActive, GameObject.FindAll<ShotOnEnable>().Count));
    }

    /// <summary>They then switch to the planet's attack, which replaces their previous behaviour.</summary>
    [Fact]
    public void Enemies_that_are_frozen_when_time_is_up_thaw_as_usual()
    {
        PrepareLevel(2, 1);
        TestBattle.BeginMode("Biotox");
        CurrentBattle.IsShieldOrBombActive = true;
        Run(4);
        Enemy[] frozen = [.. Battlefield.Enemies.Where(static enemy => enemy.Flight != null && enemy.IsInsideScreen)];
        Assert.NotEmpty(frozen);
        foreach (Enemy enemy in frozen)
        {
            // Every frozen enemy becomes a shooter, so that finding none at the end proves that
            // the new attack has replaced the old behaviour. The high health keeps them alive
            // until then.
            enemy.Fire.IsShooter = true;
            enemy.SetFullHealth(100_000);
            enemy.Flight!.Freeze(6);
        }
        GameObject.FindFirst<PlanetWaveTimer>()!.SecondsLeft = 0;
        // Time runs out while the enemies are frozen for 6 seconds. Running 7 covers the thaw and
        // the switch after it.
        Run(7);
        Assert.DoesNotContain(frozen, static enemy => enemy.Status.IsFrozen || enemy.Fire.IsShooter);
    }

    /// <summary>
    /// The wave waits until the boss has removed itself, because only this pays its medals and clears its projectiles.
    /// </summary>
    [Fact]
    public void Boss_of_a_planet_gives_medals_for_the_boss_event()
    {
        PrepareLevel(1, 1);
        TestEvents.Start(days: 3, MiniEvent.Bosses);
        TestBattle.BeginMode("Terra");
        LevelManager.Instance.WaveIndex = PlanetWaves.Count - 1;
        DeathSwitch.SetCanDie(false);
        // The last enemies of the wave summon the boss, so keep one alive.
        for (int tick = 0; tick < 3600 && GameObject.FindFirst<MiniBossRemover>() == null; tick++)
        {
            World.RunFrame();
            // Kills all ordinary enemies but one in each frame. The copy made by ToArray is needed
            // because killing changes the list that is being read.
            foreach (
                Enemy enemy in Battlefield
                    .Enemies.Where(static enemy => enemy is { IsInExtraWave: false, IsMiniBoss: false })
                    .Skip(1)
                    .ToArray()
            )
                enemy.Kill();
        }
        Run(3);
        // Kills only the bosses below the remover and not the remover itself, which then has half
        // a second to finish and pay the medals.
        foreach (Enemy enemy in GameObject.FindFirst<MiniBossRemover>()!.GetAllInChildren<Enemy>())
            enemy.Kill();
        Run(0.5f);
        Assert.NotEqual(0, BattleManager.Instance.Medals.Earned);
    }

    [Fact]
    public void Same_planet_boss_never_comes_twice_in_a_row()
    {
        foreach (Planet planet in Planet.All)
        {
            // A new player for each planet keeps the picks for one planet from affecting the next.
            TestProfile.CreatePlayer();
            PrepareLevel(planet.Number, 1);
            int[][] called = [.. Enumerable.Range(0, 40).Select(_ => PlanetBosses.PickNextBosses(planet))];
            // Compares neighbours by pairing the list with itself moved by one: picks A, B, A give
            // the pairs (A, B) and (B, A). NotSame and Distinct compare arrays by reference, so
            // this relies on PickNextBosses returning the same array each time it picks a group.
            Assert.All(called.Zip(called.Skip(1)), static pair => Assert.NotSame(pair.First, pair.Second));
            Assert.Equal(planet.BossGroups.Length, called.Distinct().Count());
        }
    }

    [Fact]
    public void Summoned_planet_bosses_appear_at_the_black_hole()
    {
        PrepareLevel(1, 1);
        TestBattle.BeginMode("Terra");
        for (int call = 0; call < 30; call++)
        {
            GameObject wave = new("Wave");
            // The pick has to come first, since SpawnAnnounced creates the bosses that were
            // announced. Thirty rounds let the random choice vary, and a new parent object for
            // each round keeps its bosses apart from earlier ones.
            PlanetBosses.PickAndAnnounce();
            PlanetBosses.SpawnAnnounced(wave.Transform, 0);
            List<Enemy> bosses = wave.GetAllInChildren<Enemy>();
            Assert.NotEmpty(bosses);
            Assert.All(
                bosses,
                static boss => Assert.InRange(Vector2.Distance(BossSummoner.RingCentre, boss.Transform.Position), 0, 1)
            );
            wave.Destroy();
        }
    }
}
