namespace Vantorix.Server;

/// <summary>
/// Requests with which members earn clan points, and claim awards for them. Games may report points weeks late, because
/// they keep them while there is no connection.
/// </summary>
public sealed class ClanPointRequests(ClanRegistry clans) : RequestGroup
{
    const int DaysPerWeek = 7;

    const int MaxWeeksLate = 4;

    static int SourceCount => ClanRules.MaxWeeklyPointsBySource.Length;

    /// <summary>
    /// Gives access to the points that the player has earned from a source in one of the last weeks. They are stored
    /// one after another: all sources of this week, then all sources of last week, and so on.
    /// </summary>
    static ref int GetPoints(ClanPlayer player, ClanPointSource source, int weeksAgo) =>
        ref player.PointsByWeekAndSource[weeksAgo * SourceCount + (int)source];

    /// <summary>Returns the points that each <see cref="ClanPointSource"/> can still earn this week.</summary>
    internal static int[] GetPointsLeft(ClanPlayer player, int today)
    {
        int[] limits = ClanRules.MaxWeeklyPointsBySource;
        bool hasPointsThisWeek = player.PointsWeek == today / DaysPerWeek;
        return hasPointsThisWeek
            ? [.. limits.Select((limit, source) => limit - GetPoints(player, (ClanPointSource)source, weeksAgo: 0))]
            : [.. limits];
    }

