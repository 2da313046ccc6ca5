/*
 * Checks when the rating dialog appears after a won battle, and that neither the back key nor a
 * click gets past it to the result screen. The tests win a battle through BattleManager and let
 * time pass with Run, because opening, closing and changing scenes take several frames. Whether to
 * ask again depends on saved data, which the tests reset to imitate another day.
 */
namespace Vantorix.Tests;

public class RatingDialogTests : GameTest
{
    static BattleScreen Screen => BattleScreen.Instance!;

    [Fact]
    public void Back_key_closes_the_rating_dialog_without_leaving_the_result()
    {
        TestBattle.Begin();
        BattleManager.Instance.FinishWonBattle();
        Run(2);
        int answers = 0;
        RateGamePopup.Instance.Show(() => answers++);
        Run(0.5f);
        SceneBackKey.Instance.HandleKey();
        Run(0.1f);
        // The second press comes 0.1 seconds after the first. It must neither answer again nor
        // leave the result, so one answer and the same scene are expected a second later.
        SceneBackKey.Instance.HandleKey();
        Run(1);
        Assert.Equal((1, "Campaign"), (answers, Scenes.ActiveName));
    }

    /// <summary>
    /// The next scene is already loading by then. A loadout or gift popup opened by another click would stay on top of
    /// it.
    /// </summary>
    [Fact]
    public void Result_buttons_cannot_be_clicked_while_the_rating_dialog_closes()
    {
        TestBattle.Begin(4);
        BattleManager.Instance.FinishWonBattle();
        Run(4);
        LastBattle.IsFirstLevelWin = true;
        Screen.ResultButtons.NextLevel!.Click();
        Run(0.5f);
        Assert.True(RateGamePopup.HasInstance);
        RateGamePopup.Instance.ClickClose();
        // Short enough to look at the buttons while the dialog is still closing.
        Run(0.05f);
        Assert.DoesNotContain(
            GameObject.FindAll<Button>(),
            static button => button.Transform.IsPartOf(Screen.Transform) && button.CanBeClicked(0)
        );
        Run(1);
        Assert.Equal(("CampaignMap", true), (Scenes.ActiveName, PopupManager.IsScreenFree));
        Assert.False(RateGamePopup.ShouldAsk(4));

        // On another day, the dialog appears again, but not after a rating.
        SaveData.SetInt("RateGameDay", 0);
        Assert.True(RateGamePopup.ShouldAsk(4));
        RateGamePopup.Instance.Show(null);
        RateGamePopup.Instance.ClickStar(5);
        SaveData.SetInt("RateGameDay", 0);
        Assert.False(RateGamePopup.ShouldAsk(4));
    }

    [Theory]
    [InlineData("Campaign", true)]
    [InlineData("EventBattle", false)]
    public void Only_the_first_win_of_a_campaign_level_leads_to_the_rating_dialog(string scene, bool asks)
    {
        BattleManager battle = TestBattle.Begin(4, scene);
        // The saved progress equals the level being won, which makes this a first win. The event
        // battle has the same numbers and still must not ask.
        ProtectedData.Set(SaveKeys.CampaignLevel, 4);
        battle.FinishWonBattle();
        Assert.Equal(asks, RateGamePopup.ShouldAsk(4));
    }
}
