using System.Globalization;

namespace Vantorix.Server;

/// <summary>A member asks for an item, another one gives it, and the first one collects it.</summary>
public sealed class ClanAidRequests(ClanBook book, ClanHelpers helpers, SimulatedClanChat simulatedChat) : Requests
{
    const int MaxGiftsPerDay = 5;

    public FetchClanAidResponse Fetch(Call call, FetchClanAidRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        helpers.Help(clan);
        return new()
        {
            records = clan.aids,
            nextWish =
                mate.askedOn == book.Today ? ServerClock.ToMilliseconds(DateTime.UnixEpoch.AddDays(book.Today + 1)) : 0,
        };
    }

    public ClanBaseResponse Ask(Call call, AskClanAidRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        if (!Enum.IsDefined(request.aidType))
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        if (clan.aids.Exists(aid => aid.userId == call.Id))
            throw ClanBook.RefusalFor(ClanStt.NEED_CLAIM_OLD_AID);
        if (mate.askedOn == book.Today)
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
        mate.askedOn = book.Today;
        clan.aids.Add(helpers.CreateAidRequest(mate, Guid.NewGuid().ToString("N"), request.aidType));
        book.Put(mate);
        book.Put(clan);
        simulatedChat.SendLine(clan, mate.member, SimulatedClanChat.AidRequestText(request.aidType));
        if (ClanHelpers.IsRare(request.aidType))
            simulatedChat.SendComment(clan, "rare");
        return new();
    }

    public ClanBaseResponse Delete(Call call, DeleteClanAidRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        if (clan.aids.Find(aid => aid.userId == call.Id && !aid.approved) is not { } wish)
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        clan.aids.Remove(wish);
        mate.askedOn = 0;
        book.Put(mate);
        book.Put(clan);
        simulatedChat.RemoveAidMessages(clan, wish);
        return new();
    }

    public ClaimClanAidResponse Give(Call call, AcceptClanAidRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        if (clan.aids.Find(aid => aid.aidId == request.aidId && !aid.approved && aid.userId != call.Id) is not { } wish)
            throw ClanBook.RefusalFor(ClanStt.AID_HAD_BEEN_APPROVED);
        if (mate.gaveOn != book.Today)
        {
            mate.gaveOn = book.Today;
            mate.gave = 0;
        }
        if (++mate.gave > MaxGiftsPerDay)
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
        wish.approved = true;
        wish.aidedName = mate.member.name;
        book.AddPoints(clan, mate, ClanRules.PointsOfAid);
        simulatedChat.SendLine(clan, mate.member, $"clan_says_gift {(int)wish.aidType} {wish.name}");
        if (SimulatedPlayer.IsSimulated(wish.userId))
            simulatedChat.SendComment(clan, book.GetMate(wish.userId).member, "thanks");
        return new() { aidType = wish.aidType };
    }

    public ClaimClanAidResponse Claim(Call call, ClaimClanAidRequest request)
    {
        (Clan clan, _) = book.Own(call);
        if (clan.aids.Find(aid => aid.userId == call.Id && aid.approved) is not { } given)
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        clan.aids.Remove(given);
        book.Put(clan);
        return new() { aidType = given.aidType };
    }
}
