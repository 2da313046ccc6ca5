namespace Vantorix.Server;

/// <summary>Who fights whom. Made-up clans answer within seconds, and now and then begin it.</summary>
sealed partial class ClanWars
{
    const int MostOpen = 10, MostProposed = 8;
    const long Patience = 12 * 60 * Minute, Thinks = 3_000;

    /// <summary>From one challenge of a made-up clan to the next.</summary>
    const long Quiet = 3 * 60 * Minute;

    static readonly MemberType[] Leaders = [MemberType.LEADER, MemberType.SUBLEADER];

    public static bool Leads(ClanMate mate) => Leaders.Contains(mate.member.memberType);

    ClanWarsOpen Known()
    {
        ClanWarsOpen list = store.Get<ClanWarsOpen>(All);
        list.challenges.RemoveAll(wish => clock.IsOver(wish.time + Patience, Patience) || book.Find(wish.clanId) == null || book.Find(wish.toClanId) == null);
        return list;
    }

    bool IsLedByRival(Clan clan) => book.Mates(clan).Exists(static mate => mate.member.memberType == MemberType.LEADER && Rival.IsOne(mate.member.userId));

    public List<ClanPvPReq> ChallengesOf(int clan, bool received) => [.. Known().challenges.Where(wish => (received ? wish.toClanId : wish.clanId) == clan)];

    /// <summary>Clans without a battle, those of about the same strength first.</summary>
    public List<ClanInfo> FreeFor(Clan clan) => [.. book.Best(100).Where(info => info.clanId != clan.info.clanId && FrontOf(info.clanId).war == "")
        .OrderBy(info => Math.Abs(info.clanPoint - clan.info.clanPoint)).Take(MostProposed)];

    public void Challenge(Clan clan, Clan other)
    {
        ClanWarsOpen list = Known();
        if (clan.info.clanId == other.info.clanId)
            throw ClanBook.No(ClanStt.INVALID_PARAM);
        if (FrontOf(clan.info.clanId).war != "" || FrontOf(other.info.clanId).war != "")
            throw ClanBook.No(ClanStt.CLAN_HAD_OTHER_PVP_MATCH);
        // Both want the same: there is nothing left to answer.
        if (list.challenges.Exists(wish => wish.clanId == other.info.clanId && wish.toClanId == clan.info.clanId))
        {
            Begin(list, other, clan);
            return;
        }
        if (list.challenges.Exists(wish => wish.clanId == clan.info.clanId && wish.toClanId == other.info.clanId))
            return;
        if (list.challenges.Count(wish => wish.clanId == clan.info.clanId) >= MostOpen)
            throw ClanBook.No(ClanStt.REACHED_LIMIT);
        Add(list, clan, other);
    }

    void Add(ClanWarsOpen list, Clan clan, Clan other)
    {
        list.challenges.Add(new()
        {
            reqId = Guid.NewGuid().ToString("N"),
            clanId = clan.info.clanId,
            clanName = clan.info.name,
            clanAvatar = clan.info.avatar,
            toClanId = other.info.clanId,
            toClanName = other.info.name,
            toClanAvatar = other.info.avatar,
            time = book.Now,
        });
        store.Put(All, list);
        Changed?.Invoke([clan.info.clanId, other.info.clanId]);
    }

    /// <summary>Only a challenge that this clan has sent, or received, is its to end.</summary>
    public void Answer(Clan clan, string id, bool isOwn, bool accept)
    {
        ClanWarsOpen list = Known();
        if (list.challenges.Find(wish => wish.reqId == id && (isOwn ? wish.clanId : wish.toClanId) == clan.info.clanId) is not { } found)
            throw ClanBook.No(ClanStt.INVALID_PARAM);
        if (accept)
        {
            Clan other = book.Get(found.clanId);
            if (FrontOf(clan.info.clanId).war != "" || FrontOf(other.info.clanId).war != "")
                throw ClanBook.No(ClanStt.CLAN_HAD_OTHER_PVP_MATCH);
            Begin(list, other, clan);
            return;
        }
        list.challenges.Remove(found);
        store.Put(All, list);
        Changed?.Invoke([found.clanId, found.toClanId]);
    }

    /// <summary>Whoever looks at an idle front finds somebody who wants to fight, a few times a day.</summary>
    public void Stir(Clan clan)
    {
        ClanFront front = FrontOf(clan.info.clanId);
        if (front.war != "" || !clock.IsOver(front.nextChallenge, Quiet))
            return;
        front.nextChallenge = book.Now + Quiet;
        Put(clan.info.clanId, front);
        ClanWarsOpen list = Known();
        if (!list.challenges.Exists(wish => wish.toClanId == clan.info.clanId) && FreeFor(clan).Select(info => book.Get(info.clanId)).FirstOrDefault(IsLedByRival) is { } other)
            Add(list, other, clan);
    }

    void AnswerForRivals(ClanWarsOpen list)
    {
        foreach (ClanPvPReq wish in list.challenges.Where(wish => book.Now - wish.time >= Thinks).ToArray())
        {
            if (FrontOf(wish.clanId).war == "" && FrontOf(wish.toClanId).war == "" && book.Find(wish.clanId) is { } clan && book.Find(wish.toClanId) is { } asked && IsLedByRival(asked))
            {
                Begin(list, clan, asked);
                return;
            }
        }
    }
}
