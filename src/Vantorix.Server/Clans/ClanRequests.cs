namespace Vantorix.Server;

/// <summary>Requests for finding, creating, joining, leading and leaving a clan.</summary>
public sealed class ClanRequests(
    ClanRegistry clans,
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
    internal const int MaxJoinRequestsPerPlayer = 5;
    internal const int MaxJoinRequestsPerClan = 200;

    const int MinNameLength = 3;
    const int MaxRows = 20;
    const int MaxClanSize = 40;

    /// <summary>Each further place costs this much clan gold more than the one before.</summary>
    const int PriceOfPlace = 20;

    /// <summary>The price is counted from this size on. New clans are one larger.</summary>
    const int FreeSize = 19;

    /// <summary>In milliseconds.</summary>
    const long AutomaticAnswerDelay = 5_000;

    public ReadClanInfoResponse Read(Call call, ReadClanInfoRequest request)
    {
        simulation.CatchUp();
        ClanMateRecord mate = clans.GetMate(call.PlayerId);
        mate.Member.Name = PlayerCards.CleanName(request.Name, ClanRules.MaxNameLength);
        mate.Member.Avatar = Math.Clamp(request.Avatar, 0, 99);
        mate.Member.LastVisitTime = clans.Now;
        clans.Put(mate);
        AdmitAutomatically(mate);
        ReadClanInfoResponse reply = new()
        {
            Member = mate.Member,
            ClaimedAwardCount = mate.ClaimedAwardCount,
            RequestedClans =
            [
                .. mate.JoinRequestTimesByClan.Keys.Select(clans.Find).OfType<Clan>().Select(static clan => clan.Info),
            ],
            CanCheckIn = mate.LastCheckInDay != clans.Today,
            CanDonate = mate.LastDonationDay != clans.Today,
            WeeklyPointsLeft = ClanPointRequests.PointsLeft(mate, clans.Today),
            RerollsLeft = ClanMarketRequests.RerollsLeft(mate, clans.Today),
        };
        if (clans.Find(mate.Member.ClanId) is not { } clan)
            return reply;
        reply.LeaderName =
            clans.GetMates(clan).Find(static other => other.Member.Role == ClanRole.LEADER)?.Member.Name ?? "";
        if (mate.Member.Role == ClanRole.LEADER)
            applicants.AddDueRequests(clan, mate);
        reply.Clan = clan.Info;
        reply.ClanRank = clans.RankOf(clan.Info.Id);
        reply.ExpansionCost = PriceOf(clan);
        reply.LastMonthReward = months.Pay(clan, mate);
        reply.NoticeCounts = notifications.CountFor(clan, mate);
        reply.EarlierRewards = [.. mate.MonthRewards.Where(month => month.Month != reply.LastMonthReward?.Month)];
        return reply;
    }

    /// <summary>
    /// Admits the player to a clan that he has asked a few seconds ago, if its leader is simulated or has been away for
    /// long.
    /// </summary>
    void AdmitAutomatically(ClanMateRecord mate)
    {
        if (bans.IsBanned(mate.Member.UserId, ClosableFeatures.clan))
            return;
        foreach ((int id, long requestTime) in mate.JoinRequestTimesByClan.ToArray())
        {
            if (
                clans.Find(id) is { } clan
                && clans.IsOver(requestTime + AutomaticAnswerDelay, AutomaticAnswerDelay)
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
        clans.Admit(clan, mate);
        applicants.Welcome(clan, mate);
        if (clans.NotifyPlayer?.Invoke(mate.Member.UserId) != true)
            clans.SendMail(mate.Member.UserId, clan, "home_clan", "clan_welcome");
    }

    public ClanBaseResponse Create(Call call, CreateClanRequest request)
    {
        ClanMateRecord mate = RequireClanless(call.PlayerId);
        ClanInfo settings = request.Clan;
        settings.Name = PlayerCards.CleanName(settings.Name, ClanRules.MaxNameLength);
        if (settings.Name.Length < MinNameLength)
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (
            clans
                .Search(settings.Name)
                .Any(other => other.Name.Equals(settings.Name, StringComparison.OrdinalIgnoreCase))
        )
            throw ClanRegistry.RefusalFor(ClanStatusCode.ClanExisted);
        mate.Member.LastVisitTime = clans.Now;
        clans.Create(settings, mate);
        return new();
    }

    public EditClanResponse Edit(Call call, EditClanRequest request)
    {
        (Clan clan, _) = clans.RequireRole(call, ClanRole.LEADER, ClanRole.SUBLEADER);
        int previousEmblem = clan.Info.Emblem;
        ClanRegistry.ApplySettings(clan.Info, request.Clan);
        clans.SetClanOnCards(clan);
        clans.Put(clan);
        return new() { HasNewEmblem = clan.Info.Emblem != previousEmblem };
    }

    public ReadFullClanInfoResponse ReadFull(Call call, ReadFullClanInfoRequest request)
    {
        int clanId = request.UserId == "" ? request.ClanId : clans.GetMate(request.UserId).Member.ClanId;
        Clan clan = clans.Get(clanId);
        List<ClanMateRecord> mates = clans.GetMates(clan);
        ClanMateRecord own = clans.GetMate(call.PlayerId);
        return new()
        {
            Clan = clan.Info,
            LeaderName = mates.Find(static mate => mate.Member.Role == ClanRole.LEADER)?.Member.Name ?? "",
            ClanRank = clans.RankOf(clan.Info.Id),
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
        ClanMateRecord mate = clans.GetMate(id);
        if (mate.Member.ClanId != 0)
            throw ClanRegistry.RefusalFor(ClanStatusCode.UserHadJoinedClan);
        return mate;
    }

    public SearchClanResponse Search(Call call, SearchClanRequest request)
    {
        simulation.CatchUp();
        string name = request.ClanName.Trim();
        bool isLookingForClan = request.CampaignLevel > 0;
        IEnumerable<ClanInfo> found = name != "" || isLookingForClan ? clans.Search(name) : clans.TopClans(MaxRows);
        bool CanJoin(ClanInfo clan) =>
            clan.MemberCount < clan.MaxMemberCount && clan.RequiredLevel <= request.CampaignLevel;
        if (isLookingForClan)
            found = found.OrderByDescending(CanJoin);
        List<ClanInfo> rows = [.. found.Take(MaxRows)];
        foreach (ClanInfo clan in rows)
            clan.Rank = clans.RankOf(clan.Id);
        return new() { Clans = rows };
    }

    public ClanBaseResponse AskToJoin(Call call, AskJoinClanRequest request)
    {
        ClanMateRecord mate = RequireClanless(call.PlayerId);
        Clan clan = clans.Get(request.ClanId);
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
        mate.JoinRequestTimesByClan[clan.Info.Id] = clans.Now;
        mate.PaidFeesByClan[clan.Info.Id] = request.SeenJoinFee;
        clan.ApplicantIds.Add(call.PlayerId);
        clans.Put(mate);
        clans.Put(clan);
        // The player may have asked from another screen, and never look at the clan again.
        TimeSpan answerDelay = TimeSpan.FromMilliseconds(AutomaticAnswerDelay + 500);
        turns.RunLater(answerDelay, () => AdmitAutomatically(clans.GetMate(call.PlayerId)));
        return new();
    }

    public CancelJoinClanResponse Cancel(Call call, CancelJoinClanRequest request)
    {
        ClanMateRecord mate = clans.GetMate(call.PlayerId);
        Clan clan = clans.Get(request.ClanId);
        bool hasFee = clans.WithdrawRequest(mate, clan.Info.Id);
        RemoveRequest(mate, clan);
        return new() { HasPaidFee = hasFee };
    }

    void RemoveRequest(ClanMateRecord mate, Clan clan)
    {
        clan.ApplicantIds.Remove(mate.Member.UserId);
        clans.Put(mate);
        clans.Put(clan);
    }

    public ClanBaseResponse AnswerJoinRequest(Call call, AnswerJoinClanRequest request)
    {
        (Clan clan, _) = clans.RequireRole(call, ClanRole.LEADER, ClanRole.SUBLEADER);
        if (!clan.ApplicantIds.Contains(request.UserId))
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        ClanMateRecord mate = clans.GetMate(request.UserId);
        if (request.IsAccepted && mate.Member.ClanId == 0 && !bans.IsBanned(request.UserId, ClosableFeatures.clan))
        {
            AdmitAndNotify(clan, mate);
            return new();
        }
        SimulatedApplicants.RememberRejection(clan, request.UserId);
        clans.RejectApplicant(mate, clan);
        RemoveRequest(mate, clan);
        return new();
    }

    public ReadClanMembersResponse ReadMembers(Call call, ReadClanMembersRequest request)
    {
        (Clan clan, ClanMateRecord own) = clans.RequireClan(call);
        return new()
        {
            Members = [.. clans.GetMates(clan).Select(static mate => mate.Member)],
            JoinRequests = own.Member.Role is ClanRole.LEADER or ClanRole.SUBLEADER
                ? [.. clan.ApplicantIds.Take(MaxRows).Select(ApplicantInfo)]
                : [],
        };
    }

    ClanMember ApplicantInfo(string id)
    {
        ClanMember applicant = clans.GetMate(id).Member;
        applicant.CombatPower = cards.Find(id)?.CombatPower ?? 0;
        return applicant;
    }

    public ClanBaseResponse Leave(Call call, LeaveClanRequest request)
    {
        (Clan clan, ClanMateRecord mate) = clans.RequireClan(call);
        if (mate.Member.Role == ClanRole.LEADER && clan.MemberIds.Count > 1)
            throw ClanRegistry.RefusalFor(ClanStatusCode.LeaderShallNotLeave);
        raids.PayBeforeLastMemberLeaves(call.PlayerId);
        clans.RemoveMember(clan, mate);
        return new();
    }

    public ClanBaseResponse Kick(Call call, KickMemberRequest request)
    {
        (Clan clan, _) = clans.RequireRole(call, ClanRole.LEADER);
        ClanMateRecord mate = RequireOtherMember(clan, call.PlayerId, request.UserId);
        SimulatedApplicants.RememberRejection(clan, request.UserId);
        clans.RemoveMember(clan, mate);
        clans.SendMail(request.UserId, clan, "mail_clan_removed", "mail_clan_removed_text");
        clans.NotifyPlayer?.Invoke(request.UserId);
        return new();
    }

    public ClanBaseResponse ChangeRole(Call call, ChangeClanRoleRequest request)
    {
        (Clan clan, ClanMateRecord leader) = clans.RequireRole(call, ClanRole.LEADER);
        ClanMateRecord mate = RequireOtherMember(clan, call.PlayerId, request.UserId);
        if (request.Role == ClanRole.NOT_JOIN || !Enum.IsDefined(request.Role))
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (request.Role == ClanRole.ELDER && mate.Member.ClanPoints < ClanRules.ElderPoints)
            throw ClanRegistry.RefusalFor(ClanStatusCode.NotEnoughCondition);
        if (mate.Member.Role == request.Role)
            return new();
        mate.Member.Role = request.Role;
        clans.Put(mate);
        if (request.Role == ClanRole.LEADER)
        {
            leader.Member.Role = ClanRole.SUBLEADER;
            clans.Put(leader);
        }
        string text = request.Role == ClanRole.LEADER ? "mail_clan_handed" : "mail_clan_" + request.Role;
        clans.SendMail(request.UserId, clan, "mail_clan_role", text);
        return new();
    }

    ClanMateRecord RequireOtherMember(Clan clan, string ownId, string id) =>
        id != ownId && clan.MemberIds.Contains(id)
            ? clans.GetMate(id)
            : throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);

    /// <summary>Returns the price of one more place in clan gold; 0 if the clan has reached its largest size.</summary>
    static int PriceOf(Clan clan) =>
        clan.Info.MaxMemberCount < MaxClanSize ? PriceOfPlace * (clan.Info.MaxMemberCount - FreeSize) : 0;

    public ClanBaseResponse Expand(Call call, ExpandClanSizeRequest request)
    {
        (Clan clan, _) = clans.RequireRole(call, ClanRole.LEADER);
        // The clan has paid for this size already.
        bool isRepeated = request.Size > 0 && request.Size <= clan.Info.MaxMemberCount;
        if (isRepeated)
            return new();
        int price = PriceOf(clan);
        if (price == 0)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        if (clan.Info.TreasuryGold < price)
            throw ClanRegistry.RefusalFor(ClanStatusCode.NotEnoughGold);
        clan.Info.TreasuryGold -= price;
        clan.Info.MaxMemberCount++;
        clans.Put(clan);
        return new();
    }
}
