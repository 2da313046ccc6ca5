namespace Vantorix.Game;

[Unbuilt("daily tasks")]
public partial class DailyTaskManager : Component
{
    /// <summary>Adds the gold of one battle to the tallies of its kind.</summary>
    public static void UpdateData(int gCampaign, int gEndless, int gBoss, int gPVP) { }
}
