/*
 * Passes every message through the generic Send, which hands it to RequestExchange with
 * GameRequests.Instance, since a static class has no component of its own to offer. ReportProblem
 * builds its request, uses the same path and ignores the reply.
 */
namespace Vantorix.Game;

/// <summary>Sends messages to the report server. A lost message is not sent again.</summary>
static class ReportRequests
{
    const int TimeoutSeconds = 10;

    /// <summary>
    /// The callback must accept null: ReportServerSettings, for example, takes it as no answer and
    /// schedules a new request.
    /// </summary>
    public static void Send<TReply>(ReportBaseRequest request, Action<TReply?> onAnswered)
        where TReply : ReportBaseResponse =>
        RequestExchange.Send(GameRequests.Instance, ServerEndpoints.Reports, request, onAnswered, new(TimeoutSeconds));

    /// <summary>Reports a technical problem.</summary>
    public static void ReportProblem(string description, PerformanceIssue issue) =>
        Send<ReportBaseResponse>(
            new ReportPerformanceIssueRequest
            {
                PlayerId = CurrentPlayer.PlayerId,
                OperatingSystem = Environment.OSVersion.Platform.ToString(),
                DeviceId = ServerIdentity.GetDeviceId(),
                Issue = (int)issue,
                Description = description,
            },
            static _ => { }
        );
}
