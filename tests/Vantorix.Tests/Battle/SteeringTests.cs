/*
 * Drives the ship with scripted mouse, finger and key input and checks where it ends up. Each test
 * calls Begin, which starts a battle, selects the pointer mode and replaces the input source, then
 * changes the scripted input and runs frames, because input only takes effect while frames run. In
 * one mode the ship flies to the pointer; in the other it moves by as much as the pointer does.
 * Keys work in both.
 */
using System.Numerics;

namespace Vantorix.Tests;

public class SteeringTests : GameTest
{
    readonly ScriptedInput hand = new();

    /// <summary>
    /// The input source is replaced only after the battle has started. The extra second lets the
    /// ship settle, so that a position read afterwards changes only through steering.
    /// </summary>
    void Begin(bool goesToFinger)
    {
        TestBattle.Begin();
        GameSettings.ShouldMoveToPointer = goesToFinger;
        Input.Source = hand;
        Run(1);
    }

    /// <summary>
    /// Reads the position anew at each use, so tests store it in a local before they move the ship.
    /// </summary>
    static Vector2 Ship => PlayerController.Instance.Transform.Position;

    /// <summary>
    /// Even while disoriented. Reversed steering would drive the ship to the edge, whatever the player does.
    /// </summary>
    [Theory]
    [InlineData(PlayerDebuff.None)]
    [InlineData(PlayerDebuff.Disoriented)]
    public void Ship_moves_to_the_pointer_if_the_player_has_selected_this_control_mode(PlayerDebuff debuff)
    {
        Begin(true);
        // The debuff lasts 3 seconds and the flight half a second, so it is still active when the
        // position is checked.
        PlayerController.Instance.Debuffs.Apply(debuff, 3);
        hand.Press(new Vector2(500, 900));
        Run(0.5f);
        Assert.Equal(Camera.Main.ToWorld(new Vector2(500, 900)), Ship);
    }

    [Theory]
    [InlineData(Key.Left)]
    [InlineData(Key.Right)]
    [InlineData(Key.Up)]
    [InlineData(Key.Down)]
    public void Ship_stays_on_the_screen_however_long_a_key_is_held(Key key)
    {
        Begin(false);
        hand.HoldKey(key);
        Run(5);
        Vector2 edge = Camera.Main.ToView(Ship);
        Assert.InRange(edge.X, 0, 720);
        Assert.InRange(edge.Y, 0, 1280);
        // A ship that does not move at all would pass the range checks above. It also has to come
        // within 100 pixels of a side or 200 of the top or bottom.
        Assert.True(edge.X is < 100 or > 620 || edge.Y is < 200 or > 1080, $"The ship only reaches {edge}");
    }

    /// <summary>The battle captures the pointer until a dialog needs it.</summary>
    [Fact]
    public void Ship_follows_the_mouse_without_a_pressed_button()
    {
        Begin(false);
        Assert.True(Input.CapturesPointer);
        Vector2 before = Ship;
        hand.MoveCaptured(new Vector2(-120, 80));
        Run(0.1f);
        // 100 pixels of mouse movement are one world unit, so (-120, 80) moves the ship by (-1.2,
        // 0.8).
        Assert.True(Vector2.Distance(before + new Vector2(-1.2f, 0.8f), Ship) < 0.01f);
        PausePopup.PauseBattle();
        Run(0.1f);
        Assert.False(Input.CapturesPointer);
    }

    /// <summary>A captured mouse reports a position far outside the window, but a real one during a pause.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Moving_the_pointer_with_a_held_button_during_a_pause_does_not_move_the_ship(bool isShipsOwn)
    {
        // The first value stands for a captured mouse with both coordinates at -10000, the second
        // for an ordinary position on the screen.
        Vector2 inFlight = isShipsOwn ? new(-10000) : new(360, 900);
        Vector2 inPause = new(500, 300);
        Begin(false);
        Vector2 before = Ship;
        hand.Press(inFlight);
        Run(0.1f);
        PausePopup.PauseBattle();
        hand.Move(inPause);
        Run(0.1f);
        PausePopup.Instance.ClickResume();
        Run(0.1f);
        Assert.Equal(before, Ship);
        // A captured mouse jumps back from the real position to the far one, over 10000 pixels.
        // Neither this jump nor the movement made during the pause may count as steering.
        hand.Move(isShipsOwn ? inFlight : inPause);
        Run(0.1f);
        Assert.Equal(before, Ship);
    }

    /// <summary>The player has to see where the pointer goes next.</summary>
    [Fact]
    public void Pointer_is_visible_again_after_the_button_was_released_during_a_pause()
    {
        Begin(true);
        hand.Press(new(360, 900));
        Run(0.1f);
        Assert.True(Input.HidesPointer);
        PausePopup.PauseBattle();
        Run(0.1f);
        // The release happens while the battle is paused, so the pointer must not stay hidden as
        // if the button were still held.
        hand.Release();
        Run(0.1f);
        PausePopup.Instance.ClickResume();
        hand.Move(new(400, 700));
        Run(0.1f);
        Assert.False(Input.HidesPointer);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Click_or_space_key_starts_slow_motion_when_steering_without_a_pressed_button(bool byKey)
    {
        Begin(false);
        // Slow motion needs fuel to start.
        BattleManager.Instance.SlowMotion.FuelSeconds = 5;
        if (byKey)
            hand.PressKey(Key.Space);
        else
            hand.Click(new Vector2(360, 640));
        Run(0.2f);
        Assert.True(BattleManager.Instance.SlowMotion.IsActive);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Steering_keys_work_in_both_pointer_control_modes(bool goesToFinger)
    {
        Begin(goesToFinger);
        Vector2 before = Ship;
        hand.HoldKey(Key.Left);
        Run(0.3f);
        Assert.True(Ship.X < before.X - 1);
    }

    [Fact]
    public void Ship_stops_when_the_steering_key_is_released()
    {
        Begin(false);
        hand.HoldKey(Key.Right);
        Run(0.3f);
        float moved = Ship.X;
        hand.ReleaseKey(Key.Right);
        // The ship may take three frames to stop and drift less than 0.16 units meanwhile. After
        // that, its position must not change at all.
        RunFrames(3);
        float stopped = Ship.X;
        Run(0.3f);
        Assert.True(moved > 1 && stopped - moved < 0.16f, $"{moved} {stopped}");
        Assert.Equal(stopped, Ship.X);
    }
}
