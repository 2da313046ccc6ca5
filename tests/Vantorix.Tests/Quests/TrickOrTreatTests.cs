/*
 * Covers the festival levels: which level comes next, what a lost or abandoned battle pays, and
 * how the visitor who asks for sweets behaves. Sweets are counted on the battle screen, and the
 * coins that remain after a battle are read from the item manager. The visitor tests start from a
 * running battle, then let time pass to see whether an enemy comes.
 */
namespace Vantorix.Tests;

public class TrickOrTreatTests
{
    /// <summary>
    /// The ship is made immortal, because the battle goes on for several seconds while the visitor
    /// leaves or turns into an enemy. The sweets are added before the visitor appears, since
    /// without them it does not show up.
    /// </summary>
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
    public void After_all_festival_levels_are_won_each_further_win_leads_to_another_of_the_later_ones()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        for (int level = 1; level <= EventProgress.Levels; level++)
        {
            Assert.Equal(level, EventProgress.Next);
            EventProgress.CompleteLevel(level);
        }
        List<int> again = [];
        for (int win = 0; win < 10; win++)
        {
            // Reading the next level twice is fine, as it only changes when a level is completed.
            // The ten wins lead to each of the levels 11 to 20 once, in an order that the test
            // leaves open.
            again.Add(EventProgress.Next);
            EventProgress.CompleteLevel(EventProgress.Next);
        }
        Assert.Equal(Enumerable.Range(11, 10), again.Order());
        Assert.Equal((EventProgress.Levels, 5), (EventProgress.CompletedLevels, EventMode.CoinsOf(again[0])));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Passed_waves_and_collected_sweets_count_after_a_defeat_and_after_leaving(bool turnsBack)
    {
        const int Level = 7;
        const int Passed = 3;
        GameManager battle = TestBattle.Begin(Level, "LevelEvent");
        LevelManager.Instance.countWave = Passed + 1;
        UIGameplay.instance!.UpdateTotalEventCoin(9);
        if (turnsBack)
            battle.Mode.Leave();
        else
            battle.ShowLose();
        // The battle is in wave 4, so three waves are passed. The nine sweets add 2 coins to what
        // these waves pay.
        Assert.Equal(Passed * EventMode.CoinsOf(Level) + 2, ItemManager.GetEventCoin());
    }

    [Fact]
    public void Trick_or_treat_ends_quietly_if_the_player_pays_and_brings_an_enemy_if_not()
    {
        TrickOrTreat visitor = Visit(sweets: 1);
        Assert.True(visitor.trickOrTreat.Active);
        visitor.ClickTreat();
        Assert.Equal(0, UIGameplay.instance!.totalCandy);
        TestShip.Run(7);
        Assert.Equal((false, false), (visitor.trickOrTreat.Active, HasMouth));

        // The ship may have earned more sweets in the meantime, so remove them.
        UIGameplay.instance.UpdateTotalEventCoin(-UIGameplay.instance.totalCandy);
        visitor.ShowTrickOrTreat();
        Assert.False(visitor.trickOrTreat.Active);

        UIGameplay.instance.UpdateTotalEventCoin(9);
        visitor.ShowTrickOrTreat();
        TestShip.Run(6);
        Assert.Equal((true, false, true), (UIGameplay.instance.totalCandy >= 9, visitor.trickOrTreat.Active, HasMouth));
    }
}
