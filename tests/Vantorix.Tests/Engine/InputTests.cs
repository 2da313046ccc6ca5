/*
 * Checks that Input follows its current source: captured mouse movement ends the idle state, and a
 * new source clears held keys.
 */
namespace Vantorix.Tests;

public class InputTests : GameTest
{
    readonly ScriptedInput hand = new();

    public InputTests() => Input.Source = hand;

    [Fact]
    public void Moving_a_captured_mouse_counts_as_input()
    {
        hand.RunSteps();
        Assert.True(Input.IsIdle);
        hand.MoveCaptured(new Vector2(5, 0));
        hand.RunSteps();
        Assert.False(Input.IsIdle);
    }

    /// <summary>For example, a script takes over from the window.</summary>
    [Fact]
    public void Key_that_was_held_does_not_stay_held_when_another_source_takes_over_the_input()
    {
        hand.HoldKey(Key.W);
        hand.RunSteps();
        Assert.True(Input.IsKeyHeld(Key.W));
        // The old source never releases W, so the key can only be cleared by the change itself,
        // within one frame.
        Input.Source = new ScriptedInput();
        World.RunFrame();
        Assert.False(Input.IsKeyHeld(Key.W));
    }
}
