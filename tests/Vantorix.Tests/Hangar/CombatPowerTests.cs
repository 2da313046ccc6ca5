/*
 * Checks that combat power grows with each improvement of the fleet, sorts players into the right
 * range of opponents, and is shown in the number format of the chosen language. The calculator is
 * used directly except in the last test, which reads the text in the hangar.
 */
namespace Vantorix.Tests;

public class CombatPowerTests : GameTest
{
    /// <summary>What raises the combat power of a new player.</summary>
    static readonly Dictionary<string, Action> Improvements = new()
    {
        ["power level"] = static () => ProtectedData.Set(SaveKeys.ShipPowerLevel + 1, 10),
        ["limit level"] = static () => ProtectedData.Set(SaveKeys.ShipLimitLevel + 1, 5),
        ["evolve stage"] = static () => ProtectedData.Set(SaveKeys.ShipEvolveStage + 1, 1),
        ["wings"] = static () => PlayerHangar.SetWingOwned(3, true),
        ["expert item"] = static () => TestBattle.EquipExpertItem(ExpertItemId.Amplifier),
        ["another ship"] = static () => Ships.Unlock(4),
    };

    [Fact]
    public void Everything_that_makes_a_fleet_stronger_raises_its_combat_power()
    {
        Ships.Unlock(1);
        CombatPowerCalculator calculator = new();
        int power = calculator.CalculateTotal();
        // The improvements add up, so each one is compared with the power after the one before.
        // One without effect fails under its own name.
        foreach ((string name, Action improve) in Improvements)
        {
            improve();
            Assert.True(calculator.CalculateTotal() > power, name);
            power = calculator.CalculateTotal();
        }
    }

    [Fact]
    public void Each_range_of_opponents_begins_at_its_lowest_combat_power()
    {
        CombatPowerCalculator calculator = new();
        // Starts at 2 because no range lies below the first. The limits separate the ranges, so
        // there is one range more than there are limits.
        for (int range = 2; range <= CombatPowerCalculator.GetMatchRangeLimits().Length + 1; range++)
        {
            int lowest = CombatPowerCalculator.GetLowestPower(range);
            Assert.Equal(
                (range - 1, range),
                (calculator.GetMatchRange(lowest - 1, null), calculator.GetMatchRange(lowest, null))
            );
        }
    }

    [Fact]
    public void Gain_in_combat_power_is_formatted_for_the_selected_language()
    {
        LocalizationManager.Instance.ChangeLanguage(LanguageSetting.German);
        TestHangar.Own(1);
        HangarScreen hangar = TestHangar.Open(1);
        // Set after the hangar has opened, so that there is a gain to show. German groups
        // thousands with a point, as in +1.234.
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 1, 30);
        hangar.UpdateCombatPower(false);
        Assert.Matches(@"^\+\d{1,3}\.\d{3}$", hangar.CombatPowerGainText.Value);
    }
}
