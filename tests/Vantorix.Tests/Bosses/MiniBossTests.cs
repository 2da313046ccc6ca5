namespace Vantorix.Tests;

public class MiniBossTests : GameTest
{
    readonly TestShip ship;

    public MiniBossTests()
    {
        ship = TestShip.CreateIdle(new Vector2(0, -20));
        GameRandom.Seed(5);
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        ship.Battle.Mode = BattleMode.FindByLoadingScene("LoadingMiniBoss")!;
    }

    public static TheoryData<int> Bosses => [.. Enumerable.Range(1, 20)];

    [Theory]
    [MemberData(nameof(Bosses))]
    public void Every_mini_boss_fires_and_its_wave_ends_when_it_is_killed(int number)
    {
        GameObject wave = Templates.Create(MiniBossCatalog.GetWavePath(number));
        Assert.Equal(1500, wave.GetAllInChildren<Enemy>().Sum(static enemy => enemy.Health), 1f);
        RunUntil(static () => PatternField.Count > 0);
        foreach (Enemy enemy in wave.GetAllInChildren<Enemy>())
            enemy.Kill();
        Run(0.2f);
        Assert.False(wave.Exists(), "Its wave stays.");
    }

    [Fact]
    public void EMP_stops_every_mini_boss_from_firing()
    {
        BulletHandle[] some = new BulletHandle[1];
        List<int> loud = [];
        for (int number = 1; number <= 8; number++)
        {
            GameObject wave = Templates.Create(MiniBossCatalog.GetWavePath(number));
            Run(5);
            wave.GetAllInChildren<Enemy>().ForEach(static enemy => enemy.Guns.ApplyEmp(20));
            // Attacks that began before the EMP may finish.
            Run(5);
            PatternField.Clear();
            Run(7);
            if (PatternField.FindInCircle(Vector2.Zero, 30, some) > 0 || Pools.CountInUse("Enemies/BlackHole") > 0)
                loud.Add(number);
            wave.Destroy();
            World.RunFrame();
        }
        Assert.Empty(loud);
    }

    /// <summary>Otherwise an EMP every few seconds would leave the boss nearly harmless.</summary>
    [Fact]
    public void Mini_boss_keeps_a_skill_that_is_due_during_an_EMP_and_uses_it_afterwards()
    {
        GameObject wave = Templates.Create(MiniBossCatalog.GetWavePath(8));
        Run(4);
        wave.GetInChildren<Enemy>()!.Guns.ApplyEmp(10);
        Run(10);
        PatternField.Clear();
        Run(1);
        Assert.NotEqual(0, PatternField.Count);
    }

    /// <summary>
    /// The squad's description promises help when a boss appears, and the game calls mini-bosses bosses, too.
    /// </summary>
    [Fact]
    public void Magic_pilot_squad_activates_the_safe_zone_against_mini_bosses_as_well()
    {
        BattleScreen.Instance!.ActivePilotSquad = (int)PilotSquad.Magic;
        ship.State.SafeZone.Ring!.SetActive(false);
        Templates.Create(MiniBossCatalog.GetWavePath(1));
        Run(0.1f);
        Assert.True(ship.State.SafeZone.Ring.IsActive);
    }

    /// <summary>
    /// Firepower that could kill it in five seconds takes at least ten, so that the player gets to know the boss.
    /// </summary>
    [Theory]
    [InlineData(1)] // twins
    [InlineData(2)]
    public void Mini_boss_survives_a_strong_ship_for_at_least_ten_seconds(int number)
    {
        List<Enemy> parts = Templates.Create($"BossWaves/LevelBoss{600 + number}-1").GetAllInChildren<Enemy>();
        Run(1.1f);
        int seconds = 0;
        for (; seconds < 60 && parts.Exists(static part => part.Exists() && part.Health > 0); seconds++)
        {
            parts
                .FindAll(static part => part.Exists())
                .ForEach(static part => part.ChangeHealth(-part.MaxHealth / 5, DamageType.ShieldPiercing));
            Run(1);
        }
        Assert.InRange(seconds, 10, 25);
    }

