namespace Vantorix.Game;

/// <summary>Shows the damage done to a boss that many players fight.</summary>
public class DamageInTurn : Component
{
    public MGBossController? mgBossController;
    public Text txtTotalDamage = null!;

    /// <summary>Displayed damage for each point of health that the boss loses.</summary>
    public long damagePerHealth = 1;

    protected override void Update()
    {
        long total = damagePerHealth * (mgBossController?.Multi_GetDamageTaken().Sum() ?? 0);
        txtTotalDamage.Value = Number(total);
    }
}
