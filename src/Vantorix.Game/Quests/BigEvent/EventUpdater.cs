using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Requests the current events from the server when the home screen opens, at most every five minutes. Waits for a
/// connection if necessary.
/// </summary>
public static class EventUpdater
{
    const float RequestIntervalSeconds = 300;

    /// <summary>Time of the last request; 0 to allow the next one at once.</summary>
    static double lastRequestTime;

    static EventUpdater() => World.OnReset(static () => lastRequestTime = 0);

    public static void Register() =>
        Scenes.Loaded += static scene =>
        {
            bool isOutdated =
                lastRequestTime == 0 || Time.SecondsSinceLaunch - lastRequestTime > RequestIntervalSeconds;
            if (scene == "Home" && ServerLink.IsOpen && isOutdated)
                RoutineHost.Run(RequestEvents());
        };

    static IEnumerator RequestEvents()
    {
        yield return Wait.Until(static () => ServerLink.IsUp || !ServerLink.IsOpen);
        if (!ServerLink.IsUp)
            yield break;
        lastRequestTime = Time.SecondsSinceLaunch;
        EventRequests.ReadMiniEvents();
        // The home screen shows that an award can be claimed. An award whose response was lost is paid there.
        EventRequests.ReadInfo(static isKnown =>
        {
            if (!isKnown)
                lastRequestTime = 0;
            else if (BigEvent.Status == BigEventStatus.Over)
                EventRequests.ReadAward(static () => UnclaimedRewards.Add(EventRankAward.PayInterruptedClaim()));
        });
    }
}
