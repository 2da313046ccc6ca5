namespace Vantorix.Game;

/// <summary>Increases the ship's damage for each missing hit point.</summary>
sealed class BattleFurySkill() : PassiveSkill(UniverseXTypes.PassiveSkillId.BATTLE_FURY)
{
    float appliedBonus;

    protected override void ApplyLevel() => UpdateBonus(Ship.CurrentHp);

    void UpdateBonus(int hp)
    {
        int missing = Math.Max(0, Ship.MaxHp - hp);
        ApplyBonus(SkillLevel * missing);
        Show(missing);
    }

    void ApplyBonus(float damage)
    {
        Ship.RunDamageBonus += damage - appliedBonus;
        appliedBonus = damage;
    }

    protected override void SubscribeToEvents() => Ship.OnHpChange += UpdateBonus;

    protected override void UnsubscribeFromEvents()
    {
        Ship.OnHpChange -= UpdateBonus;
        ApplyBonus(0);
    }
}
