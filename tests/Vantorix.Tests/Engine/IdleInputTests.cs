using System.Numerics;

namespace Vantorix.Tests;

public class IdleInputTests
{
    [Fact]
    public void Moving_a_captured_mouse_counts_as_input()
    {
        World.Reset();
        ScriptedInput hand = new();
        Input.Backend = hand;
        hand.Play();
        Assert.True(Input.IsIdle);
        hand.MoveCaptured(new Vector2(5, 0));
        hand.Play();
        Assert.False(Input.IsIdle);
    }
}
