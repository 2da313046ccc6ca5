namespace Vantorix.Game;

/// <summary>
/// The rules of the back key: a list of steps for each kind of screen. The first step that returns true ends the press.
/// </summary>
static class BackRules
{
    /// <summary>Indexed by the scene's <see cref="EventBackButton.type"/>. Unknown numbers do nothing.</summary>
    static readonly Dictionary<int, Func<bool>[]> Steps = new()
    {
        [0] = [ClosePopup, AskToQuit],
        [1] = [ClosePopup, ToLevelMapOrHome],
        [2] = [ClosePopup, LeaveHangar, ToPreviousScene, ToLevelMap, To("Home")],
        [3] = [HideTopPopup],
        [4] = [ClosePopup, ToLevelMapOrHome],
        [5] = [],
        [6] = [ClosePopup, SceneHistory.GoBack],
        [7] = [ToIfViewingTour("Tournament"), To("ChoseLevel")],
        [8] = [ClosePopup, UIPVPRanking.Leave],
        [9] = [ClosePopup, ToIfViewingTour("TournamentLeague"), To("ChoseLevel")],
        [10] = [],
        [11] = [HideTopPopup, IgnoreInBattle, IgnoreBeforeEnd, To("Event")],
        [12] = [ClosePopup, To("Home")],
        [13] = [IgnoreInBattle, ClosePopup, ResetBossDamage, To("BossWorldLoopy")],
        [14] = [HideLoading, ClosePopup, To("EndLessChose")],
        [15] = [],
        [16] = [HideTopPopup],
        [17] = [ClosePopup, LeaveArena, To("EndLessChose")],
        [18] = [ClosePopup, To("ArenaHome")],
        [19] = [IgnoreInBattle, ClosePopup, To("ClanHome")],
        [20] = [HideTopPopup],
        [21] = [HideTopPopup, To("ClanHome")],
        [22] = [HideTopPopup],
        [23] = [HideTopPopup, To("ChoseLevel")],
        [24] = [HideTopPopup],
        [25] = [ClosePopup, To("ClanHome")],
        [26] = [ClosePopup, MapModes.GoBack],
        [27] = [ClosePopup, To("NewLeaderBoard")],
    };

    public static void Apply(EventBackButton button) => Steps.GetValueOrDefault(button.type)?.Any(step => step());

    /// <summary>Whether the back key is ignored, because the game is waiting for a server or a scene.</summary>
    public static bool IsIgnored() =>
        GAMESTATE.isWaiting || (WaitScene.instanceExists && WaitScene.Instance.isForceShowLoading);

    public static bool IsBusy() =>
        (GameContext.hasInstance && GameContext.Instance.isTutorial)
        || ItemManager.isTutorial
        || ItemManager.isUsingFusion;

    /// <summary>Closes the top popup. One that is already closing uses up the press as well.</summary>
    static bool ClosePopup() => PopupManager.Instance.SequenceHidePopup();

    static bool HideTopPopup() => PopupManager.Instance.popupStacks.Count > 0 && ClosePopup();

    /// <summary>
    /// On a home screen that has just appeared, the press is ignored: a player who is hurrying home does not want to
    /// quit.
    /// </summary>
    static bool AskToQuit()
    {
        if (EventBackButton.Instance.IsNew)
            return true;
        UISetting.AskToQuit();
        return true;
    }

    static Func<bool> To(string scene) =>
        () =>
        {
            WaitScene.LoadScene(scene);
            return true;
        };

    static bool ToPreviousScene() => SceneHistory.PreviousScene is { } scene && To(scene)();

    static bool ToLevelMap() => ItemManager.isBackSelectLV && To("ChoseLevel")();

    static bool ToLevelMapOrHome() => ToLevelMap() || (DecodeData.Get(SaveKeys.LEVEL) > 2 && To("Home")());

    static Func<bool> ToIfViewingTour(string scene) =>
        () =>
        {
            bool isViewing = ItemManager.isFromViewingTour;
            ItemManager.isFromViewingTour = false;
            return isViewing && To(scene)();
        };

    static bool IgnoreInBattle() => GameManager.state == GameManager.State.Playing;

    static bool IgnoreBeforeEnd() => !EventBackButton.Instance.endGameSuccess;

    // The steps below only clean up and return false, so that the following step runs.

    static bool LeaveHangar()
    {
        ItemManager.EndTrial();
        UIUpgradeShip.instance?.LeaveSkins();
        return false;
    }

    static bool ResetBossDamage()
    {
        ItemManager.totalDamageInTurn = 0;
        return false;
    }

    static bool LeaveArena()
    {
        ItemManager.pvpMode = PvPMode.None;
        return false;
    }

    static bool HideLoading()
    {
        WaitScene.HideLoading();
        return false;
    }
}
