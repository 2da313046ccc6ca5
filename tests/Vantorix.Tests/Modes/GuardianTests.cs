namespace Vantorix.Tests;

public sealed class GuardianTests : IDisposable
{
    public void Dispose() => World.Reset();

    static void Begin(int level)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rng.Seed(level);
        TypicalPlayers.SetUpPlayer(GuardianManager.FirstLevel + 5 + 4 * level);
        MGEncryptedData.SetInt("GuardianLevel", level - 1);
        GuardianManager.StartNextLevel();
        Scenes.Load("Guardian");
        for (
            int frame = 0;
            frame < 600
                && !(GuardianStageManager.Instance != null && Player.instanceExists && LevelManager.instanceExists);
            frame++
        )
            World.Tick();
    }

    /// <summary>
    /// The nexus destroys enemies that reach it, and loses a point each time. With the last point, the ship is lost,
    /// too.
    /// </summary>
    [Fact]
    public void Enemies_that_reach_the_nexus_damage_it()
    {
        Begin(1);
        GuardianStageManager stage = GuardianStageManager.Instance!;
        ItemManager.life = false;
        for (int left = 2; left >= 0; left--)
        {
            Assert.False(Player.Instance.isDead);
            Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", new Vector2(2.5f, -5.9f));
            enemy.SetHp(500);
            TestShip.Run(0.1f);
            Assert.Equal((left, false), (stage.NexusHp, enemy.GameObject.Active));
        }
        Assert.True(Player.Instance.isDead || GameManager.state != GameManager.State.Playing);
    }

    [Fact]
    public void Guardian_level_pays_its_stones_only_once_and_unlocks_the_next_one()
    {
        Begin(1);
        int Stones() => ItemManager.GetEvolveStone(1);
        int before = Stones();
        GuardianManager.Pay(isWon: false, 3);
        Assert.Equal((0, before), (GuardianManager.Cleared, Stones()));
        GuardianManager.Pay(isWon: true, 7);
        GuardianManager.Pay(isWon: true, 7);
        Assert.Equal((1, before + 2), (GuardianManager.Cleared, Stones()));
    }

    /// <summary>Some groups of enemies bring a power-up or another ship.</summary>
    [Fact]
    public void Power_up_keeps_power_above_the_maximum_but_changing_ships_limits_it()
    {
        Begin(1);
        PlayerController ship = PlayerController.Instance;
        int cap = PlayerController.PowerCapOf(2);
        LevelManager.Instance.waveIndex = 1;
        while (ship.levelBull <= Math.Max(cap, ship.maxLevelBull))
            BattleMode.Guardian.StartAnnouncedWave(LevelManager.Instance);
        int power = ship.levelBull;
        ship.LevelBullUp(1);
        Assert.Equal(power, ship.levelBull);
        Player.Instance.SwitchShip(ShipIndex.Ship2);
        Assert.Equal(cap, ship.levelBull);
    }

    /// <summary>Otherwise, enemies that get through could do no more damage until the next wave.</summary>
    [Fact]
    public void Revived_player_gets_a_restored_nexus_and_enemies_close_to_it_are_destroyed()
    {
        Begin(1);
        MGBufferLite.Set_CanDie(false);
        GuardianStageManager stage = GuardianStageManager.Instance!;
        Enemy close = Pools.Spawn<Enemy>("EnemyNew", new Vector2(2, -3));
        Enemy far = Pools.Spawn<Enemy>("EnemyNew", new Vector2(2, 4));
        stage.NexusTakeDamage(3);
        Assert.Equal(0, stage.NexusHp);
        TestShip.Run(0.1f);
        Assert.Equal((3, false, true), (stage.NexusHp, close.GameObject.Active, far.GameObject.Active));
        MGBufferLite.Set_CanDie(true);
    }
}
