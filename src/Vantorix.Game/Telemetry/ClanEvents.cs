namespace Vantorix.Game;

/// <summary>What a wish that the clan's server has granted means to the analytics.</summary>
static class ClanEvents
{
    public static void Granted(ClanBaseRequest wish)
    {
        AnalysticManager events = AnalysticManager.Instance;
        switch (wish)
        {
            case AskJoinClanRequest:
                events.RequestJoinCLan();
                break;
            case ApproveJoinClanRequest answer:
                events.HanddlerRequestJoinClan(answer.accept);
                break;
            case KickMemberRequest:
                events.KichUserClan();
                break;
            case ChangeRoleClanRequest { role: MemberType.LEADER }:
                events.TranferLeaderClan();
                break;
        }
    }
}
