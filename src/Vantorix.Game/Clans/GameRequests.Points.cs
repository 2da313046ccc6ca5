namespace Vantorix.Game;

public partial class GameRequests
{
    public void EarnClanPoints(ClanPointSource supply, int point)
    {
        if (OwnClan.Name == "")
        {
            // A clan may have accepted the player without this device knowing, so leave the decision to the server.
            SendClanRequest(
                new ContributeClanPointRequest { Source = supply, Points = point },
                _ => CountClanPoints(point)
            );
            return;
        }
        // Count the points once, on the day they were earned, whenever the server receives them.
        CountClanPoints(point);
        ClanEarnings.ReportPoints(supply, point);
    }

    /// <summary>Counts clan points for quests and achievements.</summary>
    public static void CountClanPoints(int point)
    {
        AchievementManager.ClanPointsEarned += point;
        AchievementManager.Save();
        QuestManager.Instance.AddDailyQuestProgress(QuestManager.HelpClan, point);
    }

    /// <summary>Gives the clan its daily bonus for a member with a high VIP level.</summary>
    public void GiveClanVipBonus(int vip)
    {
        if (OwnClan.Name == "")
            SendClanRequest(new ClaimVipClanGoldRequest { VipLevel = vip });
        else
            ClanEarnings.ReportVipLevel(vip);
    }
}
