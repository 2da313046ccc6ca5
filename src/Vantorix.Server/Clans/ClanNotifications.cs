namespace Vantorix.Server;

/// <summary>Counts what a member can collect or should respond to in his clan.</summary>
public sealed class ClanNotifications(ClanBook book, ClanRaids raids, ClanHelpers helpers)
{
    public ClanNews For(Clan clan, ClanMate mate)
    {
        helpers.Help(clan);
        ClanRaid raid = raids.GetCurrent(clan);
        return new()
        {
            own =
                (mate.attended != book.Today ? 1 : 0)
                + ClanRules.Awards.Skip(mate.claimed).Count(points => points <= mate.member.point),
            members = mate.member.memberType is MemberType.LEADER or MemberType.SUBLEADER ? clan.asking.Count : 0,
            help = clan.aids.Count(aid => aid.userId == mate.member.userId && aid.approved),
            boss = raids.IsOpen(raid) ? ClanBossRequests.FreeLeft(raid, mate.member.userId) : 0,
        };
    }
}
