namespace Vantorix.Game;

/// <summary>Reports players and purchases to the report server.</summary>
public sealed class PlayerReports : PersistentSingleton<PlayerReports>
{
    const string FirstOpenKey = "korvofisrtOpen";
    const string LastOpenDayKey = "lastOpenDay";
    const string OperatingSystem = "Android";
    const float SessionDelay = 10;

    bool hasStartedSession;

    public static bool IsNetworkAvailable => ServerIdentity.IsNetworkAvailable;

    /// <summary>Sent once per installation.</summary>
    public void ReportFirstOpen()
    {
        if (!IsNetworkAvailable || SaveData.GetInt(FirstOpenKey, 1) != 1)
            return;
        SaveData.SetInt(FirstOpenKey, 0);
        SaveData.SetInt(LastOpenDayKey, GameCalendar.Today);
        Send(new ReportFirstStartRequest());
    }

    /// <summary>
    /// Starts the session in the first menu of a run: the map for new players, the home screen for all others.
    /// </summary>
    public void StartSessionInMenu()
    {
        if (hasStartedSession)
            return;
        hasStartedSession = true;
        ReportSessionAfterDelay();
    }

    /// <summary>Waits some seconds, so that a server which is still starting can be reached.</summary>
    public void ReportSessionAfterDelay() =>
        CallLater(
            () =>
            {
                if (!IsNetworkAvailable)
                    return;
                ReportFirstOpen();
                if (SaveData.GetInt(LastOpenDayKey) != GameCalendar.Today)
                    ReportReturn(advertCampaign: null);
                SaveData.SetInt(LastOpenDayKey, GameCalendar.Today);
                Send(new ReportSessionRequest());
            },
            SessionDelay
        );

    /// <summary>Reports that the player has returned on another day.</summary>
    public void ReportReturn(string? advertCampaign)
    {
        if (IsNetworkAvailable)
            Send(new ReportReturnRequest { Campaign = advertCampaign });
    }

    public void ReportPayment(RevenueType type, string? network, float amount, string currency)
    {
        if (IsNetworkAvailable)
            Send(
                new ReportRevenueRequest
                {
                    RevenueType = type,
                    AdvertNetwork = network,
                    Amount = amount,
                    Currency = currency,
                }
            );
    }

    void Send(PlayerReportRequest report)
    {
        report.DeviceId = ServerIdentity.GetDeviceId();
        report.OperatingSystem = OperatingSystem;
        report.CountryCode = Countries.GetOwnCode();
        ReportRequests.Send<ReportBaseResponse>(report, static _ => { });
    }
}
