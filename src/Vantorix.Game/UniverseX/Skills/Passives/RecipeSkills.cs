/*
 * Turns the level of a passive skill into a bonus on the shared ship stats: each OnLevel override
 * works out the whole bonus from SkillLevel, writes it to Ship and then calls Show. Apart from the
 * damage bonus, the stat is overwritten, so a repeated call at the same level does not add up.
 */
using static Vantorix.Game.CONSTANTS;

namespace Vantorix.Game;

// Passive skills that only raise one stat of the ship.

sealed class AmmoSpeedSkill() : PassiveSkill(PASSIVE_SKILL.AMMO_SPEED)
{
    protected override void OnLevel()
    {
        Ship.BonusSpeed = 10 * SkillLevel;
        Show();
    }
}

sealed class ShipCoreSkill() : PassiveSkill(PASSIVE_SKILL.SHIP_CORE)
{
    protected override void OnLevel()
    {
        Ship.BonusCoolDown = 3 * SkillLevel;
        // Sets IsCoolDownChange on the weapon and on each learned skill; if no post is published,
        // only the stat changes.
        UniverseXEvent.ReadPost<UniverseXCallSkill.Post>()?.UpdateSkillCD();
        Show();
    }
}

sealed class RangeRecipeSkill() : PassiveSkill(PASSIVE_SKILL.RANGE_RECIPE)
{
    protected override void OnLevel()
    {
        Ship.BonusRange = 10 * SkillLevel;
        Show();
    }
}

sealed class EffectCoreSkill() : PassiveSkill(PASSIVE_SKILL.EFFECT_CORE)
{
    protected override void OnLevel()
    {
        Ship.BonusEffectTime = 8 * SkillLevel;
        Show();
    }
}

sealed class GoldCollectorSkill() : PassiveSkill(PASSIVE_SKILL.GOLD_COLLECTOR)
{
    protected override void OnLevel()
    {
        Ship.BonusGold = 8 * SkillLevel;
        Show();
    }
}

sealed class PowerfulRecipeSkill() : PassiveSkill(PASSIVE_SKILL.POWERFUL_RECIPE)
{
    float appliedBonus;

    protected override void OnLevel()
    {
        float bonus = 8 * SkillLevel;
        // Adds just the change since the last call, which keeps what others put into the stat:
        // going from level 2 to 3 adds 24 - 16 = 8.
        Ship.BonusDamage += bonus - appliedBonus;
        appliedBonus = bonus;
        Show();
    }
}

/// <summary>Raises the maximum health, and heals the ship by the same amount.</summary>
sealed class EnergyRecipeSkill() : PassiveSkill(PASSIVE_SKILL.ENERGY_RECIPE)
{
    protected override void OnLevel()
    {
        int before = Ship.BonusMaxHp;
        Ship.BonusMaxHp = (int)ByLevel(1, 2, 4, 6, 9);
        if (SkillLevel > 0)
            Ship.Hp += Ship.BonusMaxHp - before;
        Show();
    }
}
