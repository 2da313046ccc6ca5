namespace Vantorix.Game;

/// <summary>
/// Clan points earned all over the game. They are stored until the clan server has received them, even after a restart. If the player has left that
/// clan meanwhile, the server refuses them, and nothing is shown.
/// </summary>
static class ClanEarnings
{
    static readonly UntoldReports<ContributeClanPointRequest> points = new("ClanPointsOwed", Send);
    static readonly UntoldReports<VipDailyBenefitRequest> honours = new("ClanVipOwed", Send);

    static int Today => (int)(TrustedTime.Instance.UtcNow - DateTime.UnixEpoch).TotalDays;

    static void Send(ClanRequest<ClanBaseResponse> report, Action<bool> heard) =>
        GameRequests.AskClan(report, _ => heard(true), _ => heard(false), _ => heard(true));

    public static void Add(ClanPointSupply supply, int amount)
    {
        ContributeClanPointRequest report = new() { supply = supply, point = amount, clan = OwnClan.Name, day = Today, report = MGUtils.NewId_FromRandomLong() };
        points.Sum(report, waiting =>
        {
            if ((waiting.supply, waiting.clan, waiting.day) != (supply, report.clan, report.day))
                return false;
            waiting.point = waiting.point.AddSaturated(amount);
            return true;
        });
        Tell();
    }

    public static void AddVip(int vip)
    {
        VipDailyBenefitRequest report = new() { vip = vip, clan = OwnClan.Name, day = Today };
        honours.Sum(report, waiting => (waiting.clan, waiting.day) == (report.clan, report.day));
        Tell();
    }

    static bool IsTold => points.Count + honours.Count == 0;

    /// <summary>
    /// Whether the reports are being sent. A new day adds a dozen at once; if each of them sent the whole queue, the player would exceed the server's
    /// rate limit.
    /// </summary>
    static bool isTelling;

    static ClanEarnings() => World.OnReset(static () => isTelling = false);

    /// <summary>Sends all stored reports in the background.</summary>
    public static void Tell()
    {
        if (isTelling || IsTold)
            return;
        isTelling = true;
        points.Tell(() => honours.Tell(static () =>
        {
            isTelling = false;
            if (IsTold && GameObject.FindFirst<ClanHomeManager>() is { } screen)
                screen.UpdateClanPoint();
        }));
    }
}
