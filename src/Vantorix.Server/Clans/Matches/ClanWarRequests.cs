/*
 * Answers clan-screen requests by turning each call into the caller's clan and passing it to
 * ClanWars, which holds the rules and the stored battles. Read gathers the whole screen in one
 * response, while Send, Cancel and Approve first go through GetLedClan and return an empty
 * response. History reads the fights of one battle.
 */
namespace Vantorix.Server;

/// <summary>Requests about clan battles from the clan screen.</summary>
sealed class ClanWarRequests(ClanBook book, ClanWars wars) : Requests
{
    const int MaxHistoryRows = 100;

    public ReadClanPvPInfoResponse Read(Call call, ReadClanPvPInfoRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        int id = clan.info.clanId;
        // Runs before the challenges are read below, so that a challenge created here already
        // shows up in this response.
        wars.SendSimulatedChallenge(clan);
        ClanWar? war = wars.CurrentWarOf(id);
        ClanWar? last = wars.Find(wars.FrontOf(id).last);
        bool isFree = war == null;
        TourHours tour = TourHours.At(book.Now);
        return new()
        {
            match = war?.SeenBy(id),
            last = last?.SeenBy(id),
            past = [.. wars.FrontOf(id).Past.Select(wars.Find).OfType<ClanWar>().Select(old => old.SeenBy(id))],
            hasFlown = last?.FightsOf(call.Id) > 0,
            remain = war == null ? 0 : Math.Max(0, wars.TurnsLeft(war, call.Id)),
            isLeading = ClanWars.IsLeader(mate),
            isTourOn = tour.IsOn(book.Now),
            tourChange = tour.IsOn(book.Now) ? tour.End : tour.Next,
            received = isFree ? wars.ChallengesOf(id, received: true) : [],
            sent = isFree ? wars.ChallengesOf(id, received: false) : [],
            free = isFree && ClanWars.IsLeader(mate) ? wars.FreeOpponentsOf(clan) : [],
        };
    }

    /// <summary>
    /// The same two roles as in ClanWars.IsLeader, which Read uses for isLeading. Change both
    /// together, or the screen and the accepted requests disagree.
    /// </summary>
    Clan GetLedClan(Call call) => book.RequireRole(call, MemberType.LEADER, MemberType.SUBLEADER).Clan;

    public ClanBaseResponse Send(Call call, SendClanPvPRequest request)
    {
        wars.Challenge(GetLedClan(call), book.Get(request.opClanId));
        return new();
    }

    public ClanBaseResponse Cancel(Call call, CancelSentClanPvPRequest request)
    {
        // With isOwn, Answer looks for the clan as the sender of the challenge, not as its
        // receiver.
        wars.Answer(GetLedClan(call), request.reqId, isOwn: true, accept: false);
        return new();
    }

    public ClanBaseResponse Approve(Call call, ApproveClanPvPRequest request)
    {
        wars.Answer(GetLedClan(call), request.reqId, isOwn: false, request.accept);
        return new();
    }

    public ReadClanPvPHistoryResponse History(Call call, ReadClanPvPHistoryRequest request)
    {
        // The clan comes from the caller, not from the request. SideOf gives -1 for a battle of
        // other clans, which yields an empty list, as does an unknown id.
        int clan = book.Own(call).Clan.info.clanId;
        return new()
        {
            records =
                wars.Find(request.matchId) is { } war && war.SideOf(clan) >= 0
                    ? war.FightsSeenBy(clan, MaxHistoryRows)
                    : [],
        };
    }
}
