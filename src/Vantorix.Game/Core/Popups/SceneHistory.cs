using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Reopens a popup that led to another scene when the player comes straight back, even over several scenes.
/// </summary>
static class SceneHistory
{
    sealed record SceneChange(string From, string To, Action Again, SceneChange? Before);

    const string Home = "Home";

    /// <summary>
    /// Scenes to which the player can return at any time, unlike battles and the rooms where players wait for them.
    /// </summary>
    static readonly string[] ReturnableScenes =
    [
        Home,
        "Upgrade",
        "ChoseLevel",
        "DailyTask",
        "DailyChallenge",
        "Tournament",
        "Card",
        "EndLessChose",
        "Event",
        "ClanHome",
        "BossClan",
        "ClanTour",
        "BossWorldLoopy",
        "UniverseXHome",
        "NewLeaderBoard",
    ];

    /// <summary>The last change of scene from which the player can return, or null.</summary>
    static SceneChange? left;

    /// <summary>Whether a popup is about to reopen. Nothing else should open by itself then.</summary>
    public static bool IsReopening { get; private set; }

    /// <summary>The scene from which a popup or a task has led the player here, or null.</summary>
    public static string? PreviousScene => left is { } change && change.To == Scenes.Active ? change.From : null;

    /// <summary>Leaves a screen that can be opened from several places, to the one from which it was opened.</summary>
    public static bool GoBack()
    {
        WaitScene.LoadScene(PreviousScene ?? Home);
        return true;
    }

    static SceneHistory() =>
        World.OnReset(static () =>
        {
            left = null;
            IsReopening = false;
        });

    /// <summary>
    /// Stores how to return from the scene that is loading. Every chain starts at the home screen, and reloading a
    /// scene adds no step.
    /// </summary>
    internal static void Store(Action reopen)
    {
        string here = Scenes.Active;
        string next = WaitScene.nameSceneNext;
        if (next == here)
            return;
        SceneChange? previous = here != Home && left?.To == here ? left : null;
        left = ReturnableScenes.Contains(here) ? new(here, next, reopen, previous) : null;
    }

    public static void Register() =>
        Scenes.Loaded += static scene =>
        {
            IsReopening = false;
            if (left is not { } change || scene == change.To)
                return;
            bool isReturn = scene == change.From;
            left = isReturn ? change.Before : null;
            if (!isReturn || PendingHomeActions.IsWaiting)
                return;
            IsReopening = true;
            MGRoutineHost.StartCor(Open(scene, change.Again));
        };

    static IEnumerator Open(string scene, Action reopen)
    {
        yield return Wait.Until(static () => !WaitScene.isLoading);
        if (!IsReopening || Scenes.Active != scene)
            yield break;
        IsReopening = false;
        if (PopupManager.IsScreenFree)
            reopen();
    }
}
