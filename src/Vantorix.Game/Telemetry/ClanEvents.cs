/*
 * Picks one analytics call by the runtime type of the request; a request that matches no case,
 * null included, passes through without a report.
 */
namespace Vantorix.Game;

/// <summary>Reports clan requests to the analytics once the server has accepted them.</summary>
static class ClanEvents
{
    public static void ReportAccepted(ClanBaseRequest request)
    {
        AnalyticsManager events = AnalyticsManager.Instance;
        switch (request)
        {
            case AskJoinClanRequest:
                events.RequestJoinClan();
                break;
            case ApproveJoinClanRequest answer:
                events.HandleRequestJoinClan(answer.accept);
                break;
            case KickMemberRequest:
                events.KickUserClan();
                break;
            // Matches only when the new role is LEADER, so other role changes report nothing.
            case ChangeRoleClanRequest { role: MemberType.LEADER }:
                events.TransferLeaderClan();
                break;
        }
    }
}
