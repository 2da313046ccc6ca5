/*
 * Answers the clan screen's battle requests by finding the sender's clan and handing the work to
 * ClanBattles, which holds the records and the challenge rules. Reading only needs membership,
 * while the three challenge requests go through GetLedClan first, so a missing role stops them
 * before anything is stored. Their empty response means success, because refusals are thrown.
 */
namespace Vantorix.Server;

/// <summary>Requests about clan battles from the clan screen.</summary>
sealed class ClanBattleRequests(ClanRegistry clans, ClanBattles battles) : RequestGroup
{
    const int MaxHistoryRows = 100;

    public ReadClanBattleResponse Read(Sender sender, ReadClanBattleRequest request)
    {
        (Clan clan, ClanPlayer player) = clans.RequireClan(sender);
        int id = clan.Info.Id;
        // Simulated clans only act while somebody is looking.
        battles.SendSimulatedChallenge(clan);
        ClanBattleRecord record = battles.GetRecord(id);
        ClanBattle? currentBattle = battles.Find(record.CurrentBattleId);
        ClanBattle? previousBattle = battles.Find(record.PreviousBattleId);
        // Ids whose battle is no longer found are dropped by OfType. The previous battle comes
        // first here too, so it appears twice in the response.
        IEnumerable<ClanBattle> pastBattles = record.PastBattleIds.Select(battles.Find).OfType<ClanBattle>();
        ClanTourTimes tour = ClanTourTimes.At(clans.Now);
        ReadClanBattleResponse response = new()
        {
            CurrentBattle = currentBattle?.CreateInfo(id),
            PreviousBattle = previousBattle?.CreateInfo(id),
            PastBattles = [.. pastBattles.Select(battle => battle.CreateInfo(id))],
            HasFoughtInPreviousBattle = previousBattle?.CountFights(sender.PlayerId) > 0,
            CanChallenge = player.IsLeaderOrDeputy,
            IsTourRunning = tour.IsRunningAt(clans.Now),
            NextTourChangeTime = tour.IsRunningAt(clans.Now) ? tour.End : tour.NextTourStart,
        };
        // Challenges are left out during a battle, since neither clan could start another one.
        if (currentBattle != null)
            response.FightsLeft = Math.Max(0, battles.GetFightsLeft(currentBattle, sender.PlayerId));
        else
            AddChallenges(response, clan);
        return response;
    }

    void AddChallenges(ReadClanBattleResponse response, Clan clan)
    {
        response.ReceivedChallenges = battles.GetReceivedChallenges(clan.Info.Id);
        response.SentChallenges = battles.GetSentChallenges(clan.Info.Id);
        // Relies on CanChallenge having been set by the caller. Ordinary members see the
        // challenges but get no proposed opponents.
        if (response.CanChallenge)
            response.ChallengeableClans = battles.FindFreeOpponents(clan);
    }

    /// <summary>Returns the sender's clan. Refuses the request if he is neither its leader nor a deputy.</summary>
    Clan GetLedClan(Sender sender) => clans.RequireRole(sender, ClanRole.Leader, ClanRole.Deputy).Clan;

    public ClanBaseResponse SendChallenge(Sender sender, SendClanChallengeRequest request)
    {
        battles.Challenge(GetLedClan(sender), clans.Get(request.OpponentClanId));
        return new();
    }

    public ClanBaseResponse WithdrawChallenge(Sender sender, WithdrawClanChallengeRequest request)
    {
        battles.Withdraw(GetLedClan(sender), request.ChallengeId);
        return new();
    }

    public ClanBaseResponse AnswerChallenge(Sender sender, AnswerClanChallengeRequest request)
    {
        battles.Answer(GetLedClan(sender), request.ChallengeId, request.IsAccepted);
        return new();
    }

    public ReadClanBattleFightsResponse ReadFights(Sender sender, ReadClanBattleFightsRequest request)
    {
        int clanId = clans.RequireClan(sender).Clan.Info.Id;
        // An unknown battle or one between other clans gives an empty list, not a refusal. Without
        // the side check, GetLatestFights would show an outsider the fights from the second side's
        // view.
        if (battles.Find(request.BattleId) is not { } battle || battle.FindSideIndex(clanId) < 0)
            return new();
        return new() { Fights = battle.GetLatestFights(clanId, MaxHistoryRows) };
    }
}
