namespace Vantorix.Tests;

public class GiftLinkTests
{
    /// <summary>The server answers while the player is choosing a battle.</summary>
    [Fact]
    public void Gift_from_a_link_is_shown_on_the_home_screen_after_a_battle_that_started_before_it()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(20);
        Scenes.Load("Home");
        TestShip.Run(3);
        UIRewardAll.instance.ClickSkipAnim();
        UIRewardAll.instance.ClickClaim();
        TestShip.Run(3);
        UIEventList.Instance.Show();
        MGRoutineHost.StartCor(GiftLink.ShowRewards(new RewardList().Show(TypeRewardAll.PIECE, 7)));
        TestShip.Run(1);
        GameManager.levelScene = 3;
        Scenes.Load("Level");
        TestShip.Run(3);
        Assert.Equal((true, false), (GameManager.hasInstance, UIRewardAll.instance.IsOpen));

        PopupManager.Instance.HideAllPopup();
        // This counts as the first visit of the session, on which no new feature is announced.
        ItemManager.countGoHome = 0;
        Scenes.Load("Home");
        TestShip.Run(5);
        Assert.Equal((true, TypeRewardAll.PIECE), (UIRewardAll.instance.IsOpen, UIRewardAll.instance.itemReward[0].Id));
    }
}
