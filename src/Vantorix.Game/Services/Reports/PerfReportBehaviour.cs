namespace Vantorix.Game;

/// <summary>Sends what made the game stutter to the report server.</summary>
public sealed class PerfReportBehaviour : ARRequestBehaviour<PerfReportRequest, ARBaseResponse>
{
    public void Request(string report, PerfIssue type) => Ask(new()
    {
        id = MGEncryptedData.GetCurrentId(),
        os = Environment.OSVersion.Platform.ToString(),
        dv = SyncUtils.GetDeviceId(),
        lT = (int)type,
        d = report,
    });
}