    public ClanBaseResponse CheckIn(Sender sender, ClanCheckInRequest request)
    {
        (Clan clan, ClanPlayer player) = clans.RequireClan(sender);
        if (player.LastCheckInDay == clans.Today)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ReachedLimit);
        player.LastCheckInDay = clans.Today;
        clans.AddPoints(clan, player, ClanRules.PointsPerDailyAction);
        return new();
    }

    public ClanBaseResponse Donate(Sender sender, DonateToClanRequest request)
    {
        (Clan clan, ClanPlayer player) = clans.RequireClan(sender);
        if (player.LastDonationDay == clans.Today)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ReachedLimit);
        if (
            request.Gold is < ClanRules.DonationStep or > ClanRules.MaxDonatedGold
            || request.Crystals is < 0 or > ClanRules.MaxDonatedCrystals
        )
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        player.LastDonationDay = clans.Today;
        clan.Info.TreasuryGold += ClanRules.ConvertToTreasuryGold(request.Gold, request.Crystals);
        clans.AddPoints(clan, player, ClanRules.PointsPerDailyAction);
        return new();
    }

    /// <summary>
    /// Returns the sender's clan and his record. Refuses points that he has earned for a clan which he has left since.
    /// They count neither for that one nor for his new one.
    /// </summary>
    (Clan Clan, ClanPlayer Player) RequireSameClan(Sender sender, string clanName)
    {
        (Clan clan, ClanPlayer player) = clans.RequireClan(sender);
        if (clanName != "" && clanName != clan.Info.Name)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.NotInClan);
        return (clan, player);
    }

    /// <summary>
    /// Returns the day for which points count. This is the reported one, unless it is too long ago, or the player was
    /// not in the clan then.
    /// </summary>
    int GetCountedDay(ClanPlayer player, int reportedDay)
    {
        if (reportedDay == 0)
            return clans.Today;
        int earliestDay = Math.Max(player.JoinDay, clans.Today - MaxWeeksLate * DaysPerWeek);
        return Math.Min(clans.Today, Math.Max(reportedDay, earliestDay));
    }

    /// <summary>Adds points from any source. Those above its weekly limit are lost.</summary>
    public ClanBaseResponse ReportPoints(Sender sender, ReportClanPointsRequest request)
    {
        const int MaxReportIdLength = 40;
        (Clan clan, ClanPlayer player) = RequireSameClan(sender, request.ClanName);
        if (!Enum.IsDefined(request.Source) || request.ReportId is not { Length: <= MaxReportIdLength })
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        if (!TryCountReport(player, request.ReportId))
            return new();
        BeginWeek(player);
        int day = GetCountedDay(player, request.Day);
        int weeksAgo = player.PointsWeek - day / DaysPerWeek;
        int weeklyLimit = ClanRules.MaxWeeklyPointsBySource[(int)request.Source];
        ref int countedPoints = ref GetPoints(player, request.Source, weeksAgo);
        int points = Math.Clamp(request.Points, 0, weeklyLimit - countedPoints);
        countedPoints += points;
        clans.AddPoints(clan, player, points, day);
        return new();
    }

    /// <summary>Returns false if the report has been counted before.</summary>
    /// <param name="reportId">A report without an id always counts.</param>
    static bool TryCountReport(ClanPlayer player, string reportId)
    {
        // As many reports as a game keeps. Another device that has taken over the save may send all of them again.
        const int RememberedReportCount = 60;
        if (player.CountedReportIds.Contains(reportId))
            return false;
        if (reportId != "")
            player.CountedReportIds = [.. player.CountedReportIds.Prepend(reportId).Take(RememberedReportCount)];
        return true;
    }

    /// <summary>
    /// Makes room for the points of this week, and drops those of the oldest weeks. Every week has its own limits, also
    /// for points that are reported later.
    /// </summary>
    void BeginWeek(ClanPlayer player)
    {
        int week = clans.Today / DaysPerWeek;
        int weeksPassed = week - player.PointsWeek;
        // The latest week comes first, so insert zeros before the others. If the last points are too old, or from a
        // time when the clock was ahead, start from zero.
        int[] points = weeksPassed is >= 0 and <= MaxWeeksLate
            ? [.. new int[weeksPassed * SourceCount], .. player.PointsByWeekAndSource]
            : [];
        Array.Resize(ref points, (1 + MaxWeeksLate) * SourceCount);
        player.PointsWeek = week;
        player.PointsByWeekAndSource = points;
    }

    /// <summary>Adds the daily points for the player's VIP level, once a day.</summary>
    public ClanBaseResponse ClaimVipClanPoints(Sender sender, ClaimVipClanPointsRequest request)
    {
        const int PointsPerVipLevel = 10;
        const int MaxVipLevel = 12;
        (Clan clan, ClanPlayer player) = RequireSameClan(sender, request.ClanName);
        int day = GetCountedDay(player, request.Day);
        // A later day than today was recorded while the clock was ahead, and does not count.
        if (player.LastVipClanPointsDay >= day && player.LastVipClanPointsDay <= clans.Today)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ReachedLimit);
        player.LastVipClanPointsDay = day;
        clans.AddPoints(clan, player, PointsPerVipLevel * Math.Clamp(request.VipLevel, 0, MaxVipLevel), day);
        return new();
    }

    public ClanBaseResponse StartPass(Sender sender, StartClanPassRequest request)
    {
        const int MaxPurchaseIdLength = 64;
        (_, ClanPlayer player) = clans.RequireClan(sender);
        if (request.PurchaseId is not { Length: > 0 and <= MaxPurchaseIdLength })
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        if (player.LastPassPurchaseId == request.PurchaseId)
            return new();
        player.LastPassPurchaseId = request.PurchaseId;
        player.Member.PassEndTime =
            Math.Max(player.Member.PassEndTime, clans.Now)
            + (long)TimeSpan.FromDays(ClanRules.PassDays).TotalMilliseconds;
        clans.Put(player);
        return new();
    }

    /// <summary>
    /// Claims the next award. The server only adds its clan gold, and the game grants everything else that belongs to
    /// it.
    /// </summary>
    public ClaimClanPointAwardResponse Claim(Sender sender, ClaimClanPointAwardRequest request)
    {
        (_, ClanPlayer player) = clans.RequireClan(sender);
        int award = player.ClaimedAwardCount;
        if (award >= ClanRules.PointsByAward.Length || player.Member.ClanPoints < ClanRules.PointsByAward[award])
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ReachedLimit);
        player.Member.ClanGold += ClanRules.ClanGoldByAward[award];
        player.ClaimedAwardCount++;
        clans.Put(player);
        return new() { ClaimedAwardCount = player.ClaimedAwardCount };
    }
}
