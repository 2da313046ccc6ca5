/*
 * Checks how energy grows with time, how it is paid and where it is capped. The tests move the
 * saved start of the regeneration interval into the past instead of waiting, then let the
 * regeneration component, the top bar or a payment turn the elapsed time into points.
 */
namespace Vantorix.Tests;

public class EnergyTests : GameTest
{
    /// <summary>The time already spent on the next point is kept. Energy never exceeds the maximum.</summary>
    [Theory]
    [InlineData(50, 1000, 58, 40)]
    [InlineData(95, 7200, 100, 0)]
    [InlineData(50, -5000, 50, 0)]
    public void Energy_regenerates_while_the_game_is_closed(int energy, int secondsAway, int now, int secondsLeftOver)
    {
        // ChangeAmount takes a difference, so the current amount is subtracted to arrive at
        // exactly the wanted one.
        PlayerEnergy.ChangeAmount(energy - PlayerEnergy.GetAmount());
        DateTime today = TrustedTime.Instance.Now;
        // A point takes 120 seconds in these cases: 1000 seconds give 8 points, and 40 seconds
        // remain. In 7200 seconds 60 points would be due, but 95 stops at 100 and no time is left
        // over. A start in the future gives nothing and is set back to now.
        PlayerValues.WriteTimestamp(EnergyRegeneration.IntervalStartKey, today.AddSeconds(-secondsAway));
        EnergyRegeneration clock = new GameObject("Clock").Add<EnergyRegeneration>();
        clock.RegenerateAndShowEnergy();
        Assert.Equal(now, PlayerEnergy.GetAmount());
        Assert.Equal(
            secondsLeftOver,
            (today - PlayerValues.ReadTimestamp(EnergyRegeneration.IntervalStartKey, today)).TotalSeconds,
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
        PilotManager.SetOwned(21, true, PilotSource.None, null);
        PilotManager.SetCaptain(21);
        // Leaves 90 of 100 points, so that the single interval written next can show up as 91.
        Assert.True(PlayerEnergy.TryPay(10));
        PlayerValues.WriteTimestamp(
            EnergyRegeneration.IntervalStartKey,
            TrustedTime.Instance.Now.AddSeconds(-OperatorSettings.SecondsPerEnergy)
        );
        Templates.Create("UI/TopBar");
        World.RunFrame();
        Assert.Equal(91, PlayerEnergy.GetAmount());
        Assert.NotEqual(0, PilotManager.Instance.SkillBonuses[(int)PilotSkill.ShipDamage]);
    }

    /// <summary>The "Again" button leads from battle to battle without a menu in between.</summary>
    [Fact]
    public void Energy_that_regenerated_during_a_battle_can_pay_for_the_next_one()
    {
        PlayerEnergy.ChangeAmount(2 - PlayerEnergy.GetAmount());
        Assert.False(PlayerEnergy.TryPay(PlayerEnergy.CampaignCost));
        PlayerValues.WriteTimestamp(
            EnergyRegeneration.IntervalStartKey,
            TrustedTime.Instance.Now.AddSeconds(-10.5 * OperatorSettings.SecondsPerEnergy)
        );
        // No frame runs before this second attempt, so the payment itself has to count the elapsed
        // time. The 10 full intervals raise 2 to 12, and paying 5 leaves 7. The half interval is
        // not a point yet.
        Assert.True(PlayerEnergy.TryPay(PlayerEnergy.CampaignCost));
        Assert.Equal(7, PlayerEnergy.GetAmount());
    }

    [Fact]
    public void Energy_cannot_be_overdrawn_and_stops_at_the_most_that_can_be_owned()
    {
        int energy = PlayerEnergy.GetAmount();
        // One point too many is the smallest possible overdraft. The refused payment must not take
        // anything.
        Assert.False(PlayerEnergy.TryPay(energy + 1));
        Assert.Equal(energy, PlayerEnergy.GetAmount());
        PlayerEnergy.Add(5000, EnergySource.Iap);
        Assert.Equal(PlayerEnergy.MaxOwned, PlayerEnergy.GetAmount());
    }
}
