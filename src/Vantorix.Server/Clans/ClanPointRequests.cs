namespace Vantorix.Server;

/// <summary>Requests with which members earn clan points, and collect awards for them.</summary>
public sealed class ClanPointRequests(ClanBook book) : Requests
{
    const int DaysOfWeek = 7;
    const int MaxWeeksLate = 4;

    static int Sources => ClanRules.WeeklyPoints.Length;

    internal static int[] PointsLeft(ClanMate mate, int today) =>
        [
            .. ClanRules.WeeklyPoints.Select(
                (limit, supply) => mate.week == today / DaysOfWeek ? limit - mate.given[supply] : limit
            ),
        ];

    public ClanBaseResponse Attend(Call call, AttendClanRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        if (mate.attended == book.Today)
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
        mate.attended = book.Today;
        book.AddPoints(clan, mate, ClanRules.PointsEach);
        return new();
    }

    public ClanBaseResponse Donate(Call call, DonateClanRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        if (mate.donated == book.Today)
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
        if (
            request.gold is < ClanRules.Donation or > ClanRules.MostGold
            || request.crystals is < 0 or > ClanRules.MostCrystals
        )
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        mate.donated = book.Today;
        clan.info.clanGold += ClanRules.ToTreasury(request.gold, request.crystals);
        book.AddPoints(clan, mate, ClanRules.PointsEach);
        return new();
    }

    /// <summary>
    /// Refuses points for a clan that the player has left. They count neither for that one nor for his new one.
    /// </summary>
    (Clan Clan, ClanMate Mate) RequireSameClan(Call call, string clanName)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        if (clanName != "" && clanName != clan.info.name)
            throw ClanBook.RefusalFor(ClanStt.USER_NOT_JOIN_CLAN);
        return (clan, mate);
    }

    /// <summary>
    /// Returns the day for which points count. Games may report weeks late, but nobody has earned points before he
    /// joined the clan.
    /// </summary>
    int DayOf(ClanMate mate, int reportedDay)
    {
        if (reportedDay == 0)
            return book.Today;
        int earliestDay = Math.Max(mate.joined, book.Today - MaxWeeksLate * DaysOfWeek);
        return Math.Min(book.Today, Math.Max(reportedDay, earliestDay));
    }

    /// <summary>Points above the weekly limit are lost.</summary>
    public ClanBaseResponse Contribute(Call call, ContributeClanPointRequest request)
    {
        const int MaxReportIdLength = 40;
        // As many reports as a game keeps. Another device that has taken over the save may send all of them again.
        const int Remembered = 60;
        (Clan clan, ClanMate mate) = RequireSameClan(call, request.clan);
        if (!Enum.IsDefined(request.supply) || request.report is not { Length: <= MaxReportIdLength })
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        if (mate.reports.Contains(request.report))
            return new();
        if (request.report != "")
            mate.reports = [.. mate.reports.Prepend(request.report).Take(Remembered)];
        BeginWeek(mate);
        int day = DayOf(mate, request.day);
        int weeksAgo = mate.week - day / DaysOfWeek;
        int weeklyLimit = ClanRules.WeeklyPoints[(int)request.supply];
        ref int given = ref mate.given[weeksAgo * Sources + (int)request.supply];
        int points = Math.Clamp(request.point, 0, weeklyLimit - given);
        given += points;
        book.AddPoints(clan, mate, points, day);
        return new();
    }

    /// <summary>Every week has its own limits, also for points that are reported later.</summary>
    void BeginWeek(ClanMate mate)
    {
        int week = book.Today / DaysOfWeek;
        int weeksPassed = week - mate.week;
        int length = (1 + MaxWeeksLate) * Sources;
        // Start from zero if the clock was ahead.
        int[] given = weeksPassed is >= 0 and <= MaxWeeksLate ? [.. new int[weeksPassed * Sources], .. mate.given] : [];
        Array.Resize(ref given, length);
        mate.week = week;
        mate.given = given;
    }

    public ClanBaseResponse AddVipPoints(Call call, VipDailyBenefitRequest request)
    {
        const int PointsOfLevel = 10;
        const int HighestLevel = 12;
        (Clan clan, ClanMate mate) = RequireSameClan(call, request.clan);
        int day = DayOf(mate, request.day);
        // A later day than today was recorded while the clock was ahead, and does not count.
        if (mate.honoured >= day && mate.honoured <= book.Today)
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
        mate.honoured = day;
        book.AddPoints(clan, mate, PointsOfLevel * Math.Clamp(request.vip, 0, HighestLevel), day);
        return new();
    }

    public ClanBaseResponse Subscribe(Call call, RegisterClanSubRequest request)
    {
        (_, ClanMate mate) = book.Own(call);
        if (request.purchase is not { Length: > 0 and <= 64 })
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        if (mate.pass == request.purchase)
            return new();
        mate.pass = request.purchase;
        mate.member.subEnd =
            Math.Max(mate.member.subEnd, book.Now) + (long)TimeSpan.FromDays(ClanRules.DaysOfPass).TotalMilliseconds;
        book.Put(mate);
        return new();
    }

    public ClaimAccumClanAwardResponse Claim(Call call, ClaimAccumClanAwardRequest request)
    {
        (_, ClanMate mate) = book.Own(call);
        if (mate.claimed >= ClanRules.Awards.Length || mate.member.point < ClanRules.Awards[mate.claimed])
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
        mate.member.gold += ClanRules.GoldOfAwards[mate.claimed++];
        book.Put(mate);
        return new() { claimed = mate.claimed };
    }
}
