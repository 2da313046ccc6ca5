namespace Vantorix.Game;

/// <summary>Protects its targets from everything but pure damage while it is enabled.</summary>
public class OrdinaryDamageBlocker : Component
{
    public List<Enemy> Targets = [];

    protected override void OnEnable()
    {
        if (BattleMode.Current.BossRules.HaveArmour)
            Targets.ForEach(static enemy => enemy.IsImmuneToOrdinaryDamage = true);
    }

    protected override void OnDisable() => Targets.ForEach(static enemy => enemy.IsImmuneToOrdinaryDamage = false);
}
