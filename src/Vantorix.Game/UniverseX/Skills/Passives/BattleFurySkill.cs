namespace Vantorix.Game;

/// <summary>Increases the ship's damage for each missing hit point.</summary>
sealed class BattleFurySkill() : PassiveSkill(CONSTANTS.PASSIVE_SKILL.BATTLE_FURY)
{
    float share;

    protected override void OnLevel() => Rage(Ship.hp);

    void Rage(int hp)
    {
        int missing = Math.Max(0, Ship.MaxHp - hp);
        Take(SkillLevel * missing);
        Show(missing);
    }

    void Take(float damage)
    {
        Ship.BonusDamage += damage - share;
        share = damage;
    }

    protected override void Follow() => Ship._OnHpChange += Rage;

    protected override void Unfollow()
    {
        Ship._OnHpChange -= Rage;
        Take(0);
    }
}
