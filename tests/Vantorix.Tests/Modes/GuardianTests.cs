namespace Vantorix.Tests;

public sealed class GuardianTests : IDisposable
{
    public void Dispose() => World.Reset();

    static void Begin(int level)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rng.Seed(level);
        TypicalPlayers.Become(GuardianManager.FirstLevel + 5 + 4 * level);
        MGEncryptedData.SetInt("GuardianLevel", level - 1);
        GuardianManager.FlyNext();
        Scenes.Load("Guardian");
        for (int frame = 0; frame < 600 && !(GuardianStageManager.Instance != null && Player.instanceExists && LevelManager.instanceExists); frame++)
            World.Tick();
    }

    /// <summary>What gets through is burnt and costs a point; the last one costs the ship.</summary>
    [Fact]
    public void Enemies_that_reach_the_nexus_wear_it_down()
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
    public void A_level_pays_its_stones_once_and_opens_the_next()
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

    /// <summary>Some squads send a power-up or a ship along.</summary>
    [Fact]
    public void A_pickup_takes_no_power_that_the_waves_have_brought()
    {
        Begin(1);
        PlayerController ship = PlayerController.Instance;
        int cap = PlayerController.CapOf(2);
        LevelManager.Instance.waveIndex = 1;
        while (ship.levelBull <= Math.Max(cap, ship.maxLevelBull))
            BattleMode.Guardian.Announced(LevelManager.Instance);
        int power = ship.levelBull;
        ship.LevelBullUp(1);
        Assert.Equal(power, ship.levelBull);
        Player.Instance.Board(1);
        Assert.Equal(cap, ship.levelBull);
    }

    /// <summary>Otherwise nothing could be lost any more until the next wave.</summary>
    [Fact]
    public void Who_flies_on_guards_a_mended_nexus()
    {
        Begin(1);
        MGBufferLite.Set_CanDie(false);
        GuardianStageManager stage = GuardianStageManager.Instance!;
        Enemy close = Pools.Spawn<Enemy>("EnemyNew", new Vector2(2, -3)), far = Pools.Spawn<Enemy>("EnemyNew", new Vector2(2, 4));
        stage.NexusTakeDamage(3);
        Assert.Equal(0, stage.NexusHp);
        TestShip.Run(0.1f);
        Assert.Equal((3, false, true), (stage.NexusHp, close.GameObject.Active, far.GameObject.Active));
        MGBufferLite.Set_CanDie(true);
    }
}
