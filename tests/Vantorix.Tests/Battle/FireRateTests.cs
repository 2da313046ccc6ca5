namespace Vantorix.Tests;

public class FireRateTests : GameTest
{
    [Theory]
    [InlineData("ship 1", 1, 3, 7)]
    [InlineData("ship 5", 5, 3, 5)]
    [InlineData("ship 3, level 5", 3, 5, 7)]
    [InlineData("ship 3, level 15", 3, 15, 3)]
    [InlineData("ship 10, level 0", 10, 0, 27)]
    [InlineData("ship 3 in super mode", 3, 16, 3)]
    [InlineData("ship 6 in super mode, a hair slower", 6, 16, 4)]
    [InlineData("burned: half as fast", 1, 3, 13, 80)]
    public void Weapon_fires_after_the_expected_number_of_updates(
        string what,
        int ship,
        int level,
        int updates,
        float temperature = 50
    )
    {
        TestShip test = new(ship, level);
        if (level == WeaponPower.SuperLevel)
            test.Controller.SuperMode.Start(0);
        test.State.Temperature.Value = temperature;
        Assert.True(UpdatesToNextShot(test.Controller) <= updates, what);
        Assert.True(updates == UpdatesToNextShot(test.Controller), what);
    }

    static int UpdatesToNextShot(PlayerController controller)
    {
        for (int i = 1; i < 100; i++)
        {
            World.RunFrame();
            if (controller.Weapons.SecondsSinceShot == 0)
                return i;
        }
        return 0;
    }
}
