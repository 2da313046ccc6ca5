using System.Globalization;

namespace Vantorix.Game;

/// <summary>Counts the damage done to a boss that many players fight.</summary>
public class DameInTurn : Component
{
    public MGBossController? mgBossController;
    public Text txtTotalDame = null!;
    public bool isClanBoss;

    protected override void Update()
    {
        bool isByPart = isClanBoss || GAMESTATE.bossWorld is { bossType: 1 };
        long total = isByPart ? mgBossController?.Multi_GetDamageTaken().Sum() ?? 0 : (long)ItemManager.totalDameInTurn;
        txtTotalDame.Value = total.ToString(CultureInfo.InvariantCulture);
    }
}
