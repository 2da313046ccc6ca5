namespace Vantorix.Game;

/// <summary>
/// Reports to the clan server the clan points that the player has earned anywhere in the game, and those for the VIP
/// level. Reports are stored until the server has received them, even after a restart. If the player has
/// left the clan meanwhile, the server refuses them, and nothing is shown.
/// </summary>
static class ClanEarnings
{
    static readonly ReportQueue<ReportClanPointsRequest> PointReports = new("ClanPointsOwed", Send);
    static readonly ReportQueue<ClaimVipClanPointsRequest> VipReports = new("ClanVipOwed", Send);

    /// <summary>
    /// Whether the reports are being sent. A new day adds a dozen at once; if each of them sent the whole queue, the
    /// player would exceed the server's rate limit.
    /// </summary>
    static bool isSending;

    static ClanEarnings() => World.OnReset(static () => isSending = false);

    static bool IsAllSent => PointReports.Count + VipReports.Count == 0;

    /// <summary>Days since 1970.</summary>
    static int Today => (int)(TrustedTime.Instance.UtcNow - DateTime.UnixEpoch).TotalDays;

    /// <summary>Reports clan points. Points from the same source on the same day share a report.</summary>
    public static void ReportPoints(ClanPointSource source, int amount)
    {
        ReportClanPointsRequest report = new()
        {
            Source = source,
            Points = amount,
            ClanName = OwnClan.Name,
            Day = Today,
            ReportId = BindingTokens.Create(),
        };
        PointReports.MergeOrEnqueue(
            report,
            tryMerge: waiting =>
            {
                bool canShareReport =
                    waiting.Source == source && waiting.ClanName == report.ClanName && waiting.Day == report.Day;
                if (!canShareReport)
                    return false;
                waiting.Points = waiting.Points.AddSaturated(amount);
                return true;
            }
        );
        SendReports();
    }

    /// <summary>Reports the VIP level, which brings clan points once a day.</summary>
    public static void ReportVipLevel(int vip)
    {
        ClaimVipClanPointsRequest report = new()
        {
            VipLevel = vip,
            ClanName = OwnClan.Name,
            Day = Today,
        };
        // One report a day is enough, so this one is dropped if another is waiting.
        VipReports.MergeOrEnqueue(
            report,
            tryMerge: waiting => waiting.ClanName == report.ClanName && waiting.Day == report.Day
        );
        SendReports();
    }

    /// <summary>Sends all stored reports in the background.</summary>
    public static void SendReports()
    {
        if (isSending || IsAllSent)
            return;
        isSending = true;
        PointReports.SendAll(() =>
            VipReports.SendAll(static () =>
            {
                isSending = false;
                if (IsAllSent && GameObject.FindFirst<ClanScreen>() is { } screen)
                    screen.RefreshOwnClan();
            })
        );
    }

    /// <summary>
    /// Sends a report. One that the server refuses is also finished, because it would refuse it again.
    /// </summary>
    static void Send(ClanRequest<ClanBaseResponse> report, Action<bool> onResult) =>
        ClanRequests.Send(
            report,
            done: _ => onResult(true),
            failed: _ => onResult(false),
            refused: _ => onResult(true)
        );
}
