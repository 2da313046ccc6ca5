namespace Vantorix.Server;

/// <summary>What members do for their clan, and what they get for it.</summary>
public sealed class ClanPointRequests(ClanBook book) : Requests
{
    const int DaysOfWeek = 7, LateWeeks = 4;

    static int Sources => ClanRules.WeeklyPoints.Length;

    internal static int[] Remain(ClanMate mate, int today) =>
        [.. ClanRules.WeeklyPoints.Select((most, supply) => mate.week == today / DaysOfWeek ? most - mate.given[supply] : most)];

    public ClanBaseResponse Attend(Call call, AttendClanRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        if (mate.attended == book.Today)
            throw ClanBook.No(ClanStt.REACHED_LIMIT);
        mate.attended = book.Today;
        book.AddPoints(clan, mate, ClanRules.PointsEach);
        return new();
    }

    public ClanBaseResponse Donate(Call call, DonateClanRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        if (mate.donated == book.Today)
            throw ClanBook.No(ClanStt.REACHED_LIMIT);
        if (request.gold is < ClanRules.Donation or > ClanRules.MostGold || request.crystals is < 0 or > ClanRules.MostCrystals)
            throw ClanBook.No(ClanStt.INVALID_PARAM);
        mate.donated = book.Today;
        clan.info.clanGold += ClanRules.ToTreasury(request.gold, request.crystals);
        book.AddPoints(clan, mate, ClanRules.PointsEach);
        return new();
    }

    /// <summary>Points for a clan that he has left since bring nothing, neither there nor here.</summary>
    (Clan Clan, ClanMate Mate) OwnSince(Call call, string clan) =>
        book.Own(call) is var own && (clan == "" || clan == own.Clan.info.name) ? own : throw ClanBook.No(ClanStt.USER_NOT_JOIN_CLAN);

    /// <summary>A game may have been without its server for long, but nobody has earned anything for this clan before he came.</summary>
    int DayOf(ClanMate mate, int told) => told == 0 ? book.Today : Math.Min(book.Today, Math.Max(told, Math.Max(mate.joined, book.Today - LateWeeks * DaysOfWeek)));

    /// <summary>What is beyond the measure of its week is lost.</summary>
    public ClanBaseResponse Contribute(Call call, ContributeClanPointRequest request)
    {
        // As many as a game keeps: another device may have taken over its save, and tells them all again.
        const int LongestName = 40, Remembered = 60;
        (Clan clan, ClanMate mate) = OwnSince(call, request.clan);
        if (!Enum.IsDefined(request.supply) || request.report is not { Length: <= LongestName })
            throw ClanBook.No(ClanStt.INVALID_PARAM);
        if (mate.reports.Contains(request.report))
            return new();
        if (request.report != "")
            mate.reports = [.. mate.reports.Prepend(request.report).Take(Remembered)];
        BeginWeek(mate);
        int day = DayOf(mate, request.day), most = ClanRules.WeeklyPoints[(int)request.supply];
        ref int given = ref mate.given[(mate.week - day / DaysOfWeek) * Sources + (int)request.supply];
        int points = Math.Clamp(request.point, 0, most - given);
        given += points;
        book.AddPoints(clan, mate, points, day);
        return new();
    }

    /// <summary>Each week has a measure of its own, also for what is told later.</summary>
    void BeginWeek(ClanMate mate)
    {
        int week = book.Today / DaysOfWeek, passed = week - mate.week, all = (1 + LateWeeks) * Sources;
        // Where a clock ran ahead, all begins anew.
        int[] before = passed is >= 0 and <= LateWeeks ? [.. new int[passed * Sources], .. mate.given] : [];
        (mate.week, mate.given) = (week, [.. before.Concat(new int[all]).Take(all)]);
    }

    public ClanBaseResponse Honour(Call call, VipDailyBenefitRequest request)
    {
        const int PointsOfLevel = 10, HighestLevel = 12;
        (Clan clan, ClanMate mate) = OwnSince(call, request.clan);
        int day = DayOf(mate, request.day);
        // A day that is still to come was noted by a clock that ran ahead.
        if (mate.honoured >= day && mate.honoured <= book.Today)
            throw ClanBook.No(ClanStt.REACHED_LIMIT);
        mate.honoured = day;
        book.AddPoints(clan, mate, PointsOfLevel * Math.Clamp(request.vip, 0, HighestLevel), day);
        return new();
    }

    public ClanBaseResponse Subscribe(Call call, RegisterClanSubRequest request)
    {
        (_, ClanMate mate) = book.Own(call);
        if (request.purchase is not { Length: > 0 and <= 64 })
            throw ClanBook.No(ClanStt.INVALID_PARAM);
        if (mate.pass == request.purchase)
            return new();
        mate.pass = request.purchase;
        mate.member.subEnd = Math.Max(mate.member.subEnd, book.Now) + (long)TimeSpan.FromDays(ClanRules.DaysOfPass).TotalMilliseconds;
        book.Put(mate);
        return new();
    }

    public ClaimAccumClanAwardResponse Claim(Call call, ClaimAccumClanAwardRequest request)
    {
        (_, ClanMate mate) = book.Own(call);
        if (mate.claimed >= ClanRules.Awards.Length || mate.member.point < ClanRules.Awards[mate.claimed])
            throw ClanBook.No(ClanStt.REACHED_LIMIT);
        mate.member.gold += ClanRules.GoldOfAwards[mate.claimed++];
        book.Put(mate);
        return new() { claimed = mate.claimed };
    }
}
