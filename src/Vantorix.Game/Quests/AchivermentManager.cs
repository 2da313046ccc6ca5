namespace Vantorix.Game;

[Unbuilt("achievements")]
public partial class AchivermentManager : Component
{
    public static int coutBoosterUse;

    public static void UpdateData() { }
}
