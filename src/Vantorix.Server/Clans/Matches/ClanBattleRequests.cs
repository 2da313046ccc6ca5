namespace Vantorix.Server;

/// <summary>Requests about clan battles from the clan screen.</summary>
sealed class ClanBattleRequests(ClanRegistry book, ClanBattles wars) : RequestGroup
{
    const int MaxHistoryRows = 100;

    public ReadClanBattleResponse Read(Call call, ReadClanBattleRequest request)
    {
        (Clan clan, ClanMateRecord mate) = book.RequireClan(call);
        int id = clan.Info.Id;
        wars.SendSimulatedChallenge(clan);
        ClanBattle? war = wars.CurrentBattleOf(id);
        ClanBattle? last = wars.Find(wars.RecordOf(id).PreviousBattleId);
        bool isFree = war == null;
        ClanTourTimes tour = ClanTourTimes.At(book.Now);
        return new()
        {
            CurrentBattle = war?.InfoSeenBy(id),
            PreviousBattle = last?.InfoSeenBy(id),
            PastBattles =
            [
                .. wars.RecordOf(id)
                    .PastBattleIds.Select(wars.Find)
                    .OfType<ClanBattle>()
                    .Select(old => old.InfoSeenBy(id)),
            ],
            HasFoughtInPreviousBattle = last?.FightCountOf(call.PlayerId) > 0,
            FightsLeft = war == null ? 0 : Math.Max(0, wars.FightsLeft(war, call.PlayerId)),
            CanChallenge = ClanBattles.IsLeader(mate),
            IsTourRunning = tour.IsRunningAt(book.Now),
            NextTourChangeTime = tour.IsRunningAt(book.Now) ? tour.End : tour.NextTourBegin,
            ReceivedChallenges = isFree ? wars.ChallengesOf(id, received: true) : [],
            SentChallenges = isFree ? wars.ChallengesOf(id, received: false) : [],
            ChallengeableClans = isFree && ClanBattles.IsLeader(mate) ? wars.FreeOpponentsOf(clan) : [],
        };
    }

    Clan GetLedClan(Call call) => book.RequireRole(call, ClanRole.LEADER, ClanRole.SUBLEADER).Clan;

    public ClanBaseResponse SendChallenge(Call call, SendClanChallengeRequest request)
    {
        wars.Challenge(GetLedClan(call), book.Get(request.OpponentClanId));
        return new();
    }

    public ClanBaseResponse WithdrawChallenge(Call call, CancelClanChallengeRequest request)
    {
        wars.Answer(GetLedClan(call), request.ChallengeId, isOwn: true, accept: false);
        return new();
    }

    public ClanBaseResponse AnswerChallenge(Call call, AnswerClanChallengeRequest request)
    {
        wars.Answer(GetLedClan(call), request.ChallengeId, isOwn: false, request.IsAccepted);
        return new();
    }

    public ReadClanBattleFightsResponse ReadFights(Call call, ReadClanBattleFightsRequest request)
    {
        int clan = book.RequireClan(call).Clan.Info.Id;
        return new()
        {
            Fights =
                wars.Find(request.BattleId) is { } war && war.SideOf(clan) >= 0
                    ? war.FightsSeenBy(clan, MaxHistoryRows)
                    : [],
        };
    }
}
