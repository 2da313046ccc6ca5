/*
 * Writes level-based bonuses of passive skills to the shared ship stats. StatSkill seals
 * ApplyLevel, which calls the subclass's ApplyBonus and then shows the icon, so a subclass only
 * has to compute its stat from SkillLevel. ApplyBonus must also work at level 0, where it takes
 * the bonus away.
 */
using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

/// <summary>A passive skill that only raises one stat of the ship.</summary>
abstract class StatSkill(PassiveSkillId id) : PassiveSkill(id)
{
    protected sealed override void ApplyLevel()
    {
        ApplyBonus();
        ShowIcon();
    }

    protected abstract void ApplyBonus();
}

sealed class AmmoSpeedSkill() : StatSkill(PassiveSkillId.AmmoSpeed)
{
    protected override void ApplyBonus() => Ship.RunSpeedBonusPercent = 10 * SkillLevel;
}

sealed class ShipCoreSkill() : StatSkill(PassiveSkillId.ShipCore)
{
    protected override void ApplyBonus()
    {
        Ship.RunCooldownReductionPercent = 3 * SkillLevel;
        // The stat is written first, so that a refresh already finds the new reduction.
        UniverseXSkillManager.Instance?.RefreshCooldowns();
    }
}

sealed class RangeRecipeSkill() : StatSkill(PassiveSkillId.RangeRecipe)
{
    protected override void ApplyBonus() => Ship.RunRangeBonusPercent = 10 * SkillLevel;
}

sealed class EffectCoreSkill() : StatSkill(PassiveSkillId.EffectCore)
{
    protected override void ApplyBonus() => Ship.RunEffectDurationBonusPercent = 8 * SkillLevel;
}

sealed class GoldCollectorSkill() : StatSkill(PassiveSkillId.GoldCollector)
{
    protected override void ApplyBonus() => Ship.RunCoinBonusPercent = 8 * SkillLevel;
}

sealed class PowerfulRecipeSkill() : StatSkill(PassiveSkillId.PowerfulRecipe)
{
    float appliedBonus;

    protected override void ApplyBonus()
    {
        // Other skills raise the same stat, so replace only the part of this one.
        float bonus = 8 * SkillLevel;
        // From level 1 to 3 this adds 24 - 8 = 16; at level 0 it subtracts all that was applied.
        Ship.RunDamageBonusPercent += bonus - appliedBonus;
        appliedBonus = bonus;
    }
}

/// <summary>Raises the maximum health, and heals the ship by the same amount.</summary>
sealed class EnergyRecipeSkill() : StatSkill(PassiveSkillId.EnergyRecipe)
{
    protected override void ApplyBonus()
    {
        int before = Ship.RunHealthBonus;
        Ship.RunHealthBonus = (int)GetValueAtLevel(1, 2, 4, 6, 9);
        // From level 2 to 3 the bonus goes from 2 to 4, so the ship gains 2 health. At level 0 the
        // bonus drops to 0, but no health is taken here.
        if (SkillLevel > 0)
            Ship.ChangeHealth(Ship.RunHealthBonus - before);
    }
}
