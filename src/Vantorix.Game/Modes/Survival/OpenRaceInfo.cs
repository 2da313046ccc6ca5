namespace Vantorix.Game;

/// <summary>The type of race that is open, from the server's weekly schedule.</summary>
/// <param name="IsMasterLeagueRunning">
/// Whether the master league is running, in which players only use what they own.
/// </param>
/// <param name="MasterLeagueSwitchesAt">When the master league ends, or starts if it is not running.</param>
public sealed record OpenRaceInfo(
    SurvivalRaceKind Kind,
    DateTime ClosesAt,
    bool IsMasterLeagueRunning,
    DateTime MasterLeagueSwitchesAt
)
{
    static DateTime Now => TrustedTime.Instance.UtcNow;

    public TimeSpan TimeLeft => ClosesAt - Now;
    public TimeSpan TimeToMasterSwitch => MasterLeagueSwitchesAt - Now;

    /// <summary>Passes null if the server does not answer.</summary>
    public static void Request(Action<OpenRaceInfo?> done) =>
        GameRequests.Send<ReadSurvivalTimesResponse>(
            new ReadSurvivalTimesRequest(),
            reply => done(reply is { Status: ReplyStatus.Ok } ? From(reply) : null)
        );

    static OpenRaceInfo From(ReadSurvivalTimesResponse reply) =>
        new(
            reply.OpenKind,
            Now.AddMilliseconds(reply.MillisecondsUntilNextKind),
            reply.IsMasterLeagueRunning,
            Now.AddMilliseconds(reply.MillisecondsUntilMasterChange)
        );
}
