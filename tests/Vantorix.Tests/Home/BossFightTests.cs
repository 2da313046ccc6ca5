namespace Vantorix.Tests;

public class BossFightTests
{
    [Fact]
    public void Defeated_boss_earns_a_star_and_gold()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        GameManager.levelScene = 4;
        GameManager.difficultLevelBoss = 1;
        Scenes.Load("BossCampaign");
        for (int frame = 0; frame < 60 * 60 && BossRecord.StarsOf(1) == 0; frame++)
        {
            World.Tick();
            if (frame == 200)
                GameManager.Instance.expertItemGoldBonus = 40;
            if (frame % 120 == 0 && Player.instanceExists)
                Player.Instance.canDie = false;
            if (frame % 240 == 239)
                MGBossController.instances.ToList().ForEach(static boss => boss.KillCurrentPhase(false));
        }
        Assert.Equal(1, BossRecord.StarsOf(1));
        Assert.Equal(340, GameManager.goldMake);
        Assert.Equal(340, DecodeData.Get(SaveKeys.GOLD));
        Assert.True(UIGameplay.instance!.dialogWin!.Active);
    }
}
