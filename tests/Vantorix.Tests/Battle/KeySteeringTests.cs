/*
 * Steers the ship with a scripted key through real frames and checks that it moves while the key
 * is held and comes to rest soon after its release.
 */
namespace Vantorix.Tests;

public class KeySteeringTests : GameTest
{
    [Fact]
    public void Ship_stops_when_the_steering_key_is_released()
    {
        TestShip ship = new();
        ScriptedInput hand = new();
        Input.Source = hand;
        hand.HoldKey(Key.Right);
        Steer(20);
        float moved = ship.Controller.Transform.Position.X;
        hand.ReleaseKey(Key.Right);
        Steer(3);
        float stopped = ship.Controller.Transform.Position.X;
        Steer(20);
        Assert.True(moved > 1 && stopped - moved < 0.16f, $"{moved} {stopped}");
        // Compared exactly: after the three updates allowed for stopping, not even a slight drift
        // is accepted.
        Assert.Equal(stopped, ship.Controller.Transform.Position.X);
        // The input source is static and would otherwise reach into later tests.
        Input.Source = null;

        void Steer(int updates)
        {
            for (int i = 0; i < updates; i++)
            {
                World.RunFrame();
                // Set again before each update, so that steering runs in this phase whatever the
                // frame has done to it.
                BattleManager.Instance.FlightPhase = FlightPhase.InPlay;
                ship.Controller.Steering.Update();
            }
        }
    }
}
