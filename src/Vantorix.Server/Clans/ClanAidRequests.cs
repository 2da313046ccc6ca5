using System.Globalization;

namespace Vantorix.Server;

/// <summary>A member asks for an item, another one gives it, and the first one collects it.</summary>
public sealed class ClanAidRequests(ClanRegistry book, SimulatedClanAid helpers, SimulatedClanChat simulatedChat)
    : RequestGroup
{
    const int MaxGiftsPerDay = 5;

    public FetchClanAidResponse Fetch(Call call, FetchClanAidRequest request)
    {
        (Clan clan, ClanMateRecord mate) = book.RequireClan(call);
        helpers.GiveAndRequestAid(clan);
        return new()
        {
            AidRequests = clan.AidRequests,
            NextRequestTime =
                mate.LastAidRequestDay == book.Today
                    ? ServerClock.ToMilliseconds(DateTime.UnixEpoch.AddDays(book.Today + 1))
                    : 0,
        };
    }

    public ClanBaseResponse Ask(Call call, AskClanAidRequest request)
    {
        (Clan clan, ClanMateRecord mate) = book.RequireClan(call);
        if (!Enum.IsDefined(request.Item))
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (clan.AidRequests.Exists(aid => aid.UserId == call.PlayerId))
            throw ClanRegistry.RefusalFor(ClanStatusCode.NeedClaimOldAid);
        if (mate.LastAidRequestDay == book.Today)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        mate.LastAidRequestDay = book.Today;
        clan.AidRequests.Add(helpers.CreateAidRequest(mate, Guid.NewGuid().ToString("N"), request.Item));
        book.Put(mate);
        book.Put(clan);
        simulatedChat.SendLine(clan, mate.Member, SimulatedClanChat.AidRequestText(request.Item));
        if (SimulatedClanAid.IsRare(request.Item))
            simulatedChat.SendComment(clan, "rare");
        return new();
    }

    public ClanBaseResponse Withdraw(Call call, WithdrawClanAidRequest request)
    {
        (Clan clan, ClanMateRecord mate) = book.RequireClan(call);
        if (clan.AidRequests.Find(aid => aid.UserId == call.PlayerId && !aid.IsGiven) is not { } wish)
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        clan.AidRequests.Remove(wish);
        mate.LastAidRequestDay = 0;
        book.Put(mate);
        book.Put(clan);
        simulatedChat.RemoveAidMessages(clan, wish);
        return new();
    }

    public ClanAidItemResponse Give(Call call, GiveClanAidRequest request)
    {
        (Clan clan, ClanMateRecord mate) = book.RequireClan(call);
        if (
            clan.AidRequests.Find(aid => aid.Id == request.AidId && !aid.IsGiven && aid.UserId != call.PlayerId)
            is not { } wish
        )
            throw ClanRegistry.RefusalFor(ClanStatusCode.AidHadBeenApproved);
        if (mate.LastGiftDay != book.Today)
        {
            mate.LastGiftDay = book.Today;
            mate.GiftsOnLastDay = 0;
        }
        if (++mate.GiftsOnLastDay > MaxGiftsPerDay)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        wish.IsGiven = true;
        wish.GiverName = mate.Member.Name;
        book.AddPoints(clan, mate, ClanRules.PointsForAid);
        simulatedChat.SendLine(clan, mate.Member, $"clan_says_gift {(int)wish.Item} {wish.Name}");
        if (SimulatedPlayer.IsSimulated(wish.UserId))
            simulatedChat.SendComment(clan, book.GetMate(wish.UserId).Member, "thanks");
        return new() { Item = wish.Item };
    }

    public ClanAidItemResponse Collect(Call call, CollectClanAidRequest request)
    {
        (Clan clan, _) = book.RequireClan(call);
        if (clan.AidRequests.Find(aid => aid.UserId == call.PlayerId && aid.IsGiven) is not { } given)
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        clan.AidRequests.Remove(given);
        book.Put(clan);
        return new() { Item = given.Item };
    }
}
