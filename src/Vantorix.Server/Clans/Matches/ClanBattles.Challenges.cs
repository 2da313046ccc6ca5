namespace Vantorix.Server;

/// <summary>
/// Challenges between clans. Simulated clans answer within seconds, and sometimes challenge others themselves.
/// </summary>
sealed partial class ClanBattles
{
    const int MaxOpenChallenges = 10;
    const int MaxProposedOpponents = 8;

    /// <summary>Opponents are chosen from so many of the best clans.</summary>
    const int ConsideredOpponents = 100;

    const long ChallengeTimeout = 12 * 60 * Minute;
    const long SimulatedAnswerDelay = 3_000;

    /// <summary>Time between two challenges from simulated clans.</summary>
    const long SimulatedChallengeInterval = 3 * 60 * Minute;

    static readonly ClanRole[] Leaders = [ClanRole.LEADER, ClanRole.SUBLEADER];

    public static bool IsLeader(ClanMateRecord mate) => Leaders.Contains(mate.Member.Role);

    OpenClanBattles LoadOpenBattles()
    {
        OpenClanBattles openBattles = store.Get<OpenClanBattles>(OpenBattlesKey);
        openBattles.Challenges.RemoveAll(challenge =>
            clock.IsOver(challenge.Time + ChallengeTimeout, ChallengeTimeout)
            || clans.Find(challenge.ChallengerId) == null
            || clans.Find(challenge.OpponentId) == null
        );
        return openBattles;
    }

    bool HasSimulatedLeader(Clan clan) =>
        clans
            .GetMates(clan)
            .Exists(static mate =>
                mate.Member.Role == ClanRole.LEADER && SimulatedPlayer.IsSimulated(mate.Member.UserId)
            );

    /// <param name="received">Whether to return the challenges to this clan, instead of those from it.</param>
    public List<ClanChallenge> ChallengesOf(int clan, bool received) =>
        LoadOpenBattles()
            .Challenges.FindAll(challenge => clan == (received ? challenge.OpponentId : challenge.ChallengerId));

    /// <summary>Returns clans without a battle, those of similar strength first.</summary>
    public List<ClanInfo> FreeOpponentsOf(Clan clan) =>
        [
            .. clans
                .TopClans(ConsideredOpponents)
                .Where(info => info.Id != clan.Info.Id && RecordOf(info.Id).CurrentBattleId == "")
                .OrderBy(info => Math.Abs(info.Points - clan.Info.Points))
                .Take(MaxProposedOpponents),
        ];

    bool HasBattle(int clan) => RecordOf(clan).CurrentBattleId != "";

    public void Challenge(Clan clan, Clan opponent)
    {
        OpenClanBattles openBattles = LoadOpenBattles();
        int id = clan.Info.Id;
        int opponentId = opponent.Info.Id;
        if (id == opponentId)
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (HasBattle(id) || HasBattle(opponentId))
            throw ClanRegistry.RefusalFor(ClanStatusCode.ClanHadOtherPvpMatch);
        bool HasChallenged(int challenger, int challenged) =>
            openBattles.Challenges.Exists(challenge =>
                challenge.ChallengerId == challenger && challenge.OpponentId == challenged
            );
        // Both clans have challenged each other, so nobody has to accept.
        if (HasChallenged(opponentId, id))
        {
            Begin(openBattles, opponent, clan);
            return;
        }
        if (HasChallenged(id, opponentId))
            return;
        if (openBattles.Challenges.Count(challenge => challenge.ChallengerId == id) >= MaxOpenChallenges)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        Add(openBattles, clan, opponent);
    }

    void Add(OpenClanBattles openBattles, Clan clan, Clan opponent)
    {
        openBattles.Challenges.Add(
            new()
            {
                Id = Guid.NewGuid().ToString("N"),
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

    /// <summary>
    /// Accepts or ends a challenge. A clan can only withdraw its own ones, and only accept or decline those that it has
    /// received.
    /// </summary>
    /// <param name="isOwn">Whether the clan has sent the challenge, and not received it.</param>
    public void Answer(Clan clan, string id, bool isOwn, bool accept)
    {
        OpenClanBattles openBattles = LoadOpenBattles();
        ClanChallenge? answered = openBattles.Challenges.Find(challenge => challenge.Id == id);
        int? allowedClan = isOwn ? answered?.ChallengerId : answered?.OpponentId;
        if (answered == null || allowedClan != clan.Info.Id)
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (accept)
        {
            Clan challenger = clans.Get(answered.ChallengerId);
            if (HasBattle(clan.Info.Id) || HasBattle(challenger.Info.Id))
                throw ClanRegistry.RefusalFor(ClanStatusCode.ClanHadOtherPvpMatch);
            Begin(openBattles, challenger, clan);
            return;
        }
        openBattles.Challenges.Remove(answered);
        store.Put(OpenBattlesKey, openBattles);
        Changed?.Invoke([answered.ChallengerId, answered.OpponentId]);
    }

    /// <summary>
    /// Lets a simulated clan challenge one that has no battle, a few times a day. Called when a member looks at the
    /// clan's battles.
    /// </summary>
    public void SendSimulatedChallenge(Clan clan)
    {
        ClanBattleRecord record = RecordOf(clan.Info.Id);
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
        IEnumerable<Clan> opponents = FreeOpponentsOf(clan).Select(info => clans.Get(info.Id));
        if (opponents.FirstOrDefault(HasSimulatedLeader) is { } challenger)
            Add(openBattles, challenger, clan);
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
                Begin(openBattles, challenger, opponent);
                return;
            }
        }
    }
}
