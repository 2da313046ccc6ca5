using static Vantorix.Game.UniverseXGameplay;

namespace Vantorix.Tests;

public class RunTests
{
    static UniverseXGameplay Run => UniverseXGameplay.instance!;
    static UniverseXManager Mode => UniverseXManager.Instance;
    static ShipStatsManager Ship => ShipStatsManager.Instance;

    /// <summary>Everything dies as soon as it has come, and every box is opened, until the run has come that far.</summary>
    static void PlayUntil(STEP step, float most = 60)
    {
        for (int i = 0; i < most * 60 && Run.Step != step; i++)
        {
            World.Tick();
            foreach (Enemy enemy in GameManager.aliveEnemies.ToArray())
                enemy.Kill();
            foreach (UniverseXSkillBox box in GameObject.FindAll<UniverseXSkillBox>().ToArray())
                box.TakeDamage(1);
        }
        Assert.Equal(step, Run.Step);
    }

    static void Begin() => TestBattle.Begin(scene: "UniverseX");

    [Fact]
    public void Between_two_waves_a_box_deals_cards_and_the_game_stands_still()
    {
        Begin();
        PlayUntil(STEP.Choosing);
        int wave = Mode.CurrentWave;
        Assert.Equal((3, 0f), (Run.ShowSkills.Distinct().Count(), Time.Scale));
        UniverseXSkill skill = Run.ShowSkills[0];
        int level = skill.SkillLevel;
        Run.OnChooseCard(skill);
        Run.OnChooseCard(Run.ShowSkills[1]);
        Assert.Equal((level + 1, 1f), (skill.SkillLevel, Time.Scale));
        TestShip.Run(2.5f);
        Assert.Equal(wave + 1, Mode.CurrentWave);
    }

    /// <summary>Not before they have settled: nobody chooses what still spins.</summary>
    [Fact]
    public void Whoever_flies_by_keys_chooses_cards_by_keys_and_asks_for_others()
    {
        TestBattle.Begin(scene: "UniverseX", before: UniverseXTalent.UnlockAllTalent);
        PlayUntil(STEP.Choosing);
        ScriptedInput hand = new();
        Input.Backend = hand;
        List<(int Learned, bool HasOthers, STEP)> seen = [];
        foreach ((Key key, float after) in new[] { (Key.D2, 0.1f), (Key.D4, 0.1f), (Key.D4, 0.1f), (Key.D2, 1.2f) })
        {
            TestShip.Run(after);
            UniverseXSkill second = Run.ShowSkills[1];
            (int level, string others) = (second.SkillLevel, UIUniverseXGameplay.Instance!.rerollText.Value);
            hand.Strike(key);
            TestShip.Run(0.5f);
            seen.Add((second.SkillLevel - level, others != UIUniverseXGameplay.Instance!.rerollText.Value, Run.Step));
        }
        Input.Backend = null;
        Assert.Equal([(0, false, STEP.Choosing), (0, false, STEP.Choosing), (0, true, STEP.Choosing), (1, false, STEP.Resuming)], seen);
    }

    [Theory]
    [InlineData("UniverseX", false)]
    [InlineData("Level", true)]
    public void The_pause_names_keys_for_items_only_where_there_are_some(string scene, bool hasItems)
    {
        TestBattle.Begin(scene: scene);
        TestShip.Run(3);
        UIPause.PauseActive();
        TestShip.Run(0.5f);
        string[] said = [.. UIPause.Instance.keys.GameObject.GetAllInChildren<Text>().Where(static text => text.IsActiveAndEnabled).Select(static text => text.Value)];
        Assert.Equal((hasItems ? 14 : 8, hasItems, true), (said.Length, said.Contains("E"), said.Contains("Esc")));
    }

    /// <summary>Nobody comes after him, who might take over his body, and the mark of his place with it.</summary>
    [Fact]
    public void A_wave_ends_though_somebody_who_was_to_attack_has_flown_off_the_field()
    {
        Begin();
        UniverseXEnemySpawner.Instance!.StopSpawning();
        for (int i = 0; i < 3600 && LevelManager.Instance.spawners.ElementAtOrDefault(0) is not { IsEnding: true }; i++)
            World.Tick();
        Enemy enemy = GameManager.aliveEnemies.Find(static enemy => !enemy.isMiniWave)!;
        enemy.SetHp(1e6f);
        enemy.isFlyAttack = true;
        enemy.eFly!.StartFly(new() { paths = [new(0, 8), new(0, 3)], durationMove = 0.5f }, isUniverseXMini: true);
        TestShip.Run(0.6f);
        PlayUntil(STEP.Box, 20);
    }

