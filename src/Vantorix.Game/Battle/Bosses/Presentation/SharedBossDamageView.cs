namespace Vantorix.Game;

/// <summary>Shows the damage done to a boss that many players fight.</summary>
public class SharedBossDamageView : Component
{
    public BossController? Boss;
    public Text TotalDamageText = null!;

    /// <summary>Displayed damage for each point of health that the boss loses.</summary>
    public long PoolDamageFactor = 1;

    protected override void Update()
    {
        long total = PoolDamageFactor * (Boss?.GetDamageTakenByParts() ?? 0);
        TotalDamageText.Value = FormatNumber(total);
    }
}
