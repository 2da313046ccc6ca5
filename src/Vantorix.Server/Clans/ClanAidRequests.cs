/*
 * Carries an item request through its life as an entry in the clan's AskedItems: Ask adds it, Give
 * marks it as given, and Claim removes it and returns the item. Withdraw removes an entry that
 * nobody has answered yet. Each request first loads the sender's clan and record through
 * RequireClan, and checks its own conditions before it changes either of them. Daily limits
 * compare day numbers stored in the player's record with Today, so no reset at midnight is needed.
 */
using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Requests about clan aid: a member asks for an item, another one gives it, and the first one claims it. Everybody can
/// ask for one item a day.
/// </summary>
public sealed class ClanAidRequests(ClanRegistry clans, SimulatedClanAid simulatedAid, SimulatedClanChat simulatedChat)
    : RequestGroup
{
    const int MaxGiftsPerDay = 5;

    public ReadClanAidResponse Read(Sender sender, ReadClanAidRequest request)
    {
        (Clan clan, ClanPlayer player) = clans.RequireClan(sender);
        // Has to run before the response is built, so that entries it adds or changes in this clan
        // are included.
        simulatedAid.GiveAndRequestAid(clan);
        bool hasAskedToday = player.LastAidRequestDay == clans.Today;
        // Start of the next UTC day: on day 20000 this is midnight at the start of day 20001.
        DateTime tomorrow = DateTime.UnixEpoch.AddDays(clans.Today + 1);
        return new()
        {
            AskedItems = clan.AskedItems,
            NextRequestTime = hasAskedToday ? ServerClock.ToMilliseconds(tomorrow) : 0,
        };
    }

    public ClanBaseResponse Ask(Sender sender, AskClanAidRequest request)
    {
        (Clan clan, ClanPlayer player) = clans.RequireClan(sender);
        // An enum variable can hold any number of its underlying type, so undefined items are
        // refused before one is stored.
        if (!Enum.IsDefined(request.Item))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        // An item that was given but not claimed also blocks a new request, even on a later day.
        // Withdraw and Claim look for a single entry per player.
        if (clan.AskedItems.Exists(aid => aid.PlayerId == sender.PlayerId))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.AidNotClaimed);
        if (player.LastAidRequestDay == clans.Today)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ReachedLimit);
        player.LastAidRequestDay = clans.Today;
        clan.AskedItems.Add(simulatedAid.CreateAskedItem(player, Machine.CreateId(), request.Item));
        clans.Put(player);
        clans.Put(clan);
        simulatedChat.SendLine(clan, player.Member, SimulatedClanChat.GetAidRequestText(request.Item));
        if (SimulatedClanAid.IsRare(request.Item))
            simulatedChat.SendComment(clan, "rare");
        return new();
    }

    public ClanBaseResponse Withdraw(Sender sender, WithdrawClanAidRequest request)
    {
        (Clan clan, ClanPlayer player) = clans.RequireClan(sender);
        // Once the item is given, it can only be claimed. Otherwise he could take back the request
        // and ask again after another member has spent a gift on it.
        if (clan.AskedItems.Find(aid => aid.PlayerId == sender.PlayerId && !aid.IsGiven) is not { } askedItem)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        clan.AskedItems.Remove(askedItem);
        // He may ask for another item today.
        player.LastAidRequestDay = 0;
        clans.Put(player);
        clans.Put(clan);
        simulatedChat.RemoveAidMessages(clan, askedItem);
        return new();
    }

    public ClanAidItemResponse Give(Sender sender, GiveClanAidRequest request)
    {
        (Clan clan, ClanPlayer player) = clans.RequireClan(sender);
        // An unknown id, an item already given and the sender's own request all get the same
        // refusal.
        if (
            clan.AskedItems.Find(aid => aid.Id == request.AidId && !aid.IsGiven && aid.PlayerId != sender.PlayerId)
            is not { } aid
        )
            throw ClanRegistry.CreateRefusal(ClanStatusCode.AidAlreadyGiven);
        // GiftsOnLastDay counts only for LastGiftDay. Five gifts yesterday count as 0 today, and
        // the next one stores 1; after five today, the sixth is refused.
        int earlierGiftsToday = player.LastGiftDay == clans.Today ? player.GiftsOnLastDay : 0;
        if (earlierGiftsToday >= MaxGiftsPerDay)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ReachedLimit);
        player.GiftsOnLastDay = earlierGiftsToday + 1;
        player.LastGiftDay = clans.Today;
        aid.IsGiven = true;
        aid.GiverName = player.Member.Name;
        clans.AddPoints(clan, player, ClanRules.PointsForAid);
        simulatedChat.SendLine(clan, player.Member, $"clan_says_gift {(int)aid.Item} {aid.Name}");
        if (SimulatedPlayer.IsSimulated(aid.PlayerId))
            simulatedChat.SendComment(clan, clans.GetPlayer(aid.PlayerId).Member, "thanks");
        return new() { Item = aid.Item };
    }

    public ClanAidItemResponse Claim(Sender sender, ClaimClanAidRequest request)
    {
        (Clan clan, _) = clans.RequireClan(sender);
        if (clan.AskedItems.Find(aid => aid.PlayerId == sender.PlayerId && aid.IsGiven) is not { } given)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        // With the entry gone, a repeated claim is refused. LastAidRequestDay stays, so claiming
        // does not permit a second request on the same day.
        clan.AskedItems.Remove(given);
        clans.Put(clan);
        return new() { Item = given.Item };
    }
}
