/*
 * Plays the festival event through its battle mode, its progress store and the visitor who demands
 * sweets. Progress is driven directly through EventProgress, while the battle tests start a level
 * with TestBattle.Begin and then read the resulting coins or enemies. Visit prepares a battle with
 * a given number of sweets and an open demand, so the caller only has to pay or to let time pass.
 */
namespace Vantorix.Tests;

public class FestivalTests : GameTest
{
    static TrickOrTreat Visit(int sweets)
    {
        // A battle has to exist first, because TrickOrTreat.Instance is taken from it. The ship is
        // made immortal so that it cannot die while a test lets time run.
        TestBattle.Begin(12, "EventBattle");
        PlayerShip.Instance.CanDie = false;
        TrickOrTreat.Instance!.AddSweets(sweets);
        TrickOrTreat.Instance!.DemandSweets();
        return TrickOrTreat.Instance;
    }

    static bool HasMouth => GameObject.FindFirst<MouthEnemy>().Exists();

    [Fact]
    public void After_all_festival_levels_are_won_each_further_win_leads_to_another_of_the_later_ones()
    {
        for (int level = 1; level <= EventProgress.LevelCount; level++)
        {
            Assert.Equal(level, EventProgress.NextLevel);
            EventProgress.CompleteLevel(level);
        }
        List<int> again = [];
        for (int win = 0; win < 10; win++)
        {
            again.Add(EventProgress.NextLevel);
            EventProgress.CompleteLevel(EventProgress.NextLevel);
        }
        // The ten further wins bring levels 11 to 20 once each. Sorting leaves their order open,
        // and the count of completed levels stays at its maximum.
        Assert.Equal(Enumerable.Range(11, 10), again.Order());
        Assert.Equal(EventProgress.LevelCount, EventProgress.CompletedLevels);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Passed_waves_and_collected_sweets_count_after_a_defeat_and_after_leaving(bool turnsBack)
    {
        const int Level = 7;
        const int Passed = 3;
        BattleManager battle = TestBattle.Begin(Level, "EventBattle");
        // The wave in progress does not count, so wave 4 means 3 passed waves. The 9 sweets add
        // the last 2 coins.
        LevelManager.Instance.WaveNumber = Passed + 1;
        TrickOrTreat.Instance!.AddSweets(9);
        if (turnsBack)
            battle.Mode.LeaveBattle();
        else
            battle.RecordLossAndShowResult();
        Assert.Equal(Passed * EventMode.GetCoinsPerWave(Level) + 2, EventCounters.GetCoins());
    }

    [Fact]
    public void Trick_or_treat_ends_quietly_if_the_player_pays_and_brings_an_enemy_if_not()
    {
        TrickOrTreat visitor = Visit(sweets: 1);
        Assert.True(visitor.DemandPanel.IsActive);
        visitor.GiveSweets();
        Assert.Equal(0, TrickOrTreat.Instance!.CollectedSweets);
        Run(7);
        Assert.Equal((false, false), (visitor.DemandPanel.IsActive, HasMouth));

        // The ship may have earned more sweets in the meantime, so remove them.
        TrickOrTreat.Instance.AddSweets(-TrickOrTreat.Instance.CollectedSweets);
        // With no sweets to give, the demand does not even open its panel.
        visitor.DemandSweets();
        Assert.False(visitor.DemandPanel.IsActive);

        TrickOrTreat.Instance.AddSweets(9);
        visitor.DemandSweets();
        Run(6);
        Assert.Equal(
            (true, false, true),
            (TrickOrTreat.Instance.CollectedSweets >= 9, visitor.DemandPanel.IsActive, HasMouth)
        );
    }
}
