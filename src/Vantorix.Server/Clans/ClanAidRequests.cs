using System.Globalization;

namespace Vantorix.Server;

/// <summary>A member asks for an item, another one gives it, and the first one collects it.</summary>
public sealed class ClanAidRequests(ClanRegistry clans, SimulatedClanAid simulatedAid, SimulatedClanChat simulatedChat)
    : RequestGroup
{
    const int MaxGiftsPerDay = 5;

    public FetchClanAidResponse Fetch(Call call, FetchClanAidRequest request)
    {
        (Clan clan, ClanMateRecord mate) = clans.RequireClan(call);
        simulatedAid.GiveAndRequestAid(clan);
        return new()
        {
            AidRequests = clan.AidRequests,
            NextRequestTime =
                mate.LastAidRequestDay == clans.Today
                    ? ServerClock.ToMilliseconds(DateTime.UnixEpoch.AddDays(clans.Today + 1))
                    : 0,
        };
    }

    public ClanBaseResponse Ask(Call call, AskClanAidRequest request)
    {
        (Clan clan, ClanMateRecord mate) = clans.RequireClan(call);
        if (!Enum.IsDefined(request.Item))
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (clan.AidRequests.Exists(aid => aid.UserId == call.PlayerId))
            throw ClanRegistry.RefusalFor(ClanStatusCode.NeedClaimOldAid);
        if (mate.LastAidRequestDay == clans.Today)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        mate.LastAidRequestDay = clans.Today;
        clan.AidRequests.Add(simulatedAid.CreateAidRequest(mate, Guid.NewGuid().ToString("N"), request.Item));
        clans.Put(mate);
        clans.Put(clan);
        simulatedChat.SendLine(clan, mate.Member, SimulatedClanChat.AidRequestText(request.Item));
        if (SimulatedClanAid.IsRare(request.Item))
            simulatedChat.SendComment(clan, "rare");
        return new();
    }

    public ClanBaseResponse Withdraw(Call call, WithdrawClanAidRequest request)
    {
        (Clan clan, ClanMateRecord mate) = clans.RequireClan(call);
        if (clan.AidRequests.Find(aid => aid.UserId == call.PlayerId && !aid.IsGiven) is not { } ownRequest)
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        clan.AidRequests.Remove(ownRequest);
        mate.LastAidRequestDay = 0;
        clans.Put(mate);
        clans.Put(clan);
        simulatedChat.RemoveAidMessages(clan, ownRequest);
        return new();
    }

    public ClanAidItemResponse Give(Call call, GiveClanAidRequest request)
    {
        (Clan clan, ClanMateRecord mate) = clans.RequireClan(call);
        if (
            clan.AidRequests.Find(aid => aid.Id == request.AidId && !aid.IsGiven && aid.UserId != call.PlayerId)
            is not { } answeredRequest
        )
            throw ClanRegistry.RefusalFor(ClanStatusCode.AidHadBeenApproved);
        if (mate.LastGiftDay != clans.Today)
        {
            mate.LastGiftDay = clans.Today;
            mate.GiftsOnLastDay = 0;
        }
        if (++mate.GiftsOnLastDay > MaxGiftsPerDay)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        answeredRequest.IsGiven = true;
        answeredRequest.GiverName = mate.Member.Name;
        clans.AddPoints(clan, mate, ClanRules.PointsForAid);
        simulatedChat.SendLine(clan, mate.Member, $"clan_says_gift {(int)answeredRequest.Item} {answeredRequest.Name}");
        if (SimulatedPlayer.IsSimulated(answeredRequest.UserId))
            simulatedChat.SendComment(clan, clans.GetMate(answeredRequest.UserId).Member, "thanks");
        return new() { Item = answeredRequest.Item };
    }

    public ClanAidItemResponse Collect(Call call, CollectClanAidRequest request)
    {
        (Clan clan, _) = clans.RequireClan(call);
        if (clan.AidRequests.Find(aid => aid.UserId == call.PlayerId && aid.IsGiven) is not { } given)
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        clan.AidRequests.Remove(given);
        clans.Put(clan);
        return new() { Item = given.Item };
    }
}
