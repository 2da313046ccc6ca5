namespace Vantorix.Server;

/// <summary>Counts what a member can collect or should respond to in his clan.</summary>
public sealed class ClanNotifications(ClanRegistry clans, ClanRaids raids, SimulatedClanAid simulatedAid)
{
    public ClanNoticeCounts CountFor(Clan clan, ClanMateRecord mate)
    {
        simulatedAid.GiveAndRequestAid(clan);
        ClanRaid raid = raids.GetCurrent(clan);
        int openCheckIns = mate.LastCheckInDay == clans.Today ? 0 : 1;
        int openAwards = ClanRules
            .PointsByAward.Skip(mate.ClaimedAwardCount)
            .Count(neededPoints => mate.Member.ClanPoints >= neededPoints);
        return new()
        {
            OwnRewards = openCheckIns + openAwards,
            JoinRequests = mate.Member.Role is ClanRole.LEADER or ClanRole.SUBLEADER ? clan.ApplicantIds.Count : 0,
            CollectableAid = clan.AidRequests.Count(aid => aid.UserId == mate.Member.UserId && aid.IsGiven),
            FreeBossFights = raids.IsOpen(raid) ? ClanBossRequests.FreeFightsLeft(raid, mate.Member.UserId) : 0,
        };
    }
}
