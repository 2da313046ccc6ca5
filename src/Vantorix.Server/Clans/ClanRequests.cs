namespace Vantorix.Server;

/// <summary>Requests for finding, creating, joining, leading and leaving a clan.</summary>
public sealed class ClanRequests(
    ClanBook book,
    ClanMonths months,
    ClanSimulation simulation,
    SimulatedApplicants applicants,
    ClanNotifications notifications,
    ClanRaids raids,
    PlayerCards cards,
    Bans bans,
    TurnQueue turns
) : Requests
{
    /// <summary>Most clans that a player can ask at a time, and most players who can ask a clan.</summary>
    internal const int MaxRequestsPerPlayer = 5;
    internal const int MaxRequestsPerClan = 200;

    const int MinNameLength = 3;
    const int MaxRows = 20;
    const int MaxClanSize = 40;
    const int PriceOfPlace = 20;
    const int FreeSize = 19;
    const long AutomaticAnswerDelay = 5_000;

    public ReadClanInfoResponse Read(Call call, ReadClanInfoRequest request)
    {
        simulation.CatchUp();
        ClanMate mate = book.GetMate(call.Id);
        mate.member.name = PlayerCards.CleanName(request.name, ClanRules.LongestName);
        mate.member.avaOff = Math.Clamp(request.avaOff, 0, 99);
        mate.member.actTime = book.Now;
        book.Put(mate);
        AdmitAutomatically(mate);
        ReadClanInfoResponse reply = new()
        {
            member = mate.member,
            claimed = mate.claimed,
            asked = [.. mate.asked.Keys.Select(book.Find).OfType<Clan>().Select(static clan => clan.info)],
            canAttend = mate.attended != book.Today,
            canDonate = mate.donated != book.Today,
            remain = ClanPointRequests.PointsLeft(mate, book.Today),
            rerollRemain = ClanMarketRequests.RenewalsLeft(mate, book.Today),
        };
        if (book.Find(mate.member.clanId) is not { } clan)
            return reply;
        reply.leaderName =
            book.GetMates(clan).Find(static other => other.member.memberType == MemberType.LEADER)?.member.name ?? "";
        if (mate.member.memberType == MemberType.LEADER)
            applicants.AddDueRequests(clan, mate);
        reply.clan = clan.info;
        reply.clanRank = book.RankOf(clan.info.clanId);
        reply.expandCost = PriceOf(clan);
        reply.month = months.Pay(clan, mate);
        reply.news = notifications.For(clan, mate);
        reply.earlier = [.. mate.months.Where(month => month.month != reply.month?.month)];
        return reply;
    }

    /// <summary>
    /// Admits the player to a clan that he has asked, after a few seconds, if its leader is simulated or has been away
    /// for long.
    /// </summary>
    void AdmitAutomatically(ClanMate mate)
    {
        if (bans.Has(mate.member.userId, BFlag.clan))
            return;
        foreach ((int id, long askedAt) in mate.asked.ToArray())
        {
            if (
                book.Find(id) is { } clan
                && book.IsOver(askedAt + AutomaticAnswerDelay, AutomaticAnswerDelay)
                && clan.members.Count < clan.info.maxSize
                && simulation.IsRunByServer(clan)
            )
            {
                AdmitAndNotify(clan, mate);
                return;
            }
        }
    }

    void AdmitAndNotify(Clan clan, ClanMate mate)
    {
        book.Admit(clan, mate);
        applicants.Welcome(clan, mate);
        if (book.NotifyPlayer?.Invoke(mate.member.userId) != true)
            book.SendMail(mate.member.userId, clan, "home_clan", "clan_welcome");
    }

    public ClanBaseResponse Create(Call call, CreateClanRequest request)
    {
        ClanMate mate = Free(call.Id);
        ClanInfo wish = request.clan;
        wish.name = PlayerCards.CleanName(wish.name, ClanRules.LongestName);
        if (wish.name.Length < MinNameLength)
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        if (book.Search(wish.name).Any(other => other.name.Equals(wish.name, StringComparison.OrdinalIgnoreCase)))
            throw ClanBook.RefusalFor(ClanStt.CLAN_EXISTED);
        mate.member.actTime = book.Now;
        book.Create(wish, mate);
        return new();
    }

    public EditClanResponse Edit(Call call, EditClanRequest request)
    {
        (Clan clan, _) = book.RequireRole(call, MemberType.LEADER, MemberType.SUBLEADER);
        int emblem = clan.info.avatar;
        ClanBook.ApplySettings(clan.info, request.clan);
        book.SetClanOnCards(clan);
        book.Put(clan);
        return new() { hasNewEmblem = clan.info.avatar != emblem };
    }

    public ReadFullClanInfoResponse ReadFull(Call call, ReadFullClanInfoRequest request)
    {
        Clan clan = book.Get(request.userId == "" ? request.clanId : book.GetMate(request.userId).member.clanId);
        List<ClanMate> mates = book.GetMates(clan);
        ClanMate own = book.GetMate(call.Id);
        return new()
        {
            clan = clan.info,
            leaderName = mates.Find(static mate => mate.member.memberType == MemberType.LEADER)?.member.name ?? "",
            clanRank = book.RankOf(clan.info.clanId),
            ownClan = own.member.clanId,
            hasAsked = own.asked.ContainsKey(clan.info.clanId),
            members = [.. mates.Select(static mate => mate.member)],
        };
    }

    /// <summary>
    /// Returns the record of a player who may join a clan, and refuses the request otherwise. A player who is banned
    /// from clans stays in the one that he has.
    /// </summary>
    ClanMate Free(string id)
    {
        if (bans.Has(id, BFlag.clan))
            throw ClanBook.RefusalFor(ClanStt.FORBIDDEN_ACCESS);
        ClanMate mate = book.GetMate(id);
        if (mate.member.clanId != 0)
            throw ClanBook.RefusalFor(ClanStt.USER_HAD_JOINED_CLAN);
        return mate;
    }

    public SearchClanResponse Search(Call call, SearchClanRequest request)
    {
        simulation.CatchUp();
        string name = request.clanName.Trim();
        bool isForLevel = request.level > 0;
        IEnumerable<ClanInfo> found = name != "" || isForLevel ? book.Search(name) : book.TopClans(MaxRows);
        bool CanJoin(ClanInfo clan) => clan.memberCount < clan.maxSize && clan.reqLevel <= request.level;
        if (isForLevel)
            found = found.OrderByDescending(CanJoin);
        List<ClanInfo> clans = [.. found.Take(MaxRows)];
        foreach (ClanInfo clan in clans)
            clan.rank = book.RankOf(clan.clanId);
        return new() { clans = clans };
    }

    public ClanBaseResponse Ask(Call call, AskJoinClanRequest request)
    {
        ClanMate mate = Free(call.Id);
        Clan clan = book.Get(request.clanId);
        if (clan.members.Count >= clan.info.maxSize)
            throw ClanBook.RefusalFor(ClanStt.CLAN_IS_FULL);
        if (request.level < clan.info.reqLevel)
            throw ClanBook.RefusalFor(ClanStt.NOT_ENOUGH_CONDITION);
        if (mate.asked.Count >= MaxRequestsPerPlayer)
            throw ClanBook.RefusalFor(ClanStt.REACHED_MAX_CLAN_REQUEST);
        if (clan.asking.Count >= MaxRequestsPerClan)
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
        if (request.fee != clan.info.joinFee || mate.asked.ContainsKey(clan.info.clanId))
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        mate.asked[clan.info.clanId] = book.Now;
        mate.fees[clan.info.clanId] = request.fee;
        clan.asking.Add(call.Id);
        book.Put(mate);
        book.Put(clan);
        // The player may have asked from another screen, and never look at the clan again.
        TimeSpan delay = TimeSpan.FromMilliseconds(AutomaticAnswerDelay + 500);
        turns.RunLater(delay, () => AdmitAutomatically(book.GetMate(call.Id)));
        return new();
    }

    public CancelSentJoinClanResponse Cancel(Call call, CancelSentJoinClanRequest request)
    {
        ClanMate mate = book.GetMate(call.Id);
        Clan clan = book.Get(request.clanId);
        bool hasFee = book.WithdrawRequest(mate, clan.info.clanId);
        RemoveRequest(mate, clan);
        return new() { hasFee = hasFee };
    }

    void RemoveRequest(ClanMate mate, Clan clan)
    {
        clan.asking.Remove(mate.member.userId);
        book.Put(mate);
        book.Put(clan);
    }

    public ClanBaseResponse Approve(Call call, ApproveJoinClanRequest request)
    {
        (Clan clan, _) = book.RequireRole(call, MemberType.LEADER, MemberType.SUBLEADER);
        if (!clan.asking.Contains(request.userId))
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        ClanMate mate = book.GetMate(request.userId);
        if (request.accept && mate.member.clanId == 0 && !bans.Has(request.userId, BFlag.clan))
        {
            AdmitAndNotify(clan, mate);
            return new();
        }
        SimulatedApplicants.RememberRejection(clan, request.userId);
        book.Refuse(mate, clan);
        RemoveRequest(mate, clan);
        return new();
    }

    public ReadTopMemberResponse Members(Call call, ReadTopMemberRequest request)
    {
        (Clan clan, ClanMate own) = book.Own(call);
        return new()
        {
            members = [.. book.GetMates(clan).Select(static mate => mate.member)],
            asking = own.member.memberType is MemberType.LEADER or MemberType.SUBLEADER
                ? [.. clan.asking.Take(MaxRows).Select(ApplicantInfo)]
                : [],
        };
    }

    MemberInfo ApplicantInfo(string id)
    {
        MemberInfo applicant = book.GetMate(id).member;
        applicant.power = cards.Find(id)?.e ?? 0;
        return applicant;
    }

    public ClanBaseResponse Leave(Call call, LeaveClanRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        if (mate.member.memberType == MemberType.LEADER && clan.members.Count > 1)
            throw ClanBook.RefusalFor(ClanStt.LEADER_SHALL_NOT_LEAVE);
        raids.PayBeforeLastMemberLeaves(call.Id);
        book.Dismiss(clan, mate);
        return new();
    }

    public ClanBaseResponse Kick(Call call, KickMemberRequest request)
    {
        (Clan clan, _) = book.RequireRole(call, MemberType.LEADER);
        ClanMate mate = Other(clan, call.Id, request.kickUserId);
        SimulatedApplicants.RememberRejection(clan, request.kickUserId);
        book.Dismiss(clan, mate);
        book.SendMail(request.kickUserId, clan, "mail_clan_removed", "mail_clan_removed_text");
        book.NotifyPlayer?.Invoke(request.kickUserId);
        return new();
    }

    public ClanBaseResponse ChangeRole(Call call, ChangeRoleClanRequest request)
    {
        (Clan clan, ClanMate leader) = book.RequireRole(call, MemberType.LEADER);
        ClanMate mate = Other(clan, call.Id, request.memberUserId);
        if (request.role == MemberType.NOT_JOIN || !Enum.IsDefined(request.role))
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        if (request.role == MemberType.ELDER && mate.member.point < ClanRules.PointsOfElder)
            throw ClanBook.RefusalFor(ClanStt.NOT_ENOUGH_CONDITION);
        if (mate.member.memberType == request.role)
            return new();
        mate.member.memberType = request.role;
        book.Put(mate);
        if (request.role == MemberType.LEADER)
        {
            leader.member.memberType = MemberType.SUBLEADER;
            book.Put(leader);
        }
        book.SendMail(
            request.memberUserId,
            clan,
            "mail_clan_role",
            request.role == MemberType.LEADER ? "mail_clan_handed" : "mail_clan_" + request.role
        );
        return new();
    }

    ClanMate Other(Clan clan, string own, string id) =>
        id != own && clan.members.Contains(id) ? book.GetMate(id) : throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);

    static int PriceOf(Clan clan) =>
        clan.info.maxSize < MaxClanSize ? PriceOfPlace * (clan.info.maxSize - FreeSize) : 0;

    public ClanBaseResponse Expand(Call call, ExpandClanSizeRequest request)
    {
        (Clan clan, _) = book.RequireRole(call, MemberType.LEADER);
        // This is a repeated request: the clan has been charged and has that size already.
        if (request.size > 0 && request.size <= clan.info.maxSize)
            return new();
        int price = PriceOf(clan);
        if (price == 0)
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
        if (clan.info.clanGold < price)
            throw ClanBook.RefusalFor(ClanStt.NOT_ENOUGH_GOLD);
        clan.info.clanGold -= price;
        clan.info.maxSize++;
        book.Put(clan);
        return new();
    }
}
