namespace Vantorix.Server;

/// <summary>Requests for finding, creating, joining, leading and leaving a clan.</summary>
public sealed class ClanRequests(
    ClanRegistry clans,
    ClanMonthRewards months,
    ClanSimulation simulation,
    SimulatedApplicants applicants,
    ClanNotifications notifications,
    ClanBosses bosses,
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

    /// <summary>
    /// Price of the first additional place in clan gold. Each further one costs this much more than the one before.
    /// </summary>
    const int PriceStep = 20;

    /// <summary>Milliseconds after which the server admits a player, if it answers instead of the leader.</summary>
    const long AutomaticAnswerDelay = 5_000;

    /// <summary>
    /// Returns everything that the clan screen shows. Also admits the player to a clan if his request is due, and pays
    /// him for the finished month.
    /// </summary>
    public ReadClanInfoResponse Read(Sender sender, ReadClanInfoRequest request)
    {
        simulation.CatchUp();
        ClanPlayer player = clans.GetPlayer(sender.PlayerId);
        player.Member.Name = PlayerCards.CleanName(request.Name, ClanRules.MaxNameLength);
        player.Member.Avatar = Math.Clamp(request.Avatar, 0, 99);
        player.Member.LastVisitTime = clans.Now;
        clans.Put(player);
        AdmitAutomatically(player);
        ReadClanInfoResponse reply = new()
        {
            Member = player.Member,
            ClaimedAwardCount = player.ClaimedAwardCount,
            RequestedClans =
            [
                .. player
                    .JoinRequestTimesByClan.Keys.Select(clans.Find)
                    .OfType<Clan>()
                    .Select(static clan => clan.Info),
            ],
            CanCheckIn = player.LastCheckInDay != clans.Today,
            CanDonate = player.LastDonationDay != clans.Today,
            WeeklyPointsLeft = ClanPointRequests.GetPointsLeft(player, clans.Today),
            MarketRenewalsLeft = ClanMarketRequests.GetRenewalsLeft(player, clans.Today),
        };
        if (clans.Find(player.Member.ClanId) is { } clan)
            PayAndDescribeClan(reply, clan, player);
        return reply;
    }

    /// <summary>Adds the player's clan to the response. Also pays him for the finished month.</summary>
    void PayAndDescribeClan(ReadClanInfoResponse reply, Clan clan, ClanPlayer player)
    {
        reply.LeaderName = clans.FindLeader(clan)?.Member.Name ?? "";
        if (player.Member.Role == ClanRole.Leader)
            applicants.AddDueRequests(clan, player);
        reply.Clan = clan.Info;
        reply.ClanRank = clans.GetRank(clan.Info.Id);
        reply.ExpansionCost = GetExpansionPrice(clan);
        reply.LastMonthReward = months.Pay(clan, player);
        reply.NotificationCounts = notifications.Count(clan, player);
        reply.EarlierRewards = [.. player.MonthRewards.Where(month => month.Month != reply.LastMonthReward?.Month)];
    }

    /// <summary>
    /// Admits the player to the first clan that he has asked at least a few seconds ago, and whose leader is simulated
    /// or has been away for long.
    /// </summary>
    void AdmitAutomatically(ClanPlayer player)
    {
        if (bans.IsBanned(player.Id, ClosableFeatures.clan))
            return;
        foreach ((int id, long requestTime) in player.JoinRequestTimesByClan.ToArray())
        {
            if (
                clans.Find(id) is { } clan
                && clans.HasPassed(requestTime, AutomaticAnswerDelay)
                && clan.MemberIds.Count < clan.Info.MaxMemberCount
                && simulation.IsRunByServer(clan)
            )
            {
                AdmitAndNotify(clan, player);
                return;
            }
        }
    }

    /// <summary>Admits the player. If he is offline, he learns of it by mail.</summary>
    void AdmitAndNotify(Clan clan, ClanPlayer player)
    {
        clans.Admit(clan, player);
        applicants.Welcome(clan, player);
        if (clans.NotifyPlayer?.Invoke(player.Id) != true)
            clans.SendMail(player.Id, clan, "home_clan", "clan_welcome");
    }

    public ClanBaseResponse Create(Sender sender, CreateClanRequest request)
    {
        ClanPlayer player = RequireClanless(sender.PlayerId);
        ClanInfo settings = request.Clan;
        settings.Name = PlayerCards.CleanName(settings.Name, ClanRules.MaxNameLength);
        if (settings.Name.Length < MinNameLength)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        if (
            clans
                .Search(settings.Name)
                .Any(other => other.Name.Equals(settings.Name, StringComparison.OrdinalIgnoreCase))
        )
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ClanNameTaken);
        player.Member.LastVisitTime = clans.Now;
        clans.Create(settings, player);
        return new();
    }

    public EditClanResponse Edit(Sender sender, EditClanRequest request)
    {
        (Clan clan, _) = clans.RequireRole(sender, ClanRole.Leader, ClanRole.Deputy);
        int previousEmblem = clan.Info.Emblem;
        ClanRegistry.ApplySettings(clan.Info, request.Clan);
        clans.SetClanOnCards(clan);
        clans.Put(clan);
        return new() { HasNewEmblem = clan.Info.Emblem != previousEmblem };
    }

    public ReadFullClanInfoResponse ReadFull(Sender sender, ReadFullClanInfoRequest request)
    {
        int clanId = request.PlayerId == "" ? request.ClanId : clans.GetPlayer(request.PlayerId).Member.ClanId;
        Clan clan = clans.Get(clanId);
        List<ClanPlayer> members = clans.UpdateAndGetMembers(clan);
        ClanPlayer ownPlayer = clans.GetPlayer(sender.PlayerId);
        return new()
        {
            Clan = clan.Info,
            LeaderName = members.Find(static player => player.Member.Role == ClanRole.Leader)?.Member.Name ?? "",
            ClanRank = clans.GetRank(clan.Info.Id),
            OwnClanId = ownPlayer.Member.ClanId,
            HasAskedToJoin = ownPlayer.JoinRequestTimesByClan.ContainsKey(clan.Info.Id),
            Members = [.. members.Select(static player => player.Member)],
        };
    }

    /// <summary>
    /// Returns the record of a player who may join a clan, and refuses the request otherwise. A player who is banned
    /// from clans stays in the one that he has.
    /// </summary>
    ClanPlayer RequireClanless(string id)
    {
        if (bans.IsBanned(id, ClosableFeatures.clan))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.NotAllowed);
        ClanPlayer player = clans.GetPlayer(id);
        if (player.Member.ClanId != 0)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.AlreadyInClan);
        return player;
    }

    /// <summary>
    /// Returns clans by name, or the best ones. For a player who is looking for a clan, those that he can join come
    /// first.
    /// </summary>
    public SearchClanResponse Search(Sender sender, SearchClanRequest request)
    {
        simulation.CatchUp();
        string name = request.ClanName.Trim();
        bool isLookingForClan = request.CampaignLevel > 0;
        bool CanJoin(ClanInfo clan) =>
            clan.MemberCount < clan.MaxMemberCount && clan.RequiredLevel <= request.CampaignLevel;
        // A search for an empty name finds all clans.
        IEnumerable<ClanInfo> found = name != "" || isLookingForClan ? clans.Search(name) : clans.GetTopClans(MaxRows);
        if (isLookingForClan)
            found = found.OrderByDescending(CanJoin);
        List<ClanInfo> rows = [.. found.Take(MaxRows)];
        foreach (ClanInfo clan in rows)
            clan.Rank = clans.GetRank(clan.Id);
        return new() { Clans = rows };
    }

    public ClanBaseResponse AskToJoin(Sender sender, AskToJoinClanRequest request)
    {
        ClanPlayer player = RequireClanless(sender.PlayerId);
        Clan clan = clans.Get(request.ClanId);
        if (clan.MemberIds.Count >= clan.Info.MaxMemberCount)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ClanIsFull);
        if (request.CampaignLevel < clan.Info.RequiredLevel)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ConditionsNotMet);
        if (player.JoinRequestTimesByClan.Count >= MaxJoinRequestsPerPlayer)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.TooManyJoinRequests);
        if (clan.ApplicantIds.Count >= MaxJoinRequestsPerClan)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ReachedLimit);
        if (request.SeenJoinFee != clan.Info.JoinFee || player.JoinRequestTimesByClan.ContainsKey(clan.Info.Id))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        player.JoinRequestTimesByClan[clan.Info.Id] = clans.Now;
        player.PaidFeesByClan[clan.Info.Id] = request.SeenJoinFee;
        clan.ApplicantIds.Add(sender.PlayerId);
        clans.Put(player);
        clans.Put(clan);
        // Usually the answer comes when the player looks at clans again. But he may have asked from another screen.
        TimeSpan answerDelay = TimeSpan.FromMilliseconds(AutomaticAnswerDelay + 500);
        turns.RunLater(answerDelay, () => AdmitAutomatically(clans.GetPlayer(sender.PlayerId)));
        return new();
    }

    public WithdrawJoinRequestResponse WithdrawJoinRequest(Sender sender, WithdrawJoinRequestRequest request)
    {
        ClanPlayer player = clans.GetPlayer(sender.PlayerId);
        Clan clan = clans.Get(request.ClanId);
        bool hasFee = clans.EndRequestAndRefund(player, clan.Info.Id);
        RemoveApplicant(player, clan);
        return new() { HasPaidFee = hasFee };
    }

    /// <summary>Removes the player from the clan's list of applicants, and stores both.</summary>
    void RemoveApplicant(ClanPlayer player, Clan clan)
    {
        clan.ApplicantIds.Remove(player.Id);
        clans.Put(player);
        clans.Put(clan);
    }

    public ClanBaseResponse AnswerJoinRequest(Sender sender, AnswerJoinRequestRequest request)
    {
        (Clan clan, _) = clans.RequireRole(sender, ClanRole.Leader, ClanRole.Deputy);
        if (!clan.ApplicantIds.Contains(request.PlayerId))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        ClanPlayer player = clans.GetPlayer(request.PlayerId);
        if (request.IsAccepted && player.Member.ClanId == 0 && !bans.IsBanned(request.PlayerId, ClosableFeatures.clan))
        {
            AdmitAndNotify(clan, player);
            return new();
        }
        SimulatedApplicants.RememberRejection(clan, request.PlayerId);
        clans.RejectApplicant(player, clan);
        RemoveApplicant(player, clan);
        return new();
    }

    public ReadClanMembersResponse ReadMembers(Sender sender, ReadClanMembersRequest request)
    {
        (Clan clan, ClanPlayer ownPlayer) = clans.RequireClan(sender);
        return new()
        {
            Members = [.. clans.UpdateAndGetMembers(clan).Select(static player => player.Member)],
            JoinRequests = ownPlayer.IsLeaderOrDeputy ? [.. clan.ApplicantIds.Take(MaxRows).Select(GetApplicant)] : [],
        };
    }

    /// <summary>Returns a player who wants to join, with his combat power.</summary>
    ClanMember GetApplicant(string id)
    {
        ClanMember applicant = clans.GetPlayer(id).Member;
        applicant.CombatPower = cards.Find(id)?.CombatPower ?? 0;
        return applicant;
    }

    public ClanBaseResponse Leave(Sender sender, LeaveClanRequest request)
    {
        (Clan clan, ClanPlayer player) = clans.RequireClan(sender);
        if (player.Member.Role == ClanRole.Leader && clan.MemberIds.Count > 1)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.LeaderCannotLeave);
        bosses.PayBeforeLastMemberLeaves(sender.PlayerId);
        clans.RemoveMember(clan, player);
        return new();
    }

    public ClanBaseResponse Kick(Sender sender, KickMemberRequest request)
    {
        (Clan clan, _) = clans.RequireRole(sender, ClanRole.Leader);
        ClanPlayer player = RequireOtherMember(clan, sender.PlayerId, request.PlayerId);
        SimulatedApplicants.RememberRejection(clan, request.PlayerId);
        clans.RemoveMember(clan, player);
        clans.SendMail(request.PlayerId, clan, "mail_clan_removed", "mail_clan_removed_text");
        clans.NotifyPlayer?.Invoke(request.PlayerId);
        return new();
    }

    public ClanBaseResponse ChangeRole(Sender sender, ChangeClanRoleRequest request)
    {
        (Clan clan, ClanPlayer leader) = clans.RequireRole(sender, ClanRole.Leader);
        ClanPlayer player = RequireOtherMember(clan, sender.PlayerId, request.PlayerId);
        if (request.Role == ClanRole.None || !Enum.IsDefined(request.Role))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        if (request.Role == ClanRole.Elder && player.Member.ClanPoints < ClanRules.ElderPoints)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ConditionsNotMet);
        if (player.Member.Role == request.Role)
            return new();
        player.Member.Role = request.Role;
        clans.Put(player);
        if (request.Role == ClanRole.Leader)
        {
            leader.Member.Role = ClanRole.Deputy;
            clans.Put(leader);
        }
        string text =
            request.Role == ClanRole.Leader ? "mail_clan_handed" : "mail_clan_" + StoredNames.Get(request.Role);
        clans.SendMail(request.PlayerId, clan, "mail_clan_role", text);
        return new();
    }

    /// <summary>Refuses the request if the id is the sender's own, or belongs to nobody in the clan.</summary>
    ClanPlayer RequireOtherMember(Clan clan, string ownId, string id) =>
        id != ownId && clan.MemberIds.Contains(id)
            ? clans.GetPlayer(id)
            : throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);

    /// <summary>Returns the price of one more place in clan gold; 0 if the clan has reached its largest size.</summary>
    static int GetExpansionPrice(Clan clan)
    {
        int boughtPlaces = clan.Info.MaxMemberCount - ClanRegistry.InitialSize;
        return clan.Info.MaxMemberCount < MaxClanSize ? PriceStep * (boughtPlaces + 1) : 0;
    }

    /// <summary>Buys one more place with gold from the clan's treasury.</summary>
    public ClanBaseResponse Expand(Sender sender, ExpandClanRequest request)
    {
        (Clan clan, _) = clans.RequireRole(sender, ClanRole.Leader);
        bool isAlreadyPaid = request.Size > 0 && request.Size <= clan.Info.MaxMemberCount;
        if (isAlreadyPaid)
            return new();
        int price = GetExpansionPrice(clan);
        if (price == 0)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ReachedLimit);
        if (clan.Info.TreasuryGold < price)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.NotEnoughGold);
        clan.Info.TreasuryGold -= price;
        clan.Info.MaxMemberCount++;
        clans.Put(clan);
        return new();
    }
}
