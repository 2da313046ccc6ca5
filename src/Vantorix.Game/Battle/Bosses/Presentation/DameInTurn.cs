using System.Globalization;

namespace Vantorix.Game;

/// <summary>Counts the damage done to a boss that many players fight.</summary>
public class DameInTurn : Component
{
    public MGBossController? mgBossController;
    public Text txtTotalDame = null!;

    protected override void Update()
    {
        long total = mgBossController?.Multi_GetDamageTaken().Sum() ?? 0;
        txtTotalDame.Value = total.ToString(CultureInfo.InvariantCulture);
    }
}
