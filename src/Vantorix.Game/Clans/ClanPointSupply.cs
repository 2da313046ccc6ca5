/*
 * Numbers the sources of clan points explicitly from 0 to 8, so reordering the members does not
 * change their values.
 */
namespace Vantorix.Game;

/// <summary>What a member does for the clan.</summary>
public enum ClanPointSupply
{
    DailyQuest = 0, WeeklyQuest = 1, Tournament = 2, PvP = 3, BossWorld = 4, Event = 5, SignInByAds = 6, PvPFriends = 7, WeeklyQuest2 = 8,
}

public partial class QuesselRequestBehaviour
{
    [Unbuilt("points for the clan")]
    public void ContributeClanPoint(ClanPointSupply supply, int point) { }
}
