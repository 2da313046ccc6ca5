namespace Vantorix.Tests;

public class EnergyTests
{
    /// <summary>The part of an interval that was waited for carries over; nothing grows past the maximum.</summary>
    [Theory]
    [InlineData(50, 1000, 58, 40)]
    [InlineData(95, 7200, 100, 0)]
    [InlineData(50, -5000, 50, 0)]
    public void Energy_comes_back_while_the_game_is_closed(int energy, int secondsAway, int now, int secondsLeftOver)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.SetPVPEnergy(energy - ItemManager.GetPVPEnergy());
        DateTime today = TimeFromToGoogle.Instance.Now;
        ItemManager.WriteTimestamp("EnergyTimeline3", today.AddSeconds(-secondsAway));
        EnergyTimeManager clock = new GameObject("Clock").Add<EnergyTimeManager>();
        clock.CountEnergyTime();
        Assert.Equal(now, ItemManager.GetPVPEnergy());
        Assert.Equal(secondsLeftOver, (today - ItemManager.ReadTimestamp("EnergyTimeline3", today)).TotalSeconds, 3d);
    }
}
