namespace Vantorix.Server;

/// <summary>
/// Challenges between clans. Simulated clans answer within seconds, and sometimes challenge others themselves.
/// </summary>
sealed partial class ClanBattles
{
    const int MaxOpenChallenges = 10;
    const int MaxProposedOpponents = 8;
    const long ChallengeTimeout = 12 * 60 * Minute;
    const long SimulatedAnswerDelay = 3_000;

    /// <summary>Time between two challenges from simulated clans.</summary>
    const long SimulatedChallengeInterval = 3 * 60 * Minute;

    static readonly ClanRole[] Leaders = [ClanRole.LEADER, ClanRole.SUBLEADER];

    public static bool IsLeader(ClanMateRecord mate) => Leaders.Contains(mate.Member.Role);

    OpenClanBattles LoadOpenBattles()
    {
        OpenClanBattles list = store.Get<OpenClanBattles>(OpenBattlesKey);
        list.Challenges.RemoveAll(challenge =>
            clock.IsOver(challenge.Time + ChallengeTimeout, ChallengeTimeout)
            || book.Find(challenge.ChallengerId) == null
            || book.Find(challenge.OpponentId) == null
        );
        return list;
    }

    bool HasSimulatedLeader(Clan clan) =>
        book.GetMates(clan)
            .Exists(static mate =>
                mate.Member.Role == ClanRole.LEADER && SimulatedPlayer.IsSimulated(mate.Member.UserId)
            );

    public List<ClanChallenge> ChallengesOf(int clan, bool received) =>
        [
            .. LoadOpenBattles()
                .Challenges.Where(challenge => (received ? challenge.OpponentId : challenge.ChallengerId) == clan),
        ];

    /// <summary>Returns clans without a battle, those of similar strength first.</summary>
    public List<ClanInfo> FreeOpponentsOf(Clan clan) =>
        [
            .. book.TopClans(100)
                .Where(info => info.Id != clan.Info.Id && RecordOf(info.Id).CurrentBattleId == "")
                .OrderBy(info => Math.Abs(info.Points - clan.Info.Points))
                .Take(MaxProposedOpponents),
        ];

    public void Challenge(Clan clan, Clan opponent)
    {
        OpenClanBattles list = LoadOpenBattles();
        if (clan.Info.Id == opponent.Info.Id)
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (RecordOf(clan.Info.Id).CurrentBattleId != "" || RecordOf(opponent.Info.Id).CurrentBattleId != "")
            throw ClanRegistry.RefusalFor(ClanStatusCode.ClanHadOtherPvpMatch);
        // Both clans have challenged each other, so nobody has to accept.
        if (
            list.Challenges.Exists(challenge =>
                challenge.ChallengerId == opponent.Info.Id && challenge.OpponentId == clan.Info.Id
            )
        )
        {
            Begin(list, opponent, clan);
            return;
        }
        if (
            list.Challenges.Exists(challenge =>
                challenge.ChallengerId == clan.Info.Id && challenge.OpponentId == opponent.Info.Id
            )
        )
            return;
        if (list.Challenges.Count(challenge => challenge.ChallengerId == clan.Info.Id) >= MaxOpenChallenges)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        Add(list, clan, opponent);
    }

    void Add(OpenClanBattles list, Clan clan, Clan opponent)
    {
        list.Challenges.Add(
            new()
            {
                Id = Guid.NewGuid().ToString("N"),
                ChallengerId = clan.Info.Id,
                ChallengerName = clan.Info.Name,
                ChallengerEmblem = clan.Info.Emblem,
                OpponentId = opponent.Info.Id,
                OpponentName = opponent.Info.Name,
                OpponentEmblem = opponent.Info.Emblem,
                Time = book.Now,
            }
        );
        store.Put(OpenBattlesKey, list);
        Changed?.Invoke([clan.Info.Id, opponent.Info.Id]);
    }

    /// <summary>
    /// Accepts or ends a challenge. A clan can only withdraw its own ones, and only accept or decline those that it has
    /// received.
    /// </summary>
    public void Answer(Clan clan, string id, bool isOwn, bool accept)
    {
        OpenClanBattles list = LoadOpenBattles();
        ClanChallenge? answered = list.Challenges.Find(challenge => challenge.Id == id);
        if (answered == null || (isOwn ? answered.ChallengerId : answered.OpponentId) != clan.Info.Id)
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (accept)
        {
            Clan challenger = book.Get(answered.ChallengerId);
            if (RecordOf(clan.Info.Id).CurrentBattleId != "" || RecordOf(challenger.Info.Id).CurrentBattleId != "")
                throw ClanRegistry.RefusalFor(ClanStatusCode.ClanHadOtherPvpMatch);
            Begin(list, challenger, clan);
            return;
        }
        list.Challenges.Remove(answered);
        store.Put(OpenBattlesKey, list);
        Changed?.Invoke([answered.ChallengerId, answered.OpponentId]);
    }

    /// <summary>
    /// Lets a simulated clan challenge one that has no battle, a few times a day. Called when a member looks at the
    /// clan's battles.
    /// </summary>
    public void SendSimulatedChallenge(Clan clan)
    {
        ClanBattleRecord front = RecordOf(clan.Info.Id);
        if (front.CurrentBattleId != "" || !clock.IsOver(front.NextSimulatedChallengeTime, SimulatedChallengeInterval))
            return;
        front.NextSimulatedChallengeTime = book.Now + SimulatedChallengeInterval;
        Put(clan.Info.Id, front);
        OpenClanBattles list = LoadOpenBattles();
        if (list.Challenges.Exists(challenge => challenge.OpponentId == clan.Info.Id))
            return;
        IEnumerable<Clan> opponents = FreeOpponentsOf(clan).Select(info => book.Get(info.Id));
        if (opponents.FirstOrDefault(HasSimulatedLeader) is { } challenger)
            Add(list, challenger, clan);
    }

    void AnswerForSimulatedClans(OpenClanBattles list)
    {
        foreach (
            ClanChallenge challenge in list
                .Challenges.Where(challenge => book.Now - challenge.Time >= SimulatedAnswerDelay)
                .ToArray()
        )
        {
            if (
                RecordOf(challenge.ChallengerId).CurrentBattleId == ""
                && RecordOf(challenge.OpponentId).CurrentBattleId == ""
                && book.Find(challenge.ChallengerId) is { } clan
                && book.Find(challenge.OpponentId) is { } asked
                && HasSimulatedLeader(asked)
            )
            {
                Begin(list, clan, asked);
                return;
            }
        }
    }
}
