namespace Vantorix.Game;

/// <summary>Reports clan requests to the analytics once the server has accepted them.</summary>
static class ClanReports
{
    public static void ReportAccepted(ClanBaseRequest request)
    {
        AnalyticsManager events = AnalyticsManager.Instance;
        switch (request)
        {
            case AskJoinClanRequest:
                events.ReportClanJoinRequest();
                break;
            case AnswerJoinClanRequest answer:
                events.ReportJoinRequestAnswer(answer.IsAccepted);
                break;
            case KickMemberRequest:
                events.ReportClanMemberRemoved();
                break;
            case ChangeClanRoleRequest { Role: ClanRole.LEADER }:
                events.ReportClanLeaderChanged();
                break;
        }
    }
}
