namespace Vantorix.Server;

/// <summary>
/// Challenges between clans. Simulated clans answer within seconds, and sometimes challenge others themselves.
/// </summary>
sealed partial class ClanBattles
{
    /// <summary>Challenges that a clan can have sent at the same time.</summary>
    const int MaxOpenChallenges = 10;
    const int MaxProposedOpponents = 8;

    /// <summary>Opponents are chosen from so many of the best clans.</summary>
    const int ConsideredOpponentCount = 100;

    const long ChallengeTimeout = 12 * 60 * Minute;

    /// <summary>Milliseconds after which a simulated leader accepts a challenge.</summary>
    const long SimulatedAnswerDelay = 3_000;

    /// <summary>Time between two challenges from simulated clans.</summary>
    const long SimulatedChallengeInterval = 3 * 60 * Minute;

    /// <summary>Returns the record of open battles and challenges, without challenges that have expired.</summary>
    OpenClanBattles LoadOpenBattles()
    {
        OpenClanBattles openBattles = store.Get<OpenClanBattles>(OpenBattlesKey);
        openBattles.Challenges.RemoveAll(challenge =>
            clock.HasPassed(challenge.Time, ChallengeTimeout)
            || clans.Find(challenge.ChallengerId) == null
            || clans.Find(challenge.OpponentId) == null
        );
        return openBattles;
    }

    bool HasSimulatedLeader(Clan clan) => clans.FindLeader(clan) is { IsSimulated: true };

    public List<ClanChallenge> GetReceivedChallenges(int clanId) =>
        LoadOpenBattles().Challenges.FindAll(challenge => challenge.OpponentId == clanId);

    public List<ClanChallenge> GetSentChallenges(int clanId) =>
        LoadOpenBattles().Challenges.FindAll(challenge => challenge.ChallengerId == clanId);

    /// <summary>Returns clans without a battle, those of similar strength first.</summary>
    public List<ClanInfo> FindFreeOpponents(Clan clan) =>
        [
            .. clans
                .GetTopClans(ConsideredOpponentCount)
                .Where(info => info.Id != clan.Info.Id && !HasBattle(info.Id))
                .OrderBy(info => Math.Abs(info.Points - clan.Info.Points))
                .Take(MaxProposedOpponents),
        ];

    bool HasBattle(int clanId) => GetRecord(clanId).CurrentBattleId != "";

    /// <summary>Challenges another clan. If it has challenged this one already, the battle begins at once.</summary>
    public void Challenge(Clan clan, Clan opponent)
    {
        OpenClanBattles openBattles = LoadOpenBattles();
        int id = clan.Info.Id;
        int opponentId = opponent.Info.Id;
        if (id == opponentId)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        if (HasBattle(id) || HasBattle(opponentId))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ClanAlreadyInBattle);
        if (HasChallenged(openBattles, opponentId, id))
        {
            BeginBattle(openBattles, opponent, clan);
            return;
        }
        if (HasChallenged(openBattles, id, opponentId))
            return;
        if (openBattles.Challenges.Count(challenge => challenge.ChallengerId == id) >= MaxOpenChallenges)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ReachedLimit);
        AddChallenge(openBattles, clan, opponent);
    }

    static bool HasChallenged(OpenClanBattles openBattles, int challengerId, int opponentId) =>
        openBattles.Challenges.Exists(challenge =>
            challenge.ChallengerId == challengerId && challenge.OpponentId == opponentId
        );

    void AddChallenge(OpenClanBattles openBattles, Clan clan, Clan opponent)
    {
        openBattles.Challenges.Add(
            new()
            {
                Id = Machine.CreateId(),
                ChallengerId = clan.Info.Id,
                ChallengerName = clan.Info.Name,
                ChallengerEmblem = clan.Info.Emblem,
                OpponentId = opponent.Info.Id,
                OpponentName = opponent.Info.Name,
                OpponentEmblem = opponent.Info.Emblem,
                Time = clans.Now,
            }
        );
        store.Put(OpenBattlesKey, openBattles);
        Changed?.Invoke([clan.Info.Id, opponent.Info.Id]);
    }

    /// <summary>Withdraws a challenge that the clan has sent.</summary>
    public void Withdraw(Clan clan, string id)
    {
        OpenClanBattles openBattles = LoadOpenBattles();
        ClanChallenge? withdrawnChallenge = openBattles.Challenges.Find(challenge => challenge.Id == id);
        if (withdrawnChallenge == null || withdrawnChallenge.ChallengerId != clan.Info.Id)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        RemoveChallenge(openBattles, withdrawnChallenge);
    }

    /// <summary>Accepts or declines a challenge that the clan has received.</summary>
    public void Answer(Clan clan, string id, bool accept)
    {
        OpenClanBattles openBattles = LoadOpenBattles();
        ClanChallenge? answeredChallenge = openBattles.Challenges.Find(challenge => challenge.Id == id);
        if (answeredChallenge == null || answeredChallenge.OpponentId != clan.Info.Id)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        if (!accept)
        {
            RemoveChallenge(openBattles, answeredChallenge);
            return;
        }
        Clan challenger = clans.Get(answeredChallenge.ChallengerId);
        if (HasBattle(clan.Info.Id) || HasBattle(challenger.Info.Id))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ClanAlreadyInBattle);
        BeginBattle(openBattles, challenger, clan);
    }

    void RemoveChallenge(OpenClanBattles openBattles, ClanChallenge challenge)
    {
        openBattles.Challenges.Remove(challenge);
        store.Put(OpenBattlesKey, openBattles);
        Changed?.Invoke([challenge.ChallengerId, challenge.OpponentId]);
    }

    /// <summary>
    /// Lets a simulated clan challenge this one, if it has no battle and has not been challenged in the last hours.
    /// Called when a member looks at the clan's battles.
    /// </summary>
    public void SendSimulatedChallenge(Clan clan)
    {
        ClanBattleRecord record = GetRecord(clan.Info.Id);
        if (
            record.CurrentBattleId != ""
            || !clock.IsOver(record.NextSimulatedChallengeTime, SimulatedChallengeInterval)
        )
            return;
        record.NextSimulatedChallengeTime = clans.Now + SimulatedChallengeInterval;
        Put(clan.Info.Id, record);
        OpenClanBattles openBattles = LoadOpenBattles();
        if (openBattles.Challenges.Exists(challenge => challenge.OpponentId == clan.Info.Id))
            return;
        IEnumerable<Clan> opponents = FindFreeOpponents(clan).Select(info => clans.Get(info.Id));
        if (opponents.FirstOrDefault(HasSimulatedLeader) is { } challenger)
            AddChallenge(openBattles, challenger, clan);
    }

    /// <summary>Lets simulated leaders accept the first challenge that is due.</summary>
    void AnswerForSimulatedClans(OpenClanBattles openBattles)
    {
        foreach (ClanChallenge challenge in openBattles.Challenges)
        {
            if (
                clans.Now - challenge.Time >= SimulatedAnswerDelay
                && !HasBattle(challenge.ChallengerId)
                && !HasBattle(challenge.OpponentId)
                && clans.Find(challenge.ChallengerId) is { } challenger
                && clans.Find(challenge.OpponentId) is { } opponent
                && HasSimulatedLeader(opponent)
            )
            {
                BeginBattle(openBattles, challenger, opponent);
                return;
            }
        }
    }
}
