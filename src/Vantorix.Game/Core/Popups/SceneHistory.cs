using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Remembers which popups have led the player to other scenes. A player who comes straight back, even over several
/// scenes, finds the popup open again.
/// <para>
/// Example: the event list on the home screen leads to the hangar, and a popup there leads to the level map. On the way
/// back, the popup in the hangar opens again, and then the event list. A player who starts a battle from the level map
/// does not come straight back, so nothing opens any more.
/// </para>
/// </summary>
static class SceneHistory
{
    /// <summary>A step from one scene to another.</summary>
    /// <param name="Reopen">Reopens the popup in the scene that the player left.</param>
    /// <param name="Previous">The step that led to that scene, if the player can return even further.</param>
    sealed record SceneChange(string From, string To, Action Reopen, SceneChange? Previous);

    const string Home = "Home";

    /// <summary>
    /// Scenes to which the player can return at any time, unlike battles and the rooms where players wait for them.
    /// </summary>
    static readonly string[] ReturnableScenes =
    [
        Home,
        "Hangar",
        "CampaignMap",
        "Quest",
        "DailyChallenge",
        "Tournament",
        "Talent",
        "MatchHub",
        "Event",
        "Clan",
        "ClanBoss",
        "ClanTour",
        "WorldBoss",
        "UniverseXHub",
        "LeaderboardList",
    ];

    /// <summary>The last step from which the player can return, or null.</summary>
    static SceneChange? lastReturnableChange;

    /// <summary>Whether a popup is about to reopen. Nothing else should open by itself then.</summary>
    public static bool IsReopening { get; private set; }

    /// <summary>The scene from which a popup or a task has led the player here, or null.</summary>
    public static string? PreviousScene =>
        lastReturnableChange is { } change && change.To == Scenes.ActiveName ? change.From : null;

    /// <summary>Returns to the scene from which the player has come, or else to the home screen.</summary>
    public static bool GoBack()
    {
        LoadingOverlay.LoadScene(PreviousScene ?? Home);
        return true;
    }

    static SceneHistory() =>
        World.OnReset(static () =>
        {
            lastReturnableChange = null;
            IsReopening = false;
        });

    /// <summary>
    /// Stores how to return from the scene that is loading. Every chain starts at the home screen, and reloading a
    /// scene adds no step.
    /// </summary>
    internal static void StoreReturn(Action reopen)
    {
        string here = Scenes.ActiveName;
        string next = LoadingOverlay.NextScene;
        if (next == here)
            return;
        bool continuesChain = here != Home && lastReturnableChange?.To == here;
        SceneChange? previous = continuesChain ? lastReturnableChange : null;
        lastReturnableChange = ReturnableScenes.Contains(here) ? new(here, next, reopen, previous) : null;
    }

    public static void Register() => Scenes.Loaded += HandleNewScene;

    static void HandleNewScene(string scene)
    {
        IsReopening = false;
        if (lastReturnableChange is not { } change || scene == change.To)
            return;
        bool isReturn = scene == change.From;
        if (!isReturn)
        {
            // Going on to any other scene ends the way back.
            lastReturnableChange = null;
            return;
        }
        lastReturnableChange = change.Previous;
        if (PendingHomeActions.IsWaiting)
            return;
        IsReopening = true;
        RoutineHost.Run(ReopenAfterLoading(scene, change.Reopen));
    }

    static IEnumerator ReopenAfterLoading(string scene, Action reopen)
    {
        yield return Wait.Until(static () => !LoadingOverlay.IsLoadingScene);
        if (!IsReopening || Scenes.ActiveName != scene)
            yield break;
        IsReopening = false;
        if (PopupManager.IsScreenFree)
            reopen();
    }
}
