/*
 * Sends presses of the back key to SceneBackKey in a running battle and checks which scene and
 * panels they lead to. A test brings the battle to a defeat or a victory, then alternates key
 * presses with Run, since the outcome is checked only after game time has passed.
 */
namespace Vantorix.Tests;

public class BattleBackKeyTests : GameTest
{
    static BattleScreen Screen => BattleScreen.Instance!;

    [Theory]
    [InlineData(0.2f)] // before the result shows its buttons
    [InlineData(2f)]
    public void Back_key_leads_home_from_the_defeat_screen(float after)
    {
        TestBattle.Begin();
        TestBattle.LoseShip();
        // The lost ship first brings up a revive offer. This press is spent on that offer and
        // opens the defeat panel, so a second press is needed to leave.
        SceneBackKey.Instance.HandleKey();
        Run(after);
        Assert.Equal((true, "Campaign"), (Screen.DefeatPanel!.IsActiveSelf, Scenes.ActiveName));
        SceneBackKey.Instance.HandleKey();
        Run(2);
        Assert.Equal("Home", Scenes.ActiveName);
    }

    /// <summary>
    /// Otherwise, the following battles would be tutorials as well, and the back key would stop working on all screens.
    /// </summary>
    [Fact]
    public void Back_key_ends_the_tutorial_battle_in_the_same_way_as_its_button()
    {
        GameContext.Instance.IsTutorial = true;
        BattleManager battle = TestBattle.Begin();
        battle.RecordWinAndShowResult();
        Run(2);
        SceneBackKey.Instance.HandleKey();
        Run(1);
        // Level 2 shows that the win was saved as well, not just the tutorial left.
        Assert.Equal(
            (false, "CampaignMap", 2),
            (GameContext.Instance.IsTutorial, Scenes.ActiveName, ProtectedData.Get(SaveKeys.CampaignLevel))
        );
    }

    [Fact]
    public void Back_key_closes_a_gift_popup_before_it_leads_home()
    {
        TestBattle.Begin();
        BattleManager.Instance.FinishWonBattle();
        Run(3);
        // Only 1.5 seconds run before the check, so it is the key that closes the popup and not
        // its own timer.
        Screen.FrozenGift!.ShowFor(10);
        Run(0.5f);
        SceneBackKey.Instance.HandleKey();
        Run(1);
        Assert.Equal((false, "Campaign"), (Screen.FrozenGift.IsActiveAndEnabled, Scenes.ActiveName));
        SceneBackKey.Instance.HandleKey();
        Run(1);
        Assert.Equal("Home", Scenes.ActiveName);
    }
}
