/*
 * Checks where traps and falling bombs turn up in a battle: in certain levels and modes, in a wave
 * whose plan asks for them, and throughout one particular level. Each test begins a battle through
 * TestBattle and then looks at what exists in the scene or is in use in the pools. Where time has
 * to pass, Run advances it in whole seconds and the ship is kept from dying, so that the battle
 * lasts long enough.
 */
namespace Vantorix.Tests;

public class TrapTests : GameTest
{
    /// <summary>With a 100% chance to avoid traps, an item icon appears in place of each trap.</summary>
    [Theory]
    [InlineData("Campaign", 146, 31, false)]
    [InlineData("Campaign", 150, 31, true)]
    [InlineData("Campaign", 152, 31, false)]
    [InlineData("EventBattle", 10, 61, false)]
    [InlineData("EventBattle", 11, 61, true)]
    [InlineData("MiniBoss", 1, 51, true)]
    public void Traps_appear_only_in_the_last_levels_without_a_boss_and_in_some_other_modes(
        string scene,
        int level,
        int longestPause,
        bool expected
    )
    {
        BattleManager battle = TestBattle.Begin(level, scene);
        PlayerShip.Instance.CanDie = false;
        // A boss beaten early would end the battle.
        PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
        battle.Stats.TrapAvoidChance.AddBonus("test", 1, replace: true);
        bool isAvoided = false;
        // The scene is checked once a second and a hit is remembered, so an icon that is gone
        // again by the last second still counts.
        for (int second = 0; second < longestPause; second++)
        {
            Run(1);
            isAvoided |= GameObject.FindFirst<ExpertItemIcon>().Exists();
        }
        Assert.Equal(expected, isAvoided);
    }

    /// <summary>The traps stop when their wave ends.</summary>
    [Fact]
    public void Wave_sends_its_own_traps_until_it_ends()
    {
        TestBattle.Begin(20);
        PlayerShip.Instance.CanDie = false;
        LevelManager.Instance.Enabled = false;
        WaveTraps traps = new GameObject("Wave").Add<WaveTraps>();
        traps.Traps = WavePlan.Read("line5 trap=totems,webs,totems").Traps;
        traps.Begin();
        Assert.Equal(0, Pools.CountInUse("Traps/Totem"));
        Run(7);
        Assert.InRange(Pools.CountInUse("Traps/Totem"), 1, 3);
        traps.GameObject.Destroy();
        // Destroying the wave's object must also cancel traps that were only scheduled, so no mark
        // may be in use at any of the eight checks.
        for (int second = 0; second < 8; second++)
        {
            Run(1);
            Assert.Equal(0, Pools.CountInUse("Traps/Mark"));
        }
    }

    [Theory]
    [InlineData(143, false)]
    [InlineData(144, true)]
    public void Only_level_144_has_falling_bombs_throughout_the_battle(int level, bool expected)
    {
        TestBattle.Begin(level);
        Assert.Equal(expected, GameObject.FindFirst<BombEnemySpawner>().Exists());
    }
}
