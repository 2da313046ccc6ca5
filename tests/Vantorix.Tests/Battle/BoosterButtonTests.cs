/*
 * Checks that the bomb and shield can be used by touch and by keyboard, and that each input spends
 * only its own booster. Scripted input replaces the real source, and the outcome is read from the
 * static ActiveBoosters flags. After those flags are set directly, the HUD has to be refreshed
 * before any input is sent.
 */
namespace Vantorix.Tests;

public sealed class BoosterButtonTests : GameTest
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
        // The press lasts two frames and the release gets a frame of its own, so the game sees
        // both ends of the tap.
        void Tap(Button button)
        {
            finger.Press(button.GetTapPoint());
            RunFrames(2);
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

    [Fact]
    public void Key_of_a_booster_uses_that_one_and_no_other()
    {
        BattleManager battle = TestBattle.Begin(3);
        ScriptedInput keyboard = new();
        Input.Source = keyboard;
        bool[] choices = [false, true];
        foreach (bool hasBomb in choices)
        {
            foreach (bool hasShield in choices)
            {
                // With a bomb and no shield, Q leaves (false, false), E leaves (true, false), and
                // Space also leaves (true, false) but starts slow motion. Pressing the key of a
                // booster that is not owned must change nothing.
                Assert.Equal((false, hasShield, false), Press(Key.Q, hasBomb, hasShield));
                Assert.Equal((hasBomb, false, false), Press(Key.E, hasBomb, hasShield));
                Assert.Equal((hasBomb, hasShield, true), Press(Key.Space, hasBomb, hasShield));
            }
        }

        // Returns which boosters are left, and whether time is slowed down.
        (bool HasBomb, bool HasShield, bool IsSlow) Press(Key key, bool hasBomb, bool hasShield)
        {
            ActiveBoosters.HasBomb = hasBomb;
            ActiveBoosters.HasShield = hasShield;
            battle.Hud!.RefreshBoosterButtons();
            // All twelve presses share one battle, so slow motion is ended and refuelled each
            // time. Otherwise a press of Space would affect the result of the next key.
            battle.SlowMotion.End();
            battle.SlowMotion.FuelSeconds = SlowMotion.BoosterFuelSeconds;
            keyboard.PressKey(key);
            keyboard.RunSteps();
            return (ActiveBoosters.HasBomb, ActiveBoosters.HasShield, battle.SlowMotion.IsActive);
        }
    }
}
