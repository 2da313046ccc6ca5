namespace Vantorix.Game;

/// <summary>
/// Clan points earned all over the game. They are stored until the clan server has received them, even after a restart.
/// If the player has left that clan meanwhile, the server refuses them, and nothing is shown.
/// </summary>
static class ClanEarnings
{
    static readonly ReportQueue<ContributeClanPointRequest> points = new("ClanPointsOwed", Send);
    static readonly ReportQueue<VipDailyBenefitRequest> vipReports = new("ClanVipOwed", Send);

    static int Today => (int)(TrustedTime.Instance.UtcNow - DateTime.UnixEpoch).TotalDays;

    static void Send(ClanRequest<ClanBaseResponse> report, Action<bool> onResult) =>
        GameRequests.SendClanRequest(report, _ => onResult(true), _ => onResult(false), _ => onResult(true));

    public static void Add(ClanPointSupply supply, int amount)
    {
        ContributeClanPointRequest report = new()
        {
            supply = supply,
            point = amount,
            clan = OwnClan.Name,
            day = Today,
            report = MGUtils.NewId_FromRandomLong(),
        };
        points.MergeOrEnqueue(
            report,
            waiting =>
            {
                bool isAlike = waiting.supply == supply && waiting.clan == report.clan && waiting.day == report.day;
                if (!isAlike)
                    return false;
                waiting.point = waiting.point.AddSaturated(amount);
                return true;
            }
        );
        SendReports();
    }

    public static void AddVip(int vip)
    {
        VipDailyBenefitRequest report = new()
        {
            vip = vip,
            clan = OwnClan.Name,
            day = Today,
        };
        // One report a day is enough.
        vipReports.MergeOrEnqueue(report, waiting => waiting.clan == report.clan && waiting.day == report.day);
        SendReports();
    }

    static bool IsAllSent => points.Count + vipReports.Count == 0;

    /// <summary>
    /// Whether the reports are being sent. A new day adds a dozen at once; if each of them sent the whole queue, the
    /// player would exceed the server's rate limit.
    /// </summary>
    static bool isSending;

    static ClanEarnings() => World.OnReset(static () => isSending = false);

    /// <summary>Sends all stored reports in the background.</summary>
    public static void SendReports()
    {
        if (isSending || IsAllSent)
            return;
        isSending = true;
        points.SendAll(() =>
            vipReports.SendAll(static () =>
            {
                isSending = false;
                if (IsAllSent && GameObject.FindFirst<ClanHomeManager>() is { } screen)
                    screen.UpdateClanPoint();
            })
        );
    }
}
