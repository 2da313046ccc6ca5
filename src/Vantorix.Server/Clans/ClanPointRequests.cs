namespace Vantorix.Server;

/// <summary>Requests with which members earn clan points, and collect awards for them.</summary>
public sealed class ClanPointRequests(ClanRegistry clans) : RequestGroup
{
    const int DaysOfWeek = 7;

    /// <summary>Games may report points this much later.</summary>
    const int MaxWeeksLate = 4;

    static int SourceCount => ClanRules.MaxWeeklyPointsBySource.Length;

    /// <summary>Returns the points that each <see cref="ClanPointSource"/> can still earn this week.</summary>
    internal static int[] PointsLeft(ClanMateRecord mate, int today)
    {
        int[] limits = ClanRules.MaxWeeklyPointsBySource;
        bool hasPointsThisWeek = mate.PointsWeek == today / DaysOfWeek;
        // The points of the latest week come first.
        return hasPointsThisWeek
            ? [.. limits.Select((limit, source) => limit - mate.PointsByWeekAndSource[source])]
            : [.. limits];
    }

    public ClanBaseResponse CheckIn(Call call, ClanCheckInRequest request)
    {
        (Clan clan, ClanMateRecord mate) = clans.RequireClan(call);
        if (mate.LastCheckInDay == clans.Today)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        mate.LastCheckInDay = clans.Today;
        clans.AddPoints(clan, mate, ClanRules.PointsPerDailyAction);
        return new();
    }

    public ClanBaseResponse Donate(Call call, DonateClanRequest request)
    {
        (Clan clan, ClanMateRecord mate) = clans.RequireClan(call);
        if (mate.LastDonationDay == clans.Today)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        if (
            request.Gold is < ClanRules.DonationStep or > ClanRules.MaxDonatedGold
            || request.Crystals is < 0 or > ClanRules.MaxDonatedCrystals
        )
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        mate.LastDonationDay = clans.Today;
        clan.Info.TreasuryGold += ClanRules.TreasuryGoldFor(request.Gold, request.Crystals);
        clans.AddPoints(clan, mate, ClanRules.PointsPerDailyAction);
        return new();
    }

    /// <summary>
    /// Refuses points for a clan that the player has left. They count neither for that one nor for his new one.
    /// </summary>
    (Clan Clan, ClanMateRecord Mate) RequireSameClan(Call call, string clanName)
    {
        (Clan clan, ClanMateRecord mate) = clans.RequireClan(call);
        if (clanName != "" && clanName != clan.Info.Name)
            throw ClanRegistry.RefusalFor(ClanStatusCode.UserNotJoinClan);
        return (clan, mate);
    }

    /// <summary>
    /// Returns the day for which points count. Games may report weeks late, but nobody has earned points before he
    /// joined the clan.
    /// </summary>
    int CountedDay(ClanMateRecord mate, int reportedDay)
    {
        if (reportedDay == 0)
            return clans.Today;
        int earliestDay = Math.Max(mate.JoinDay, clans.Today - MaxWeeksLate * DaysOfWeek);
        return Math.Min(clans.Today, Math.Max(reportedDay, earliestDay));
    }

    /// <summary>Points above the weekly limit are lost.</summary>
    public ClanBaseResponse Contribute(Call call, ContributeClanPointRequest request)
    {
        const int MaxReportIdLength = 40;
        // As many reports as a game keeps. Another device that has taken over the save may send all of them again.
        const int RememberedReportCount = 60;
        (Clan clan, ClanMateRecord mate) = RequireSameClan(call, request.ClanName);
        if (!Enum.IsDefined(request.Source) || request.ReportId is not { Length: <= MaxReportIdLength })
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (mate.CountedReportIds.Contains(request.ReportId))
            return new();
        if (request.ReportId != "")
            mate.CountedReportIds = [.. mate.CountedReportIds.Prepend(request.ReportId).Take(RememberedReportCount)];
        BeginWeek(mate);
        int day = CountedDay(mate, request.Day);
        int weeksAgo = mate.PointsWeek - day / DaysOfWeek;
        int weeklyLimit = ClanRules.MaxWeeklyPointsBySource[(int)request.Source];
        ref int countedPoints = ref mate.PointsByWeekAndSource[weeksAgo * SourceCount + (int)request.Source];
        int points = Math.Clamp(request.Points, 0, weeklyLimit - countedPoints);
        countedPoints += points;
        clans.AddPoints(clan, mate, points, day);
        return new();
    }

    /// <summary>
    /// Adds zeros for each week that has begun since the last report, and drops the oldest weeks. Every week has its
    /// own limits, also for points that are reported later.
    /// </summary>
    void BeginWeek(ClanMateRecord mate)
    {
        int week = clans.Today / DaysOfWeek;
        int weeksPassed = week - mate.PointsWeek;
        // Start from zero if the clock was ahead.
        int[] points = weeksPassed is >= 0 and <= MaxWeeksLate
            ? [.. new int[weeksPassed * SourceCount], .. mate.PointsByWeekAndSource]
            : [];
        Array.Resize(ref points, (1 + MaxWeeksLate) * SourceCount);
        mate.PointsWeek = week;
        mate.PointsByWeekAndSource = points;
    }

    public ClanBaseResponse AddVipPoints(Call call, ClaimVipClanGoldRequest request)
    {
        const int PointsPerVipLevel = 10;
        const int MaxVipLevel = 12;
        (Clan clan, ClanMateRecord mate) = RequireSameClan(call, request.ClanName);
        int day = CountedDay(mate, request.Day);
        // A later day than today was recorded while the clock was ahead, and does not count.
        if (mate.LastVipPointsDay >= day && mate.LastVipPointsDay <= clans.Today)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        mate.LastVipPointsDay = day;
        clans.AddPoints(clan, mate, PointsPerVipLevel * Math.Clamp(request.VipLevel, 0, MaxVipLevel), day);
        return new();
    }

    public ClanBaseResponse StartPass(Call call, StartClanPassRequest request)
    {
        const int MaxPurchaseIdLength = 64;
        (_, ClanMateRecord mate) = clans.RequireClan(call);
        if (request.PurchaseId is not { Length: > 0 and <= MaxPurchaseIdLength })
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (mate.LastPassPurchaseId == request.PurchaseId)
            return new();
        mate.LastPassPurchaseId = request.PurchaseId;
        mate.Member.PassEndTime =
            Math.Max(mate.Member.PassEndTime, clans.Now)
            + (long)TimeSpan.FromDays(ClanRules.PassDays).TotalMilliseconds;
        clans.Put(mate);
        return new();
    }

    public ClaimClanPointAwardResponse Claim(Call call, ClaimClanPointAwardRequest request)
    {
        (_, ClanMateRecord mate) = clans.RequireClan(call);
        int award = mate.ClaimedAwardCount;
        if (award >= ClanRules.PointsByAward.Length || mate.Member.ClanPoints < ClanRules.PointsByAward[award])
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        mate.Member.ClanGold += ClanRules.ClanGoldByAward[award];
        mate.ClaimedAwardCount++;
        clans.Put(mate);
        return new() { ClaimedAwardCount = mate.ClaimedAwardCount };
    }
}
