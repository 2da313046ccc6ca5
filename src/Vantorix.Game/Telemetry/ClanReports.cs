/*
 * Sorts a request by its runtime type and makes at most one call on the shared analytics instance;
 * a type without a case falls through silently.
 */
namespace Vantorix.Game;

/// <summary>Reports clan requests to the analytics once the server has accepted them.</summary>
static class ClanReports
{
    public static void ReportAccepted(ClanBaseRequest request)
    {
        AnalyticsManager analytics = AnalyticsManager.Instance;
        switch (request)
        {
            case AskToJoinClanRequest:
                analytics.ReportClanJoinRequest();
                break;
            case AnswerJoinRequestRequest answer:
                analytics.ReportJoinRequestAnswer(answer.IsAccepted);
                break;
            case KickMemberRequest:
                analytics.ReportClanMemberRemoved();
                break;
            // The property pattern lets through only a change to Leader; a change to another role
            // reports nothing.
            case ChangeClanRoleRequest { Role: ClanRole.Leader }:
                analytics.ReportClanLeaderChanged();
                break;
        }
    }
}
