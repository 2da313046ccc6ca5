namespace Vantorix.Tests;

public class EnergyTests
{
    /// <summary>The time already spent on the next point is kept. Energy never exceeds the maximum.</summary>
    [Theory]
    [InlineData(50, 1000, 58, 40)]
    [InlineData(95, 7200, 100, 0)]
    [InlineData(50, -5000, 50, 0)]
    public void Energy_regenerates_while_the_game_is_closed(int energy, int secondsAway, int now, int secondsLeftOver)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.AddPVPEnergy(energy - ItemManager.GetPVPEnergy());
        DateTime today = TrustedTime.Instance.Now;
        ItemManager.WriteTimestamp(EnergyTimeManager.TimeKey, today.AddSeconds(-secondsAway));
        EnergyTimeManager clock = new GameObject("Clock").Add<EnergyTimeManager>();
        clock.CountEnergyTime();
        Assert.Equal(now, ItemManager.GetPVPEnergy());
        Assert.Equal(
            secondsLeftOver,
            (today - ItemManager.ReadTimestamp(EnergyTimeManager.TimeKey, today)).TotalSeconds,
            3d
        );
    }

    /// <summary>
    /// Players go from match to match without visiting the home screen. While they wait for an opponent, their pilots
    /// must stay active.
    /// </summary>
    [Fact]
    public void Energy_regenerates_on_every_screen_that_shows_it_without_deactivating_the_pilots()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        PilotManager.SetPilotUnlock(21, 1, PilotSource.NONE, null);
        PilotManager.SetPilotUsing(21);
        Assert.True(ItemManager.TryPayEnergy(10));
        ItemManager.WriteTimestamp(
            EnergyTimeManager.TimeKey,
            TrustedTime.Instance.Now.AddSeconds(-ItemManager.time_countdowm_energy)
        );
        Templates.Create("UI/TopBar");
        World.Tick();
        Assert.Equal(91, ItemManager.GetPVPEnergy());
        Assert.NotEqual(0, PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_SHIP_DAMAGE]);
    }

    /// <summary>The "Again" button leads from battle to battle without a menu in between.</summary>
    [Fact]
    public void Energy_that_regenerated_during_a_battle_can_pay_for_the_next_one()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.AddPVPEnergy(2 - ItemManager.GetPVPEnergy());
        Assert.False(ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign));
        ItemManager.WriteTimestamp(
            EnergyTimeManager.TimeKey,
            TrustedTime.Instance.Now.AddSeconds(-10.5 * ItemManager.time_countdowm_energy)
        );
        Assert.True(ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign));
        Assert.Equal(7, ItemManager.GetPVPEnergy());
    }
}
