/*
 * Turns the server's reply about the open race into fixed UTC end times, from which the remaining
 * times are computed at each access. Read sends the request through GameRequests and passes on a
 * setting only if the status is Ok.
 */
namespace Vantorix.Game;

/// <summary>The type of race that is open, from the server's weekly schedule.</summary>
public sealed record SurvivalSetting(PvPSurvivalType Kind, DateTime Until, bool IsMaster, DateTime MasterChanges)
{
    static DateTime Now => TrustedTime.Instance.UtcNow;

    /// <summary>
    /// Negative once Until has passed, as nothing clamps it.
    /// </summary>
    public TimeSpan TimeLeft => Until - Now;
    public TimeSpan MasterTimeLeft => MasterChanges - Now;

    /// <summary>Passes null if the server does not answer.</summary>
    public static void Read(Action<SurvivalSetting?> done) =>
        GameRequests.ReadPvPSurvivalInfo.Read(reply => done(reply is { status: ReplyStatus.Ok } ? From(reply) : null));

    /// <summary>
    /// The reply holds durations, which count from the moment it is handled: a tillEndMs of 90000
    /// puts Until 90 seconds ahead.
    /// </summary>
    static SurvivalSetting From(ReadPvPSurvivalInfoResponse reply) =>
        new(
            reply.kind,
            Now.AddMilliseconds(reply.tillEndMs),
            reply.onTimeMaster,
            Now.AddMilliseconds(reply.tillChangeMasterMs)
        );
}

public sealed class ReadPvPSurvivalInfoBehaviour
    : RequestBehaviour<ReadPvPSurvivalInfoRequest, ReadPvPSurvivalInfoResponse>
{
    public void Read(Action<ReadPvPSurvivalInfoResponse?> done) => SendRequest(new(), done);
}

public partial class GameRequests
{
    public static ReadPvPSurvivalInfoBehaviour ReadPvPSurvivalInfo => Sender<ReadPvPSurvivalInfoBehaviour>();
}
