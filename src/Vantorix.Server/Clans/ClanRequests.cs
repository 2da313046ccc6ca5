namespace Vantorix.Server;

/// <summary>Requests for finding, creating, joining, leading and leaving a clan.</summary>
public sealed class ClanRequests(
    ClanRegistry book,
    ClanMonthRewards months,
    ClanSimulation simulation,
    SimulatedApplicants applicants,
    ClanNotifications notifications,
    ClanRaids raids,
    PlayerCards cards,
    Bans bans,
    TurnQueue turns
) : RequestGroup
{
    /// <summary>Most clans that a player can ask at a time, and most players who can ask a clan.</summary>
    internal const int MaxJoinRequestsPerPlayer = 5;
    internal const int MaxJoinRequestsPerClan = 200;

    const int MinNameLength = 3;
    const int MaxRows = 20;
    const int MaxClanSize = 40;
    const int PriceOfPlace = 20;
    const int FreeSize = 19;
    const long AutomaticAnswerDelay = 5_000;

    public ReadClanInfoResponse Read(Call call, ReadClanInfoRequest request)
    {
        simulation.CatchUp();
        ClanMateRecord mate = book.GetMate(call.PlayerId);
        mate.Member.Name = PlayerCards.CleanName(request.Name, ClanRules.MaxNameLength);
        mate.Member.Avatar = Math.Clamp(request.Avatar, 0, 99);
        mate.Member.LastVisitTime = book.Now;
        book.Put(mate);
        AdmitAutomatically(mate);
        ReadClanInfoResponse reply = new()
        {
            Member = mate.Member,
            ClaimedAwardCount = mate.ClaimedAwardCount,
            RequestedClans =
            [
                .. mate.JoinRequestTimesByClan.Keys.Select(book.Find).OfType<Clan>().Select(static clan => clan.Info),
            ],
            CanCheckIn = mate.LastCheckInDay != book.Today,
            CanDonate = mate.LastDonationDay != book.Today,
            WeeklyPointsLeft = ClanPointRequests.PointsLeft(mate, book.Today),
            RerollsLeft = ClanMarketRequests.RerollsLeft(mate, book.Today),
        };
        if (book.Find(mate.Member.ClanId) is not { } clan)
            return reply;
        reply.LeaderName =
            book.GetMates(clan).Find(static other => other.Member.Role == ClanRole.LEADER)?.Member.Name ?? "";
        if (mate.Member.Role == ClanRole.LEADER)
            applicants.AddDueRequests(clan, mate);
        reply.Clan = clan.Info;
        reply.ClanRank = book.RankOf(clan.Info.Id);
        reply.ExpansionCost = PriceOf(clan);
        reply.LastMonthReward = months.Pay(clan, mate);
        reply.NoticeCounts = notifications.CountFor(clan, mate);
        reply.EarlierRewards = [.. mate.MonthRewards.Where(month => month.Month != reply.LastMonthReward?.Month)];
        return reply;
    }

    /// <summary>
    /// Admits the player to a clan that he has asked, after a few seconds, if its leader is simulated or has been away
    /// for long.
    /// </summary>
    void AdmitAutomatically(ClanMateRecord mate)
    {
        if (bans.IsBanned(mate.Member.UserId, ClosableFeatures.clan))
            return;
        foreach ((int id, long askedAt) in mate.JoinRequestTimesByClan.ToArray())
        {
            if (
                book.Find(id) is { } clan
                && book.IsOver(askedAt + AutomaticAnswerDelay, AutomaticAnswerDelay)
                && clan.MemberIds.Count < clan.Info.MaxMemberCount
                && simulation.IsRunByServer(clan)
            )
            {
                AdmitAndNotify(clan, mate);
                return;
            }
        }
    }

    void AdmitAndNotify(Clan clan, ClanMateRecord mate)
    {
        book.Admit(clan, mate);
        applicants.Welcome(clan, mate);
        if (book.NotifyPlayer?.Invoke(mate.Member.UserId) != true)
            book.SendMail(mate.Member.UserId, clan, "home_clan", "clan_welcome");
    }

    public ClanBaseResponse Create(Call call, CreateClanRequest request)
    {
        ClanMateRecord mate = RequireClanless(call.PlayerId);
        ClanInfo wish = request.Clan;
        wish.Name = PlayerCards.CleanName(wish.Name, ClanRules.MaxNameLength);
        if (wish.Name.Length < MinNameLength)
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (book.Search(wish.Name).Any(other => other.Name.Equals(wish.Name, StringComparison.OrdinalIgnoreCase)))
            throw ClanRegistry.RefusalFor(ClanStatusCode.ClanExisted);
        mate.Member.LastVisitTime = book.Now;
        book.Create(wish, mate);
        return new();
    }

    public EditClanResponse Edit(Call call, EditClanRequest request)
    {
        (Clan clan, _) = book.RequireRole(call, ClanRole.LEADER, ClanRole.SUBLEADER);
        int emblem = clan.Info.Emblem;
        ClanRegistry.ApplySettings(clan.Info, request.Clan);
        book.SetClanOnCards(clan);
        book.Put(clan);
        return new() { HasNewEmblem = clan.Info.Emblem != emblem };
    }

    public ReadFullClanInfoResponse ReadFull(Call call, ReadFullClanInfoRequest request)
    {
        Clan clan = book.Get(request.UserId == "" ? request.ClanId : book.GetMate(request.UserId).Member.ClanId);
        List<ClanMateRecord> mates = book.GetMates(clan);
        ClanMateRecord own = book.GetMate(call.PlayerId);
        return new()
        {
            Clan = clan.Info,
            LeaderName = mates.Find(static mate => mate.Member.Role == ClanRole.LEADER)?.Member.Name ?? "",
            ClanRank = book.RankOf(clan.Info.Id),
            OwnClanId = own.Member.ClanId,
            HasAskedToJoin = own.JoinRequestTimesByClan.ContainsKey(clan.Info.Id),
            Members = [.. mates.Select(static mate => mate.Member)],
        };
    }

    /// <summary>
    /// Returns the record of a player who may join a clan, and refuses the request otherwise. A player who is banned
    /// from clans stays in the one that he has.
    /// </summary>
    ClanMateRecord RequireClanless(string id)
    {
        if (bans.IsBanned(id, ClosableFeatures.clan))
            throw ClanRegistry.RefusalFor(ClanStatusCode.ForbiddenAccess);
        ClanMateRecord mate = book.GetMate(id);
        if (mate.Member.ClanId != 0)
            throw ClanRegistry.RefusalFor(ClanStatusCode.UserHadJoinedClan);
        return mate;
    }

    public SearchClanResponse Search(Call call, SearchClanRequest request)
    {
        simulation.CatchUp();
        string name = request.ClanName.Trim();
        bool isForLevel = request.CampaignLevel > 0;
        IEnumerable<ClanInfo> found = name != "" || isForLevel ? book.Search(name) : book.TopClans(MaxRows);
        bool CanJoin(ClanInfo clan) =>
            clan.MemberCount < clan.MaxMemberCount && clan.RequiredLevel <= request.CampaignLevel;
        if (isForLevel)
            found = found.OrderByDescending(CanJoin);
        List<ClanInfo> clans = [.. found.Take(MaxRows)];
        foreach (ClanInfo clan in clans)
            clan.Rank = book.RankOf(clan.Id);
        return new() { Clans = clans };
    }

    public ClanBaseResponse AskToJoin(Call call, AskJoinClanRequest request)
    {
        ClanMateRecord mate = RequireClanless(call.PlayerId);
        Clan clan = book.Get(request.ClanId);
        if (clan.MemberIds.Count >= clan.Info.MaxMemberCount)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ClanIsFull);
        if (request.CampaignLevel < clan.Info.RequiredLevel)
            throw ClanRegistry.RefusalFor(ClanStatusCode.NotEnoughCondition);
        if (mate.JoinRequestTimesByClan.Count >= MaxJoinRequestsPerPlayer)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedMaxClanRequest);
        if (clan.ApplicantIds.Count >= MaxJoinRequestsPerClan)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        if (request.SeenJoinFee != clan.Info.JoinFee || mate.JoinRequestTimesByClan.ContainsKey(clan.Info.Id))
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        mate.JoinRequestTimesByClan[clan.Info.Id] = book.Now;
        mate.PaidFeesByClan[clan.Info.Id] = request.SeenJoinFee;
        clan.ApplicantIds.Add(call.PlayerId);
        book.Put(mate);
        book.Put(clan);
        // The player may have asked from another screen, and never look at the clan again.
        TimeSpan delay = TimeSpan.FromMilliseconds(AutomaticAnswerDelay + 500);
        turns.RunLater(delay, () => AdmitAutomatically(book.GetMate(call.PlayerId)));
        return new();
    }

    public CancelJoinClanResponse Cancel(Call call, CancelJoinClanRequest request)
    {
        ClanMateRecord mate = book.GetMate(call.PlayerId);
        Clan clan = book.Get(request.ClanId);
        bool hasFee = book.WithdrawRequest(mate, clan.Info.Id);
        RemoveRequest(mate, clan);
        return new() { HasPaidFee = hasFee };
    }

    void RemoveRequest(ClanMateRecord mate, Clan clan)
    {
        clan.ApplicantIds.Remove(mate.Member.UserId);
        book.Put(mate);
        book.Put(clan);
    }

    public ClanBaseResponse AnswerJoinRequest(Call call, AnswerJoinClanRequest request)
    {
        (Clan clan, _) = book.RequireRole(call, ClanRole.LEADER, ClanRole.SUBLEADER);
        if (!clan.ApplicantIds.Contains(request.UserId))
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        ClanMateRecord mate = book.GetMate(request.UserId);
        if (request.IsAccepted && mate.Member.ClanId == 0 && !bans.IsBanned(request.UserId, ClosableFeatures.clan))
        {
            AdmitAndNotify(clan, mate);
            return new();
        }
        SimulatedApplicants.RememberRejection(clan, request.UserId);
        book.RejectApplicant(mate, clan);
        RemoveRequest(mate, clan);
        return new();
    }

    public ReadClanMembersResponse ReadMembers(Call call, ReadClanMembersRequest request)
    {
        (Clan clan, ClanMateRecord own) = book.RequireClan(call);
        return new()
        {
            Members = [.. book.GetMates(clan).Select(static mate => mate.Member)],
            JoinRequests = own.Member.Role is ClanRole.LEADER or ClanRole.SUBLEADER
                ? [.. clan.ApplicantIds.Take(MaxRows).Select(ApplicantInfo)]
                : [],
        };
    }

    ClanMember ApplicantInfo(string id)
    {
        ClanMember applicant = book.GetMate(id).Member;
        applicant.CombatPower = cards.Find(id)?.CombatPower ?? 0;
        return applicant;
    }

    public ClanBaseResponse Leave(Call call, LeaveClanRequest request)
    {
        (Clan clan, ClanMateRecord mate) = book.RequireClan(call);
        if (mate.Member.Role == ClanRole.LEADER && clan.MemberIds.Count > 1)
            throw ClanRegistry.RefusalFor(ClanStatusCode.LeaderShallNotLeave);
        raids.PayBeforeLastMemberLeaves(call.PlayerId);
        book.RemoveMember(clan, mate);
        return new();
    }

    public ClanBaseResponse Kick(Call call, KickMemberRequest request)
    {
        (Clan clan, _) = book.RequireRole(call, ClanRole.LEADER);
        ClanMateRecord mate = RequireOtherMember(clan, call.PlayerId, request.UserId);
        SimulatedApplicants.RememberRejection(clan, request.UserId);
        book.RemoveMember(clan, mate);
        book.SendMail(request.UserId, clan, "mail_clan_removed", "mail_clan_removed_text");
        book.NotifyPlayer?.Invoke(request.UserId);
        return new();
    }

    public ClanBaseResponse ChangeRole(Call call, ChangeClanRoleRequest request)
    {
        (Clan clan, ClanMateRecord leader) = book.RequireRole(call, ClanRole.LEADER);
        ClanMateRecord mate = RequireOtherMember(clan, call.PlayerId, request.UserId);
        if (request.Role == ClanRole.NOT_JOIN || !Enum.IsDefined(request.Role))
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (request.Role == ClanRole.ELDER && mate.Member.ClanPoints < ClanRules.ElderPoints)
            throw ClanRegistry.RefusalFor(ClanStatusCode.NotEnoughCondition);
        if (mate.Member.Role == request.Role)
            return new();
        mate.Member.Role = request.Role;
        book.Put(mate);
        if (request.Role == ClanRole.LEADER)
        {
            leader.Member.Role = ClanRole.SUBLEADER;
            book.Put(leader);
        }
        book.SendMail(
            request.UserId,
            clan,
            "mail_clan_role",
            request.Role == ClanRole.LEADER ? "mail_clan_handed" : "mail_clan_" + request.Role
        );
        return new();
    }

    ClanMateRecord RequireOtherMember(Clan clan, string own, string id) =>
        id != own && clan.MemberIds.Contains(id)
            ? book.GetMate(id)
            : throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);

    static int PriceOf(Clan clan) =>
        clan.Info.MaxMemberCount < MaxClanSize ? PriceOfPlace * (clan.Info.MaxMemberCount - FreeSize) : 0;

    public ClanBaseResponse Expand(Call call, ExpandClanSizeRequest request)
    {
        (Clan clan, _) = book.RequireRole(call, ClanRole.LEADER);
        // This is a repeated request: the clan has been charged and has that size already.
        if (request.Size > 0 && request.Size <= clan.Info.MaxMemberCount)
            return new();
        int price = PriceOf(clan);
        if (price == 0)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        if (clan.Info.TreasuryGold < price)
            throw ClanRegistry.RefusalFor(ClanStatusCode.NotEnoughGold);
        clan.Info.TreasuryGold -= price;
        clan.Info.MaxMemberCount++;
        book.Put(clan);
        return new();
    }
}
