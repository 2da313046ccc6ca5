namespace Vantorix.Game;

/// <summary>
/// What the back key does on a screen. Unless stated otherwise, it closes a popup first if one is open.
/// </summary>
public enum BackRule
{
    /// <summary>For the home screen.</summary>
    AskToQuit,

    /// <summary>For all screens to which several others lead.</summary>
    GoToPreviousScene,

    /// <summary>For screens that must not be left, such as a battle.</summary>
    OnlyClosePopups,

    /// <summary>Does not even close popups.</summary>
    Ignore,
    LeaveLevelMap,
    LeaveHangar,
    LeaveArena,

    /// <summary>For the modes to which the level map leads.</summary>
    LeaveMapMode,
    LeaveMatchRanking,
    GoToLeaderboards,
    GoToClan,

    // These are ready for templates, but no scene uses them yet.
    GoHome,
    GoToLevelMap,
    GoToArena,
    LeaveClanBattle,
    LeaveWorldBossBattle,
    LeaveEndlessBattle,

    /// <summary>The event's battle can only be left when its result is shown.</summary>
    LeaveEventBattle,

    /// <summary>Players who have only watched the tournament return to it.</summary>
    LeaveTournamentBattle,
}
