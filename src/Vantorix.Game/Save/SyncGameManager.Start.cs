using System.Collections;

namespace Vantorix.Game;

// Synchronises during the loading screen. The player has not seen anything yet, so the server's save can replace the local one without a notice.
public sealed partial class SyncGameManager
{
    /// <summary>Seconds to wait for a server that is starting or far away, and for the response of a connected one.</summary>
    const float WaitForServer = 2.5f, WaitForAnswer = 8;

    /// <summary>Whether the first screen is still waiting, and whether the server has answered a save in this run.</summary>
    static bool isStarting, hasMet;

    /// <summary>Whether the server may have newer progress: another device may have played on, or this one may have lost its folder.</summary>
    static bool ExpectsProgress => MGMonoAccount.IsSignedIn && !ServerLink.IsFresh || DecodeData.Get(GAMESTATE.LEVEL) == 0 && !DeviceIdentity.IsNew;

    /// <summary>Must run before the first request, because a nearby server answers while the first frame is still on screen.</summary>
    internal static void BeginStart() => isStarting = true;

    /// <summary>
    /// Runs <paramref name="next"/> once the server has answered. Does not wait without a server, and only some seconds for a slow one.
    /// </summary>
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
