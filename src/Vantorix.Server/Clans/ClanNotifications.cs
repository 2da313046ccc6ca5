namespace Vantorix.Server;

/// <summary>Counts what a member can collect or should respond to in his clan.</summary>
public sealed class ClanNotifications(ClanRegistry book, ClanRaids raids, SimulatedClanAid helpers)
{
    public ClanNoticeCounts CountFor(Clan clan, ClanMateRecord mate)
    {
        helpers.GiveAndRequestAid(clan);
        ClanRaid raid = raids.GetCurrent(clan);
        return new()
        {
            OwnRewards =
                (mate.LastCheckInDay != book.Today ? 1 : 0)
                + ClanRules
                    .PointsByAward.Skip(mate.ClaimedAwardCount)
                    .Count(points => points <= mate.Member.ClanPoints),
            JoinRequests = mate.Member.Role is ClanRole.LEADER or ClanRole.SUBLEADER ? clan.ApplicantIds.Count : 0,
            CollectableAid = clan.AidRequests.Count(aid => aid.UserId == mate.Member.UserId && aid.IsGiven),
            FreeBossFights = raids.IsOpen(raid) ? ClanBossRequests.FreeFightsLeft(raid, mate.Member.UserId) : 0,
        };
    }
}
