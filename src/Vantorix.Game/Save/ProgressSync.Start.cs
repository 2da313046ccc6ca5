using System.Collections;

namespace Vantorix.Game;

// Synchronises during the loading screen. The player has not seen anything yet, so the server's save can replace the
// local one without a notice.
public sealed partial class ProgressSync
{
    /// <summary>How many seconds to wait for the connection. The server may be starting or far away.</summary>
    const float ConnectTimeout = 2.5f;

    /// <summary>How many seconds to wait for a connected server to answer.</summary>
    const float ResponseTimeout = 8;

    /// <summary>
    /// Whether the game is still loading, so that the player has not seen any screen yet. <see cref="ReplaceLocal"/>
    /// then restarts the game without a notice.
    /// </summary>
    static bool isStarting;

    /// <summary>Whether the server has answered a save in this run.</summary>
    static bool hasServerAnswered;

    /// <summary>Whether the server may have newer progress than this device.</summary>
    static bool CanServerBeNewer
    {
        get
        {
            // If this game has just started the server itself, no other device can have used it since the last game.
            bool mayHavePlayedElsewhere = PlayerAccount.IsSignedIn && !ServerLink.HasStartedServer;
            if (mayHavePlayedElsewhere)
                return true;
            // A device that was used before, but has no progress, must have lost its folder.
            return ProtectedData.Get(SaveKeys.CampaignLevel) == 0 && !DeviceIdentity.IsNew;
        }
    }

    /// <summary>
    /// Call this before the first request, because a nearby server answers while the first frame is still on screen.
    /// </summary>
    internal static void BeginStart() => isStarting = true;

    /// <summary>
    /// Runs <paramref name="next"/> once the server has answered the first save. It does not wait if there is no server
    /// or if the server cannot have newer progress, and only some seconds for a slow server.
    /// </summary>
    public static void SyncBeforeFirstScreen(Action next)
    {
        if (CanSave && ServerLink.MayAnswer && CanServerBeNewer)
            Instance.StartRoutine(WaitForFirstSync(next));
        else
            OpenFirstScreen(next);
    }

    static void OpenFirstScreen(Action next)
    {
        isStarting = false;
        next();
    }

    static IEnumerator WaitForFirstSync(Action next)
    {
        double startTime = Time.UnscaledNow;
        while (GameExit.MustRestartInWindow || SavedGamePopup.HasInstance || MustWaitForAnswer(startTime))
            yield return null;
        OpenFirstScreen(next);
    }

    static bool MustWaitForAnswer(double startTime)
    {
        if (hasServerAnswered || !CanServerBeNewer || !ServerLink.MayAnswer)
            return false;
        float timeout = ServerLink.IsUp ? ResponseTimeout : ConnectTimeout;
        return Time.UnscaledNow < startTime + timeout;
    }
}
