namespace Vantorix.Server;

/// <summary>Keeps floods out of the talks, whatever a game is made to send.</summary>
sealed class Speakers
{
    /// <summary>Lines that left in time can arrive closer together.</summary>
    const int Tolerance = 1;
    const int FewTalks = 1000, LongestName = 64;

    readonly Dictionary<(string Who, string Talk), ChatPace> paces = [];
    int tidyAt = FewTalks;

    public bool Allow(string who, string talk)
    {
        // Each is remembered for a while.
        if (talk.Length > LongestName)
            return false;
        double now = Environment.TickCount64 / 1000.0;
        if (paces.Count >= tidyAt)
            Tidy(now);
        if (!paces.TryGetValue((who, talk), out ChatPace? pace))
            paces[(who, talk)] = pace = new();
        if (pace.Wait(now) > Tolerance)
            return false;
        pace.Speak(now);
        return true;
    }

    void Tidy(double now)
    {
        foreach (var (talk, _) in paces.Where(pair => pair.Value.IsForgotten(now)).ToList())
            paces.Remove(talk);
        tidyAt = Math.Max(FewTalks, 2 * paces.Count);
    }
}
