/*
 * Plans chat messages in reaction to match events and hands each out once its time has come. The
 * event methods all go through PlanMessage, which rolls whether, when and what he writes, and
 * keeps one waiting message at most. Nothing is sent from here: the caller passes the time in
 * milliseconds and has to poll TakeDueMessage.
 */
namespace Vantorix.Server;

/// <summary>
/// Chat messages of a simulated player. He writes little and never at once, and some write more than others.
/// </summary>
sealed class PilotTalk(SimulatedPlayer player)
{
    const int MaxMessages = 4;

    readonly double talkative = 0.4 + 1.2 * player.Chance("talk");
    int messageCount;
    long quietUntil;
    (long At, int Code)? nextMessage;

    void PlanMessage(long now, double chance, double minSeconds, double maxSeconds, params int[] codes)
    {
        // While a message waits, further events are dropped, not queued. A chance of 0.5 becomes
        // 0.2 if talkative is 0.4.
        if (nextMessage != null || messageCount >= MaxMessages || Random.Shared.NextDouble() >= chance * talkative)
            return;
        double delay = minSeconds + (maxSeconds - minSeconds) * Random.Shared.NextDouble();
        int code = Random.Shared.GetItems(codes, 1)[0];
        nextMessage = (now + (long)(1000 * delay), code);
    }

    public void Begin(long now)
    {
        messageCount = 0;
        // Drops what was still waiting from the last match. quietUntil stays, so a pause can run
        // on into this one.
        nextMessage = null;
        PlanMessage(now, chance: 0.25, minSeconds: 1, maxSeconds: 4, MatchTalk.GoodLuck);
    }

    public void OnShipLost(long now, bool isOwn)
    {
        if (isOwn)
            PlanMessage(now, chance: 0.5, minSeconds: 1, maxSeconds: 3, MatchTalk.MyBad, MatchTalk.Cry);
        else
            PlanMessage(now, chance: 0.25, minSeconds: 1, maxSeconds: 3, MatchTalk.Laugh, MatchTalk.Wow);
    }

    public void OnMessage(long now, int code) =>
        PlanMessage(
            now,
            chance: 0.5,
            minSeconds: 1.5,
            maxSeconds: 4,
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
            chance: 0.5,
            minSeconds: 0.5,
            maxSeconds: 3,
            hasWon ? [MatchTalk.WellPlayed, MatchTalk.Cool] : [MatchTalk.WellPlayed, MatchTalk.Cry]
        );

    /// <summary>Returns the next message, or null if none is due.</summary>
    public MatchTalk? TakeDueMessage(long now)
    {
        // A message that falls due during the pause is kept for a later call.
        if (nextMessage is not { } next || now < next.At || now < quietUntil)
            return null;
        nextMessage = null;
        quietUntil = now + MatchTalk.Pause;
        // Counting only what is handed out numbers the messages of a match from 1 up to
        // MaxMessages.
        return new(++messageCount, next.Code);
    }
}
