namespace Vantorix.Server;

/// <summary>
/// Emotes that a simulated player sends during a match. He sends few and never at once, and some players send more than
/// others.
/// </summary>
sealed class SimulatedEmotes(SimulatedPlayer player)
{
    const int MaxEmotes = 4;

    /// <summary>Factor for the chance of every emote, around 1.</summary>
    readonly double talkativeness = 0.4 + 1.2 * player.GetStableRandom("talk");

    int emoteCount;
    long quietUntil;
    (long Time, int Emote)? nextEmote;

    public void OnMatchStarted(long now)
    {
        emoteCount = 0;
        nextEmote = null;
        PlanEmote(now, chance: 0.25, minSeconds: 1, maxSeconds: 4, MatchEmote.GoodLuck);
    }

    public void OnShipLost(long now, bool isOwn)
    {
        if (isOwn)
            PlanEmote(now, chance: 0.5, minSeconds: 1, maxSeconds: 3, MatchEmote.MyBad, MatchEmote.Cry);
        else
            PlanEmote(now, chance: 0.25, minSeconds: 1, maxSeconds: 3, MatchEmote.Laugh, MatchEmote.Wow);
    }

    /// <summary>Called when a real player has sent an emote.</summary>
    public void OnEmote(long now, int emote) =>
        PlanEmote(
            now,
            chance: 0.5,
            minSeconds: 1.5,
            maxSeconds: 4,
            emote switch
            {
                MatchEmote.GoodLuck => [MatchEmote.GoodLuck, MatchEmote.Cool],
                MatchEmote.WellPlayed => [MatchEmote.WellPlayed, MatchEmote.Laugh],
                MatchEmote.MyBad or MatchEmote.Cry => [MatchEmote.Laugh, MatchEmote.Cool],
                MatchEmote.Angry => [MatchEmote.Laugh, MatchEmote.Wow],
                _ => [MatchEmote.Laugh, MatchEmote.Cool, MatchEmote.Angry],
            }
        );

    public void OnMatchEnded(long now, bool hasWon) =>
        PlanEmote(
            now,
            chance: 0.5,
            minSeconds: 0.5,
            maxSeconds: 3,
            hasWon ? [MatchEmote.WellPlayed, MatchEmote.Cool] : [MatchEmote.WellPlayed, MatchEmote.Cry]
        );

    /// <summary>Plans to send one of these emotes after a while, unless he stays silent.</summary>
    void PlanEmote(long now, double chance, double minSeconds, double maxSeconds, params int[] emotes)
    {
        if (nextEmote != null || emoteCount >= MaxEmotes || Machine.Random.NextDouble() >= chance * talkativeness)
            return;
        double delay = minSeconds + (maxSeconds - minSeconds) * Machine.Random.NextDouble();
        int emote = Machine.Random.GetItems(emotes, 1)[0];
        nextEmote = (now + (long)(1000 * delay), emote);
    }

    /// <summary>Returns the next emote, or null if none is due.</summary>
    public MatchEmote? TakeDueEmote(long now)
    {
        if (nextEmote is not { } next || now < next.Time || now < quietUntil)
            return null;
        nextEmote = null;
        quietUntil = now + MatchEmote.MinPauseMilliseconds;
        emoteCount++;
        return new(emoteCount, next.Emote);
    }
}
