namespace Vantorix.Server;

/// <summary>
/// Challenges between clans. Simulated clans answer within seconds, and sometimes challenge others themselves.
/// </summary>
sealed partial class ClanWars
{
    const int MostOpen = 10;
    const int MostProposed = 8;
    const long ChallengeTimeout = 12 * 60 * Minute;
    const long SimulatedAnswerDelay = 3_000;

    /// <summary>Time between two challenges from simulated clans.</summary>
    const long SimulatedChallengeInterval = 3 * 60 * Minute;

    static readonly MemberType[] Leaders = [MemberType.LEADER, MemberType.SUBLEADER];

    public static bool Leads(ClanMate mate) => Leaders.Contains(mate.member.memberType);

    ClanWarsOpen LoadOpenWars()
    {
        ClanWarsOpen list = store.Get<ClanWarsOpen>(All);
        list.challenges.RemoveAll(wish =>
            clock.IsOver(wish.time + ChallengeTimeout, ChallengeTimeout)
            || book.Find(wish.clanId) == null
            || book.Find(wish.toClanId) == null
        );
        return list;
    }

    bool HasSimulatedLeader(Clan clan) =>
        book.Mates(clan)
            .Exists(static mate =>
                mate.member.memberType == MemberType.LEADER && SimulatedPlayer.IsSimulated(mate.member.userId)
            );

    public List<ClanPvPReq> ChallengesOf(int clan, bool received) =>
        [.. LoadOpenWars().challenges.Where(wish => (received ? wish.toClanId : wish.clanId) == clan)];

    /// <summary>Returns clans without a battle, those of similar strength first.</summary>
    public List<ClanInfo> FreeOpponentsOf(Clan clan) =>
        [
            .. book.TopClans(100)
                .Where(info => info.clanId != clan.info.clanId && FrontOf(info.clanId).war == "")
                .OrderBy(info => Math.Abs(info.clanPoint - clan.info.clanPoint))
                .Take(MostProposed),
        ];

    public void Challenge(Clan clan, Clan other)
    {
        ClanWarsOpen list = LoadOpenWars();
        if (clan.info.clanId == other.info.clanId)
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        if (FrontOf(clan.info.clanId).war != "" || FrontOf(other.info.clanId).war != "")
            throw ClanBook.RefusalFor(ClanStt.CLAN_HAD_OTHER_PVP_MATCH);
        // Both clans have challenged each other, so nobody has to accept.
        if (list.challenges.Exists(wish => wish.clanId == other.info.clanId && wish.toClanId == clan.info.clanId))
        {
            Begin(list, other, clan);
            return;
        }
        if (list.challenges.Exists(wish => wish.clanId == clan.info.clanId && wish.toClanId == other.info.clanId))
            return;
        if (list.challenges.Count(wish => wish.clanId == clan.info.clanId) >= MostOpen)
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
        Add(list, clan, other);
    }

    void Add(ClanWarsOpen list, Clan clan, Clan other)
    {
        list.challenges.Add(
            new()
            {
                reqId = Guid.NewGuid().ToString("N"),
                clanId = clan.info.clanId,
                clanName = clan.info.name,
                clanAvatar = clan.info.avatar,
                toClanId = other.info.clanId,
                toClanName = other.info.name,
                toClanAvatar = other.info.avatar,
                time = book.Now,
            }
        );
        store.Put(All, list);
        Changed?.Invoke([clan.info.clanId, other.info.clanId]);
    }

    /// <summary>
    /// Accepts or ends a challenge. A clan can only withdraw its own ones, and only accept or decline those that it has
    /// received.
    /// </summary>
    public void Answer(Clan clan, string id, bool isOwn, bool accept)
    {
        ClanWarsOpen list = LoadOpenWars();
        if (
            list.challenges.Find(wish => wish.reqId == id && (isOwn ? wish.clanId : wish.toClanId) == clan.info.clanId)
            is not { } found
        )
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        if (accept)
        {
            Clan other = book.Get(found.clanId);
            if (FrontOf(clan.info.clanId).war != "" || FrontOf(other.info.clanId).war != "")
                throw ClanBook.RefusalFor(ClanStt.CLAN_HAD_OTHER_PVP_MATCH);
            Begin(list, other, clan);
            return;
        }
        list.challenges.Remove(found);
        store.Put(All, list);
        Changed?.Invoke([found.clanId, found.toClanId]);
    }

    /// <summary>
    /// Lets a simulated clan challenge one that has no battle, a few times a day. Called when a member looks at the
    /// clan's battles.
    /// </summary>
    public void SendSimulatedChallenge(Clan clan)
    {
        ClanFront front = FrontOf(clan.info.clanId);
        if (front.war != "" || !clock.IsOver(front.nextChallenge, SimulatedChallengeInterval))
            return;
        front.nextChallenge = book.Now + SimulatedChallengeInterval;
        Put(clan.info.clanId, front);
        ClanWarsOpen list = LoadOpenWars();
        if (
            !list.challenges.Exists(wish => wish.toClanId == clan.info.clanId)
            && FreeOpponentsOf(clan).Select(info => book.Get(info.clanId)).FirstOrDefault(HasSimulatedLeader)
                is { } other
        )
            Add(list, other, clan);
    }

    void AnswerForSimulatedClans(ClanWarsOpen list)
    {
        foreach (
            ClanPvPReq wish in list.challenges.Where(wish => book.Now - wish.time >= SimulatedAnswerDelay).ToArray()
        )
        {
            if (
                FrontOf(wish.clanId).war == ""
                && FrontOf(wish.toClanId).war == ""
                && book.Find(wish.clanId) is { } clan
                && book.Find(wish.toClanId) is { } asked
                && HasSimulatedLeader(asked)
            )
            {
                Begin(list, clan, asked);
                return;
            }
        }
    }
}
