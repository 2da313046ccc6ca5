namespace Vantorix.Server;

/// <summary>Requests with which members earn clan points, and collect awards for them.</summary>
public sealed class ClanPointRequests(ClanRegistry book) : RequestGroup
{
    const int DaysOfWeek = 7;
    const int MaxWeeksLate = 4;

    static int SourceCount => ClanRules.MaxWeeklyPointsBySource.Length;

    internal static int[] PointsLeft(ClanMateRecord mate, int today) =>
        [
            .. ClanRules.MaxWeeklyPointsBySource.Select(
                (limit, supply) =>
                    mate.PointsWeek == today / DaysOfWeek ? limit - mate.PointsByWeekAndSource[supply] : limit
            ),
        ];

    public ClanBaseResponse CheckIn(Call call, ClanCheckInRequest request)
    {
        (Clan clan, ClanMateRecord mate) = book.RequireClan(call);
        if (mate.LastCheckInDay == book.Today)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        mate.LastCheckInDay = book.Today;
        book.AddPoints(clan, mate, ClanRules.PointsPerDailyAction);
        return new();
    }

    public ClanBaseResponse Donate(Call call, DonateClanRequest request)
    {
        (Clan clan, ClanMateRecord mate) = book.RequireClan(call);
        if (mate.LastDonationDay == book.Today)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        if (
            request.Gold is < ClanRules.DonationStep or > ClanRules.MaxDonatedGold
            || request.Crystals is < 0 or > ClanRules.MaxDonatedCrystals
        )
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        mate.LastDonationDay = book.Today;
        clan.Info.TreasuryGold += ClanRules.TreasuryGoldFor(request.Gold, request.Crystals);
        book.AddPoints(clan, mate, ClanRules.PointsPerDailyAction);
        return new();
    }

    /// <summary>
    /// Refuses points for a clan that the player has left. They count neither for that one nor for his new one.
    /// </summary>
    (Clan Clan, ClanMateRecord Mate) RequireSameClan(Call call, string clanName)
    {
        (Clan clan, ClanMateRecord mate) = book.RequireClan(call);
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
            return book.Today;
        int earliestDay = Math.Max(mate.JoinDay, book.Today - MaxWeeksLate * DaysOfWeek);
        return Math.Min(book.Today, Math.Max(reportedDay, earliestDay));
    }

    /// <summary>Points above the weekly limit are lost.</summary>
    public ClanBaseResponse Contribute(Call call, ContributeClanPointRequest request)
    {
        const int MaxReportIdLength = 40;
        // As many reports as a game keeps. Another device that has taken over the save may send all of them again.
        const int Remembered = 60;
        (Clan clan, ClanMateRecord mate) = RequireSameClan(call, request.ClanName);
        if (!Enum.IsDefined(request.Source) || request.ReportId is not { Length: <= MaxReportIdLength })
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (mate.CountedReportIds.Contains(request.ReportId))
            return new();
        if (request.ReportId != "")
            mate.CountedReportIds = [.. mate.CountedReportIds.Prepend(request.ReportId).Take(Remembered)];
        BeginWeek(mate);
        int day = CountedDay(mate, request.Day);
        int weeksAgo = mate.PointsWeek - day / DaysOfWeek;
        int weeklyLimit = ClanRules.MaxWeeklyPointsBySource[(int)request.Source];
        ref int given = ref mate.PointsByWeekAndSource[weeksAgo * SourceCount + (int)request.Source];
        int points = Math.Clamp(request.Points, 0, weeklyLimit - given);
        given += points;
        book.AddPoints(clan, mate, points, day);
        return new();
    }

    /// <summary>Every week has its own limits, also for points that are reported later.</summary>
    void BeginWeek(ClanMateRecord mate)
    {
        int week = book.Today / DaysOfWeek;
        int weeksPassed = week - mate.PointsWeek;
        int length = (1 + MaxWeeksLate) * SourceCount;
        // Start from zero if the clock was ahead.
        int[] given = weeksPassed is >= 0 and <= MaxWeeksLate
            ? [.. new int[weeksPassed * SourceCount], .. mate.PointsByWeekAndSource]
            : [];
        Array.Resize(ref given, length);
        mate.PointsWeek = week;
        mate.PointsByWeekAndSource = given;
    }

    public ClanBaseResponse AddVipPoints(Call call, ClaimVipClanGoldRequest request)
    {
        const int PointsOfLevel = 10;
        const int HighestLevel = 12;
        (Clan clan, ClanMateRecord mate) = RequireSameClan(call, request.ClanName);
        int day = CountedDay(mate, request.Day);
        // A later day than today was recorded while the clock was ahead, and does not count.
        if (mate.LastVipPointsDay >= day && mate.LastVipPointsDay <= book.Today)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        mate.LastVipPointsDay = day;
        book.AddPoints(clan, mate, PointsOfLevel * Math.Clamp(request.VipLevel, 0, HighestLevel), day);
        return new();
    }

    public ClanBaseResponse StartPass(Call call, StartClanPassRequest request)
    {
        (_, ClanMateRecord mate) = book.RequireClan(call);
        if (request.PurchaseId is not { Length: > 0 and <= 64 })
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (mate.LastPassPurchaseId == request.PurchaseId)
            return new();
        mate.LastPassPurchaseId = request.PurchaseId;
        mate.Member.PassEndTime =
            Math.Max(mate.Member.PassEndTime, book.Now) + (long)TimeSpan.FromDays(ClanRules.PassDays).TotalMilliseconds;
        book.Put(mate);
        return new();
    }

    public ClaimClanPointAwardResponse Claim(Call call, ClaimClanPointAwardRequest request)
    {
        (_, ClanMateRecord mate) = book.RequireClan(call);
        if (
            mate.ClaimedAwardCount >= ClanRules.PointsByAward.Length
            || mate.Member.ClanPoints < ClanRules.PointsByAward[mate.ClaimedAwardCount]
        )
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        mate.Member.ClanGold += ClanRules.ClanGoldByAward[mate.ClaimedAwardCount++];
        book.Put(mate);
        return new() { ClaimedAwardCount = mate.ClaimedAwardCount };
    }
}
