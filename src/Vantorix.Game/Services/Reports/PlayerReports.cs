namespace Vantorix.Game;

/// <summary>Reports players and purchases to the report server.</summary>
public sealed class PlayerReports : PersistentSingleton<PlayerReports>
{
    /// <summary>The spelling is odd, but must stay, because existing saves contain this key.</summary>
    const string FirstOpenKey = "korvofisrtOpen";
    const string LastOpenDayKey = "lastOpenDay";
    const string OperatingSystem = "Android";
    const float SessionDelay = 10;

    bool hasStartedSession;

    /// <summary>Sent once per installation.</summary>
    public void ReportFirstOpen()
    {
        if (!ServerLink.IsUp || SaveData.GetInt(FirstOpenKey, 1) != 1)
            return;
        SaveData.SetInt(FirstOpenKey, 0);
        // On the first day, the player has not returned yet.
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
                if (!ServerLink.IsUp)
                    return;
                ReportFirstOpen();
                bool hasReturned = SaveData.GetInt(LastOpenDayKey) != GameCalendar.Today;
                if (hasReturned)
                    ReportReturn(advertCampaign: null);
                SaveData.SetInt(LastOpenDayKey, GameCalendar.Today);
                Send(new ReportSessionRequest());
            },
            SessionDelay
        );

    /// <summary>Reports that the player has returned on another day.</summary>
    public void ReportReturn(string? advertCampaign)
    {
        if (ServerLink.IsUp)
            Send(new ReportReturnRequest { AdvertCampaign = advertCampaign });
    }

    public void ReportPayment(RevenueType type, string? network, float amount, string currency)
    {
        if (ServerLink.IsUp)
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
