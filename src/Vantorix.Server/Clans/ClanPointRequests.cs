namespace Vantorix.Server;

/// <summary>What members do for their clan, and what they get for it.</summary>
public sealed class ClanPointRequests(ClanBook book) : Requests
{
    const int DaysOfWeek = 7;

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

    /// <summary>What is beyond the week's measure is lost.</summary>
    public ClanBaseResponse Contribute(Call call, ContributeClanPointRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        if (!Enum.IsDefined(request.supply))
            throw ClanBook.No(ClanStt.INVALID_PARAM);
        int points = Math.Clamp(request.point, 0, Remain(mate, book.Today)[(int)request.supply]);
        if (mate.week != book.Today / DaysOfWeek)
            (mate.week, mate.given) = (book.Today / DaysOfWeek, new int[ClanRules.WeeklyPoints.Length]);
        mate.given[(int)request.supply] += points;
        book.AddPoints(clan, mate, points);
        return new();
    }

    public ClanBaseResponse Honour(Call call, VipDailyBenefitRequest request)
    {
        const int PointsOfLevel = 10, HighestLevel = 12;
        (Clan clan, ClanMate mate) = book.Own(call);
        if (mate.honoured == book.Today)
            throw ClanBook.No(ClanStt.REACHED_LIMIT);
        mate.honoured = book.Today;
        book.AddPoints(clan, mate, PointsOfLevel * Math.Clamp(request.vip, 0, HighestLevel));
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
