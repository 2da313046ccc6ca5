using System.Numerics;

namespace Vantorix.Tests;

public class SteeringTests
{
    readonly ScriptedInput hand = new();

    void Begin(bool goesToFinger)
    {
        TestBattle.Begin();
        ItemManager.isDrag = goesToFinger;
        Input.Backend = hand;
        TestShip.Run(1);
    }

    static Vector2 Ship => PlayerController.Instance.Transform.Position;

    /// <summary>However confused it is: away from the finger it would fly on to the edge, whatever the player does.</summary>
    [Theory]
    [InlineData(PlayerDebuff.NONE)]
    [InlineData(PlayerDebuff.Disoriented)]
    public void The_ship_goes_to_the_finger_when_the_player_wants_it_so(PlayerDebuff debuff)
    {
        Begin(true);
        PlayerController.Instance.ApplyDebuff(debuff, 3);
        hand.Press(new Vector2(500, 900));
        TestShip.Run(0.5f);
        Assert.Equal(Camera.Main.ToWorld(new Vector2(500, 900)), Ship);
    }

    /// <summary>It belongs to the ship until somebody asks the player something.</summary>
    [Fact]
    public void The_ship_follows_the_mouse_without_a_button()
    {
        Begin(false);
        Assert.True(Input.CatchesPointer);
        Vector2 before = Ship;
        hand.Slide(new Vector2(-120, 80));
        TestShip.Run(0.1f);
        Assert.True(Vector2.Distance(before + new Vector2(-1.2f, 0.8f), Ship) < 0.01f);
        UIPause.PauseActive();
        TestShip.Run(0.1f);
        Assert.False(Input.CatchesPointer);
    }

    /// <summary>A mouse that is the ship's own is nowhere, and in a pause it is somewhere again.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_held_button_does_in_a_pause_moves_no_ship_afterwards(bool isShipsOwn)
    {
        Vector2 inFlight = isShipsOwn ? new(-10000) : new(360, 900), inPause = new(500, 300);
        Begin(false);
        Vector2 before = Ship;
        hand.Press(inFlight);
        TestShip.Run(0.1f);
        UIPause.PauseActive();
        hand.Move(inPause);
        TestShip.Run(0.1f);
        UIPause.Instance.ClickResume();
        TestShip.Run(0.1f);
        Assert.Equal(before, Ship);
        hand.Move(isShipsOwn ? inFlight : inPause);
        TestShip.Run(0.1f);
        Assert.Equal(before, Ship);
    }

    /// <summary>Where it goes next, the player has to see.</summary>
    [Fact]
    public void Who_lets_go_in_a_pause_has_his_arrow_again_afterwards()
    {
        Begin(true);
        hand.Press(new(360, 900));
        TestShip.Run(0.1f);
        Assert.True(Input.HidesPointer);
        UIPause.PauseActive();
        TestShip.Run(0.1f);
        hand.Release();
        TestShip.Run(0.1f);
        UIPause.Instance.ClickResume();
        hand.Move(new(400, 700));
        TestShip.Run(0.1f);
        Assert.False(Input.HidesPointer);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_steers_without_a_finger_slows_time_by_a_click_or_a_key(bool byKey)
    {
        Begin(false);
        GameManager.Instance.timeFuel = 5;
        if (byKey)
            hand.Strike(Key.Space);
        else
            hand.Tap(new Vector2(360, 640));
        TestShip.Run(0.2f);
        Assert.True(GameManager.Instance.isSlowMotion);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Keys_steer_whatever_the_finger_does(bool goesToFinger)
    {
        Begin(goesToFinger);
        Vector2 before = Ship;
        hand.KeyDown(Key.Left);
        TestShip.Run(0.3f);
        Assert.True(Ship.X < before.X - 1);
    }
}
