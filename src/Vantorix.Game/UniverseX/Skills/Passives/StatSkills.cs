using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

// Passive skills that only raise one stat of the ship.

sealed class AmmoSpeedSkill() : PassiveSkill(PassiveSkillId.AmmoSpeed)
{
    protected override void ApplyLevel()
    {
        Ship.RunSpeedBonusPercent = 10 * SkillLevel;
        ShowIcon();
    }
}

sealed class ShipCoreSkill() : PassiveSkill(PassiveSkillId.ShipCore)
{
    protected override void ApplyLevel()
    {
        Ship.RunCooldownReductionPercent = 3 * SkillLevel;
        UniverseXSkillManager.Instance?.RefreshCooldowns();
        ShowIcon();
    }
}

sealed class RangeRecipeSkill() : PassiveSkill(PassiveSkillId.RangeRecipe)
{
    protected override void ApplyLevel()
    {
        Ship.RunRangeBonusPercent = 10 * SkillLevel;
        ShowIcon();
    }
}

sealed class EffectCoreSkill() : PassiveSkill(PassiveSkillId.EffectCore)
{
    protected override void ApplyLevel()
    {
        Ship.RunEffectDurationBonusPercent = 8 * SkillLevel;
        ShowIcon();
    }
}

sealed class GoldCollectorSkill() : PassiveSkill(PassiveSkillId.GoldCollector)
{
    protected override void ApplyLevel()
    {
        Ship.RunCoinBonusPercent = 8 * SkillLevel;
        ShowIcon();
    }
}

sealed class PowerfulRecipeSkill() : PassiveSkill(PassiveSkillId.PowerfulRecipe)
{
    float appliedBonus;

    protected override void ApplyLevel()
    {
        // Other skills raise the same stat, so replace only the part of this one.
        float bonus = 8 * SkillLevel;
        Ship.RunDamageBonusPercent += bonus - appliedBonus;
        appliedBonus = bonus;
        ShowIcon();
    }
}

/// <summary>Raises the maximum health, and heals the ship by the same amount.</summary>
sealed class EnergyRecipeSkill() : PassiveSkill(PassiveSkillId.EnergyRecipe)
{
    protected override void ApplyLevel()
    {
        int before = Ship.RunHealthBonus;
        Ship.RunHealthBonus = (int)GetValueAtLevel(1, 2, 4, 6, 9);
        if (SkillLevel > 0)
            Ship.ChangeHealth(Ship.RunHealthBonus - before);
        ShowIcon();
    }
}
