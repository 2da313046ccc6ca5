/*
 * Describes a problem together with the current player, platform and device, and passes it to the
 * inherited SendRequest, which allows one try.
 */
namespace Vantorix.Game;

/// <summary>Reports technical problems to the report server.</summary>
public sealed class PerfReportBehaviour : ARRequestBehaviour<PerfReportRequest, ARBaseResponse>
{
    /// <summary>
    /// No callback is given, so callers never learn the outcome.
    /// </summary>
    public void Request(string report, PerfIssue type) =>
        SendRequest(
            new()
            {
                id = CurrentPlayer.Id,
                os = Environment.OSVersion.Platform.ToString(),
                dv = SyncUtils.GetDeviceId(),
                lT = (int)type,
                d = report,
            }
        );
}
