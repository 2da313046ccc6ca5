namespace Vantorix.Game;

/// <summary>Each event offers two pilots, rather ones that are not owned yet. They are drawn once and stay for the event.</summary>
public static class SalePilots
{
    /// <summary>1 or 2.</summary>
    public static int Of(string eventName, int place)
    {
        string key = $"PLS{eventName}{place}";
        if (DecodeData.Get(key) is > 0 and var drawn)
            return drawn;
        int other = place == 2 ? Of(eventName, 1) : 0;
        int[] all = [.. Enumerable.Range(1, GameNumbers.MAX_PILOT).Where(pilot => pilot != other)];
        int[] missing = [.. all.Where(static pilot => PilotManager.GetPilotUnlock(pilot) != 1)];
        int pilot = Rng.Pick(missing.Length > 0 ? missing : all);
        DecodeData.Set(key, pilot);
        return pilot;
    }

    public static Prize PrizeOf(string eventName, int place) => new(PilotManager.GetTypeRewardPilot(Of(eventName, place)), 1);
}
