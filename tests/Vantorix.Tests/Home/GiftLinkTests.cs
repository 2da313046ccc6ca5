namespace Vantorix.Tests;

public class GiftLinkTests : GameTest
{
    /// <summary>The server answers while the player is choosing a battle.</summary>
    [Fact]
    public void Gift_from_a_link_is_shown_on_the_home_screen_after_a_battle_that_started_before_it()
    {
        TypicalPlayers.SetUpPlayer(20);
        Scenes.Load("Home");
        Run(3);
        RewardPopup.Instance.ClickSkipReveal();
        RewardPopup.Instance.ClickClaim();
        Run(3);
        EventListPopup.Instance.Show();
        RoutineHost.Run(GiftLink.ShowRewards(new RewardList().AddGranted(RewardType.ShipPiece, 7)));
        Run(1);
        CurrentBattle.Level = 3;
        Scenes.Load("Campaign");
        Run(3);
        Assert.Equal((true, false), (BattleManager.HasInstance, RewardPopup.Instance.IsOpen));

        PopupManager.Instance.HideAllPopups();
        // This counts as the first visit of the session, on which no new feature is announced.
        SessionNotices.HomeVisitCount = 0;
        Scenes.Load("Home");
        Run(5);
        Assert.Equal(
            (true, RewardType.ShipPiece),
            (RewardPopup.Instance.IsOpen, RewardPopup.Instance.ListCards[0].Reward)
        );
    }
}
