namespace Vantorix.Game;

/// <summary>
/// The rules of the back key: a list of steps for each kind of screen. The first step that returns true ends the press.
/// </summary>
static class BackRules
{
    /// <summary>New players stay on the level map until they have got beyond this level.</summary>
    const int LastLevelWithoutHome = 2;

    static readonly Dictionary<BackRule, Func<bool>[]> StepsByRule = new()
    {
        [BackRule.AskToQuit] = [ClosePopup, AskToQuit],
        [BackRule.GoToPreviousScene] = [ClosePopup, SceneHistory.GoBack],
        [BackRule.OnlyClosePopups] = [ClosePopup],
        [BackRule.Ignore] = [],
        [BackRule.LeaveLevelMap] = [ClosePopup, GoToLevelMapOrHome],
        [BackRule.LeaveHangar] = [ClosePopup, EndTrial, GoToPreviousScene, ReturnToLevelMap, GoToScene("Home")],
        [BackRule.LeaveArena] = [ClosePopup, ForgetArenaMatch, GoToScene("MatchHub")],
        [BackRule.LeaveMapMode] = [ClosePopup, MapModeList.GoBack],
        [BackRule.LeaveMatchRanking] = [ClosePopup, MatchRankingScreen.ReturnToPreviousScreen],
        [BackRule.GoToLeaderboards] = [ClosePopup, GoToScene("LeaderboardList")],
        [BackRule.GoToClan] = [ClosePopup, GoToScene("Clan")],
        [BackRule.GoHome] = [ClosePopup, GoToScene("Home")],
        [BackRule.GoToLevelMap] = [ClosePopup, GoToScene("CampaignMap")],
        [BackRule.GoToArena] = [ClosePopup, GoToScene("Arena")],
        [BackRule.LeaveClanBattle] = [IgnoreInBattle, ClosePopup, GoToScene("Clan")],
        [BackRule.LeaveWorldBossBattle] = [IgnoreInBattle, ClosePopup, GoToScene("WorldBoss")],
        [BackRule.LeaveEndlessBattle] = [HideLoading, ClosePopup, GoToScene("MatchHub")],
        [BackRule.LeaveEventBattle] = [ClosePopup, IgnoreInBattle, IgnoreBeforeResult, GoToScene("Event")],
        [BackRule.LeaveTournamentBattle] = [ReturnToWatchedTournament, GoToScene("CampaignMap")],
    };

    public static void RunRule(BackRule rule)
    {
        foreach (Func<bool> step in StepsByRule[rule])
        {
            if (step())
                return;
        }
    }

    /// <summary>Whether the game is waiting for a server or a scene. Nothing reacts to keys then.</summary>
    public static bool IsWaiting() =>
        OpenScreens.IsWaitingForServer || (LoadingOverlay.HasInstance && LoadingOverlay.Instance.IsKeptOpen);

    /// <summary>
    /// Whether something is running that the player must not leave. Only the steps from <see
    /// cref="IBackStep.AlwaysActiveOrder"/> on react to the back key then.
    /// </summary>
    public static bool IsUninterruptible() =>
        (GameContext.HasInstance && GameContext.Instance.IsTutorial)
        || OpenScreens.IsModeIntroductionRunning
        || OpenScreens.IsFusingStones;

    /// <summary>Closes the top popup. One that is already closing uses up the press as well.</summary>
    static bool ClosePopup() => PopupManager.Instance.HideTopPopup();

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

    static bool ReturnToLevelMap() => NextScreen.ShouldReturnToLevelMap && GoToScene("CampaignMap")();

    static bool GoToLevelMapOrHome()
    {
        bool isHomeOpen = ProtectedData.Get(SaveKeys.CampaignLevel) > LastLevelWithoutHome;
        return ReturnToLevelMap() || (isHomeOpen && GoToScene("Home")());
    }

    static bool ReturnToWatchedTournament()
    {
        bool hasWatched = LastBattle.HasWatchedTournament;
        LastBattle.HasWatchedTournament = false;
        return hasWatched && GoToScene("Tournament")();
    }

    static bool IgnoreInBattle() => BattleManager.State == BattleState.Playing;

    static bool IgnoreBeforeResult() => !SceneBackKey.Instance.IsResultShown;

    // The steps below only clean up and return false, so that the following step runs.

    static bool EndTrial()
    {
        CurrentTrial.End();
        HangarDetailsPanel.Instance?.OfferPreviewedSkinPieces();
        return false;
    }

    static bool ForgetArenaMatch()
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
