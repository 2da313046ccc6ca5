namespace Vantorix.Tests;

public class TrapTests
{
    const int LongestPause = 31;

    /// <summary>Whoever avoids every trap sees the sign of his item in place of each.</summary>
    [Theory]
    [InlineData(146, false)]
    [InlineData(150, true)]
    [InlineData(152, false)]
    public void Traps_come_in_the_last_levels_but_not_beside_their_bosses(int level, bool expected)
    {
        GameManager battle = TestBattle.Begin(level);
        Player.Instance.canDie = false;
        battle.mod_TrapAvoidChance.AddMod("test", 1, replace: true);
        bool isAvoided = false;
        for (int second = 0; second < LongestPause; second++)
        {
            TestShip.Run(1);
            isAvoided |= GameObject.FindFirst<ExpertSign>().IsAlive();
        }
        Assert.Equal(expected, isAvoided);
    }
}
