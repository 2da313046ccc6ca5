namespace Vantorix.Game;

/// <summary>What a wish that the clan's server has granted means to the analytics.</summary>
static class ClanEvents
{
    public static void Granted(ClanBaseRequest wish)
    {
        AnalyticsManager events = AnalyticsManager.Instance;
        switch (wish)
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
            case ChangeRoleClanRequest { role: MemberType.LEADER }:
                events.TransferLeaderClan();
                break;
        }
    }
}
