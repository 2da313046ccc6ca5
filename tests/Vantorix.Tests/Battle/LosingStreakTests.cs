namespace Vantorix.Tests;

public class LosingStreakTests
{
    [Theory]
    [InlineData(5, 0, 1, true)]
    [InlineData(5, 2, 1, false)]
    [InlineData(5, 2, 2, true)]
    [InlineData(5, 1, 9, false)]
    [InlineData(6, 0, 2, false)]
    [InlineData(6, 0, 3, true)]
    [InlineData(180, 4, 32, false)]
    [InlineData(180, 4, 33, true)]
    public void After_enough_losses_in_a_row_an_early_kill_helps(int level, int wave, int losses, bool helps)
    {
        LevelDifficultController.Win();
        for (int i = 0; i < losses; i++)
            LevelDifficultController.Lose();
        int kill = LevelDifficultController.GetEnemyNumberToAddPowerOrSuper(level, wave, 17);
        Assert.Equal(helps, kill is >= 1 and < 15);
        LevelDifficultController.Win();
        Assert.Equal(-1, LevelDifficultController.GetEnemyNumberToAddPowerOrSuper(level, wave, 17));
    }
}
