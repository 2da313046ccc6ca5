/*
 * Keeps the open challenges in the one ClanWarsOpen record that also lists the running battles.
 * Challenge and SendSimulatedChallenge add entries; Answer, a counter-challenge or
 * AnswerForSimulatedClans ends them. Whatever is accepted goes through Begin, which needs the
 * loaded list because it adds the battle, removes every challenge that involves either clan, and
 * saves the record. A clan counts as free while the war of its front is empty, and this is checked
 * before each Begin.
 */
namespace Vantorix.Server;

/// <summary>
/// Challenges between clans. Simulated clans answer within seconds, and sometimes challenge others themselves.
/// </summary>
sealed partial class ClanWars
{
    const int MaxOpenChallenges = 10;
    const int MaxProposedOpponents = 8;
    /// <summary>
    /// In milliseconds, like the other times here: 12 * 60 * 60,000 = 43,200,000, or twelve hours.
    /// </summary>
    const long ChallengeTimeout = 12 * 60 * Minute;
    const long SimulatedAnswerDelay = 3_000;

    /// <summary>Time between two challenges from simulated clans.</summary>
    const long SimulatedChallengeInterval = 3 * 60 * Minute;

    static readonly MemberType[] Leaders = [MemberType.LEADER, MemberType.SUBLEADER];

    public static bool IsLeader(ClanMate mate) => Leaders.Contains(mate.member.memberType);

    /// <summary>
    /// Drops challenges that have expired or whose sender or receiver no longer exists. Nothing is
    /// saved here; the shortened list is written when a caller goes on to Add, Answer or Begin.
    /// </summary>
    ClanWarsOpen LoadOpenWars()
    {
        ClanWarsOpen list = store.Get<ClanWarsOpen>(All);
        list.challenges.RemoveAll(challenge =>
            clock.IsOver(challenge.time + ChallengeTimeout, ChallengeTimeout)
            || book.Find(challenge.clanId) == null
            || book.Find(challenge.toClanId) == null
        );
        return list;
    }

    /// <summary>
    /// Only the LEADER counts. A clan with a real leader and a simulated subleader is not answered
    /// for automatically.
    /// </summary>
    bool HasSimulatedLeader(Clan clan) =>
        book.GetMates(clan)
            .Exists(static mate =>
                mate.member.memberType == MemberType.LEADER && SimulatedPlayer.IsSimulated(mate.member.userId)
            );

    public List<ClanPvPReq> ChallengesOf(int clan, bool received) =>
        [.. LoadOpenWars().challenges.Where(challenge => (received ? challenge.toClanId : challenge.clanId) == clan)];

    /// <summary>Returns clans without a battle, those of similar strength first.</summary>
    public List<ClanInfo> FreeOpponentsOf(Clan clan) =>
        [
            .. book.TopClans(100)
                .Where(info => info.clanId != clan.info.clanId && FrontOf(info.clanId).war == "")
                .OrderBy(info => Math.Abs(info.clanPoint - clan.info.clanPoint))
                .Take(MaxProposedOpponents),
        ];

    public void Challenge(Clan clan, Clan opponent)
    {
        ClanWarsOpen list = LoadOpenWars();
        if (clan.info.clanId == opponent.info.clanId)
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        // FrontOf blanks a battle that is no longer stored, so a stale id does not block either
        // clan.
        if (FrontOf(clan.info.clanId).war != "" || FrontOf(opponent.info.clanId).war != "")
            throw ClanBook.RefusalFor(ClanStt.CLAN_HAD_OTHER_PVP_MATCH);
        // Both clans have challenged each other, so nobody has to accept.
        if (
            list.challenges.Exists(challenge =>
                challenge.clanId == opponent.info.clanId && challenge.toClanId == clan.info.clanId
            )
        )
        {
            // The opponent asked first, so it is passed as the challenger and becomes side 0, from
            // whose point of view the fights are stored.
            Begin(list, opponent, clan);
            return;
        }
        // Repeating a challenge changes nothing and is not refused. This comes before the limit,
        // so a clan with ten open challenges can repeat one of them without an error.
        if (
            list.challenges.Exists(challenge =>
                challenge.clanId == clan.info.clanId && challenge.toClanId == opponent.info.clanId
            )
        )
            return;
        // Counts only sent challenges: with ten open the next is refused, however many the clan
        // has received.
        if (list.challenges.Count(challenge => challenge.clanId == clan.info.clanId) >= MaxOpenChallenges)
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
        Add(list, clan, opponent);
    }

