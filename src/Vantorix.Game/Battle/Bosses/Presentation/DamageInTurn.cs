namespace Vantorix.Game;

/// <summary>Counts the damage done to a boss that many players fight.</summary>
public class DamageInTurn : Component
{
    public MGBossController? mgBossController;
    public Text txtTotalDamage = null!;

    /// <summary>Of one point.</summary>
    public long worth = 1;

    protected override void Update()
    {
        long total = worth * (mgBossController?.Multi_GetDamageTaken().Sum() ?? 0);
        txtTotalDamage.Value = Number(total);
    }
}
