/*
 * Checks how the ship's health, armour and damage bonus change during a run, and that the armour
 * ring follows the armour. The tests share one UniverseXShipStats instance, so those on health and
 * boosters call Begin first to start a run with known numbers.
 */
namespace Vantorix.Tests;

public class ShipStatsTests : GameTest
{
    static UniverseXShipStats Ship => UniverseXShipStats.Instance;

    static void Begin(int hp, int armor)
    {
        // The bonus makes up the difference to the wanted maximum and is set before BeginRun,
        // which fills health up to that maximum.
        Ship.TalentHealthBonus = hp - Ship.MaxHealth;
        Ship.BeginRun();
        Ship.Armor = armor;
    }

    /// <summary>
    /// With 5 health and 2 armour, a target of 2 is a change of -3: armour takes 2 and health 1,
    /// leaving 4. Targets of -4 and 9 show that health stays between 0 and 5.
    /// </summary>
    [Theory]
    [InlineData(5, 2, 2, 4, 0)]
    [InlineData(5, 3, 3, 5, 1)]
    [InlineData(5, 2, 3, 5, 0)]
    [InlineData(5, 0, -4, 0, 0)]
    [InlineData(5, 0, 9, 5, 0)]
    public void Armour_is_spent_before_hit_points(int hp, int armor, int value, int left, int armorLeft)
    {
        Begin(hp, armor);
        Ship.ChangeHealth(value - Ship.CurrentHealth);
        Assert.Equal((left, armorLeft), (Ship.CurrentHealth, Ship.Armor));
    }

    [Fact]
    public void Berserker_talent_survives_one_lethal_hit_and_doubles_the_damage()
    {
        Begin(3, 0);
        Ship.AddTalentSkill(UniverseXTypes.TalentSkillId.Berserker);
        Ship.TakeHit(Ship.CurrentHealth);
        Assert.Equal((1, 100f), (Ship.CurrentHealth, Ship.RunDamageBonusPercent));
        Ship.TakeHit(Ship.CurrentHealth);
        Assert.Equal(0, Ship.CurrentHealth);
        Ship.BeginRun();
        Assert.Equal((3, 0f), (Ship.CurrentHealth, Ship.RunDamageBonusPercent));
    }

    [Theory]
    [InlineData(2, 10, 1, 30, 30, 30)]
    [InlineData(1, 100, 2, 10, 100, 10)]
    public void Stronger_booster_replaces_a_weaker_one_and_a_weaker_one_waits_for_its_end(
        float time,
        float value,
        float otherTime,
        float otherValue,
        float atFirst,
        float then
    )
    {
        // In the second row the waiting booster's 2 seconds also pass while it waits, so it has
        // ended after 2.5 seconds, not 3.
        Begin(3, 0);
        Ship.BoostDamage(time, value);
        Ship.BoostDamage(otherTime, otherValue);
        Assert.Equal(atFirst, Ship.RunDamageBonusPercent);
        Run(1.5f);
        Assert.Equal(then, Ship.RunDamageBonusPercent);
        Run(1);
        Assert.Equal(0, Ship.RunDamageBonusPercent);
    }

    [Fact]
    public void Ring_around_the_ship_shows_whether_it_has_armour()
    {
        TestBattle.Begin(scene: "UniverseX");
        // Outlasts the 7.2 seconds of the loop, so that hits cannot use up the armour under test.
        PlayerShip.Instance.Protection.ExtendInvulnerability(60);
        foreach (int armor in new[] { 0, 2, 1, 0, 1, 0 })
        {
            Ship.Armor = armor;
            // A ring that is no longer needed takes a second to fade.
            Run(1.2f);
            Assert.Equal(armor > 0 ? 1 : 0, Pools.CountInUse("UniverseX/Effects/ArmorRing"));
        }
    }
}
