namespace Vantorix.Game;

/// <summary>
/// Names and versions of the current events. Their storage keys contain them, so that the next event starts empty.
/// </summary>
public static class EventRuns
{
    /// <summary>
    /// Whether the big event is announced, running or paying prizes, so that quests and battles give its coins.
    /// </summary>
    public static bool IsBigEventActive =>
        BigEvent.Status != BigEventStatus.None && ProtectedData.Get(SaveKeys.CampaignLevel) >= BigEvent.UnlockLevel;

    /// <summary>Part of the storage keys of some events, so that a new version starts them afresh.</summary>
    public static int BigEventVersion = 46;

    /// <summary>The version of the mini events that this game requests from the server.</summary>
    public static int MiniEventVersion = 114;

    /// <summary>
    /// The name of the big event. Its storage keys contain this name, so that the next event starts empty.
    /// </summary>
    public static string BigEventName => BigEvent.RunName;

    /// <summary>The name of the current run of a mini event, for the same purpose.</summary>
    public static string GetMiniEventName(MiniEvent kind) => $"minievent{(int)kind}_{MiniEvents.FindRunNumber(kind)}";

    public static List<MiniEventInfo>? MiniEventList;
}
