namespace Vantorix.Tests;

public class BoosterButtonTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Tapping_the_bomb_button_drops_the_bomb(bool docked)
    {
        MGCanvasHUD hud = TestBattle.Begin(3).hud!;
        ScriptedInput finger = new();
        Input.Backend = finger;
        ItemManager.activeBoom = true;
        hud.UpdateBoosters();
        hud.SetItemButtonAnchor(docked);
        hud.ShowBoosters(true);
        World.Tick();
        finger.Press(hud.buttonBomb!.TapPoint());
        World.Tick();
        World.Tick();
        finger.Release();
        World.Tick();
        Assert.False(ItemManager.activeBoom);
    }
}
