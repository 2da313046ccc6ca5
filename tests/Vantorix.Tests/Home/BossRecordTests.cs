/*
 * Checks what a boss win pays and records, first by recording wins directly and then by playing a
 * whole battle whose result must arrive in the same record.
 */
namespace Vantorix.Tests;

public class BossRecordTests : GameTest
{
    [Fact]
    public void Each_difficulty_of_a_boss_pays_the_full_gold_only_once_and_starts_its_own_cooldown()
    {
        // The order matters: the first win at difficulty 1 pays 1000, its repetition 100, and the
        // first win at difficulty 2 pays 1250.
        Assert.Equal([1000, 100, 1250], new[] { 1, 1, 2 }.Select(difficulty => BossRecord.RecordWin(8, difficulty)));
        Assert.Equal(2, BossRecord.GetHighestWonDifficulty(8));
        Assert.Equal(0, BossRecord.GetHighestWonDifficulty(7));
        // The lower bound leaves a minute for the time that passes after the win is recorded.
        Assert.InRange(BossRecord.GetRemainingCooldown(8, 2).TotalMinutes, 29, 30);
        Assert.True(BossRecord.GetRemainingCooldown(8, 3) <= TimeSpan.Zero);
    }

    [Fact]
    public void Defeated_boss_earns_a_star_and_gold()
    {
        const int GoldOfFirstBoss = 300;
        const int Bonus = 40;
        CurrentBattle.Level = 4;
        CurrentBattle.BossDifficulty = 1;
        Scenes.Load("BossCampaign");
        for (int frame = 0; frame < 60 * 60 && BossRecord.GetHighestWonDifficulty(1) == 0; frame++)
        {
            World.RunFrame();
            // Frame 200 comes before the first forced kill at frame 239, so the bonus is in place
            // before the boss can lose a phase that way.
            if (frame == 200)
                BattleManager.Instance.ExpertItems.GoldBonus = Bonus;
            if (frame % 120 == 0 && PlayerShip.HasInstance)
                PlayerShip.Instance.CanDie = false;
            if (frame % 240 == 239)
                BossController.AllBosses.ToList().ForEach(static boss => boss.KillCurrentPhaseParts(false));
        }
        Assert.Equal(1, BossRecord.GetHighestWonDifficulty(1));
        Assert.Equal(
            (GoldOfFirstBoss + Bonus, GoldOfFirstBoss + Bonus),
            (BattleEarnings.Gold, ProtectedData.Get(SaveKeys.Gold))
        );
        Assert.True(BattleScreen.Instance!.VictoryPanel!.IsActive);
    }
}
