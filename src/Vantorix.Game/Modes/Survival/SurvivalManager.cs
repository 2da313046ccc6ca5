namespace Vantorix.Game;

[Unbuilt("online survival")]
public partial class SurvivalManager : Component
{
    public DeadReason deadReason;

    /// <summary>A trap that another player set, or none.</summary>
    public object? optTrapInfo;

    public static void ResetAllSkins() { }
    public static void ResetEvolveState() { }
}
