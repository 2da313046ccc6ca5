namespace Vantorix.Game;

/// <summary>Which races are open, by the server's week.</summary>
public sealed record SurvivalSetting(PvPSurvivalType Kind, DateTime Until, bool IsMaster, DateTime MasterChanges)
{
    static DateTime Now => TrustedTime.Instance.UtcNow;

    public TimeSpan Left => Until - Now;
    public TimeSpan LeftOfMaster => MasterChanges - Now;

    /// <summary>With none when there is no answer.</summary>
    public static void Read(Action<SurvivalSetting?> done) => GameRequests.ReadPvPSurvivalInfo.Read(reply => done(reply is not { status: ReplyStatus.Ok } ? null
        : new(reply.kind, Now.AddMilliseconds(reply.tillEndMs), reply.onTimeMaster, Now.AddMilliseconds(reply.tillChangeMasterMs))));
}

public sealed class ReadPvPSurvivalInfoBehaviour : RequestBehaviour<ReadPvPSurvivalInfoRequest, ReadPvPSurvivalInfoResponse>
{
    public void Read(Action<ReadPvPSurvivalInfoResponse?> done) => Ask(new(), done);
}

public partial class GameRequests
{
    public static ReadPvPSurvivalInfoBehaviour ReadPvPSurvivalInfo => Sender<ReadPvPSurvivalInfoBehaviour>();
}
