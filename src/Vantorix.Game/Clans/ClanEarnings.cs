namespace Vantorix.Game;

/// <summary>
/// Clan points earned all over the game. They are stored until the clan server has received them, even after a restart.
/// If the player has left that clan meanwhile, the server refuses them, and nothing is shown.
/// </summary>
static class ClanEarnings
{
    static readonly ReportQueue<ContributeClanPointRequest> pointReports = new("ClanPointsOwed", Send);
    static readonly ReportQueue<ClaimVipClanGoldRequest> VipReports = new("ClanVipOwed", Send);

    /// <summary>
    /// Whether the reports are being sent. A new day adds a dozen at once; if each of them sent the whole queue, the
    /// player would exceed the server's rate limit.
    /// </summary>
    static bool isSending;

    static ClanEarnings() => World.OnReset(static () => isSending = false);

    static bool IsAllSent => pointReports.Count + VipReports.Count == 0;

    /// <summary>Days since 1970.</summary>
    static int Today => (int)(TrustedTime.Instance.UtcNow - DateTime.UnixEpoch).TotalDays;

    public static void ReportPoints(ClanPointSource source, int amount)
    {
        ContributeClanPointRequest report = new()
        {
            Source = source,
            Points = amount,
            ClanName = OwnClan.Name,
            Day = Today,
            ReportId = GameUtilities.NewActionToken(),
        };
        pointReports.MergeOrEnqueue(
            report,
            waiting =>
            {
                bool isAlike =
                    waiting.Source == source && waiting.ClanName == report.ClanName && waiting.Day == report.Day;
                if (!isAlike)
                    return false;
                waiting.Points = waiting.Points.AddSaturated(amount);
                return true;
            }
        );
        SendReports();
    }

    public static void ReportVipLevel(int vip)
    {
        ClaimVipClanGoldRequest report = new()
        {
            VipLevel = vip,
            ClanName = OwnClan.Name,
            Day = Today,
        };
        // One report a day is enough.
        VipReports.MergeOrEnqueue(report, waiting => waiting.ClanName == report.ClanName && waiting.Day == report.Day);
        SendReports();
    }

    /// <summary>Sends all stored reports in the background.</summary>
    public static void SendReports()
    {
        if (isSending || IsAllSent)
            return;
        isSending = true;
        pointReports.SendAll(() =>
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
        GameRequests.SendClanRequest(report, _ => onResult(true), _ => onResult(false), _ => onResult(true));
}
