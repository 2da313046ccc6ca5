using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Requests the current events from the server when the home screen opens, at most every five minutes. Waits for a
/// connection if necessary.
/// </summary>
public static class EventUpdater
{
    const float RequestInterval = 300;

    /// <summary>Time of the last request; 0 to allow the next one at once.</summary>
    static double lastRequest;

    static EventUpdater() => World.OnReset(static () => lastRequest = 0);

    public static void Register() =>
        Scenes.Loaded += static scene =>
        {
            bool isOutdated = lastRequest == 0 || Time.RealSinceStart - lastRequest > RequestInterval;
            if (scene == "Home" && ServerLink.IsOpen && isOutdated)
                MGRoutineHost.StartCor(RequestEvents());
        };

    static IEnumerator RequestEvents()
    {
        yield return Wait.Until(static () => ServerLink.IsUp || !ServerLink.IsOpen);
        if (!ServerLink.IsUp)
            yield break;
        lastRequest = Time.RealSinceStart;
        GameRequests.mGetMiniEventInfo.Request();
        // The home screen shows that an award can be claimed. An award whose response was lost is paid there.
        GameRequests.mGetEventInfo.Request(static isKnown =>
        {
            if (!isKnown)
                lastRequest = 0;
            else if (TimeEvent.status == TimeEvent.Over)
                GameRequests.mGetAwardEvent.Request(static () =>
                    UnclaimedRewards.Add(EventAward.PayInterruptedClaim())
                );
        });
    }
}
