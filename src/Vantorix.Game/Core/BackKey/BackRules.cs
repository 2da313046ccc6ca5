namespace Vantorix.Game;

/// <summary>
/// The rules of the back key: a list of steps for each kind of screen. The first step that returns true ends the press.
/// </summary>
static class BackRules
{
    /// <summary>New players stay on the level map until they have got beyond this level.</summary>
    const int LastLevelWithoutHome = 2;

    /// <summary>
    /// By the <see cref="SceneBackKey.RuleNumber"/> that a scene sets in its template. A comment names the scenes that
    /// use a rule; the other rules are unused. Unknown numbers do nothing.
    /// </summary>
    static readonly Dictionary<int, Func<bool>[]> StepsByRule = new()
    {
        [0] = [ClosePopup, AskToQuit], // Home
        [1] = [ClosePopup, GoToLevelMapOrHome], // Level map
        [2] = [ClosePopup, LeaveHangar, GoToPreviousScene, GoToLevelMap, GoToScene("Home")], // Hangar
        [3] = [ClosePopupIfOpen],
        [4] = [ClosePopup, GoToLevelMapOrHome],
        [5] = [], // Tutorial of matches
        [6] = [ClosePopup, SceneHistory.GoBack], // Most other screens
        [7] = [GoToSceneAfterTournament("Tournament"), GoToScene("ChoseLevel")],
        [8] = [ClosePopup, MatchRankingScreen.ReturnToPreviousScreen], // Ranking of matches
        [9] = [ClosePopup, GoToSceneAfterTournament("TournamentLeague"), GoToScene("ChoseLevel")],
        [10] = [],
        [11] = [ClosePopupIfOpen, IgnoreInBattle, IgnoreBeforeEnd, GoToScene("Event")],
        [12] = [ClosePopup, GoToScene("Home")],
        [13] = [IgnoreInBattle, ClosePopup, GoToScene("BossWorldLoopy")],
        [14] = [HideLoading, ClosePopup, GoToScene("EndLessChose")],
        [15] = [],
        [16] = [ClosePopupIfOpen], // Scenes without a rule of their own
        [17] = [ClosePopup, LeaveArena, GoToScene("EndLessChose")], // Arena
        [18] = [ClosePopup, GoToScene("ArenaHome")],
        [19] = [IgnoreInBattle, ClosePopup, GoToScene("ClanHome")],
        [20] = [ClosePopupIfOpen],
        [21] = [ClosePopupIfOpen, GoToScene("ClanHome")], // Clan battle, clan tour
        [22] = [ClosePopupIfOpen],
        [23] = [ClosePopupIfOpen, GoToScene("ChoseLevel")],
        [24] = [ClosePopupIfOpen],
        [25] = [ClosePopup, GoToScene("ClanHome")], // Clan boss
        [26] = [ClosePopup, MapModes.GoBack], // Modes that the level map leads to
        [27] = [ClosePopup, GoToScene("NewLeaderBoard")], // Hall of the best
    };

    public static void RunRule(SceneBackKey scene)
    {
        foreach (Func<bool> step in StepsByRule.GetValueOrDefault(scene.RuleNumber) ?? [])
        {
            if (step())
                return;
        }
    }

    /// <summary>Whether the back key is ignored, because the game is waiting for a server or a scene.</summary>
    public static bool IsIgnored() =>
        OpenScreens.IsWaitingForServer || (LoadingOverlay.InstanceExists && LoadingOverlay.Instance.IsKeptOpen);

    public static bool IsBusy() =>
        (GameContext.HasInstance && GameContext.Instance.IsTutorial)
        || OpenScreens.IsModeIntroductionRunning
        || OpenScreens.IsFusingStones;

    /// <summary>Closes the top popup. One that is already closing uses up the press as well.</summary>
    static bool ClosePopup() => PopupManager.Instance.HideTopPopup();

    static bool ClosePopupIfOpen() => PopupManager.Instance.OpenPopups.Count > 0 && ClosePopup();

    /// <summary>
    /// On a home screen that has just appeared, the press is ignored: a player who is hurrying home does not want to
    /// quit.
    /// </summary>
    static bool AskToQuit()
    {
        if (SceneBackKey.Instance.IsScreenNew)
            return true;
        SettingsPopup.AskToQuit();
        return true;
    }

    static Func<bool> GoToScene(string scene) =>
        () =>
        {
            LoadingOverlay.LoadScene(scene);
            return true;
        };

    static bool GoToPreviousScene() => SceneHistory.PreviousScene is { } scene && GoToScene(scene)();

    static bool GoToLevelMap() => NextScreen.ShouldReturnToLevelMap && GoToScene("ChoseLevel")();

    static bool GoToLevelMapOrHome()
    {
        bool isHomeOpen = ProtectedData.Get(SaveKeys.CampaignLevel) > LastLevelWithoutHome;
        return GoToLevelMap() || (isHomeOpen && GoToScene("Home")());
    }

    static Func<bool> GoToSceneAfterTournament(string scene) =>
        () =>
        {
            bool isViewing = LastBattle.HasWatchedTournament;
            LastBattle.HasWatchedTournament = false;
            return isViewing && GoToScene(scene)();
        };

    static bool IgnoreInBattle() => BattleManager.State == BattleState.Playing;

    static bool IgnoreBeforeEnd() => !SceneBackKey.Instance.IsResultShown;

    // The steps below only clean up and return false, so that the following step runs.

    static bool LeaveHangar()
    {
        CurrentTrial.End();
        ShipDetailsPanel.Instance?.OfferPreviewedSkinPieces();
        return false;
    }

    static bool LeaveArena()
    {
        CurrentBattle.ReportedMatchKind = ReportedMatchKind.None;
        return false;
    }

    static bool HideLoading()
    {
        LoadingOverlay.Close();
        return false;
    }
}