    /// <summary>
    /// Checks nothing itself; callers have already ruled out battles and duplicates.
    /// </summary>
    void Add(ClanWarsOpen list, Clan clan, Clan opponent)
    {
        list.challenges.Add(
            new()
            {
                reqId = Guid.NewGuid().ToString("N"),
                clanId = clan.info.clanId,
                clanName = clan.info.name,
                clanAvatar = clan.info.avatar,
                toClanId = opponent.info.clanId,
                toClanName = opponent.info.name,
                toClanAvatar = opponent.info.avatar,
                time = book.Now,
            }
        );
        store.Put(All, list);
        // Raised after the save, so that listeners who read the challenges find the new one.
        Changed?.Invoke([clan.info.clanId, opponent.info.clanId]);
    }

    /// <summary>
    /// Accepts or ends a challenge. A clan can only withdraw its own ones, and only accept or decline those that it has
    /// received.
    /// </summary>
    public void Answer(Clan clan, string id, bool isOwn, bool accept)
    {
        ClanWarsOpen list = LoadOpenWars();
        ClanPvPReq? answered = list.challenges.Find(challenge => challenge.reqId == id);
        // An unknown or expired id and a challenge of other clans get the same refusal.
        if (answered == null || (isOwn ? answered.clanId : answered.toClanId) != clan.info.clanId)
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        if (accept)
        {
            // LoadOpenWars has just removed challenges from clans that no longer exist, so the
            // challenger can be loaded.
            Clan challenger = book.Get(answered.clanId);
            if (FrontOf(clan.info.clanId).war != "" || FrontOf(challenger.info.clanId).war != "")
                throw ClanBook.RefusalFor(ClanStt.CLAN_HAD_OTHER_PVP_MATCH);
            // Begin removes the answered challenge and saves the list, so the steps below are only
            // for declining and withdrawing.
            Begin(list, challenger, clan);
            return;
        }
        list.challenges.Remove(answered);
        store.Put(All, list);
        Changed?.Invoke([answered.clanId, answered.toClanId]);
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
        // Set and saved before the checks below, so an attempt that finds no challenger uses up
        // the interval too. If a look at 10:00 finds a challenge already waiting, the next attempt
        // comes at 13:00 at the earliest.
        front.nextChallenge = book.Now + SimulatedChallengeInterval;
        Put(clan.info.clanId, front);
        ClanWarsOpen list = LoadOpenWars();
        if (list.challenges.Exists(challenge => challenge.toClanId == clan.info.clanId))
            return;
        // Evaluated lazily: clans are loaded one at a time, closest in points first, until one has
        // a simulated leader. If none of the up to eight proposed clans has one, no challenge is
        // sent.
        IEnumerable<Clan> opponents = FreeOpponentsOf(clan).Select(info => book.Get(info.clanId));
        if (opponents.FirstOrDefault(HasSimulatedLeader) is { } challenger)
            Add(list, challenger, clan);
    }

    /// <summary>
    /// Watch passes the list as stored, without the clean-up of LoadOpenWars, hence the checks for
    /// missing clans here. Challenges that do not qualify stay in the list.
    /// </summary>
    void AnswerForSimulatedClans(ClanWarsOpen list)
    {
        foreach (
            ClanPvPReq challenge in list
                .challenges.Where(challenge => book.Now - challenge.time >= SimulatedAnswerDelay)
                .ToArray()
        )
        {
            if (
                FrontOf(challenge.clanId).war == ""
                && FrontOf(challenge.toClanId).war == ""
                && book.Find(challenge.clanId) is { } clan
                && book.Find(challenge.toClanId) is { } asked
                && HasSimulatedLeader(asked)
            )
            {
                // Begin removes further challenges from the list, so the copied array may now be
                // out of date. Stopping here limits each call to one battle; the others are looked
                // at on the next run of Watch, a second later.
                Begin(list, clan, asked);
                return;
            }
        }
    }
}
