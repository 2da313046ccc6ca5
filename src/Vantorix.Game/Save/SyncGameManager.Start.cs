using System.Collections;

namespace Vantorix.Game;

// While the bar of the start runs, nobody has seen anything yet: what the server has takes its place without a word.
public sealed partial class SyncGameManager
{
    /// <summary>For a server that starts or is far away, and for one that is there.</summary>
    const float WaitForServer = 2.5f, WaitForAnswer = 8;

    /// <summary>The first screen waits; the server has said whose progress counts.</summary>
    static bool isStarting, hasMet;

    /// <summary>Another device may have played on, or this one has lost its folder.</summary>
    static bool ExpectsProgress => MGMonoAccount.IsSignedIn && !ServerLink.IsFresh || DecodeData.Get(GAMESTATE.LEVEL) == 0 && !DeviceIdentity.IsNew;

    /// <summary>Before anything is asked of the server: a near one answers while the first picture still stands there.</summary>
    internal static void BeginStart() => isStarting = true;

    /// <summary>Goes on at once without a server, and with a slow one after some seconds.</summary>
    public static void BeforeFirstScreen(Action next)
    {
        if (canSave && ServerLink.MayAnswer && ExpectsProgress)
            Instance.StartRoutine(Meet(next));
        else
            GoOn(next);
    }

    static void GoOn(Action start)
    {
        isStarting = false;
        start();
    }

    static IEnumerator Meet(Action next)
    {
        double begun = Time.UnscaledNow;
        while (SyncUtils.IsToBeginAgain || SavedGamePopup.hasInstance || !hasMet && ExpectsProgress && ServerLink.MayAnswer && Time.UnscaledNow < begun + (ServerLink.IsUp ? WaitForAnswer : WaitForServer))
            yield return null;
        GoOn(next);
    }
}
