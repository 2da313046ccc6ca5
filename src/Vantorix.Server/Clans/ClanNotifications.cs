/*
 * Builds the counts of open clan tasks for one member, after bringing simulated aid and the clan's
 * boss up to date.
 */
namespace Vantorix.Server;

/// <summary>Counts what a member can claim or should respond to in his clan.</summary>
public sealed class ClanNotifications(ClanRegistry clans, ClanBosses bosses, SimulatedClanAid simulatedAid)
{
    public ClanNotificationCounts Count(Clan clan, ClanPlayer player)
    {
        // Runs before the counting, so that ClaimableAid reflects what it changes in the clan.
        simulatedAid.GiveAndRequestAid(clan);
        ClanBoss boss = bosses.UpdateAndGet(clan);
        int openCheckIns = player.LastCheckInDay == clans.Today ? 0 : 1;
        // Awards are claimed in order: with 2 claimed and enough points for 5, 3 are open.
        int openAwards = ClanRules
            .PointsByAward.Skip(player.ClaimedAwardCount)
            .Count(neededPoints => player.Member.ClanPoints >= neededPoints);
        return new()
        {
            OwnRewards = openCheckIns + openAwards,
            JoinRequests = player.IsLeaderOrDeputy ? clan.ApplicantIds.Count : 0,
            ClaimableAid = clan.AskedItems.Count(aid => aid.PlayerId == player.Id && aid.IsGiven),
            FreeBossFights = bosses.IsOpen(boss) ? ClanBossRequests.GetFreeFightsLeft(boss, player.Id) : 0,
        };
    }
}
