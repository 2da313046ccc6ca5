namespace Vantorix.Tests;

public class GiftLinkTests
{
    /// <summary>The server answers while he chooses what to fly.</summary>
    [Fact]
    public void Who_flies_off_before_his_gift_is_told_reads_of_it_at_home_again()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        TypicalPlayers.Become(20);
        Scenes.Load("Home");
        TestShip.Run(3);
        UIRewardAll.instance.ClickSkipAnim();
        UIRewardAll.instance.ClickClaim();
        TestShip.Run(3);
        UIEventList.Instance.Show();
        MGRoutineHost.StartCor(GiftLink.Tell(new RewardList().Show(TypeRewardAll.PIECE, 7)));
        TestShip.Run(1);
        GameManager.levelScene = 3;
        Scenes.Load("Level");
        TestShip.Run(3);
        Assert.Equal((true, false), (GameManager.hasInstance, UIRewardAll.instance.IsOpen));

        PopupManager.Instance.HideAllPopup();
        // Nothing new is introduced to him.
        ItemManager.countGoHome = 0;
        Scenes.Load("Home");
        TestShip.Run(5);
        Assert.Equal((true, TypeRewardAll.PIECE), (UIRewardAll.instance.IsOpen, UIRewardAll.instance.itemReward[0].Id));
    }
}
