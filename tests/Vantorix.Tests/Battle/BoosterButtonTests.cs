namespace Vantorix.Tests;

public class BoosterButtonTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Tapping_the_bomb_button_drops_the_bomb(bool docked)
    {
        BattleHud hud = TestBattle.Begin(3).Hud!;
        ScriptedInput finger = new();
        Input.Source = finger;
        SessionRunner.HasUnusedBomb = true;
        hud.RefreshBoosterButtons();
        hud.SetButtonsDocked(docked);
        hud.SlowDownAndShowBoosters();
        World.RunFrame();
        finger.Press(hud.BombButton!.GetTapPoint());
        World.RunFrame();
        World.RunFrame();
        finger.Release();
        World.RunFrame();
        Assert.False(SessionRunner.HasUnusedBomb);
    }
}
