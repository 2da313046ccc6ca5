namespace Vantorix.Server;

/// <summary>Chat messages of a simulated player. He writes little and never at once, and some write more than others.</summary>
sealed class PilotTalk(Rival rival)
{
    const int Most = 4;

    readonly double talkative = 0.4 + 1.2 * rival.Chance("talk");
    int said;
    long quietUntil;
    (long At, int Code)? thought;

    void Think(long now, double chance, double soonest, double latest, params int[] codes)
    {
        if (thought == null && said < Most && Random.Shared.NextDouble() < chance * talkative)
            thought = (now + (long)(1000 * (soonest + (latest - soonest) * Random.Shared.NextDouble())), Random.Shared.GetItems(codes, 1)[0]);
    }

    public void Begin(long now)
    {
        (said, thought) = (0, null);
        Think(now, 0.25, 1, 4, MatchTalk.GoodLuck);
    }

    public void SeeLoss(long now, bool isOwn)
    {
        if (isOwn)
            Think(now, 0.5, 1, 3, MatchTalk.MyBad, MatchTalk.Cry);
        else
            Think(now, 0.25, 1, 3, MatchTalk.Laugh, MatchTalk.Wow);
    }

    public void Hear(long now, int code) => Think(now, 0.5, 1.5, 4, code switch
    {
        MatchTalk.GoodLuck => [MatchTalk.GoodLuck, MatchTalk.Cool],
        MatchTalk.WellPlayed => [MatchTalk.WellPlayed, MatchTalk.Laugh],
        MatchTalk.MyBad or MatchTalk.Cry => [MatchTalk.Laugh, MatchTalk.Cool],
        MatchTalk.Angry => [MatchTalk.Laugh, MatchTalk.Wow],
        _ => [MatchTalk.Laugh, MatchTalk.Cool, MatchTalk.Angry],
    });

    public void End(long now, bool hasWon) => Think(now, 0.5, 0.5, 3, hasWon ? [MatchTalk.WellPlayed, MatchTalk.Cool] : [MatchTalk.WellPlayed, MatchTalk.Cry]);

    /// <summary>Returns the next message, or null if none is due.</summary>
    public MatchTalk? Speak(long now)
    {
        if (thought is not { } next || now < next.At || now < quietUntil)
            return null;
        (thought, quietUntil) = (null, now + MatchTalk.Pause);
        return new(++said, next.Code);
    }
}