    /// <summary>The battle changes a boss's health after creating it, and then applies its settings again.</summary>
    [Fact]
    public void Mini_boss_with_an_element_has_only_one_breath_after_its_settings_are_applied_twice()
    {
        BossVariant wave = Templates.Create("BossWaves/LevelBoss612-1").Get<BossVariant>()!;
        wave.BreathElement = MiniBossStages.GetElement(12);
        wave.CreateOrUpdateBoss();
        wave.CreateOrUpdateBoss();
        Run(0.1f);
        Assert.Equal([ElementType.Fire], wave.GetAllInChildren<BossBreath>().Select(static breath => breath.Element));
    }

    [Fact]
    public void Lightning_of_the_twins_ends_with_the_death_of_one_of_them()
    {
        MiniBossTwins twins = Templates.Create("Bosses/MiniTwins").GetInChildren<MiniBossTwins>()!;
        RunUntil(() => twins.Bolt1.IsActive && twins.Bolt2.IsActive);
        twins.Twin1.Kill();
        Run(0.1f);
        Assert.False(twins.Bolt2.IsActive || twins.JoiningLightning.IsActive);
        Run(10);
        Assert.False(twins.Bolt2.IsActive || twins.Warning2.IsActive);
    }

    [Fact]
    public void Meteorite_boss_sheds_pieces_in_proportion_to_its_lost_health()
    {
        GameObject wave = Templates.Create("Bosses/MiniMeteorite");
        MiniBossMeteorite meteor = wave.GetInChildren<MiniBossMeteorite>()!;
        Run(1.1f);
        meteor.Enemy.SetHealth(meteor.Enemy.MaxHealth * 0.4f);
        Run(1.1f);
        Assert.Equal((3, 3), (meteor.PiecesLeft, meteor.Pieces.Count(static piece => piece.IsActive)));
    }

    [Fact]
    public void Mines_are_spread_evenly_over_both_sides_of_the_field()
    {
        const int AllPlaces = 8;
        MineThrower thrower = Templates.Create("Bosses/MiniMineThrower").GetInChildren<MineThrower>()!;
        thrower.MineCount = AllPlaces;
        thrower.ThrowMines();
        Assert.Equal(0, thrower.Mines.Average(static mine => mine.Transform.Position.X), 0.01f);
    }

    [Fact]
    public void Nearby_mines_merge_and_contact_with_the_ship_sets_off_the_merged_mine()
    {
        HomingMine older = Pools.Spawn<HomingMine>("Bosses/Common/Mine", new Vector2(0, 0));
        World.RunFrame();
        HomingMine younger = Pools.Spawn<HomingMine>("Bosses/Common/Mine", new Vector2(0.5f, 0));
        Run(2.2f);
        Assert.Equal((2, true), (older.Level, younger.HasVanished));
        // On its way into the field, the ship has touched the mine.
        Assert.True(older.IsArmed);
        ship.Controller.Transform.Position = new Vector2(3, 0);
        Run(1);
        Assert.True(older.HasExploded);
        Run(3);
        Assert.False(older.GameObject.IsActive);
    }

    [Fact]
    public void Mines_thrown_at_the_same_time_merge_too()
    {
        HomingMine first = Pools.Spawn<HomingMine>("Bosses/Common/Mine", new Vector2(0, 0));
        HomingMine second = Pools.Spawn<HomingMine>("Bosses/Common/Mine", new Vector2(0.5f, 0));
        Run(2.2f);
        Assert.Equal((2, true), (first.Level, second.HasVanished));
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(2.2f)]
    public void Mines_are_gone_for_good_once_the_mini_boss_is_beaten(float mineAge)
    {
        HomingMine mine = Pools.Spawn<HomingMine>("Bosses/Common/Mine", new Vector2(0, 0));
        Run(mineAge);
        MineAttraction.RemoveAllMines();
        Run(1.6f);
        Assert.Equal((false, false), (mine.HasExploded, mine.Visual.IsActive));
    }
}
