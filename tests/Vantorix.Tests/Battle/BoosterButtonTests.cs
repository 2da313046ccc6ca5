namespace Vantorix.Tests;

public class BoosterButtonTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Tapping_the_button_of_a_bomb_or_shield_uses_it_up(bool docked)
    {
        BattleHud hud = TestBattle.Begin(3).Hud!;
        ScriptedInput finger = new();
        Input.Source = finger;
        ActiveBoosters.HasBomb = ActiveBoosters.HasShield = true;
        hud.RefreshBoosterButtons();
        hud.SetButtonsDocked(docked);
        hud.SlowDownAndShowBoosters();
        World.RunFrame();
        void Tap(Button button)
        {
            finger.Press(button.GetTapPoint());
            World.RunFrame();
            World.RunFrame();
            finger.Release();
            World.RunFrame();
        }
        Tap(hud.BombButton!);
        Assert.Equal((false, true), (ActiveBoosters.HasBomb, ActiveBoosters.HasShield));
        hud.SlowDownAndShowBoosters();
        World.RunFrame();
        Tap(hud.ShieldButton!);
        Assert.False(ActiveBoosters.HasShield);
    }
}
