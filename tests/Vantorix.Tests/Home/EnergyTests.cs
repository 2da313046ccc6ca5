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
        ItemManager.AddPVPEnergy(energy - ItemManager.GetPVPEnergy());
        DateTime today = TrustedTime.Instance.Now;
        ItemManager.WriteTimestamp("EnergyTimeline3", today.AddSeconds(-secondsAway));
        EnergyTimeManager clock = new GameObject("Clock").Add<EnergyTimeManager>();
        clock.CountEnergyTime();
        Assert.Equal(now, ItemManager.GetPVPEnergy());
        Assert.Equal(secondsLeftOver, (today - ItemManager.ReadTimestamp("EnergyTimeline3", today)).TotalSeconds, 3d);
    }

    /// <summary>Between two matches nobody goes home for it. Whose opponent is still awaited keeps his pilots.</summary>
    [Fact]
    public void Energy_comes_back_wherever_it_is_shown_and_rests_no_pilot()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        PilotManager.SetPilotUnlock(21, 1, PilotSource.NONE, null);
        PilotManager.SetPilotUsing(21);
        Assert.True(ItemManager.TryPayEnergy(10));
        ItemManager.WriteTimestamp("EnergyTimeline3", TrustedTime.Instance.Now.AddSeconds(-ItemManager.time_countdowm_energy));
        Templates.Create("UI/TopBar");
        World.Tick();
        Assert.Equal(91, ItemManager.GetPVPEnergy());
        Assert.NotEqual(0, PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_SHIP_DAMAGE]);
    }

    /// <summary>"Again" leads from battle to battle, past no menu.</summary>
    [Fact]
    public void What_came_back_during_a_battle_pays_for_the_next_one()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.AddPVPEnergy(2 - ItemManager.GetPVPEnergy());
        Assert.False(ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign));
        ItemManager.WriteTimestamp("EnergyTimeline3", TrustedTime.Instance.Now.AddSeconds(-10.5 * ItemManager.time_countdowm_energy));
        Assert.True(ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign));
        Assert.Equal(7, ItemManager.GetPVPEnergy());
    }
}
