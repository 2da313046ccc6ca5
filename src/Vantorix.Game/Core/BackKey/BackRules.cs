namespace Vantorix.Game;

/// <summary>The back key's rule of each kind of screen: steps in order, of which the first that does something ends the press.</summary>
static class BackRules
{
    /// <summary>By the number that the scene's <see cref="EventBackButton"/> carries; an unknown one does nothing.</summary>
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

    /// <summary>A server is being waited for.</summary>
    public static bool IsIgnored() => GAMESTATE.isWaiting || (WaitScene.instanceExists && WaitScene.Instance.isForceShowLoading);

    public static bool IsBusy() => (GameContext.hasInstance && GameContext.Instance.isTutorial) || ItemManager.isTutorial || ItemManager.isUsingFusion;

    /// <summary>A popup on its way out uses up the press as well.</summary>
    static bool ClosePopup() => PopupManager.Instance.SequenceHidePopup();

    static bool HideTopPopup() => PopupManager.Instance.popupStacks.Count > 0 && ClosePopup();

    /// <summary>Nobody who hurries home wants to leave the game.</summary>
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

    // These only tidy up; the press goes on.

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
