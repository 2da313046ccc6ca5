/*
 * Sends a battle to the background 0.1 s or 1 s after its scene loads, then checks that it pauses
 * at speed 0 and runs at speed 1 again after a resume.
 */
namespace Vantorix.Tests;

public class LostFocusTests : GameTest
{
    [Theory]
    [InlineData(0.1f)]
    [InlineData(1)]
    public void Losing_window_focus_pauses_the_battle_as_soon_as_it_can_be_paused(float whenAway)
    {
        TestBattle.Begin(3);
        Scenes.Load("Campaign");
        Run(whenAway);
        World.SetInBackground(true);
        Run(2);
        Assert.True(PausePopup.Instance.IsShown);
        Assert.Equal(0, GameSpeed.Current);
        World.SetInBackground(false);
        PausePopup.Instance.ClickResume();
        Run(0.5f);
        Assert.Equal(1, GameSpeed.Current);
    }
}
