/*
 * Measures the time between two shots in simulated frames and compares it with the weapon's own
 * interval, for every ship at the lowest and highest power, in super mode, and at two
 * temperatures.
 */
namespace Vantorix.Tests;

public class FireRateTests : GameTest
{
    [Theory]
    [InlineData(0, false)]
    [InlineData(WeaponPower.MaxLevel, false)]
    [InlineData(WeaponPower.MaxLevel, true)]
    public void Every_ship_fires_in_the_first_frame_in_which_its_weapon_is_ready(int power, bool isSuper) =>
        Assert.All(
            Enumerable.Range(1, GameNumbers.ShipCount),
            ship =>
            {
                PlayerController controller = new TestShip(ship, power).Controller;
                if (isSuper)
                    controller.SuperMode.Start(0);
                float interval = controller.Weapons.Current.ShotInterval;
                // Shots can only fall on a frame, so the measured time may exceed the interval by
                // up to one frame.
                Assert.InRange(MeasureInterval(controller), interval - 0.001f, interval + Time.FrameSeconds);
            }
        );

    [Fact]
    public void Overheated_ship_fires_half_as_often()
    {
        static float Measure(float temperature)
        {
            TestShip ship = new(10);
            ship.State.Temperature.Value = temperature;
            return MeasureInterval(ship.Controller);
        }
        // Divides two measured intervals, so the hot ship must take twice as long between shots.
        Assert.Equal(2, Measure(80) / Measure(50), 0.1f);
    }

    /// <summary>Returns the seconds between two shots.</summary>
    static float MeasureInterval(PlayerController controller)
    {
        RunUntil(() => controller.Weapons.SecondsSinceShot == 0);
        double shot = Time.Now;
        // Moves past the first shot. Otherwise the next wait would end at once on that same shot
        // and measure 0.
        World.RunFrame();
        RunUntil(() => controller.Weapons.SecondsSinceShot == 0);
        return (float)(Time.Now - shot);
    }
}
