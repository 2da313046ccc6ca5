namespace Vantorix.Game;

/// <summary>Reports players and purchases to the report server.</summary>
public sealed class KorvoAnalyticManager : PersistentSingleton<KorvoAnalyticManager>
{
    const string FirstOpenKey = "korvofisrtOpen";
    const string LastDayKey = "lastOpenDay";
    const string System = "Android";
    const float SessionDelay = 10;

    bool hasStartedSession;

    sealed class Sender : ARRequestBehaviour<ARBaseRequest, ARBaseResponse>
    {
        public void Send(ARBaseRequest request) => SendRequest(request);
    }

    public static bool IsNetworkAvailable => SyncUtils.IsNetworkAvailable;

    /// <summary>Sent once per installation.</summary>
    public void FirstOpenReport()
    {
        if (!IsNetworkAvailable || MGEncryptedData.GetInt(FirstOpenKey, 1) != 1)
            return;
        MGEncryptedData.SetInt(FirstOpenKey, 0);
        MGEncryptedData.SetInt(LastDayKey, GameCalendar.Today);
        Send(new FirstOpenRequest());
    }

    /// <summary>
    /// Starts the session in the first menu of a run: the map for new players, the home screen for all others.
    /// </summary>
    public void StartSessionInMenu()
    {
        if (hasStartedSession)
            return;
        hasStartedSession = true;
        SessionStart();
    }

    /// <summary>Waits some seconds, so that a server which is still starting can be reached.</summary>
    public void SessionStart() =>
        Invoke(
            () =>
            {
                if (!IsNetworkAvailable)
                    return;
                FirstOpenReport();
                if (MGEncryptedData.GetInt(LastDayKey) != GameCalendar.Today)
                    RetentionReport(null);
                MGEncryptedData.SetInt(LastDayKey, GameCalendar.Today);
                Send(new SessionStartRequest());
            },
            SessionDelay
        );

    /// <summary>Reports a player who has played before, on another day.</summary>
    public void RetentionReport(string? campaign)
    {
        if (IsNetworkAvailable)
            Send(new UserRetentionRequest { campaign = campaign });
    }

    /// <summary>Reports a payment.</summary>
    public void LTVReport(ActivityType activityType, string? network, float amount, string currency)
    {
        if (IsNetworkAvailable)
            Send(
                new UserActivityRequest
                {
                    actType = activityType,
                    network = network,
                    amount = amount,
                    currency = currency,
                }
            );
    }

    void Send(PlayerReport report)
    {
        report.id = SyncUtils.GetDeviceId();
        report.os = System;
        report.country = FlagManager.GetMyCountryCode();
        GameObject.GetOrAdd<Sender>().Send(report);
    }
}