    /// <summary>In late waves a ship takes a twentieth of its health in a second.</summary>
    [Fact]
    public void Whoever_keeps_firing_at_the_lucky_guest_has_it_down_before_it_leaves()
    {
        Begin();
        TestShip.Run(1);
        UniverseXEnemyLucky.Come(new Vector2(0, 3), tier: 0);
        Enemy guest = GameObject.FindFirst<UniverseXEnemyLucky>()!.enemy;
        guest.maxHp = guest.hp = 10_000;
        for (int tenth = 0; tenth < 100 && guest.hp > 0; tenth++)
        {
            guest.Get<UniverseXImpact>()!.TakeDamage(50);
            TestShip.Run(0.1f);
        }
        Assert.True(guest.hp <= 0, $"{guest.hp} of {guest.maxHp} left");
    }

    [Fact]
    public void A_ship_lost_while_the_box_opens_gets_no_cards_and_is_paid_once_for_the_wave_before_it()
    {
        Begin();
        PlayUntil(STEP.Opening);
        int coins = UniverseXManager.XCoin;
        Player.Instance.Die(true);
        TestShip.Run(5);
        Assert.Equal((STEP.Over, 1f, 1), (Run.Step, Time.Scale, Mode.ChapterDataSO.HighestWave));
        Assert.Equal(CoinsFor(0, 1, 0), UniverseXManager.XCoin - coins);
        Mode.EndGame(true);
        Assert.Equal(CoinsFor(0, 1, 0), UniverseXManager.XCoin - coins);
    }

    [Fact]
    public void A_run_that_comes_as_far_as_ever_in_less_time_is_a_new_best()
    {
        Begin();
        Mode.SetHighestWave(1, 0);
        Mode.SetBestTime(999, 0);
        PlayUntil(STEP.Opening);
        Player.Instance.Die(true);
        TestShip.Run(5);
        Assert.True(GameObject.FindFirst<UIUniverseXEndgame>()!.bestObject.Active);
    }

    [Fact]
    public void A_lost_run_teaches_the_ship_as_any_battle_does()
    {
        Begin();
        GameManager.Instance.playTime = 95;
        Player.Instance.Die(true);
        TestShip.Run(5);
        Assert.True(ItemManager.GetPiggyEXPEarned() > 0);
    }

    [Fact]
    public void At_home_the_ship_has_the_hit_points_that_the_next_run_begins_with()
    {
        Begin();
        int first = Ship.hp;
        UniverseXCallSkill host = UniverseXCallSkill.Instance!;
        host.SetSkill(host.passiveSkills.Find(static skill => skill is EnergyRecipeSkill)!, UniverseXSkill.MAX_LEVEL);
        Assert.NotEqual(first, Ship.hp);
        Player.Instance.Die(true);
        TestShip.Run(5);
        Mode.OpenTab = UIUniverseX.Upgrade;
        Scenes.Load("UniverseXHome");
        World.Tick();
        Assert.Equal($"{first}", GameObject.FindFirst<UIUniverseXUpgrade>()!.HPStat.Value);
    }

    [Fact]
    public void Gold_that_a_boss_has_paid_in_flight_stands_at_the_end_of_the_run()
    {
        Begin();
        ItemManager.AddToInventory([(0, 52)]);
        GameManager.Instance.GiveUp();
        TestShip.Run(3);
        Assert.Equal("x52", GameObject.FindFirst<ResultFound>()!.GameObject.GetInChildren<Text>()!.Value);
    }

    [Fact]
    public void A_hit_shakes_the_picture_for_a_moment()
    {
        Begin();
        Vector2 rest = Camera.Main.Transform.Position;
        Ship.Hp--;
        World.Tick();
        Assert.NotEqual(rest, Camera.Main.Transform.Position);
        TestShip.Run(0.5f);
        Assert.Equal(rest, Camera.Main.Transform.Position);
    }

    [Theory]
    [InlineData(0, 0, 0, 14)]
    [InlineData(0, 32, 0, 70)]
    [InlineData(7, 32, 0, 836)]
    [InlineData(0, 32, 40, 99)]
    public void A_run_pays_by_chapter_and_wave(int chapter, int waves, float bonus, int coins) => Assert.Equal(coins, CoinsFor(chapter, waves, bonus));

    [Fact]
    public void When_nothing_can_grow_any_more_the_run_goes_on_without_cards()
    {
        Begin();
        UniverseXCallSkill host = UniverseXCallSkill.Instance!;
        foreach (UniverseXSkill skill in host.currentActiveSkills.Concat(host.currentPassiveSkills).Append(host.Weapon))
            skill.SetLevel(UniverseXSkill.MAX_LEVEL);
        PlayUntil(STEP.Resuming);
        PlayUntil(STEP.Fighting, 4);
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(-1, 1)]
    public void Five_waves_without_a_hit_bring_a_card_also_to_who_is_healed_on_the_way(int later, int cards)
    {
        Begin();
        UniverseXCallSkill host = UniverseXCallSkill.Instance!;
        host.AddSkill(host.passiveSkills.Find(static skill => skill is PerfectionistTalentSkill)!);
        Ship.Hp -= 2;
        Ship.Level = 2;
        Ship.Hp += later;
        Mode.StartWave(6);
        PlayUntil(STEP.Choosing);
        Assert.Equal(cards, Run.SkillPoint);
    }

