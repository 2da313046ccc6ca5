namespace Vantorix.Tests;

public class MiniBossTests
{
    readonly TestShip ship = new();

    public MiniBossTests()
    {
        GameStart.Register();
        Rng.Seed(5);
        GameManager.difficultLevelCampaign = 0;
        ship.Battle.Mode = BattleMode.Behind("LoadingMiniBoss")!;
        ship.Controller.Enabled = false;
        ship.Controller.Transform.Position = new Vector2(0, -20);
    }

    [Fact]
    public void Every_mini_boss_fires_dies_and_ends_its_wave()
    {
        List<string> wrong = [];
        for (int number = 1; number <= 20; number++)
        {
            PatternField.Clear();
            GameObject wave = Templates.Create($"DataBossCampaign/LevelBoss{600 + number}-1");
            Assert.Equal(1500, wave.GetAllInChildren<Enemy>().Sum(static enemy => enemy.hp), 1f);
            bool hasFired = false;
            for (int i = 0; i < 40 && !hasFired; i++)
            {
                TestShip.Run(0.5f);
                hasFired = PatternField.Count > 0;
            }
            foreach (Enemy enemy in wave.GetAllInChildren<Enemy>())
                enemy.Kill();
            TestShip.Run(0.2f);
            if (!hasFired || wave.IsAlive())
                wrong.Add($"{number}: {(hasFired ? "" : "never fired ")}{(wave.IsAlive() ? "its wave stays" : "")}");
        }
        Assert.Empty(wrong);
    }

    [Fact]
    public void A_pulse_silences_every_one_of_them()
    {
        PatternBullet[] some = new PatternBullet[1];
        List<int> loud = [];
        for (int number = 1; number <= 8; number++)
        {
            GameObject wave = Templates.Create(BossBook.WaveOfMini(number));
            TestShip.Run(5);
            wave.GetAllInChildren<Enemy>().ForEach(static enemy => enemy.GotHitByEMP(20));
            // What had begun before comes to its end.
            TestShip.Run(5);
            PatternField.Clear();
            TestShip.Run(7);
            if (PatternField.Within(Vector2.Zero, 30, some) > 0 || Pools.Live("BlackHole") > 0)
                loud.Add(number);
            wave.Destroy();
            World.Tick();
        }
        Assert.Empty(loud);
    }

    /// <summary>A pulse that comes every few seconds would else leave him none of them.</summary>
    [Fact]
    public void Who_is_silenced_keeps_his_skill_for_when_he_can_fire_again()
    {
        GameObject wave = Templates.Create(BossBook.WaveOfMini(8));
        TestShip.Run(4);
        wave.GetInChildren<Enemy>()!.GotHitByEMP(10);
        TestShip.Run(10);
        PatternField.Clear();
        TestShip.Run(1);
        Assert.NotEqual(0, PatternField.Count);
    }

    /// <summary>His pilots promise it for when a boss appears, and the game calls these bosses too.</summary>
    [Fact]
    public void A_squad_helps_against_small_ones_too()
    {
        UIGameplay.instance!.pilotSquadActive = (int)PilotSquad.Magic;
        ship.State.safeZone!.SetActive(false);
        Templates.Create(BossBook.WaveOfMini(1));
        TestShip.Run(0.1f);
        Assert.True(ship.State.safeZone.Active);
    }

    /// <summary>Fire that would end them in five seconds leaves time to know them.</summary>
    [Theory]
    [InlineData(1)] // twins
    [InlineData(2)]
    public void A_strong_ship_has_to_fight_small_ones_too(int number)
    {
        List<Enemy> parts = Templates.Create($"DataBossCampaign/LevelBoss{600 + number}-1").GetAllInChildren<Enemy>();
        TestShip.Run(1.1f);
        int seconds = 0;
        for (; seconds < 60 && parts.Exists(static part => part.IsAlive() && part.hp > 0); seconds++)
        {
            parts.FindAll(static part => part.IsAlive()).ForEach(static part => part.AddHealth(-part.maxHp / 5, DamageType.Pure));
            TestShip.Run(1);
        }
        Assert.InRange(seconds, 10, 25);
    }

    /// <summary>The battle strengthens a boss after it was made, and then prepares it once more.</summary>
    [Fact]
    public void A_red_one_breathes_fire_from_one_mouth()
    {
        MGBossVariant wave = Templates.Create("DataBossCampaign/LevelBoss612-1").Get<MGBossVariant>()!;
        wave.breath = MiniBossLadder.BreathOf(12);
        wave.ApplyDifficult();
        wave.ApplyDifficult();
        TestShip.Run(0.1f);
        Assert.Equal([ElementType.Fire], wave.GetAllInChildren<BossBreath>().Select(static breath => breath.element));
    }

    [Fact]
    public void A_meteor_sheds_as_many_pieces_as_it_lost_health_for()
    {
        GameObject wave = Templates.Create("Bosses/M3");
        MiniBossMeteorite meteor = wave.GetInChildren<MiniBossMeteorite>()!;
        TestShip.Run(1.1f);
        meteor.enemy.health = meteor.enemy.maxHp * 0.4f;
        TestShip.Run(1.1f);
        Assert.Equal((3, 3), (meteor.totalPiece, meteor.pieceMeteorite.Count(static piece => piece.Active)));
    }

    [Fact]
    public void Mines_are_thrown_to_both_sides_of_the_field()
    {
        const int AllPlaces = 8;
        MGMineThrower thrower = Templates.Create("Bosses/M5").GetInChildren<MGMineThrower>()!;
        thrower.mineCount = AllPlaces;
        thrower.ThrowMines();
        Assert.Equal(0, thrower.mines.Average(static mine => mine.Transform.Position.X), 0.01f);
    }

    [Fact]
    public void Mines_that_meet_become_one_and_a_touch_sets_it_off()
    {
        MGAttractMine older = Pools.Spawn<MGAttractMine>("Bosses/Common/Mine", new Vector2(0, 0));
        World.Tick();
        MGAttractMine younger = Pools.Spawn<MGAttractMine>("Bosses/Common/Mine", new Vector2(0.5f, 0));
        TestShip.Run(2.2f);
        Assert.Equal((2, true), (older.level, younger.expired));
        ship.Controller.Transform.Position = new Vector2(1, 0);
        TestShip.Run(0.9f);
        Assert.True(older.triggered);
        ship.Controller.Transform.Position = new Vector2(3, 0);
        TestShip.Run(1);
        Assert.True(older.exploded);
        TestShip.Run(3);
        Assert.False(older.GameObject.Active);
    }
}
