namespace Vantorix.Game;

/// <summary>
/// The two pilots that each event offers, preferably ones that the player lacks. They are drawn once and stay the same
/// during the event. If a newer version on another device has drawn a pilot that this version does not know, the last
/// one stands in for it.
/// </summary>
public static class EventPilots
{
    /// <summary>Returns the number of the first or second pilot. <paramref name="slot"/> is 1 or 2.</summary>
    public static int GetPilot(string eventName, int slot)
    {
        string key = $"PLS{eventName}{slot}";
        int storedPilot = ProtectedData.Get(key);
        if (storedPilot > 0)
            return Math.Min(storedPilot, GameNumbers.PilotCount);
        int otherPilot = slot == 2 ? GetPilot(eventName, 1) : 0;
        int[] allPilots = [.. Enumerable.Range(1, GameNumbers.PilotCount).Where(pilot => pilot != otherPilot)];
        int[] missingPilots = [.. allPilots.Where(static pilot => !PilotManager.IsOwned(pilot))];
        int pilot = GameRandom.Pick(missingPilots.Length > 0 ? missingPilots : allPilots);
        ProtectedData.Set(key, pilot);
        return pilot;
    }

    public static Prize GetPrize(string eventName, int slot) =>
        new(NumberedRewards.FindPilot(GetPilot(eventName, slot)), 1);
}
