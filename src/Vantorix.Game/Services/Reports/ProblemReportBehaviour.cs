/*
 * Builds a problem report from the caller's text and the current player, platform and device, then
 * sends it through the inherited SendRequest with a single try.
 */
namespace Vantorix.Game;

/// <summary>Reports technical problems to the report server.</summary>
public sealed class ProblemReportBehaviour : ReportBehaviour<ReportPerformanceIssueRequest, ReportBaseResponse>
{
    /// <summary>
    /// The issue travels as its enum number, and the reply is dropped.
    /// </summary>
    public void ReportProblem(string report, PerformanceIssue type) =>
        SendRequest(
            new()
            {
                PlayerId = CurrentPlayer.Id,
                OperatingSystem = Environment.OSVersion.Platform.ToString(),
                DeviceId = ServerIdentity.GetDeviceId(),
                Issue = (int)type,
                Description = report,
            }
        );
}
