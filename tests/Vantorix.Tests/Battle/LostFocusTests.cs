namespace Vantorix.Tests;

public class LostFocusTests
{
    [Theory]
    [InlineData(0.1f)]
    [InlineData(1)]
    public void Losing_window_focus_pauses_the_battle_as_soon_as_it_can_be_paused(float whenAway)
    {
        TestBattle.Begin(3);
        Scenes.Load("Level");
        TestShip.Run(whenAway);
        World.SetPaused(true);
        TestShip.Run(2);
        Assert.True(UIPause.Instance.IsShowed);
        Assert.Equal(0, TimeScale.Current);
        World.SetPaused(false);
        UIPause.Instance.ClickResume();
        TestShip.Run(0.5f);
        Assert.Equal(1, TimeScale.Current);
    }
}
