/*
 * Checks that movement sent through MoveCaptured ends Input.IsIdle, after a run without any input
 * has shown the idle state.
 */
using System.Numerics;

namespace Vantorix.Tests;

public class IdleInputTests : GameTest
{
    [Fact]
    public void Moving_a_captured_mouse_counts_as_input()
    {
        ScriptedInput hand = new();
        Input.Source = hand;
        hand.RunSteps();
        Assert.True(Input.IsIdle);
        hand.MoveCaptured(new Vector2(5, 0));
        hand.RunSteps();
        Assert.False(Input.IsIdle);
    }
}
