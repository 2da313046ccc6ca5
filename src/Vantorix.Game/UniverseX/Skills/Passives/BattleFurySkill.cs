/*
 * Recalculates a damage bonus of one percent per level and missing hit point whenever the level is
 * applied or the ship's health changes.
 */
namespace Vantorix.Game;

/// <summary>Increases the ship's damage for each missing hit point.</summary>
sealed class BattleFurySkill() : PassiveSkill(UniverseXTypes.PassiveSkillId.BattleFury)
{
    float appliedBonus;

    protected override void ApplyLevel() => UpdateBonus(Ship.CurrentHealth);

    void UpdateBonus(int hp)
    {
        int missing = Math.Max(0, Ship.MaxHealth - hp);
        ApplyBonus(SkillLevel * missing);
        ShowIcon(missing);
    }

    void ApplyBonus(float damage)
    {
        // Adds only the difference, which leaves other bonuses intact: at level 2, going from 3
        // missing points to 1 adds 2 - 6 = -4.
        Ship.RunDamageBonusPercent += damage - appliedBonus;
        appliedBonus = damage;
    }

    protected override void SubscribeToEvents() => Ship.OnHealthChange += UpdateBonus;

    protected override void UnsubscribeFromEvents()
    {
        Ship.OnHealthChange -= UpdateBonus;
        ApplyBonus(0);
    }
}
