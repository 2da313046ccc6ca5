/*
 * Plays a boss battle in its real scene, frame by frame, and checks that the win is recorded and
 * that its gold, with a bonus set during the fight, reaches the battle's earnings and the saved
 * data.
 */
namespace Vantorix.Tests;

public class BossFightTests : GameTest
{
    [Fact]
    public void Defeated_boss_earns_a_star_and_gold()
    {
        CurrentBattle.Level = 4;
        CurrentBattle.BossDifficulty = 1;
        Scenes.Load("BossCampaign");
        // The cap of 3600 frames makes a boss that is never beaten fail the assertions below
        // instead of looping forever.
        for (int frame = 0; frame < 60 * 60 && BossRecord.GetHighestWonDifficulty(1) == 0; frame++)
        {
            World.RunFrame();
            if (frame == 200)
                BattleManager.Instance.ExpertItems.GoldBonus = 40;
            if (frame % 120 == 0 && PlayerShip.HasInstance)
                PlayerShip.Instance.CanDie = false;
            if (frame % 240 == 239)
                BossController.AllBosses.ToList().ForEach(static boss => boss.KillCurrentPhaseParts(false));
        }
        Assert.Equal(1, BossRecord.GetHighestWonDifficulty(1));
        Assert.Equal(340, BattleEarnings.Gold);
        Assert.Equal(340, ProtectedData.Get(SaveKeys.Gold));
        Assert.True(BattleScreen.Instance!.VictoryPanel!.IsActive);
    }
}
