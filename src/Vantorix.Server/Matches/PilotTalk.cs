namespace Vantorix.Server;

/// <summary>
/// Chat messages of a simulated player. He writes little and never at once, and some write more than others.
/// </summary>
sealed class PilotTalk(SimulatedPlayer rival)
{
    const int MaxMessages = 4;

    readonly double talkative = 0.4 + 1.2 * rival.Chance("talk");
    int messageCount;
    long quietUntil;
    (long At, int Code)? nextMessage;

    void PlanMessage(long now, double chance, double soonest, double latest, params int[] codes)
    {
        if (nextMessage == null && messageCount < MaxMessages && Random.Shared.NextDouble() < chance * talkative)
            nextMessage = (
                now + (long)(1000 * (soonest + (latest - soonest) * Random.Shared.NextDouble())),
                Random.Shared.GetItems(codes, 1)[0]
            );
    }

    public void Begin(long now)
    {
        messageCount = 0;
        nextMessage = null;
        PlanMessage(now, 0.25, 1, 4, MatchTalk.GoodLuck);
    }

    public void SeeLoss(long now, bool isOwn)
    {
        if (isOwn)
            PlanMessage(now, 0.5, 1, 3, MatchTalk.MyBad, MatchTalk.Cry);
        else
            PlanMessage(now, 0.25, 1, 3, MatchTalk.Laugh, MatchTalk.Wow);
    }

    public void OnMessage(long now, int code) =>
        PlanMessage(
            now,
            0.5,
            1.5,
            4,
            code switch
            {
                MatchTalk.GoodLuck => [MatchTalk.GoodLuck, MatchTalk.Cool],
                MatchTalk.WellPlayed => [MatchTalk.WellPlayed, MatchTalk.Laugh],
                MatchTalk.MyBad or MatchTalk.Cry => [MatchTalk.Laugh, MatchTalk.Cool],
                MatchTalk.Angry => [MatchTalk.Laugh, MatchTalk.Wow],
                _ => [MatchTalk.Laugh, MatchTalk.Cool, MatchTalk.Angry],
            }
        );

    public void End(long now, bool hasWon) =>
        PlanMessage(
            now,
            0.5,
            0.5,
            3,
            hasWon ? [MatchTalk.WellPlayed, MatchTalk.Cool] : [MatchTalk.WellPlayed, MatchTalk.Cry]
        );

    /// <summary>Returns the next message, or null if none is due.</summary>
    public MatchTalk? TakeDueMessage(long now)
    {
        if (nextMessage is not { } next || now < next.At || now < quietUntil)
            return null;
        nextMessage = null;
        quietUntil = now + MatchTalk.Pause;
        return new(++messageCount, next.Code);
    }
}
