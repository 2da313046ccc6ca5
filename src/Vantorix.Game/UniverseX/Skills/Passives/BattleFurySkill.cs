namespace Vantorix.Game;

/// <summary>Increases the ship's damage for each missing hit point.</summary>
sealed class BattleFurySkill() : PassiveSkill(CONSTANTS.PASSIVE_SKILL.BATTLE_FURY)
{
    float appliedBonus;

    protected override void OnLevel() => UpdateBonus(Ship.hp);

    void UpdateBonus(int hp)
    {
        int missing = Math.Max(0, Ship.MaxHp - hp);
        ApplyBonus(SkillLevel * missing);
        Show(missing);
    }

    void ApplyBonus(float damage)
    {
        Ship.BonusDamage += damage - appliedBonus;
        appliedBonus = damage;
    }

    protected override void Follow() => Ship._OnHpChange += UpdateBonus;

    protected override void Unfollow()
    {
        Ship._OnHpChange -= UpdateBonus;
        ApplyBonus(0);
    }
}
