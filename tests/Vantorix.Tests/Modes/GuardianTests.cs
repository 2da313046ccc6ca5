/*
 * Checks the mode in which the player defends a nexus: its health, the rewards of a level, the
 * limits of weapon power and a revival. The constructor prepares a player, starts the next
 * guardian level and loads the scene, so each test begins in a running battle. The tests then act
 * on the shared instances of the nexus, the ship and the level manager, and let time pass with Run
 * before they look at the results.
 */
namespace Vantorix.Tests;

public sealed class GuardianTests : GameTest
{
    /// <summary>
    /// xUnit creates a new object for each test, so this runs before every one. The level has to be
    /// started before its scene is loaded, and the wait covers all three objects that the tests
    /// use.
    /// </summary>
    public GuardianTests()
    {
        GameRandom.Seed(1);
        TypicalPlayers.SetUpPlayer(GuardianLevels.FirstCampaignLevel + 9);
        GuardianLevels.StartNextLevel();
        Scenes.Load("Guardian");
        RunUntil(static () => NexusHealth.Instance != null && PlayerShip.HasInstance && LevelManager.HasInstance);
    }

    /// <summary>
    /// The nexus destroys enemies that reach it, and loses a point each time. With the last point, the ship is lost,
    /// too.
    /// </summary>
    [Fact]
    public void Enemies_that_reach_the_nexus_damage_it()
    {
        NexusHealth stage = NexusHealth.Instance!;
        // An extra life could keep the ship alive when the last point is lost.
        ActiveBoosters.HasExtraLife = false;
        // The nexus has three points, so the hits leave 2, 1 and 0. The ship must still be alive
        // before each hit, including the last.
        for (int left = 2; left >= 0; left--)
        {
            Assert.False(PlayerShip.Instance.IsDead);
            Enemy enemy = TestBattle.AddEnemy(new Vector2(2.5f, -5.9f), 500);
            Run(0.1f);
            Assert.Equal((left, false), (stage.Health, enemy.GameObject.IsActive));
        }
        Assert.True(PlayerShip.Instance.IsDead || BattleManager.State != BattleState.Playing);
    }

    [Fact]
    public void Guardian_level_pays_its_stones_only_once_and_unlocks_the_next_one()
    {
        // Counts anew on each call, because the stock changes between the calls.
        int Stones() => StoneStock.GetCount(1);
        int before = Stones();
        // A defeat pays nothing and clears no level.
        GuardianLevels.GrantRewards(isWon: false, 3);
        Assert.Equal((0, before), (GuardianLevels.ClearedLevels, Stones()));
        GuardianLevels.GrantRewards(isWon: true, 7);
        int paid = Stones();
        // The same victory reported again must neither pay more stones nor count as a second
        // cleared level.
        GuardianLevels.GrantRewards(isWon: true, 7);
        Assert.True(paid > before);
        Assert.Equal((1, paid), (GuardianLevels.ClearedLevels, Stones()));
    }

    /// <summary>Some groups of enemies bring a power-up or another ship.</summary>
    [Fact]
    public void Power_up_keeps_power_above_the_maximum_but_changing_ships_limits_it()
    {
        PlayerController ship = PlayerController.Instance;
        int cap = WeaponPower.GetCap(2);
        LevelManager.Instance.WaveNumber = 2;
        // Repeats the waves until their power-ups lift the ship above both limits. The count of
        // rounds ends the loop if that never happens, and the assertion after it then fails.
        for (int wave = 0; wave <= WeaponPower.MaxLevel && ship.Power.Level <= Math.Max(cap, ship.Power.Cap); wave++)
            BattleMode.Guardian.StartAnnouncedWave(LevelManager.Instance);
        int power = ship.Power.Level;
        Assert.True(power > Math.Max(cap, ship.Power.Cap));
        // Above the limit, one more power-up must neither add power nor cut it down to the limit.
        // Only the change of ship below does that.
        ship.Power.Raise(1);
        Assert.Equal(power, ship.Power.Level);
        PlayerShip.Instance.ChangeShipAndLimitPower(2);
        Assert.Equal(cap, ship.Power.Level);
    }

    /// <summary>Otherwise, enemies that get through could do no more damage until the next wave.</summary>
    [Fact]
    public void Revived_player_gets_a_restored_nexus_and_enemies_close_to_it_are_destroyed()
    {
        NexusHealth nexus = NexusHealth.Instance!;
        int full = nexus.Health;
        // Removes the ship's protection, so that it can be lost together with the nexus.
        PlayerShip.Instance.Protection.Clear();
        nexus.TakeDamage(full);
        Run(2);
        Assert.Equal((0, true), (nexus.Health, PlayerShip.Instance.IsDead));
        // Both enemies have the same x and health, so only their height decides: the one at -3 is
        // near the nexus, the one at 4 is not.
        Enemy close = TestBattle.AddEnemy(new Vector2(2, -3), health: 500);
        Enemy far = TestBattle.AddEnemy(new Vector2(2, 4), health: 500);
        BattleManager.Instance.Revive();
        Run(0.1f);
        Assert.Equal((full, false, true), (nexus.Health, close.GameObject.IsActive, far.GameObject.IsActive));
    }
}
