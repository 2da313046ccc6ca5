namespace Vantorix.Tests;

public class ShipStatsTests
{
    static ShipStatsManager Ship => ShipStatsManager.Instance;

    static void Begin(int hp, int armor)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        Ship.TalentHPBonus = hp - Ship.MaxHp;
        Ship.BeginRun();
        Ship.Armor = armor;
    }

    [Theory]
    [InlineData(5, 2, 2, 4, 0)]
    [InlineData(5, 3, 3, 5, 1)]
    [InlineData(5, 2, 3, 5, 0)]
    [InlineData(5, 0, -4, 0, 0)]
    [InlineData(5, 0, 9, 5, 0)]
    public void Armour_is_spent_before_hit_points(int hp, int armor, int value, int left, int armorLeft)
    {
        Begin(hp, armor);
        Ship.Hp = value;
        Assert.Equal((left, armorLeft), (Ship.hp, Ship.Armor));
    }

    [Fact]
    public void Berserker_talent_survives_one_lethal_hit_and_doubles_the_damage()
    {
        Begin(3, 0);
        Ship.AddTalentSkill(CONSTANTS.TALENT_SKILL.BERSERKER);
        Ship.Hp = 0;
        Assert.Equal((1, 100f), (Ship.hp, Ship.BonusDamage));
        Ship.Hp = 0;
        Assert.Equal(0, Ship.hp);
        Ship.BeginRun();
        Assert.Equal((3, 0f), (Ship.hp, Ship.BonusDamage));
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
        Begin(3, 0);
        Ship.SetBooster(CONSTANTS.BOOSTER.ATTACK, time, value);
        Ship.SetBooster(CONSTANTS.BOOSTER.ATTACK, otherTime, otherValue);
        Assert.Equal(atFirst, Ship.BonusDamage);
        TestShip.Run(1.5f);
        Assert.Equal(then, Ship.BonusDamage);
        TestShip.Run(1);
        Assert.Equal(0, Ship.BonusDamage);
    }
}
