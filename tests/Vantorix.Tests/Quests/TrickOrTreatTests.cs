namespace Vantorix.Tests;

public class TrickOrTreatTests
{
    static TrickOrTreat Visit(int sweets)
    {
        TestBattle.Begin(12, "LevelEvent");
        Player.Instance.canDie = false;
        UIGameplay.instance!.UpdateTotalEventCoin(sweets);
        TrickOrTreat.Instance!.ShowTrickOrTreat();
        return TrickOrTreat.Instance;
    }

    static bool HasMouth => GameObject.FindFirst<HeroEnemyMouth>().IsAlive();

    [Fact]
    public void Who_has_won_the_whole_festival_flies_another_level_after_each_win()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        for (int level = 1; level <= EventProgress.Levels; level++)
        {
            Assert.Equal(level, EventProgress.Next);
            EventProgress.Pass(level);
        }
        List<int> again = [];
        for (int win = 0; win < 10; win++)
        {
            again.Add(EventProgress.Next);
            EventProgress.Pass(EventProgress.Next);
        }
        Assert.Equal(Enumerable.Range(11, 10), again.Order());
        Assert.Equal((EventProgress.Levels, 5), (EventProgress.Passed, EventMode.CoinsOf(again[0])));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Waves_and_sweets_count_for_who_is_lost_and_for_who_turns_back(bool turnsBack)
    {
        const int Level = 7, Passed = 3;
        GameManager battle = TestBattle.Begin(Level, "LevelEvent");
        LevelManager.Instance.countWave = Passed + 1;
        UIGameplay.instance!.UpdateTotalEventCoin(9);
        if (turnsBack)
            battle.Mode.Leave();
        else
            battle.ShowLose();
        Assert.Equal(Passed * EventMode.CoinsOf(Level) + 2, ItemManager.GetEventCoin());
    }

    [Fact]
    public void Who_pays_is_left_alone_and_who_waits_meets_a_mouth()
    {
        TrickOrTreat visitor = Visit(sweets: 1);
        Assert.True(visitor.trickOrTreat.Active);
        visitor.ClickTreat();
        Assert.Equal(0, UIGameplay.instance!.totalCandy);
        TestShip.Run(7);
        Assert.Equal((false, false), (visitor.trickOrTreat.Active, HasMouth));

        // The ship may have shot another one meanwhile.
        UIGameplay.instance.UpdateTotalEventCoin(-UIGameplay.instance.totalCandy);
        visitor.ShowTrickOrTreat();
        Assert.False(visitor.trickOrTreat.Active);

        UIGameplay.instance.UpdateTotalEventCoin(9);
        visitor.ShowTrickOrTreat();
        TestShip.Run(6);
        Assert.Equal((true, false, true), (UIGameplay.instance.totalCandy >= 9, visitor.trickOrTreat.Active, HasMouth));
    }
}
