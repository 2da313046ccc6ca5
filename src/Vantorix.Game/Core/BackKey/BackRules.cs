namespace Vantorix.Game;

/// <summary>The rules of the back key: a list of steps for each kind of screen. The first step that returns true ends the press.</summary>
static class BackRules
{
    /// <summary>Indexed by the scene's <see cref="EventBackButton.type"/>. Unknown numbers do nothing.</summary>
    static readonly Dictionary<int, Func<bool>[]> Steps = new()
    {
        [0] = [ClosePopup, AskToQuit],
        [1] = [ClosePopup, ToChooserOrHome],
        [2] = [ClosePopup, LeaveHangar, ToWhereFrom, ToChooser, To("Home")],
        [3] = [HideTopPopup],
        [4] = [ClosePopup, ToChooserOrHome],
        [5] = [],
        [6] = [ClosePopup, WayBack.Go],
        [7] = [ToViewed("Tournament"), To("ChoseLevel")],
        [8] = [ClosePopup, UIPVPRanking.Leave],
        [9] = [ClosePopup, ToViewed("TournamentLeague"), To("ChoseLevel")],
        [10] = [],
        [11] = [HideTopPopup, NothingInBattle, NothingBeforeTheEnd, To("Event")],
        [12] = [ClosePopup, To("Home")],
        [13] = [NothingInBattle, ClosePopup, ForgetBossDamage, To("BossWorldLoopy")],
        [14] = [HideLoading, ClosePopup, To("EndLessChose")],
        [15] = [],
        [16] = [HideTopPopup],
        [17] = [ClosePopup, LeaveArena, To("EndLessChose")],
        [18] = [ClosePopup, To("ArenaHome")],
        [19] = [NothingInBattle, ClosePopup, To("ClanHome")],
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
    public static bool IsIgnored() => GAMESTATE.isWaiting || (WaitScene.instanceExists && WaitScene.Instance.isForceShowLoading);

    public static bool IsBusy() => (GameContext.hasInstance && GameContext.Instance.isTutorial) || ItemManager.isTutorial || ItemManager.isUsingFusion;

    /// <summary>Closes the top popup. One that is already closing uses up the press as well.</summary>
    static bool ClosePopup() => PopupManager.Instance.SequenceHidePopup();

    static bool HideTopPopup() => PopupManager.Instance.popupStacks.Count > 0 && ClosePopup();

    /// <summary>On a home screen that has just appeared, the press is ignored: a player who is hurrying home does not want to quit.</summary>
    static bool AskToQuit()
    {
        if (EventBackButton.Instance.IsNew)
            return true;
        UISetting.AskToQuit();
        return true;
    }

    static Func<bool> To(string scene) => () =>
    {
        WaitScene.LoadScene(scene);
        return true;
    };

    static bool ToWhereFrom() => WayBack.Scene is { } scene && To(scene)();

    static bool ToChooser() => ItemManager.isBackSelectLV && To("ChoseLevel")();

    static bool ToChooserOrHome() => ToChooser() || (DecodeData.Get(GAMESTATE.LEVEL) > 2 && To("Home")());

    static Func<bool> ToViewed(string scene) => () =>
    {
        bool viewing = ItemManager.isFromViewingTour;
        ItemManager.isFromViewingTour = false;
        return viewing && To(scene)();
    };

    static bool NothingInBattle() => GameManager.state == GameManager.State.Playing;

    static bool NothingBeforeTheEnd() => !EventBackButton.Instance.endGameSuccess;

    // The steps below only clean up and return false, so that the following step runs.

    static bool LeaveHangar()
    {
        ItemManager.ForgetTrial();
        UIUpgradeShip.instance?.LeaveSkins();
        return false;
    }

    static bool ForgetBossDamage()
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
