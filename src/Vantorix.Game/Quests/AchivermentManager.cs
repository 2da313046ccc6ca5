namespace Vantorix.Game;

[Unbuilt("achievements")]
public partial class AchivermentManager : Component
{
    public static int coutBoosterUse, coutPluvetKill, timesKillboss;

    public static void UpdateData() { }
}