    [Theory]
    [InlineData("SoulReaper")]
    [InlineData("SuperLaser")]
    public void A_skill_that_gains_a_level_while_it_acts_still_wakes_the_weapon(string name)
    {
        Begin();
        UniverseXCallSkill host = UniverseXCallSkill.Instance!;
        Ship.IsUndying = true;
        UniverseXSkill skill = host.activeSkills.Find(skill => UniverseXSkill.NameOf(skill.GetType()) == name)!;
        host.AddSkill(skill);
        TestShip.Run(1);
        Assert.True(host.IsWeaponResting);
        host.AddSkill(skill);
        TestShip.Run(5);
        Assert.False(host.IsWeaponResting);
    }

    [Fact]
    public void Fast_missiles_that_leave_at_the_edge_are_not_lost()
    {
        const int Missiles = 2, Volley = 4;
        Begin();
        LevelManager.Instance.GameObject.SetActive(false);
        Pools.Spawn<Enemy>("EnemyNew", new Vector2(0, 4)).SetHp(1e6f);
        UniverseXCallSkill host = UniverseXCallSkill.Instance!;
        Ship.BonusSpeed = 50;
        host.SetWeapon(Missiles, 1);
        Player.Instance.Transform.Position = new Vector2(Player.MAX_MOVE_X, -4);
        int most = 0;
        for (int i = 0; i < 120; i++)
        {
            World.Tick();
            most = Math.Max(most, GameObject.FindAll<SkillShot>().Count(shot => shot.Owner == host.Weapon));
        }
        Assert.Equal(Volley, most);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Electric_orbs_strike_back_at_whoever_has_fired(bool aims)
    {
        const float Health = 1e6f;
        Begin();
        UniverseXCallSkill host = UniverseXCallSkill.Instance!;
        host.RemoveAllSkills();
        LevelManager.Instance.GameObject.SetActive(false);
        TestShip.Run(1.5f);
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", new Vector2(0, 3));
        enemy.SetHp(Health);
        host.SetSkill(host.activeSkills.Find(static skill => skill is ElectricBallProtectionSkill)!, UniverseXSkill.MAX_LEVEL);
        for (int shot = 0; shot < 20; shot++)
        {
            if (aims)
                enemy.FireAimAttack();
            else
                Mode.FireEnemyBullet(enemy);
            TestShip.Run(0.5f);
        }
        Assert.InRange(enemy.hp, 0, Health - 1);
    }

    [Theory]
    [InlineData("SpreadThunder", "unix_meet_overload")]
    [InlineData("IceBallProtection", "unix_meet_melt")]
    [InlineData("SummonBoomerang", null)]
    public void A_card_tells_what_it_does_together_with_the_ships_skills(string card, string? words)
    {
        Begin();
        UniverseXCallSkill host = UniverseXCallSkill.Instance!;
        UniverseXSkill Skill(string name) => host.activeSkills.Find(skill => UniverseXSkill.NameOf(skill.GetType()) == name)!;
        host.AddSkill(Skill("FireSpirit"));
        UIUniverseXGameplay screen = UIUniverseXGameplay.Instance!;
        screen.SetCards([Skill(card)]);
        TestShip.Run(1.2f);
        string[] said = [.. screen.Cards[0].fits.Where(static fit => fit.GameObject.Active).Select(static fit => fit.words.Value)];
        Assert.Equal(words == null ? [] : [LocalizationManager.Instance.GetLocalizedValue(words)], said);
    }

    [Fact]
    public void The_guest_of_a_campaign_wave_is_as_strong_as_the_runs_own_enemies_each_time_it_comes()
    {
        Begin();
        Mode.CurrentChapter = UniverseXManager.Chapters - 1;
        LevelManager.Instance.GameObject.SetActive(false);
        for (int visit = 0; visit < 2; visit++)
        {
            SpawnEnemy wave = WaveTemplates.Create("Level7-4")!.Get<SpawnEnemy>()!;
            World.Tick();
            wave.GameObject.SetActive(true);
            wave.StartSpawn();
            TestShip.Run(0.5f);
            Enemy guest = GameManager.aliveEnemies.Single(static enemy => enemy.enemyOld);
            Assert.InRange(guest.maxHp / Mode.CurLevelPathSO.HealthOf(0), 1, 4);
            foreach (Enemy enemy in GameManager.aliveEnemies.ToArray())
                enemy.Kill();
            TestShip.Run(1);
        }
    }
}
