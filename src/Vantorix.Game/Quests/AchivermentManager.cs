/*
 * Keeps achievement counters in static fields, which start at zero with each run of the program,
 * while the campaign level goes through DecodeData.
 */
namespace Vantorix.Game;

[Unbuilt("achievements")]
public partial class AchivermentManager : Component
{
    public static int coutBoosterUse, coutPluvetKill, timesKillboss;

    public static int timesPlayEndless, maxStagePassEndless, timeJoinTournament, playPVPSurvival, timesPassWaveCampaign, timesUpgradeSpaceship;

    /// <summary>Campaign levels passed. The next one is open.</summary>
    public static int levelPassCampaignMode
    {
        // A missing entry reads as 1, which gives 0 levels passed; setting 3 stores 4.
        get => DecodeData.Get(GAMESTATE.LEVEL, 1) - 1;
        set => DecodeData.Set(GAMESTATE.LEVEL, value + 1);
    }

    public static void UpdateData() { }

    /// <summary>One can be claimed.</summary>
    public static bool CheckNoti() => false;
}
