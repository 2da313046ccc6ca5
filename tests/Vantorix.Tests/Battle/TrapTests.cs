namespace Vantorix.Tests;

public class TrapTests
{
    /// <summary>Whoever avoids every trap sees the sign of his item in place of each.</summary>
    [Theory]
    [InlineData("Level", 146, 31, false)]
    [InlineData("Level", 150, 31, true)]
    [InlineData("Level", 152, 31, false)]
    [InlineData("LevelEvent", 10, 61, false)]
    [InlineData("LevelEvent", 11, 61, true)]
    [InlineData("MiniBossMode", 1, 51, true)]
    public void Traps_come_in_the_last_levels_but_not_beside_their_bosses_and_in_other_modes(string scene, int level, int longestPause, bool expected)
    {
        GameManager battle = TestBattle.Begin(level, scene);
        Player.Instance.canDie = false;
        // A boss beaten early would end the battle.
        PlayerController.Instance.shootBanned = true;
        battle.mod_TrapAvoidChance.AddMod("test", 1, replace: true);
        bool isAvoided = false;
        for (int second = 0; second < longestPause; second++)
        {
            TestShip.Run(1);
            isAvoided |= GameObject.FindFirst<ExpertSign>().IsAlive();
        }
        Assert.Equal(expected, isAvoided);
    }

    /// <summary>They end with their wave.</summary>
    [Fact]
    public void A_wave_brings_traps_of_its_own()
    {
        TestBattle.Begin(20);
        (Player.Instance.canDie, LevelManager.Instance.Enabled) = (false, false);
        WaveTraps traps = new GameObject("Wave").Add<WaveTraps>();
        traps.traps = WavePlan.Read("line5 trap=totems,webs,totems").Traps;
        traps.Begin();
        Assert.Equal(0, Pools.Live("Traps/Totem"));
        TestShip.Run(7);
        Assert.InRange(Pools.Live("Traps/Totem"), 1, 3);
        traps.GameObject.Destroy();
        for (int second = 0; second < 8; second++)
        {
            TestShip.Run(1);
            Assert.Equal(0, Pools.Live("Traps/Mark"));
        }
    }

    [Theory]
    [InlineData(143, false)]
    [InlineData(144, true)]
    public void One_campaign_level_has_bombs_falling_from_beginning_to_end(int level, bool expected)
    {
        TestBattle.Begin(level);
        Assert.Equal(expected, GameObject.FindFirst<SpawnEnemyBomb>().IsAlive());
    }
}
