using System.Globalization;

namespace Vantorix.Server;

/// <summary>Members ask for a thing, another gives it, and who asked takes it.</summary>
public sealed class ClanAidRequests(ClanBook book) : Requests
{
    const int MostHelpADay = 5;
    const long PatienceOfRivals = 20_000;

    public FetchClanAidResponse Fetch(Call call, FetchClanAidRequest request)
    {
        (Clan clan, _) = book.Own(call);
        LetRivalsHelp(clan);
        return new() { records = clan.aids };
    }

    /// <summary>Made-up members give what was asked for a while ago, and one of them asks for something every day.</summary>
    void LetRivalsHelp(Clan clan)
    {
        List<string> rivals = clan.members.FindAll(Rival.IsOne);
        if (rivals.Count == 0)
            return;
        foreach (ClanAid aid in clan.aids.Where(aid => !Rival.IsOne(aid.userId) && book.Now - aid.time >= PatienceOfRivals))
            aid.approved = true;
        string id = "rival" + book.Today.ToString(CultureInfo.InvariantCulture);
        if (!clan.aids.Exists(aid => aid.aidId == id))
        {
            clan.aids.RemoveAll(static aid => Rival.IsOne(aid.userId));
            ClanAidType[] wishes = [ClanAidType._2000_GOLD, ClanAidType._1_CRYSTAL, ClanAidType.BOOSTER_SHIELD, ClanAidType.BOOSTER_B];
            clan.aids.Add(Wish(book.Mate(rivals[book.Today % rivals.Count]), id, wishes[book.Today % wishes.Length]));
        }
        book.Put(clan);
    }

    ClanAid Wish(ClanMate mate, string id, ClanAidType what) =>
        new() { aidId = id, userId = mate.member.userId, name = mate.member.name, avaOff = mate.member.avaOff, aidType = what, time = book.Now };

    public ClanBaseResponse Ask(Call call, AskClanAidRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        if (!Enum.IsDefined(request.aidType))
            throw ClanBook.No(ClanStt.INVALID_PARAM);
        if (clan.aids.Exists(aid => aid.userId == call.Id))
            throw ClanBook.No(ClanStt.NEED_CLAIM_OLD_AID);
        if (mate.askedOn == book.Today)
            throw ClanBook.No(ClanStt.REACHED_LIMIT);
        mate.askedOn = book.Today;
        clan.aids.Add(Wish(mate, Guid.NewGuid().ToString("N"), request.aidType));
        book.Put(mate);
        book.Put(clan);
        return new();
    }

    public ClanBaseResponse Delete(Call call, DeleteClanAidRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        if (clan.aids.RemoveAll(aid => aid.userId == call.Id && !aid.approved) == 0)
            throw ClanBook.No(ClanStt.INVALID_PARAM);
        mate.askedOn = 0;
        book.Put(mate);
        book.Put(clan);
        return new();
    }

    public ClaimClanAidResponse Give(Call call, AcceptClanAidRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        if (clan.aids.Find(aid => aid.aidId == request.aidId && !aid.approved && aid.userId != call.Id) is not { } wish)
            throw ClanBook.No(ClanStt.AID_HAD_BEEN_APPROVED);
        if (mate.gaveOn != book.Today)
            (mate.gaveOn, mate.gave) = (book.Today, 0);
        if (++mate.gave > MostHelpADay)
            throw ClanBook.No(ClanStt.REACHED_LIMIT);
        wish.approved = true;
        book.AddPoints(clan, mate, ClanRules.PointsOfAid);
        return new() { aidType = wish.aidType };
    }

    public ClaimClanAidResponse Claim(Call call, ClaimClanAidRequest request)
    {
        (Clan clan, _) = book.Own(call);
        if (clan.aids.Find(aid => aid.userId == call.Id && aid.approved) is not { } given)
            throw ClanBook.No(ClanStt.INVALID_PARAM);
        clan.aids.Remove(given);
        book.Put(clan);
        return new() { aidType = given.aidType };
    }
}
